/*
 * Draws one goal's row and offers the ways past it: help, gold or videos. A refresh reads the
 * ShownGoal and looks up its live task and goal for the texts, buttons and picture. The button
 * handlers and the questions they open carry a copy of the ShownGoal instead of pointers, and look
 * the task up again when the player answers. The tick is animated from two places, the refresh and
 * the arrival on the scene, which share tick_ and its resting height tickY_.
 */
#include "quests/tasks/windows/task_goal_item_icon.h"

#include "core/config/dynamic_config.h"
#include "core/data/log.h"
#include "core/data/number_helper.h"
#include "core/localization/language_helper.h"
#include "core/startup/game_context.h"
#include "core/startup/resolution_provider.h"
#include "core/startup/resource_names.h"
#include "core/startup/shortcuts.h"
#include "display/tweens/jx_tween.h"
#include "economy/rewards/windows/reward_window.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "quests/help/task_help_controller.h"
#include "quests/tasks/task_base.h"
#include "tessel/data/format.h"
#include "ui/windows/message_box_util.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {
namespace {

std::string goalTooltip(const TaskGoal& goal, const ShownGoal& shown) {
    std::string about;
    if (const ItemMeta* item = goal.itemMeta) {
        // Such a text is only a placeholder.
        const bool isKey = item->descriptionText.find(item->itemName) != std::string::npos;
        about = fmt::format("{}. {}\n", item->description, isKey ? "" : item->descriptionText);
    }
    return about + fmt::format("{} {}/{}", localized("taskArrowUpdate", ':'), shown.current, shown.required);
}

// These outlive the row's data: it may show another goal by the time the player answers.
void askToBuyGoal(const ShownGoal& shown) {
    const ItemMeta* gold = itemNamed(ResourceNames::PREMIUM_CURRENCY);
    // The goal is checked before its task is used below: a goal that is found proves that its task
    // is there too.
    if (!shown.goal() || !gold) return;
    const std::string price =
        LanguageHelper::getObjectsPluralFormWithQuantity(*gold, shown.task()->goalUnlockCost(shown.index));
    const std::string& question =
        localized(shown.goal()->hasBarnType() ? "msgBarnUnlockFor" : "msgUnlockFor");
    // Only the copy with the ids is captured. If the task has gone by the time of the answer,
    // nothing is bought.
    const auto buy = [shown] {
        if (TaskBase* task = shown.task()) task->unlockGoal(shown.index);
    };
    MessageBoxUtil::showAsk(tessel::formatText(question, price), localized("btnYes"), buy,
                            localized("btnNo"));
}

// A task that has gone costs 0 videos, so hasVideosForGoal() is then true and watchForGoal() ends
// without unlocking anything.
int videosForGoal(const ShownGoal& shown) {
    return shown.task() ? shown.task()->goalUnlockVideoCost(shown.index) : 0;
}

bool hasVideosForGoal(const ShownGoal& shown) {
    return RewardedVideoManager::instance().currentVideoItems() >= videosForGoal(shown);
}

void watchForGoal(const ShownGoal& shown) {
    RewardedVideoManager& videos = RewardedVideoManager::instance();
    // Short of the price, this call only asks for a video and unlocks nothing. With 1 video held
    // of 3, an ad is requested; with 3 held, the goal is unlocked at once.
    if (!hasVideosForGoal(shown)) return videos.viewAd(videos.itemSkipGoalForVideo());
    if (TaskBase* task = shown.task()) task->unlockGoal(shown.index, TaskBase::ByVideo::yes);
}

}  // namespace

void TaskGoalItemIcon::initResourcesIcon() {
    setImageHolder(getChild("GoalItemIconAnchor"));
    tick_ = getChild("GoalCompleteIcon");
    tick_->setActive(false);
    // Read before the first animation, since showTick() moves the tick and needs the layout's
    // height to bring it back to.
    tickY_ = tick_->y();
    getTextField("CounterSeparatorLabel")->setText("/");
    findButton_ = setupButton("FindButton", &TaskGoalItemIcon::onHelpClick, localized("nw_tab_search"));
    takeButton_ = setupButton("TakeButton", &TaskGoalItemIcon::onSkipClick, localized("btnSkip"));
    buyButton_ = getChild("BuyButton");
    ButtonHelper::setupPremiumButton(buyButton_, this, &TaskGoalItemIcon::onBuyClick, 0, PREMIUM_ICON_SIZE);
    buyButton_->getChild("TextButton")->setActive(false);  // the price has a text of its own
}

void TaskGoalItemIcon::onRefresh() {
    const TaskGoal* goal = data().goal();
    if (!goal) return Log::w("No data were passed to TaskGoalItemIcon");
    getTextField("GoalDescriptionLabel")
        ->setWrapAndFitText(tessel::formatText(goal->description(), data().required));
    showCounter();
    // An open goal always goes through showTick(), which hides the tick. A finished one is
    // animated here only on the scene and only if the tick isn't there yet, so further refreshes
    // don't replay it. Off the scene this is left to onAddToScene().
    if (!data().isDone || (isOnScene() && !tick_->active())) showTick();
    showButtons(*data().task(), *goal);
    showPicture(*data().task(), *goal);
}

