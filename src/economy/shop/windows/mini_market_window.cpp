/*
 * Offers what the player lacks and follows his stock until nothing is left to offer.
 * initBeforeShow makes an offer for each insufficient resource, and currentEntries measures and
 * filters these again for every refresh and for a tap on the button that buys all. That button is
 * shown when priceOfAll finds a price for the whole row. offers_ owns the entries; the lists
 * passed between the methods hold bare pointers to them.
 */
#include "economy/shop/windows/mini_market_window.h"

#include "core/data/number_helper.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "display/tweens/wrenholt_animation_factory.h"
#include "economy/rewards/energy_manager.h"
#include "economy/shop/game_shop_manager.h"
#include "tessel/data/format.h"
#include "ui/windows/ui_layout_helper.h"

namespace wrenholt {

namespace {

using MarketType = EnoughResourceInfoHelperType;

// Any type without a text of its own counts as something to craft.
const char* whatIsMissingKey(MarketType type) {
    if (type == MarketType::TYPE_PREMIUM) return "premiumResError";
    if (type == MarketType::TYPE_COINS) return "coinsResError";
    return type == MarketType::TYPE_POWER ? "powerResError" : "craftResError";
}

// Energy is also offered to whoever has enough of it.
std::string titleOf(MarketType type) {
    if (type == MarketType::TYPE_POWER && EnergyManager::instance().energy() > 0)
        return localized("btnAddEnergy");
    // One text is set into the other: the outer has the place, the inner names what is missing.
    return tessel::formatText(localized("notEnoughRes"), localized(whatIsMissingKey(type)));
}

// Nothing unless they are several, and all of them goods that cost only diamonds.
std::optional<int64_t> priceOfAll(const std::vector<ShopItem*>& entries) {
    if (entries.size() < 2) return {};
    int64_t total = 0;
    for (const ShopItem* entry : entries) {
        const ItemMeta& item = entry->meta();
        if (!item.isProduct() || !item.shoppable()) return {};
        // An entry of which nothing is to be bought adds nothing, but doesn't spoil the price of
        // the others, as a wrong kind of cost does.
        if (entry->buyQuantity() < 1) continue;
        const std::vector<RewardItem> costs =
            GameShopUtils::getResourceRequirements(item).getNegativeRewardsArray();
        if (costs.size() != 1 || costs.front().meta->itemName != ResourceNames::PREMIUM_CURRENCY) return {};
        // Costs are negative, so subtracting makes the total grow: 4 pieces at -3 add 12. The
        // quantity is multiplied in before wholePieces, so a price of half a diamond isn't rounded
        // for each piece.
        total -= wholePieces(costs.front().requiredQuantity * static_cast<double>(entry->buyQuantity()));
    }
    return total;
}

}  // namespace

void MiniMarketWindow::initWindowResources() {
    setupButton("win_close_button", &MiniMarketWindow::closeWindowHandler);
    // Kept in a member because each refresh shows or hides it and sets its price.
    buyAll_ = setupButton("premium_button_big", &MiniMarketWindow::buyAll, {}, {.sound = Sounds::none});
    ButtonHelper::setupButtonImage(buyAll_,
                                   ResourcePaths::getUrlByResourceName(ResourceNames::PREMIUM_CURRENCY));
    cards_.attachPanel(getChild("ItemsAnchor"));
    cards_.attachArrows(getChild("ArrowLeft"), getChild("ArrowRight"));
}

void MiniMarketWindow::initBeforeShow() {
    const auto windowData = parameters().get<EnoughResourceInfoHelperDescriptor>("windowData");
    type_ = windowData.type;
    getTextField("WindowTitle")->setText(titleOf(type_));
    // Drops the offers of an earlier opening, and with them the entries they own.
    offers_.clear();
    for (const ResourceError& lack : windowData.resources)
        // A limit that is reached is nothing that he could buy.
        if (lack.code == ResourceError::INSUFFICIENT_RESOURCE)
            offers_.push_back({lack, GameShopManager::instance().createShopItem(*lack.meta)});
    cards_.resetPage();
}

void MiniMarketWindow::executeShowAnimation() {
    // onWindowShowComplete has to be called when the animation ends; whileAlive keeps that from
    // reaching a window that is gone by then.
    GameContext::animationFactory
        ->getAnimation(WrenholtAnimationFactory::TYPE_WINDOW_TOP_DOWN_ANIMATION, showAnimationParameters())
        ->start(view(), whileAlive(this, [this] { onWindowShowComplete(); }));
}

void MiniMarketWindow::onRefreshWindow() {
    // The quantities are read again here, so a purchase made from one of the cards takes effect
    // with the next refresh.
    const std::vector<ShopItem*> entries = currentEntries();
    if (entries.empty()) return closeWindow();
    UiLayoutHelper::fitFrame(getChild("Frame"), getChild("win_close_button"), entries.size(), 336, 316);
    cards_.show({entries.begin(), entries.end()});
    const std::optional<int64_t> price = priceOfAll(entries);
    buyAll_->setActive(price.has_value());
    if (price)
        ButtonHelper::setupButtonLabel(
            buyAll_, localized("btnBuyAll") + " " + NumberHelper::formatToShortForm(*price));
}

std::vector<ShopItem*> MiniMarketWindow::currentEntries() {
    std::vector<ShopItem*> entries;
    for (const auto& [lack, entry] : offers_) {
        // The quantity of the lack may be negative, hence the abs. The stock is asked for at this
        // moment, not taken from when the window opened. Other types keep the quantities their
        // entries were created with.
        if (type_ == MarketType::TYPE_RES) {
            entry->requiredQuantity = std::abs(lack.requiredErrorQuantity);
            entry->currentQuantity = lack.currentGameQuantity();
        }
        // For missing resources a card stays while something is still to be bought. For the other
        // types, the entries that call for a video button are left out.
        const bool isOfUse =
            type_ == MarketType::TYPE_RES ? entry->buyQuantity() > 0 : !entry->meta().needShowVideoButton();
        if (isOfUse) entries.push_back(entry.get());
    }
    // The smallest need comes first. Equal ones keep the order of offers_, so cards don't change
    // places from one refresh to the next.
    std::ranges::stable_sort(entries, {}, &ShopItem::requiredQuantity);
    return entries;
}

void MiniMarketWindow::buyAll() {
    // Taken afresh, so that the price checked and the entries bought belong together even if
    // something changed since the last refresh.
    const std::vector<ShopItem*> entries = currentEntries();
    const std::optional<int64_t> price = priceOfAll(entries);
    // The price must be known to exist before it is read, and a closing window stops here before
    // any message about diamonds can appear.
    if (isClosing() || !price || !GameShopUtils::isEnoughPremiumCurrency(*price, ShowMessage::yes)) return;
    // Commands may wait for the avatar, and until then a second tap would find everything still missing.
    closeWindow();
    // These pointers still lead into offers_, which therefore must not be cleared on closing.
    for (const ShopItem* entry : entries)
        GameShopUtils::buyPseudoItem(entry->meta(), entry->buyQuantity());
}

}  // namespace wrenholt
