/*
 * Chooses the buttons of a shop card and gives each its label, picture and action. The card's
 * entry comes in through reset, which has to precede the other calls because they read entry_. The
 * methods for prices, videos and other ways all end in show, which places the button and records
 * it in shown_; the next reset hides just what is recorded there. Taps run through tap, and a
 * purchase that succeeds raises onBought.
 */
#include "economy/shop/windows/shop_buttons.h"

#include "core/localization/language_helper.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "economy/payments/payments_set_manager.h"
#include "minigames/board/mini_games_helper.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "platform/adverts/rv_monetization_manager.h"
#include "platform/login/api_manager.h"
#include "platform/wrappers/payments_api_wrapper.h"
#include "tessel/base/clock.h"
#include "ui/controls/button_helper.h"

namespace wrenholt {

using namespace tessel;

namespace {

// These are names of children of the card's layout and have to match it letter for letter.
constexpr std::string_view DIAMONDS = "BuyForPremiumwWithIconButton";
// Real money, with the picture of the store's currency or without one.
constexpr std::string_view MONEY_WITH_ICON = "BuyForMoneyButton";
constexpr std::string_view MONEY_IN_WORDS = "BuyForPremiumButton";
constexpr std::string_view COINS = "BuyForCoinButton";
constexpr std::string_view GOODS = "UnlockButton";
constexpr std::string_view GREEN = "GetFreeButton";
constexpr std::string_view VIDEO = "VideoButton";
constexpr std::string_view AD_VIEWS = "RVMonetizationButton";

constexpr Size CURRENCY_SIZE{100, 100};
constexpr Size VIDEO_ICON_SIZE{130, 114};

// Those act on the press. The others wait for the click, as a press may also begin to drag the row.
bool mayLeaveTheGame(std::string_view button) {
    return button == MONEY_WITH_ICON || button == MONEY_IN_WORDS || button == VIDEO || button == AD_VIEWS;
}

// The required amount may come as a negative cost: 2 and -5 give "2/5".
std::string progressText(int64_t current, int64_t required) {
    return fmt::format("{}/{}", current, std::abs(required));
}

// Without an advert at hand even an item meant for videos falls back to the plain command, and so
// to its ordinary price.
std::string_view unlockCommand(bool takesVideo) {
    return takesVideo && RewardedVideoManager::instance().adIsAvailable() ? Command::CREATE_BY_VIDEO
                                                                          : Command::CREATE;
}

// An item counts as one for videos by its creating type or because it can be got for adverts. The
// check uses the command chosen from that and tells the player what is missing; the purchase
// follows only if it passes.
void buyUnlock(const ItemMeta& unlock) {
    const bool isVideoItem = std::ranges::any_of(
        unlock.itemTypeCreating(), [](const Json& kind) { return kind.asText() == "video_shop_item"; });
    if (GameShopUtils::isEnoughToBuy(unlock, unlockCommand(isVideoItem || unlock.canGetForAds()),
                                     ShowMessage::yes))
        GameShopUtils::buyPseudoItem(unlock, 1, TryVideoCreate::yes);
}

}  // namespace

// The resting height is read here, before any button has been moved, and serves for all of them.
ShopButtons::ShopButtons(const Ref<IJXObject>& card)
    : card_(card),
      defaultY_(card->getChild(MONEY_IN_WORDS)->y()),
      diamonds_(card->getChild("BuyForPremiumWithIconButtonTextPanel"), 2),
      money_(card->getChild("BuyForMoneyButtonTextPanel"), 2),
      moneyInWords_(card->getChild("BuyForPremiumButtonTextPanel"), 3) {}

// The entry may be null; taps then do nothing. The cost in goods belongs to the old entry and goes
// with it.
void ShopButtons::reset(IShopItem* entry) {
    entry_ = entry;
    goodsCost_.reset();
    // shown_ is already empty when the loop runs, so the next button counts as the first again.
    for (const Ref<IJXObject>& button : std::exchange(shown_, {}))
        button->setActive(false);
}

Ref<IJXObject> ShopButtons::show(std::string_view name, std::string_view label, Action onTap) {
    const Ref<IJXObject> button = card_->getChild(name);
    ButtonHelper::setupButton(button, this, [this, onTap] { tap(onTap); }, {},
                              {.externalAction = mayLeaveTheGame(name)});
    ButtonHelper::setupButtonLabel(button, label);
    // This picture is set each time, as it changes with the season.
    if (name == VIDEO)
        ButtonHelper::setupButtonImage(button, SeasonsManager::instance().giveCorrectVideoIconPath(),
                                       VIDEO_ICON_SIZE, Vec2(0), "VideoIcon");
    button->setActive(true);
    // A button may still be where an earlier pair had put it, so it goes back to its resting
    // height first.
    button->setY(defaultY_);
    // Two different buttons share the place. With a height of 90 and a scale of 1 the shift is 40:
    // the first moves to 72 past the resting height and the new one to 8 before it, 80 apart. The
    // same button shown twice isn't moved.
    if (isAnyShown() && shown_.front()->name() != name) {
        const float shift = button->height() * card_->getChild(MONEY_IN_WORDS)->scaleY() / 2.25f;
        shown_.front()->setY(defaultY_ + shift * 1.8f);
        button->setY(defaultY_ - shift * 0.2f);
    }
    // Recorded after the comparison above, or the first button would be compared with itself.
    shown_.push_back(button);
    return button;
}

// ---- Prices ----

void ShopButtons::showPrice(const ItemMeta& item, const ResourceRequirements& requirements) {
    // The order decides: a reached limit leaves no button, then come videos, real money, a cost in
    // the game's currencies or goods, and last what is free.
    if (GameShopUtils::limitIsReached(item)) return;
    if (entry_->isForRewardedVideo()) return showVideoCost();
    if (entry_->paymentItem()) return showPayment();
    const RewardItem* cost = requirements.getFirstMoneyCost();
    if (!cost) return showFree();
    showCost(*cost);
    // The advert comes after the price and so becomes the second button of a pair.
    showAdButton();
}

void ShopButtons::showCost(const RewardItem& cost) {
    const std::string& currency = cost.meta->itemName;
    // A cost in this currency gets no button for its price; showPrice still goes on to the advert.
    if (currency == ResourceNames::WILD_ALMOND_FROM_MARTIN) return;
    // Costs are negative: -120 is shown as "120".
    const std::string amount = std::to_string(-wholePieces(cost.requiredQuantity));
    std::string_view name = COINS;
    // Coins are the default. Diamonds also fill a text panel of their own, and any other currency
    // is remembered in goodsCost_.
    if (currency == ResourceNames::PREMIUM_CURRENCY) {
        name = DIAMONDS;
        diamonds_.setTextSimple(amount);
    } else if (currency != ResourceNames::GAME_COINS) {
        name = GOODS;
        goodsCost_ = cost;
    }
    ButtonHelper::setupButtonImage(show(name, amount, buy()), ResourcePaths::getUrlById(cost.meta->id),
                                   CURRENCY_SIZE);
}

void ShopButtons::showFree() {
    const ItemMeta& item = entry_->meta();
    // An item without object states gets no button at all.
    if (item.objectStates.empty()) return;
    if (!item.needShowVideoButton()) {
        // The item's own text isn't shown here. It only decides the label: "btnFree" if the key or
        // its translation is empty, "btnHelp" otherwise.
        const std::string key = item.shopButtonText();
        return showGreen(key.empty() || localized(key).empty() ? "btnFree" : "btnHelp");
    }
    show(VIDEO, RewardedVideoManager::instance().buttonText(),
         [] { RewardedVideoManager::instance().viewAd("energy"); });
}

void ShopButtons::showPayment() {
    // IAP offers real money alone. RV prefers the advert and turns to money when there is none.
    // MIXED shows both, money first.
    switch (PaymentsSetManager::getMonetizationType()) {
        case MonetizationType::IAP:
            showRealMoney();
            break;
        case MonetizationType::RV:
            if (!showAdButton()) showRealMoney();
            break;
        case MonetizationType::MIXED:
            showRealMoney();
            showAdButton();
            break;
    }
}

void ShopButtons::showRealMoney() {
    const PaymentsApiWrapper* store = GameContext::apiManager->payments();
    // Without a store, or with a converted price that isn't above zero, there is no button for
    // real money.
    if (!store) return;
    const float price = store->getExchangedCurrency(entry_->paymentCost(), 1);
    if (price <= 0) return;
    // A store with a currency picture shows it beside the number; the others get the price in
    // words on another button.
    if (const std::string icon = store->currencyIconUrl(); !icon.empty()) {
        ButtonHelper::setupButtonImage(show(MONEY_WITH_ICON, {}, buy()), icon, CURRENCY_SIZE);
        return money_.setText(LanguageHelper::getSplittedCurrency(price));
    }
    show(MONEY_IN_WORDS, {}, buy());
    moneyInWords_.setText(LanguageHelper::priceInWords(price));
}

// ---- Videos ----

bool ShopButtons::showAdButton() {
    // Returns whether the entry has a way through adverts, on which showPayment relies to fall
    // back to money. Views counted by the monetization manager go before the ordinary video cost.
    if (!entry_->rvCostAvailable()) {
        if (entry_->canGetForAds()) showVideoCost();
        return entry_->canGetForAds();
    }
    const ItemMeta& offer = entry_->meta();
    // The action holds a reference to the meta and not a copy, so the meta has to live as long as
    // the button can be tapped.
    show(AD_VIEWS, RVMonetizationManager::instance().progressText(offer),
         [&offer] { RVMonetizationManager::instance().onRVMonetizationButtonClick(offer); });
    return true;
}

void ShopButtons::showVideoCost() {
    const ResourceRequirements videos =
        GameShopUtils::getResourceRequirements(entry_->meta(), Command::CREATE_BY_VIDEO);
    // Whoever shows the amount learns it here, as the gain for videos is worked out under a
    // command of its own.
    if (const std::vector<RewardItem> gains = videos.getPositiveRewardsArray(); !gains.empty())
        onGainKnown.raise(wholePieces(gains.front().requiredQuantity));
    // No error means that nothing is missing, so the plain label is enough. Otherwise the first
    // lack is shown as progress, such as "2/5".
    if (videos.errors.empty()) return showWatchVideo();
    const ResourceError& lack = videos.errors.front();
    show(VIDEO, progressText(lack.currentErrorQuantity, lack.requiredErrorQuantity), viewAd());
}

void ShopButtons::showWatchVideo() {
    show(VIDEO, RewardedVideoManager::instance().buttonText(), viewAd());
}

void ShopButtons::showSurvey() {
    // The trigger is worked out now and kept in the action, so a tap doesn't depend on the entry
    // for it.
    show(GREEN, localized("btnSurvey"), [trigger = adTrigger()] {
        RewardedVideoManager::instance().viewSurvey(trigger, RewardedVideoManager::WithReward::yes);
    });
}

void ShopButtons::showGetForVideo() {
    show("GreenButtonGetForVideo", localized("btnGet2"), buy(TryVideoCreate::yes));
}

// ---- Other ways ----

void ShopButtons::showUnlock(const ItemMeta& unlock) {
    const std::string_view command = unlockCommand(unlock.canGetForAds());
    const ResourceRequirements requirements = GameShopUtils::getResourceRequirements(unlock, command);
    const std::vector<RewardItem> costs = requirements.getNegativeRewardsArray();
    // Returning before the reset leaves the buttons that are already there.
    if (costs.empty()) return;
    // Clears the buttons but keeps the entry, which the actions set up below still need.
    reset(entry_.get());
    if (command == Command::CREATE) return showPrice(unlock, requirements);
    // With a cost of -5 and 2 in stock, the button reads "2/5" and a tap starts an advert. From 5
    // on it becomes the green one, which opens the lock through buyUnlock.
    const int64_t current = costs.front().currentQuantity();
    const int64_t required = -wholePieces(costs.front().requiredQuantity);
    if (current < required)
        show(VIDEO, progressText(current, required), viewAd(&unlock));
    else
        show(GREEN, localized("btnOpen"), [&unlock] { buyUnlock(unlock); });
}

void ShopButtons::showGreen(std::string_view labelKey) {
    show(GREEN, localized(labelKey), buy());
}

void ShopButtons::showMiniGame(const std::string& gameAndType) {
    // The name is copied into the action, as the caller's string may be gone by the time of the
    // tap.
    show(GREEN, localized("btnGet2"), [gameAndType] { MiniGamesHelper::open(gameAndType); });
}

void ShopButtons::showSearch() {
    show("SearchButton", localized("btnHelp"), buy());
}

// ---- Taps ----

void ShopButtons::tap(const Action& action) {
    // After a reset without an entry a late tap ends here; the actions themselves read entry_
    // unchecked.
    if (!entry_) return;
    // What it does refreshes the card, which gives its buttons other actions.
    Action{action}();
}

ShopButtons::Action ShopButtons::buy(TryVideoCreate tryVideoCreate) {
    // The entry is read at the tap, not when the button is set up. onBought is raised only if the
    // purchase reports success.
    return [this, tryVideoCreate] {
        if (entry_->buy(ProcessActionWindow::yes, tryVideoCreate)) onBought.raise();
    };
}

std::string ShopButtons::adTrigger(const ItemMeta* unlock) const {
    // The trigger name of the unlock, if there is one, or else of the entry. If that is empty, the
    // item's own name takes its place.
    const std::string trigger = (unlock ? *unlock : entry_->meta()).triggerName();
    if (!trigger.empty()) return trigger;
    return unlock ? unlock->itemName : entry_->name();
}

ShopButtons::Action ShopButtons::viewAd(const ItemMeta* unlock) const {
    const std::string trigger = adTrigger(unlock);
    // The kind of advert is that of the entry, even when the trigger comes from an unlock.
    if (entry_->meta().adsType() == RewardedVideoManager::INTERSTITIAL)
        return [trigger] {
            RewardedVideoManager::instance().viewInterstitialAd(trigger,
                                                                RewardedVideoManager::WithReward::yes);
        };
    return [trigger] { RewardedVideoManager::instance().viewAd(trigger); };
}

}  // namespace wrenholt
