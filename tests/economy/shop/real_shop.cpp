// The shop of the game's own content.
#include <ctime>

#include "shop_test.h"
#include "support/running_game.h"

namespace wrenholt {
namespace {

// The tests here don't call TestShop's sell(), which would define other items; they take shop()
// and entry() from it, and these read what the game started by the constructor has loaded.
struct RealShopTest : testing::Test, TestShop {
    RealShopTest() { game.start(); }

    // All that a card asks.
    static int draw(const ShopItem& entry) {
        // The four answers are added so that all of them are worked out: joined with || the line
        // would stop at the first true one. The total itself means nothing, and
        // microsecondsToDraw() drops it.
        const ItemMeta& item = entry.meta();
        return entry.canViewInShopNow() + GameShopUtils::isEnoughToBuy(item) +
               GameShopUtils::limitIsReached(item) +
               (GameShopUtils::getCoinsCost(item, Command::CREATE, 0, &item) < 0);
    }
    // The processor's own time, and the best of many rounds: other programs don't count.
    static double microsecondsToDraw(const ShopItem& entry) {
        // One clock reading covers 20 draws, so the cost of reading the clock is spread thinly
        // over them.
        constexpr int cards = 20;
        double best = INFINITY;
        for (int round = 0; round < 15; round++) {
            const double start = threadMicroseconds();
            for (int i = 0; i < cards; i++)
                draw(entry);
            // A round of 50 us counts as 2.5 us a card. The smallest value is kept, so one
            // disturbed round can't spoil the result.
            best = std::min(best, (threadMicroseconds() - start) / cards);
        }
        return best;
    }
    static double threadMicroseconds() {
        timespec time;
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
        // Seconds and nanoseconds both become microseconds: 2 s and 500,000 ns give 2,000,500.
        return static_cast<double>(time.tv_sec) * 1e6 + static_cast<double>(time.tv_nsec) / 1e3;
    }

    RunningGame game;
};

TEST_F(RealShopTest, everythingHasADepartmentAndAPriceAndSellsForLess) {
    using Shop = GameShopDepartments;
    for (const auto& [name, item] : GameContext::dynamicConfig->allItemsByName) {
        if (!item->shoppable()) continue;
        SCOPED_TRACE(name);
        EXPECT_THAT(item->shopDepartment(),
                    testing::AnyOf(Shop::FARM, Shop::DECOR, Shop::BUILDINGS, Shop::OTHER, Shop::PRODUCTS,
                                   Shop::PREMIUM, Shop::COMMON, Shop::UNLOCKS));
        // This must be an ASSERT, because entry(name) below dereferences the same pointer.
        ASSERT_TRUE(shop().getShopItemByName(name));
        EXPECT_NE(item->description, "");
        const bool isGift = item->nextBuyTimeLength() > 0;
        // These items must still have a department, an entry and a description, but no level or
        // price is asked of them.
        if (item->paymentItem() || isGift) continue;
        // The level of goods is that of making them, and that of a site the one from which it is built on.
        if (!item->isProduct() && item->produceBuild.empty())
            EXPECT_EQ(std::max(entry(name).level(), 1), std::max(item->requiredLevel(), 1));
        const ResourceRequirements offer = GameShopUtils::getResourceRequirements(*item);
        const RewardItem* price = offer.getFirstMoneyCost();
        EXPECT_TRUE(price);
        // The failure is already noted; going on would dereference null.
        if (!price) continue;
        // A cost is a negative quantity, so a price of -100 is compared as 100, and a state that
        // sells for 100 already fails.
        for (int state = 0; state < std::ssize(item->objectStates); state++)
            EXPECT_LT(
                GameShopUtils::getCountByResourceName(price->meta->itemName, *item, Command::SELL, state),
                -price->requiredQuantity);
    }
}

// A benchmark: --gtest_also_run_disabled_tests
TEST_F(RealShopTest, DISABLED_answersAsQuicklyOnALargeEstate) {
    // No real item has every rule that counts objects.
    const ItemMeta& bed = WorldTest::item("garden_bed");
    Json rules = bed.data;
    // The limits of 9999 lie above the 5,000 beds added below, so these beds alone don't reach
    // them.
    rules.set("limited", 9999);
    rules.set("requiredForSell", "garden_bed:1");
    rules.set("objectTypeLimit", Json::parse(R"({"name": "garden_bed", "count": ["1,9999"]})"));
    rules.set("dependencyObjectType", WorldTest::item("well").id);
    const ItemMeta strict(rules);
    const std::unique_ptr<ShopItem> strictEntry = shop().createShopItem(strict);

    // Every entry is timed before the beds arrive, so that it is later compared with its own
    // earlier time and not with an average.
    std::map<const ShopItem*, double> before{{strictEntry.get(), microsecondsToDraw(*strictEntry)}};
    for (const auto& [id, entry] : shop().shopItems())
        before[entry.get()] = microsecondsToDraw(*entry);

    // They are only counted, so they need no room.
    std::vector<std::shared_ptr<ObjectBase>> beds;
    for (int i = 0; i < 5000; i++) {
        beds.push_back(std::make_shared<ObjectBase>(bed));
        beds.back()->init(100'000 + i);
        GameContext::world->objects.Add(beds.back());
        // Each bed goes into both the world's list and the manager, and the end of the test takes
        // it out of both.
        WorldObjectsManager::instance().registerObject(*beds.back());
    }

    double sumBefore = 0, sum = 0, slowest = 0;
    for (const auto& [entry, earlier] : before) {
        const double now = microsecondsToDraw(*entry);
        // An entry that took 1 us may now take just under 6. The added 2 us keep very short times
        // from failing over noise.
        EXPECT_LT(now, earlier * 4 + 2) << entry->meta().itemName;
        sumBefore += earlier;
        sum += now;
        slowest = std::max(slowest, now);
    }
    fmt::print("{} cards: {:.2f} us each, {:.2f} us with 5,000 more objects, {:.2f} us at worst\n",
               before.size(), sumBefore / before.size(), sum / before.size(), slowest);
    // The checks above are EXPECTs, so a slow entry doesn't keep the test from reaching this
    // removal.
    for (const auto& object : beds) {
        WorldObjectsManager::instance().unRegisterObject(*object);
        GameContext::world->objects.Remove(*object);
    }
}

}  // namespace
}  // namespace wrenholt
