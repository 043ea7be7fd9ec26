/*
 * Shows a trader's order with its goods, rewards, loyalty and remaining time, and passes the
 * player's choices on to ShipmentManager. Only the order's id is kept; order() looks it up at each
 * use, and the handlers that need the order do nothing once it has gone, while a refresh closes
 * the window. Drawing runs at two paces: onRefreshWindow redraws the whole, and the countdown
 * calls showTimeLeft for the parts that change with time. The trader's portrait and words are
 * redrawn just when the trader is another one.
 */
#include "quests/shipment/windows/shipment_order_window.h"

#include "core/data/number_helper.h"
#include "core/localization/language_helper.h"
#include "core/startup/shortcuts.h"
#include "display/tweens/jx_tween.h"
#include "guidance/dialogs/characters_helper.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "quests/shipment/shipment_manager.h"
#include "quests/tasks/task_manager.h"
#include "social/ratings/rate_manager.h"
#include "tessel/data/format.h"
#include "ui/popups/wish_help_post_gift_control.h"
#include "ui/windows/message_box_util.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {
namespace {

// By the traders' "customerGroup".
constexpr std::pair<std::string_view, std::string_view> LOYALTY_LEVEL_COLOR[] = {
    {"japanese", "#F43823"}, {"french", "#0065B3"}, {"fisherman", "#239FAA"}};

constexpr std::string_view RATING = "shipment_points";  // the server begins it with the first contests

}  // namespace

// Turns points into a bar that ends at the next level. With 120 points and the next level at 200
// it is init(120, 200). A negative threshold means that there is no next level, and the points are
// shown without an end.
void showLoyaltyPoints(ProgressBarBase& bar, int points) {
    using Loyalty = ShipmentLoyaltyManager;
    const int next = Loyalty::getLoyaltyNextLevelPoints(Loyalty::getLoyaltyLevel(points));
    next < 0 ? bar.init(points) : bar.init(points, next);
}

// ---- Goods ----

void ShipmentOrderItemIcon::initResourcesIcon() {
    setImageHolder(getChild("ImageAnchor"));
    setMouseOverObject(imageHolder());
    // All four buttons share one handler, so a click has the same effect on each.
    for (const char* name : {"ButtonHelp", "ButtonWish", "ButtonGift", "ButtonSocial"})
        setupButton(name, &ShipmentOrderItemIcon::onMouseClick, {}, {.sound = Sounds::none});
    getChild("HelpItem")->setActive(false);
    getChild("HelpCompleteItem")->setActive(false);
}

void ShipmentOrderItemIcon::onRefresh() {
    const ShipmentOrderPartItem& part = data();
    loadImage(part.iconBundleUrl());
    setItemTooltip(imageHolder(), *part.itemMeta);
    getChild("ButtonHelp")->setActive(!part.isEnoughAtBarn());
    getChild("ButtonWish")->setActive(WishHelpPostGiftControl::getStatusWishButtonVisibility(part.itemMeta));
    getTextField("TextItem")->setText(part.description());
    getTextField("TextRequiredQuantity")
        ->setText("/" + NumberHelper::formatToShortForm(part.requiredQuantity));
    const auto held = getTextField("TextQurrentQuantity");
    // With 25 in the barn and 40 required this reads "25" in red before "/40"; from 40 on it turns
    // green.
    held->setText(NumberHelper::formatToShortForm(part.barnCount()));
    held->setColor(part.isEnoughAtBarn() ? GREEN_TEXT_COLOR : RED_TEXT_COLOR);
}

void ShipmentOrderItemIcon::onMouseClick() {
    // The refresh hides "ButtonHelp" once the barn has enough, but the other buttons do not follow
    // that rule, so the click has to check for itself.
    if (data().isEnoughAtBarn()) return;
    WishHelpPostGiftControl::Create(*data().itemMeta, data().iconBundleUrl(), imageGlobalPos(),
                                    {.gift = false});
}

// ---- The window ----

