/*
 * Keeps a message's text and its speaker's id, and works out the player's form of the text, the
 * speaker's name and the picture anew at each call.
 */
#include "guidance/dialogs/avatar_message_base.h"

#include "core/localization/language_helper.h"
#include "objects/model/item_meta.h"

namespace wrenholt {

AvatarMessageBase::AvatarMessageBase(std::string text, const ItemMeta* avatar)
    : text_(std::move(text)), avatarId_(avatar ? avatar->id : 0) {}

std::string AvatarMessageBase::text() const {
    return LanguageHelper::replaceSelectorForCurrentGender(text_, "sex");
}

const ItemMeta* AvatarMessageBase::avatar() const {
    // Id 0 means no speaker; then the name and the picture's address are empty.
    return avatarId_ ? CharactersHelper::instance().getCharacterById(avatarId_) : nullptr;
}

std::string AvatarMessageBase::avatarName() const {
    return avatar() ? avatar()->description : "";
}

std::string AvatarMessageBase::imageUrl(IconType iconType) const {
    return avatar() ? CharactersHelper::instance().getCharacterIconURL(*avatar(), iconType) : "";
}

}  // namespace wrenholt
