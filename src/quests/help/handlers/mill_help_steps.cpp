/*
 * Leads the player step by step to an object on the estate, to a material or to a button in the
 * mill's window. The steps that work inside the window watch each frame until it is ready, then
 * hide the accent in the world and set one in the window. Their buildingWindow_ is both the window
 * in use and the sign that it has been taken, so cleanUp() has to empty it before another can be.
 * The listeners are all added under running(). Steps before the clay can also end themselves by
 * sending the event that their goal waits for.
 */
#include "quests/help/handlers/mill_help_steps.h"

#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/shortcuts.h"
#include "core/startup/window_event_args.h"
#include "display/world/world.h"
#include "display/world/world_objects_manager.h"
#include "objects/buildings/windows/building_window.h"
#include "objects/model/object_base.h"
#include "quests/help/task_helper.h"
#include "quests/tasks/task_base.h"
#include "quests/tasks/task_manager.h"
#include "ui/popups/wish_help_post_gift_control.h"
#include "ui/windows/windows.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {
namespace {

constexpr std::string_view MILL = "mill_building1";
constexpr int CLAY_GOAL = 2;

// Or the way to one, if none stands there.
void showBuilding(ObjectAccent& accent, std::string_view name) {
    accent.show(GameContext::world->objects.getFirstByItemName(name));
    // When nothing was found the accent keeps no object, and the steps' onHandleAgain() relies on
    // that: with an object it is shown again, without one the search starts anew.
    if (!accent.object()) TaskHelper::handleField(name);
}

bool isBuildingWindowOpen() {
    return WindowsManager::instance().hasOpenedWindow(Windows::BuildingWindow);
}

// Null until it has come to rest with all its icons.
BuildingWindow* readyMillWindow() {
    auto* window = dynamic_cast<BuildingWindow*>(
        WindowsManager::instance().getOpenedWindowInstance(Windows::BuildingWindow));
    // The null test must come first, since the rest reads the window. The name is compared because
    // the same window opens for other buildings, and one that is closing is passed over so that
    // the frame check doesn't take it up.
    const bool isReady = window && !window->isClosing() &&
                         ItemMeta::orNone(window->openedForBuilding()).itemName == MILL &&
                         window->allIconsAreInited() && window->isAnimationsCompleted;
    return isReady ? window : nullptr;
}

// A later stage of the mill asks for other things.
bool hasBuiltOn() {
    using Objects = WorldObjectsManager;
    const int stages = Objects::instance().getTotalObjectsCountByTypeId(
        ItemMeta::orNone(itemNamed(MILL)).id, Objects::Queued::ignored, Objects::Produced::counted);
    // With no mill at all the count is 0 and this is false. With one at its first stage the count
    // is 1, but the lookup by name finds it, so it is false again. Only a count without that name
    // means a later stage.
    return stages > 0 && !GameContext::world->objects.getFirstByItemName(MILL);
}

// Those that the buttons of a material open over the mill's window.
bool coversMaterials(const UIWindow& window) {
    const std::string& name = window.windowName();
    return name == Windows::GiftSendWindow || name == Windows::WishListWindow ||
           name == Windows::MessageWindow || name == Windows::GameShopWnd;
}

}  // namespace

void WildObjectStep::onHandle() {
    for (const std::string_view kind : kinds_)
        if (ObjectBase* closest =
                TaskHelper::getClosestObject(GameContext::world->objects.getObjectsByItemName(kind)))
            return accent_.show(closest);
    TaskHelper::handleField(kinds_.front());
}

// ---- Before the clay ----

void StepBeforeClay::beforeCheck() {
    const bool isNeedless = task()->isReadyGoal(CLAY_GOAL) || hasBuiltOn();
    // The flag is set only when both earlier tests let it through, so a check made while the clay
    // is still needed doesn't use up the one event that may be sent.
    if (isCompletedGoal() || !isNeedless || std::exchange(isForced_, true)) return;
    const TaskGoal& goal = *task()->goal(goalIndex_);
    TaskManager::instance().generateFakeEventAction(goal.action, goal.className);
}

const ItemMeta& StepBeforeClay::goalItem() const {
    const TaskGoal* goal = task() ? task()->goal(goalIndex_) : nullptr;
    // A missing task, goal or item gives the empty item instead of null, so callers can read the
    // name and id straight away.
    return ItemMeta::orNone(goal ? goal->itemMeta : nullptr);
}

void Task6Goal0Handler::onHandle() {
    showBuilding(accent_, goalItem().itemName);
}

// ---- A material in the mill's window ----

