/*
 * Fetches the service or the player anew with each call and keeps nothing, so the answer follows
 * whatever is in place at that moment.
 */
#include "core/startup/shortcuts.h"

#include "core/config/dynamic_config.h"
#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"
#include "platform/users/user_manager.h"

namespace wrenholt {

GameUser& player() {
    return *UserManager::instance().player();
}

ItemMeta* itemNamed(std::string_view name) {
    return GameContext::dynamicConfig->getItemMetaByName(name);
}

ItemMeta* itemWithId(int id) {
    return GameContext::dynamicConfig->getItemMetaById(id);
}

const std::string& localized(std::string_view key) {
    return GameContext::text->get(key);
}

std::string localized(std::string_view key, char mark) {
    // A no-break space, so that the mark can't wrap onto a line of its own.
    const char* const gap = GameContext::text->getUserLocale() == "fr_FR" ? "\u00A0" : "";
    return localized(key) + gap + mark;
}

}  // namespace wrenholt
