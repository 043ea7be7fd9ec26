// The bar that tells how much there is of what is needed: "12/50". Its view has a "Filler", which is full in
// the layout, a "TextProgress" and maybe an "ImageAnchor":
//
//     bar_.emplace(getChild("HarvestBar")).init(12, 50);   // {"use": "green bar", "width": 420}
//     bar_->updateProgress(13, 50);
//
// With a maximum of 0 it is empty.
#pragma once

#include "display/views/tessel_text_field_jx_object.h"
#include "ui/controls/image_item.h"

namespace wrenholt {

struct ItemMeta;

class ProgressBarBase : public tessel::Trackable {
public:
    enum class Numbers { whole, shortForm };  // "1500" or "1.5K"
    explicit ProgressBarBase(const Ref<IJXObject>& resource, Numbers numbers = Numbers::whole);

    // At once.
    void init(int64_t current, int64_t max);
    // A full bar with one number.
    void init(int64_t quantity);
    // The filling takes half a second. Nothing happens, and nobody is called, if it shows this already; nor
    // is anybody if it is given something else on the way.
    void updateProgress(int64_t current, int64_t max, std::function<void()> onComplete = {});
    void setText(std::string_view text) { textProgress_->setText(text); }
    // As large as the anchor, unless a size is given.
    void tryUpdateImage(const ItemMeta& itemMeta, const Size& size = {});

    const Ref<IJXObject>& resource() const { return resource_; }

private:
    void take(int64_t current, int64_t max);
    std::string numberText(int64_t number) const;
    float fillerWidth() const;
    void setFillerWidth(float width);

    Ref<IJXObject> resource_, filler_;
    Ref<TesselTextFieldJXObject> textProgress_;
    ImageItem image_;
    Numbers numbers_;
    float fillerMaxWidth_, fillerStartX_;
    int64_t currentQuantity_ = 0, maxQuantity_ = -1;
};

}  // namespace wrenholt