void ShipmentOrderWindow::initWindowResources() {
    using Window = ShipmentOrderWindow;
    setupButton("ButtonClose", &Window::closeWindowHandler);
    setupButton("ButtonCompleteOrder", &Window::complete, localized("btnCompleteShipmentOrder"),
                {.slowTaps = true});
    setupButton("ButtonDeclineOrder", &Window::decline);
    setupButton("ButtonFreeProlong", &Window::askToProlong, localized("btnAddTime"));
    setupButton("VideoButton", &Window::watchVideo);
    setupButton("SpeedUpForVideoButton", &Window::prolongForVideo);
    setupButton("LoyaltyProgressBar", &Window::openLoyalty);
    setupButton("ButtonLoyaltyHelp", &Window::openLoyalty, "?");
    setupButton("ButtonHelp", &Window::showHelp);
    setupButton("ButtonRates", &Window::openRates);
    videoImage_.show(SeasonsManager::instance().giveCorrectVideoIconPath(),
                     getChild("VideoButton")->getChild("ImageAnchor"),
                     {VIDEO_ICON_IMAGE_WIDTH, VIDEO_ICON_IMAGE_HEIGHT});
    ButtonHelper::setupButtonImage(getChild("SpeedUpForVideoButton"),
                                   ResourcePaths::getUrlById(ShipmentManager::prolongationForVideoItemId()));

    getTextField("TextTitle")->setText(localized("ShipmentOrderWindowTitle"));
    getTextField("WillLeavePierText")->setText(localized("ShipLeavesIn"));
    getTextField("RewardsDescriptionText")->setText(localized("ShipmentOrderRewardDesc"));
    getTextField("LoyaltyDesc")->setText(localized("ShipmentOrderLoyaltyDesc"));

    wndPanel_.attachPanel(getChild("ItemsAnchor"));
    rewardsPanel_.attachPanel(getChild("RewardsAnchor"));
    rewardsPanel_.attachArrows(getChild("ScrollRewardsLeft"), getChild("ScrollRewardsRight"));
    loyaltyProgressBar_.emplace(getChild("LoyaltyProgressBar"), ProgressBarBase::Numbers::shortForm);
    countdown_.attach(getChild("TimerMovie"), "TextTime");
    // Given as a function and not as a text, so that the words follow the order's state: they
    // change when the reward for urgency is lost. Without an order the text is empty.
    const auto explainTime = [this] {
        if (!order()) return std::string();
        return localized(order()->canGetUrgencyReward() ? "ShipmentUrgencyTimeTooltip"
                                                        : "ShipmentTimeTooltip");
    };
    setTooltip(getChild("TimerMovie"), explainTime, {Align::UpperLeft, 0, true});
    for (const char* name : {"ButtonProlongation", "SpeedUpForVideoButton", "VideoButton"})
        setTooltip(getChild(name), localized("btnAddTime"), {Align::UpperLeft});
    // Fades the portrait in when its image has arrived. A fade still running from an earlier image
    // is stopped first, or two of them would set the alpha at once.
    customerImage_.onLoad.add(this, [this] {
        const Ref<IJXObject> portrait = getChild("CustomerAnchor");
        JXTween::killAllOf(portrait);
        portrait->setAlpha(0);
        JXTween::to(portrait, 1.5f).alpha(0, 1);
    });
}

void ShipmentOrderWindow::initBeforeShow() {
    orderID_ = parameters().get("order", -1);
    // Forgotten at each opening, so the first refresh shows the trader even if he is the same as
    // last time.
    shownTrader_ = nullptr;
    rewardsPanel_.resetPage();
}

const ShipmentOrderItem* ShipmentOrderWindow::order() const {
    return ShipmentManager::instance().getOrder(orderID_);
}

