/*
 * Fills one shop card and decides which button, counter, lock or label it carries. Each refresh
 * first switches off the parts that the last one showed, then adds picture, banner and storage
 * count. After that an entry with a required quantity is shown as something the player lacks, and
 * any other as something for sale. A card for sale goes through stock, limits and obstacles before
 * it gets its button. Parts switched on through show() are noted in shown_, which is how the next
 * reset finds them.
 */
#include "economy/shop/windows/game_shop_icon.h"

#include "core/data/number_helper.h"
#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "display/tweens/wrenholt_animation_factory.h"
#include "display/world/world_objects_manager.h"
#include "economy/payments/payments_set_manager.h"
#include "economy/shop/game_shop_departments.h"
#include "economy/storage/storage_manager.h"
#include "guidance/cheats/cheat_manager.h"
#include "guidance/tutorial/tutor_manager.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "quests/help/task_helper.h"
#include "tessel/data/format.h"
#include "tessel/font/markup.h"
#include "ui/popups/wish_help_post_gift_control.h"
#include "ui/windows/ui_window.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

using namespace tessel;

namespace {

constexpr std::string_view COUNT = "ProductCountText";
constexpr std::string_view COUNT_LIMITED = "ProductCountLimitedText";
constexpr std::string_view IN_STORAGE = "ProductInStorageContainer";
constexpr std::string_view LOCK_PAPER = "NeedLevelOrVipContainer";
constexpr std::string_view EXPLANATION = "AvailableInAntiqueShopContainer";

constexpr Size SHOP_ICON_IMAGE_SIZE{200, 200};
constexpr Size SHOP_ICON_FULL_IMAGE_SIZE{270, 410};
constexpr HintSettings CARD_HINT{Align::LowerLeft, 1};

// Null means that there is no such reward and counts as 0.
int64_t amountIn(const RewardItem* reward) {
    return reward ? static_cast<int64_t>(reward->requiredQuantity) : 0;
}

// Built-in Russian words stand in when the localized text is empty.
std::string skillNeededText() {
    const std::string& text = localized("uiShopNeedSkill");
    return text.empty() ? "Нужен навык" : text;
}

}  // namespace

void GameShopIcon::initResourcesIcon() {
    setImageHolder(getChild("ProductImageAnchor"));
    // Uses the holder set just above, so these two lines can't change places.
    setMouseOverObject(imageHolder());
    imageItem().onError.add(this, [this] { show("NoPicture"); });
    imageItem().onLoad.add(this, [this] { getChild("NoPicture")->setActive(false); });
    timer_.attach(getChild("TimerContainer"));
    // The places given by the layout. Later shifts are counted from them and not from the current
    // place, so they don't add up from one refresh to the next.
    lockPaperY_ = getChild(LOCK_PAPER)->y();
    countY_ = getChild(COUNT)->y();
    // At first all the parts count as shown, so the first reset also hides what the layout left
    // visible.
    shown_ = getChild("Parts")->children();

    setupButton("HelpButton", &GameShopIcon::showHelp);

    buttons_.emplace(loadedView());
    buttons_->onBought.add(this, &GameShopIcon::onBought);
    buttons_->onGainKnown.add(this, [this](int64_t gain) { showText(COUNT, std::to_string(gain)); });

    if (!GameContext::text->isJapaneseLanguage()) return;
    for (const Ref<IJXObject>& part : {getChild(EXPLANATION), getChild("AvailableInAntiqueShopText")})
        part->setHeight(part->height() + 20);
}

// entry() needs data, so both checks come first; an empty card has no id.
std::optional<int> GameShopIcon::itemID() const {
    if (!hasData() || !data()) return {};
    return entry().id();
}

