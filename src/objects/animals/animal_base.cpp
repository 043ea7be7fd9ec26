/*
 * Takes a farm animal through its round: it waits for food, works, has its product ready, and
 * waits again or goes. A pick passes through processLocalPick, the end of the work through doTick
 * of KeptAnimal, and both leave the next state to setNewState. Prices, sounds and drops depend on
 * the state that the animal is still in, so the change of state comes last. The other methods turn
 * state and feeding count into cursors, texts and tooltips.
 */
#include "objects/animals/animal_base.h"

#include "core/data/date.h"
#include "core/data/log.h"
#include "core/resources/resource_paths.h"
#include "core/sound/sound_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "economy/rewards/reward_manager.h"
#include "economy/shop/game_shop_utils.h"
#include "guidance/tutorial/tutor_manager.h"
#include "objects/animals/animal_ai.h"
#include "objects/model/object_commands.h"
#include "tessel/data/format.h"
#include "ui/controls/predefined_action_cursors.h"
#include "ui/windows/ui_context.h"

namespace wrenholt {

const ItemMeta& AnimalBase::resultProduct() const {
    return ItemMeta::orNone(itemNamed(meta().shopProduct));
}

const ItemMeta* AnimalBase::craftReward() const {
    // Asks for the completed state whatever the present one is, so that a tooltip can name the
    // product while the animal still works or waits.
    const auto yield = GameShopUtils::getResourceRequirements(meta(), Command::PICK, STATE_PRODUCT_COMPLETED);
    const RewardItem* product = yield.getFirstProductReward();
    return product ? product->meta : nullptr;
}

// ---- Feeding and collecting ----

void AnimalBase::executeSmartAction(const ParametersCollection&) {
    // A click on a working animal sends nothing. What the pick means is decided later, by the
    // state in which processLocalPick finds the animal.
    if (!isWorking()) sendCommand(Command::PICK, *this, {{"icd", typeId()}});
}

// Costs are asked for first, so that whoever can't pay changes nothing.
void AnimalBase::processLocalPick(GameAction& action) {
    // Tested again, since the state may have changed between the click and the command. An animal
    // with its feedings used up takes no more food.
    if (isWorking() || isFinished()) return action.skip();
    processRewards(action);
    if (GameContext::sound) GameContext::sound->playSoundOnObject(*this, getAvatarSound(action));
    makeDrop(action);
    setNewState(action);
}

// A grown animal that needs 3 feedings counts one at each product it gives, and goes with the
// third. A young one counts when it is fed and has no product state, so its count can reach 3
// while it still works; it is replaced when that work ends.
void AnimalBase::setNewState(GameAction& action) {
    const bool isChild = meta().isChild();
    // One call makes one step. becomeFed makes isWorking() true, so without the else the work
    // would be over as soon as it began.
    if (isWaiting()) {
        if (isChild) extraIntData_++;
        becomeFed();
    } else if (isWorking()) {
        isChild ? processOnNewPhase(action) : setState(STATE_PRODUCT_COMPLETED);
    } else if (isProductCompleted()) {
        if (!isChild) extraIntData_++;
        processOnNewPhase(action);
    }
}

void AnimalBase::processOnNewPhase(GameAction& action) {
    // The count already includes the feeding just finished. With 5 of 6 made, one is left: the
    // last meal is announced and the animal waits again. With 6 of 6, the farewell is shown and
    // the animal goes. The message comes first, while the animal still has its place on the
    // screen.
    const int feedsLeft = needFeeds() - madeFeeds();
    if (!meta().isChild() && feedsLeft < 2) tellOfRest(feedsLeft < 1 ? "animalFarewell" : "animalLastMeal");
    isFinished() ? replaceSelfOrRemove(action) : setState(STATE_WAIT);
}

// Nobody is surprised that it goes, and nobody is kept from feeding the others.
void AnimalBase::tellOfRest(std::string_view key) const {
    constexpr uint32_t USUAL_COLOR = 0;
    constexpr float SECONDS = 5;
    // Without a view or a 3D world there is no place to show the message at, and it is left out.
    if (view && GameContext::world3D)
        UIContext::instance().showNotificationAt(
            view->getScreenCoords(), tessel::formatText(localized(key), description()), USUAL_COLOR, SECONDS);
}

void AnimalBase::processCreateSelf(GameAction& action, std::optional<int> defaultState) {
    KeptAnimal::processCreateSelf(action, defaultState);
    makeDrop(action);
}

int AnimalBase::getSpeedUpPremiumCost() const {
    const auto costs = RewardManager::instance().getDropsBonusesRewards(
        defaultDropRootByState(), Command::SPEED_UP_BY_PREMIUM_CURRENCY);
    // Costs are held as negative quantities, hence the absolute value. A first entry of -2 and a
    // quantity of 3 give a price of 6; without an entry the unit is 1.
    const int unit = costs.empty() ? 1 : static_cast<int>(std::abs(costs[0].requiredQuantity));
    return unit * getSpeedUpPremiumQuantity();
}

// ---- How it is seen and heard ----

std::shared_ptr<AiBase> AnimalBase::createAi() {
    return std::make_shared<AnimalAi>(*this);
}

Vec2 AnimalBase::dropOffset() const {
    const tessel::Json anchor = getDropAnchor();
    // Each axis has its own fallback, so an anchor that gives just x still gets 1.7 for y.
    return {anchor["x"].orElse(0.6).asFloat(), anchor["y"].orElse(1.7).asFloat()};
}

// processLocalPick asks for this before it changes the state, so a ready product still sounds like
// a harvest and a waiting animal like sowing. After setNewState the answer would be that of the
// next state.
std::string AnimalBase::getAvatarSound(const GameAction& action) const {
    if (action.name() != Command::PICK) return {};
    if (isProductCompleted()) return std::string(Sounds::objectHarvest);
    return std::string(isWaiting() ? Sounds::objectSeed : Sounds::none);
}

float AnimalBase::getAvatarTimeForAction(const GameAction& action) const {
    return action.name() == Command::PICK ? 2 : KeptAnimal::getAvatarTimeForAction(action);
}

// ---- What it tells ----

std::string AnimalBase::actionCursor() const {
    if (isWaiting()) return PredefinedActionCursors::ANIMAL_FOOD;
    if (isProductCompleted()) return PredefinedActionCursors::BUCKET;
    // Working is a known state with nothing to do by hand, so it gives an empty cursor quietly; a
    // state outside the three is logged.
    if (!isWorking()) Log::e(fmt::format("Unknown state : {}", state()));
    return {};
}

std::string AnimalBase::feedsMessage() const {
    return tessel::formatText(localized(meta().isChild() ? "animalChildsFeedsCount" : "animalFeedsCount"),
                              madeFeeds(), needFeeds());
}

ObjectBasePopupDescriptor AnimalBase::getPopupDescriptor() const {
    // In an unknown state this stays empty, and the popup shows the description alone.
    std::string text;
    if (isWorking())
        text = fmt::format(
            "{} {}\n{}\n{}", localized(itemName() + ":description", ':'), localized("in_process"),
            Date::getFormattedTimeTickString(timerForNextTick.evalSecondsToFinish()), feedsMessage());
    else if (isWaiting() || isProductCompleted())
        text =
            tessel::formatText(localized("clickFor"), localized(isWaiting() ? "do_feed" : "do_harvesting")) +
            "\n" + feedsMessage();
    return {description() + "\n", text};
}

std::optional<ObjectBaseTooltipIconsDescriptor> AnimalBase::getTooltipIconsDescriptor() {
    // The bubble shows what the animal gives or what it asks for. While it works there is none,
    // and updateUI of KeptAnimal then opens nothing.
    if (isProductCompleted()) return bubbleWith(resultProduct(), ObjectBaseIconsTooltipType::Reward);
    if (isWaiting()) return bubbleWith(feedProduct(), ObjectBaseIconsTooltipType::Ask);
    return {};
}

ObjectBaseTooltipType AnimalBase::clickTooltipType() const {
    const bool isKnown = isWaiting() || isWorking() || isProductCompleted();
    return isKnown ? ObjectBaseTooltipType::ClickTooltip : ObjectBaseTooltipType::None;
}

std::optional<ObjectBaseClickTooltipDescriptor> AnimalBase::getClickTooltipDescriptor() {
    if (isWaiting()) return getFeedClickTooltipDescriptor();
    if (isProductCompleted()) return getPickUpClickTooltipDescriptor();
    if (!isWorking()) return {};
    // An animal whose drops name no product, such as a young one, shows its feeding count as the
    // title and the icon of "exp".
    const ItemMeta* product = craftReward();
    const std::string title =
        product ? fmt::format("{} ({}/{})", product->description, madeFeeds(), needFeeds()) : feedsMessage();
    return getSpeedUpClickTooltipDescriptor(timeForCurrentState() / 1000, title,
                                            ItemMeta::orNone(product ? product : itemNamed("exp")).iconName);
}

ObjectBaseClickTooltipDescriptor AnimalBase::getFeedClickTooltipDescriptor() const {
    return clickTooltipWith({.iconCursorName = meta().feedProduct()});
}

ObjectBaseClickTooltipDescriptor AnimalBase::getPickUpClickTooltipDescriptor() const {
    return clickTooltipWith({.showLabel = false, .iconCursorName = actionCursor()});
}

ObjectBaseClickTooltipDescriptor AnimalBase::clickTooltipWith(
    const ObjectBaseActionTooltipItemInfo& tool) const {
    // The action works on the animal that it is handed and captures nothing, so the descriptor
    // holds no pointer to this one.
    ObjectBaseClickTooltipDescriptor tooltip{
        {{tool, [](ObjectBase& animal) { animal.executeSmartAction(); }}}};
    if (meta().customizeEnabled && TutorManager::instance().isCompletedBaseTutor())
        tooltip.items.push_back(customizeTool());
    // The indicator counts feedings under the product's name, such as 2 of 6; without a product it
    // is left out.
    if (const ItemMeta* product = craftReward())
        tooltip.firstIndicatorDescriptor = {
            .currentValue = madeFeeds(),
            .totalValue = needFeeds(),
            .type = ObjectBaseClickTooltipIndicatorType::Count,
            .titleText = product->description,
            .iconUrl = ResourcePaths::getItemBundleSpecificUrl(product->iconName)};
    return tooltip;
}

}  // namespace wrenholt
