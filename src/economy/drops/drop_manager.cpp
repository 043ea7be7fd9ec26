/*
 * Turns the rewards of a command into drops and keeps them until they land. loadState picks and
 * merges the rewards, dropReward splits them into parts, and addDropItem gives each part an icon
 * and starts it. The list owns the drops and each drop its icon, so taking one out destroys both.
 * Counters and windows ask the same list, which is why a drop leaves it before they are told.
 */
#include "economy/drops/drop_manager.h"

#include "core/commands/game_action.h"
#include "core/config/dynamic_config.h"
#include "core/data/log.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "economy/drops/drop_2d_icon_types.h"
#include "economy/drops/drop_3d_icon.h"
#include "economy/drops/drop_helper.h"
#include "economy/drops/drop_item.h"
#include "objects/model/object_base.h"
#include "tessel/data/random.h"
#include "tessel/data/unicode.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {
namespace {

// A cost has a negative quantity and fails the test for 1, so -3 is shown only with
// visualizeNegative.
bool isShown(const RewardItem& reward) {
    const bool showsCosts = reward.dropParams && reward.dropParams->visualizeNegative;
    return !reward.meta->noDrop() && (reward.requiredQuantity >= 1 || showsCosts);
}

// Some objects give the same things many times over when they are worked with a combo.
bool staysTogether(const RewardItem& first) {
    const ItemMeta* source = GameContext::dynamicConfig->getItemMetaByName(first.trackLabelStatsItem);
    return source && source->dontSplitDropAtComboPick();
}

std::vector<RewardItem> shownRewards(const std::vector<RewardItem>& rewards) {
    // The first reward decides for the whole command, and front() needs a list that isn't empty;
    // loadState sees to that.
    const bool merges = staysTogether(rewards.front());
    std::vector<RewardItem> shown;
    for (const RewardItem& reward : rewards) {
        if (!isShown(reward)) continue;
        // Rewards are the same if they point to the same meta. When merging, 2 and 3 of an item
        // become one entry of 5 with the first one's dropParams. Without merging, end() makes
        // every reward an entry of its own.
        const auto same = merges ? std::ranges::find(shown, reward.meta, &RewardItem::meta) : shown.end();
        if (same == shown.end())
            shown.push_back(reward);
        else
            same->requiredQuantity += reward.requiredQuantity;
    }
    return shown;
}

DropParams::DropIconType iconTypeOf(const ItemMeta& item, const DropParams& params) {
    const ObjectBase* source = params.targetObject.get();
    // Without an object there is nothing to leap out of, so it flies over the screen. The
    // comparison relies on the enum's order, with the flat types before icon3dTypeUndefined.
    if (!source || source->meta().screenDrop() || params.screenDrop)
        return params.iconType < DropParams::icon3dTypeUndefined ? params.iconType
                                                                 : DropParams::icon2dStandart;
    // The reward's own parameters go first, then the item's definition, then the object's.
    if (params.icon3dType != DropParams::icon3dTypeUndefined)
        return params.icon3dType == DropParams::icon3dType2 ? params.icon3dType : DropParams::icon3dStandart;
    const std::string own = item.dropIcon3dType();
    return DropHelper::getDrop3dIconTypeFromString(own.empty() ? source->meta().dropIcon3dType() : own);
}

std::unique_ptr<IDropIcon> makeIcon(DropParams::DropIconType type, DropItem& drop, float seed) {
    switch (type) {
        case DropParams::icon2dType2:
            return std::make_unique<Drop2DIconType2>(drop);
        case DropParams::icon2dType3:
            return std::make_unique<Drop2DIconType3>(drop);
        case DropParams::icon2dType4:
            return std::make_unique<Drop2DIconType4>(drop);
        case DropParams::icon2dType5:
            return std::make_unique<Drop2DIconType5>(drop);
        case DropParams::icon3dStandart:
            return std::make_unique<Drop3DIcon>(drop, seed);
        case DropParams::icon3dType2:
            return std::make_unique<Drop3DIconType2>(drop, seed);
        default:
            return std::make_unique<Drop2DIcon>(drop);
    }
}

}  // namespace

DropManager::DropManager() = default;
// It is defined here, where DropItem is complete, because the header only declares it and
// unique_ptr needs the whole type to delete it.
DropManager::~DropManager() = default;

// ---- Starting them ----

void DropManager::loadState(const GameAction& action) {
    if (!GameContext::world3D || dropDisable_ || action.rewards.empty()) return;
    if (tessel::lowerCase(action.urlVars["no_drop"]) == "true") return;
    for (const RewardItem& reward : shownRewards(action.rewards))
        dropReward(reward, action);
    hurryOldest();
    WindowsManager::instance().tryOpenWindowsFromWaitList(WindowsManager::Drops::ignore);
}