void TaskGoalItemIcon::showCounter() {
    const ShownGoal& shown = data();
    const std::string current = NumberHelper::formatToShortForm(shown.current);
    // A requirement below 1 has no meaningful total, so the current count stands on both sides.
    const std::string required =
        shown.required >= 1 ? NumberHelper::formatToShortForm(shown.required) : current;
    getTextField("RequiredCountLabel")->setText(required);
    const auto label = getTextField("CurrentCountLabel");
    // A done goal shows its full requirement even if the count fell short, as in a task completed
    // early: 4 of 20 reads 20/20.
    label->setText(shown.isDone ? required : current);
    label->setColor(shown.isDone ? COMPLETED_GOAL_COUNTER_COLOR : ACTIVE_GOAL_COUNTER_COLOR);
}

void TaskGoalItemIcon::showPicture(const TaskBase& task, const TaskGoal& goal) {
    const std::string url = task.goalIconPath(goal.index);
    // An empty address is only logged. The load below still runs, and so does the tooltip. The
    // goal's number in the log counts from one, so index 0 is goal #1.
    if (url.empty())
        Log::w(
            fmt::format("Unable to find icon image for task #{0} goal #{1}.", task.taskId(), goal.index + 1));
    loadImage(url, ITEM_ICON_SIZE);
    setTooltip(imageHolder(), goalTooltip(goal, data()), {Align::LowerLeft, 1});
}

// Nothing that stays is hidden on the way, or a refresh would take a button from under the finger.
void TaskGoalItemIcon::showButtons(const TaskBase& task, const TaskGoal& goal) {
    // The two ways to pay exclude each other: a payable goal has either the video button or the
    // gold button. A cost below 1, a blocked unlock or a finished goal hides both.
    const int64_t cost = task.goalUnlockCost(goal.index);
    const bool canPay = !data().isDone && cost >= 1 && !goal.unlockIsBlocked;
    const bool takesVideos = task.isVideoEnable() && task.taskData().canSkipGoalForAds;
    takeButton_->setActive(canPay && takesVideos);
    buyButton_->setActive(canPay && !takesVideos);
    getTextField("GoalItemBuyText")->setText(std::to_string(cost));

    findButton_->setActive(!data().isDone && GameContext::dynamicConfig->helpOptionInTaskEnabled() &&
                           TaskHelpController::canProcess(goal) && !goal.helpBlocked);
    ButtonHelper::setupButtonLabel(findButton_,
                                   localized(task.isAskableGoal(goal.index) ? "btnAsk" : "btnHelp"));
}

void TaskGoalItemIcon::showTick() {
    tick_->setActive(data().isDone);
    // A tween that is already running is left alone. Otherwise a refresh during the drop would
    // throw the tick back up to its start.
    if (!data().isDone || JXTween::isTweening(tick_)) return;
    const float above = tickY_ + SHIFT_COMPLETE_ICON_Y * GameContext::resolutionProvider->scaleFactor();
    tick_->setY(above);
    JXTween::to(tick_, 0.3f)
        .alpha(0.6f, 1, EaseType::easeInOutBack)
        .y(above, tickY_, EaseType::easeInOutBack);
}

// ---- Its buttons ----

void TaskGoalItemIcon::onHelpClick() {
    // Copied because closeAll() below may take this row's data away. The goal is then looked up
    // again by its ids, so one that has gone meanwhile isn't processed.
    const ShownGoal shown = data();
    if (!shown.goal() || !GameContext::dynamicConfig->helpOptionInTaskEnabled()) return;
    // Help that is only a text leaves the windows open beneath the message; other help closes them
    // all first.
    if (shown.goal()->onlyTextHelp)
        return MessageBoxUtil::showMessage(shown.task()->getGoalObjectHint(shown.index));
    WindowsManager::instance().closeAll();
    if (const TaskGoal* goal = shown.goal()) TaskHelpController::instance().process(*goal);
}

void TaskGoalItemIcon::onBuyClick() {
    askToBuyGoal(data());
}

void TaskGoalItemIcon::onSkipClick() {
    const ShownGoal shown = data();
    const ItemMeta* video = itemNamed(RewardedVideoManager::instance().itemSkipGoalForVideo());
    // Without a video item to show as the reward, the button falls back to the purchase with gold.
    if (!shown.goal() || !video) return onBuyClick();
    // A function and not a ready text, so each call reads the count held at that time, such as
    // "1/3". The gold price below is a plain string, fixed when the dialog opens.
    const auto videosHeld = [shown] {
        return fmt::format("{}/{}", RewardedVideoManager::instance().currentVideoItems(),
                           videosForGoal(shown));
    };
    showBuyVideoDialogWindow({.rewards = {{video->itemName, 1}},
                              .rewardVideoTitle = localized("RewardedVideoRewardTitle"),
                              .rewardVideoDesc = video->description + "\n" + video->descriptionText,
                              .acceptButton2Desc = localized("btnTakeReward"),
                              .premiumButtonPrice = std::to_string(shown.task()->goalUnlockCost(shown.index)),
                              .premiumButtonClickHandler = [shown] { askToBuyGoal(shown); },
                              .videoHandler = [shown] { watchForGoal(shown); },
                              .videoButtonText = videosHeld,
                              .canTakeByVideo = [shown] { return hasVideosForGoal(shown); }});
}

}  // namespace wrenholt
