/*
 * Registers the four commands of a purchase: two ask the server which set is to be paid, one
 * reports a payment, and one grants a stored purchase. An entry gives the parameters, the traits
 * by which the queue treats the command and, where this client has work of its own to do, a
 * handler.
 */
#include "core/commands/game_actions.h"
#include "economy/payments/payments_rewards_storage_manager.h"
#include "economy/payments/payments_set_manager.h"

namespace wrenholt {

void addPaymentsCommands(GameActions& commands) {
    const CommandTraits asks = {
        .needServerSyncRequest = true, .isAllowedOnFriendFarm = true, .isSentAgain = false};
    // No handler: the set is known already, and the work is done when
    // PaymentsSetManager::loadState reads the answer.
    commands.add(Command::PAYMENTS_BUY_INVOKE,
                 asks.with({Variable::text("set_name"), Variable::id("pay_quantity")}));
    commands.add(Command::PAYMENTS_ADD_SET_BY_ITEM_AND_INVOKE,
                 &PaymentsSetManager::processLocaAddSetByItemAndInvoke,
                 asks.with({Variable::text("item_name")}));
    // What is paid for is never dropped.
    commands.add(Command::REFRESH_GAME_BALANCE, &PaymentsSetManager::processloacalRefreshGameBalance,
                 {.takes = {Variable::document("signed_request"), Variable::document("purchases_data"),
                            Variable::unheard("friends_ids"), Variable::text("purchase_sing"),
                            Variable::flag("test_payment"), Variable::flag("check_fd_payments"),
                            Variable::flag("check_yg_payments"), Variable::unheard("product_id")},
                  .needServerSyncRequest = true,
                  .isAllowedOnFriendFarm = true,
                  .clearOnStop = false,
                  .timeoutProgress = 1500});
    // The caller gives "paymentID" only; processLocalUsePayment fills in "quantity" from the
    // stored entry.
    commands.add(Command::USE_PAYMENT, &PaymentsRewardsStorageManager::processLocalUsePayment,
                 {.takes = {Variable::text("paymentID"), Variable::unheard("quantity")},
                  .isAllowedOnFriendFarm = true,
                  .clearOnStop = false,
                  .canBeFrozen = false,
                  .needShowStorageWindowOnApply = true});
}

}  // namespace wrenholt
