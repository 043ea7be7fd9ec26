/*
 * Runs the page with the reward track. Each card stands for one step and serves its golden and
 * free rewards with the same code, through two Side records that name the elements. A refresh
 * shows both sides and then this step's piece of the points bar. Taking a reward, or tapping the
 * lock, goes through SeasonPassManager and the window provider.
 */
#include "economy/season_pass/windows/season_pass_rewards.h"

#include "core/commands/done_at_home.h"
#include "core/resources/resource_paths.h"
#include "core/startup/shortcuts.h"
#include "economy/season_pass/season_pass_manager.h"
#include "economy/season_pass/windows/season_pass_window.h"
#include "platform/users/game_user.h"
#include "tessel/data/numbers.h"
#include "ui/effects/turning_rays.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {
namespace {

std::string timesText(const RewardItem& reward) {
    return "x" + tessel::numberText(reward.requiredQuantity);
}

}  // namespace

void SeasonPassPairRewardItemIcon::initResourcesIcon() {
    // Read before showBar first narrows the same element; later it would no longer be the full
    // width.
    maxProgressBarWidth_ = getChild("ProgressBar")->width();
    getChild("RewardItemLockedIcon")->setActive(false);
    setupButton("GoldenRewardItemLockedIcon", &SeasonPassPairRewardItemIcon::onLockClick);
    // The handlers keep a pointer to the Side, which is a member of this card and lives as long as
    // the card does.
    for (const Side* side : {&golden_, &free_}) {
        ButtonHelper::setupButton(getChild(side->button), this, [this, side] { take(*side); });
        SeasonPassWindow::explain(
            getChild(side->block), this, [this, side]() -> SeasonPassWindow::Explanation {
                // Looked up when the explanation is asked for, as the card may have been given
                // another step since setup. A side without a reward explains nothing.
                const std::optional<RewardItem>& reward = data().on(side->track);
                if (!reward) return {};
                return {
                    {reward->meta->description + "\n" + reward->meta->descriptionText, timesText(*reward)}};
            });
    }
}

void SeasonPassPairRewardItemIcon::onRefresh() {
    const SeasonPassManager& pass = SeasonPassManager::instance();
    showReward(golden_);
    showReward(free_);
    showBar();
    getChild("GoldenRewardItemLockedIcon")->setActive(!pass.isGoldSeasonPass());
    // A step may lack a golden reward; showReward has then already hidden its block.
    if (data().goldenReward)
        showGoldenColors(*data().goldenReward->meta, loadedView(), golden_.prefix,
                         getTextField("GoldenRewardItemNameText"));
    const Ref<IJXObject> light = getChild("GoldenRewardItemBackgroundEffect");
    // Rays turn only while the golden reward can be taken, and are ended on a reused card where it
    // can't.
    pass.canTakeReward(data(), IsGolden::yes) ? turnRays(light) : JXTween::killAllOf(light);
}

void SeasonPassPairRewardItemIcon::onRemoveFromScene() {
    JXTween::killAllOf(getChild("GoldenRewardItemBackgroundEffect"));
}

// Its name stands where later its button does, and at last its mark.
void SeasonPassPairRewardItemIcon::showReward(Side& side) {
    const SeasonPassManager& pass = SeasonPassManager::instance();
    const std::optional<RewardItem>& reward = data().on(side.track);
    const bool canTake = pass.canTakeReward(data(), side.track);
    const bool isTaken = pass.isRewardCompleted(data().rewardPointsQuantity, side.track);
    getChild(side.block)->setActive(reward.has_value());
    // Set before the early return, so that a side without a reward doesn't keep the button of an
    // earlier step.
    getChild(side.button)->setActive(canTake);
    if (!reward) return;

    getChild(side.takenMark)->setActive(isTaken);
    const auto name = getTextField(side.prefix + "NameText");
    // The name gives way both to the button and to the mark.
    name->setActive(!canTake && !isTaken);
    name->setWrapAndFitText(reward->meta->description);
    getTextField(side.prefix + "QuantityText")->setText(timesText(*reward));
    side.picture.show(ResourcePaths::getUrlById(reward->meta->id), getChild(side.prefix + "Anchor"),
                      REWARD_IMAGE_SIZE);
    ButtonHelper::setupButtonLabel(getChild(side.button),
                                   localized(reward->meta->dynamicBuff() ? "btnActivate" : "btnTake"));
}

