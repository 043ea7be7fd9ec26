// The steps of the TaskHelper that take time. Their object may go at any moment, so they hold it by a handle.
#include "core/data/log.h"
#include "core/startup/game_context.h"
#include "display/world/world_3d.h"
#include "objects/buildings/building_base.h"
#include "objects/model/pseudo_fog_item.h"
#include "objects/posts/trade_post_base.h"
#include "objects/selection/game_object_ui.h"
#include "quests/help/task_help_controller.h"
#include "quests/help/task_helper.h"
#include "tessel/base/jobs.h"
#include "tessel/scene/camera.h"
#include "ui/windows/ui_window.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {
namespace {

using Shown = tessel::Handle<ObjectBase>;
using tessel::Routine;

constexpr uint32_t HIGHLIGHT_COLOR = 0xA4A4A4, SELECTION_COLOR = 0x2EC397;
// In seconds
constexpr float BEFORE_TAP = 0.9f;
constexpr float BEFORE_WAY = 1.5f, BEFORE_RECENTER = 0.7f, HIGHLIGHT_AFTER_MOVE = 1.4f;

Tessel3DCameraManager& camera() {
    return GameContext::world3D->camera;
}

void start(Routine step) {
    tessel::Jobs::instance().start(TaskHelpController::instance(), std::move(step));
}

// It refuses a second way, and a window that closes may take it back to its building.
tessel::Wait cameraIsFree() {
    return tessel::until([] {
        return !camera().zooming() &&
               std::ranges::none_of(WindowsManager::instance().openedWindows(), &UIWindow::isClosing);
    });
}

bool jumpTo(const ObjectBase& obj) {
    return camera().centerCameraOnObject(obj, {0, CameraDragStrategy::IgnoreDrag});
}

// What the pointer is on keeps its marks: the routines below ask this before they clear them.
bool isUnderPointer(const ObjectBase& obj) {
    return GameContext::world3D->controller.objectUnderCursor() == &obj;
}

void tellIfOutOfReach(const ObjectBase& obj) {
    if (!obj.isInReach() && !obj.meta().isFog) remark("helpOutOfReach", obj.description());
}

// An object that is neither a building nor a trade post adds no window name, so the list stays
// empty and closeAll is told to spare nothing.
void closeAllButWindowOf(const ObjectBase& obj) {
    std::vector<std::string> own;
    if (const auto* building = dynamic_cast<const BuildingBase*>(&obj))
        own.emplace_back(building->openingWindowName());
    if (const auto* post = dynamic_cast<const TradePostBase*>(&obj))
        own.emplace_back(post->openingWindowName());
    WindowsManager::instance().closeAll(own);
}

// The parameters are taken by value because the routine outlives the call that started it, and a
// reference could dangle after the first wait. The object is tested after the wait, since it may
// have gone meanwhile.
Routine looking(Shown obj, float seconds, std::function<void()> onArrival) {
    co_await cameraIsFree();
    if (!obj) co_return;
    const std::function<void()> arrive = whileAlive(obj.get(), [onArrival] {
        if (onArrival) onArrival();
    });
    // If the camera refuses, it will not report an arrival, so the callback is run here; otherwise
    // an arrow that waits for it would never appear.
    if (!camera().centerCameraOnObject(*obj, {seconds, CameraDragStrategy::IgnoreDrag, arrive})) arrive();
}

// It stays until the player follows it, unless something else comes by itself.
Routine showingArrow(Shown obj, Pointing pointing) {
    // No test is needed before the first pause: pointAt starts this from the callback of lookAt,
    // which isn't called for an object that has gone.
    TaskHelpController::instance().arrow.pointAt(*obj, pointing.shiftX);
    tellIfOutOfReach(*obj);
    if (!pointing.then) co_return;
    co_await tessel::pause(pointing.seconds);
    if (!obj) co_return;
    TaskHelpController::instance().arrow.end();
    pointing.then();
}

Routine activating(Shown obj, CloseWindows closeWindows, ParametersCollection parameters) {
    obj->highlight(HIGHLIGHT_COLOR);
    obj->objectUI()->showSelection(SELECTION_COLOR);
    co_await tessel::pause(BEFORE_TAP);
    if (!obj) co_return;
    if (!isUnderPointer(*obj)) {
        obj->clearHighlight();
        obj->objectUI()->hideSelection();
    }
    // Done a second time, as windows may have opened in the 0.9 seconds since activateObject
    // closed them.
    if (closeWindows == CloseWindows::yes) closeAllButWindowOf(*obj);
    if (obj->isInField())
        obj->executeSmartAction(parameters);
    else
        TaskHelper::pointAt(obj.get());
}

Routine highlighting(Shown obj) {
    co_await cameraIsFree();
    if (!obj) co_return;
    // Measured after the wait, because the time depends on where the camera stands when it sets
    // off.
    const float moveTime = TaskHelper::getCameraMoveTime(obj.get());
    const std::function<void()> point = whileAlive(obj.get(), [obj] {
        TaskHelpController::instance().arrow.pointAt(*obj);
        tellIfOutOfReach(*obj);
    });
    // VERY_HIGH is tested first, since such objects are above HIGH as well: a z of 12 gives 4, a z
    // of 7 gives 3, and a z of 2 gives -1.
    const int zoomIndex = obj->z() >= TaskHelper::VERY_HIGH ? 4 : obj->z() >= TaskHelper::HIGH ? 3 : -1;
    camera().centerCameraOnObject(*obj, {moveTime, CameraDragStrategy::IgnoreDrag, point, {}, zoomIndex});
    obj->highlight(HIGHLIGHT_COLOR);
    // This hides the other high objects, so makeAllVisible must follow further down.
    TaskHelper::highlightObjects({obj.get()});

    co_await tessel::pause(BEFORE_RECENTER);
    if (obj) jumpTo(*obj);
    co_await tessel::pause(moveTime + HIGHLIGHT_AFTER_MOVE);
    // Not tied to the object: what was hidden has to come back even if the object has gone. With a
    // move time of 2 seconds this happens 0.7 + 2 + 1.4 = 4.1 seconds after the glide began.
    TaskHelper::makeAllVisible();
    if (obj && !isUnderPointer(*obj)) obj->clearHighlight();
}

// The growth on opened land from which the way there is shortest.
ObjectBase* firstOnTheWayTo(const Point& tile) {
    TaskHelper::Objects growth =
        GameContext::world->objects.getObjectsByTaskTag("wild_object_base", WorldObjects::Land::opened);
    std::erase_if(growth, [](const ObjectBase* obj) { return !obj->fogItem; });
    // Null if there is no such growth; highlightObject then does nothing.
    return TaskHelper::getClosestObject(growth, Vec2(tile.x, tile.y));
}

// Works on its own copy of the tile and the name, so the fog item may go while the routine waits.
Routine lookingAtFog(Point tile, std::string name) {
    co_await cameraIsFree();
    const ObjectBase* cover = GameContext::world->getFirstObjectAtPosition(tile.x, tile.y);
    // The camera goes to what covers the tile. If nothing does, if it is too high or if the camera
    // refuses, the tile itself is centred; its y is the z of the 3D world.
    if (!cover || cover->z() >= TaskHelper::HIGH || !jumpTo(*cover))
        camera().centerCameraOnPos(Vec2(tessel::Camera::main()->worldToScreen(Vec3(tile.x, 0, tile.y))),
                                   {0, CameraDragStrategy::IgnoreDrag});
    remark("helpUnderFog", name);
    co_await tessel::pause(BEFORE_WAY);
    TaskHelper::highlightObject(firstOnTheWayTo(tile), CloseWindows::no);
}

// It is chosen when the tip has been read: the avatar may clear some of them meanwhile.
void withClosest(const TaskHelper::Objects& objects, const Tip& tip, void (*step)(ObjectBase&)) {
    if (objects.empty()) return;
    // The callback keeps handles of its own, because the caller's list may be gone by the time it
    // runs. Objects that have gone or are being removed drop out, and if none is left the step
    // isn't taken.
    tip.then([kept = std::vector<Shown>(objects.begin(), objects.end()), step] {
        TaskHelper::Objects left;
        for (const Shown& obj : kept)
            if (obj && !obj->inProcessRemoving) left.push_back(obj.get());
        if (ObjectBase* closest = TaskHelper::getClosestInSight(left)) step(*closest);
    });
}

}  // namespace

