// What happens at home overnight. On each new day the player finds weeds in some of his empty beds,
// and things that have turned up on the beach. In the settings:
//
//     "while_away": {"weeds": {"level": 3, "beds": 3}, "finds": [{"item": "treasure_chest", "level": 4}],
//                    "places": [[381, 268], [380, 277]]}                   where nobody builds
//
// His first day is left in peace. Of what still lies there nothing new turns up.
//
// His helpers go on with their trees until those are down or their barns are full.

#include "core/commands/command.h"
#include "core/commands/game_action.h"
#include "core/commands/game_actions.h"
#include "core/config/dynamic_config.h"
#include "core/data/random_helper.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "core/time/period.h"
#include "display/world/world.h"
#include "objects/farm/garden_bed_base.h"
#include "objects/helpers/factory_helper_base.h"
#include "platform/users/game_user.h"
#include "quests/locations/location_manager.h"
#include "quests/locations/spread/sprout.h"
#include "server/state_writers.h"
#include "server/turn.h"

namespace wrenholt {

using tessel::Json;

namespace {

constexpr float beachHeight = -2;

bool isNewDayAtHome() {
    Turn& turn = Turn::current();
    const int64_t today = Period::runningNow(1).number;
    const std::vector<Json> last =
        turn.players.run("SELECT day FROM days_at_home WHERE farm_id = ?", {turn.farmID()});
    turn.players.run("REPLACE INTO days_at_home VALUES (?, ?)", {turn.farmID(), today});
    return !last.empty() && last.front()["day"].asLong() < today;
}

void letWeedsGrow(const Json& weeds) {
    if (player().level < weeds["level"].asInt()) return;
    std::vector<GardenBedBase*> beds = GameContext::world->objects.getAllByClass<GardenBedBase>();
    const auto weedy = std::ranges::count_if(beds, &GardenBedBase::isDirty);
    std::erase_if(beds, [](const GardenBedBase* bed) { return !bed->isWait(); });
    beds = RandomHelper::Shuffled(std::move(beds));
    beds.resize(std::min<size_t>(beds.size(), std::max<int64_t>(weeds["beds"].asInt() - weedy, 0)));
    for (GardenBedBase* bed : beds)
        bed->setState(GardenBedBase::STATE_DIRTY);
}

void washUp(const Json& find, const Json& places, GameAction& action) {
    const WorldObjects& estate = GameContext::world->objects;
    const ItemMeta* item = itemNamed(find["item"].asText());
    if (!item || player().level < find["level"].asInt() || estate.getFirstByItemName(item->itemName)) return;
    std::vector<Point> free;
    for (const Json& place : places)
        if (const Point tile{place[0].asInt(), place[1].asInt()}; !estate.getFirstByCoords(tile.x, tile.y))
            free.push_back(tile);
    if (!free.empty()) Sprout::of(*item, free[drawIndexOf(free)], beachHeight).create(action);
}

// Strikes are commands of the client, so those that fell due without it are played now.
void letHelpersWork() {
    for (FactoryHelperBase* helper : GameContext::world->objects.getAllByClass<FactoryHelperBase>())
        for (EntityTick& strike = helper->timerForNextTick; !strike.isUndefined() && strike.isEllapsed();) {
            const int64_t next = strike.milliseconds() + helper->timeForCurrentState();
            const auto tick = GameActions::instance().getAction(Command::TICK);
            tick->urlVars.set("itemID", helper->objectDBID());
            if (!tick->play()) break;
            if (!strike.isUndefined()) strike.updateTick(next, EntityTick::IfPassed::ignore);
        }
}

void comeHome(GameAction& action) {
    if (action.name() != Command::REFRESH_DAY_DATA) letHelpersWork();
    const bool isOnVisit = action.urlVars.hasItem("view_friend_id");
    if (Turn::current().options().undisturbed || isOnVisit || !LocationManager::instance().inHomeLocation())
        return;
    if (!isNewDayAtHome()) return;
    const Json settings = GameContext::dynamicConfig->gameSettingsData["while_away"];
    letWeedsGrow(settings["weeds"]);
    for (const Json& find : settings["finds"])
        washUp(find, settings["places"], action);
}

// Whoever plays on hears of no other object.
XmlElement onlyNightsWork(const XmlElement& field) {
    const Json finds = GameContext::dynamicConfig->gameSettingsData["while_away"]["finds"];
    const auto isFind = [&](const XmlElement& object) {
        return std::ranges::any_of(finds,
                                   [&](const Json& find) { return find["item"].asText() == object.name(); });
    };
    const auto isWeedyBed = [](const XmlElement& object) {
        return object.name() == "garden_bed" && object.get("state", 0) == GardenBedBase::STATE_DIRTY;
    };
    std::string objects;
    for (const XmlElement& object : field.childrens())
        if (isFind(object) || isWeedyBed(object)) objects += object.toString();
    XmlElement excerpt(field.name());
    excerpt.setHtml(objects);
    return excerpt;
}

}  // namespace

void addWhileAwayShare(StateWriters& writers) {
    writers.push_back({"field", nullptr, {Command::REFRESH_DAY_DATA}, nullptr, onlyNightsWork});
    writers.push_back(decider({Command::GET_USER_DATA, Command::CHANGE_USER_FIELD}, comeHome));
}

}  // namespace wrenholt