void DropManager::dropReward(const RewardItem& reward, const GameAction& action) {
    const ItemMeta& item = *reward.meta;
    DropParams params = reward.dropParams.value_or(DropParams());
    // The reward's own object goes before the command's target. A target that isn't an ObjectBase
    // gives null, and the drop then flies over the screen.
    if (!params.targetObject) params.targetObject = dynamic_cast<ObjectBase*>(action.target());
    params.gameAction = action.id();

    // The sign travels separately, as the flag passed to DropItem, which wants a quantity that
    // isn't negative.
    const auto quantity = static_cast<int64_t>(std::abs(reward.requiredQuantity));
    // The parts of one reward share a random direction, and each lies 0.03 of a quarter turn, or
    // 2.7 degrees, beyond the last before it strays.
    float seed = tessel::randomShare();
    for (const int64_t part : params.needSplitDrop ? splitDrop(item, quantity) : std::vector{quantity}) {
        auto drop = std::make_unique<DropItem>(item, part, reward.requiredQuantity > 0, params);
        // Drops that aren't awaited are left out by the counters, by dropInProgress and by the
        // limit in hurryOldest.
        drop->isAwaited = !item.isDialog() && item.itemType() != "unlock";
        addDropItem(std::move(drop), iconTypeOf(item, params), seed);
        seed += 0.03f;
    }
}

std::vector<int64_t> DropManager::splitDrop(const ItemMeta& itemMeta, int64_t quantity) {
    // A quantity of 0 still gives one part, so that its picture is dropped.
    if (itemMeta.dropSplitParts() == 0 || quantity == 0) return {quantity};
    std::vector<int64_t> parts;
    // Take 10 in 3 parts, with shares of 0.5: the bound 5 gives 3 and leaves 7, the next bound 5
    // gives 3 and leaves 4, and the last part takes those 4. The loop stops one part short to keep
    // room for the rest. For 1 the bound is 0, and the rest is the only part.
    int64_t rest = quantity;
    // The first takes half at most, the others four fifths of what is left.
    for (int64_t bound = rest / 2; bound >= 1 && std::ssize(parts) < itemMeta.dropSplitParts() - 1;
         bound = rest * 4 / 5) {
        parts.push_back(1 + static_cast<int64_t>(tessel::randomShare() * static_cast<double>(bound)));
        rest -= parts.back();
    }
    if (rest >= 1) parts.push_back(rest);
    return parts;
}

void DropManager::dropObjectWaitingToClick(std::string_view itemMetaName, const Vec3& dropWorldPos,
                                           std::function<void()> onCollectHandler) {
    if (!GameContext::world3D || dropDisable_) return;
    const ItemMeta* item = GameContext::dynamicConfig->getItemMetaByName(itemMetaName);
    if (!item) return Log::e(fmt::format("There is no item {} to drop", itemMetaName));
    auto drop = std::make_unique<DropItem>(
        *item, 1, true,
        DropParams{.startPoint = Vec3(dropWorldPos.x, dropWorldPos.z, dropWorldPos.y),
                   .onCollectHandler = std::move(onCollectHandler)});
    // Together with a handler this stops the countdown in Drop3DIcon, so the piece lies until the
    // pointer reaches it, and hurryOldest passes it over.
    drop->isAwaited = false;
    // The fixed seed puts it on the same side each time, between 27 and 36 degrees round.
    addDropItem(std::move(drop), DropParams::icon3dStandart, 0.3f);
}

void DropManager::dropPicture(const ItemMeta& item, const DropParams& params) {
    if (!GameContext::world3D || dropDisable_) return;
    addDropItem(std::make_unique<DropItem>(item, 1, true, params), DropParams::icon2dStandart, 0);
}

void DropManager::addDropItem(std::unique_ptr<DropItem> drop, DropParams::DropIconType iconType, float seed) {
    // The icon works on the drop by reference. That stays valid when the list grows, as only the
    // pointers move.
    drop->icon = makeIcon(iconType, *drop, seed);
    drops_.emplace_back(std::move(drop))->icon->init();
}

// Counting runs from the newest back, so of 18 awaited drops the two oldest are hurried. Later
// commands may hurry the same drop again, so collect() must bear repeated calls.
void DropManager::hurryOldest() {
    size_t count = 0;
    for (auto drop = drops_.rbegin(); drop != drops_.rend(); ++drop)
        if ((*drop)->isAwaited && ++count > DROP_LIMIT) (*drop)->icon->collect();
}

// ---- Their end ----

void DropManager::removeDrop(const DropItem& drop) {
    // This destroys the drop and its icon, so the reference must not be used below. It comes
    // first, so that windows and panels no longer find the drop when they ask.
    std::erase_if(drops_, [&](const auto& known) { return known.get() == &drop; });
    WindowsManager::instance().tryOpenWindowsFromWaitList();
    UIContext::instance().updateGuiPanelsOnAction();
    GameContext::eventManager->onDropRemovedFromScene.raise();
}

void DropManager::removeAllDrop() {
    // No window, panel or listener is told here, unlike in removeDrop. The fresh series lets the
    // next drops start without the old turns.
    drops_.clear();
    series = {};
}

// ---- What is on its way ----

int64_t DropManager::getCurrentDropCount(std::string_view itemName) const {
    int64_t count = 0;
    // Costs add nothing, as their gain is 0: with +5 and -3 of an item on the way, the count is 5.
    for (const auto& drop : drops_)
        if (drop->isAwaited && drop->item.itemName == itemName) count += drop->gain();
    return count;
}

bool DropManager::dropInProgress() const {
    // Awaited drops of other item types don't count here, though getCurrentDropCount still
    // includes them.
    return std::ranges::any_of(drops_, [](const auto& drop) {
        return drop->isAwaited && (drop->isGoods() || drop->item.itemType() == "reward");
    });
}

}  // namespace wrenholt