// At 0.05 seconds a tile, 30 tiles take 1.5 seconds. 4 tiles would take 0.2 and are raised to 0.5,
// and 100 tiles would take 5 and are cut to 3.
float TaskHelper::getCameraMoveTime(const ObjectBase* obj) {
    constexpr float SHORTEST = 0.5f, LONGEST = 3, PER_TILE = 0.05f;
    if (!obj || !obj->view) return LONGEST;
    const Vec3 center = camera().getCurrentWorldCenterPosition();
    return std::clamp(getDistance(obj->center2d(), center.x, center.z) * PER_TILE, SHORTEST, LONGEST);
}

void TaskHelper::lookAt(ObjectBase* obj, float seconds, std::function<void()> onArrival) {
    if (obj) start(looking(obj, seconds, std::move(onArrival)));
}

void TaskHelper::pointAt(ObjectBase* obj, Pointing pointing) {
    // The plain pointer can be captured here, since looking wraps the callback in whileAlive and
    // so never calls it for an object that has gone.
    lookAt(obj, 0, [obj, pointing] { start(showingArrow(obj, pointing)); });
}

void TaskHelper::activateObject(ObjectBase* obj, CloseWindows closeWindows,
                                const ParametersCollection& parameters) {
    if (!obj) return;
    if (closeWindows == CloseWindows::yes) closeAllButWindowOf(*obj);
    if (obj->z() < HIGH) lookAt(obj);
    // Runs side by side with lookAt: the tap follows its own pause of 0.9 seconds and doesn't wait
    // for the camera to arrive.
    start(activating(obj, closeWindows, parameters));
}

