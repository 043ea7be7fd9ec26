/*
 * Fills a material's card from its data and from a shop item made anew at each refresh. The
 * refresh compares what the player has with what is needed, and only when that falls short does
 * showWayToGetIt offer a priced button or a mini-game. Buying and tapping use the shop item of the
 * last refresh, so one has to come first.
 */
#include "objects/buildings/windows/building_window_item_icon.h"

#include "core/data/number_helper.h"
#include "core/startup/shortcuts.h"
#include "economy/shop/game_shop_manager.h"
#include "minigames/board/mini_games_helper.h"
#include "objects/factories/windows/item_buttons.h"
#include "tessel/data/numbers.h"
#include "ui/popups/wish_help_post_gift_control.h"

namespace wrenholt {
namespace {

constexpr const char* buyButtons[] = {"ButtonBuy", "ButtonBuyCoins", "ButtonBuyWood"};

}  // namespace

void BuildingWindowItemIcon::initResourcesIcon() {
    setImageHolder(getChild("ImageAnchor"));
    setMouseOverObject(imageHolder());
    ItemButtons::takeTaps(*this, "btn");
    for (const char* name : buyButtons)
        setupButton(name, &BuildingWindowItemIcon::onBuyButtonHandler);
    setupButton("ButtonGet", &BuildingWindowItemIcon::openMiniGame, localized("btnGet2"));
}

void BuildingWindowItemIcon::onRefresh() {
    const ItemMeta& item = *data().meta;
    const int64_t has = data().currentQuantity();
    // The sign is dropped, so -5 and 5 both ask for 5, and having exactly 5 is enough.
    const auto needs = static_cast<int64_t>(std::abs(data().requiredQuantity));
    shopItem_ = GameShopManager::instance().createShopItem(item);
    shopItem_->currentQuantity = has;
    shopItem_->requiredQuantity = needs;

    loadImage(shopItem_->iconBundleUrl(), {150, 150});
    setItemTooltip(imageHolder(), item);
    const bool isEnough = has >= needs;
    getTextField("curQuantityGreenText")->setText(NumberHelper::formatToShortForm(has));
    getTextField("curQuantityRedText")->setText(NumberHelper::formatToShortForm(has));
    getTextField("reqQuantityText")->setText("/" + NumberHelper::formatToShortForm(needs));
    getChild("curQuantityGreenText")->setActive(isEnough);
    getChild("curQuantityRedText")->setActive(!isEnough);
    getChild("DoneMovie")->setActive(isEnough);

    // An earlier refresh may have shown one of these, so all go before showWayToGetIt picks again.
    for (const char* name : buyButtons)
        getChild(name)->setActive(false);
    getChild("ButtonGet")->setActive(false);
    if (!isEnough) showWayToGetIt();
    ItemButtons::show(*this, isEnough ? nullptr : &item, "btn");
}

void BuildingWindowItemIcon::showWayToGetIt() {
    // What the shop can't sell gets the mini-game button, if the item has a mini-game.
    if (!shopItem_->shoppable())
        return getChild("ButtonGet")->setActive(!data().meta->canOpenMiniGame().empty());
    const BuyInfo info = shopItem_->getBuyInfo(shopItem_->buyQuantity());
    const RewardItem* price = info.itemRequirements.getFirstMoneyCost();
    // Without money in the price, no buy button appears.
    if (!price) return;
    const std::string& money = price->meta->itemName;
    const Ref<IJXObject> button =
        getChild(money == "coins" || money == "gold" ? "ButtonBuy" : "ButtonBuyWood");
    button->setActive(true);
    ButtonHelper::setupButtonLabel(button, tessel::numberText(std::abs(price->requiredQuantity)));
    ButtonHelper::setupButtonImage(button, GameItemIconBaseDataEntity(*price->meta).iconBundleUrl(),
                                   {90, 90});
}

void BuildingWindowItemIcon::openMiniGame() {
    MiniGamesHelper::open(data().meta->canOpenMiniGame());
}

void BuildingWindowItemIcon::onMouseClick() {
    const ItemMeta& item = *data().meta;
    // Stored before the event is raised, so that a listener already finds it in whpgControl.
    whpgControl = WishHelpPostGiftControl::Create(item, shopItem_->iconBundleUrl(), imageGlobalPos());
    whpgControlShowed.raise(item);
}

// With 3 in sight and the first lack at index 4, the result is 4 + 1 - 3 = 2, which shows entries
// 2, 3 and 4. At index 1 it would be -1 and becomes 0.
int pageWithFirstMissing(const std::vector<RewardItem>& materials, int itemsPerPage) {
    const auto missing = std::ranges::find_if_not(materials, &RewardItem::isEnoughForApply);
    if (missing == materials.end()) return 0;
    return std::max(static_cast<int>(missing - materials.begin()) + 1 - itemsPerPage, 0);
}

}  // namespace wrenholt
