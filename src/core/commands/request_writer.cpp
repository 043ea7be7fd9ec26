/*
 * Builds the two halves of a request: an address whose query names the player and the revisions in
 * use, and a form with the commands, what the player has and the time of sending. Both take the
 * player from the login info and the session key, so these must be there before either is asked
 * for.
 */
#include "core/commands/request_writer.h"

#include "core/commands/unsent_commands.h"
#include "core/config/dynamic_config.h"
#include "core/config/static_config.h"
#include "core/startup/game_context.h"
#include "core/time/time_manager.h"
#include "economy/storage/storage_manager.h"
#include "platform/login/api_manager.h"
#include "platform/users/user_manager.h"
#include "tessel/base/clock.h"

namespace wrenholt {
namespace {

void writeCommands(URLVariables& form, const std::vector<GameCommandRequest>& commands, int64_t now) {
    int count = 0;
    for (const GameCommandRequest& command : commands) {
        // Skipped without counting, so the numbers have no gaps: two plain commands and a waiting
        // one give data_cmd[0] and data_cmd[1].
        if (command.waiting) continue;
        const auto name = [&](std::string_view variable) {
            return fmt::format("data_cmd[{}][{}]", count, variable);
        };
        for (const auto& [variable, value] : command.vars)
            form.set(name(variable), value);
        // The division drops the rest: a command 2500 ms old is 2 seconds ago.
        form.set(name("ago"), (now - command.time) / 1000);
        // By whole seconds alone, a crop could be harvested before it is ripe on the estate server.
        form.set(name("client_time"), command.time);
        count++;
    }
}

void writeWhatHeHas(URLVariables& form) {
    const UserManager& users = UserManager::instance();
    // On somebody else's estate these four variables are left out.
    if (!users.sceneOwner()->isPlayer()) return;
    const GameUser& player = *users.player();
    form.set("storage_size_was", StorageManager::instance().storageCurrentSize());
    form.set("user_exp_was", player.exp());
    form.set("user_game_balance_was", player.game_coins);
    form.set("user_real_balance_was", player.premium);
}

}  // namespace

std::string RequestWriter::url(std::string_view controller, URLVariables query) {
    const LoginInfo& login = *GameContext::apiManager->loginInfo;
    query.set("config_revision", DynamicConfig::instance().configRevision());
    query.set("asset_revision", DynamicConfig::instance().assetRevision());
    query.set("auth_key_cash", login.authKey);
    // Raised before use, so the first request carries 2, and each call gives another number.
    query.set("version", ++version_);
    query.set("session_key_cash", sessionKey);
    query.set("server_user_id_cash", login.farmID);
    query.set("game_family_name_cash", StaticConfig::GAME_FAMILY_NAME);
    return fmt::format("{}{}?{}", StaticConfig::instance().LOADER_PARAMS.gameServerUrl(), controller,
                       query.toString());
}

// Needs at least one command, as it looks at the last.
URLVariables RequestWriter::form(const std::vector<GameCommandRequest>& commands) const {
    // Read once, so that the age of every command and both sending times refer to the same moment.
    const int64_t now = tessel::Clock::instance().utc();
    URLVariables form;
    if (const GameCommandRequest& last = commands.back(); last.waiting) {
        // Replaces the whole form, so it has to come before everything else that is written into
        // it.
        form = last.vars;
        form.set("client_time", last.time);
    }
    writeCommands(form, commands, now);
    writeWhatHeHas(form);
    if (GameContext::apiManager->isAdmin()) form.set("admin_api", "true");
    form.set("sent_server_time", TimeManager::instance().currentServerTimeInSeconds(now));
    form.set("sent_server_time_f", TimeManager::instance().currentServerTimeInMilliseconds(now));
    form.set("without_xor", "true");
    sign(form);
    return form;
}

// The same four values as in the query of url, here without the "_cash" in their names.
void RequestWriter::sign(URLVariables& form) const {
    const LoginInfo& login = *GameContext::apiManager->loginInfo;
    form.set("auth_key", login.authKey);
    form.set("session_key", sessionKey);
    form.set("server_user_id", login.farmID);
    form.set("game_family_name", StaticConfig::GAME_FAMILY_NAME);
}

}  // namespace wrenholt
