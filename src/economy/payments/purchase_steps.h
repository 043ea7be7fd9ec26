// What several steps of a purchase do alike.
#pragma once

#include "core/data/math_helper.h"
#include "core/startup/game_context.h"
#include "economy/shop/game_shop_manager.h"
#include "platform/login/api_manager.h"
#include "platform/wrappers/payments_api_wrapper.h"

namespace wrenholt {

// Null while no store can take a payment, and always on the server.
inline PaymentsApiWrapper* readyStore() {
    PaymentsApiWrapper* store = GameContext::apiManager->payments();
    return store && store->initialized() ? store : nullptr;
}

// What a piggy bank gives. Missing while it has saved too little to be sold.
inline std::optional<int> savedEnergy(const ItemMeta& bank) {
    const ShopItem* entry = GameShopManager::instance().getShopItemByName(bank.itemName);
    const int saved = entry ? MathHelper::RoundToInt(entry->state().storedEnergyAmount) : 0;
    return saved < bank.bankMinValueToBuy() ? std::nullopt : std::optional(saved);
}

// If that is what has been bought.
inline void emptyEnergyBank(const ItemMeta& bought) {
    if (!bought.isEnergyBank()) return;
    if (ShopItem* bank = GameShopManager::instance().getShopItemByName(bought.itemName))
        bank->news().storedEnergyAmount = 0;
}

}  // namespace wrenholt
