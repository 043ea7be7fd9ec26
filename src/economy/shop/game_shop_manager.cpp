/*
 * Builds the shop's entries from the departments of the dynamic config, answers what a tab or a
 * panel of offers lists, and counts purchases of items with a pseudo limit. Main entries stand in
 * shopItems_ under their item's id and second entries in copies_; those of one item are made with
 * one shared ShopItemState from states_. Lists are gathered by entriesWhere over both stores, and
 * those for departments then gain payment sets, lose what can't be seen now and are sorted.
 * loadState fills the states, processItemOnPayment raises their counts and refreshes panels and
 * tooltips, and saveState writes them.
 */
#include "economy/shop/game_shop_manager.h"

#include <algorithm>

#include "core/commands/game_action.h"
#include "core/config/dynamic_config.h"
#include "core/data/log.h"
#include "core/data/xml_element.h"
#include "core/startup/game_context.h"
#include "economy/offers/offer_show_manager.h"
#include "economy/payments/payment_set.h"
#include "economy/payments/payments_set_manager.h"
#include "economy/shop/shop_item_kinds.h"
#include "economy/shop/sort_by_key.h"
#include "economy/shop/special_tooltip_manager.h"
#include "tessel/data/numbers.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

using namespace tessel;

namespace {

// saveState writes under this key and loadState reads from it, so existing saves tie it down.
constexpr std::string_view INFO_ITEMS_DATA_ATTR = "it";

bool isCreatedAs(const ItemMeta& item, std::string_view kind) {
    return std::ranges::any_of(item.itemTypeCreating(),
                               [&](const Json& name) { return name.asText() == kind; });
}

// An empty subDepartment matches whatever the entry has. A new entry also counts as part of
// NEW_ITEMS while it keeps its own department: one from "crops" is found there under "crops",
// under COMMON and with no sub-department given.
bool belongsTo(const IShopItem& entry, std::string_view department, std::string_view subDepartment) {
    const bool isInSub = subDepartment.empty() || entry.shopSubDepartment() == subDepartment;
    if (entry.shopDepartment() == department && isInSub) return true;
    return department == GameShopDepartments::NEW_ITEMS && entry.isNew() && entry.canViewNewItemInShopNow() &&
           (isInSub || subDepartment == GameShopSubDepartments::COMMON);
}

}  // namespace

// ---- The catalogue ----

GameShopManager::GameShopManager() {
    const DynamicConfig& config = *GameContext::dynamicConfig;
    // An id may be listed several times. The first mention makes the entries; without the check, a
    // second one would push further copies into copies_.
    for (const Json& department : config.shopDepartments)
        for (const Json& id : department) {
            const ItemMeta* item = config.getItemMetaById(id.asInt());
            if (!item)
                Log::e(fmt::format("The shop lists the item {}, which isn't defined", id.asText()));
            else if (!shopItems_.contains(item->id))
                addEntries(*item);
        }
    // Comes after the loop and uses set instead of add, because a department may have given this
    // id an ordinary entry already.
    if (const ItemMeta* video = config.getItemMetaByName(ResourceNames::REWARDED_VIDEO_ITEM))
        shopItems_.set(video->id, make<ShopItemVideo>(*video));
}

// An item created both as "shop_item" and "video_shop_item" gets a ShopItem as its main entry and
// a copy for video. With "video_shop_item" alone, the video entry is the main one and no such copy
// is made. If the current network disables the item, it gets a plain ShopItem even then.
void GameShopManager::addEntries(const ItemMeta& item) {
    const bool forVideo =
        isCreatedAs(item, "video_shop_item") && !GameShopUtils::isDisabledForCurrentNetwork(item);
    const bool forVideoOnly = forVideo && !isCreatedAs(item, "shop_item");
    shopItems_.add(item.id, forVideoOnly ? make<ShopItemForVideoCurrency>(item) : make<ShopItem>(item));
    if (item.needExtraShopIcon()) copies_.push_back(make<ShopItemExtra>(item));
    if (forVideo && !forVideoOnly) copies_.push_back(make<ShopItemForVideoCurrency>(item));
}

template <class Entry>
std::unique_ptr<ShopItem> GameShopManager::make(const ItemMeta& item) {
    return std::make_unique<Entry>(item, stateOf(item));
}

// Makes the state on first request and returns the same one afterwards. std::map leaves its
// elements in place, so the reference stays valid while other items are added.
ShopItemState& GameShopManager::stateOf(const ItemMeta& item) {
    return states_.try_emplace(item.id, item).first->second;
}

