/*
 * Puts the foreman's words on the screen, in dialog windows or as a passing notice, and decides
 * whether they hold up the help behind them. A tip waits for its window the first time its text
 * comes up; the controller's saidTips remembers it, and after that the action runs at once. The
 * checks for being away both speak and answer, so a caller that gets true has only to return.
 */
#include "quests/help/help_words.h"

#include "core/startup/shortcuts.h"
#include "display/camera/tessel_camera_manager.h"
#include "platform/users/game_user.h"
#include "quests/help/task_help_controller.h"
#include "quests/locations/location_manager.h"
#include "quests/tasks/task_goal.h"
#include "tessel/data/format.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

Tip Tip::of(const TaskGoal& goal) {
    return {goal.tip, !goal.textHelpBlocked};
}

void Tip::then(std::function<void()> action) const {
    if (!withMessageBox || text.empty()) return action();
    // insert gives false for a text that is in the set already, so asking and marking are one
    // step.
    if (!TaskHelpController::instance().saidTips.insert(text).second) return action();
    WindowProvider::showVuzuvuDialogWindow(text, std::move(action));
}

void say(const std::string& text) {
    WindowProvider::showVuzuvuDialogWindow(text.empty() ? localized("helpNothingToShow") : text);
}

void explain(std::string_view key, const std::string& name) {
    say(tessel::formatText(localized(key), name));
}

static bool explainIf(bool isAway) {
    if (isAway) explain("helpOnlyAtHome");
    return isAway;
}

bool explainIfAway() {
    return explainIf(!player().isSceneOwner() || !LocationManager::instance().inHomeLocation());
}

bool explainIfVisiting() {
    return explainIf(!player().isSceneOwner());
}

void remark(std::string_view key, const std::string& name) {
    constexpr uint32_t USUAL_COLOR = 0;
    constexpr float SECONDS = 4;
    UIContext::instance().showNotificationAt(Vec3(TesselCameraManager::getScreenCenterPosition(), 0),
                                             tessel::formatText(localized(key), name), USUAL_COLOR, SECONDS);
}

}  // namespace wrenholt
