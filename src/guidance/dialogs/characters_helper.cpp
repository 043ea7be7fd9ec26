#include "guidance/dialogs/characters_helper.h"

#include "core/config/dynamic_config.h"
#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "core/startup/seasons_manager.h"

namespace wrenholt {

ItemMeta* CharactersHelper::getCharacterById(int characterId) const {
    return GameContext::dynamicConfig->getItemMetaById(characterId);
}

ItemMeta* CharactersHelper::getCharacterByName(std::string_view characterName) const {
    return GameContext::dynamicConfig->getItemMetaByName(characterName);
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
            break;
    }
    const std::string icon = seasons.giveCorrectCharactersTaskpanelIconPath(characterMeta);
    return icon.empty() ? ResourcePaths::getItemBundleSpecificUrl(characterMeta.iconName) : icon;
}

}  // namespace wrenholt
