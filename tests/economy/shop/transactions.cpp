// The history of diamonds: what its rows say, and that the server's book agrees with the counter.
#include "core/startup/shortcuts.h"
#include "economy/shop/transaction_manager.h"
#include "guidance/cheats/cheat_manager.h"
#include "shop_test.h"
#include "support/running_game.h"
#include "ui/windows/windows.h"

namespace wrenholt {

namespace {

TEST(Transactions, aRowSaysWhatItWasFor) {
    RunningGame game;
    game.start();
    // The task's name is taken from the content, so the expected rows follow it when it is
    // reworded.
    const std::string task = GameContext::dynamicConfig->getTaskById(2).name;
    const std::string usual = localized("msgTransDefault"), price = "-30 diamonds";
    // A count that is missing or unreadable is taken as 1. An unknown task or event falls back to
    // the usual text, while an empty type leaves the name blank and keeps the price. Kind 90
    // without a leading word loses both.
    const struct {
        int kind;
        std::string parameters, name, price;
    } cases[] = {
        {70, "type: bought. count: 3.", "Bought: 3 × Bench", price},
        {70, "type: bought.", "Bought: 1 × Bench", price},
        {70, "type: bought. count: many.", "Bought: 1 × Bench", price},
        {70, "type: speed_up.", "Sped up: Bench", price},
        {70, "type:.", "", price},
        {70, "type:", "", price},
        {90, "task_reward. task 2.", "Task done: " + task, price},
        {90, "goal_unlock. task 2.", "Goal skipped: " + task, price},
        {90, "task_reward. task 987654.", usual, price},
        {90, "task 2.", "", ""},
        {95, "complete harvest_fair.", "Event completed: The Harvest Fair", price},
        {95, "complete unknown_fair.", usual, price},
        {100, "", "An order sped up", price},
        {183, "", usual, price},
        {410, "speedrun_name: unknown,", "", price},
    };
    for (const auto& [kind, parameters, name, shownPrice] : cases) {
        SCOPED_TRACE(parameters);
        // The amounts are the same for every row: 100 before and -30 added must show as a balance
        // of 70 diamonds, whatever the parameters say.
        const TransactionTexts row = TransactionManager::setTransactionFormat(
            TransactionItem(tessel::Json::object({{"transaction_type_id", kind},
                                                  {"params", parameters},
                                                  {"item_id", itemNamed("bench")->id},
                                                  {"created_at", "2020-05-01 10:00:00"},
                                                  {"before_transaction_premium", 100},
                                                  {"add_premium_value", -30}})));
        EXPECT_EQ(row.name, name);
        EXPECT_EQ(row.price, shownPrice);
        EXPECT_EQ(row.date, "1 May");
        EXPECT_EQ(row.balance, "70 diamonds");
    }
}

TEST(Transactions, eachLineBeginsWhereTheLastOneEndedAndTheNewestIsTheCounter) {
    RunningGame game;
    game.serverOptions.developer = true;
    game.start();
    const int64_t atFirst = player().premium;
    GameShopUtils::buyPseudoItem(*itemNamed("product_wood"), 3);
    GameActionProcessor::actionsQueue().enqueueAction(Command::SAVE_GAME);
    CheatManager::instance().performCustomCommand("addItem", {"gold", "40"});
    // 3 diamonds go for the wood and 40 come in, which makes 37 more than at first. The stone is
    // bought once the counter shows this, so that the lines have a fixed order.
    game.runUntil([&] { return player().premium == atFirst + 37; });
    GameShopUtils::buyPseudoItem(*itemNamed("product_stone"), 1);
    TransactionManager::instance().openTransactionWindow();
    game.runUntil([] { return WindowsManager::instance().hasOpenedWindow(Windows::TransactionWindow); });

    // The walk goes from the newest line back to the oldest. Had he begun with 64, the counter
    // would end at 100 and the lines would read 101 - 1, 61 + 40, 64 - 3 and 0 + 64, each ending
    // where the one above it began.
    int64_t balance = player().premium;
    std::vector<int> kinds;
    for (const TransactionItem& line : TransactionManager::instance().transactionItems()) {
        EXPECT_EQ(line.beforeTransactionPremium + line.addPremiumValue, balance);
        balance = line.beforeTransactionPremium;
        kinds.push_back(line.transactionTypeId);
    }
    // The oldest line must start from nothing, so the diamonds he began with need a line of their
    // own.
    EXPECT_EQ(balance, 0);
    // Newest first: the stone, the 40 diamonds added, the wood, and the amount he began with.
    EXPECT_THAT(kinds, testing::ElementsAre(70, 130, 70, 210));
}

}  // namespace

}  // namespace wrenholt
