/*
 * Leads the traveller's expeditions from the camp to the end of a season, one step per call.
 * seeToTraveller asks in turn for the level, the camp, the season and a selected expedition, and
 * does the first thing that is due. It leaves the camp to pitchCamp and the preparations to
 * seeToOrder, which fetch lacking goods with a cheat and leave the step itself to a later call.
 * noteExpeditions writes the coins and the preparation points of a selected expedition.
 */
#include "core/startup/shortcuts.h"
#include "economy/rewards/reward_manager.h"
#include "guidance/cheats/cheat_manager.h"
#include "mix.h"
#include "objects/model/object_base.h"
#include "platform/users/game_user.h"
#include "quests/expeditions/expedition_manager.h"
#include "quests/expeditions/traveller_manager.h"
#include "quests/tasks/task_base.h"

namespace wrenholt {
namespace {

void getForTraveller(const std::string& item, int64_t count) {
    CheatManager::instance().performCustomCommand("addItem", {item, std::to_string(count)});
}

void pitchCamp() {
    ActionsQueue& queue = GameActionProcessor::actionsQueue();
    const ObjectBase* site = ExpeditionManager::expeditionBuildingNotCompleted();
    // Without this return, a completion could be queued for a site that is already being removed.
    if (site && site->inProcessRemoving) return;
    const ItemMeta& meta = *itemNamed("traveller_camp_building1");
    // The same meta serves both stages: the "create" part of its drop counts while no site stands,
    // and "produce_build" once one does.
    const auto lacks =
        RewardManager::instance()
            .collectAllRequirements(meta.objectStates[0]["drop"], site ? "produce_build" : "create")
            .errors;
    // One shortage is met per call, so with two goods lacking the build waits for at least two
    // calls. std::abs makes the count positive whichever sign the error has.
    if (!lacks.empty())
        return getForTraveller(lacks[0].meta->itemName, std::abs(lacks[0].requiredErrorQuantity));
    if (site)
        return queue.enqueueAction(Command::COMPLETE_BUILD,
                                   {{"itemID", site->objectDBID()}, {"typeID", site->typeId()}});
    buy(meta);
}

// The expedition must have at least one order, as the draw is taken modulo their number.
void seeToOrder(TravellerExpeditionBase& expedition, std::mt19937& random) {
    TravellerExpeditionOrder& order = *expedition.orders()[random() % expedition.orders().size()];
    const TaskBase* task = order.task();
    if (!task) return;
    // A declined order is sped up and nothing else. Of the others one in six is declined, even if
    // its task could be completed. What is fetched is the whole amount the first goal requires,
    // not just the rest.
    if (order.isDeclined())
        expedition.speedUpDeclineExpeditionTask(order.taskId, TravellerManager::SPEED_UP_BUTTON);
    else if (random() % 6 == 0)
        order.send(Command::DECLINE_EXPEDITION_TASK, {{"task_id", order.taskId}});
    else if (task->canCompleteTask())
        order.send(Command::COMPLETE_EXPEDITION_ORDER, {{"task_id", order.taskId}});
    else
        getForTraveller(task->goalClass(0), task->goalRequired(0));
}

void seeToTraveller(std::mt19937& random) {
    TravellerManager& traveller = TravellerManager::instance();
    const ExpeditionManager& expeditions = ExpeditionManager::instance();
    if (player().level < TravellerManager::requiredLevel()) {
        CheatManager::instance().performCustomCommand("setUserLevel", {"9"});
        return;
    }
    if (!ExpeditionManager::expeditionBuildingCompleted()) return pitchCamp();
    if (traveller.canFinishSeason()) return traveller.finishSeason();
    if (!traveller.isSeasonActive()) return traveller.startSeason();

    TravellerExpeditionBase* current = expeditions.currentExpedition();
    // An expedition that is there but not selected is treated like none.
    if (!current || !current->isSelected()) {
        const ExpeditionManager::WindowData all = expeditions.expeditionsMapData();
        // Until the preparatory expedition is finished, the first one on the map is taken; after
        // that any of them may be drawn.
        all[expeditions.isPreparatoryExpeditionFinished() ? random() % all.size() : 0]
            ->expeditionItem.expeditionSelected();
    } else if (current->isPreparing()) {
        seeToOrder(*current, random);
    } else if (current->canStart()) {
        current->startExpedition();
    } else {
        // Reached when the selected expedition is neither preparing nor able to start. One of the
        // three commands is then drawn at random.
        const std::string_view ways[] = {Command::SPEED_UP_EXPEDITION, Command::SPEED_UP_FULL_EXPEDITION,
                                         Command::EXPEDITION_FINISH};
        current->send(ways[random() % 3]);
    }
}

void noteExpeditions(std::map<std::string, int64_t>& has) {
    has["compass coins"] = player().expeditionCoins;
    if (const auto* current = ExpeditionManager::instance().currentExpedition();
        current && current->isSelected())
        has["supplies for " + current->expeditionId()] = current->currentPreparationPoints();
}

const Mix expeditionsInMix(seeToTraveller, noteExpeditions);

}  // namespace
}  // namespace wrenholt
