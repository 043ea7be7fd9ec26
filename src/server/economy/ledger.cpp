/*
 * Books each change of the player's diamonds as a row of "transactions". The constructor takes the
 * counter as the balance, so a Ledger has to exist before the command plays; book() then writes a
 * line for each diamond reward and one more for whatever the counter moved beyond them. Each line
 * goes through addLine(), which keeps balance_ in step with the rows, and history() reads them
 * back.
 */
#include "server/economy/ledger.h"

#include "core/commands/command.h"
#include "core/commands/game_action.h"
#include "core/startup/shortcuts.h"
#include "economy/shop/game_shop_utils.h"
#include "economy/shop/transaction_manager.h"
#include "objects/model/item_meta.h"
#include "platform/users/game_user.h"
#include "server/limits.h"
#include "server/players.h"
#include "server/turn.h"

namespace wrenholt {

using namespace tessel;

Ledger::Ledger(Players& players, std::string farmID, Account account)
    : players_(players), farmID_(std::move(farmID)) {
    // balance_ is still 0 here, so the first line runs from 0 to all he begins with. With no
    // diamonds, no line is written.
    if (account == Account::opened) addLine(player().premium, {TransactionManager::START_ATTRS});
    balance_ = player().premium;
}

void Ledger::book(const GameAction& action) {
    if (!action.shouldSkipRequest())
        for (const RewardItem& reward : action.rewards)
            if (reward.meta->itemName == ResourceNames::PREMIUM_CURRENCY)
                addLine(static_cast<int64_t>(reward.requiredQuantity), reasonOf(reward, action));
    // What the rewards don't explain. If balance_ was 100, a reward of -30 leaves 70, and a
    // counter at 75 gives a line of 5. A skipped request has its whole change booked here, and a
    // difference of 0 writes nothing.
    addLine(player().premium - balance_, {action.traits().isForDevelopers ? TransactionManager::CHEAT : 0});
}

// All that comes out of a drop is an "item action" to the rules. The command tells what it really was.
Ledger::Reason Ledger::reasonOf(const RewardItem& reward, const GameAction& action) {
    using Kind = TransactionManager;
    const URLVariables& given = action.urlVars;
    // Has to come before the general case for other kinds, which would drop the task's number.
    if (reward.transactionType == Kind::TASK_ACTION && action.name() == Command::TASK_UNLOCK_COUNTER)
        return {.kind = Kind::TASK_ACTION,
                .parameters = fmt::format("goal_unlock. task {}.", given.get("task_id", 0))};
    if (reward.transactionType == Kind::ADD_TASK_EVENT_TIME)
        return {.kind = reward.transactionType,
                .parameters = fmt::format("taskName {}.", given["event_name"])};
    // Other kinds keep their own name. This is the one case that passes on money, as for a payment
    // that grantOrder() books with a quantity of 0.
    if (reward.transactionType != Kind::ITEM_ACTION)
        return {.kind = reward.transactionType, .money = reward.money};
    if (action.name() == Command::TASK_COMPLETE)
        return {.kind = Kind::TASK_ACTION,
                .parameters = fmt::format("task_reward. task {}.", given.get("task_ids", 0))};

    if (const bool starts = action.name() == Command::TASK_EVENT_START;
        starts || action.name() == Command::TASK_EVENT_FINISH)
        return {.kind = Kind::TASK_EVENT_ACTION,
                .parameters = fmt::format("{} {}.", starts ? "start" : "complete", given["event_name"])};
    if (action.name() == Command::RECEIVE_SPEEDRUN_REWARD)
        return {.kind = Kind::SPEEDRUN_TASK_REWARD,
                .parameters =
                    fmt::format("speedrun_name: {}, task: {}.", given["speedrun"], given.get("task", 0))};
    if (action.name() == Command::RELIC_TAKE_INSTANT_REWARD) return {.kind = Kind::RELIC_INSTANT_REWARD};
    if (action.name() == Command::EXPEDITION_FINISH) return {.kind = Kind::EXPEDITION_REWARD};
    const ItemMeta* item = reward.producedItem ? reward.producedItem : itemNamed(given["className"]);
    // Only a price paid for a known item is described as a purchase. A gain from here on stays
    // without a reason, as kind 0.
    if (!item || reward.requiredQuantity > 0) return {};
    return {.kind = Kind::ITEM_ACTION,
            .itemId = item->id,
            .parameters = action.name().starts_with("speed_up")
                              ? "type: speed_up."
                              : fmt::format("type: bought. count: {}.", given.get("quantity", 1))};
}

void Ledger::addLine(int64_t amount, const Reason& reason) {
    // A line with money is kept even if no diamonds move.
    if (amount == 0 && reason.money == 0) return;
    players_.run(R"(INSERT INTO transactions (farm_id, created_at_date, transaction_type_id, money,
        before_transaction_premium, add_premium_value, item_id, user_level, days_in_game, params)
        VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?, ?))",
                 {farmID_, Turn::current().date() / 1000, reason.kind, reason.money, balance_, amount,
                  reason.itemId, player().level, player().daysInGame, reason.parameters});
    players_.keepLast("transactions", farmID_, limits::linesOfLedger);
    // Only after the insert, which stores balance_ as what was there before this line.
    balance_ += amount;
}

// The newest first, as the client keeps the order within a second.
XmlElement Ledger::history() const {
    const std::vector<Json> lines =
        players_.run(R"(SELECT *, datetime(created_at_date, 'unixepoch') AS created_at
        FROM transactions WHERE farm_id = ? ORDER BY id DESC LIMIT ?)",
                     {farmID_, limits::linesOfLedger});
    XmlElement element("transaction_data");
    element.setAttribute("value", Json::array(lines));
    return element;
}

}  // namespace wrenholt
