// How a post with gifts is seen, and what it tells the player.

#include "core/commands/command.h"
#include "core/commands/game_action.h"
#include "core/data/log.h"
#include "core/resources/resource_paths.h"
#include "core/sound/sounds.h"
#include "core/startup/resource_names.h"
#include "core/startup/shortcuts.h"
#include "objects/posts/post_with_gift_object.h"
#include "objects/selection/game_object_ui.h"
#include "platform/users/user_manager.h"

namespace wrenholt {
namespace {

// The tool is drawn over whatever stands on the estate.
std::function<void(ObjectBase&)> forPosts(void (PostWithGiftObject::*ask)()) {
    // The tooltips want a callback that takes an ObjectBase, while these methods exist only on
    // posts. The cast makes the call do nothing for an object of another class, instead of running
    // a post's method on it.
    return [ask](ObjectBase& object) {
        if (auto* post = dynamic_cast<PostWithGiftObject*>(&object)) (post->*ask)();
    };
}

}  // namespace

// The suffix follows the state, so the model can differ from phase to phase. With the base name
// "post" and product_wheat giving energy, it is "post_product_wheat" at work, "post_energy" when
// done and plain "post" while waiting. A product or gift that cannot be found also falls back to
// the plain name.
std::string PostWithGiftObject::model3dName() const {
    const std::string name = BuildingBase::model3dName();
    if (isWorking() && !feedCurrentProductName().empty()) return name + "_" + feedCurrentProductName();
    const ItemMeta* gift = isProductCompleted() ? resultProduct() : nullptr;
    return gift ? name + "_" + gift->itemName : name;
}

// The last folder is named after the model of the present state, so the path changes along with
// model3dName(): "buildings/post_energy/" for a finished post whose meta gives no modelPath.
std::string PostWithGiftObject::model3dPath() const {
    const std::string folder = meta().modelPath();
    return fmt::format("{}/{}/", folder.empty() ? "buildings" : folder, model3dName());
}

// At work the object's UI is not even asked for. While waiting, getTooltipIconsDescriptor()
// answers with nothing, so of the two states let through here only the finished one has icons.
void PostWithGiftObject::updateUI() {
    if (GameObjectUI* ui = isWaiting() || isProductCompleted() ? objectUI() : nullptr) ui->showIconsTooltip();
}

std::string PostWithGiftObject::actionCursor() const {
    if (isWaiting()) return "animal_food";
    if (isProductCompleted()) return "bucket";
    // The pointer asks at work, too, and that is no fault.
    if (!isWorking()) Log::e(fmt::format("Unknown state : {}", state()));
    return {};
}

bool PostWithGiftObject::allowMultiToolApplyToSimilarObjects() const {
    return BuildingBase::allowMultiToolApplyToSimilarObjects() && !isWorking();
}

std::string PostWithGiftObject::getAvatarSound(const GameAction& action) const {
    if (action.name() != Command::PICK) return {};
    return std::string(isProductCompleted() ? Sounds::objectHarvest : isWaiting() ? Sounds::objectSeed : "");
}

float PostWithGiftObject::getAvatarTimeForAction(const GameAction& action) const {
    return action.name() == Command::PICK ? 2 : BuildingBase::getAvatarTimeForAction(action);
}

// ---- Tooltips ----

std::optional<ObjectBaseTooltipIconsDescriptor> PostWithGiftObject::getTooltipIconsDescriptor() {
    // Past this line the post is either completed or in a state outside the three known ones, and
    // the latter is left to the base class.
    if (isWaiting() || isWorking() || !UserManager::instance().sceneOwner()->isPlayer()) return {};
    if (!isProductCompleted()) return BuildingBase::getTooltipIconsDescriptor();
    const ItemMeta* gift = resultProduct();
    if (!gift) return {};
    return ObjectBaseTooltipIconsDescriptor{
        .items = {{.itemMeta = gift, .relatedObject = *this, .index = -1}},
        .isFrozen = true,
        .type = ObjectBaseIconsTooltipType::Reward};
}

ObjectBaseTooltipType PostWithGiftObject::clickTooltipType() const {
    using enum ObjectBaseTooltipType;
    // An expired post offers no feeding, since executeSmartAction() would remove it rather than
    // feed it.
    if (isWaiting()) return canDeleteObject() ? None : PostWithGiftTooltip;
    return isWorking() || isProductCompleted() ? ClickTooltip : None;
}

std::optional<ObjectBaseClickTooltipDescriptor> PostWithGiftObject::getClickTooltipDescriptor() {
    const ItemMeta* reward = craftReward();
    // The stage length comes in milliseconds and the indicator counts in seconds, as
    // secondsToFinish() does, hence the division: a stage of 600000 gives a total of 600.
    if (isWorking())
        return getSpeedUpClickTooltipDescriptor(
            timeForCurrentState() / 1000, "",
            ItemMeta::orNone(reward ? reward : itemNamed(ResourceNames::EXPERIENCE)).iconName);
    if (!isWaiting() && !isProductCompleted()) return {};

    ObjectBaseClickTooltipDescriptor tooltip;
    // The action calls executeSmartAction() without a product, so it collects from a finished post
    // but cannot feed a waiting one. Feeding needs the id that clickToolTooltip() passes.
    tooltip.items.push_back(
        {{.showLabel = isWaiting(),
          .iconCursorName = isWaiting() ? meta().feedProducts()[0].asText() : actionCursor()},
         [](ObjectBase& post) { post.executeSmartAction(); }});
    if (reward)
        tooltip.firstIndicatorDescriptor = {
            .type = ObjectBaseClickTooltipIndicatorType::Count,
            .titleText = reward->description,
            .iconUrl = ResourcePaths::getItemBundleSpecificUrl(reward->iconName)};
    return tooltip;
}

ObjectBaseClickTooltipDescriptor PostWithGiftObject::getSpeedUpClickTooltipDescriptor(
    int64_t timeToComplete, const std::string& indicatorTitle, const std::string& iconName) {
    ObjectBaseClickTooltipDescriptor tooltip;
    tooltip.firstIndicatorDescriptor = {.currentValue = secondsToFinish(),
                                        .totalValue = timeToComplete,
                                        .titleText = indicatorTitle,
                                        .iconUrl = ResourcePaths::getItemBundleSpecificUrl(iconName)};
    if (meta().speedUpByGoldEnabled())
        tooltip.items.push_back(
            {{.quantity = getSpeedUpPremiumCost(), .iconCursorName = "gold", .needsPause = true},
             &ObjectBase::speedUpByPremiumCurrency});
    // A way to speed up is offered only if the present state has a drop for its command. The icon
    // is that of the drop's first cost, or "speed_mixture" if no cost is found.
    const auto offer = [&](std::string_view command, std::function<void(ObjectBase&)> speedUp) {
        if (!defaultDropRootByState().has(command)) return;
        const auto cost = firstCostOf(command);
        tooltip.items.push_back(
            {{.iconCursorName = cost ? cost->meta->itemName : "speed_mixture"}, std::move(speedUp)});
    };
    offer(Command::SPEED_UP_BY_SPEED_MIXTURE, &ObjectBase::speedUpBySpeedMixture);
    offer(Command::SPEED_UP_BY_SPEED_ITEM1, forPosts(&PostWithGiftObject::speedUpBySpeedItem1));
    offer(Command::SPEED_UP_BY_SPEED_ITEM2, forPosts(&PostWithGiftObject::speedUpBySpeedItem2));
    return tooltip;
}

}  // namespace wrenholt
