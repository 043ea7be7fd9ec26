/*
 * Finds the item that stands for a speaking character and the address of its picture. Lookups by
 * id and by name both end in getCharacterByMeta, which puts the player's woman or man in place of
 * an item that is no character of its own. Pictures are asked of SeasonsManager, by the kind of
 * place where they are shown.
 */
#include "guidance/dialogs/characters_helper.h"

#include "core/config/dynamic_config.h"
#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "core/startup/seasons_manager.h"
#include "objects/characters/avatar_manager.h"
#include "objects/characters/game_avatar_base.h"

namespace wrenholt {

ItemMeta* CharactersHelper::getCharacterById(int characterId) const {
    return getCharacterByMeta(GameContext::dynamicConfig->getItemMetaById(characterId));
}

ItemMeta* CharactersHelper::getCharacterByName(std::string_view characterName) const {
    return getCharacterByMeta(GameContext::dynamicConfig->getItemMetaByName(characterName));
}

ItemMeta* CharactersHelper::getCharacterByMeta(ItemMeta* meta) const {
    if (!meta || isCustomCharacter(*meta)) return meta;
    // Without an avatar manager or a current avatar the woman is taken. With a male skin, 190013
    // becomes 190012, otherwise 190001.
    const GameAvatarBase* avatar =
        AvatarManager::exists() ? AvatarManager::instance().currentAvatar() : nullptr;
    const bool isMale = avatar && avatar->skin().isMale();
    return GameContext::dynamicConfig->getItemMetaById(isMale ? DEFAULT_CHARACTER_MALE_ID
                                                              : DEFAULT_CHARACTER_FEMALE_ID);
}

ItemMeta* CharactersHelper::taskSupplier() const {
    // Read straight from the config, so the player's character is never put in its place.
    return GameContext::dynamicConfig->getItemMetaById(TASK_SUPPLIER_ID);
}

bool CharactersHelper::isCustomCharacter(const ItemMeta& meta) const {
    // All three must hold. The id 190013 is excluded by itself, so it stands for the player even
    // if it has a sex and an icon.
    return meta.sex() != 0 && !meta.iconName.empty() && meta.id != DEFAULT_CHARACTER_ID;
}

std::vector<int> CharactersHelper::allCharactersIDS() const {
    std::vector<int> ids;
    for (const tessel::Json& id : GameContext::dynamicConfig->shopDepartments["characters"])
        ids.push_back(id.asInt());
    return ids;
}

std::string CharactersHelper::getCharacterIconURL(const ItemMeta& characterMeta, IconType iconType) const {
    const SeasonsManager& seasons = SeasonsManager::instance();
    switch (iconType) {
        case IconType::TutorWindow:
            return seasons.giveCorrectCharactersTutorIconPath(characterMeta);
        case IconType::Big:
            return seasons.giveCorrectCharactersBigIconPath(characterMeta);
        case IconType::TaskWindow:
            return seasons.giveCorrectCharactersTaskIconPath(characterMeta);
        case IconType::Full:
            return seasons.giveCorrectCharactersFullIconPath(characterMeta);
        case IconType::TaskPanel:
            // Only this kind has a substitute: if the season gives no path, the item's own icon is
            // used. The others return what the season gives, even if it is empty.
            break;
    }
    const std::string icon = seasons.giveCorrectCharactersTaskpanelIconPath(characterMeta);
    return icon.empty() ? ResourcePaths::getItemBundleSpecificUrl(characterMeta.iconName) : icon;
}

}  // namespace wrenholt
