#include "core/commands/get_user_data.h"

#include "core/commands/game_action_processor.h"
#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"

namespace wrenholt {

void GetUserData::onStartProcessAction() {
    urlVars.set("first_request", "true");
    urlVars.set("user_lang", GameContext::text->getUserLocale());
    GameActionProcessor::instance().loadOldRequest();
}

bool GetUserData::applyServerSyncXML(const XmlDocument& answer) {
    if (!GameAction::applyServerSyncXML(answer)) return false;
    isLoaded_ = true;
    return true;
}

// Only now may the player do something.
void GetUserData::onEndProcessAction() {
    if (isLoaded_) GameContext::eventManager->onGetUserDataLoadUpdate.raise();
}

}  // namespace wrenholt
