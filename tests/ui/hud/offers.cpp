#include "core/startup/shortcuts.h"
#include "core/time/time_manager.h"
#include "display/world/world.h"
#include "economy/shop/game_shop_manager.h"
#include "economy/shop/special_tooltip_manager.h"
#include "objects/model/object_base.h"
#include "objects/selection/game_object_ui.h"
#include "platform/login/api_manager.h"
#include "support/rewarding_game.h"
#include "ui/hud/offers_strip.h"

namespace wrenholt {
namespace {

using tessel::Json;

class Offers : public RewardingGame {
protected:
    Offers() {
        game.runUntil([] { return ui().right->isInitialized(); });
    }

    // The server starts an offer of one of the shop's items.
    static void offer(const char* name, const char* differences = "{}", int seconds = 3600) {
        ItemMeta& item = *itemNamed(name);
        item.data.set("inActionList", true);
        item.data.set("isTimeOffer", true);
        item.data.set("specialTooltipForObjects", Json::array({"chicken"}));
        for (const auto& [key, value] : Json::parse(differences).members())
            item.data.set(key, value);
        GameAction action;
        action.xml = XmlDocument::fromText(fmt::format(
            R"(<answer><shop_manager_data value='{{"it": {{"{}": {{"ios": 1, "ota": {}}}}}}}'/></answer>)",
            item.id, TimeManager::instance().currentServerTimeInSeconds() + seconds));
        GameShopManager::instance().loadState(action);
    }
    static std::string advertised() {
        std::string names;
        for (const auto& entry : SpecialTooltipManager::instance().tooltipForObjects("chicken"))
            names += entry->meta().itemName + " ";
        return names;
    }
    static Ref<IJXObject> bubble() {
        return ui().staticsTooltips->findChildByName("QZObjectBaseSpecialTooltip");
    }
};

TEST_F(Offers, aStripHasTheFirstPlaceThenTheUnpricedThenTheDearestAndTurnsBehindTheFirst) {
    const std::string store(tessel::enumText(GameContext::apiManager->paymentPlatform()));
    Json& costs = GameContext::dynamicConfig->gameSettingsData.child("payments_settings").child("many_costs");
    costs.set("five", Json::object({{store, 5}}));
    costs.set("ten", Json::object({{store, 10}}));
    offer("coins_handful", R"({"paymentCost": "five"})");
    offer("coins_purse", R"({"paymentCost": "ten"})");
    offer("energy_cup");
    offer("energy_bottle", R"({"firstPlace": true, "paymentCost": "five"})");
    offer("bench", R"({"offerPanelType": 1})");

    OffersStrip<> strip(*ui().right, OfferPanelType::RightPanel, Orientation::Vertical, {260, 240});
    strip.attach(ui().right->resourceView()->getChild("offer_panel"));
    const auto order = [&] {
        std::string names;
        for (const SpecialOfferItem& item : strip.itemsData())
            names += item.offerItemParams->meta().itemName + " ";
        return names;
    };
    game.run(58);
    EXPECT_EQ(order(), "energy_bottle energy_cup coins_purse coins_handful ");
    game.run(4);
    EXPECT_EQ(order(), "energy_bottle coins_handful energy_cup coins_purse ");
    for (const auto& picture : ui().right->resourceView()->findAllChildsByName("icon_anchor"))
        EXPECT_EQ(picture->parent()->y(), 0);
}

TEST_F(Offers, thatComeWhileThePlayerIsAwayAreInTheBarAtHome) {
    game.runUntil([] { return ui().home->isInitialized(); });
    ui().updateGuiOnChangeLocation(GameUser::get("4711"));
    offer("bench", R"({"offerPanelType": 2})");
    ui().updateGuiOnChangeLocation(player());
    const Ref<IJXObject> strip = ui().home->resourceView()->getChild("offer_anchor");
    game.runUntil([&] { return bool(strip->findChildByName("icon_anchor")); });
}

TEST_F(Offers, hangOverTheirObjectsInTheOrderOfTheirComingUntilTheyAreOver) {
    for (const char* name : {"energy_cup", "bench", "coins_purse", "coins_handful"})
        offer(name);
    offer("energy_cup", "{}", 30);
    EXPECT_EQ(advertised(), "energy_cup bench coins_purse coins_handful ");
    GameObjectUI& hen = *GameContext::world->objects.getFirstByItemName("chicken")->objectUI();
    game.runUntil([&] { return bubble() && hen.iconsTooltipHeight() > 0; });
    game.run(0.5);
    hen.hideSpecialTooltip();
    EXPECT_EQ(bubble()->getChild<TesselTextFieldJXObject>("MoreItemsCountText")->text(), "+1");
    const Ref<IJXObject> egg = hen.iconsTooltipView();
    EXPECT_NEAR(bubble()->parent()->y() - egg->y(), hen.iconsTooltipHeight() * egg->scaleY(), 1);

    offer("bench", R"({"inActionList": false})");
    tessel::Clock::instance().jump(40);
    game.runUntil([] { return advertised() == "coins_purse coins_handful "; });
    tessel::Clock::instance().jump(3600);
    game.runUntil([] { return !bubble()->getChild("root")->active(); });
    EXPECT_EQ(advertised(), "");
}

}  // namespace
}  // namespace wrenholt
