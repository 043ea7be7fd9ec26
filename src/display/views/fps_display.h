// For developers: how long frames take, and what the screen, the pointer and the pools are at, in the upper
// left corner of the screen. `Camera::main()->object().add<FPSDisplay>()` shows it.
#pragma once

#include "display/views/tessel_text_field_jx_object.h"

namespace wrenholt {

class FPSDisplay final : public tessel::Component {
public:
    FPSDisplay() : Component(tessel::Steps::update) {}

    std::shared_ptr<Component> copy() const override { return std::make_shared<FPSDisplay>(); }

private:
    void update(float frameTime) override;
    void destroyed() override { label_->destroy(); }
    void showLabel();
    std::string text() const;

    float deltaTime_ = 0;  // smoothed
    Ref<TesselTextFieldJXObject> label_;
};

}  // namespace wrenholt
