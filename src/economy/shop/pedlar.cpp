/*
 * Walks through as many consecutive turns as there are goods, starting with the one now running,
 * and writes each turn's dates into the definition of the ware whose turn it is.
 */
#include "economy/shop/pedlar.h"

#include "core/config/dynamic_config.h"
#include "core/time/period.h"
#include "tessel/data/dates.h"

namespace wrenholt {

using namespace tessel;

void datePedlarsGoods(int64_t time) {
    DynamicConfig& config = DynamicConfig::instance();
    const Json goods = config.gameSettingsData["pedlar"]["goods"];
    const auto date = [](int64_t second) { return Json(dateText(toUtcDate(second * 1000))); };
    Period turn = Period::runningAt(time, 7);
    for (size_t i = 0; i < goods.size(); i++, turn = turn.next()) {
        ItemMeta* wares = config.getItemMetaByName(goods[turn.turnAmong(goods.size())].asText());
        if (!wares) continue;
        // Both ends count as inside a time frame, so one second less keeps neighbouring wares from
        // overlapping.
        const Json start = date(turn.start), end = date(turn.end - 1);
        wares->data.set("shoppableTimeStart", start);
        wares->data.set("shoppableTimeEnd", end);
        wares->data.set("shoppableNewItemTimeStart", start);
        wares->data.set("shoppableNewItemTimeEnd", end);
    }
}

}  // namespace wrenholt
