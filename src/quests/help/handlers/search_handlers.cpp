/*
 * Looks up one particular thing for a goal and takes the player to it, with a fallback when it
 * isn't there: the shop, the field, a trip or just a spoken text. Each search tries its places in
 * a fixed order and stops at the first that yields something. Steps that should follow a tip are
 * passed to then(), so they run later than the search that chose their target.
 */
#include "quests/help/handlers/search_handlers.h"

#include "core/config/dynamic_config.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "display/tools/smart_tool.h"
#include "display/world/world_3d.h"
#include "economy/relics/windows/relics_common_window.h"
#include "economy/rewards/reward_manager.h"
#include "economy/shop/game_shop_utils.h"
#include "objects/farm/garden_bed_base.h"
#include "objects/model/pseudo_fog_item.h"
#include "quests/help/task_helper.h"
#include "quests/locations/location_manager.h"
#include "quests/tasks/task_goal.h"
#include "ui/tooltips/object_base_crops_tooltip.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {
namespace {

constexpr std::string_view BABY_CHICKEN_ITEM_NAME = "baby_chicken";

void tapForPlayer(ObjectBase* bed) {
    TaskHelper::lookAt(bed, 0, [bed] {
        // The current tool is asked for in the callback, once the view has moved. With any other
        // tool than the smart one the bed is only looked at and not tapped.
        auto* tool =
            dynamic_cast<WrenholtUserActionSmart*>(GameContext::world3D->actionManager.currentAction());
        if (tool) tool->processFakeObjectClick(*bed);
    });
}

}  // namespace

void findBabyChicken(const TaskGoal& goal) {
    const TaskHelper::Objects chicks =
        GameContext::world->objects.getObjectsByItemName(BABY_CHICKEN_ITEM_NAME);
    if (!chicks.empty()) return TaskHelper::highlightClosestObject(chicks, Tip::of(goal));
    Tip::of(goal).then([] { TaskHelper::showInShop(ItemMeta::orNone(itemNamed(BABY_CHICKEN_ITEM_NAME))); });
}

void findBedForSeed(const TaskGoal& goal) {
    // The order of the rows is the order of preference, and distance counts only within one state.
    // With a growing bed close by and a dirty one far off, the dirty one is chosen.
    static constexpr std::pair<int, std::string_view> order[] = {
        {GardenBedBase::STATE_WAIT, "helpPlantCropToCleanBedText"},
        {GardenBedBase::STATE_DIRTY, "helpPlantCropToDirtyBedText"},
        {GardenBedBase::STATE_COMPLETED, "helpPlantCropToReadyHarvestBedText"},
        {GardenBedBase::STATE_GROW, "helpPlantCropToGrowingBedText"}};
    const ItemMeta& seed = ItemMeta::orNone(itemNamed(goal.className));
    const TaskHelper::Objects beds = TaskHelper::getBedsFor(seed);
    // This comes before any tap on a bed, so that the seed is already set when the tooltip opens.
    ObjectBaseCropsTooltip::openNextAt(seed);
    for (const auto& [state, key] : order) {
        // Both bounds are the same state, so each pass sees only the beds in exactly that state.
        const tessel::Handle<ObjectBase> bed =
            TaskHelper::getClosestObject(TaskHelper::getObjectsWithState(beds, {state, state}));
        if (!bed) continue;
        WindowsManager::instance().closeAll();
        return Tip{localized(key)}.then([bed] { tapForPlayer(bed.get()); });
    }
    // Reached only if no bed for this seed is in any of the four states.
    explain("helpPlantCropToAbsentBedText");
}

// ---- Under the fog ----

void findTargetUnderFog(const TaskGoal& goal) {
    const World& world = *GameContext::world;
    const PseudoFogItem* covered = world.objects.getFirstFogObjectByItemName(goal.targetObject);
    // The target may be an item's name or a task tag, so the tag is tried when the name finds
    // nothing under the fog.
    if (!covered) covered = world.objects.getFirstFogObjectsByTaskTag(goal.targetObject);
    if (!covered) return TaskHelper::showObjectByNameOrTag(goal, goal.targetObject);
    TaskHelper::highlightWay(*covered);
}

void findConcreteObjectUnderFog(const TaskGoal& goal, std::string_view itemToFindName, int allowedLocation) {
    const ItemMeta* item = itemNamed(itemToFindName);
    if (!item || LocationManager::instance().currentLocation().id != allowedLocation) return say(goal.tip);
    // An object on opened land wins even if a covered one is nearer, as the two groups are never
    // compared.
    if (const TaskHelper::Objects found = TaskHelper::getObjectsInAnyState({item}); !found.empty())
        return TaskHelper::highlightClosestObject(found, Tip::of(goal));
    const TaskHelper::FogItems covered = TaskHelper::getPseudoFogItemsInAnyState({item});
    covered.empty() ? say(goal.tip) : TaskHelper::highlightClosestFogItem(covered, Tip::of(goal));
}

// ---- Relics ----

void findRelicPart(const TaskGoal& goal) {
    // The target object goes before the class name, which serves only when the target is empty.
    const ItemMeta* part = itemNamed(goal.targetObject.empty() ? goal.className : goal.targetObject);
    if (!part || !part->isRelic()) return;
    if (!GameShopUtils::isAvailableForCurrentLocation(*part)) {
        // The boat is tried first and the trip only if that returns false. The text is spoken when
        // both do.
        if (!TaskHelper::showBoatBuilding(0) && !TaskHelper::showTripByClickObject())
            explain("helpElsewhere", part->description);
        return;
    }
    // This has to stand before the test for a shop, or an unlocking part without one would end
    // here with no window.
    if (part->itemType() == "unlock") return RelicsCommonWindow::showRelic(*part);
    if (part->baseShop().empty()) return;
    ObjectBase* workshop = GameContext::world->objects.getFirstByItemName(part->baseShop());
    if (!workshop) return TaskHelper::handleField(part->baseShop());
    // The relic is null if no craftable one takes the part, and the part itself always goes along
    // as the alternative.
    TaskHelper::activateObject(
        workshop, CloseWindows::yes,
        {{"opened_for_relic", getRelicMetaByPartId(part->id)}, {"opened_for_relic_alternative", part}});
}

const ItemMeta* getRelicMetaByPartId(int productId) {
    for (const auto& [name, relic] : GameContext::dynamicConfig->allItemsByName) {
        if (!relic->isRelic() || !relic->allowedToCraft()) continue;
        // What a recipe takes stands among its negative rewards. If creating a relic costs 3 of
        // item 57, that cost is in this list, and a call with 57 returns the relic. The first
        // match in the map's order wins, even if several relics use the part.
        const ResourceRequirements recipe =
            RewardManager::instance().collectAllRequirements(relic->objectStates[0]["drop"], Command::CREATE);
        for (const RewardItem& cost : recipe.getNegativeRewardsArray())
            if (cost.meta->id == productId) return relic;
    }
    return nullptr;
}

}  // namespace wrenholt
