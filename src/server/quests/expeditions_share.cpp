// The server brings the traveller's seasons, one after the other, to whoever has built his camp; and it deals
// the orders of the expedition that is being prepared, each a task that it makes up. "traveller_config" has
// the numbers under "new_seasons" and "new_orders".
//
// All this happens only in commands that wait for their answer, so the client never misses an order.

#include "core/commands/game_actions.h"
#include "core/startup/resource_names.h"
#include "core/time/period.h"
#include "objects/model/item_meta.h"
#include "quests/expeditions/expedition_manager.h"
#include "quests/expeditions/traveller_manager.h"
#include "quests/tasks/task_base.h"
#include "quests/tasks/task_manager.h"
#include "server/quests/order_goods.h"
#include "server/state_writers.h"
#include "tessel/data/random.h"

namespace wrenholt {

using namespace tessel;

namespace {

using Expedition = TravellerExpeditionBase;
using ExpeditionOrder = TravellerExpeditionOrder;

// Each place of the map has task ids of its own, as a client's slot keeps the last one that it had.
constexpr int firstOrderTask = 2'000'000, orderTasksOfPlace = 10'000, orderTasks = 100 * orderTasksOfPlace;

// ---- Seasons ----

Json seasonRules() {
    return TravellerManager::travellerConfig()["new_seasons"];
}

Period travellersPeriod() {
    return Period::runningNow(seasonRules()["days"].asInt());
}

void announceTraveller(int64_t inSeconds) {
    const Json turns = seasonRules()["turns"];
    const Json id = turns[travellersPeriod().turnAmong(turns.size())];
    TravellerManager::instance().loadSeason(Json::object(
        {{"ifcs", static_cast<int>(id.exists() ? TravellerState::WAIT_TO_START : TravellerState::NOT_ACTIVE)},
         {"ifci", id.asText()},
         {"ismr", TravellerManager::seasonsData()[id.asText()]["main_reward"].asText()},
         {"ets", TimeManager::instance().gameTime() + inSeconds}}));
}

// Who welcomes him in the last days of a period has the next one too.
void beginTravellersSeason() {
    TravellerManager& traveller = TravellerManager::instance();
    const Period period = travellersPeriod();
    const bool isLate =
        Deadline::secondsUntil(period.end) < seasonRules()["least_days"].asInt() * TimeManager::DAYS_SECONDS;
    Json season = traveller.saveSeason();
    season.set("ifcs", static_cast<int>(TravellerState::ACTIVE));
    season.set("etf", isLate ? period.next().end : period.end);
    traveller.loadSeason(season);

    Json entries = Json::object();
    for (const auto& [id, config] :
         TravellerManager::seasonsData()[traveller.seasonCurrentID]["expeditions_config"].members())
        entries.set(id, Json::object({{"ep", config["position"].asInt()}}));
    ExpeditionManager::instance().loadExpeditions(Json::object({{"iea", entries}}));
}

void renewTravellersSeason(GameAction& action) {
    if (action.name() == Command::TRAVELLER_START) return beginTravellersSeason();
    if (action.name() == Command::TRAVELLER_FINISH)
        return announceTraveller(seasonRules()["rest_seconds"].asLong());
    if (TravellerManager::instance().isSeasonNotActive() && ExpeditionManager::expeditionBuildingCompleted())
        announceTraveller(0);
}

// ---- Expeditions ----

void setExpeditionEntry(const std::string& id, const Json& entry) {
    Json data = ExpeditionManager::instance().saveExpeditions();
    data.child("iea").set(id, entry);
    if (entry.has("ippa")) data.set("ieci", id);
    ExpeditionManager::instance().loadExpeditions(data);
}

// One that isn't open to him stays as it is.
void chooseExpedition(const Expedition& expedition) {
    if (!expedition.canBeShown() || !expedition.shouldBePlacedOnMap() || !expedition.canStartPreparation() ||
        !ExpeditionManager::instance().hasSelectedExpedition().empty() ||
        TravellerManager::instance().isSeasonTimeElapsed())
        return;
    setExpeditionEntry(expedition.expeditionId(),
                       Json::object({{"ep", expedition.expeditionPositionIndex()},
                                     {"iecs", static_cast<int>(Expedition::State::PREPARE)},
                                     {"ippa", 0},
                                     {"os", Json::array()}}));
}

// The bonus expedition itself is free again, so the map counts finished ones that have no place on it. Once
// the season is over there is no map, and the client hears no more of its expeditions.
void countBonusExpedition() {
    if (TravellerManager::instance().isSeasonTimeElapsed()) return;
    const size_t count = ExpeditionManager::instance().completedBonusExpeditions().size();
    setExpeditionEntry(fmt::format("bonus_done_{}", count + 1),
                       Json::object({{"iecs", static_cast<int>(Expedition::State::FINISHED)}}));
}

// ---- Orders ----

void startOrderTask(int taskId, const Json& kind, const ItemMeta& goods, int64_t count) {
    const auto drop = [](std::string_view name, int64_t quantity) {
        return Json::object({{std::string(name), Json::object({{"min_quantity", quantity}})}});
    };
    const int64_t coins = std::max<int64_t>(worthOf(goods) * count * kind["coins_percent"].asInt() / 100, 1);
    const Json items = Json::array({drop(goods.itemName, -count), drop(ResourceNames::GAME_COINS, coins)});
    const Json goal = Json::object(
        {{"type", "barn"}, {"className", goods.itemName}, {"count", count}, {"universal_type", "require"}});
    TaskBase* task = TaskManager::instance().addDynamicTask(
        taskId,
        Json::object(
            {{"qname", kind["texts"][taskId % kind["texts"].size()]},  // orders side by side say other things
             {"goal", Json::array({goal})},
             {"reward", Json::object({{"complete", Json::array({Json::object({{"items", items}})})}})}}));
    if (!task) return;
    const auto accept = GameActions::instance().getAction(Command::TASK_ACCEPT);
    task->processLocalAcceptTask(*accept);
    TaskManager::instance().loadState(*accept);
}

// An expedition whose orders can't be declined gets only the first kind.
Json drawExpeditionOrder(int taskId, const Goods& goods) {
    const Json rules = TravellerManager::travellerConfig()["new_orders"];
    const Json kind =
        ExpeditionManager::instance().needManualTaskData() ? rules["kinds"][0] : anyOf(rules["kinds"]);
    const int percent = rules.has("percent_by_level") ? forPlayersLevel(rules["percent_by_level"]) : 100;
    const float worth = kind["worth"].asFloat() * static_cast<float>(percent) / 100;
    const auto [item, count] = drawGoods(goods, 1, worth, rules["most_pieces"].asInt()).front();
    startOrderTask(taskId, kind, *item, count);
    Json entry = Json::object({{"otid", taskId},
                               {"oss", static_cast<int>(ExpeditionOrder::State::ACTIVE)},
                               {"ots", kind["subtype"].asText()},
                               {"opp", kind["points"]}});
    if (kind.has("golden_seconds"))
        entry.set("ogtt", TimeManager::instance().gameTime() + kind["golden_seconds"].asLong());
    return entry;
}

bool needsNewOrder(const ExpeditionOrder& order) {
    if (order.isActive()) return !order.task() || !order.task()->isActiveTask();
    return order.state() == ExpeditionOrder::State::WAIT_FOR_INFO;
}

// No two slots ask for the same goods while there are others.
Goods goodsForNewOrder(const Expedition& expedition) {
    Goods goods = goodsHeCanMake();
    for (const auto& order : expedition.orders())
        if (const TaskBase* task = order->task(); task && task->hasGoal(0) && goods.size() > 1)
            std::erase(goods, task->goal(0)->itemMeta);
    return goods;
}

void dealExpeditionOrders(const Expedition& expedition) {
    int taskId = firstOrderTask + expedition.expeditionPositionIndex() * orderTasksOfPlace;
    for (const auto& order : expedition.orders())
        taskId = std::max(taskId, order->taskId);
    for (const auto& order : expedition.orders()) {
        const Goods goods = needsNewOrder(*order) ? goodsForNewOrder(expedition) : Goods();
        if (!goods.empty()) order->loadState(drawExpeditionOrder(++taskId, goods));
    }
}

void removeSpentOrderTasks() {
    const Expedition* current = ExpeditionManager::instance().currentExpedition();
    const bool showsOrders = current && (current->isPreparing() || current->canStart());
    TaskManager::Ids spent;
    for (const auto& [id, task] : TaskManager::instance().allTasks())
        if (id >= firstOrderTask && id < firstOrderTask + orderTasks &&
            !(showsOrders && current->getOrderByTaskId(id)))
            spent.push_back(id);
    if (!spent.empty()) TaskManager::instance().removeTasks(spent);
}

void seeToExpeditions(GameAction& action) {
    ExpeditionManager& expeditions = ExpeditionManager::instance();
    if (action.name() == Command::EXPEDITION_SELECTED)
        chooseExpedition(*expeditions.getExpeditionById(action.urlVars["expedition_id"]));
    const Expedition* current = expeditions.currentExpedition();
    const bool hasComeBack =
        action.name() == Command::EXPEDITION_FINISH || action.name() == Command::SPEED_UP_FULL_EXPEDITION;
    if (current && current->isBonus() && hasComeBack) countBonusExpedition();
    if (current && current->isPreparing()) dealExpeditionOrders(*current);
    removeSpentOrderTasks();
}

}  // namespace

void addExpeditionsShare(StateWriters& writers) {
    writers.push_back({"traveller_manager_data",
                       savedBy<TravellerManager>,
                       {Command::GET_USER_DATA, Command::TRAVELLER_UPDATE, Command::TRAVELLER_START,
                        Command::TRAVELLER_FINISH},
                       renewTravellersSeason});

    std::vector<std::string_view> commands = {Command::GET_USER_DATA,
                                              Command::TRAVELLER_FINISH,
                                              Command::EXPEDITION_SELECTED,
                                              Command::EXPEDITION_START,
                                              Command::COMPLETE_EXPEDITION_ORDER,
                                              Command::REFRESH_DECLINED_EXPEDITION_TASK,
                                              Command::SPEED_UP_DECLINE_EXPEDITION_TASK,
                                              Command::EXPEDITION_GOLDEN_TASK_TICK};
    // These change the tasks too, which their own share writes.
    writers.push_back({.element = "tasks", .commands = commands});
    commands.insert(commands.end(), {Command::TRAVELLER_START, Command::DECLINE_EXPEDITION_TASK,
                                     Command::EXPEDITION_FINISH, Command::SPEED_UP_FULL_EXPEDITION});
    writers.push_back({"expedition_manager_data", savedBy<ExpeditionManager>, commands, seeToExpeditions});
}

}  // namespace wrenholt
