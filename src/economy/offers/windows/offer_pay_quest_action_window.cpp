/*
 * Fills a window that sets an instant bonus beside the main reward of a quest, together with the
 * ways to pay. Fixed texts, buttons and the ad button's original place are prepared first; then
 * the offer's own description, illustration and rewards are filled in. Title, countdown, labels
 * and buttons are redone on every refresh, so that part starts from stored positions and resets
 * what an earlier pass left behind. The base class decides how the offer can be paid for, and the
 * code here only arranges the result.
 */
#include "economy/offers/windows/offer_pay_quest_action_window.h"

#include "core/localization/language_helper.h"
#include "core/startup/shortcuts.h"
#include "platform/analytics/ab_test_manager.h"
#include "platform/analytics/analytics.h"
#include "tessel/data/format.h"
#include "tessel/data/numbers.h"

namespace wrenholt {

void OfferPayQuestActionWindow::initWindowResources() {
    using Text = TesselTextFieldJXObject;
    getTextField("StraightawayText")->setText(localized("uiInstantly"));
    getTextField("PlusText")->setText("+");
    getChild("BonusRewardPanel")->getChild<Text>("TitleText")->setText(localized("admob_bonus_text"));
    getChild("MainRewardPanel")->getChild<Text>("TitleText")->setText(localized("uiForEvent"));
    // It is created here because it needs a child of the view, and it must exist before
    // setupBuyButton() or setupCost() dereferences it.
    premiumText_.emplace(getChild("TextButtonFieldContainer"), 4);
    timer_.attach(getChild("TimerBg"));
    // This is read before setupBuyButton() first moves an ad button, and it stays the fixed point
    // for all later shifts.
    defaultRVMonetizationButtonPositionX_ = getChild("RVMonetizationButton")->x();
    setupButton("CloseButton", &OfferPayQuestActionWindow::closeHandler);
    setupButton("PremiumButton", &OfferPayQuestActionWindow::onBuyButtonHandler);
}

// ---- What it gives ----

void OfferPayQuestActionWindow::initOffer() {
    const ItemMeta& item = offer().meta();
    getTextField("DescriptionLabel")
        ->setWrapAndFitText(item.descEventKey().empty() ? offer().descriptionText()
                                                        : localized(item.descEventKey()));
    illustration_.show(ResourcePaths::getTaskIllustrationUrl(item.illustrationPath()),
                       getChild("IllustrationAnchor"), BACK_ILLUSTRATION_SIZE);

    const std::vector<OfferIconData> rewards = offerRewardDataWithoutTicket();
    // The list always ends with the main reward, so front() is valid. If the ticket was the only
    // gain, front() is that main reward, whose isBonus is false, and the bonus panel gets an empty
    // RewardItem.
    const bool hasBonus = rewards.front().isBonus;
    showReward("BonusRewardPanel", hasBonus ? rewards.front().rewardItem : RewardItem(), bonusRewardImage_,
               BONUS_REWARD_ICON_SIZE, 30);
    showReward("MainRewardPanel", rewards.back().rewardItem, mainRewardImage_, MAIN_REWARD_ICON_SIZE, 42);
    for (const char* name : {"StraightawayText", "PlusText"})
        getChild(name)->setActive(hasBonus);
    Analytics::trackWindowOpen(fmt::format("{}:{}", windowName(), offer().name()), "open");
}

// Collects the gains other than the ticket, marked as bonuses, and then adds the main reward with
// a quantity of 1. With a ticket and two other gains the list has three entries, of which
// initOffer() uses the first and the last.
std::vector<OfferIconData> OfferPayQuestActionWindow::offerRewardDataWithoutTicket() const {
    std::vector<OfferIconData> rewards;
    for (const RewardItem& reward : offer().itemRequirements().getPositiveRewardsArray())
        if (reward.meta->itemType() != "pay_quest")
            rewards.push_back({.rewardItem = reward, .isBonus = true});
    const std::string mainReward = ABTestManager::instance().mainOfferReward(offer().meta());
    rewards.push_back({{.meta = itemNamed(mainReward), .requiredQuantity = 1}});
    return rewards;
}

void OfferPayQuestActionWindow::showReward(std::string_view panelName, const RewardItem& reward,
                                           ImageItem& image, const Size& size, int factorSize) {
    const Ref<IJXObject> panel = getChild(panelName);
    // A reward without meta hides the whole panel, which is how initOffer() says that there is no
    // bonus.
    panel->setActive(reward.meta != nullptr);
    if (!reward.meta) return;
    const Ref<IJXObject> anchor = panel->getChild("ImageAnchor");
    image.show(ResourcePaths::getItemBundleSpecificUrl(reward.meta->iconName), anchor, size);
    setItemTooltip(anchor, *reward.meta);
    panel->getChild<TesselTextFieldJXObject>("QuantityText")
        ->setText(
            fmt::format("<size={}>x</size>{}", factorSize, tessel::numberText(reward.requiredQuantity)));
    turn(panel->getChild("Effect"));
}

// ---- How long, and for how much ----

void OfferPayQuestActionWindow::refreshOffer() {
    // A last chance keeps the window open although the offer is no longer active.
    if (!offer().isActiveOfferStatus() && !isLastChance() && !offer().canViewInShopNow())
        return closeHandler();
    getTextField("TitleText")->setText(isLastChance() ? localized("lastChanceToBuy") : offer().textTitle());
    // The countdown holds a handle and tests it on each call, so an entry that has gone reads as 0
    // seconds left.
    timer_.start([entry = tessel::Handle(&offer())] { return entry ? entry->finishStatusOfferTime() : 0; },
                 DateFormattedTimeType::WITHOUT_SEC_IF_MORE_MIN);
    showLabels();
    setupBuyButton();
}

void OfferPayQuestActionWindow::showLabels() {
    // An empty value hides its panel. The text is set in either case, which does no harm on a
    // hidden field.
    const auto show = [&](const char* panel, const char* field, const std::string& value, std::string text) {
        getChild(panel)->setActive(!value.empty());
        getTextField(field)->setText(text);
    };
    const std::string worth = offer().saleOfferText(), sale = offer().saleSplash(), vip = offer().vipSplash();
    show("FullCurrencyPanel", "ValueText", worth, tessel::formatText(localized("uiItemMailCost"), worth));
    show("Discount", "DiscountText", sale,
         fmt::format("<size=36>{}</size>\n{}", localized("uiDiscountLableText"), sale));
    show("VIP", "VIPText", vip, "<size=23>+</size>" + vip);
}

void OfferPayQuestActionWindow::setupBuyButton() {
    const Ways ways = setupWaysToPay();
    const Ref<IJXObject> premium = getChild("PremiumButton");
    // With only an ad to pay by, neither condition holds and the button disappears.
    premium->setActive(ways.price || ways.isFree);
    if (ways.price) setupCost(*ways.price);
    if (ways.isFree) {
        // An earlier refresh may have put a currency picture here, which must not stay beside the
        // word for free.
        currencyIcon_.clear();
        premiumText_->setTextSimple(localized("btnFree"));
    }
    if (!ways.adButton) return;
    // The ad button moves left by half its own width plus about half of the premium button's. With
    // widths of 200 and 380, a "VideoButton" shifts by 100 + 200 = 300, the other one by 100 + 190
    // = 290. Without a price the shift is 0, which brings it back to its original place.
    const float premiumShare = ways.adButton->name() == "VideoButton" ? 1.9f : 2;
    const float shift = ways.price ? ways.adButton->width() / 2 + premium->width() / premiumShare : 0;
    ways.adButton->setX(defaultRVMonetizationButtonPositionX_ - shift);
}

void OfferPayQuestActionWindow::setupCost(const Price& price) {
    constexpr std::string_view label = "msgBuyForVerySimple";
    currencyIcon_.show(price.iconPath, getChild("CurrencyAnchor"), CURRENCY_ICON_SIZE);
    if (price.iconPath.empty())
        return premiumText_->setText(LanguageHelper::priceTextStringsList(price.quantity, label));
    // Beside a picture the price is split, so that whole and fraction go into separate parts of
    // the field.
    const auto [whole, fraction] = LanguageHelper::getSplittedCurrency(price.quantity);
    premiumText_->setText({localized(label) + " ", whole, fraction, " "});
}

}  // namespace wrenholt
