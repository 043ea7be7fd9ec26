// Colours a text from one colour to another.
#pragma once

#include "tessel/ui/graphic.h"
#include "ui/windows/text_format.h"

namespace wrenholt {

class TextGradient final : public tessel::MeshEffect {
public:
    // The offset shifts the way from one to the other, as a share of it.
    TextGradient(TextGradientStyle::Type type, float offset, const tessel::Color& start,
                 const tessel::Color& end)
        : type_(type), offset_(offset), start_(start), end_(end) {}

    void change(tessel::FlatMesh& mesh) const override;
    std::shared_ptr<Component> copy() const override { return std::make_shared<TextGradient>(*this); }

private:
    TextGradientStyle::Type type_;
    float offset_;
    tessel::Color start_;
    tessel::Color end_;
};

}  // namespace wrenholt
