// A bar that uncovers its picture from the left instead of stretching it. It may count a number along, and
// have another picture for when it is full.
#pragma once

#include "display/views/tessel_image_jx_object.h"
#include "display/views/tessel_text_field_jx_object.h"

namespace wrenholt {

class UVProgressBar : public tessel::Trackable {
public:
    explicit UVProgressBar(const Ref<TesselImageJXObject>& filler,
                           const Ref<TesselTextFieldJXObject>& textField = nullptr,
                           const Ref<IJXObject>& finalFiller = nullptr);

    // The amount goes from 0 to 1.
    void init(float fillAmount, int64_t quantity);
    // Nothing happens, and nobody is called, if it shows this already.
    void updateProgress(float newFillAmount, int64_t newQuantity, float animationTime,
                        std::function<void()> onComplete = {});

private:
    void show(float fillAmount, int64_t quantity);

    Ref<TesselImageJXObject> filler_;
    Ref<TesselTextFieldJXObject> textField_;
    Ref<IJXObject> finalFiller_;
    int64_t quantity_ = 0;
};

}  // namespace wrenholt
