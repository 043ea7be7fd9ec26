// How an object is seen and heard: by a model, which says itself how it moves, sounds and glitters.

#include "core/commands/game_action_processor.h"
#include "core/resources/resource_manager.h"
#include "core/resources/resource_paths.h"
#include "core/sound/sound_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/seasons_manager.h"
#include "core/time/timer_helper.h"
#include "display/effects/visual_effect_manager.h"
#include "display/effects/visual_effect_meta.h"
#include "display/effects/visual_effects.h"
#include "display/models/animation_names.h"
#include "display/models/tessel_object_base_model_3d.h"
#include "display/world/world.h"
#include "objects/model/object_base.h"

namespace wrenholt {

// ---- Which model ----

std::string ObjectBase::model3dName() const {
    // A skin goes before everything else: its model name gets neither the season's variant nor the
    // rotation suffix.
    if (const CustomizeMeta* skin = currentCustomizeSkin()) return skin->modelName;
    const std::string name = SeasonsManager::instance().giveCorrectModelName(meta());
    // With the name "barn" and rotationNormal() at 2 this gives "barnr2", so such an item needs a
    // model file for each rotation it can take.
    return meta().rotationModels ? fmt::format("{}r{}", name, rotationNormal()) : name;
}

// Empty when there is no name or the type is neither 3D nor 2D. loadModel() takes that as nothing
// to load and keeps the present model.
std::string ObjectBase::modelUrl() const {
    const std::string name = model3dName();
    if (name.empty()) return {};
    const std::string file = model3dPath() + name + ".fbx";
    if (meta().modelType == TYPE_3D) return ResourcePaths::get3dModelUrl(file);
    return meta().modelType == TYPE_2D ? ResourcePaths::get2dModelUrl(file) : "";
}

void ObjectBase::loadModel() {
    if (!view) return;
    const std::string url = modelUrl();
    // modelId_ holds the model that is wanted, not the one on show, and is set before loading
    // starts. Calling again with the same url therefore costs nothing, which lets updateStatus()
    // call this after each change.
    if (url.empty() || url == modelId_) return;
    modelId_ = url;
    // Until its own model arrives, an object with none borrows the look of the one it was built
    // by. If the two urls are equal there is nothing to bridge.
    if (buildedBy_ && !model && buildedBy_->modelId_ != url)
        if (const auto former = ObjectBaseModel::CreateNewOrGetFromPool(buildedBy_->modelId_, *this))
            replaceModel(former, Farewell::silent);

    const ResourceType type = meta().modelType == TYPE_2D ? ResourceType::MODEL2D : ResourceType::MODEL;
    ResourceBatch batch(dependencies(), type);
    batch.add(url, type);
    // The url is captured by value, so that processLoadedModel() can tell a late answer from the
    // one now wanted.
    GameContext::resourceManager->loadBatch(batch, this,
                                            [this, url](const LoadItemBatch&) { processLoadedModel(url); });
}

// It may want to look different by now, or have been here twice and look so already.
void ObjectBase::processLoadedModel(const std::string& modelUrl) {
    if (modelUrl != modelId_ || (model && model->id() == modelUrl)) return;
    const auto loaded = ObjectBaseModel::CreateNewOrGetFromPool(modelUrl, *this);
    if (!loaded) {
        // Without this the retry would end at once in loadModel(), which returns when the url
        // equals modelId_.
        modelId_.clear();
        GameContext::resourceManager->onTryAgain.addOnce(this, [this] { loadModel(); });
        return;
    }
    replaceModel(loaded, isGhost ? Farewell::silent : Farewell::seen);
    if (auto* solid = dynamic_cast<TesselObjectBaseModel3D*>(model.get()))
        solid->processBedModel(bedModelName());
    // The shine belongs to the model's view, so a new model has to be given it again if the
    // pointer came before the model did.
    if (isHighlighted_) model->view()->highlight(OVER_COLOR);
    playCurrentStateAnimation();
    addCurrentStateEffects();
    updateUI();
    // Raised last, when the model is in place with its animation, effects and UI, so listeners
    // meet a finished object.
    onModelLoaded.raise(*this);
}

// Needs a view and a model that isn't null, since both are used unchecked. The old model is passed
// on to dismissModel(), which decides when it is released.
void ObjectBase::replaceModel(const std::shared_ptr<ObjectBaseModel>& newModel, Farewell farewell) {
    if (newModel == model) return;
    // From here on model is the new one, so effects played by playObjectEffect() come from the new
    // description, while those of the old need old->meta().
    const std::shared_ptr<ObjectBaseModel> old = std::exchange(model, newModel);
    const Ref<WorldJXObject>& seen = model->view();
    seen->setLayer(layer_);
    view->addChild(seen);
    seen->setPosition(meta().liftXFix(), meta().liftUpFix(), meta().liftYFix());
    seen->setRotation(0, 0, 0);
    model->show();
    // A first model has nothing to wait for, so its lasting effects start now. Otherwise
    // dismissModel() starts them once the old model has left.
    if (old)
        dismissModel(old, farewell);
    else
        playObjectEffect(VisualEffectNames::ALWAYS);
}

// The old model stays where it was until it has faded or fallen.
void ObjectBase::dismissModel(const std::shared_ptr<ObjectBaseModel>& old, Farewell farewell) {
    if (farewell == Farewell::seen) {
        playEffects(old->meta(), VisualEffectNames::REMOVE);
        playSound(old->meta()["sounds"]["remove"].asText());
    }
    playObjectEffect(VisualEffectNames::INIT);

    // Runs at once after a transition, but only at the end of the clip when there is a REMOVE
    // animation, by which time the object may be gone.
    const std::function<void()> settle = whileAlive(this, [this] {
        GameContext::world->updateLayers(*this);
        playObjectEffect(VisualEffectNames::ALWAYS);
    });
    const Ref<IJXObject> field = view->parent();
    // With no parent there is nowhere to leave the old model standing, so it is released without a
    // clip or transition.
    if (!field) return old->release();
    // The old view becomes a sibling of the object's view, so it has to take over that view's
    // position and rotation to stay in the same spot.
    field->addChild(old->view());
    old->view()->setPosition(view->getPosition());
    old->view()->setRotation(view->getEulerRotation());
    if (farewell == Farewell::seen && old->animationPlayer().hasAnimation(AnimationNames::REMOVE)) {
        old->clearFilters();
        // The callback's copy of old keeps the model alive until the clip ends, as the object no
        // longer holds it.
        old->animationPlayer().play(AnimationNames::REMOVE, 1, [old, settle](const std::string&) {
            old->release();
            settle();
        });
        return;
    }
    // Reached for a silent farewell too, or when the old model has no REMOVE clip.
    old->replaceModelWithTransition(*model);
    settle();
}

// ---- After a change ----

void ObjectBase::updateAll() {
    updateStatus();
    updateQueueFilters();
}

// Loading may end later than this call. Until then the steps below act on the present model, and
// processLoadedModel() repeats them for the new one.
void ObjectBase::updateStatus() {
    loadModel();
    playCurrentStateAnimation();
    addCurrentStateEffects();
    updateUI();
}

void ObjectBase::playCurrentStateAnimation() {
    if (model)
        model->animationPlayer().playRandomWithPattern(AnimationNames::IDLE,
                                                       AnimationPlayer::REPEAT_INFINITE);
}

// ---- What the model's description tells ----

void ObjectBase::playObjectEffect(std::string_view name) {
    if (model) playEffects(model->meta(), name);
}

// Takes the description as an argument, so that dismissModel() can play the effects of a model
// which is no longer this object's.
void ObjectBase::playEffects(const tessel::Json& modelMeta, std::string_view name) {
    using Sticky = VisualEffectManager::Sticky;
    VisualEffectManager& manager = VisualEffectManager::instance();
    for (const VisualEffectMeta& effect : VisualEffectMeta::of(modelMeta, name)) {
        // Chance is asked for each effect by itself, and one that is passed over loses its sound
        // as well.
        if (!effect.isChance()) continue;
        const Sticky sticky = effect.sticky.asBool() ? Sticky::yes : Sticky::no;
        // Offsets place the effect at several points, yet its sound is played once.
        if (effect.offsets.empty())
            manager.playEffectAtObject(effect.name, *this, {}, sticky);
        else
            manager.playEffectsAtObject(effect.name, *this, effect.offsets, sticky);
        playSound(effect.sound);
    }
}

// Doesn't ask chance or stickiness: it removes by name whatever the description lists, whether or
// not it was played.
void ObjectBase::removeEffect(std::string_view name) {
    if (!model) return;
    for (const VisualEffectMeta& effect : VisualEffectMeta::of(model->meta(), name))
        VisualEffectManager::instance().removeEffectFromObject(effect.name, *this);
}

void ObjectBase::playSound(std::string_view name) {
    if (GameContext::sound) GameContext::sound->playSound(name);
}

// The model's own sound wins. The usual one serves when the model names none or isn't loaded yet.
std::string ObjectBase::soundOf(std::string_view what, std::string_view usual) const {
    const std::string own = model ? model->meta()["sounds"][what].asText() : "";
    return own.empty() ? std::string(usual) : own;
}

std::string ObjectBase::soundClick() const {
    return soundOf("click", Sounds::objectClick);
}

std::string ObjectBase::soundPut() const {
    return soundOf("put", Sounds::objectPut);
}

tessel::Json ObjectBase::getTooltipAnchor() const {
    return model ? model->meta()["tooltipAnchor"] : tessel::Json();
}

tessel::Json ObjectBase::getDropAnchor() const {
    return model ? model->meta()["dropAnchor"] : tessel::Json();
}

// ---- Clips that end ----

void ObjectBase::playOnce(std::string_view animation, Restart restart) {
    if (!model || !model->animationPlayer().hasAnimation(animation)) return;
    AnimationPlayer& player = model->animationPlayer();
    // Restart::no lets a running clip finish, so quick repeats don't throw it back to its start.
    if (restart == Restart::no && player.isPlaying(animation)) return;
    // The clip takes the place of the idle animation, so idle has to be started again when it
    // ends.
    player.play(animation, AnimationPlayer::TAKE_FROM_CONFIG,
                whileAlive(this, [this](const std::string&) { playCurrentStateAnimation(); }));
}

void ObjectBase::playClickAnimation(Bounce bounce, Restart restart) {
    playOnce(AnimationNames::CLICK, restart);
    if (bounce == Bounce::yes) playBounce();
    playObjectEffect(VisualEffectNames::CLICK);
    if (GameContext::sound) GameContext::sound->playSoundOnObject(*this, soundClick());
}

void ObjectBase::playAvatarAnimation() {
    playOnce(AnimationNames::AVATAR_ACTION);
}

void ObjectBase::playCancelAnimation() {
    playOnce(AnimationNames::CANCEL);
}

void ObjectBase::playBounce() {
    // A playing clip rules out the bounce. In playClickAnimation() the click clip is tried first,
    // so the bounce is left for models that aren't playing anything.
    if (!model || model->animationPlayer().isPlaying()) return;
    // Comes before the bounce, so that a merged object is already drawn by itself when it moves.
    stir();
    model->bounce(0.93f, 0.3f);
}

// What is drawn together with others steps out of their mesh until it is at rest again.
void ObjectBase::stir() {
    constexpr float longerThanAnyGust = 3.2f;
    if (merge() != MergeType::ALWAYS || isInDrag || !isInWorld) return;
    // Read before the timeout is replaced, to know whether the object has already stepped out.
    // Stirred at 0 and again at 2, it rests at 5.2 rather than 3.2, and its layers are updated
    // once at the start and once at the end.
    const bool wasAstir = isAstir();
    TimerHelper::clearTimeout(astirTimeout_);
    astirTimeout_ = TimerHelper::setTimeout(whileAlive(this,
                                                       [this] {
                                                           // Cleared first, so the layer update finds no
                                                           // timeout pending.
                                                           astirTimeout_.clear();
                                                           GameContext::world->updateLayers(*this);
                                                       }),
                                            longerThanAnyGust);
    if (!wasAstir) GameContext::world->updateLayers(*this);
}

// ---- The pointer ----

void ObjectBase::onOver() {
    // Drops an earlier timeout, so at most one is pending. A pointer that leaves within the 0.1
    // delay sets nothing off.
    onOut();
    overTimeout_ = TimerHelper::setTimeout(whileAlive(this, [this] { playOverAnimation(); }), 0.1f);
}

void ObjectBase::onOut() {
    TimerHelper::clearTimeout(std::exchange(overTimeout_, {}));
}

void ObjectBase::playOverAnimation() {
    onOut();
    if (!model) return;
    const AnimationPlayer& player = model->animationPlayer();
    // The sound goes with the clip and is skipped without it. The effect and the bounce below
    // don't depend on the clip.
    if (player.hasAnimation(AnimationNames::OVER) && !player.isPlaying(AnimationNames::OVER)) {
        playOnce(AnimationNames::OVER);
        playSound(soundOf("over", Sounds::none));
    }
    playObjectEffect(VisualEffectNames::OVER);
    playBounce();
}

// What is carried is drawn by itself, so even that can shine which otherwise can't.
void ObjectBase::highlight(uint32_t color) {
    if (!needHighlightOnOver() && !isInDrag) return;
    // Noted even without a model, so that processLoadedModel() can light it up on arrival.
    isHighlighted_ = true;
    if (model) model->view()->highlight(color);
}

void ObjectBase::clearHighlight() {
    if (!needHighlightOnOver()) return;
    isHighlighted_ = false;
    if (model) model->view()->clearHighlight();
    // If a command for the object is still queued, its queue colour comes back in place of the
    // pointer's.
    updateQueueFilters();
}

// Works whatever needHighlightOnOver() says, so it also ends the shine of an object that had it
// only from being carried.
void ObjectBase::clearFilters() {
    isHighlighted_ = false;
    if (model) model->clearFilters();
    updateQueueFilters();
}

// The queue's colour goes over the pointer's. Once the object has left the queue, the shine is
// cleared unless the pointer's highlight still holds.
void ObjectBase::updateQueueFilters() {
    if (!model || !needHighlightOnQueue()) return;
    if (GameActionProcessor::actionsQueue().objectInQueue(this))
        model->view()->highlight(QUEUE_COLOR);
    else if (!isHighlighted_)
        model->view()->clearHighlight();
}

}  // namespace wrenholt
