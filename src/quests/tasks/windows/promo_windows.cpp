/*
 * Fills and closes the windows that announce the start and the end of a campaign or a task.
 * initBeforeShow takes the subject from the parameters and fills in texts and pictures through
 * announce; onRefreshWindow then fits the button and the description to the state that the subject
 * is in. The campaign window holds its event and tells it when the window is gone. The task window
 * keeps an id and marks the task as announced when it closes.
 */
#include "quests/tasks/windows/promo_windows.h"

#include "core/data/log.h"
#include "core/startup/shortcuts.h"
#include "quests/campaigns/task_event_base.h"
#include "quests/tasks/task_base.h"
#include "quests/tasks/task_manager.h"

namespace wrenholt {
namespace {

// Ready and already completed are treated alike, so the ending still shows if the task is
// completed while its window is open.
bool isAtItsEnd(const TaskBase& task) {
    return task.canCompleteTask() || task.isTaskCompleted();
}

}  // namespace

// ---- What they share ----

void PromoWindowBase::initWindowResources() {
    setupButton("CloseButton", &PromoWindowBase::closeWindowHandler, {}, {.sound = Sounds::none});
    setupButton("PlayButton", &PromoWindowBase::onPlayButtonClick);
    frame_.attach(loadedView());
}

void PromoWindowBase::alignWindowPosition() {
    // The window takes its place first, and the frame is aligned after it.
    UIWindow::alignWindowPosition();
    frame_.align();
}

void PromoWindowBase::announce(const Announcement& announcement) {
    // This label stays if the refresh finds neither a beginning nor an ending.
    ButtonHelper::setupButtonLabel(getChild("PlayButton"), localized("btnGreat"));
    getTextField("HeaderTitleLabel")->setText(announcement.title);
    getTextField("DescriptionHeaderLabel")->setWrapAndFitText(announcement.descriptionHeader);
    getTextField("DescriptionLabel")->setWrapAndFitText(announcement.description);
    illustrationImageItem_.show(announcement.illustration, getChild("IllustrationAnchor"),
                                BACK_ILLUSTRATION_SIZE);
    characterImageItem_.show(announcement.character, getChild("TaskCharacterAnchor"), CHARACTER_IMAGE_SIZE);
}

void PromoWindowBase::showBeginning() {
    ButtonHelper::setupButtonLabel(getChild("PlayButton"), localized("btnGoWork"));
}

void PromoWindowBase::showEnding(const std::string& description) {
    getTextField("DescriptionLabel")->setWrapAndFitText(description);
    ButtonHelper::setupButtonLabel(getChild("PlayButton"), localized("btnGreat"));
}

// ---- Of a campaign ----

void PromoTaskEventWindow::initBeforeShow() {
    TaskEventBase* given = parameters().get<TaskEventBase*>("taskEvent");
    if (!given) return Log::w("Invalid format data passed to PromoTaskEventWindow.");
    // One whose place it takes would wait for the window for ever.
    if (taskEvent_.get() != given) leave();
    // Set after leave(), which would clear it again. If the same event is shown anew, leave() is
    // not called, so the event isn't told of a closing.
    taskEvent_ = given;
    announce({given->eventTitle(), given->eventDescHeader(), given->eventDesc(), given->illustrationPath(),
              given->taskDescriptionCharacterIcon()});
}

void PromoTaskEventWindow::onRefreshWindow() {
    if (!taskEvent_) return Log::w("No data passed to PromoTaskEventWindow.");
    if (taskEvent_->isWaitToStart()) showBeginning();
    if (taskEvent_->isWaitForFinish()) showEnding(taskEvent_->eventFinalText());
}

void PromoTaskEventWindow::onWindowRemoveFromScene() {
    leave();
}

void PromoTaskEventWindow::leave() {
    if (taskEvent_) taskEvent_->onClosePromoWindow();  // its command refreshes this window once more
    // Cleared after the call, while which a refresh still finds its event. Once it is empty, a
    // second leave() does nothing.
    taskEvent_ = {};
}

// ---- Of a task ----

TaskBase* PromoTaskWindow::task() const {
    // Looked up anew at each call, so a task that is gone gives null instead of a stale pointer.
    return taskId_ ? TaskManager::instance().getTaskById(*taskId_) : nullptr;
}

void PromoTaskWindow::initBeforeShow() {
    // Reset first, so that bad parameters don't leave the window with the task it showed before.
    taskId_.reset();
    const TaskBase* given = parameters().get<TaskBase*>("task");
    if (!given) return Log::w("Invalid format data passed to PromoTaskWindow.");
    taskId_ = given->taskId();
    announce({given->promoWindowTitle(), given->promoDescHeader(), given->promoDesc(),
              given->illustrationPath(), given->taskDescriptionCharacterIcon()});
}

void PromoTaskWindow::onRefreshWindow() {
    const TaskBase* shown = task();
    if (!shown) return Log::w("No data passed to PromoTaskWindow.");
    // A new task that is completed already skips the beginning and gets the ending below.
    if (shown->isNewTask() && !shown->isTaskCompleted()) return showBeginning();
    if (isAtItsEnd(*shown)) showEnding(shown->promoFinalDesc());
}

void PromoTaskWindow::closeWindow(const Ref<IJXObject>& caller) {
    // A window that isn't open marks nothing. isStartPromoActivated keeps
    // TaskManager::openWindowsOf from opening the promo again after the next command; the final
    // mark is set only if the end has been reached.
    if (TaskBase* shown = isOpened() ? task() : nullptr) {
        shown->isStartPromoActivated = true;
        if (isAtItsEnd(*shown)) shown->isFinalPromoActivated = true;
    }
    UIWindow::closeWindow(caller);
}

void PromoTaskWindow::onPlayButtonClick() {
    // Closes first, which sets the marks, and then opens what comes next. The id outlasts the
    // closing here, so the task can still be looked up.
    closeWindow();
    TaskBase* shown = task();
    if (!shown || isAtItsEnd(*shown)) return;
    // A task of its own opens its window, and one in a group opens the map. At its end neither
    // opens.
    shown->hasNotTaskGroup() ? shown->openTaskWindow() : shown->openMapWindow();
}

}  // namespace wrenholt
