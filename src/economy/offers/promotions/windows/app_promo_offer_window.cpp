/*
 * Draws the five tasks, the rewards and the time left from the state of AppPromoOfferManager, and
 * keeps no progress of its own. The layout and the buttons are set up once, the timer starts
 * before showing, and each refresh redraws the rest. The task buttons just queue commands; a
 * refresh after them brings the new state into view.
 */
#include "economy/offers/promotions/windows/app_promo_offer_window.h"

#include "core/commands/game_action_processor.h"
#include "core/resources/resource_paths.h"
#include "core/startup/shortcuts.h"
#include "economy/offers/promotions/app_promo_offer_manager.h"
#include "economy/rewards/windows/reward_texts.h"
#include "guidance/dialogs/characters_helper.h"
#include "objects/model/item_meta.h"
#include "platform/users/game_user.h"
#include "tessel/data/format.h"

namespace wrenholt {

void AppPromoOfferWindowRewardIcon::onRefresh() {
    const ItemMeta& item = *data().meta;
    loadImage(ResourcePaths::getUrlById(item.id), {50, 50});
    getTextField("RewardQuantityText")->setText(rewardCountText(item, wholePieces(data().requiredQuantity)));
    setTooltip(imageHolder(), rewardHint(item), {Align::LowerLeft});
}

void AppPromoOfferWindow::initWindowResources() {
    getTextField("TitleLabel")->setWrapAndFitText(localized("app_promo_title"));
    getTextField("TaskDescriptionText")
        ->setText(localized("app_promo_desc_text") + localized("app_promo_desc2_text"));
    rewards_.attachPanel(getChild("RewardsListAnchor"));
    rewards_.attachArrows(getChild("LeftArrow"), getChild("RightArrow"));
    timer_.attach(getChild("TimerPanel"), "TimerCounterLabel");
    setTooltip(rowOf(rate)->getChild("TaskText"), AppPromoOfferManager::getRateTaskTooltip(),
               {Align::UpperRight});

    setupButton("CloseButton", &AppPromoOfferWindow::closeWindowHandler, {}, {.sound = Sounds::none});
    setupButton("OkButton", &AppPromoOfferWindow::complete, localized("btnGood"));
    // The handler keeps the view of the command's name, not a copy, so the text behind it must
    // outlive the window. The rows of the other tasks have no such button, as those are done
    // elsewhere.
    const auto sendsBy = [&](Task task, std::string_view command, std::string_view label) {
        ButtonHelper::setupButton(
            rowOf(task)->getChild("TaskButton"), this,
            [command] { GameActionProcessor::actionsQueue().enqueueAction(command); }, localized(label));
    };
    sendsBy(rate, Command::APP_RATE_TASK, "btnRate");
    sendsBy(community, Command::APP_PROMO_GROUP_TASK_COMPLETE, "app_promo_join_group_task");
}

void AppPromoOfferWindow::initBeforeShow() {
    // The manager is asked anew at each call, so the countdown follows its ticker and holds no
    // value from the moment of opening.
    timer_.start([] { return AppPromoOfferManager::instance().ticker().evalSecondsToFinish(); },
                 DateFormattedTimeType::MISS_MIN_AND_SEC_IF_MORE_DAY);
}

void AppPromoOfferWindow::onRefreshWindow() {
    const AppPromoOfferManager& offer = AppPromoOfferManager::instance();
    const CharactersHelper& characters = CharactersHelper::instance();
    character_.show(
        characters.getCharacterIconURL(ItemMeta::orNone(characters.taskSupplier()), IconType::Full),
        getChild("TaskCharacterAnchor"), {290, 628});
    rewards_.show(offer.rewardsData().getPositiveRewardsArray());
    // Just the label tells whether the reward is ready; the button does the same in both cases.
    ButtonHelper::setupButtonLabel(
        getChild("OkButton"),
        localized(offer.canCompletePromo() ? "app_promo_button_reward" : "btnContinue"));

    showTask(rate, localized("app_promo_rate_text"), offer.rateTaskCompleted());
    showTask(dailyBonus, localized("app_promo_daily_bonus_text"), offer.dailyBonusCompleted());
    showTask(level, tessel::formatText(localized("app_promo_level_task"), offer.requiredTaskLevel()),
             offer.levelTaskCompleted());
    showTask(community, localized("app_promo_group_task"), offer.joinCommunityTaskCompleted());
    showTask(friends, localized("app_promo_friends_task"), offer.friendsTaskCompleted());
    // A fixed 0 of 1 will do, since showTask() hides the goal counter once the task is done.
    showCounter(dailyBonus, 0, 1);
    showCounter(level, player().level, offer.requiredTaskLevel());
    showCounter(friends, offer.neighboursCount(), offer.needNeighboursCount());
    // With no neighbours required the task counts as done from the start, since any count is at
    // least 0, so its row is hidden.
    rowOf(friends)->setActive(offer.needNeighboursCount() > 0);

    // Each command refreshes the window, also one that is skipped.
    if (offer.isOfferActive() && offer.friendsTaskCompleted() && !offer.isFriendsTaskReported())
        GameActionProcessor::actionsQueue().enqueueAction(Command::APP_FRIENDS_INVITE_TASK);
}

void AppPromoOfferWindow::showTask(Task task, const std::string& text, bool isDone) const {
    const Ref<IJXObject> row = rowOf(task);
    row->getChild<TesselTextFieldJXObject>("TaskNum")->setText(std::to_string(task));
    row->getChild<TesselTextFieldJXObject>("TaskText")->setText(text);
    row->getChild("DoneIcon")->setActive(isDone);
    // Two of the tasks are done by a button in their row, the other three show a counter in its
    // place. Either one gives way to the icon once the task is done.
    row->getChild(task == rate || task == community ? "TaskButton" : "GoalCounterContainer")
        ->setActive(!isDone);
}

// The current number is not capped: level 12 where 10 is asked for is written as 12 / 10.
void AppPromoOfferWindow::showCounter(Task task, int current, int required) const {
    const Ref<IJXObject> row = rowOf(task);
    row->getChild<TesselTextFieldJXObject>("CurrentCountLabel")->setText(std::to_string(current));
    row->getChild<TesselTextFieldJXObject>("CountersSeparatorLabel")->setText("/");
    row->getChild<TesselTextFieldJXObject>("RequiredCountLabel")->setText(std::to_string(required));
}

void AppPromoOfferWindow::complete() {
    // The command goes to the manager first, then the window closes, whether or not all tasks are
    // done.
    AppPromoOfferManager::instance().completePromo();
    closeWindow();
}

}  // namespace wrenholt
