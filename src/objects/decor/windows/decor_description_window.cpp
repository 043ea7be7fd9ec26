/*
 * Adds to the decoration window what presents add up to over a lifetime, a countdown of that life
 * and a notice for the last present. Each override runs the base's work first and then adjusts the
 * panels it left.
 */
#include "objects/decor/windows/decor_description_window.h"

#include "core/startup/shortcuts.h"

namespace wrenholt {

void DecorDescriptionWindow::initWindowResources() {
    DecorWindowBase::initWindowResources();
    getTextField("TotalRewardMotivationText")->setText(localized("totalRewardMotivation"));
    getTextField("LastRewardText")->setText(localized("lastRewardNewText"));
    lifeTimer_.attach(getChild("TotalTimerPanel"), "TotalTimerText");
}

void DecorDescriptionWindow::onRefreshWindow() {
    DecorWindowBase::onRefreshWindow();
    // Ready with no life left means this present is the last. isReady() comes first because it
    // also rules out a null decor().
    const bool isLast = isReady() && decor()->getFinishLifeTime() <= 0;
    getChild("LastRewardPanel")->setActive(isLast);
    // The base refresh has just switched this text on, so it has to be hidden after that call.
    if (isLast) getChild("TakeRewardText")->setActive(false);

    const bool isMortal = decor() && decor()->meta().timeLife() > 0;
    getChild("TotalRewardPanel")->setActive(isMortal);
    isMortal ? showLife() : lifeTimer_.stop();
}

void DecorDescriptionWindow::showLife() {
    totalRewardImage_.show(rewardIconUrl(), getChild("TotalRewardIconAnchor"), REWARD_SMALL_IMAGE_SIZE);
    getTextField("TotalRewardCountText")->setText(std::to_string(decor()->meta().totalProfit()));
    // Milliseconds become seconds: 90000 gives 90. The decoration is looked up at each call, as it
    // may vanish meanwhile.
    const auto secondsLeft = [this] { return decor() ? decor()->getFinishLifeTime() / 1000 : 0; };
    lifeTimer_.start(secondsLeft, DateFormattedTimeType::MISS_MIN_AND_SEC_IF_MORE_DAY);
}

void DecorDescriptionWindow::onWindowRemoveFromScene() {
    DecorWindowBase::onWindowRemoveFromScene();
    lifeTimer_.stop();
}

std::string DecorDescriptionWindow::decorDescription() const {
    return decor()->getCanBeMovedTooltipForJapanese(decor()->description() + "\n" +
                                                    decor()->descriptionText());
}

}  // namespace wrenholt
