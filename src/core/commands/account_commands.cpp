// The commands that concern the player's account and not a feature.

#include "core/commands/change_user_field.h"
#include "core/commands/game_actions.h"
#include "core/commands/get_user_data.h"
#include "core/localization/localization_manager.h"
#include "core/startup/game.h"
#include "core/startup/game_context.h"
#include "core/storage/local_storage_provider.h"
#include "economy/rewards/level_up_manager.h"
#include "platform/users/social_profile.h"
#include "platform/users/user_manager.h"

namespace wrenholt {
namespace {

// What the program has to begin anew for: the farm is gone, or its texts are in another language.
class RestartingAction : public GameAction {
protected:
    // The restart waits for an answer without an error. If the base finds one, it returns false,
    // the game runs on as it was, and the refusal is passed up to the caller.
    bool applyServerSyncXML(const XmlDocument& answer) override {
        if (!GameAction::applyServerSyncXML(answer)) return false;
        Game::instance().restartApplication();
        return true;
    }
};

// What this device knows of the player goes with his account.
class DestroyUser : public RestartingAction {
    // A refused deletion returns before the profile is touched, so the device keeps what it knows
    // of a player whose account still exists. Only an accepted one replaces the profile with an
    // empty object.
    bool applyServerSyncXML(const XmlDocument& answer) override {
        if (!RestartingAction::applyServerSyncXML(answer)) return false;
        GameContext::localStorageProvider->setUserProfile(tessel::Json::object());
        return true;
    }
};

// The server plays commands too, but speaks no language.
void changeLanguage(GameAction& action) {
    // Where there is no provider, nothing is changed and the command still counts as played. The
    // code is read from the request's "user_lang", so the command has to list that variable as one
    // that is heard.
    if (GameContext::localStorageProvider)
        LocalizationManager::instance().processLocalChangeGameLocale(action.urlVars["user_lang"]);
}

}  // namespace

// Each entry ties a command's name to its traits and, where it needs more than GameAction does, to
// a class or a function for its local part. The list in "takes" is what GameAction::heard() goes
// by: a name that is missing there is dropped with a warning.
void addAccountCommands(GameActions& commands) {
    // The variables marked unheard are known but not passed on. Listing "user_mail", for instance,
    // spares the log a warning and still keeps the value from the command.
    commands.add<GetUserData>(
        Command::GET_USER_DATA,
        {.takes = {Variable::flag("first_request"), Variable::text("user_first_name"),
                   Variable::text("user_last_name"), Variable::text("user_lang"),
                   Variable::unheard("user_mail"), Variable::unheard("user_photo_url"),
                   Variable::count("user_sex", SocialProfile::SEX_MALE), Variable::unheard("user_return"),
                   Variable::unheard("user_api_key"), Variable::unheard("invited_by"),
                   Variable::unheard("adv_marker"), Variable::unheard("group_special_string"),
                   Variable::unheard("abremote_config")},
         .needServerSyncRequest = true,
         .isSentAgain = false,
         .controller = Controller::GET_USER_DATA});
    // Does nothing by itself: other commands go with it, or the player's new name.
    commands.add(Command::SAVE_GAME,
                 {.takes = {Variable::text("user_first_name"), Variable::text("user_last_name"),
                            Variable::unheard("user_photo_url")},
                  .needServerSyncRequest = true,
                  .isAllowedOnFriendFarm = true,
                  .isSentAgain = false,
                  .controller = Controller::PROCESS_ACTION});
    // This one has to be allowed on a friend's farm, as it is also the way home. Without that
    // trait isRefusedOnVisit() would turn it down and the player couldn't leave by it.
    commands.add<ChangeUserField>(Command::CHANGE_USER_FIELD,
                                  {.takes = {Variable::id("view_location_id"), Variable::list("food_data"),
                                             Variable::unheard("with_goal_check")},
                                   .needServerSyncRequest = true,
                                   .isAllowedOnFriendFarm = true});
    commands.add(Command::REFRESH_DAY_DATA, {.needServerSyncRequest = true, .isSentAgain = false});
    commands.add(Command::SYNC_USER_FRIENDS,
                 {.takes = {Variable::unheard("friends_ids")}, .needServerSyncRequest = true});
    // The settings are open on a neighbour's estate, too.
    commands.add<DestroyUser>(
        Command::DESTROY_USER,
        {.needServerSyncRequest = true, .isAllowedOnFriendFarm = true, .isSentAgain = false});
    // The work is split in two. changeLanguage() is the local part, while RestartingAction
    // restarts the program once the server has accepted the change.
    commands.add<RestartingAction>(Command::CHANGE_LANGUAGE,
                                   {.takes = {Variable::text("user_lang")},
                                    .needServerSyncRequest = true,
                                    .isAllowedOnFriendFarm = true,
                                    .timeoutProgress = 200,
                                    .isSentAgain = false},
                                   changeLanguage);
    commands.add(Command::SET_BIRTH_YEAR, &UserManager::processLocalSetBirthYear,
                 {.takes = {Variable::text("user_birthdate")}});
    // Both variables are unheard, so a request that went through heard() holds neither of them.
    // The level to be reached can't be taken from what the client claims there.
    commands.add(Command::LEVEL_UP, &LevelUpManager::processLocalUserLevelUp,
                 {.takes = {Variable::unheard("level"), Variable::unheard("withAdsGold")},
                  .needServerSyncRequest = true,
                  .canBeFrozen = false,
                  .timeoutProgress = 1500});
}

}  // namespace wrenholt
