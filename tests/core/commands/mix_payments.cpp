#include "economy/payments/payer_manager.h"
#include "economy/payments/payments_rewards_storage_manager.h"
#include "economy/shop/game_shop_manager.h"
#include "mix.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {
namespace {

// The store's question is answered with yes. A purchase that waits is taken.
void payForPack(std::mt19937& random) {
    if (PaymentsRewardsStorageManager::instance().isInProcessOfBuy("diamonds_pinch"))
        WindowProvider::closeWindow(Windows::VisitFriendBonusWindow);
    else if (random() % 3 == 0)
        GameShopManager::instance().getShopItemByName("diamonds_pinch")->buy();
}

void notePayments(std::map<std::string, int64_t>& has) {
    has["payments"] = PayerManager::instance().payerData().totalPaysCount;
}

const Mix paymentsInMix(payForPack, notePayments);

}  // namespace
}  // namespace wrenholt
