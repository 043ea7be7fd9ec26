// Another player in a row of a list: his photo, level and name. Both are his own choice, so the name is only
// ever text, and where the photo can't be had a stand-in shows. In the layout: {"use": "user portrait"}, and
// a text "UserNameText".
//
//     portrait_.attach(loadedView());   // once
//     portrait_.show(user);
#pragma once

#include "display/views/tessel_text_field_jx_object.h"
#include "ui/controls/image_item.h"

namespace wrenholt {

class GameUser;

class UserPortrait : public tessel::Trackable {
public:
    static constexpr Size AVATAR_IMAGE_SIZE{95, 95};

    void attach(const Ref<IJXObject>& view);
    void show(const GameUser& user);

    const Ref<IJXObject>& imageHolder() const { return anchor_; }

private:
    Ref<IJXObject> anchor_;
    Ref<TesselTextFieldJXObject> level_, name_;
    ImageItem photo_;
};

}  // namespace wrenholt
