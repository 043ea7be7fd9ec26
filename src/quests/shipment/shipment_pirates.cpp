// Pirates take a boat that was just loaded. Its coins and experience, and some lockets, wait in a chest.
// The server draws the same numbers in this order: whether they come, how many lockets, which chest.

#include "core/commands/game_action_processor.h"
#include "core/data/log.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "core/time/random_manager.h"
#include "display/world/world.h"
#include "economy/rewards/windows/reward_window.h"
#include "economy/shop/transaction_manager.h"
#include "objects/model/object_manager.h"
#include "objects/posts/pirate_chests.h"
#include "quests/help/task_helper.h"
#include "quests/shipment/ship_object_base.h"
#include "quests/shipment/shipment_manager.h"
#include "quests/tasks/task_manager.h"
#include "tessel/data/random.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {
namespace {

// Applies the bonuses part by part, as rewardsData() does, but keeps only coins and experience.
// The order's additional rewards aren't part of the loot.
ShipmentRewardData::Lines drawLoot(const ShipmentOrderItem& order) {
    ShipmentRewardData::Lines loot;
    for (const ShipmentOrderPartItem& part : order.orderItems)
        for (const ShipmentRewardData& line : ShipmentManager::withBonuses(part.pay(), order.factionName()))
            if (line.ItemName() == ResourceNames::GAME_COINS || line.ItemName() == ResourceNames::EXPERIENCE)
                ShipmentRewardData::add(loot, line.itemMeta, line.quantity);
    // If the upper limit is below the lower one, the lower one counts for both: limits of 5 and 2
    // give 5.
    const int fewest = order.minPirateLockets(), most = std::max(order.maxPirateLockets(), fewest);
    // The second number of the shared order, so this has to run after doPiratesCome() and before
    // dropChest().
    ShipmentRewardData::add(loot, itemNamed(ResourceNames::SHIPMENT_PIRATE_LOCKET),
                            RandomManager::instance().getRandom(fewest, most));
    return loot;
}

// Null without one.
std::shared_ptr<ObjectBase> dropChest(const ShipmentOrderItem& order, GameAction& action) {
    const tessel::Json names = order.pirateChests();
    // Without names no number is drawn at all.
    if (names.empty()) return nullptr;
    // Both ends can be drawn, hence the - 1: three names give 0 to 2. The draw comes before the
    // checks below, so it is used up even when the pier has no place for a chest.
    const int drawn = RandomManager::instance().getRandom(0, static_cast<int>(names.size()) - 1);
    const auto chest = ObjectManager::createNewObjectBase(ItemMeta::orNone(itemNamed(names[drawn].asText())));
    const auto place = harbourPlace("pier_pirate_chest_coords", order.orderID());
    if (!chest || !place) {
        Log::w(fmt::format("The pirates have no chest for pier {}", order.orderID()), LogTag::WORLD);
        // The capture goes on without a chest. Its loot has been put aside already, and a later
        // chest of the same order type can hand it out.
        return nullptr;
    }
    chest->setPosition(place->x, place->y, place->z);
    chest->processCreateSelf(action);
    return chest;
}

// Of those with the pay for orders of this type, in the water and ashore.
size_t chestsLeft(int orderType) {
    const auto isOne = [&](const auto& entry) {
        const ObjectBase& object = *entry.second;
        // A chest ashore carries the order type in its own meta. One in the water is judged by the
        // item it turns into, named by produceBuild. Any other object gives null and isn't
        // counted.
        const ItemMeta* ashore = dynamic_cast<const PirateGroundChestBase*>(&object) ? &object.meta()
                                 : dynamic_cast<const PirateWaterChestBase*>(&object)
                                     ? itemNamed(object.meta().produceBuild)
                                     : nullptr;
        // A chest that is just being removed doesn't count, so no loot is held back for it.
        return ashore && !object.inProcessRemoving && ashore->shipmentOrderType() == orderType;
    };
    return std::ranges::count_if(GameContext::world->objects.objects, isOne);
}

// The pay is in it, and it sinks after a while.
void showChest(const tessel::Handle<ObjectBase>& chest) {
    TaskHelper::lookAt(chest.get(), 1, [chest] { TaskHelper::pointAt(chest.get()); });
}

}  // namespace

// ---- They come ----

bool ShipmentManager::doPiratesCome(const ShipmentOrderItem& order) const {
    // Returns before the draw, so no number is used up while the tutor isn't completed.
    if (!isTradersTutorCompleted()) return false;
    // Until the first capture the tutorial's own chance applies, whatever the order's type.
    const int chance = pirateTutorCompleted_ ? order.pirateChance() : config()["pirate_tutor_chance"].asInt();
    // A chance of 30 is met by the numbers 1 to 30 out of 100; 0 never succeeds and 100 always
    // does.
    return RandomManager::instance().getRandom(1, 100) <= chance;
}

void ShipmentManager::capture(const ShipmentOrderItem& order, GameAction& action) {
    // Makes the entry for this order type if it is the first capture of the kind.
    ShipmentPirateChestRewardItem& prepared = pirateChestRewards_[order.orderBaseType];
    prepared.OrderTypeBase = order.orderBaseType;
    // The loot is drawn before the chest, as the shared order of numbers demands. It goes to the
    // back, because the front is handed out first.
    prepared.Rewards.push_back(drawLoot(order));
    const std::shared_ptr<ObjectBase> chest = dropChest(order, action);
    pirateTutorCompleted_ = true;
    // Only the display hangs on the 3D world; loot, chest and tutorial flag are settled before it,
    // with or without one.
    if (GameContext::world3D) showCapture(order.orderID(), chest.get());
}

