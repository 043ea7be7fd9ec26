/*
 * Has the store check its pending payments once per load of the game, and passes on those that the
 * server lists.
 */
#include "economy/payments/payments_verification_manager.h"

#include "core/commands/game_action.h"
#include "economy/payments/purchase_steps.h"

namespace wrenholt {

void PaymentsVerificationManager::loadState(const GameAction& action) {
    PaymentsApiWrapper* store = readyStore();
    if (!store) return;
    // Marked only with a ready store; otherwise a later state tries again.
    if (!std::exchange(initialized_, true)) store->checkPendingPayments();
    if (const XmlElement element = action.xml.findElement("payments_verification_data"))
        store->consumePendingPayments(element.get<tessel::Json>("value"));
}

}  // namespace wrenholt
