/*
 * Holds pointers to the player and to the owner of the shown estate, and owns neither. Requests to
 * the server go into the action queue; the answers and local effects come back through loadState
 * and processLocalSetBirthYear. Both of these, and hasRealInviter, use the player unchecked, so
 * setupSocialUserPlayer has to come first.
 */
#include "platform/users/user_manager.h"

#include "core/commands/game_action_processor.h"
#include "core/data/date.h"
#include "core/data/log.h"
#include "core/startup/game_context.h"
#include "platform/analytics/analytics.h"
#include "platform/login/api_manager.h"
#include "platform/users/social_profile.h"
#include "platform/wrappers/social_api_wrapper.h"
#include "tessel/base/clock.h"
#include "tessel/data/dates.h"

namespace wrenholt {
namespace {

// The limits have to rise, as the first one that isn't below the age wins: 5 gives "year_5", 6
// gives "year_5_8", and from 18 on none fits.
std::string_view ageGroup(int age) {
    constexpr std::pair<int, std::string_view> groups[] = {
        {5, "year_5"}, {8, "year_5_8"}, {12, "year_9_12"}, {15, "year_13_15"}, {17, "year_16_17"}};
    for (const auto& [oldest, name] : groups)
        if (age <= oldest) return name;
    return "year_18";
}

}  // namespace

void UserManager::setupSocialUserPlayer(GameUser& user) {
    player_ = &user;
    sceneOwner_ = &user;
}

void UserManager::setupSceneOwnerInfo(const std::string& farmID) {
    // The player's own farm needs no lookup. The test for null lets this run before there is a
    // player.
    sceneOwner_ = player_ && player_->farmID() == farmID ? player_ : &GameUser::getOrFail(farmID);
}

void UserManager::loadUserServerData() const {
    GameActionProcessor::actionsQueue().enqueueAction(Command::GET_USER_DATA);
}

void UserManager::loadState(const GameAction& action) {
    player_->loadXml(action.gameDataXml, GameUser::ServerInfo::full);
    if (player_->isDeveloper) Log::i("player is developer");
    Analytics::setAdvMarker(player_->advMarker);
}

void UserManager::refreshDayData() const {
    ActionsQueue& queue = GameActionProcessor::actionsQueue();
    const auto asks = [](const GameAction& action) { return action.name() == Command::REFRESH_DAY_DATA; };
    // One waiting request is enough, so a second call adds none while the first is still in the
    // queue.
    if (queue.countCommandsInQueueByFilter(asks) == 0) queue.enqueueAction(Command::REFRESH_DAY_DATA);
}

bool UserManager::hasRealInviter() const {
    const std::optional<std::string> inviter = GameContext::apiManager->social()->inviterID();
    // No id, the player's own id and "0" all count as no inviter.
    return inviter && *inviter != player_->profile().socialUID && *inviter != "0";
}

void UserManager::setBirthYear(int year) const {
    // Only the year is asked for, so the date is the first of January: 1990 gives "01/01/1990".
    GameActionProcessor::actionsQueue().enqueueAction(Command::SET_BIRTH_YEAR,
                                                      {{"user_birthdate", fmt::format("01/01/{:04}", year)}});
}

void UserManager::processLocalSetBirthYear(GameAction& action) {
    const std::optional<int64_t> date = Date::parse(action.urlVars["user_birthdate"]);
    // A date that can't be read drops the action before the player or the statistics are touched.
    if (!date) return action.skip();
    player_->birthDate = date;
    Analytics::trackBirthYear("year_complete");
    // The age is the difference of the calendar years, whatever the day: born in 2010 and playing
    // in 2024 gives 14, hence "year_13_15".
    Analytics::trackBirthYear(
        ageGroup(tessel::toLocalDate(tessel::Clock::instance().utc()).year - tessel::toUtcDate(*date).year));
}

}  // namespace wrenholt
