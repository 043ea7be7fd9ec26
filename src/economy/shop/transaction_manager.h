// The history of the player's premium currency. The server keeps it, and sends it whole when it is asked;
// each such answer opens the window:
//
//     TransactionManager::instance().openTransactionWindow();
//
// A reward in that currency names one of the kinds below, which decides what its row says.
#pragma once

#include <vector>

#include "core/commands/queued_action_object.h"
#include "core/startup/singleton.h"
#include "economy/shop/transaction_item.h"

namespace wrenholt {

// What a row of the history says.
struct TransactionTexts {
    // The name can be empty; for a task or task event the price is then empty too.
    std::string name, date, price, balance;
};

// Keeps the list from the last answer and turns single transactions into words. The word functions
// are static and take the transaction as an argument, so they need no loaded list.
class TransactionManager : public Singleton<TransactionManager>, public IQueuedActionObject {
public:
    // The servers have given 410, 420 and 430 out twice.
    static constexpr int GIFT_FOR_ACCEPT_INVITE = 10;
    static constexpr int GIFT_FROM_ADMIN = 20;
    static constexpr int BUY_GOLD_FOR_MONEY = 30;
    static constexpr int BUY_COINS_FOR_MONEY = 40;
    static constexpr int GIFT_FROM_DEVS = 50;
    // Its words depend on the "type:" in the parameters: speed_up or bought. Another type gives an
    // empty name.
    static constexpr int ITEM_ACTION = 70;
    static constexpr int LEVEL_UP = 80;
    // Names a task by its id. Parameters without task_reward, goal_reward or goal_unlock give an
    // empty name.
    static constexpr int TASK_ACTION = 90;
    // Parameters with neither "complete" nor "start" give an empty name.
    static constexpr int TASK_EVENT_ACTION = 95;
    static constexpr int SPEED_UP_ORDER = 100;
    static constexpr int WHEEL_OF_FORTUNE = 110;
    static constexpr int FOR_APP_PROMO = 120;
    static constexpr int CHEAT = 130;
    static constexpr int CUSTOMER = 140;
    static constexpr int COINS_CHEAT = 150;
    static constexpr int BUY_BUFF_ITEM = 160;
    static constexpr int ADD_TASK_EVENT_TIME = 170;
    // The one kind whose price is shown in real money and not in the premium currency.
    static constexpr int CREATE_PAYMENT_TRANSACTION = 180;
    static constexpr int USE_PAYMENT_TRANSACTION = 181;
    static constexpr int USE_PAYMENT_CURRENCY = 182;
    static constexpr int USE_PAYMENT_SUBSCRIPTION = 183;
    static constexpr int BUY_PREMIUM_BUFF = 190;
    static constexpr int FB_PROMO_REWARD = 200;
    static constexpr int START_ATTRS = 210;
    static constexpr int NEWS_READ = 220;
    static constexpr int NEWS_SHARE = 221;
    static constexpr int GROUP_GIFT_LINK = 230;
    static constexpr int SHIPMENT = 240;
    static constexpr int NEIGHBOURS = 250;
    static constexpr int MINI_GAME_TRANS = 290;
    static constexpr int BUBBLES_GAME_TRANS = 295;
    static constexpr int BUY_COMBINATION_STEPS = 296;
    static constexpr int VIP_LEVEL_UP = 310;
    static constexpr int CONTEST = 320;
    static constexpr int RELIC_INSTANT_REWARD = 350;
    static constexpr int HIDDEN_DECOR_GAME_TRANS = 360;
    static constexpr int ADDITIONAL_REWARD_ORDER = 370;
    static constexpr int ATTRACTIVENESS_LEVEL_UP = 380;
    static constexpr int ELF_REWARD = 390;
    static constexpr int REWARDED_VIDEO_REWARD = 400;
    // Two names for one number can't both be case labels in the same switch, and code that gets a
    // 410 can't tell them apart by it.
    static constexpr int SPEEDRUN_TASK_REWARD = 410, FIR_CLICKER_DOG_LEVEL_UP = 410;
    static constexpr int SPEEDRUN_TASK_COMPLETE = 420, DECLINE_ORDER = 420;
    static constexpr int UNION_BUFF_INVEST = 430, ELF_SPEED_UP = 430;
    static constexpr int UNION_BUFF_POINTS_REFRESH = 440;
    static constexpr int GOLD_FROM_FACTORY = 450;
    static constexpr int COMPENSATION_REWARD = 500;
    static constexpr int GAME_PROMO_TRANSACTION = 680;
    static constexpr int DRAUGIEM_TRANSACTION_CREATE = 10010;
    static constexpr int INBOX_TRANSACTION_CREATE = 10020;
    static constexpr int EXPEDITION_REWARD = 10040;

    // Keys in a transaction's parameters
    static constexpr std::string_view TASK_NAME_PREFIX = "taskName";
    // This word and "start" do two jobs: they tell what happened, and they are the key in front of
    // the event's name.
    static constexpr std::string_view COMPLETE_TASK_EVENT_PREFIX = "complete";
    static constexpr std::string_view START_TASK_EVENT_PREFIX = "start";
    // The space belongs to the key, so the value begins right behind it: "task 12." gives "12".
    static constexpr std::string_view TASK_EVENT_PREFIX = "task ";
    static constexpr std::string_view ITEM_ACTION_COMMENT_PREFIX = "type:";
    // Its value ends at a comma, not at a full stop.
    static constexpr std::string_view SPEEDRUN_NAME_PREFIX = "speedrun_name:";
    static constexpr std::string_view SPEEDRUN_TASK_ID_PREFIX = "task:";

    // Reads "transaction_data".
    void loadState(const GameAction& action);
    // The newest first.
    const std::vector<TransactionItem>& transactionItems() const { return transactionItems_; }

    // The window comes up when the answer has been read, not at this call.
    void openTransactionWindow() { loadTransactionList(); }
    void loadTransactionList();
    // Sends nothing to the server; loadState calls it once the list is sorted.
    static void showTransactionWindow();

    // ---- Words for a transaction ----
    // One that names a task or an event that nobody knows has the usual ones.
    static TransactionTexts setTransactionFormat(const TransactionItem& transaction);
    // Keeps the sign, so an expense of 20 begins with "-20".
    static std::string getGameMoneyPrice(const TransactionItem& transaction);
    static std::string getRealMoneyPrice(const TransactionItem& transaction);
    // Gives the value back unchanged if there is no store or no cost name for it.
    static float getCashPriceBasedOnExchangeRate(int value);
    static std::string getItemActionComment(const TransactionItem& transaction);
    // Empty if no speedrun has the name in the parameters.
    static std::string getSpeedrunComment(const TransactionItem& transaction);
    static int getTaskId(const TransactionItem& transaction);
    static std::string getTaskEventName(const TransactionItem& transaction);

    // Throws for a command other than GET_TRANSACTION_LIST.
    bool objectActionStatus(const ActionsQueue& queue, std::string_view actionName) const override;

private:
    // Refilled by each answer that carries a list, so references to its items don't outlast the
    // next one.
    std::vector<TransactionItem> transactionItems_;
};

}  // namespace wrenholt