bool TaskHelper::activateObjectByClass(std::string_view superClass, CloseWindows closeWindows) {
    // No target is given, so the nearest is measured from the location's default position and not
    // from the avatar.
    ObjectBase* closest = getClosestObject(getObjectsOfClass(superClass));
    activateObject(closest, closeWindows);
    return closest != nullptr;
}

void TaskHelper::highlightObject(ObjectBase* obj, CloseWindows closeWindows) {
    if (!obj) return;
    if (closeWindows == CloseWindows::yes) WindowsManager::instance().closeAll();
    start(highlighting(obj));
}

void TaskHelper::highlightObjects(const Objects& objectsToHighlight) {
    // Hiding comes first. The other way round it would hide the given objects again.
    GameContext::world3D->hideAllHighObjects();
    for (const ObjectBase* obj : objectsToHighlight)
        if (obj->merge() != MergeType::ALWAYS) obj->view->setAlpha(1);
}

void TaskHelper::makeAllVisible() {
    GameContext::world3D->showAllHighObjects();
}

void TaskHelper::highlightWay(const PseudoFogItem& pseudoFogItem) {
    WindowsManager::instance().closeAll();
    start(lookingAtFog({pseudoFogItem.x, pseudoFogItem.y}, pseudoFogItem.meta().description));
}

// ---- The nearest ----

void TaskHelper::highlightClosestObject(const Objects& objects, const Tip& tip) {
    withClosest(objects, tip, [](ObjectBase& closest) { highlightObject(&closest, CloseWindows::no); });
}

void TaskHelper::activateClosestObject(const Objects& objects, const Tip& tip) {
    withClosest(objects, tip, [](ObjectBase& closest) {
        Log::w(closest.description());
        activateObject(&closest, CloseWindows::no);
    });
}

void TaskHelper::highlightClosestFogItem(const FogItems& fogItems, const Tip& tip) {
    // Chosen before the tip, unlike in withClosest. The weak pointer doesn't keep the item alive,
    // and if it has gone when the tip is over, no way is shown.
    PseudoFogItem* closest = getClosestFogObject(fogItems, targetPosition());
    if (!closest) return;
    tip.then([kept = closest->weak_from_this()] {
        if (const auto covered = kept.lock()) highlightWay(*covered);
    });
}

}  // namespace wrenholt
