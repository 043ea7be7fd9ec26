/*
 * The window opens unseen while the pieces on the board fly to the place of its rewards list, and
 * half a second later it appears with the rewards. Its alpha also serves as a sign: as long as it
 * is 0, take() refuses the tap. Taking hands the rewards over and then closes both the board's
 * window and this one.
 */
#include "minigames/combinations/windows/combinations_finish_window.h"

#include "core/startup/shortcuts.h"
#include "core/time/timer_helper.h"
#include "display/tweens/jx_tween.h"
#include "minigames/combinations/combinations_game_manager.h"
#include "ui/windows/ui_layout_helper.h"
#include "ui/windows/window_provider.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

static constexpr float COLLECT_TIME = 0.5f;

void CombinationsFinishWindow::initWindowResources() {
    getTextField("TitleText")->setText(CombinationsGameManager::gameMeta().description);
    getTextField("WinText")->setText(localized("winText"));
    setupButton("TakeButton", &CombinationsFinishWindow::take, localized("btnTake"));
    rewards_.attachPanel(getChild("RewardsListAnchor"));
    constexpr auto middle = ElementHorizontalPosition::Center;
    panelPins_.pin(getChild("TopMiddlePanel"), loadedView(), middle, ElementVerticalPosition::TopCorner);
    panelPins_.pin(getChild("BottomMiddlePanel"), loadedView(), middle,
                   ElementVerticalPosition::BottomCorner);
}

void CombinationsFinishWindow::initBeforeShow() {
    rewards_.show(currentCombinationsGame().rewardsData());
}

void CombinationsFinishWindow::alignWindowPosition() {
    UIWindow::alignWindowPosition();
    panelPins_.align();
}

void CombinationsFinishWindow::executeShowAnimation() {
    windowRoot()->setAlpha(0);
    collectRewardsFromField();
    const auto appear = [this] {
        windowRoot()->setAlpha(1);
        // The window may have been closed during the wait, and then it must not start to appear.
        if (isOpened() && !isClosing()) UIWindow::executeShowAnimation();
    };
    // The same time as the flight, so the rewards appear as the pieces arrive.
    TimerHelper::setTimeout(whileAlive(this, appear), COLLECT_TIME);
}

void CombinationsFinishWindow::collectRewardsFromField() {
    const CombinationsGame& game = currentCombinationsGame();
    // Without a board on the screen nothing flies, but the window still waits its half second.
    if (!game.field || !WindowsManager::instance().hasOpenedWindow(Windows::CombinationsWindow)) return;
    const Vec3 end = getChild("RewardsListAnchor")->getWorldPosition();
    for (const auto* piece : game.field->pieces()) {
        const Ref<IJXObject>& view = piece->ui()->view;
        // The tween works in the coordinates of the view's parent, so the target is converted for
        // each piece.
        const Vec3 place = view->parent()->globalToLocal(end);
        // A slide still running would pull the piece back to its cell.
        JXTween::killAllOf(view);
        JXTween::to(view, COLLECT_TIME)
            .x(view->x(), place.x, EaseType::easeInQuad)
            .y(view->y(), place.y, EaseType::easeInQuad)
            .onComplete([view] { view->setActive(false); });
    }
}

void CombinationsFinishWindow::take() {
    if (windowRoot()->alpha() == 0) return;  // nobody has seen them yet
    currentCombinationsGame().takeRewards(rewards_.completeVisualParams());
    WindowProvider::closeWindow(Windows::CombinationsWindow);
    closeWindow();
}

}  // namespace wrenholt
