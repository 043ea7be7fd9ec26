// Where an object stands, how it is turned, and how the player moves it.

#include <ranges>

#include "core/commands/game_action_processor.h"
#include "core/startup/game_context.h"
#include "display/effects/visual_effect_manager.h"
#include "display/effects/visual_effects.h"
#include "display/tweens/jx_tween.h"
#include "display/world/world.h"
#include "guidance/cheats/cheat_manager.h"
#include "objects/model/object_base.h"
#include "objects/model/pseudo_fog_item.h"
#include "objects/selection/game_object_ui.h"
#include "quests/locations/cluster_manager.h"
#include "tessel/data/numbers.h"

namespace wrenholt {

// The map's tiles list the objects that stand on them, so the object is taken off while its old
// place, rotation and skin still hold, then changed, then listed on its new tiles. Outside the
// world only the change runs.
template <class Change>
void ObjectBase::moveOnMap(Change change) {
    WorldMap* map = isInWorld ? &GameContext::world->map : nullptr;
    if (map) map->removeObject(*this);
    change();
    if (map) map->placeObject(*this);
}

void ObjectBase::setPosition(int x, int y, float z) {
    // Without a real change, observers hear nothing and the view stays as it is.
    if (x == x_ && y == y_ && z == z_) return;
    moveOnMap([&] { x_ = x, y_ = y, z_ = z; });
    placeView();
    onPositionChanged.raise(*this);
}

void ObjectBase::stepTo(const Point& tile) {
    // x_ and y_ are set first because the elevation is looked up at the new tile. Unlike
    // setPosition(), this neither places the view nor raises onPositionChanged.
    moveOnMap([&] { x_ = tile.x, y_ = tile.y, z_ = GameContext::world->map.getMapElevation(x_, y_); });
}

// In the middle of its tiles, and on top of what else stands there.
void ObjectBase::placeView() {
    if (!view || !GameContext::world) return;
    // The highest elevation among the others on its tiles counts, not their sum: 0.5 and 1.2 give
    // 1.2.
    float support = 0;
    if (isInWorld)
        GameContext::world->map.withObjectTiles(*this, [&](const WorldMapTile& tile) {
            for (const ObjectBase* other : tile.objects)
                if (other != this) support = std::max(support, other->meta().elevation);
        });
    const float height = z_ + support + (isLifted_ ? liftOnDragHeight() : 0);
    view->setPosition(GameContext::world->getCorrectCoordinates(center2d(), height));
}

// ---- Rotation and size ----

void ObjectBase::setRotation(int degrees) {
    if (degrees == rotation_) return;
    // A turned object can cover other tiles, so the map has to list it anew. Placing the view and
    // raising the signal are left to the caller, as in rotate().
    moveOnMap([&] { rotation_ = degrees; });
    turnView();
    if (meta().rotationModels) refreshModel();
}

// A model for each rotation is turned already.
void ObjectBase::turnView() {
    view->setRotation(0, meta().rotationModels ? 0 : static_cast<float>(rotation_), 0);
}

namespace {

// From "0,90,180", 90 leads to 180, while 180 or an unlisted angle leads back to 0. "s90" leads
// from 0 to -90 and then -180, without wrapping. A lone "90" switches between 90 and 0.
int nextRotation(const std::string& allowed, int current) {
    using tessel::parseNumber;
    if (allowed.find(',') != allowed.npos) {
        std::vector<int> angles;
        for (const auto angle : std::views::split(std::string_view(allowed), ','))
            angles.push_back(parseNumber<int>(std::string_view(angle.begin(), angle.end())));
        const auto found = std::ranges::find(angles, current);
        return found == angles.end() || found + 1 == angles.end() ? angles.front() : found[1];
    }
    if (const size_t step = allowed.find('s'); step != allowed.npos)
        return current - parseNumber<int>(std::string(allowed).erase(step, 1));
    const int angle = parseNumber<int>(allowed);
    return angle == current ? 0 : angle;
}

}  // namespace

void ObjectBase::rotate() {
    if (!canRotate()) return;
    setRotation(nextRotation(allowedRotation(), rotation_));
    placeView();
    onPositionChanged.raise(*this);
}

void ObjectBase::setScale(float scale) {
    // Both limits are excluded, and a scale outside them leaves the old one in force.
    if (scale <= 0.2f || scale >= 1.8f) return;
    scale_ = scale;
    view->setScale(scale, scale, scale);
}

void ObjectBase::changeSkin(int skinIndex) {
    if (skinIndex == currentSkinIndex()) return;
    // A skin may bring its own width and height, so the tiles have to be freed with the old size
    // and taken with the new one.
    moveOnMap([&] { setSkinIndex(skinIndex); });
    if (objectUI_) objectUI_->hideSelection();  // it may have another size now
    refreshModel();
    placeView();
    onPositionChanged.raise(*this);
}

// ---- The ground ----

// Moved away, it no longer holds up the land behind the place where it was found.
void ObjectBase::leaveFogPlace() {
    if (!fogItem || getPosition2D() == Point{fogItem->x, fogItem->y}) return;
    // Emptying fogItem first means the place is given up only once, while the temporary pointer
    // keeps the item alive until openPlaceOf() returns.
    GameContext::world->map.fog.openPlaceOf(*std::exchange(fogItem, nullptr));
    GameContext::world->updateFog();
}

bool ObjectBase::isInField() const {
    return GameContext::world->map.isInField(x_, y_) && !isInClusters();
}

bool ObjectBase::isInReach() const {
    return meta().isAccessibleOutExtension || isInField() || CheatManager::instance().mapGenerationMode();
}

bool ObjectBase::isInClusters() const {
    return ClusterManager::instance().findClusterContainObject(*this) != nullptr;
}

bool ObjectBase::isAccessibleByPassable() const {
    return GameContext::world->map.isPassable(x_, y_);
}

bool ObjectBase::isAccessibleByWaterPassable() const {
    return GameContext::world->map.isWaterPassable(x_, y_);
}

bool ObjectBase::isNeighbourToObject(const ObjectBase& obj) const {
    // Grown by one tile on each side, so diagonal contact counts too: a 2 by 2 object at 4,4 gives
    // the tiles 3 to 6 both ways.
    const Rectangle around{obj.x_ - 1, obj.y_ - 1, obj.fieldWidth() + 2, obj.fieldHeight() + 2};
    return around.intersectsWith({x_, y_, fieldWidth(), fieldHeight()});
}

bool ObjectBase::canPlace(const CustomizeMeta& skin) const {
    // Measures with the size that the skin would give, without putting it on.
    const Size size = getSizeObject(meta(), &skin);
    return GameContext::world->map.canPlaceObject(
        *this, Rectangle{x_, y_, static_cast<int>(size.width), static_cast<int>(size.height)});
}

// ---- The player moves it ----

bool ObjectBase::canBeMovedByTool() const {
    const bool isBusy = isLiftTweened_ || moved || isGhost || destroyed() || delayDestroyed_ ||
                        inProcessRemoving || GameActionProcessor::actionsQueue().objectInQueue(this);
    return canMove() && !isBusy && !meta().buildingPlace && isInField();
}

bool ObjectBase::canBeSendToShedByTool() const {
    return !isGhost && (meta().canPlaceToShed || CheatManager::instance().mapGenerationMode());
}

void ObjectBase::savePositionState() {
    memento_ = position();
}

bool ObjectBase::hasPositionChanged() const {
    // With nothing saved, the answer is false.
    return memento_ && *memento_ != position();
}

void ObjectBase::restorePositionState() {
    // The saved state is used up here, so a second call does nothing until savePositionState()
    // runs again.
    const std::optional<Memento> saved = std::exchange(memento_, std::nullopt);
    if (!saved) return;
    isLifted_ = false;
    setRotation(saved->rotation);
    setPosition(saved->x, saved->y, saved->z);
    setScale(saved->scale);
    // setPosition() returns early if the tile is the same, and then only this call brings a lifted
    // view down again.
    placeView();
}

void ObjectBase::lift() {
    isLifted_ = true;
    placeView();
}

void ObjectBase::unLift() {
    isLifted_ = false;
    placeView();
}

void ObjectBase::drop(std::function<void(ObjectBase&)> onComplete) {
    if (!isLifted_) return;
    constexpr float waits = 0.15f, falls = 0.1f;
    // Cleared at once, so a second drop() does nothing. From here until the tween completes,
    // isLiftTweened_ makes canBeMovedByTool() refuse the object.
    isLifted_ = false;
    isLiftTweened_ = true;
    // The fall starts from where the view is now: at 3 with a lift of 1, it ends at 2.
    const float height = view->y();
    JXTween::to(this, falls)
        .delay(waits)
        .onUpdate([=, this](const JXTween& tween) {
            view->setY(tween.getTweenValue(height, height - liftOnDragHeight(), EaseType::easeInQuad));
        })
        .onComplete([this, onComplete] {
            isLiftTweened_ = false;
            VisualEffectManager::instance().playEffectAtObject(VisualEffects::DUST, *this);
            playBounce();
            if (onComplete) onComplete(*this);
        });
}

}  // namespace wrenholt
