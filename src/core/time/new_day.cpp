#include "core/time/new_day.h"

#include "core/commands/command.h"
#include "core/commands/game_action.h"
#include "core/startup/game.h"
#include "core/startup/seasons_manager.h"
#include "core/time/time_manager.h"
#include "economy/shop/pedlar.h"
#include "platform/users/user_manager.h"

namespace wrenholt {

// Every answer names the end of its day, but only these bring all that is new on it. After a visit, which
// stops all timers, the day may have turned long ago.
void NewDay::loadState(const GameAction& action) {
    const bool isStart = action.urlVars.hasItem("first_request");
    if (!isStart && action.name() != Command::REFRESH_DAY_DATA) return next_.await(next_.serverTime());
    datePedlarsGoods(TimeManager::instance().gameTime());
    // Before all others who wait for midnight, so that they needn't ask, too.
    constexpr int64_t headStart = 2;
    const auto end = action.gameDataXml.get<int64_t>("end_of_day") / 1000;
    next_.await(end > 0 ? end - headStart : 0);
    // At a start, too, as midnight may have come after the settings.
    dressEstateFor(action.gameDataXml.get<tessel::Json>("seasons"));
}

// Whatever else waits to be told comes again with that.
void NewDay::dressEstateFor(const tessel::Json& seasons) {
    if (seasons.isObject() && !SeasonsManager::instance().areOn(seasons))
        Game::reloadAtLeisure("the season of the year");
}

void NewDay::ask() {
    UserManager::instance().refreshDayData();
}

}  // namespace wrenholt
