/*
 * Works out from an item's definition what it costs, what stands in the way of buying it, whether
 * it is seen and what its card says. On the buying side getBuyInfo is the centre: canBuy and the
 * tooltip both build on it. Visibility comes in layers: canViewInShopNow adds to isOnOfferHere,
 * which adds to isOnOffer, and the check for offer windows uses that innermost layer directly.
 * Hiding can lead from one entry to another and back, so an entry marks itself while it is being
 * asked.
 */
#include "economy/shop/shop_item.h"

#include "core/config/dynamic_config.h"
#include "core/localization/language_helper.h"
#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "display/world/world_objects_manager.h"
#include "economy/payments/payments_set_manager.h"
#include "economy/shop/game_shop_manager.h"
#include "guidance/cheats/cheat_manager.h"
#include "guidance/tutorial/tutor_manager.h"
#include "objects/farm/garden_bed_base.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "platform/adverts/rv_monetization_manager.h"
#include "platform/analytics/ab_test_manager.h"
#include "platform/login/api_manager.h"
#include "platform/users/user_manager.h"
#include "platform/wrappers/payments_api_wrapper.h"
#include "tessel/data/format.h"
#include "tessel/data/numbers.h"
#include "tessel/font/markup.h"

namespace wrenholt {

using namespace tessel;

namespace {

bool adIsAvailable() {
    return RewardedVideoManager::instance().adIsAvailable();
}

// A lock goes before other obstacles, but if the level is missing too, the level is what gets
// named. Without a lock it is the first error that isn't about money.
const ResourceError* obstacleIn(const ResourceRequirements& requirements) {
    const ResourceError* locked = requirements.firstUnlockerError();
    const ResourceError* level = requirements.getLevelError();
    // Whoever makes a map is held back by locks only.
    if (CheatManager::instance().mapGenerationMode()) return level && level != locked ? nullptr : locked;
    if (locked) return level ? level : locked;
    return requirements.getFirstNotMoneyError();
}

// "5 diamonds"
std::string amountOf(const RewardItem& cost) {
    // Costs are held as negative quantities, so -5 is shown as 5. The plural form goes by the
    // whole part: 2.5 takes the form for 2.
    const double amount = -cost.requiredQuantity;
    return numberText(amount) + " " +
           LanguageHelper::getObjectsPluralForm(*cost.meta, static_cast<int64_t>(amount));
}

float priceOf(const std::string& paymentCost) {
    const PaymentsApiWrapper* store = GameContext::apiManager->payments();
    return store ? store->getExchangedCurrency(paymentCost, 1) : 0;
}

}  // namespace

// ---- What it costs ----

std::string BuyInfo::unlockText(std::string_view key) const {
    // Call this only when unlockRequirements is set, as reading an empty optional is undefined.
    // getTooltip tests that first.
    const std::vector<RewardItem> costs = unlockRequirements->getNegativeRewardsArray();
    const RewardItem* price = itemRequirements.getFirstMoneyCost();
    LocalizationManager& text = *GameContext::text;
    if (costs.empty()) return text.get("shopItemLockedWithoutRequirements");
    return formatText(text.get(key), amountOf(costs.front()),
                      price ? amountOf(*price) : text.get("shopItemNoPrice"));
}

int64_t ShopItem::buyQuantity() const {
    const int64_t missing = requiredQuantity - currentQuantity;
    const int64_t pieces =
        GameShopUtils::getCountByResourceName(name(), meta(), defaultCreateActionName(), 0, &meta());
    // Rounds up: 7 missing at 3 a purchase give (7 + 2) / 3 = 3 purchases. An entry left at its
    // defaults lacks 0 - (-1) = 1 and so comes to one purchase. If nothing is missing, the zero or
    // negative number is handed back as it is.
    return pieces > 1 && missing > 0 ? (missing + pieces - 1) / pieces : missing;
}

BuyInfo ShopItem::getBuyInfo(int64_t quantity, BuyInfoType type) const {
    const std::string_view command = type == BuyInfoType::VIDEO    ? Command::CREATE_BY_VIDEO
                                     : type == BuyInfoType::SIMPLE ? Command::CREATE
                                                                   : defaultCreateActionName();
    BuyInfo info{GameShopUtils::getBuyRequirements(meta(), command, 0, quantity)};
    if (const ResourceError* obstacle = obstacleIn(info.itemRequirements)) info.resError = *obstacle;
    const ResourceError* locked = info.itemRequirements.firstUnlockerError();
    // If there is no definition of what frees a locked item, unlockRequirements stays empty, and
    // errors() then speaks of the item itself.
    if (const ItemMeta* unlock = locked ? locked->unlockerMeta() : nullptr) {
        const bool byVideo = unlock->canGetForAds() && adIsAvailable();
        info.unlockRequirements =
            GameShopUtils::getBuyRequirements(*unlock, byVideo ? Command::CREATE_BY_VIDEO : Command::CREATE);
    }
    return info;
}

ResourceRequirements ShopItem::itemRequirements() const {
    return GameShopUtils::getBuyRequirements(meta(), defaultCreateActionName());
}

bool ShopItem::canBuy() const {
    // errors() prefers those of the unlock, so a locked item counts as buyable once its unlock can
    // be paid, even if its own price can't. One in the shed needs no reckoning.
    return GameShopUtils::isFreeAfford(meta()) || getBuyInfo().errors().empty();
}

int ShopItem::level() const {
    return static_cast<int>(-GameShopUtils::getRequiredLevel(meta(), defaultCreateActionName(), 0, &meta()));
}

bool ShopItem::isLevelEnough() const {
    return UserManager::instance().player()->level >= level();
}

// ---- Is it seen? ----

bool ShopItem::canViewInShopNow() const {
    const ItemMeta& item = meta();
    // An item that isn't sold is still listed while one lies in the shed, or while a map is being
    // made.
    if (!item.shoppable() && !GameShopUtils::isFreeAfford(item) &&
        !CheatManager::instance().mapGenerationMode())
        return false;
    if (item.canGetForSurvey() && !RewardedVideoManager::instance().isAnySurveyAvailable()) return false;
    if (item.isAdvertisingSubscription() && !adIsAvailable()) return false;
    return isOnOfferHere();
}

bool ShopItem::canViewNewItemInShopNow() const {
    return GameShopUtils::isInATimeFrame(meta().shoppableNewItemTimeStart(),
                                         meta().shoppableNewItemTimeEnd());
}

bool ShopItem::canShowOfferWindowNow() const {
    const ItemMeta& item = meta();
    if (TutorManager::instance().tutorIsActive() || !item.inActionList()) return false;
    if (!item.shoppable() && !GameShopUtils::isFreeAfford(item)) return false;
    if (item.isTimeOffer() && !state().isActiveOfferStatus() && !state().lastChanceToBuy) return false;
    return isOnOffer() && (canBuy() || item.canGetForAds() || item.canGetForSurvey());
}

bool ShopItem::isOnOfferHere() const {
    const ItemMeta& item = meta();
    if (!GameShopUtils::isAvailableForCurrentNetwork(item) ||
        GameShopUtils::isDisabledForCurrentNetwork(item))
        return false;
    // The last chance keeps an offer in view after its time, until that flag is cleared.
    if (item.isTimeOffer() && !state().isActiveOfferStatus() && !state().lastChanceToBuy) return false;
    if (item.needShowVideoButton() && !adIsAvailable()) return false;
    // isHidden stands last since it can ask other entries in turn; that is spared if anything else
    // already rules the item out.
    return isOnOffer() && !isHidden();
}

bool ShopItem::isOnOffer() const {
    const ItemMeta& item = meta();
    // Either limit is enough, that of the objects or that of the purchases, but only for an item
    // that asks to be hidden. Others pass this line even at their limit.
    if (item.needHideOnLimited() && (limitReached() || !state().isEnoughByPseudoCount())) return false;
    // Something for real money is dropped if its price is worth less than 1, unless a video can
    // stand in for the payment.
    if (item.paymentItem() && !item.canGetForAds() && !rvCostAvailable() &&
        PaymentsSetManager::instance().getCostValueByName(paymentCost(), 1) < 1)
        return false;
    return GameShopUtils::isAvailableForCurrentLocation(item) && hasWhatItIsSoldFor() &&
           GameShopUtils::getShowIfResult(item) && GameShopUtils::getStartFinishDateResult(item);
}

// Items may hide behind each other in a ring. There the one that was asked first hides nobody.
bool ShopItem::isHidden() const {
    // Say A hides behind B and B behind A. Asking A marks it and asks B, which asks A again. The
    // mark makes A answer that it is hidden, so B finds nothing in its way and is seen, and A
    // hides. Without the mark the two would call each other without end.
    if (std::exchange(isBeingAsked_, true)) return true;
    const bool hidden = GameShopUtils::getHideIfResult(meta());
    // Left set, the mark would make the item count as hidden at every later call.
    isBeingAsked_ = false;
    return hidden;
}

// "hen:2" asks for two hens: bought ones if this item's purchases are counted, else on the estate.
bool ShopItem::hasWhatItIsSoldFor() const {
    const std::string required = meta().requiredForSell();
    const size_t colon = required.find(':');
    if (colon == required.npos) return true;
    const std::string name = required.substr(0, colon);
    const int count = parseNumber<int>(required.substr(colon + 1));
    if (!GameShopManager::isLimitedByPseudo(meta()))
        return WorldObjectsManager::instance().getWorldObjectsCountByTypeId(name) >= count;
    const ItemMeta* other = itemNamed(name);
    // A name without a definition counts as never bought, so any count above 0 fails.
    return (other ? GameShopManager::instance().getCurrentPseudoCount(*other) : 0) >= count;
}

// ---- Videos ----

bool ShopItem::canGetForAds() const {
    // Stricter than the definition's own flag, which isOnOffer reads: a video must be available at
    // this moment as well.
    return meta().canGetForAds() && adIsAvailable();
}

bool ShopItem::rvCostAvailable() const {
    return RVMonetizationManager::instance().rvCostAvailable(meta());
}

std::vector<std::string> ShopItem::advertisingSubscriptionTriggers() const {
    std::vector<std::string> triggers;
    if (meta().isAdvertisingSubscription())
        for (const Json& trigger : meta().advertisingSubscriptionTriggers())
            triggers.push_back(trigger.asText());
    return triggers;
}

// ---- Texts and badges ----

std::string ShopItem::textTitle() const {
    const std::string key = meta().panelTextKey();
    return key.empty() ? description() : GameContext::text->get(key);
}

std::string ShopItem::getTooltip() const {
    std::string text = escapeMarkup(description());
    if (meta().showContentTooltip()) text += GameShopUtils::getContentTooltip(itemRequirements());
    text += "\n" + descriptionText();
    if (meta().needFeeds() > 0 && !meta().isChild())
        text += "\n" + formatText(GameContext::text->get("animalStays"), meta().needFeeds());
    const bool isSeed = GardenBedBase::isCrop(meta());
    // A seed is limited by its bed, so the bed's limit is shown, under the bed's name. If the bed
    // has no definition, the passage is left out.
    const ItemMeta* limited = isSeed ? itemNamed(GardenBedBase::bedOf(meta())) : &meta();
    if (limited && GameShopUtils::isLimitedByObjectType(*limited))
        text += "\n\n" + (isSeed ? escapeMarkup(limited->description) + "\n" : "") +
                GameShopUtils::getShopIconTooltipLimitCountByObjectType(*limited);
    if (const BuyInfo info = getBuyInfo(); info.unlockRequirements)
        text += "\n" + info.unlockText("shopItemLockedText");
    return text;
}

std::string ShopItem::extraItemHelpText() const {
    const std::string key = meta().extraShopIconDescKey();
    return GameContext::text->get(key.empty() ? "extraShopIconDescKeyDefault" : key);
}

std::string ShopItem::paymentCost() const {
    return ABTestManager::instance().paymentCost(meta());
}

std::string ShopItem::vipSplash() const {
    if (meta().paymentCost().empty() || meta().noVipSplash()) return {};
    return PaymentsSetManager::instance().getVipValueByName(paymentCost());
}

std::string ShopItem::saleSplash() const {
    const int percent = meta().saleSplash();
    // The sign is written either way: -20 gives "-20%" and 20 gives "+20%".
    return percent == 0 ? "" : fmt::format("{:+}%", percent);
}

float ShopItem::saleOffer() const {
    const int percent = meta().saleSplash();
    // At -100 the divisor below would be zero.
    if (percent == 0 || percent == -100 || paymentCost().empty()) return 0;
    // Undoes the discount: a price of 8 at -20 gives 8 / 0.8 = 10.
    return priceOf(paymentCost()) / (1 + static_cast<float>(percent) / 100);
}

// What is given away shows a price of the middle as the one that it had.
std::string ShopItem::saleOfferText() const {
    const int percent = meta().saleSplash();
    if (percent == 0) return {};
    if (percent == -100 || paymentCost().empty()) return numberText(priceOf("cost4"));
    return LanguageHelper::formatCurrency(saleOffer());
}

}  // namespace wrenholt
