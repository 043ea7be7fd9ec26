/*
 * Lays out the coming weeks from the current one on, one for each of the goods, and gives each
 * name its week's first and last day as both its shop dates and its new-item dates.
 */
#include "server/economy/pedlar.h"

#include "tessel/data/dates.h"

namespace wrenholt {

using namespace tessel;

Json datesOfPedlar(const Json& settings, int64_t time) {
    const Json goods = settings["goods"];
    const auto date = [](int64_t second) { return Json(dateText(toUtcDate(second * 1000))); };
    Json dates = Json::object();
    Period turn = pedlarsWeekAt(time);
    for (size_t i = 0; i < goods.size(); i++, turn = turn.next()) {
        // The end of a turn already belongs to the next one, so a second is taken off to stay
        // within this week.
        const Json start = date(turn.start), end = date(turn.end - 1);
        dates.set(goods[turn.turnAmong(goods.size())].asText(),
                  Json::object({{"shoppableTimeStart", start},
                                {"shoppableTimeEnd", end},
                                {"shoppableNewItemTimeStart", start},
                                {"shoppableNewItemTimeEnd", end}}));
    }
    return dates;
}

}  // namespace wrenholt