void ShipmentOrderWindow::onRefreshWindow() {
    const ShipmentOrderItem* shown = order();
    if (!shown) return closeWindow();
    // Stores the new trader and compares the old one in a single step. While he stays the same,
    // refreshes leave his portrait alone, and it doesn't fade in again each time.
    if (std::exchange(shownTrader_, shown->meta) != shown->meta) showTrader(*shown);
    // Hidden as long as there is no such rating. openRates passes on what it finds without a
    // check, so it counts on this.
    getChild("ButtonRates")->setActive(RateManager::instance().findRate(RATING));
    wndPanel_.show(shown->orderItemsData());
    const ShipmentRewardData::Lines rewards = shown->rewardsData();
    rewardsPanel_.show({rewards.begin(), rewards.end()});
    showLoyalty(*shown);
    countdown_.start([this] { return showTimeLeft(); }, DateFormattedTimeType::WITHOUT_SEC_IF_MORE_MIN);
}

void ShipmentOrderWindow::onWindowAddToScene() {
    TaskManager::instance().generateFakeEventAction("open_window", windowName());
}

// The trader's itemName is part of both keys: one named "abc" needs the texts
// "salutation_abc_title" and "salutation_abc_desc".
void ShipmentOrderWindow::showTrader(const ShipmentOrderItem& order) {
    const auto words = [&](std::string_view ending) {
        return LanguageHelper::replaceSelector(
            localized(fmt::format("salutation_{}{}", order.meta->itemName, ending)), "sex", 0);
    };
    getTextField("SalutationWordText")->setText(words("_title"));
    getTextField("DescriptionText")->setText(words("_desc"));
    customerImage_.show(CharactersHelper::instance().getCharacterIconURL(*order.meta, IconType::Full),
                        getChild("CustomerAnchor"));
}

void ShipmentOrderWindow::showLoyalty(const ShipmentOrderItem& order) {
    const ShipmentLoyaltyManager& loyalty = ShipmentLoyaltyManager::instance();
    const int level = loyalty.levelOf(order.factionName());
    const auto levelText = getTextField("TextLoyaltyLevel");
    levelText->setText(std::to_string(level));
    // A group that isn't in the table leaves the colour as it is, so a new group of traders needs
    // a line there.
    for (const auto& [group, color] : LOYALTY_LEVEL_COLOR)
        if (group == order.meta->customerGroup()) levelText->setColor(color);
    showLoyaltyPoints(*loyaltyProgressBar_, loyalty.getLoyaltyPoints(order.factionName()));
    loyaltyProgressBar_->tryUpdateImage(order.loyaltyPointsMeta());
    // Set at each refresh, because the level is written into the text.
    setTooltip(
        getChild("LoyaltyProgressBar"),
        tessel::formatText(localized("ShipmentLoyaltyLevelHelpTooltip"), level, loyalty.getMaxLoyaltyLevel()),
        {Align::UpperLeft});
}

// With all else that changes as the time passes. Answers with the seconds that are left.
int64_t ShipmentOrderWindow::showTimeLeft() {
    // Asked for at each call, since the order may disappear between two refreshes of the window.
    // The countdown then gets 0.
    const ShipmentOrderItem* shown = order();
    if (!shown) return 0;
    const bool isUrgent = shown->canGetUrgencyReward();
    getChild("WillLeavePierText")->setActive(shown->leaveStatusTime() > 0);
    getChild("TimerIcon")->setActive(!isUrgent);
    // The colour and the icon change together: while the reward for urgency can still be had, the
    // time has its own colour and "TimerIcon" is hidden.
    getTextField("TextTime")
        ->setColor(isUrgent ? CAN_GIVE_URGENCY_REWARD_COLOR : CAN_NOT_GIVE_URGENCY_REWARD_COLOR);
    showProlongation(*shown);
    return shown->leaveStatusTime();
}

