/*
 * Builds the surroundings of one location and removes its effects and pointer planes when the
 * object goes. The constructor places the planes and asks for the model; its arrival leads to
 * show(), which adds it to the field, sets the seasonal parts, dresses the water and starts
 * animation and effects. However the loading ends, finish() reports the location as loaded. After
 * a failure the model is asked for again on the resource manager's signal, and show() then fills
 * in the land late.
 */
#include "quests/locations/location_scenery.h"

#include "core/commands/game_action_processor.h"
#include "core/data/array_helper.h"
#include "core/data/log.h"
#include "core/resources/resource_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/scene.h"
#include "core/startup/seasons_manager.h"
#include "display/effects/visual_effect_manager.h"
#include "display/effects/visual_effect_meta.h"
#include "display/effects/visual_effects.h"
#include "display/models/animation_names.h"
#include "display/models/tessel_object_base_model_3d.h"
#include "display/renderers/shader_factory.h"
#include "display/world/world_3d.h"
#include "quests/locations/location.h"

namespace wrenholt {

using tessel::Json;

namespace {

void dress(const Ref<IJXObject>& part, std::string_view filterName, const Json& look) {
    const auto seen = part.as<WorldJXObject>();
    // Parts of another type, or without a renderer to build the filter for, stay as they are.
    if (!seen || !seen->renderer()) return;
    auto filter = ShaderFactory::getByClassName(*seen->renderer(), filterName);
    filter->readMeta(look);
    seen->changeSourceFilter(std::move(filter));
}

// Two sheets of foam that cross each other, over the water.
Json waveLook() {
    return Json::object({{"repeat1", "3,1.1"},
                         {"speed1", "0.04,0.1"},
                         {"normalDisplacement1", -0.3},
                         {"repeat2", "2,1"},
                         {"speed2", "-0.05,0.3"},
                         {"normalDisplacement2", 0.3},
                         {"speedsFactor", 0.5},
                         {"normalSpeed", 0.05},
                         {"alphaRepeat", "1,4"},
                         {"alpha", 0.5},
                         {"layer", 1}});
}

// Waves that lie in the water would flicker.
void liftWaves(const Ref<IJXObject>& scenery, const Ref<IJXObject>& water) {
    bool isWaterLowered = false;
    for (const Ref<IJXObject>& waves : scenery->findAllChildsByName("waves")) {
        const float distance = waves->getWorldPosition().y - water->getWorldPosition().y + 0.05f;
        if (distance <= 0) continue;
        if (!std::exchange(isWaterLowered, true)) water->setY(water->y() - distance / 2);
        waves->setY(waves->y() + distance / 2);
    }
}

}  // namespace

LocationScenery::LocationScenery(const Location& location) : location_(location) {
    // The planes do not depend on the model, so the pointer finds the higher ground even while the
    // land is missing.
    addMouseTracks();
    load();
}

// Without its land the location opens, too, and the land comes when it can.
void LocationScenery::load() {
    GameContext::resourceManager
        ->load3DModel(location_.locationModel(), this, [this](TesselObjectBaseModel3D&) { show(); })
        .onError.add(this, [this](const std::string& reason) {
            Log::e("A location has no scenery: " + reason, LogTag::WORLD);
            // Subscribed for one signal only, since each failure passes here and registers the
            // next attempt. Lasting subscriptions would add up and start several loads at once.
            GameContext::resourceManager->onTryAgain.addOnce(this, [this] { load(); });
            finish();
        });
}

LocationScenery::~LocationScenery() {
    if (VisualEffectManager::exists())
        VisualEffectManager::instance().removeAllEffectsFromLocation(location_);
    // The planes hang in the world's layer, which outlives this object, so they have to be
    // destroyed one by one.
    for (const Ref<IJXObject>& plane : mouseTrackingPlanes_)
        if (plane) plane->destroy();
}

// Where the land is higher, the pointer finds the ground up there: "left,top,right,bottom,height".
void LocationScenery::addMouseTracks() {
    for (const Json& text : location_.setting("mouse_tracking_planes")) {
        const std::vector<float> place = ArrayHelper::numberArrayFromString(text.asText());
        // Five numbers are needed. Further ones are ignored, and a shorter entry costs only its
        // own plane.
        if (place.size() < 5) {
            Log::w("Skipping a plane for the pointer: " + text.asText(), LogTag::WORLD);
            continue;
        }
        // The plane is placed by its middle: "2,4,10,8,3" gives width 8 and depth 4, so it lies at
        // x 6 and z 6, at height 3.
        const float width = place[2] - place[0], depth = place[3] - place[1];
        const Ref<IJXObject> plane = World3DController::createMouseTrackingPlane(width, depth);
        plane->setPosition(place[0] + width / 2, place[4], place[1] + depth / 2);
        GameContext::world3D->layers.world->addChild(plane);
        mouseTrackingPlanes_.push_back(plane);
    }
}

void LocationScenery::show() {
    model_ = ObjectBaseModel::CreateNewOrGetFromPool(location_.locationModel());
    // There is nothing to place, but those who wait for the location must still hear that it is
    // ready.
    if (!model_) return finish();
    const Ref<WorldJXObject>& view = model_->view();
    GameContext::world3D->layers.field->addChild(view);
    view->setPosition(location_.backModelShift);
    // The pointer has its own planes, and the first ray through all these triangles would take several
    // frames.
    for (tessel::Collider* collider : view->colliders())
        collider->object().remove(*collider);
    SeasonsManager::instance().deactivateSeasonsObjects(view);
    // It leaves Halloween's parts as they are.
    for (const Ref<IJXObject>& part : view->children())
        if (part->name().starts_with("HalloweenSeason"))
            part->setActive(SeasonsManager::instance().isHalloweenSeason());
    loadWorldShaders();
    model_->show();
    model_->animationPlayer().playRandomWithPattern(AnimationNames::IDLE, AnimationPlayer::REPEAT_INFINITE);
    playLocationEffects(VisualEffectNames::ALWAYS);
    finish();
}

// The water glitters and its waves roll, unless the model's description has other looks for them.
void LocationScenery::loadWorldShaders() {
    const Ref<IJXObject> scenery = model_->view();
    const Ref<IJXObject> water = scenery->findChildByName("water");
    if (!water) return;
    dress(water, "OceanWaterFilter", Json::object());
    for (const Ref<IJXObject>& waves : scenery->findAllChildsByName("waves"))
        dress(waves, "OceanWaterWavesFilter", waveLook());
    liftWaves(scenery, water);
    // Comes after the looks set above, so that those in the model's description replace them and
    // not the other way round.
    model_->loadMetaFilters();
}

// A season may have others: "always_winter_season", where it snows and no butterflies fly.
void LocationScenery::playLocationEffects(std::string_view state) const {
    using Sticky = VisualEffectManager::Sticky;
    const std::string ofSeason = fmt::format("{}_{}", state, SeasonsManager::instance().giveCurrentSeason());
    // A set for the season replaces the general one as a whole; the two are not mixed. Without
    // one, the plain state is used.
    const bool hasOwn = model_->meta()["effects"].has(ofSeason);
    for (const VisualEffectMeta& effect :
         VisualEffectMeta::of(model_->meta(), hasOwn ? std::string_view(ofSeason) : state)) {
        if (!effect.isChance()) continue;
        // An effect is sticky unless its description says otherwise.
        const Sticky sticky = effect.sticky.orElse(true).asBool() ? Sticky::yes : Sticky::no;
        // An effect without offsets is played once, at offset zero; one with three offsets is
        // played three times.
        const std::vector<Vec3> middle{Vec3(0)};
        for (const Vec3& offset : effect.offsets.empty() ? middle : effect.offsets)
            VisualEffectManager::instance().playEffectAtLocation(effect.name, location_, offset, sticky);
    }
}

void LocationScenery::finish() {
    // A model that comes at a later attempt leads here again. The flag keeps onLocationLoaded to
    // one call for each scenery, so listeners do not start over when the land appears late.
    if (std::exchange(isFinished_, true)) return;
    if (GameActionProcessor::actionsQueue().enable) Scene::instance().hideSplash();  // else the game reloads
    GameContext::eventManager->onLocationLoaded.raise();
}

}  // namespace wrenholt