std::unique_ptr<ShopItem> GameShopManager::createShopItem(const ItemMeta& item) {
    return make<ShopItem>(item);
}

// Main entries come before copies. The pointers don't own anything; the catalogue does.
template <class Test>
GameShopManager::ShopItems GameShopManager::entriesWhere(Test test) const {
    ShopItems found;
    for (const auto& [id, entry] : shopItems_)
        if (test(*entry)) found.push_back(entry.get());
    for (const auto& entry : copies_)
        if (test(*entry)) found.push_back(entry.get());
    return found;
}

ShopItem* GameShopManager::getShopItemByName(std::string_view itemName) const {
    const ItemMeta* item = GameContext::dynamicConfig->getItemMetaByName(itemName);
    const auto* entry = item ? shopItems_.find(item->id) : nullptr;
    return entry ? entry->get() : nullptr;
}

GameShopManager::Listing GameShopManager::allEntriesOf(std::string_view department,
                                                       std::string_view subDepartment) const {
    const ShopItems items =
        entriesWhere([&](const IShopItem& entry) { return belongsTo(entry, department, subDepartment); });
    // A vector of ShopItem pointers doesn't convert to one of IShopItem pointers, so they are
    // copied over before the payment sets join them.
    Listing entries(items.begin(), items.end());
    for (const auto& [key, set] : PaymentsSetManager::instance().sortedActivePaymentSetItems())
        if (belongsTo(*set, department, subDepartment)) entries.push_back(set);
    return entries;
}

GameShopManager::Listing GameShopManager::unsortedEntries(std::string_view department,
                                                          std::string_view subDepartment) const {
    Listing entries = allEntriesOf(department, subDepartment);
    std::erase_if(entries, [](const IShopItem* entry) { return !entry->canViewInShopNow(); });
    return entries;
}

GameShopManager::Listing GameShopManager::getShopItemsByDepartments(std::string_view department,
                                                                    std::string_view subDepartment) const {
    Listing entries = unsortedEntries(department, subDepartment);
    // Tuples compare from left to right: sort order 1 with level 9 comes before sort order 2 with
    // level 3. The level matters only between equal sort orders, and extraItem only where both are
    // equal.
    sortByKey(entries, [](const IShopItem& entry) {
        return std::tuple(entry.sortOrder(), entry.level(), entry.extraItem());
    });
    return entries;
}

GameShopManager::Listing GameShopManager::getShopCropItems() const {
    return getShopItemsByDepartments(GameShopDepartments::FARM, GameShopSubDepartments::CROPS);
}

int GameShopManager::getSubDepartmentSortOrder(std::string_view subDepartment) {
    using Sub = GameShopSubDepartments;
    static constexpr std::pair<std::string_view, int> orders[] = {
        {Sub::COMMON, -1},       {Sub::ANIMALS, 1}, {Sub::COINS, 1},
        {Sub::NATURE, 1},        {Sub::TREES, 2},   {Sub::SPECIAL, 2},
        {Sub::SPECIAL_DECOR, 2}, {Sub::ENERGY, 2},  {Sub::OTHER_BUILDINGS, 5},
    };
    for (const auto& [name, order] : orders)
        if (name == subDepartment) return order;
    // What the table doesn't name stands between COMMON with -1 and those that start at 1.
    return 0;
}

GameShopManager::ShopItems GameShopManager::shopItemsOffer() const {
    return entriesWhere([&](const ShopItem& entry) {
        const ItemMeta& item = entry.meta();
        return item.isTimeOffer() && item.id >= 0 && isMain(entry) &&
               !GameShopUtils::isDisabledForCurrentNetwork(item);
    });
}

GameShopManager::ShopItems GameShopManager::advertisingSubscriptionItems() const {
    return entriesWhere(
        [&](const ShopItem& entry) { return entry.meta().isAdvertisingSubscription() && isMain(entry); });
}

// Compares addresses, since a copy has the same meta as the main entry. The lookup finds something
// for each entry of the catalogue, because addEntries fills shopItems_ before copies_.
bool GameShopManager::isMain(const ShopItem& entry) const {
    return shopItems_.at(entry.meta().id).get() == &entry;
}

// ---- What the player has bought ----

