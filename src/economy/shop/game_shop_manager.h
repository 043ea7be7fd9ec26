// The shop's catalogue: an entry for each item of the configuration's departments, and what the player has
// bought of them.
//
//     for (IShopItem* seed : GameShopManager::instance().getShopItemsByDepartments("farm", "crops")) ...
//
// Entries stay as long as the game runs. Whether one is seen is decided each time it is asked for.
#pragma once

#include <map>
#include <memory>
#include <string_view>
#include <vector>

#include "core/data/parameters_collection.h"
#include "core/startup/singleton.h"
#include "economy/shop/game_shop_departments.h"
#include "economy/shop/iwindow_linked_object.h"
#include "economy/shop/shop_item.h"
#include "tessel/data/ordered_map.h"

namespace wrenholt {

class GameAction;
class XmlElement;

class GameShopManager : public Singleton<GameShopManager>, public IWindowLinkedObject {
public:
    using ShopItems = std::vector<ShopItem*>;
    // Sets of payments are among them.
    using Listing = std::vector<IShopItem*>;

    // Reads "shop_manager_data".
    void loadState(const GameAction& action);
    void saveState(XmlElement& element) const;

    // ---- Entries ----
    // The main entry of each item, by its id.
    const tessel::OrderedMap<int, std::unique_ptr<ShopItem>>& shopItems() const { return shopItems_; }
    // Null if no department lists it.
    ShopItem* getShopItemByName(std::string_view itemName) const;
    // What a tab shows now, in its order.
    Listing getShopItemsByDepartments(std::string_view department, std::string_view subDepartment = {}) const;
    // The same for whoever has an order of his own: sorting takes most of the time.
    Listing unsortedEntries(std::string_view department, std::string_view subDepartment = {}) const;
    // Also those that aren't seen now, for whoever needn't ask each of them.
    Listing allEntriesOf(std::string_view department, std::string_view subDepartment = {}) const;
    Listing getShopCropItems() const;
    static int getSubDepartmentSortOrder(std::string_view subDepartment);
    // Whether they are seen now or not.
    ShopItems shopItemsOffer() const;
    ShopItems advertisingSubscriptionItems() const;
    // Lists one more item, which must outlive the catalogue.
    void addEntries(const ItemMeta& item);
    // An entry of the caller's own, for any item.
    std::unique_ptr<ShopItem> createShopItem(const ItemMeta& item);

    // ---- What can be bought only so often ----
    static bool isLimitedByPseudo(const ItemMeta& item) { return item.pseudoLimited() > 0; }
    static int getPseudoLimitedCount(const ItemMeta& item) { return item.pseudoLimited(); }
    int getCurrentPseudoCount(const ItemMeta& item) const;
    // Counts a purchase, once nothing else can stop it. False if it is one too many.
    [[nodiscard]] bool processItemOnCreate(const ItemMeta& item);
    // Counts one that is paid already, be it one too many.
    void processItemOnPayment(const ItemMeta& item);

    // ---- Windows and the panels of offers ----
    static void openShopWindow(ParametersCollection parameters = {});
    static void showFirstVideoAdItem();
    std::string name() const override { return "GameShopManagerOfferList"; }
    std::vector<SpecialOfferItem> itemsData() const override;
    void openWindow(const SpecialOfferItem& offer) const override;

private:
    friend class Singleton<GameShopManager>;
    GameShopManager();

    ShopItemState& stateOf(const ItemMeta& item);
    void advertise(const ItemMeta& item) const;
    bool isMain(const ShopItem& entry) const;
    template <class Entry>
    std::unique_ptr<ShopItem> make(const ItemMeta& item);
    template <class Test>
    ShopItems entriesWhere(Test test) const;

    std::map<int, ShopItemState> states_;
    tessel::OrderedMap<int, std::unique_ptr<ShopItem>> shopItems_;
    // Second entries of some items: to show the way to them, or to give them for a video.
    std::vector<std::unique_ptr<ShopItem>> copies_;
    mutable bool isFirstListing_ = true;
};

}  // namespace wrenholt