void GameShopIcon::onRefresh() {
    // Comes before the check for data, so that a card that has lost its entry is cleared as well.
    reset();
    if (!data()) return removeImage();
    showText("ProductNameText", escapeMarkup(entry().description()));
    showPicture();
    showBanner();
    // Has to run before showForSale, which looks at whether the storage count is on.
    showProductInStorage();
    // Asks for the terms of at least one piece, even when buyQuantity is 0.
    const BuyInfo info = entry().getBuyInfo(std::max<int64_t>(entry().buyQuantity(), 1));
    entry().requiredQuantity < 1 ? showForSale(info) : showAsMissing(info);
    // This and the next check ask the buttons what they show, so they have to follow the choice of
    // buttons.
    if (buttons_->goodsCost()) showGoodsInStock(*buttons_->goodsCost());
    if (buttons_->areTwoShown()) getChild(COUNT)->setY(countY_ + 40);
}

// ---- The parts ----

void GameShopIcon::reset() {
    // The list is emptied as its parts are switched off, so the new refresh starts it afresh.
    for (const Ref<IJXObject>& part : std::exchange(shown_, {}))
        part->setActive(false);
    buttons_->reset(data().get());
    timer_.stop();
    getChild(COUNT)->setY(countY_);
    // showObstacle may have greyed the picture for the last entry; without this the next one would
    // stay grey.
    imageItem().view()->deleteGreyFilter();
}

// A part may be noted twice in one refresh; reset then just switches it off twice.
Ref<IJXObject> GameShopIcon::show(std::string_view part) {
    const Ref<IJXObject> view = shown_.emplace_back(getChild(part));
    view->setActive(true);
    return view;
}

void GameShopIcon::show(std::string_view part, std::string_view textField, std::string_view text) {
    show(part);
    getTextField(textField)->setText(text);
}

void GameShopIcon::hideCounts() {
    getChild(COUNT)->setActive(false);
    getChild(COUNT_LIMITED)->setActive(false);
}

// ---- What it is ----

void GameShopIcon::showPicture() {
    // An entry with a full picture uses that one, in a taller frame; the others get the square
    // icon.
    if (entry().meta().iconNameFull().empty())
        loadImage(entry().iconBundleUrl(), SHOP_ICON_IMAGE_SIZE);
    else
        loadImage(entry().iconFullBundleUrl(), SHOP_ICON_FULL_IMAGE_SIZE);
    // An empty address gives nothing to load, so the placeholder is shown here and not left to
    // onError.
    if (imageItem().url().empty()) show("NoPicture");
}

void GameShopIcon::showBanner() {
    const std::string banner = entry().shopBanner();
    if (banner == SHOP_BANNER_TOP) show("TopIcon", "TopText", localized("uiShopBannerTop"));
    if (banner == SHOP_BANNER_BEST) show("BestIcon", "BestText", localized("uiShopBannerBest"));
    if (banner == SHOP_BANNER_ONCE) show("OnceIcon", "OnceText", localized("uiShopBannerOnce"));
}

// For crops and trees with a known product. The container it shows has a second effect:
// showForSale then skips the limits.
void GameShopIcon::showProductInStorage() {
    const std::string shelf = entry().shopSubDepartment();
    if (shelf != GameShopSubDepartments::CROPS && shelf != GameShopSubDepartments::TREES) return;
    const ItemMeta* product = itemNamed(entry().meta().shopProduct);
    if (!product) return;
    const int64_t quantity = StorageManager::instance().getItemQuantity(product->id);
    show(IN_STORAGE, "ProductInStorageText", fmt::format("x{}", quantity));
    productImage_.show(ResourcePaths::getUrlById(product->id), getChild("ProductInStorageImageAnchor"));
    setTooltip(getChild(IN_STORAGE), formatText(localized("uiShedShopIconTitle"), quantity), CARD_HINT);
}

void GameShopIcon::showLabels() {
    if (const std::string key = entry().topSalesKey(); !key.empty()) {
        // The same text goes on one of two labels: without a topSalesLabel on the sales leader's,
        // otherwise on the gift's.
        if (entry().topSalesLabel().empty())
            show("SalesLeaderContainer", "SalesLeaderText", localized(key));
        else
            show("GiftContainer", "GiftText", localized(key));
    }
    if (const std::string sale = entry().saleSplash(); !sale.empty())
        show("DiscountContainer", "DiscountText", sale);
    if (const std::string vip = entry().vipSplash(); !vip.empty())
        show("VipPointContainer", "VipPointText", vip);
}

