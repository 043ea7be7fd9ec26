#include "core/commands/game_actions.h"
#include "economy/payments/payments_rewards_storage_manager.h"
#include "economy/payments/payments_set_manager.h"

namespace wrenholt {

void addPaymentsCommands(GameActions& commands) {
    constexpr CommandTraits asks = {
        .needServerSyncRequest = true, .isAllowedOnFriendFarm = true, .isSentAgain = false};
    commands.add(Command::PAYMENTS_BUY_INVOKE, asks);
    commands.add(Command::PAYMENTS_ADD_SET_BY_ITEM_AND_INVOKE,
                 &PaymentsSetManager::processLocaAddSetByItemAndInvoke, asks);
    // What is paid for is never dropped.
    commands.add(Command::REFRESH_GAME_BALANCE, &PaymentsSetManager::processloacalRefreshGameBalance,
                 {.needServerSyncRequest = true,
                  .isAllowedOnFriendFarm = true,
                  .clearOnStop = false,
                  .timeoutProgress = 1500});
    commands.add(Command::USE_PAYMENT, &PaymentsRewardsStorageManager::processLocalUsePayment,
                 {.isAllowedOnFriendFarm = true,
                  .clearOnStop = false,
                  .canBeFrozen = false,
                  .needShowStorageWindowOnApply = true});
}

}  // namespace wrenholt
