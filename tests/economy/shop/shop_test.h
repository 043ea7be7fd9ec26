// A shop that sells what a test defines, to a player of level 3 with 100 coins and 10 diamonds.
#pragma once

#include <sstream>

#include "../../display/world/world_test.h"
#include "core/commands/game_actions.h"
#include "core/localization/localization_manager.h"
#include "economy/shop/game_shop_manager.h"
#include "economy/storage/shed_manager.h"

namespace wrenholt {

// It has no data of its own: everything goes into the game's singletons, so any fixture can
// inherit it beside its own base. Call sell() before entry(), which needs the items to be defined.
struct TestShop {
    using Json = tessel::Json;

    // In "does" an item says what its commands give and cost: {"create": "coins -5, level -7 permit"}, where
    // the permit unlocks it. Unless it says otherwise it is sold, as "decor".
    static void sell(const char* definitions) {
        // The currencies and other amounts that prices use are defined together with the test's
        // items in one call.
        Json items = Json::parse(R"({"coins": {"currencyForShop": true}, "gold": {"currencyForShop": true},
                                     "level": {}, "exp": {}, "energy": {}})");
        for (const auto& [name, item] : items.members())
            items.child(name).set("itemType", "reward");
        for (auto [name, item] : Json::parse(definitions).members()) {
            item.set("shoppable", item["shoppable"].orElse(true));
            item.set("shopDepartment", item["shopDepartment"].orElse("decor"));
            Json drop;
            for (const auto& [command, amounts] : item["does"].members())
                drop.set(command, dropsOf(amounts.asText()));
            // An item without "does" gets no objectStates from here, and any that its definition
            // brings stay as they are.
            if (drop.exists()) item.set("objectStates", Json::array({Json::object({{"drop", drop}})}));
            items.set(name, item);
        }
        WorldTest::define(items.write().c_str());

        GameContext::text = &LocalizationManager::instance();
        DynamicConfig& config = DynamicConfig::instance();
        for (const auto& [name, item] : config.allItemsByName) {
            // The name serves as every description, so a message can be checked by it, as in "buy
            // chest?".
            item->description = item->descriptionAcc = name;
            item->descriptionAcc2 = item->descriptionAcc5 = name;
            // The currencies above have no "shoppable" and so stay out of the departments.
            if (item->data.has("shoppable"))
                config.shopDepartments.child(item->shopDepartment()).add(item->id);
        }
        // The tests build on these numbers: 101 coins is one too many, and level 9 is out of
        // reach.
        player().level = 3;
        player().game_coins = 100;
        player().premium = 10;
        player().advEnabled = false;
    }
    static void say(std::initializer_list<std::pair<const char*, const char*>> texts) {
        for (const auto& [key, text] : texts)
            LocalizationManager::instance().addItemToText(key, text);
    }

    static GameUser& player() { return *UserManager::instance().player(); }
    static GameShopManager& shop() { return GameShopManager::instance(); }
    // The pointer is dereferenced unchecked, so the name must be one that the shop has.
    static ShopItem& entry(std::string_view name) { return *shop().getShopItemByName(name); }

private:
    // "coins -5, level -7 permit" becomes one group with two items: coins with min_quantity -5,
    // and level with min_quantity -7 and the unlocker "permit".
    static Json dropsOf(const std::string& amounts) {
        Json items = Json::array();
        std::istringstream list(amounts);
        for (std::string amount; std::getline(list, amount, ',');) {
            std::string name, unlocker;
            double quantity = 0;
            // Reading with >> skips the space after a comma. Without a third word unlocker stays
            // empty, and the key isn't written.
            std::istringstream(amount) >> name >> quantity >> unlocker;
            Json parameters = Json::object({{"min_quantity", quantity}});
            if (!unlocker.empty()) parameters.set("unlocker", unlocker);
            items.add(Json::object({{name, parameters}}));
        }
        return Json::array({Json::object({{"items", items}})});
    }
};

// Without a screen, as on the server.
struct ShopTest : WorldTest, TestShop {
    // This takes back the pointer that sell() has set, so it doesn't carry over into the next
    // test.
    ~ShopTest() override { GameContext::text = nullptr; }
};

}  // namespace wrenholt
