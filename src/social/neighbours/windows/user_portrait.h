// Another player in a row of a list: his photo, level and name. Both are his own choice, so the name is only
// ever text, and where the photo can't be had a stand-in shows. In the layout: {"use": "user portrait"}, and
// a text "UserNameText".
//
//     portrait_.attach(loadedView());   // once
//     portrait_.show(user);
//
// Layouts that call these elements otherwise say how. The photo is as large as its anchor.
#pragma once

#include "display/views/tessel_text_field_jx_object.h"
#include "ui/controls/image_item.h"

namespace wrenholt {

class GameUser;

class UserPortrait : public tessel::Trackable {
public:
    struct Names {
        std::string_view photo, level, name;
    };
    void attach(const Ref<IJXObject>& view,
                const Names& names = {"AvatarAnchor", "UserLevelText", "UserNameText"});
    // With a line break between them, the names stand one below the other.
    void show(const GameUser& user, std::string_view betweenNames = " ");

    const Ref<IJXObject>& imageHolder() const { return anchor_; }

private:
    Ref<IJXObject> anchor_;
    Ref<TesselTextFieldJXObject> level_, name_;
    ImageItem photo_;
};

}  // namespace wrenholt