// How much money it brings, and how much more during a sale.
void GameShopIcon::showGain(const ResourceRequirements& requirements) {
    const PaymentsSetManager& payments = PaymentsSetManager::instance();
    const int64_t amount = amountIn(requirements.getFirstMoneyReward());
    if (!payments.canDiscountPaySet(entry().name())) return showText(COUNT, std::to_string(amount));
    // The cast drops the fraction: 55 with a multiplier of 1.5 gives 82.
    const auto raised =
        static_cast<int64_t>(static_cast<double>(amount) * payments.discountMultiplierByAction());
    float width = 0;
    for (const auto& [field, value] : {std::pair{"BeforeDiscountProductCountText", amount},
                                       std::pair{"AfterDiscountProductCountText", raised}}) {
        showText(field, std::to_string(value));
        // The line below gets the width of the wider number, so both have to be measured first.
        width = std::max(width, getChild(field)->boundsMaxSize().x);
    }
    show("RedDiscountLine")->setWidth(width);
    show("DiscountLabelImage");
}

void GameShopIcon::showGoodsInStock(const RewardItem& cost) {
    const std::string url = ResourcePaths::getUrlById(cost.meta->id);
    // onRefresh sets the same place when two buttons are shown. Both count from countY_, so
    // together they still move it by 40 and not by 80.
    getChild(COUNT)->setY(countY_ + 40);
    show("CurrencyCountContainer", "YouHaveText", localized("youHaveText"));
    const auto stock = getTextField("CurrencyCountText");
    stock->setText(NumberHelper::formatToShortForm(cost.currentQuantity()));
    stock->setColor(cost.isEnoughForApply() ? "#FFFFFF" : "#FF5933");
    stockImage_.show(url, getChild("CurrencyAnchor"));
    costImage_.show(url, show("dublon_lock_icon")->getChild("ImageAnchor"));
}

// ---- Whether and how he gets it ----

void GameShopIcon::showForSale(const BuyInfo& info) {
    // The lambda holds its own copy of data() and asks for the text when it is called, not now.
    setTooltip(
        imageHolder(), [entry = data()] { return entry ? entry->getTooltip() : ""; }, CARD_HINT);
    showLabels();
    if (entry().showManyReward()) showGain(info.itemRequirements);
    // Uses the same counter as showGain does outside a sale, so the VIP points then replace the
    // money.
    if (entry().showVipReward())
        showText(COUNT, std::to_string(amountIn(info.itemRequirements.getFirstVipReward())));
    if (!entry().isEnoughByPseudoCount()) return showSoldOut();
    // A visible storage count keeps showLimits from being called, so such a card gets no counter.
    // If its limit is reached, showObstacle tells so.
    if (getChild(IN_STORAGE)->active() || showLimits()) showWayToGet(info);
}

void GameShopIcon::showAsMissing(const BuyInfo& info) {
    const ItemMeta& item = entry().meta();
    setItemTooltip(imageHolder(), item, CARD_HINT);
    if (!entry().isEnoughByPseudoCount()) return showSoldOut();
    const std::string count = fmt::format("{}/{}", entry().currentQuantity, entry().requiredQuantity);
    // With nothing left to buy, a counter such as "10/10" is enough and no button is needed.
    if (entry().buyQuantity() < 1) return showText(COUNT, count);
    getChild(IN_STORAGE)->setActive(false);
    showText(COUNT_LIMITED, count);
    if (!item.canOpenMiniGame().empty()) buttons_->showMiniGame(item.canOpenMiniGame());
    // A video goes before the price. If no advert is ready, the card falls back to the price,
    // provided the item can be bought at all.
    if (item.canGetForAds() && RewardedVideoManager::instance().isAnyAdvAvailable())
        buttons_->showWatchVideo();
    else if (entry().shoppable() || CheatManager::instance().mapGenerationMode())
        buttons_->showPrice(item, info.itemRequirements);
    // Nobody stands before a card that leads nowhere.
    if (item.isProduct() || !buttons_->isAnyShown()) show("HelpButton");
}

