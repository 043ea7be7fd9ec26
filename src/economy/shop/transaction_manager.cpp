/*
 * Asks the server for the premium currency history, takes in the answer and has the window opened.
 * loadTransactionList just queues the command; loadState fills and sorts the list from the answer
 * and then raises the window event.
 */
#include "economy/shop/transaction_manager.h"

#include "core/commands/actions_queue.h"
#include "core/commands/game_action_processor.h"
#include "core/commands/game_actions.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/window_event_args.h"
#include "ui/windows/windows.h"

namespace wrenholt {

void addTransactionCommands(GameActions& commands) {
    commands.add(Command::GET_TRANSACTION_LIST, {.needServerSyncRequest = true, .isSentAgain = false});
}

void TransactionManager::loadTransactionList() {
    GameActionProcessor::actionsQueue().enqueueActionWithObject(Command::GET_TRANSACTION_LIST, this);
}

void TransactionManager::loadState(const GameAction& action) {
    const XmlElement element = action.xml.findElement("transaction_data");
    // An answer without the list leaves the old rows as they are and opens no window.
    if (!element || !element.hasAttribute("value")) return;
    transactionItems_.clear();
    for (const tessel::Json& data : tessel::Json::parse(element.get("value")))
        transactionItems_.emplace_back(data);
    // Rows with the same createdAtDate keep the order in which the server sent them.
    std::ranges::stable_sort(transactionItems_, std::greater(), &TransactionItem::createdAtDate);
    showTransactionWindow();
}

void TransactionManager::showTransactionWindow() {
    GameContext::eventManager->OnOpenWindow.raise({std::string(Windows::TransactionWindow), {}});
}

bool TransactionManager::objectActionStatus(const ActionsQueue& queue, std::string_view actionName) const {
    if (actionName != Command::GET_TRANSACTION_LIST)
        throw tessel::ApplicationError(fmt::format("Unknown command: '{}'", actionName));
    // True once no such command of this object is left in the queue.
    return queue.getQuantityCmdCountWithObject(this, actionName) == 0;
}

}  // namespace wrenholt
