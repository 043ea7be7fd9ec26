// How unions and their members look, wherever they are shown.
#pragma once

#include <functional>

#include "display/views/tessel_text_field_jx_object.h"
#include "platform/users/game_user.h"
#include "social/unions/union.h"
#include "ui/controls/image_item.h"

namespace wrenholt {

// An emblem is made of five pictures: the background and the lower half of the image are cut to the shape of
// the border, and the upper half lies over it. It is a member of whoever shows one:
//
//     UnionEmblemPictures emblem_{{{124, 134}, {89, 97}, {89, 97}, {111, 107}}};   // border, mask, ...
//
//     emblem_.show(found->emblem, loadedView());   // in the layout: {"use": "union emblem", "x": -40}
class UnionEmblemPictures {
public:
    struct Sizes {
        Size border, mask, background, image;
    };
    explicit UnionEmblemPictures(const Sizes& sizes) : sizes_(sizes) {}

    // The view has the anchors "EmblemBorderAnchor", "EmblemBackgroundMaskAnchor" and
    // "EmblemImageTopLayerAnchor"; some begin with a word more.
    void show(const UnionEmblem& emblem, const Ref<IJXObject>& view, std::string_view prefix = "Emblem");

private:
    Sizes sizes_;
    ImageItem border_, mask_, background_, bottomImage_, topImage_;
};

// The name or the description of a union, as it is stored: whatever is in it, it is only text.
void showUnionText(const Ref<TesselTextFieldJXObject>& field, std::string_view stored);

// ---- The language ----
// Empty if the settings don't know it.
std::string unionLanguage(const Union& unionModel);
// What a new union speaks, and what a search asks for, until the player chooses.
std::string languageOfTheGame();
// "world" has a flag, too. Without a language there is none.
std::string flagUrl(const std::string& language);
inline std::string flagUrl(const Union& unionModel) {
    return flagUrl(unionLanguage(unionModel));
}

// ---- A member ----
// Empty for somebody who isn't in a union yet.
std::string unionRoleUrl(UnionUserStatus role);
enum class RoleText { brief, full };
std::string getRoleDescription(UnionUserStatus role, RoleText text);

// The first three have a medal: "FirstPlaceIcon", "SecondPlaceIcon" and "ThirdPlaceIcon". Any other is a
// number.
void showUnionPlace(const Ref<IJXObject>& view, std::string_view numberText, int place);

// A picture that the foreman explains when it is tapped.
void explainOnClick(const Ref<IJXObject>& picture, tessel::Trackable* owner,
                    std::function<std::string()> explanation);

}  // namespace wrenholt
