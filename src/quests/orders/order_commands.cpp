// The commands of the order board.

#include "core/commands/game_actions.h"
#include "core/startup/shortcuts.h"
#include "guidance/tutorial/tutor_manager.h"
#include "platform/users/game_user.h"
#include "quests/orders/order_manager.h"

namespace wrenholt {
namespace {

class CompleteOrder : public GameAction {
public:
    // Who has few orders left wants to see at once what becomes of the slot.
    bool needServerSyncRequest() const override {
        // Below level 9 each completed order asks for a sync, from level 9 on only one completed
        // while fewer than seven are active. At level 12 with 6 active it is asked for, with 7 it
        // isn't. Until the base tutorial is completed there is none.
        return TutorManager::instance().isCompletedBaseTutor() &&
               (player().level < 9 || OrderManager::instance().activeOrdersCount() < 7);
    }
    float refreshWindowTimeout() const override { return 0.5f; }

private:
    void processLocal() override { OrderManager::instance().processLocalCompleteOrder(*this); }
};

}  // namespace

void addOrderCommands(GameActions& commands) {
    // Completing has a class of its own because its need for a sync depends on the player's state;
    // the commands below pass a handler and fixed options instead.
    commands.add<CompleteOrder>(
        Command::COMPLETE_ORDER,
        {.takes = {Variable::id("orderNumber"), Variable::unheard("coinsMult"), Variable::unheard("expMult"),
                   Variable::unheard("quantity"), Variable::unheard("className")},
         .timeoutProgress = 0});
    commands.add(Command::DECLINE_ORDER, &OrderManager::processLocalDeclinedOrder,
                 {.takes = {Variable::id("orderNumber")}});
    commands.add(Command::SPEED_UP_DECLINED_ORDER, &OrderManager::processLocalSpeedUpOrder,
                 {.takes = {Variable::id("orderNumber")}, .needServerSyncRequest = true});
    commands.add(Command::SPEED_UP_COMPLETED_ORDER, &OrderManager::processLocalSpeedUpCompletedOrder,
                 {.takes = {Variable::id("orderNumber")}, .needServerSyncRequest = true});
    commands.add(Command::REMOVE_ADDITIONAL_REWARD, &OrderManager::processLocalRemoveAdditionalReward,
                 {.takes = {Variable::id("orderNumber")}});
    // The tick concerns the board and not one slot, so it takes no orderNumber.
    commands.add(Command::ORDER_BOARD_TICK, &OrderManager::processLocalTick,
                 {.needServerSyncRequest = true, .clearOnStop = false});
}

}  // namespace wrenholt
