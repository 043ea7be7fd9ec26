/*
 * Joins the board to the OrderManager from loading until removal, and keeps the flags of the
 * orders so that they can be put on the model whenever it arrives.
 */
#include "objects/posts/trade_post_base.h"

#include "display/models/object_base_model.h"
#include "quests/orders/order_manager.h"
#include "ui/windows/nearby_window.h"

namespace wrenholt {

void TradePostBase::loadObjectInfo(const XmlElement& element) {
    ObjectBase::loadObjectInfo(element);
    OrderManager::instance().attachOrderBoard(*this);
}

void TradePostBase::onRemove() {
    ObjectBase::onRemove();
    // Asking exists() first keeps a removal that comes after the manager is gone from calling into
    // it.
    if (OrderManager::exists()) OrderManager::instance().detachOrderBoard(*this);
}

void TradePostBase::openOrderWindow(const ParametersCollection&) {
    openFromNearby(*this, openingWindowName());
}

void TradePostBase::initOrdersDisplay(std::vector<bool> flags) {
    ordersCompleteStatus_ = std::move(flags);
    updateOrderDisplay();
}

void TradePostBase::updateOrderDisplay() {
    // Flags that come before the model wait until processLoadedModel() calls this again. Marks
    // count from 1, so flag 0 sets "V_01".
    if (!model) return;
    for (size_t i = 0; i < ordersCompleteStatus_.size(); i++)
        model->view()->getChild(fmt::format("V_{:02}", i + 1))->setActive(ordersCompleteStatus_[i]);
}

void TradePostBase::processLoadedModel(const std::string& modelUrl) {
    ObjectBase::processLoadedModel(modelUrl);
    updateOrderDisplay();
}

}  // namespace wrenholt
