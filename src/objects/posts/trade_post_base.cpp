#include "objects/posts/trade_post_base.h"

#include "core/startup/game_context.h"
#include "display/models/object_base_model.h"
#include "display/world/world_3d.h"
#include "quests/orders/order_manager.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

void TradePostBase::loadObjectInfo(const XmlElement& element) {
    ObjectBase::loadObjectInfo(element);
    OrderManager::instance().attachOrderBoard(*this);
}

void TradePostBase::onRemove() {
    ObjectBase::onRemove();
    if (OrderManager::exists()) OrderManager::instance().detachOrderBoard(*this);
}

// A camera that is busy refuses, and the tap would be lost.
void TradePostBase::openOrderWindow(const ParametersCollection&) {
    auto& camera = GameContext::world3D->camera;
    const std::function<void()> open = whileAlive(this, [this, zoom = camera.stepIndex()] {
        WindowProvider::showWindow(openingWindowName(), {{"target", this}, {"lastCameraZoomIndex", zoom}});
    });
    if (!camera.centerCameraOnObject(*this, {.whenDrag = CameraDragStrategy::IgnoreDrag, .onComplete = open}))
        open();
}

void TradePostBase::initOrdersDisplay(std::vector<bool> flags) {
    ordersCompleteStatus_ = std::move(flags);
    updateOrderDisplay();
}

void TradePostBase::updateOrderDisplay() {
    if (!model) return;
    for (size_t i = 0; i < ordersCompleteStatus_.size(); i++)
        model->view()->getChild(fmt::format("V_{:02}", i + 1))->setActive(ordersCompleteStatus_[i]);
}

void TradePostBase::processLoadedModel(const std::string& modelUrl) {
    ObjectBase::processLoadedModel(modelUrl);
    updateOrderDisplay();
}

}  // namespace wrenholt
