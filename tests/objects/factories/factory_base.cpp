/*
 * Drives one mill through its production line by played commands and checks slots, storage and
 * gold after them. The fixture defines the recipes, gives the player level 10, 20 gold and 10
 * grain, and loads the mill; make and play send commands, pass moves the time, and line renders
 * the slots as text to compare. A skipped command still counts as played, and only the returned
 * value tells the two apart. The last action is kept so that a test can look at its events and
 * variables.
 */
#include "objects/factories/factory_base.h"

#include "core/commands/game_actions.h"
#include "core/time/game_ticker.h"
#include "core/time/time_manager.h"
#include "display/world/world_test.h"
#include "economy/storage/storage_manager.h"
#include "tessel/base/clock.h"

namespace wrenholt {
namespace {

using testing::ElementsAre;

// Must equal the ids in the definitions below, since commands name products by id.
constexpr int FLOUR = 101, FEED = 102, AIR = 103, GRAIN = 104, TICKET = 105;

struct Factory : WorldTest {
    Factory() {
        define(R"({
            "mill": {"superClass": "factory_base", "minQueue": 3, "maxImproves": 20, "productsInCraft": 1,
                "timeLimitedQueueMaxSize": 2, "produceBuild": "big_mill",
                "craftItems": ["feed", "cake", "pie", "tart", "secret", "flour", "grain", "nothing"],
                "objectStates": [{"drop": {
                    "speed_up_by_gold": [{"items": [{"gold": {"min_quantity": -2}}]}],
                    "improve_x4": [{"items": [{"gold": {"min_quantity": -7}}]}],
                    "improve_by_video": [{"items": [{"ticket": {"min_quantity": -1}}]}]}}]},
            "big_mill": {"superClass": "factory_base", "minQueue": 3, "productsInCraft": 1},
            "flour": {"id": 101, "itemType": "inventory", "pseudoItem": true, "objectStates": [{"drop": {
                "craft_mill": [{"stage_length": "61s", "items": [
                    {"grain": {"min_quantity": -2}}, {"level": {"min_quantity": -1}}]}],
                "craft_big_mill": [{}],
                "collect_mill": [{"items": [{"flour": {}}]}]}}]},
            "feed": {"id": 102, "itemType": "inventory", "pseudoItem": true, "limited": 10, "requiredLevel": 5,
                "objectStates": [{"drop": {
                    "craft_mill": [{"stage_length": "10s", "allow_remove_from_queue_in_craft_state": true}],
                    "collect_mill": [{"items": [{"feed": {"min_quantity": 3}}]}]}}]},
            "air": {"id": 103, "objectStates": [{"drop": {"craft_mill": [{"stage_length": "0s"}]}}]},
            "pie": {"requiredLevel": 12, "objectStates": [{"drop": {"craft_mill": [{}]}}]},
            "cake": {"requiredLevel": 12, "objectStates": [{"drop": {"craft_mill": [{}]}}]},
            "tart": {"requiredLevel": 15, "objectStates": [{"drop": {"craft_mill": [{}]}}]},
            "secret": {"requiredLevel": 2000, "objectStates": [{"drop": {"craft_mill": [{}]}}]},
            "grain": {"id": 104, "itemType": "inventory", "pseudoItem": true},
            "ticket": {"id": 105, "itemType": "inventory", "pseudoItem": true, "timeLife": 60},
            "level": {"itemType": "reward"},
            "gold": {"itemType": "reward"}
        })");
        player.level = 10;
        player.premium = 20;
        barn.addItemToStorage(item("grain"), 10);
        loadMill("");
    }

    // Replaces the field and fetches the mill anew, because the earlier pointer refers to an
    // object of the old field. JSON attributes are passed in single quotes, as their own strings
    // need the double ones.
    void loadMill(const std::string& attributes) {
        world->forceFieldUpdate = true;
        load(fmt::format(R"(<field><mill id="1" x="1" y="1" state="0" {}/></field>)", attributes));
        mill = static_cast<FactoryBase*>(world->objects.getById(1));
    }
    // Whether the server hears of it.
    bool play(std::string_view command, URLVariables variables = {}) {
        last = GameActions::instance().getAction(command);
        last->urlVars = last->heard(variables);
        last->urlVars.set("itemID", 1);
        EXPECT_TRUE(last->play()) << command;
        return !last->shouldSkipRequest();
    }
    bool make(int product) { return play(Command::CREATE_PRODUCT, {{"craftId", product}, {"quantity", 1}}); }