void GameShopManager::loadState(const GameAction& action) {
    const XmlElement element = action.xml.findElement("shop_manager_data");
    if (!element) return;
    for (const auto& [id, info] : element.get<Json>("value")[INFO_ITEMS_DATA_ATTR].members())
        if (const ItemMeta* item = GameContext::dynamicConfig->getItemMetaById(parseNumber<int>(id))) {
            // The state is loaded before advertise asks canShow about entries made with it. Ids
            // that the config no longer defines are passed over.
            stateOf(*item).loadItemInfo(info);
            advertise(*item);
        }
    SpecialTooltipManager::instance().refreshSpecialTooltip();
    if (!UIContext::exists()) return;
    UIContext::instance().addDataSourceInPanels(*this);
    UIContext::instance().refreshOffersPanels();
}

// An item's entries share its name, so one that can't be had must not take the other out of the bubbles.
void GameShopManager::advertise(const ItemMeta& item) const {
    if (!item.inActionList()) return;
    // The metas are compared by address, so item must be the very object that the entries were
    // made from, not an equal copy.
    const auto isAdvertised = [&](const ShopItem& entry) {
        return &entry.meta() == &item && !entry.extraItem() && SpecialTooltipManager::canShow(entry);
    };
    for (ShopItem* entry : entriesWhere(isAdvertised))
        SpecialTooltipManager::instance().addItem(*entry);
}

// Whatever can be counted is named, so that a client forgets purchases that never arrived.
void GameShopManager::saveState(XmlElement& element) const {
    Json items = Json::object();
    for (const auto& [id, state] : states_) {
        const ItemMeta& item = state.meta();
        // stateOf makes a state for uncounted items too; these are left out here.
        if (isLimitedByPseudo(item) || item.isTimeOffer())
            items.set(std::to_string(id), state.saveItemInfo());
    }
    element.setAttribute("value", Json::object({{std::string(INFO_ITEMS_DATA_ATTR), items}}).write());
}

// Looks up with find, as stateOf would add a state for an item that has none. Such an item counts
// as 0, like one without a limit.
int GameShopManager::getCurrentPseudoCount(const ItemMeta& item) const {
    const auto state = states_.find(item.id);
    return isLimitedByPseudo(item) && state != states_.end() ? state->second.currentPseudoCount() : 0;
}

// The limit is checked before anything is counted, so a refusal leaves the count as it was. An
// item without a pseudo limit gets true and isn't counted.
bool GameShopManager::processItemOnCreate(const ItemMeta& item) {
    if (isLimitedByPseudo(item) && !stateOf(item).isEnoughByPseudoCount()) return false;
    processItemOnPayment(item);
    return true;
}

void GameShopManager::processItemOnPayment(const ItemMeta& item) {
    if (!isLimitedByPseudo(item)) return;
    stateOf(item).applyNewPseudoBuy(1);
    if (UIContext::exists()) UIContext::instance().refreshOffersPanels();
    SpecialTooltipManager::instance().refreshSpecialTooltip();
}

// ---- Windows and the panels of offers ----

void GameShopManager::openShopWindow(ParametersCollection parameters) {
    WindowProvider::showWindow(Windows::GameShopWnd, std::move(parameters));
}

void GameShopManager::showFirstVideoAdItem() {
    openShopWindow({{"itemName", "ad_reward_pack"}});
}

std::vector<SpecialOfferItem> GameShopManager::itemsData() const {
    const auto isOffered = [](const ShopItem& entry) {
        const ItemMeta& item = entry.meta();
        return item.inActionList() && item.id >= 0 && !entry.extraItem() && entry.canViewInShopNow() &&
               (entry.canBuy() || entry.canGetForAds() || item.canGetForSurvey());
    };
    std::vector<SpecialOfferItem> offers;
    // The flag is taken once before the loop, so the offers of the first call are all added with
    // true and those of later calls with false. A first call that finds no offers uses it up as
    // well.
    const IsFirstIniting isFirst{std::exchange(isFirstListing_, false)};
    for (ShopItem* entry : entriesWhere(isOffered)) {
        OfferShowManager::instance().addOffer(*entry, isFirst);
        // offerItemParams points to the catalogue's entry, which openWindow uses later. The name
        // ends in the item's id, as GameShopManagerOfferList12 for item 12, so an item and its
        // copy for video share it.
        offers.push_back({.windowOpener = this,
                          .offerItemParams = entry,
                          .name = name() + std::to_string(entry->meta().id),
                          .imagePath = entry->iconBundleUrl(),
                          .descriptionTitle = entry->textTitle(),
                          .offerPanelType = entry->offerPanelType(),
                          .horizontalTitle = entry->horizontalPanelText()});
    }
    return offers;
}

void GameShopManager::openWindow(const SpecialOfferItem& offer) const {
    if (offer.offerItemParams) offer.offerItemParams->openSpecificShopWindow();
}

}  // namespace wrenholt