// Outside the last hour all four buttons are hidden. Within it a free prolongation shows its
// button alone. Otherwise the paid one appears, and if videos are enabled one of two more beside
// it: "SpeedUpForVideoButton" when the player already has the item for it, "VideoButton" when he
// has yet to watch.
void ShipmentOrderWindow::showProlongation(const ShipmentOrderItem& order) {
    const bool isFree = ShipmentManager::instance().freeProlongAvailable();
    const bool isForSale = order.isInLastHour() && !isFree;
    const bool offersVideo = isForSale && ShipmentManager::isVideoEnable();
    getChild("ButtonFreeProlong")->setActive(order.isInLastHour() && isFree);
    getChild("ButtonProlongation")->setActive(isForSale);
    getChild("SpeedUpForVideoButton")->setActive(offersVideo && ShipmentManager::hasProlongationForVideo());
    getChild("VideoButton")->setActive(offersVideo && !ShipmentManager::hasProlongationForVideo());
    // Set up anew at each call, so the price on the button is the current one. It leads to the
    // same question as the free button.
    ButtonHelper::setupPremiumButton(getChild("ButtonProlongation"), this, &ShipmentOrderWindow::askToProlong,
                                     static_cast<float>(order.prolongationCost()));
}

// ---- Its buttons ----

void ShipmentOrderWindow::complete() {
    // The check tells the player itself what is missing, so nothing is said here. The visual
    // parameters are taken from the rewards panel while the order is still shown in it.
    if (order() && ShipmentManager::canCompleteOrder(*order(), ShowMessage::yes))
        ShipmentManager::instance().completeOrder(*order(), rewardsPanel_.completeVisualParams());
}

void ShipmentOrderWindow::decline() {
    if (!ShipmentManager::isTradersTutorCompleted())
        return MessageBoxUtil::showMessage(localized("declineTutorRestricted"));
    // The decline window gets the id and not the order, and looks it up for itself.
    WindowProvider::showWindow(Windows::ShipmentDeclineOrderWindow, {{"order", orderID_}});
}

void ShipmentOrderWindow::askToProlong() {
    const ShipmentOrderItem* shown = order();
    // Checked again at the click, as the order may have been prolonged or have gone since the
    // button was drawn.
    if (!shown || !shown->isInLastHour()) return;
    const std::string time = Date::getFormattedTimeTickString(shown->prolongationTime(),
                                                              DateFormattedTimeType::WITHOUT_SEC_IF_MORE_MIN);
    const std::string price = LanguageHelper::getObjectsPluralFormWithQuantity(
        ItemMeta::orNone(itemNamed(ResourceNames::PREMIUM_CURRENCY)), shown->prolongationCost());
    const bool isFree = ShipmentManager::instance().freeProlongAvailable();
    // Free or paid, the question comes first, and both texts are given the time and the price. The
    // answer may come after this window is gone; whileAlive ties the callback to the window's
    // life.
    MessageBoxUtil::askAreYouSure(
        tessel::formatText(
            localized(isFree ? "shipmentFreeProlongationAskMes" : "shipmentProlongationAskMes"), time, price),
        whileAlive(this, [this] { prolong(ShipmentManager::SPEED_UP_BUTTON); }));
}

void ShipmentOrderWindow::prolong(std::string_view source) {
    // The order is looked up again, as it may have gone while the question was open. The manager
    // learns only which button was used, not whether the player was told it is free.
    if (order()) ShipmentManager::instance().prolongateOrder(*order(), source);
}

// Spends the item earned by a video, and so asks no question first, unlike askToProlong.
void ShipmentOrderWindow::prolongForVideo() {
    prolong(ShipmentManager::SPEED_UP_FOR_VIDEO_BUTTON);
}

// Prolongs nothing by itself. Once hasProlongationForVideo() holds, showProlongation puts
// "SpeedUpForVideoButton" in this button's place, and that one does the prolonging.
void ShipmentOrderWindow::watchVideo() {
    RewardedVideoManager::instance().viewAd("time_essence");
}

void ShipmentOrderWindow::openLoyalty() {
    // The faction's name is what the loyalty window searches its list for, to open at the right
    // page.
    if (order())
        WindowProvider::showWindow(Windows::ShipmentLoyaltyWindow, {{"faction", order()->factionName()}});
}

void ShipmentOrderWindow::openRates() {
    RateManager::openRateWindow(RateManager::instance().findRate(RATING));
}

void ShipmentOrderWindow::showHelp() {
    WindowProvider::showVuzuvuDialogWindow(localized("shipmentWindowHelpDesc"));
}

}  // namespace wrenholt