// The first time the harbour master explains it, and gives a task. Later their captain mocks the player.
void ShipmentManager::showCapture(int pierID, tessel::Handle<ObjectBase> chest) {
    boatsController_.captureBoatByPirates(pierID);
    const TaskManager& tasks = TaskManager::instance();
    const int task = config()["pirate_tutor_task"].asInt();
    // Neither active nor completed means that this is the first capture to be explained.
    if (!tasks.isTaskActive(task) && !tasks.isTaskCompleted(task)) {
        tasks.startTasks({task});
        // Here the boat leaves at once, while further below it stays until the dialog's handler
        // runs.
        boatsController_.sailAwayBoat(pierID);
        return WindowProvider::showRurerodedDialogWindow(localized("pirateFirstCapture"),
                                                         [chest] { showChest(chest); });
    }
    const tessel::Json messages = config()["pirate_messages"];
    // Picks only a text, so it must not use RandomManager: another draw there would shift the
    // numbers shared with the server.
    const std::string key = messages[tessel::randomInt(0, std::max<int>(messages.size(), 1))].asText();
    WindowProvider::showPirateDialogWindow(
        localized(key), config()["pirate_character_id"].asInt(), whileAlive(this, [this, pierID, chest] {
            // Looked up again, since the pier may be empty or have another boat by the time the
            // handler runs. Only a captured boat is sent off.
            const ShipObjectBase* boat = boatsController_.getBoatById(pierID);
            if (boat && boat->capturedByPirates()) boatsController_.sailAwayBoat(pierID);
            showChest(chest);
        }));
}

// ---- Their chests ----

bool ShipmentManager::hasPirateChestReward(const ItemMeta& chestMeta) const {
    const auto prepared = pirateChestRewards_.find(chestMeta.shipmentOrderType());
    // An entry stays in the map after its last loot was taken, so finding it isn't enough.
    return prepared != pirateChestRewards_.end() && !prepared->second.Rewards.empty();
}

// One for each chest, and those of the chests that have sunk. They join one that wasn't taken yet.
void ShipmentManager::onChestCompleteBuild(GameAction& action, const ItemMeta& chestMeta) {
    // Also guards the size() - 1 below, which would wrap around if nothing were waiting.
    if (!hasPirateChestReward(chestMeta)) return action.skip();
    auto& waiting = pirateChestRewards_[chestMeta.shipmentOrderType()].Rewards;
    // With 3 loots waiting and 1 other chest left, 1 stays and the 2 oldest are handed out. With 5
    // other chests, min(5, 2) keeps 2, so this chest still yields one.
    const size_t forOthers = std::min(chestsLeft(chestMeta.shipmentOrderType()), waiting.size() - 1);
    while (waiting.size() > forOthers) {
        for (const ShipmentRewardData& line : waiting.front())
            ShipmentRewardData::add(pirateCurrentReward_, line.itemMeta, line.quantity);
        waiting.pop_front();
    }
    tryShowPirateChestReward();
}

// The window waits its turn by itself.
void ShipmentManager::tryShowPirateChestReward() {
    // The reward is kept in all these cases, and a later call can show it.
    if (pirateCurrentReward_.empty() || !GameContext::world3D || !isAtOwnPiers()) return;
    // Comes after the checks above: set earlier, the flag would stay on without a window and block
    // all later ones. getPirateChestReward() clears it.
    if (std::exchange(isChestRewardShown_, true)) return;
    // The window gets a copy. Loot that joins while it is open isn't shown in it, but is granted
    // along with the rest.
    ItemCounts rewards;
    for (const ShipmentRewardData& line : pirateCurrentReward_)
        rewards[line.ItemName()] = static_cast<int>(line.quantity);
    showRewardWindow({.type = VisitFriendBonusWindowType::SHIPMENT_PIRATE_CHEST_TYPE,
                      .rewards = rewards,
                      .closeHandler = whileAlive(this, [this](ParametersCollection flights) {
                          getPirateChestReward(std::move(flights));
                      })});
}

void ShipmentManager::getPirateChestReward(ParametersCollection clientParams) {
    // Cleared even if there is nothing to fetch, so that the next window can open.
    isChestRewardShown_ = false;
    if (pirateCurrentReward_.empty()) return;
    // Nothing is granted yet; that happens when processLocalGetPirateChestReward() runs.
    GameActionProcessor::actionsQueue().enqueueActionWithObject(Command::SHIPMENT_GET_PIRATE_CHEST_REWARD,
                                                                this, {}, std::move(clientParams));
}

void ShipmentManager::processLocalGetPirateChestReward(GameAction& action) {
    if (pirateCurrentReward_.empty()) return action.skip();
    // Emptied in the same step, so a second command finds nothing and is skipped instead of paying
    // twice.
    ShipmentRewardData::grant(std::exchange(pirateCurrentReward_, {}), action, TransactionManager::SHIPMENT);
    action.applyDropIconType(DropParams::icon2dType2, DropParams::icon3dTypeUndefined);
}

}  // namespace wrenholt
