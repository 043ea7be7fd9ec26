#include "platform/wrappers/local_payments_api_wrapper.h"

#include "core/startup/game_context.h"
#include "platform/login/api_manager.h"

namespace wrenholt {

void LocalPaymentsApiWrapper::showNewPaymentBox(const PaymentOrder& order, const OnComplete& onComplete,
                                                const OnError&) {
    GameContext::apiManager->platform->setFullScreen(false);
    productType_ = order.productType;
    if (onComplete) onComplete();
    onBalanceChanged.raise({});
}

}  // namespace wrenholt
