// Somebody's VIP level as a picture in a view of its owner. That view becomes a button for the window that
// explains the levels, and tells the level's title under the pointer:
//
//     vip_.emplace(getChild("VipAnchor"), VipControl::Settings{.imageSize = {50, 50}});
//     vip_->update(user.vipExp(), user.vipLevel);
//
// The view is as it was before when the control is gone.
#pragma once

#include "display/views/tessel_text_field_jx_object.h"
#include "ui/controls/image_item.h"
#include "ui/popups/popup_text.h"

namespace wrenholt {

class VipControl : public tessel::Trackable {
public:
    struct Settings {
        Size imageSize;
        std::function<void()> onProgress = {};  // the experience or the level has risen
        bool showGuiDiff = false;               // what is gained floats up to it
        bool withText = true;                   // an empty field lies over the picture
    };

    VipControl(const Ref<IJXObject>& viewContainer, Settings settings);
    ~VipControl() override;

    // The first values are no progress.
    void update(int64_t newExp, int64_t level);
    // The next ones are the first again.
    void reset() { exp_ = -1; }

private:
    void createTextField();
    void showProgress(int64_t newExp, int64_t level) const;
    std::string hint() const;

    Ref<IJXObject> view_, imageContainer_;
    Settings settings_;
    ImageItem vipImage_;
    PopupText popupVipButton_;
    Ref<TesselTextFieldJXObject> textField_;
    int64_t exp_ = -1, level_ = -1;  // as they are shown
};

}  // namespace wrenholt
