/*
 * Gives kept animals a home, a time for which they stay fed, and an AI that walks them about. An
 * animal may stroll away, but home is what is saved, tested for room and handed on to its
 * replacement. becomeFed sets deadline and state together; doTick ends that time, also when the
 * player pays to shorten it, and leaves what follows to setNewState of the subclass. Costs are
 * shown flying off before the state changes, because their price depends on it.
 */
#include "objects/animals/kept_animal.h"

#include "core/commands/game_action.h"
#include "core/data/xml_element.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "display/models/animation_names.h"
#include "display/models/object_base_model.h"
#include "display/world/world.h"
#include "economy/rewards/reward_manager.h"
#include "economy/shop/game_shop_utils.h"
#include "objects/characters/ai_base.h"
#include "objects/selection/game_object_ui.h"
#include "platform/users/user_manager.h"
#include "tessel/data/random.h"

namespace wrenholt {

KeptAnimal::KeptAnimal(const ItemMeta& meta) : CharacterObjectBase(meta) {
    inertia = 0.56f;
}

const ItemMeta& KeptAnimal::feedProduct() const {
    return ItemMeta::orNone(itemNamed(meta().feedProduct()));
}

// ---- Its home ----

bool KeptAnimal::needChangeHome() const {
    // Asks about the home and not about the spot to which the animal has strolled.
    return !GameContext::world->map.canPlaceObject(*this, home().x, home().y);
}

// Fed without a deadline, it would never be hungry again.
void KeptAnimal::loadObjectInfo(const XmlElement& element) {
    // A walk still under way would carry the animal off from the position that is about to be
    // loaded.
    if (isMoving()) stopMove(Arrived::no);
    CharacterObjectBase::loadObjectInfo(element);
    // Taken after the base has read the element, so it is the saved place and not where the animal
    // stood before.
    home_ = getPosition2D();
    if (view) setRotation(tessel::randomInt(-30, 120));  // more or less towards the player
    if (isFed() && timerForNextTick.isUndefined()) updateTick(1);
}

void KeptAnimal::saveObjectInfo(XmlElement& element) const {
    CharacterObjectBase::saveObjectInfo(element);
    // Written after the base, so that home replaces the position of a strolling animal. The height
    // is that of the ground at home, and the rotation may be 0 because loading turns a visible
    // animal at random.
    element.setAttribute("x", home().x);
    element.setAttribute("y", home().y);
    element.setAttribute("z", GameContext::world->map.getMapElevation(home().x, home().y));
    element.setAttribute("rotation", 0);
}

void KeptAnimal::processCreateSelf(GameAction& action, std::optional<int> defaultState) {
    CharacterObjectBase::processCreateSelf(action, defaultState);
    home_ = home();
    updateUI();
}

// It may have walked on while the command waited.
void KeptAnimal::processLocalMove(GameAction& action) {
    CharacterObjectBase::processLocalMove(action);
    // Asked after the base, which may refuse the move; the old home stays then. The command's
    // coordinates count, and the animal's own place fills in just for one that is missing.
    if (!action.shouldSkipRequest()) home_ = {action.urlVars.get("x", x()), action.urlVars.get("y", y())};
}

// What it turns into must not stay in the place over which the player happens to hold it.
void KeptAnimal::replaceSelfOrRemove(GameAction& action) {
    // What concerns this animal is settled before the base call, which may take it out of the
    // world.
    if (isHeld()) restorePositionState();
    forceStop();
    if (GameObjectUI* ui = objectUI()) ui->cleanUp();
    CharacterObjectBase::replaceSelfOrRemove(action);
}

// The server knows nothing of walks, and has the new one at home. Another animal walks there; whatever else
// it is must stand there at once.
void KeptAnimal::inheritObjectInfo(ObjectBase& replacement) {
    const bool comesHome = meta().produceCoords().empty();
    if (auto* grown = dynamic_cast<KeptAnimal*>(&replacement)) {
        if (comesHome) grown->home_ = home();
        return;
    }
    // Rotation and place are judged apart: an item that gives a rotation but no coordinates keeps
    // that rotation and still moves home.
    if (meta().produceRotation().empty()) replacement.setRotation(0);
    if (comesHome)
        replacement.setPosition(home().x, home().y,
                                GameContext::world->map.getMapElevation(home().x, home().y));
}

// ---- Feed, and how long it lasts ----

void KeptAnimal::processRewards(GameAction& action) const {
    // The present state takes part in the choice of costs and rewards, so callers do this before
    // they change it.
    RewardManager::instance().processActionRewards(&meta(), defaultDropRootByState(), action.name(), action,
                                                   state());
}

void KeptAnimal::becomeFed() {
    // doTick passes 0 when the time is over, so a feeding time of 0 is raised to 1 and remains a
    // deadline. It is set before the state, so that nothing set off by setState finds a fed animal
    // without one.
    updateTick(std::max<int64_t>(timeForState(STATE_FED), 1));
    setState(STATE_FED);
}

void KeptAnimal::processLocalSpeedUpByPremium(GameAction& action) {
    if (!canSpeedUp() || !GameShopUtils::hasPrice(meta(), action.name(), state())) return action.skip();
    speedUp(action);
}

void KeptAnimal::processLocalSpeedUpBySpeedMixture(GameAction& action) {
    // The order matters: the test that may show the player a message comes last, after it is clear
    // that there is something to shorten and a price for it.
    if (!canSpeedUp() || !GameShopUtils::hasPrice(meta(), action.name(), state()) ||
        !GameShopUtils::isEnoughToBuy(meta(), action.name(), ShowMessage::yes, state()))
        return action.skip();
    speedUp(action);
}

void KeptAnimal::speedUp(GameAction& action) {
    // Paid and shown while the animal is still in the fed state; doTick then changes it.
    processRewards(action);
    makeDrop(action);
    doTick(action);
}

bool KeptAnimal::doTick(GameAction& action) {
    // Cleared first, so that a deadline which setNewState may set isn't wiped out again. An animal
    // that isn't fed loses its timer and keeps its state.
    updateTick(0);
    if (isFed()) setNewState(action);
    return true;
}

// ---- Drops ----

void KeptAnimal::makeDrop(GameAction& action) {
    dropRewardObject(action.rewards, DropParams::icon2dType4, DropParams::icon3dTypeUndefined, {},
                     dropOffset());
}

void KeptAnimal::dropRewardObject(std::vector<RewardItem>& rewardItems, DropParams::DropIconType iconType,
                                  DropParams::DropIconType icon3dType, const std::vector<std::string>&,
                                  const Vec2& offset) {
    const std::vector<std::string> shown{"coins", "energy", "gold", "product_speed_mixture",
                                         meta().feedProduct()};
    for (RewardItem& reward : rewardItems) {
        // Costs are negative, so with -5 coins and +3 of a product just the coins are shown here.
        // A cost missing from the list, or an animal without a view, shows nothing.
        if (!view || reward.requiredQuantity >= 0 || !std::ranges::count(shown, reward.meta->itemName))
            continue;
        dropCostsOnScreen({&reward, 1}, shown, offset);
        // Set after dropCostsOnScreen, so that these types hold over whatever that call has put
        // there.
        reward.dropParams->iconType = iconType;
        reward.dropParams->icon3dType = icon3dType;
    }
}

// ---- How it moves ----

std::string KeptAnimal::pathIn(std::string_view folder) const {
    const std::string name = model3dName();
    // The folder is the name up to its first underscore: "cow_brown" in "animals/" gives
    // "animals/cow/". Without an underscore the whole name is used, and an empty name gives an
    // empty path rather than the bare folder.
    return name.empty() ? "" : fmt::format("{}{}/", folder, name.substr(0, name.find('_')));
}

void KeptAnimal::playCurrentStateAnimation() {
    // Once there is an AI, it plays the clips, and a second one must not be set over it. An animal
    // that can't walk gets none and keeps the animation of the base.
    if (!model || ai() || inProcessRemoving) return;
    CharacterObjectBase::playCurrentStateAnimation();
    if (!meta().canWalk()) return;
    setAi(createAi());
    ai()->run(0.2f);
}

void KeptAnimal::animateStand() {
    animateWithPattern(AnimationNames::IDLE, AnimationPlayer::REPEAT_INFINITE);
}

void KeptAnimal::animateMove() {
    // Without a walking clip the animal uses the running one, even at a slower speed.
    const bool runs = MobileObjectBase::speed() == runSpeed() || !hasAnimation(AnimationNames::WALK);
    animate(runs ? AnimationNames::RUN : AnimationNames::WALK, AnimationPlayer::REPEAT_INFINITE);
}

// ---- What it tells ----

void KeptAnimal::updateUI() {
    CharacterObjectBase::updateUI();
    if (view && getTooltipIconsDescriptor())
        if (GameObjectUI* ui = objectUI()) ui->showIconsTooltip();
}

std::optional<ObjectBaseTooltipIconsDescriptor> KeptAnimal::bubbleWith(const ItemMeta& item,
                                                                       ObjectBaseIconsTooltipType type) {
    // On a visit to someone else's scene the animals show no bubbles, nor does a ghost or an
    // animal that is being removed.
    if (isGhost || inProcessRemoving || !UserManager::instance().sceneOwner()->isPlayer()) return {};
    return ObjectBaseTooltipIconsDescriptor{
        .items = {{.itemMeta = &item, .relatedObject = *this, .index = -1}}, .isFrozen = true, .type = type};
}

ObjectBaseClickTooltipItemInfo KeptAnimal::customizeTool() const {
    return {{.showLabel = false, .iconCursorName = meta().customizeCursorTooltip()},
            &ObjectBase::openCustomizeWindow};
}

}  // namespace wrenholt