// The piece has two halves, each filled in proportion. With borders 10 and 40 and the step at 20,
// 15 points give 0.25, 20 give 0.5 and 30 give 0.75; 10 or fewer give 0, and 40 or more give 1.
float SeasonPassPairRewardItemIcon::filledShare(const SeasonPassPairRewardItemData& step, int64_t points) {
    const int left = step.leftBorderRewardPoints, middle = step.rewardPointsQuantity;
    const int right = step.rightBorderRewardPoints;
    // When the left border equals the step's own points, reaching them fills half at once. These
    // two returns also keep the divisions below from dividing by zero, since each half is then
    // wider than 0.
    if (points <= left) return points >= middle ? 0.5f : 0;
    if (points >= right) return 1;
    if (points >= middle) return 0.5f + 0.5f * (points - middle) / (right - middle);
    return 0.5f * (points - left) / (middle - left);
}

void SeasonPassPairRewardItemIcon::showBar() {
    const int64_t points = player().seasonPassPoints;
    const bool isReached = points >= data().rewardPointsQuantity, isFirst = iconIndex() == 0;
    getChild("CanTakeRewardIcon")->setActive(isReached);
    getChild("RewardPointsText")->setActive(!isReached);
    getTextField("RewardPointsText")->setText(std::to_string(data().rewardPointsQuantity));
    getChild("LeftProgressBarBorder")->setActive(isFirst);
    getChild("RightProgressBarBorder")->setActive(!isFirst && lastIconOnData());

    const float share = filledShare(data(), points);
    // The first card shows a stub of 20 even with nothing filled, while other cards shrink to 0.
    const float width = share == 0 && isFirst ? DEFAULT_PROGRESS_BAR_WIDTH : share * maxProgressBarWidth_;
    getChild("ProgressBar")->setWidth(width);
    // Moves the bar so that its left edge stays put while its width changes about the centre. With
    // 100 of 400, x is -150 and the left edge stays at -200.
    getChild("ProgressBar")->setX((width - maxProgressBarWidth_) / 2);
}

void SeasonPassPairRewardItemIcon::take(const Side& side) {
    // Checked first, so that a refused command changes neither the card nor the manager.
    if (isOnlyDoneAtHome(Command::SEASON_PASS_TAKE_REWARD)) return;
    SeasonPassManager& pass = SeasonPassManager::instance();
    // The manager keeps these as shared state, so they are set before takeReward is called.
    pass.seasonPointsStartPosition = getChild(side.prefix + "Anchor")->getWorldPosition();
    pass.seasonPointsStartSize = REWARD_IMAGE_SIZE;
    // Switched off at once so a second tap can't ask for the same reward; the next refresh decides
    // anew.
    getChild(side.button)->setActive(false);
    pass.takeReward(data().rewardPointsQuantity, side.track);
}

void SeasonPassPairRewardItemIcon::onLockClick() {
    // If the golden pass can't be activated yet, the purchase window opens. Otherwise a dialog
    // leads the player to the activate button.
    if (!SeasonPassManager::instance().canActiveGoldSeasonPass())
        return WindowProvider::showWindow(Windows::BuyGoldSeasonPassWindow);
    WindowProvider::showVuzuvuDialogWindow(localized("clickLockedGoldIconText"), [] {
        // The season's window is looked up only when the callback runs, because it may have been
        // closed by then.
        if (SeasonPassWindow* window = SeasonPassWindow::opened()) window->pointAtActivateButton();
    });
}

void SeasonPassRewardsWindowPart::initResources() {
    attachWithArrows(rewardsList_, movie(), "RewardsList");
    // The cast is unchecked, so this page may only be placed in a SeasonPassWindow. Scrolling
    // moves the cards away from under an open tooltip, which is why it is hidden.
    rewardsList_.onScroll.add(static_cast<SeasonPassWindow*>(&parent()), &SeasonPassWindow::hideTooltip);
}

void SeasonPassRewardsWindowPart::onRefresh() {
    showArrowBackgrounds(rewardsList_, movie(), "RewardsList");
    rewardsList_.show(SeasonPassManager::instance().seasonCurrentModel()->rewardsData);
}

}  // namespace wrenholt
