// How a bed and its crop are seen and heard, and what they tell the player.

#include "core/commands/command.h"
#include "core/commands/game_action.h"
#include "core/data/date.h"
#include "core/resources/resource_paths.h"
#include "core/sound/sound_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "display/effects/visual_effects.h"
#include "display/models/animation_names.h"
#include "display/models/object_base_model.h"
#include "objects/farm/garden_bed_base.h"
#include "platform/users/user_manager.h"
#include "tessel/base/clock.h"
#include "tessel/data/format.h"
#include "ui/controls/predefined_action_cursors.h"

namespace wrenholt {

// ---- Growth ----

double GardenBedBase::getTimeTickCompleteness() const {
    // The share of the growing time that has passed: with 60000 in all and 45000 left it is 0.25.
    // A total below 1 counts as finished, which also avoids dividing by zero, and more time left
    // than the total is held at 0.
    if (!isGROW()) return 0;
    const int64_t total = growthTime();
    if (timerForNextTick.isEllapsed() || total < 1) return 1;
    return std::max(0.0, static_cast<double>(total - millisecondsToFinish()) / static_cast<double>(total));
}

int GardenBedBase::modelFrameOnTime() const {
    // Cuts the growth into three equal parts: 0.25 gives look 1 and 0.5 gives look 2. At 1.0 the
    // sum would be 4, hence the upper bound.
    return std::min(static_cast<int>(getTimeTickCompleteness() * framesModelsCount) + 1, framesModelsCount);
}

// A look that would stay for less than a second isn't worth loading.
int64_t GardenBedBase::getFrameTime() const {
    // Counts the current look too, so it runs from 3 down to 1 and the division is never by zero.
    // With 60000 left in look 1 the next change is 20000 away; with 40000 left in look 2 it is
    // 20000 again. The last look has no successor and gives -1.
    const int framesLeft = framesModelsCount + 1 - modelFrameOnTime();
    const int64_t interval = millisecondsToFinish() / framesLeft;
    return framesLeft < 2 || interval < 1000 ? -1 : tessel::Clock::instance().utc() + interval;
}

void GardenBedBase::updateStatus() {
    ObjectBase::updateStatus();
    // The timer calls this method again, so each look schedules the next one until getFrameTime()
    // answers -1. Without a view there is nothing to change.
    if (view && isGROW()) supportTick_.updateTick(getFrameTime());
}

// ---- Models ----

std::string GardenBedBase::model3dName() const {
    if (!showsPlant()) return bareModelName();
    // With the model name "wheat" the second growing look is "wheat_1_2" and the ripe crop
    // "wheat_2".
    return plant().modelName() + (isGROW() ? fmt::format("_1_{}", modelFrameOnTime()) : "_2");
}

// Also used for a planted bed whose crop has no model; it then looks like an empty one.
std::string GardenBedBase::bareModelName() const {
    return ObjectBase::model3dName() + (isDirty() ? "_1" : "_0");
}

std::string GardenBedBase::model3dPath() const {
    // Has to make the same choice between crop and bed as model3dName(), or the name would be
    // sought in the wrong folder.
    return "crops/" + (showsPlant() ? plant() : meta()).modelName() + "/";
}

// Relative to "crops/", which dependencies() puts in front: a bed "soil" gives "soil/soil.fbx".
std::string GardenBedBase::soilModelName() const {
    return fmt::format("{0}/{0}.fbx", meta().modelName());
}

// A bare bed is all soil by itself.
std::string GardenBedBase::bedModelName() const {
    return showsPlant() ? soilModelName() : "";
}

std::vector<std::string> GardenBedBase::dependencies() const {
    // Named in every state, even while the bed is bare and bedModelName() is empty.
    return {ResourcePaths::get3dModelUrl("crops/" + soilModelName())};
}

void GardenBedBase::replaceModel(const std::shared_ptr<ObjectBaseModel>& newModel, Farewell farewell) {
    // Has to be noted before the base class puts in the new model: an old one here means that the
    // player has watched the bed change.
    needAnimateGrow_ = model ? Growth::seen : Growth::done;
    ObjectBase::replaceModel(newModel, farewell);
}

// Beds side by side look less alike when their soil is turned.
void GardenBedBase::processLoadedModel(const std::string& modelUrl) {
    ObjectBase::processLoadedModel(modelUrl);
    if (!model || !model->bed() || meta().waterPassable) return;
    // The angle follows from the place alone, so a bed looks the same after each load. At (1, 1)
    // it is 31 % 4 * 90 = 270, at (1, 2) it is 0. A step in y makes a quarter turn, a step in x a
    // half turn.
    model->bed()->setRotation(0, static_cast<float>((x() * 30 + y()) % 4 * 90), 0);
}

void GardenBedBase::playCurrentStateAnimation() {
    if (isGhost || !isPlanted() || !model) return;
    AnimationPlayer& player = model->animationPlayer();
    // Leaves a running growth alone, and does so before the mark below is used up.
    if (player.isPlaying(AnimationNames::GROW)) return;
    // The mark is good for one growth. When that ends, the callback comes back here, finds none
    // and goes on to the usual animation of the state.
    const Growth growth = std::exchange(needAnimateGrow_, Growth::none);
    if (growth == Growth::none || !player.hasAnimation(AnimationNames::GROW))
        return ObjectBase::playCurrentStateAnimation();
    // The bed may be gone by the time the animation ends, so the callback is tied to its life.
    const auto idle = whileAlive(this, [this](const std::string&) { playCurrentStateAnimation(); });
    if (growth == Growth::seen)
        player.play(AnimationNames::GROW, AnimationPlayer::TAKE_FROM_CONFIG, idle);
    else
        player.goTo(AnimationNames::GROW, idle);
}

void GardenBedBase::addCurrentStateEffects() {
    // The other states remove the effect, so it can't outlast the ripe crop.
    if (isCOMPLETED())
        playObjectEffect(VisualEffectNames::ALWAYS);
    else
        removeEffect(VisualEffectNames::ALWAYS);
}

// ---- Sounds ----

std::string GardenBedBase::getAvatarSound(const GameAction& action) const {
    if (action.name() != Command::PICK) return {};
    // A dirty bed has no sound of its own for digging.
    return std::string(isCOMPLETED() ? Sounds::objectHarvest : isWait() ? Sounds::objectSeed : Sounds::none);
}

void GardenBedBase::playSoundOf(const GameAction& action) {
    if (GameContext::sound) GameContext::sound->playSoundOnObject(*this, getAvatarSound(action));
}

// ---- What it tells ----

std::string GardenBedBase::actionCursor() const {
    if (isDirty()) return PredefinedActionCursors::SHOVEL;
    return isCOMPLETED() ? PredefinedActionCursors::SICKLE : "";
}

ObjectBasePopupDescriptor GardenBedBase::getPopupDescriptor() const {
    const auto clickFor = [](std::string_view deed) {
        return tessel::formatText(localized("clickFor"), localized(deed));
    };
    // An empty bed shows a text saying that it is ready, a planted one the description of its crop
    // and a dirty one its own.
    if (isWait()) return {localized("garden_bed_ready"), clickFor("do_planting")};
    if (isCOMPLETED()) return {plant().description, clickFor("do_harvesting")};
    if (isDirty()) return {description(), clickFor("do_dig")};
    if (!isGROW()) return {};
    const std::string timeLeft = Date::getDurationString(0, timerForNextTick.evalSecondsToFinish(), 2);
    return {plant().description, localized("in_process", ':') + " " + timeLeft};
}

ObjectBaseTooltipType GardenBedBase::clickTooltipType() const {
    // An empty bed offers seeds instead of a single action, which is why
    // getClickTooltipDescriptor() has nothing for it.
    if (isWait()) return ObjectBaseTooltipType::CropsTooltip;
    return isPlanted() || isDirty() ? ObjectBaseTooltipType::ClickTooltip : ObjectBaseTooltipType::None;
}

std::optional<ObjectBaseClickTooltipDescriptor> GardenBedBase::getClickTooltipDescriptor() {
    // Passes the whole growing time in seconds, not what is left of it.
    if (isGROW()) return getSpeedUpClickTooltipDescriptor(growthTime() / 1000, &plantProduct());
    if (!isCOMPLETED() && !isDirty()) return {};
    // The label accompanies digging and is left out for harvesting.
    const ObjectBaseClickTooltipItemInfo pickUp{{.showLabel = isDirty(), .iconCursorName = actionCursor()},
                                                [](ObjectBase& bed) { bed.executeSmartAction(); }};
    return ObjectBaseClickTooltipDescriptor{{pickUp}};
}

std::optional<ObjectBaseTooltipIconsDescriptor> GardenBedBase::getTooltipIconsDescriptor() {
    if (!isCOMPLETED() || !UserManager::instance().sceneOwner()->isPlayer()) return {};
    const ItemMeta& product = plantProduct();
    // ItemMeta::none() is one shared object, so comparing addresses is enough to tell that the
    // crop yields no known product.
    if (&product == &ItemMeta::none()) return {};
    return ObjectBaseTooltipIconsDescriptor{
        .items = {{.itemMeta = &product, .relatedObject = *this, .index = -1}},
        .type = ObjectBaseIconsTooltipType::Reward};
}

}  // namespace wrenholt