void Task6Goal1Handler::onHandle() {
    GameEventManager& events = *GameContext::eventManager;
    // Nothing is pointed at on this first call: the window may be opening already, and the frame
    // check takes it when it is ready.
    GameContext::framesListener->add(running(), [this] { checkWindow(); });
    events.OnWindowClosed.add(running(),
                              [this](const WindowEventArgs&, UIWindow& window) { onWindowClosed(window); });
    events.OnWindowOpened.add(running(), [this](const WindowEventArgs&, UIWindow& window) {
        // The accent on the material is taken off while another window lies over it.
        // onWindowClosed() puts it back through updateAccent().
        if (buildingWindow_ && coversMaterials(window)) buildingWindow_->resetAccentOnItem();
    });
}

void Task6Goal1Handler::onHandleAgain() {
    // With a building window open the accent belongs to checkWindow() and updateAccent(), so
    // asking again changes nothing.
    if (!isBuildingWindowOpen()) showBuilding(accent_, MILL);
}

void Task6Goal1Handler::checkWindow() {
    // This runs every frame, but the part below runs once for each window taken, because the
    // handle is filled here.
    if (buildingWindow_ || !(buildingWindow_ = readyMillWindow())) return;
    accent_.hide();
    buildingWindow_->accentOnItem(goalItem());
    // The icon is read after accentOnItem(), so that it is the one for this goal's material. If
    // there is none, no listener is added.
    if (const auto icon = buildingWindow_->accentedIcon)
        icon->whpgControlShowed.add(running(), [this](const ItemMeta& item) { onControlShowed(item); });
}

void Task6Goal1Handler::onControlShowed(const ItemMeta& item) {
    // Only the first control for the goal's material counts. Later calls would add a second
    // listener to the same control.
    if (whpgControl_ || item.id != goalItem().id) return;
    whpgControl_ = WishHelpPostGiftControl::instance();
    whpgControl_->onStateChanged.add(running(), [this] { updateAccent(); });
    updateAccent();
}

void Task6Goal1Handler::updateAccent() {
    if (!buildingWindow_ || buildingWindow_->isClosing()) return;
    // Just one of the two is accented: the material while the control is missing or inactive, its
    // help button once it is active.
    if (!whpgControl_ || !whpgControl_->isActive()) return buildingWindow_->accentOnItem(goalItem());
    whpgControl_->accentOnHelpButton();
    buildingWindow_->resetAccentOnItem();
}

void Task6Goal1Handler::onWindowClosed(const UIWindow& window) {
    // Closing the mill's window ends the step as failed, while closing one that lay over it only
    // restores the accent.
    if (buildingWindow_.get() == &window) return taskHandler_.onGoalFailedHandler();
    if (coversMaterials(window)) updateAccent();
}

void Task6Goal1Handler::onComplete() {
    // The help for the material has begun, and what the foreman says of it stays.
    WindowsManager::instance().closeAll({std::string(Windows::AvatarMessageWindow)});
    StepBeforeClay::onComplete();
}

void Task6Goal1Handler::cleanUp() {
    whpgControl_ = nullptr;
    // The handle is emptied before the window is called, and if no window was taken there is
    // nothing to reset.
    if (const auto window = std::exchange(buildingWindow_, nullptr)) window->resetAccentOnItem();
}

// ---- The button in the mill's window ----

void Task206Goal2Handler::onHandle() {
    showBuilding(accent_, MILL);
    GameContext::framesListener->add(running(), [this] { checkWindow(); });
    GameContext::eventManager->OnWindowClosed.add(running(),
                                                  [this](const WindowEventArgs&, UIWindow& window) {
                                                      if (buildingWindow_.get() != &window) return;
                                                      // Closing the window is no failure here. Emptying
                                                      // the handle lets checkWindow() take the next
                                                      // window, and the accent goes back to the mill.
                                                      cleanUp();
                                                      accent_.showAgain();
                                                  });
}

void Task206Goal2Handler::onHandleAgain() {
    if (!isBuildingWindowOpen()) accent_.object() ? accent_.showAgain() : showBuilding(accent_, MILL);
}

void Task206Goal2Handler::checkWindow() {
    if (buildingWindow_ || !(buildingWindow_ = readyMillWindow())) return;
    accent_.hide();
    buildingWindow_->accentOnCompleteButton();
}

void Task206Goal2Handler::cleanUp() {
    if (const auto window = std::exchange(buildingWindow_, nullptr)) window->resetAccentOnCompleteButton();
}

}  // namespace wrenholt
