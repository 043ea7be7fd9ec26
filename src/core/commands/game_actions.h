// All commands by their names. A feature adds its own in one function of its folder:
//
//     void addUnionCommands(GameActions& commands) {
//         commands.add(Command::UNION_USER_LIKE, &UnionManager::processLocalUnionUserLike,
//                      {.takes = {Variable::text("union_liked_user_id"), Variable::flag("is_like")}});
//         commands.add(Command::LEAVE_UNION, &UnionManager::processLocalLeaveUnion,
//                      {.needServerSyncRequest = true, .timeoutProgress = 1});
//         commands.add<CreateUnion>(Command::CREATE_UNION, {.needServerSyncRequest = true});
//     }
//
// which the list of features in game_actions.cpp names. The first kind is a method of a manager, the last one
// a class of its own, derived from GameAction.
#pragma once

#include <concepts>
#include <functional>
#include <map>
#include <memory>
#include <ranges>
#include <string>
#include <string_view>

#include "core/commands/command.h"
#include "core/commands/game_action.h"
#include "core/startup/singleton.h"

namespace wrenholt {

class GameActions : public Singleton<GameActions> {
public:
    GameActions();

    template <class Manager>
    void add(std::string_view name, void (Manager::*processLocal)(GameAction&), CommandTraits traits = {}) {
        add<GameAction>(name, std::move(traits),
                        [processLocal](GameAction& action) { (Manager::instance().*processLocal)(action); });
    }
    // Without a class of its own, a command that does nothing but ask or tell the server.
    template <std::derived_from<GameAction> Action = GameAction>
    void add(std::string_view name, CommandTraits traits = {}, CommandEffect effect = {}) {
        const std::string key(name);
        std::ranges::copy(effect.variables, std::back_inserter(traits.takes));
        commands_[key] = {{key, std::move(traits), std::move(effect.play)},
                          [] { return std::make_shared<Action>(); }};
    }

    // A new command. Null for a name that nobody added.
    std::shared_ptr<GameAction> getAction(std::string_view name) const;
    auto names() const { return std::views::keys(commands_); }

private:
    struct Entry {
        CommandMeta meta;
        std::function<std::shared_ptr<GameAction>()> make;
    };

    std::map<std::string, Entry, std::less<>> commands_;
};

}  // namespace wrenholt