void GameShopIcon::showSoldOut() {
    show("MaximumProductContainer", "MaximumProductText", localized("uiLimitedShopItemTitile"));
    // Without a time limit the counters stay as they are; with one, the countdown to the next
    // purchase takes their place.
    if (!entry().isLimitedByTime()) return;
    hideCounts();
    timer_.start([entry = data()] { return entry ? entry->finishStatusNextBuyTime() : 0; });
}

// True if there is room for one more. The limit on this very item is checked first, and reaching
// it ends the check.
bool GameShopIcon::showLimits() {
    const ItemMeta& item = entry().meta();
    const std::string& reached = localized("limit_exceed_mes");
    if (GameShopUtils::isLimitedByObject(item)) {
        using Objects = WorldObjectsManager;
        const int count = Objects::instance().getTotalObjectsCountByTypeId(item.id, Objects::Queued::counted,
                                                                           Objects::Produced::counted);
        if (!showLimit(count, GameShopUtils::getLimitCount(item), reached)) return false;
    }
    // If the item has both limits, the counter of its type replaces its own, because showLimit
    // hides the counts before it writes.
    if (!GameShopUtils::isLimitedByObjectType(item)) return true;
    const int limit = GameShopUtils::limitCountByObjectType(item);
    // A limit of 0 on an item bound to a union buff is explained by the lacking skill, not by too
    // many objects.
    return showLimit(GameShopUtils::currentCountByObjectType(item), limit,
                     limit == 0 && item.isLimitedByUnionBuff() ? skillNeededText() : reached);
}

// 3 of 5 shows "3/5" in the plain counter and returns true; 5 of 5 uses the limited counter, adds
// the notice and returns false.
bool GameShopIcon::showLimit(int count, int limit, const std::string& reachedText) {
    hideCounts();
    showText(count < limit ? COUNT : COUNT_LIMITED, fmt::format("{}/{}", count, limit));
    if (count >= limit) show("MaximumProductContainer", "MaximumProductText", reachedText);
    return count < limit;
}

// The first case that fits decides, so the order is a ranking: what is free is offered before
// obstacles are looked at, and the price is what remains when nothing else applies.
void GameShopIcon::showWayToGet(const BuyInfo& info) {
    const IShopItem& entry = this->entry();
    if (entry.isFreeAfford()) return buttons_->showGreen("btnGet");
    if (info.resError) return showObstacle(*info.resError, info);
    if (entry.extraItem()) {
        hideCounts();
        showExplanation(entry.extraItemHelpText());
        return buttons_->showSearch();
    }
    if (entry.needShopOpenButton()) return buttons_->showGreen("btnOpen");
    // An entry meant for videos decides by itself whether it can be had; for others the
    // requirements of the video command are checked.
    const bool hasSeenEnough =
        entry.isForRewardedVideo()
            ? entry.canBuy()
            : entry.canGetForAds() && GameShopUtils::isEnoughToBuy(entry.meta(), Command::CREATE_BY_VIDEO);
    if (hasSeenEnough) return buttons_->showGetForVideo();
    buttons_->showPrice(entry.meta(), info.itemRequirements);
}