    static int64_t now() { return TimeManager::instance().gameTime(); }
    // One leap and a single tick: whatever fell due in between has to be settled, in order, by
    // that one tick.
    static void pass(double seconds) {
        tessel::Clock::instance().jump(seconds);
        GameTicker::instance().doTick();
    }
    // Of each slot the seconds that are left, or its state.
    std::string line() const {
        std::string text;
        for (const auto& slot : mill->items())
            text += slot->isCrafting() ? fmt::format("[{}]", slot->finishStatusTime())
                    : slot->isWait()   ? "[waits]"
                                       : "[ready]";
        return text;
    }

    GameUser& player = *UserManager::instance().player();
    StorageManager& barn = StorageManager::instance();
    FactoryBase* mill = nullptr;
    std::shared_ptr<GameAction> last;
};

TEST_F(Factory, makesOneAfterTheOtherAndLosesNoTimeBetweenThem) {
    EXPECT_TRUE(make(FLOUR) && make(FEED) && make(FLOUR));
    EXPECT_FALSE(make(FEED)) << "the line is full";
    EXPECT_EQ(barn.getItemQuantity(GRAIN), 6);
    EXPECT_EQ(line(), "[61][waits][waits]");
    pass(75);
    // The flour ends at 61 and the feed at 71. The second flour counts from 71, not from the tick
    // at 75, so it ends at 132 with 57 seconds left.
    EXPECT_EQ(line(), "[ready][ready][57]");

    EXPECT_TRUE(play(Command::COLLECT_PRODUCT, {{"collectIndex", 1}}));
    EXPECT_EQ(barn.getItemQuantity(FEED), 3);
    const auto event = std::ranges::find(last->events, "factory_collect_product", &TaskEvent::eventName);
    ASSERT_NE(event, last->events.end());
    EXPECT_EQ(event->count, 3);

    // It gets the place that the one before it still has.
    EXPECT_TRUE(make(FEED));
    pass(57);
    pass(10);
    EXPECT_EQ(line(), "[ready][ready][ready]");
}

TEST_F(Factory, skipsWhatDoesNotFitItsLine) {
    EXPECT_TRUE(make(AIR) && make(FLOUR));
    ASSERT_EQ(line(), "[ready][61]");
    // Grain has no recipe and 999 no definition; slot 1 is still crafting and slot 2 does not
    // exist. The ready slot can be neither cancelled nor sped up, and flour lacks the flag that
    // lets feed be cancelled while crafting. No ticket is in storage, and no lent place ends at 1.
    const std::pair<std::string_view, URLVariables> cases[] = {
        {Command::CREATE_PRODUCT, {{"craftId", GRAIN}}},
        {Command::CREATE_PRODUCT, {{"craftId", 999}}},
        {Command::COLLECT_PRODUCT, {{"collectIndex", 1}}},
        {Command::COLLECT_PRODUCT, {{"collectIndex", 2}}},
        {Command::REMOVE_FROM_QUEUE, {{"removeIndex", 0}}},
        {Command::REMOVE_FROM_QUEUE, {{"removeIndex", 1}}},
        {Command::SPEED_UP_BY_PREMIUM_CURRENCY, {{"itemIndex", 0}}},
        {Command::SPEED_UP_BY_PREMIUM_CURRENCY, {{"itemIndex", -1}}},
        {Command::IMPROVE_BY_VIDEO, {{"uniq_item_id", TICKET}}},
        {Command::REMOVE_TIME_LIMITED_SLOT, {{"timeForRemove", 1}}},
    };
    for (const auto& [command, variables] : cases) {
        EXPECT_FALSE(play(command, variables)) << command;
        EXPECT_EQ(line(), "[ready][61]") << command;
    }
    EXPECT_EQ(player.premium, 20);
    EXPECT_EQ(barn.getItemQuantity(GRAIN), 8);
}

TEST_F(Factory, givesBackTheIngredientsOfWhatIsCancelledAndNothingElse) {
    EXPECT_TRUE(make(FEED) && make(FLOUR) && make(FLOUR));
    EXPECT_TRUE(play(Command::REMOVE_FROM_QUEUE, {{"removeIndex", 2}}));
    EXPECT_EQ(barn.getItemQuantity(GRAIN), 8);
    // The recipe also takes a level of -1. Cancelling returns the two grain but must not turn that
    // entry into a level.
    EXPECT_EQ(player.level, 10);
    EXPECT_EQ(std::ranges::count(last->events, "create", &TaskEvent::eventName), 0);

    pass(4);
    // Feed carries allow_remove_from_queue_in_craft_state, so it can go with 6 seconds left. The
    // flour starts at that moment: 61 - 6 = 55, where waiting for the feed's planned end would
    // show 61.
    EXPECT_TRUE(play(Command::REMOVE_FROM_QUEUE, {{"removeIndex", 0}}));
    pass(6);
    EXPECT_EQ(line(), "[55]");
}

TEST_F(Factory, isSpedUpForThePriceOfEachMinuteThatHasBegun) {
    EXPECT_TRUE(make(FLOUR) && make(FLOUR));
    EXPECT_TRUE(play(Command::SPEED_UP_BY_PREMIUM_CURRENCY, {{"itemIndex", 0}}));
    // 61 seconds have begun a second minute, and 2 minutes at 2 gold make 4.
    EXPECT_EQ(last->urlVars["quantity"], "2");
    EXPECT_EQ(player.premium, 16);
    EXPECT_EQ(line(), "[ready][61]");

    player.premium = 3;
    // Again 61 seconds cost 4, and 3 do not suffice. One second later, 60 seconds are a single
    // minute for 2 gold.
    EXPECT_FALSE(play(Command::SPEED_UP_BY_PREMIUM_CURRENCY, {{"itemIndex", 1}}));
    pass(1);
    EXPECT_TRUE(play(Command::SPEED_UP_BY_PREMIUM_CURRENCY, {{"itemIndex", 1}}));
    EXPECT_EQ(player.premium, 1);
}

TEST_F(Factory, countsItsLineTowardsTheLimitOfAProduct) {
    barn.addItemToStorage(item("feed"), 4);
    // Feed is limited to 10 and a slot yields 3: 4 + 3 + 3 reaches 10 exactly and is allowed, a
    // third slot would make 13. A place is still free, so the limit alone refuses it.
    EXPECT_TRUE(make(FEED) && make(FEED));
    EXPECT_FALSE(make(FEED));
}

TEST_F(Factory, sellsPlacesUntilItHasNoMorePrices) {
    EXPECT_EQ(mill->getImproveCost(), 7);
    // On the way from 3 places to 10 only the fourth has a price, improve_x4, so seven purchases
    // take 7 gold together. The eighth is refused although 13 gold are left and maxImproves is 20.
    for (int bought = 0; bought < 7; bought++)
        EXPECT_TRUE(play(Command::UPGRADE_BUILD));
    EXPECT_FALSE(play(Command::UPGRADE_BUILD));
    EXPECT_EQ(mill->maxCraftLineSize(), 10);
    EXPECT_EQ(player.premium, 13);
}

TEST_F(Factory, lendsPlacesForTicketsAndShowsTheFirstToEndFirst) {
    barn.addItemToStorage(item("ticket"), 5);
    loadMill(fmt::format("tlcs='[{}]'", now() + 5000));
    // The ticket's timeLife of 60 gives 3600 seconds, and the time sent along is ignored. With the
    // loaded place that makes two, the timeLimitedQueueMaxSize, so the next ticket is refused.
    EXPECT_TRUE(play(Command::IMPROVE_BY_VIDEO, {{"uniq_item_id", TICKET}, {"time", now() + 999'999}}));
    EXPECT_FALSE(play(Command::IMPROVE_BY_VIDEO, {{"uniq_item_id", TICKET}}));
    EXPECT_THAT(mill->timeLimitedCraftSlots(), ElementsAre(now() + 5000, now() + 3600));

    const FactoryBase::Slots shown = mill->factoryQueueItems();
    ASSERT_EQ(shown.size(), 6u);
    // Three places of its own come first, then the two lent ones by their end, then the button.
    // The stored list above keeps the order in which they came.
    EXPECT_TRUE(shown[2]->isEmpty() && !shown[2]->isTimeLimitedSlot());
    EXPECT_LT(shown[3]->tickerToRemove().milliseconds(), shown[4]->tickerToRemove().milliseconds());
    EXPECT_TRUE(shown[5]->isImproveButton());

    // Computed before the clock moves, since now() would give a later end after the jump. A lent
    // place can be removed once its end is reached, not sooner.
    const URLVariables first{{"timeForRemove", now() + 3600}};
    EXPECT_FALSE(play(Command::REMOVE_TIME_LIMITED_SLOT, first));
    tessel::Clock::instance().jump(3600);
    EXPECT_TRUE(play(Command::REMOVE_TIME_LIMITED_SLOT, first));
    EXPECT_EQ(mill->maxCraftLineSize(), 4);
}

TEST_F(Factory, readsWhatItCanOfAnyLine) {
    const auto until = [](int seconds) {
        return fmt::format(R"({{"id": 101, "q": 1, "t": {}}})", now() + seconds);
    };
    const std::string waiting = R"({"id": 101, "q": 1})";
    // The first ended 70 seconds ago, so the second ended 9 seconds ago (-70 + 61) and the third
    // has 52 left. Stored ends are kept even when two overlap. Entries that are no object, unknown
    // or without a recipe are dropped, and broken JSON or a lone object gives an empty line.
    const std::pair<std::string, std::string> cases[] = {
        {fmt::format("[{}, {}, {}]", until(-70), waiting, waiting), "[ready][ready][52]"},
        {fmt::format("[{}, {}]", until(5), until(9)), "[5][9]"},
        {fmt::format(R"([7, {{"id": 999}}, {{"id": 104}}, {}])", waiting), "[61]"},
        {R"([{"id": 101, "f": true}, {"id": 1)", ""},
        {R"({"id": 101})", ""},
    };
    for (const auto& [stored, expected] : cases) {
        loadMill(fmt::format("craft_line='{}'", stored));
        EXPECT_EQ(line(), expected) << stored;
    }
}

TEST_F(Factory, handsItsLineToItsNextStage) {
    EXPECT_TRUE(make(FLOUR));
    EXPECT_TRUE(play(Command::COMPLETE_BUILD));
    // The next stage is another object, so it is looked up by its type before the line is read
    // again.
    mill = static_cast<FactoryBase*>(world->objects.getFirstByTypeID(item("big_mill").id));
    ASSERT_TRUE(mill);
    pass(61);
    EXPECT_EQ(line(), "[ready]");
}

TEST_F(Factory, listsWhatCanBeMadeAndWhatComesNext) {
    const auto listed = [&](int level) {
        player.level = level;
        std::vector<std::string> names;
        for (const auto& recipe : mill->factoryCraftItemsData())
            names.push_back(recipe->itemMeta->itemName);
        return names;
    };
    // Shown are the levels reached and the next one: at 10 that is 12, which brings both cake and
    // pie. At 15 tart is reached, but secret, at 2000, is not announced. grain and nothing are
    // missing from the three lists, having no recipe.
    EXPECT_THAT(listed(1), ElementsAre("flour", "feed"));
    EXPECT_THAT(listed(10), ElementsAre("flour", "feed", "cake", "pie"));
    EXPECT_THAT(listed(15), ElementsAre("flour", "feed", "cake", "pie", "tart"));
}

}  // namespace
}  // namespace wrenholt
