/*
 * Fills the cells that show an offer's rewards, in three looks that share one base. The base turns
 * a reward into a quantity text, a tooltip and a picture, and each look decides which of its
 * panels are visible. An image holder has to be set before showItem(), which hangs the tooltip on
 * it. Cells with turning rays stop them when they leave the scene.
 */
#include "economy/offers/windows/offer_reward_icons.h"

#include "core/localization/localization_manager.h"
#include "core/resources/resource_paths.h"
#include "core/startup/shortcuts.h"
#include "economy/shop/game_shop_utils.h"
#include "tessel/data/numbers.h"
#include "ui/effects/turning_rays.h"

namespace wrenholt {

namespace {

constexpr Size LOAD_IMAGE_SIZE{100, 100};

}  // namespace

// Goes through orNone(), so the other methods can work with a reference instead of testing the
// meta pointer.
const ItemMeta& OfferRewardIcon::item() const {
    return ItemMeta::orNone(data().rewardItem.meta);
}

std::string OfferRewardIcon::quantityText() const {
    // The reward counts once per purchase: 3 pieces bought 2 times give "x6".
    return "x" + tessel::numberText(data().rewardItem.requiredQuantity * data().buyQuantity);
}

void OfferRewardIcon::showItem(const Size& size) {
    // An item that shows its contents lists them scaled by the bought quantity; any other item
    // gets its description text on a new line.
    const std::string more = item().showContentTooltip()
                                 ? GameShopUtils::getContentTooltip(
                                       GameShopUtils::getResourceRequirements(item()), data().buyQuantity)
                                 : "\n" + item().descriptionText;
    setTooltip(imageHolder(), item().description + more, {Align::LowerLeft, 0.3f});
    loadImage(ResourcePaths::getItemBundleSpecificUrl(item().iconName), size);
}

// ---- In the offer window ----

void OfferActionWindowBaseIcon::onRefresh() {
    getTextField("RewardQuantityText")->setText(quantityText());
    getTextField("RewardName")->setText(item().description);
    showItem(OFFER_REWARD_ICON_SIZE);
    // The flag is set and tested in one step, so only the first refresh starts the rays and later
    // ones don't add another turn.
    if (!std::exchange(isTurning_, true)) turnRays(getChild("RewardBackgroundImage"));
}

void OfferActionWindowBaseIcon::onRemoveFromScene() {
    JXTween::killAllOf(getChild("RewardBackgroundImage"));
    // Without this reset, a cell that is shown again would keep its rays still.
    isTurning_ = false;
}

// ---- Beside decor ----

void OfferWithDecorActionWindowIcon::initResourcesIcon() {
    setImageHolder(getChild("ProductListAnchor"));
    for (const char* unused : {"SaledIcon", "BuyThePrevious", "BuyButton", "BuyAllGoods", "PickUpGiftButton"})
        getChild(unused)->setActive(false);
    getTextField("PlusIcon")->setText("+");
    getTextField("BonusText")->setText(localized("uiBonusUpper"));
    const bool isJapanese = GameContext::text->getUserLocale() == "ja_JP";
    getTextField("RedArrowText")->setText(isJapanese ? localized("btnFree") : "Free");
}

void OfferWithDecorActionWindowIcon::onRefresh() {
    const bool isBonus = data().isBonus;
    for (const char* name : {"BonusProduct", "RedArrow"})
        getChild(name)->setActive(isBonus);
    for (const char* name : {"ProductNameText", "QuantityText", "BackGround"})
        getChild(name)->setActive(!isBonus);
    // The plus joins a cell to the one before it, so the first cell has none. Bonus cells go
    // without it too.
    getChild("PlusIcon")->setActive(!isBonus && iconIndex() > 0);
    // Both fields get the same text, so the quantity is right whichever look the cell has.
    for (const char* name : {"QuantityText", "FactorText"})
        getTextField(name)->setText(quantityText());
    getTextField("ProductNameText")->setText(item().description);
    showItem(LOAD_IMAGE_SIZE);
}

// ---- Beside a quest ----

void OfferPayQuestActionWindowIcon::initResourcesIcon() {
    using Text = TesselTextFieldJXObject;
    getChild("EventReward")->getChild<Text>("TitleText")->setText(localized("uiForEvent"));
    getChild("InstantReward")->getChild<Text>("TitleText")->setText(localized("uiInstantly"));
}

// Chooses between the instant and the event panel. The image holder depends on that choice, so it
// is set here on every refresh and not once in initResourcesIcon().
void OfferPayQuestActionWindowIcon::onRefresh() {
    const bool isBonus = data().isBonus;
    getChild("EventReward")->setActive(!isBonus);
    getChild("InstantReward")->setActive(isBonus);
    getTextField("QuantityText")->setText(quantityText());
    removeImage();  // the same picture may have been in the other holder
    setImageHolder(getChild(isBonus ? "InstantRewardAnchor" : "EventRewardAnchor"));
    showItem(LOAD_IMAGE_SIZE);
    turnRays(getChild("AwardLight"));
    // The second light turns against the first.
    turnRays(getChild("AwardLightSecond"), RotateDirection::NEGATIVE);
}

void OfferPayQuestActionWindowIcon::stopBackgroundAnimation() {
    for (const char* light : {"AwardLight", "AwardLightSecond"})
        JXTween::killAllOf(getChild(light));
}

}  // namespace wrenholt
