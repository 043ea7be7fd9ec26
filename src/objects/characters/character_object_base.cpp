/*
 * Moves, animates and equips a character. startMoving chooses a move state from the end of the
 * path, and animateMove turns it into clip, speed and raft. setTool stores the wanted name in
 * tool_ at once, but the tool is seen only when both the character's model and its own have
 * loaded, so showTool runs again when the character's model arrives. Being on water changes the
 * speed, the shadow and the default tool.
 */
#include "objects/characters/character_object_base.h"

#include <sstream>

#include "core/resources/resource_manager.h"
#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "display/models/tessel_object_base_model_3d.h"
#include "display/tweens/jx_tween.h"
#include "display/world/world_3d.h"
#include "objects/characters/ai_base.h"
#include "tessel/data/random.h"
#include "tessel/data/unicode.h"

namespace wrenholt {

CharacterObjectBase::CharacterObjectBase(const ItemMeta& meta) : MobileObjectBase(meta) {
    setSpeed(runSpeed());
    onModelLoaded.add(this, &CharacterObjectBase::showTool);
}

CharacterObjectBase::~CharacterObjectBase() = default;

// ---- It walks ----

void CharacterObjectBase::startMoving() {
    moveState_ = moveStateFor(endOfPath());
    MobileObjectBase::startMoving();
}

int CharacterObjectBase::moveStateFor(const Point& destination) const {
    const WorldMap& map = GameContext::world->map;
    // Water is asked first, so a tile open to both counts as water. From land to water it jumps on
    // the raft, from water to water it stays on it, and from water to land it jumps off.
    if (map.isWaterPassable(destination.x, destination.y))
        return isWaterPos() ? STATE_RAWING : STATE_JUMP_ON_RAFT;
    if (map.isPassable(destination.x, destination.y) && isWaterPos()) return STATE_JUMP_FROM_RAFT;
    return isCollisionMoving() && !hasAnimation(CharacterAnimations::WALK) ? STATE_RUN : STATE_WALK;
}

void CharacterObjectBase::animateMove() {
    if (!model) return;
    switch (moveState_) {
        case STATE_JUMP_ON_RAFT:
            changeAnimation(CharacterAnimations::JUMP_ON_RAFT, CharacterAnimations::RAFT);
            return setState(STATE_RAWING);
        case STATE_JUMP_FROM_RAFT:
            setSpeed(runSpeed());
            changeAnimation(CharacterAnimations::JUMP_FROM_RAFT, CharacterAnimations::RAFT);
            return setState(STATE_RUN);
        case STATE_RAWING:
            return changeAnimation(CharacterAnimations::RAWING, CharacterAnimations::RAFT);
        default:
            // The base class is asked because speed() gives 0.75 on water whatever was set.
            // Running is the usual case, as stop sets the run speed. With the default speeds 0.2
            // runs, while 0.5 walks if there is a walk clip, and is then set to 0.3.
            const bool runs = moveState_ == STATE_RUN || MobileObjectBase::speed() == runSpeed() ||
                              !hasAnimation(CharacterAnimations::WALK);
            setSpeed(runs ? runSpeed() : walkSpeed());
            changeAnimation(runs ? CharacterAnimations::RUN : CharacterAnimations::WALK);
    }
}

void CharacterObjectBase::animateStand() {
    if (!model) return;
    const bool isOnRaft = isWaterPos();
    setShadowActive(!isOnRaft);
    setTool({}, isOnRaft ? CharacterAnimations::RAWING : "");
    animateWithPattern(isOnRaft ? CharacterAnimations::RAWING : CharacterAnimations::IDLE,
                       AnimationPlayer::REPEAT_INFINITE);
}

void CharacterObjectBase::changeAnimation(std::string_view clip, std::string_view tool) {
    setShadowActive(tool.empty());
    setTool(tool, tool.empty() ? "" : clip);
    model->animationPlayer().loop(clip);
}

void CharacterObjectBase::stop() {
    MobileObjectBase::stop();
    setSpeed(runSpeed());
}

void CharacterObjectBase::forceStop() {
    setAi(nullptr);
    setSpeed(runSpeed());
    // Not setTool({}), which would bring out the raft on water. With tool_ empty, a tool still
    // loading is turned away when it arrives.
    releaseTool();
    tool_.clear();
    MobileObjectBase::forceStop();
}

void CharacterObjectBase::resetState() {
    setTool({});
    setState(STATE_IDLE);
    stop();
}

// ---- Its clips ----

bool CharacterObjectBase::hasAnimation(std::string_view name) const {
    return model && model->animationPlayer().hasAnimation(name);
}

void CharacterObjectBase::animate(std::string_view action, int repeat, const ObjectBase* target,
                                  AnimationPlayer::OnComplete onComplete) {
    // Without a model nothing plays and onComplete is dropped uncalled, so nothing vital may wait
    // for it.
    if (model) model->animationPlayer().play(action, repeat, std::move(onComplete));
    if (target) lookAtTarget(*target);
}

void CharacterObjectBase::animateWithPattern(std::string_view pattern, int repeat) {
    if (model) model->animationPlayer().playRandomWithPattern(pattern, repeat);
}

void CharacterObjectBase::playCurrentStateAnimation() {
    if (model && model->animationPlayer().currentAnimation().empty()) animateStand();
}

void CharacterObjectBase::setShadowActive(bool active) {
    if (shadow_) shadow_->view()->setActive(active);
}

void CharacterObjectBase::faceToCamera() {
    if (!GameContext::world3D) return;
    const Vec3 camera = GameContext::world3D->camera.getPosition();
    // The camera's height is left out. With a base of 1 by 1 and the camera at x 20, z 30, the
    // point is (19.5, 29.5).
    lookAtPosition(Vec2(camera.x, camera.z) - Vec2(baseWidth(), baseHeight()) * 0.5f);
}

// ---- Its tool ----

void CharacterObjectBase::setTool(std::string_view name, std::string_view animation,
                                  const ObjectBase* target) {
    if (target) lookAtTarget(*target);
    if (name.empty() && isWaterPos()) name = DEFAULT_WATER_TOOL;
    // The same tool keeps its old clip too, as the new animation isn't stored.
    if (name == tool_) return;
    tool_ = name;
    toolAnimation_ = animation;
    showTool();
}

void CharacterObjectBase::checkTool() {
    if (!isWaterPos()) setTool({});
}

// As soon as its own model is there
void CharacterObjectBase::showTool() {
    releaseTool();
    if (tool_.empty() || !model) return;
    const std::string url = ResourcePaths::getAvatarToolUrl(tool_ + ".fbx");
    // If the shovel is wanted while the ax still loads, the ax finds another name in tool_ and is
    // ignored.
    GameContext::resourceManager->load3DModel(url, this, [this, url, name = tool_](TesselObjectBaseModel3D&) {
        if (name == tool_) attachTool(url);
    });
}

// Below the model, so that it moves with the same clips.
void CharacterObjectBase::attachTool(const std::string& url) {
    // Going from ax to shovel and back to ax can bring two loads that both match, so the model of
    // the first is released here.
    releaseTool();
    toolModel_ = model ? ObjectBaseModel::CreateNewOrGetFromPool(url, *this) : nullptr;
    if (!toolModel_) return;
    const Ref<WorldJXObject>& tool = toolModel_->view();
    model->view()->addChild(tool);
    tool->setLayer(World3DLayers::AVATAR);
    tool->setPosition(0, 0, 0);
    tool->setRotation(0, 0, 0);
    toolModel_->show();
    if (!toolAnimation_.empty()) animateWithPattern(toolAnimation_, AnimationPlayer::TAKE_FROM_CONFIG);
}

void CharacterObjectBase::releaseTool() {
    if (const auto tool = std::exchange(toolModel_, nullptr)) tool->release();
}

// ---- Its life ----

void CharacterObjectBase::setAi(std::shared_ptr<AiBase> ai) {
    if (ai == ai_) return;
    // The new one is in place before the old is cleaned up, and last keeps the old one alive until
    // that is done.
    if (const auto last = std::exchange(ai_, std::move(ai))) last->cleanUp();
}

void CharacterObjectBase::makeOnCollideAction(std::function<void()>, const ObjectBase&) {
    onDragCollide.raise(*this);
}

Point CharacterObjectBase::getDefaultPosition2D() const {
    return {meta().data["defaultXPosition"].asInt(), meta().data["defaultYPosition"].asInt()};
}

Vec3 CharacterObjectBase::getDefaultPosition3D() const {
    const Point place = getDefaultPosition2D();
    // The height goes into the middle: x 12, y 30 and z 1.5 become (12, 1.5, 30).
    return Vec3(place.x, meta().data["defaultZPosition"].asFloat(), place.y);
}

std::string CharacterObjectBase::randomSound(const std::string& names) {
    // Split at commas: "moo1, moo2" gives two names without the blank, while an empty list gives
    // none and the result is an empty name.
    std::vector<std::string> sounds;
    std::istringstream list(names);
    for (std::string name; std::getline(list, name, ',');)
        sounds.emplace_back(tessel::trimmed(name));
    return sounds.empty() ? "" : sounds[tessel::randomInt(0, static_cast<int>(sounds.size()))];
}

}  // namespace wrenholt
