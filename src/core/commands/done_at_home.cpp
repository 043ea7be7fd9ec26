/*
 * Decides what is refused while the player is on somebody else's estate, and whether he is told.
 * Both entrances use the same test, isRefused(): one is asked in advance with a command's name,
 * the other by the queue with the finished action. They differ in the notice, which the first
 * shows for whatever is refused and the second only for the player's own commands.
 */
#include "core/commands/done_at_home.h"

#include "core/commands/game_actions.h"
#include "core/startup/shortcuts.h"
#include "platform/users/user_manager.h"
#include "ui/windows/ui_context.h"

namespace wrenholt {
namespace {

// As a window opens, time passes or a message comes. Those that are never dropped are the game's own, too.
constexpr std::string_view GIVEN_BY_THE_GAME[] = {Command::CLOSE_LOCATION,
                                                  Command::REFRESH_DAY_DATA,
                                                  Command::REMOVE_ADDITIONAL_REWARD,
                                                  Command::REMOVE_CHAT_TIMEOUT,
                                                  Command::SEASON_PASS_REFRESH_DATA,
                                                  Command::SPEEDRUN_TICK,
                                                  Command::SYNC_USER_FRIENDS,
                                                  Command::TASK_ACCEPT,
                                                  Command::TASK_EVENT_FINISH,
                                                  Command::TASK_FAKE_EVENT_LISTEN,
                                                  Command::TRACK_UNIQUE_TASK_WINDOW_OPEN,
                                                  Command::UPDATE_INVITABLE_LIST,
                                                  Command::UPDATE_UNION_INFO};

// Two tests must pass: the command is dropped when the player's actions are stopped, and it isn't
// in the list above. REFRESH_DAY_DATA fails by the list and is therefore refused without a word.
bool isPlayersOwn(const GameAction& action) {
    return action.traits().clearOnStop && std::ranges::count(GIVEN_BY_THE_GAME, action.name()) == 0;
}

// As long as the scene has no owner, nothing is refused here.
bool isRefused(const GameAction& action) {
    const GameUser* owner = UserManager::instance().sceneOwner();
    return owner && !owner->isPlayer() && !action.traits().isAllowedOnFriendFarm;
}

// Once for a button that gives several.
void tell(std::string_view textKey) {
    constexpr float secondsToRead = 4;
    if (UIContext::exists())
        UIContext::instance().showNotification(localized(textKey), 0, secondsToRead,
                                               UIContext::Repeated::left);
}

}  // namespace

bool isOnlyDoneAtHome(std::string_view command, std::string_view textKey) {
    // This action is only made to read its traits and isn't queued. For an unknown name the answer
    // is false, so the caller goes on, and the queue then logs the error.
    const std::shared_ptr<GameAction> action = GameActions::instance().getAction(command);
    if (!action || !isRefused(*action)) return false;
    tell(textKey);
    return true;
}

// The result doesn't depend on the notice: a command of the game's own is refused just the same,
// only silently.
bool isRefusedOnVisit(const GameAction& action) {
    if (!isRefused(action)) return false;
    if (isPlayersOwn(action)) tell("helpOnlyAtHome");
    return true;
}

}  // namespace wrenholt
