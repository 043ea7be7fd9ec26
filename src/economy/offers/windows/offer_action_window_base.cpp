/*
 * Shows one offer with its picture, its rewards, the time left and the ways to pay.
 * initWindowResources() comes first, since it creates the price display and attaches the timer and
 * the rewards' panel. initOffer() then fills in what the offer gives, and refreshOffer() redraws
 * what can change: it closes the window if the offer has run out, and otherwise sets the time and
 * the buttons. An offer that can be had for a survey gets its buttons rearranged at the end.
 */
#include "economy/offers/windows/offer_action_window_base.h"

#include "core/data/number_helper.h"
#include "core/localization/language_helper.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "platform/analytics/analytics.h"
#include "platform/login/api_manager.h"
#include "platform/wrappers/payments_api_wrapper.h"
#include "tessel/data/numbers.h"
#include "ui/windows/ui_context.h"

namespace wrenholt {

void OfferActionWindowBase::initWindowResources() {
    for (const auto& [field, key] : {std::pair{"DescriptionTitleText", "uiSpecialOfferWindowTitle2"},
                                     {"OldRewardText", "uiDiamondsText"},
                                     {"NewRewardText", "uiMountOfDiamondsText"}})
        getTextField(field)->setText(localized(key));
    getTextField("GetFreeDiscountText")->setText("-100%");
    getChild("BuyFewPanel")->setActive(false);

    price_.emplace(getChild("BuyButton"));
    timer_.attach(getChild("TimerContainer"));
    offerRewardsPanel_.attachPanel(getChild("OfferRewardsListAnchor"));
    offerRewardsPanel_.attachArrows(getChild("OfferRewardsListLeftArrow"),
                                    getChild("OfferRewardsListRightArrow"));

    using Window = OfferActionWindowBase;
    setupButton("CloseButton", &Window::closeHandler);
    // The button's place in the layout is noted once, before anything is arranged, and handed to
    // placeButtons() at each refresh as the same starting point.
    defaultButtonPositionX_ = setupButton("BuyButton", &Window::onBuyButtonHandler)->x();
    setupButton("GetFreeButton", &Window::onBuyButtonHandler, localized("btnFree"));
    setupButton("GetButton", &Window::onBuyButtonHandler, localized("btnGet2"));
    setupButton("SurveyButton", &Window::onBuyItemForSurveryHandler);
}

// ---- What it gives ----

void OfferActionWindowBase::initOffer() {
    Analytics::trackWindowOpen(fmt::format("{}:{}", windowName(), offer().id()), "open");
    getTextField("DescriptionText")->setWrapAndFitText(offer().descriptionText());
    turn(getChild("OfferItemBackgroundImage"));
    // Must come before setupWindowType(): this turns the list of rewards on, and a custom item
    // with a profit turns it off again.
    showRewards();
    setupWindowType(parameters().get("windowType", OfferWindowType::Products));
}

void OfferActionWindowBase::showRewards() {
    std::vector<OfferIconData> rows;
    for (const RewardItem& reward : offer().itemRequirements().getPositiveRewardsArray())
        rows.push_back({reward});
    const Ref<IJXObject> anchor = getChild("OfferRewardsListAnchor");
    // The list is as wide as its rewards, up to the limit of columns: one reward makes it one cell
    // wide plus the borders. The count is taken here because the rows are moved away below.
    const float columns = std::min<float>(rows.size(), REWARDS_LIST_ITEMS_COLUMNS);
    anchor->setWidth(REWARDS_LIST_ITEM_CELL_SIZE.x * columns + REWARD_PANEL_BORDERS);
    anchor->setActive(true);
    offerRewardsPanel_.show(std::move(rows));
    // The panel is used again for the next offer, which should begin at its first page.
    offerRewardsPanel_.resetPage();
}

// Each background belongs to one type, so at most one of them is on. A custom item takes its
// picture from its own meta data instead of from the offer, and has a panel for its profit.
void OfferActionWindowBase::setupWindowType(OfferWindowType type) {
    using enum OfferWindowType;
    getChild("OfferDescriptionRedBackgroundImage")->setActive(type == Decor);
    getChild("OfferDescriptionGreenBackgroundImage")->setActive(type == Products);
    getChild("OfferDescriptionBlueBackgroundImage")->setActive(type == CustomItem);
    getChild("CustomItemsPanel")->setActive(type == CustomItem);
    offerItemIcon_.show(type == CustomItem
                            ? ResourcePaths::getItemBundleSpecificUrl(offer().meta().topOfferIcon())
                            : offer().iconBundleUrl(),
                        getChild("OfferItemImageAnchor"), OFFER_ITEM_SIZE);
    if (type == CustomItem) setupCustomItem();
}

void OfferActionWindowBase::setupCustomItem() {
    const ItemMeta& item = offer().meta();
    // A profit of zero or less hides the panel with its icon; the text is set all the same.
    const auto showProfit = [&](const char* name, const char* text, int profit, RotateDirection direction) {
        getChild(name)->setActive(profit > 0);
        getTextField(text)->setText(std::to_string(profit));
        turn(getChild(name)->getChild("RewardBackgroundImage"), direction);
    };
    showProfit("OldRewardIconPanel", "OldItemQuantityText", item.dailyProfit(), RotateDirection::NEGATIVE);
    showProfit("NewRewardIconPanel", "NewItemQuantityText", item.totalProfit(), RotateDirection::POSITIVE);
    getTextField("DaysText")->setText(item.timeHelpKey().empty() ? "" : localized(item.timeHelpKey()));
    getChild("DaysTextBackgroundImage")->setActive(item.totalProfit() > 0);
    // The total profit and the list of rewards take turns: a total of 300 shows the days'
    // background and hides the list, a total of 0 does the reverse.
    getChild("OfferRewardsListAnchor")->setActive(item.totalProfit() <= 0);
}

// ---- How long ----

void OfferActionWindowBase::refreshOffer() {
    // An entry that is no offer can't run out in this way, and the last chance keeps an offer open
    // after its status has ended. The second condition below closes the window for either kind.
    const bool isOver = offer().isOffer() && !offer().isActiveOfferStatus() && !isLastChance();
    if (isOver || !offer().isEnoughByPseudoCount()) return closeHandler();
    getTextField("WindowTitleText")
        ->setWrapAndFitText(isLastChance() ? localized("lastChanceToBuy") : offer().description());
    showTimeLeft();
    setupBuyButton();
    // After setupBuyButton(), because it turns off buttons that may have just been placed.
    if (offer().meta().canGetForSurvey()) updateSurveyButtons();
}

// The offer's deadline refreshes the window.
void OfferActionWindowBase::showTimeLeft() {
    constexpr auto form = DateFormattedTimeType::WITHOUT_SEC_IF_MORE_MIN;
    const bool isLast = offer().isOffer() && isLastChance();
    // The countdown calls this long after the method has returned, when the window may show
    // another offer or the entry may be gone. It therefore holds a handle, not a reference, and
    // gives 0 if that is empty or the entry is no offer.
    const auto secondsLeft = [entry = tessel::Handle(&offer())] {
        return entry && entry->isOffer() ? entry->finishStatusOfferTime() : 0;
    };
    timer_.start(secondsLeft, form);
    getChild("LastChanceTimerContainer")->setActive(isLast);
    getTextField("LastChanceTimerText")->setText(Date::getFormattedTimeTickString(0, form));
    const auto description = getTextField("TimerDescriptionText");
    // Without time left the line is hidden, except at the last chance, where it carries that text
    // instead.
    description->setActive(isLast || secondsLeft() > 0);
    description->setText(localized(isLast ? "lastChanceToBuy" : "uiActionTextNameLimited"));
}

// ---- For how much ----

void OfferActionWindowBase::setupBuyButton() {
    const Ways ways = setupWaysToPay();
    // Both are turned off at each refresh; updateSurveyButtons() turns one of them on again where
    // it applies.
    getChild("GetButton")->setActive(false);
    getChild("SurveyButton")->setActive(false);
    placeButtons(ways, defaultButtonPositionX_);
    if (ways.adButton) showLabels(ways.adButton, "VipPanel", "DiscountPanel");
    // Without a price, as when the offer is had in another way, the price display and its labels
    // are left untouched.
    if (!ways.price) return;
    price_->show(offer(), ways.price->quantity, ways.price->iconPath);
    showLabels(getChild("BuyButton"), "VipContainer", "DiscountBackgroundImage");
}

void OfferActionWindowBase::showLabels(const Ref<IJXObject>& button, std::string_view vipPanel,
                                       std::string_view discountPanel) {
    // An empty text hides its panel, so an offer without points or discount shows no bare badge.
    const auto show = [&](std::string_view panel, std::string_view field, const std::string& text) {
        button->getChild(panel)->setActive(!text.empty());
        button->getChild<TesselTextFieldJXObject>(field)->setText(text);
    };
    // The splash is a text; if it can't be read as a number, no points are shown.
    const auto points = tessel::readNumber<int64_t>(offer().vipSplash());
    show(vipPanel, "VipPointsText", points ? "+" + NumberHelper::formatToShortForm(*points) : "");
    show(discountPanel, "DiscountText", offer().saleSplash());
}

// A survey is the only way to such an offer.
void OfferActionWindowBase::updateSurveyButtons() {
    for (const char* button : {"VideoButton", "BuyButton", "GetFreeButton", "RVMonetizationButton"})
        getChild(button)->setActive(false);
    // Once the offer can be taken, the button to get it is enough, and the one for surveys stays
    // off as setupBuyButton() left it.
    if (offer().canBuy()) return getChild("GetButton")->setActive(true);
    const Ref<IJXObject> survey = getChild("SurveyButton");
    survey->setActive(RewardedVideoManager::instance().adIsAvailable());
    // The label shows how far the player has come: with 3 of 5 it reads "3/5". If nothing is
    // lacking, the label stays as it was.
    if (const auto lack = offer().getBuyInfo().resError)
        ButtonHelper::setupButtonLabel(
            survey, fmt::format("{}/{}", lack->currentErrorQuantity, lack->requiredErrorQuantity));
}

void OfferActionWindowBase::onBuyItemForSurveryHandler() {
    RewardedVideoManager& adverts = RewardedVideoManager::instance();
    // The button can be on while no survey is ready, as it depends on the adverts in general, so
    // this is asked again at the click and the player gets a notice.
    if (!adverts.isAnySurveyAvailable())
        return UIContext::instance().showNotification(localized("uiVideoLoading"));
    adverts.viewSurvey(trigger(), RewardedVideoManager::WithReward::yes, refresher());
}

}  // namespace wrenholt