void GameShopIcon::showObstacle(const ResourceError& obstacle, const BuyInfo& info) {
    const std::string& missing = obstacle.meta->itemName;
    // Read before hideCounts, which would make it false. The survey case needs it to bring the
    // counter back.
    const bool hadCount = getChild(COUNT)->active();
    hideCounts();
    if (missing == ResourceNames::LEVEL || missing == ResourceNames::VIP_LEVEL) {
        showLock(obstacle, info);
    } else if (missing == "pseudo_unlock") {
        if (!info.unlockRequirements) return;
        const std::vector<RewardItem> costs = info.unlockRequirements->getNegativeRewardsArray();
        // The price is that of the unlocking, not of the item; the first cost gives the button its
        // currency.
        if (!costs.empty()) buttons_->showPrice(*costs.front().meta, *info.unlockRequirements);
    } else if (missing == "craftable_unlock") {
        show("GreyLockImage");
        showExplanation(localized("craftableUnlockText"));
        imageItem().view()->applyGreyFilter();
    } else if (missing == "rewarded_video_item_survey") {
        if (!RewardedVideoManager::instance().adIsAvailable() || !entry().meta().canGetForSurvey()) return;
        buttons_->showSurvey();
        if (hadCount && !entry().needShopOpenButton()) show(COUNT);
    } else if (obstacle.code == ResourceError::LIMIT_IS_REACHED) {
        // Of a crop or a tree, whose card has no counter. The obstacle is the item itself.
        getChild(IN_STORAGE)->setActive(false);
        show("MaximumProductContainer", "MaximumProductText", localized("limit_exceed_mes"));
    } else if (obstacle.meta->itemType() == "field") {
        showExplanation(localized("requireItemsTip") + "\n" + escapeMarkup(obstacle.meta->description));
    }
}

void GameShopIcon::showLock(const ResourceError& level, const BuyInfo& info) {
    const bool isVip = level.meta->itemName == ResourceNames::VIP_LEVEL;
    getChild(IN_STORAGE)->setActive(false);
    show("GreyLockImage");
    // The sentence gets an empty string for its number because the number has a field of its own,
    // filled next.
    show(LOCK_PAPER, "AvailableText", formatText(localized("UIlevelAccessTitle"), ""));
    // The sign is dropped, so a quantity of -7 is shown as 7.
    getTextField("LevelOrVipCountText")->setText(std::to_string(std::abs(level.requiredErrorQuantity)));
    getChild("LevelStarIcon")->setActive(!isVip);
    getChild("VipIcon")->setActive(isVip);

    if (info.unlockRequirements && !TutorManager::instance().isCompletedBaseTutor())
        buttons_->showPrice(*info.itemRequirements.firstUnlockerError()->meta, *info.unlockRequirements);
    // A VIP level gets no unlock button; for a player level there is one if the error names
    // something that unlocks it.
    if (const ItemMeta* unlock = isVip ? nullptr : level.unlockerMeta()) buttons_->showUnlock(*unlock);
    // The paper lies where the buttons stand.
    getChild(LOCK_PAPER)->setY(lockPaperY_ + (buttons_->isAnyShown() ? 120 : 0));
}

void GameShopIcon::showExplanation(const std::string& text) {
    getChild(IN_STORAGE)->setActive(false);
    show(EXPLANATION, "AvailableInAntiqueShopText", text);
}

// ---- Taps ----

void GameShopIcon::onMouseClick() {
    // A tap opens the popup just for products; on other cards it does nothing.
    if (!data() || !entry().meta().isProduct()) return;
    WishHelpPostGiftControl::Create(entry().meta(), entry().iconBundleUrl(),
                                    imageHolder()->getWorldPosition(), {.social = false, .gift = false});
}

// Diamonds are never the only way.
void GameShopIcon::showHelp() {
    if (data()) TaskHelper::leadTo(entry().meta());
}

// A store still asks, and whoever says no stays in the shop.
void GameShopIcon::onBought() {
    if (entry().meta().paymentItem()) return;
    // The card may stand outside a window, so there may be none to close.
    if (UIWindow* window = parentWindow()) window->closeWindow();
    WindowProvider::closeWindow(Windows::SeasonPassWindow);
}

// The icons come in one after another, as each waits 0.05 longer than the one before: index 4 gets
// a delay of 0.2.
void MiniMarketIcon::onAddToScene() {
    constexpr float step = 0.05f;
    GameContext::animationFactory
        ->getAnimation(WrenholtAnimationFactory::TYPE_WINDOW_ICON_SHOW_EFFECT,
                       {{"delay", static_cast<float>(iconIndex()) * step}})
        ->start(view());
}

}  // namespace wrenholt
