/*
 * Fetches the player's state when the game starts. Before the request leaves,
 * onStartProcessAction() writes into it who the player is and how he came. When the answer is
 * there, applyServerSyncXML() lets the base class read it and then sets up avatar and sound.
 * onEndProcessAction() runs in any case, and isLoaded_ tells it whether that went well.
 */
#include "core/commands/get_user_data.h"

#include "core/commands/game_action_processor.h"
#include "core/config/dynamic_config.h"
#include "core/data/safe_string.h"
#include "core/localization/localization_manager.h"
#include "core/sound/sound_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "economy/rewards/windows/level_up_celebration.h"
#include "objects/characters/avatar_manager.h"
#include "platform/analytics/analytics.h"
#include "platform/login/api_manager.h"
#include "platform/users/social_profile.h"
#include "platform/users/user_manager.h"
#include "platform/wrappers/social_api_wrapper.h"
#include "tessel/data/coding.h"

namespace wrenholt {
namespace {

// Has to wait for the answer, since newInstall is taken from it. The inviter counts as accepted by
// a new player or by one who was here before.
void trackHowThePlayerCame() {
    const ApiManager& api = *GameContext::apiManager;
    if (UserManager::instance().hasRealInviter())
        Analytics::trackInviteAccept(*api.social()->inviterID(), !GameContext::dynamicConfig->newInstall);
    if (const std::string marker = api.platform->advMarker(); !marker.empty()) Analytics::trackAdv(marker);
    if (const auto wallType = api.social()->wallType()) Analytics::trackWallAds(*wallType, "open_game", 1);
}

}  // namespace

void introducePlayer(URLVariables& variables) {
    SocialProfile& profile = UserManager::instance().player()->profile();
    const auto tell = [&](std::string_view name, const std::string& text) {
        if (!text.empty()) variables.set(name, SafeString::sanitiseUserString(text));
    };
    tell("user_first_name", profile.firstName());
    tell("user_last_name", profile.lastName());
    // Unlike the names, this is set even if it is empty.
    variables.set("user_photo_url", tessel::toBase64(profile.photoUrl()));
}

void GetUserData::onStartProcessAction() {
    const ApiManager& api = *GameContext::apiManager;
    const SocialApiWrapper& social = *api.social();
    const UserManager& users = UserManager::instance();
    SocialProfile& profile = users.player()->profile();

    if (users.hasRealInviter()) set("invited_by", social.inviterID());
    // Set directly, not through set(), so it is sent even when there is nothing in it.
    urlVars.set("abremote_config", Analytics::getCurrentRemoteConfigParams());
    set("adv_marker", api.platform->advMarker());
    set("first_request", "true");
    introducePlayer(urlVars);
    set("user_mail", SafeString::sanitiseUserString(profile.userMail));
    set("user_lang", GameContext::text->getUserLocale());
    set("group_special_string", social.groupSpecialString());
    // Any other value counts as unknown and is left out.
    if (profile.sex == SocialProfile::SEX_FEMALE || profile.sex == SocialProfile::SEX_MALE)
        urlVars.set("user_sex", profile.sex);
    set("user_return", social.userReturn());
    set("user_api_key", social.userApiKey());
    // Runs before this command itself reaches the sender, as process() comes after this method.
    GameActionProcessor::instance().loadOldRequest();
}

void GetUserData::set(std::string_view name, const std::optional<std::string>& value) {
    // A missing value and an empty one are treated alike: the server gets no such variable at all.
    if (value && !value->empty()) urlVars.set(name, *value);
}

bool GetUserData::applyServerSyncXML(const XmlDocument& answer) {
    // The rest builds on the state that the base class has read. False makes the processor show a
    // server error.
    if (!GameAction::applyServerSyncXML(answer)) return false;
    trackHowThePlayerCame();
    AvatarManager::instance().placeOnDefaultPosition();
    GameContext::sound->setAmbientList(Sounds::defaultAmbientList());
    GameContext::sound->setupWorldMusic();
    // Stands last, so that an exception in a step above leaves it unset. The processor catches
    // that and treats it as a failed answer.
    isLoaded_ = true;
    return true;
}

// Only now may the player do something.
void GetUserData::onEndProcessAction() {
    // After a failure nobody may be told that the data has arrived.
    if (!isLoaded_) return;
    GameContext::eventManager->onGetUserDataLoadUpdate.raise();
    LevelUpCelebration::startDue();  // he may have left in the middle of it
}

}  // namespace wrenholt
