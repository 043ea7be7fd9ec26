// The order board as it stands on the estate. A tap opens its window; its model has a mark for each slot,
// "V_01" to "V_12", which is seen while that order can be delivered.
#pragma once

#include "objects/model/object_base.h"
#include "ui/windows/windows.h"

namespace wrenholt {

class TradePostBase : public ObjectBase {
public:
    using ObjectBase::ObjectBase;

    void loadObjectInfo(const XmlElement& element) override;
    void onRemove() override;

    Windows::Name openingWindowName() const { return Windows::OrderWindow; }
    void executeSmartAction(const ParametersCollection& parameters = {}) override {
        openOrderWindow(parameters);
    }
    // Once the camera has come to it.
    void openOrderWindow(const ParametersCollection& parameters = {});

    void initOrdersDisplay(std::vector<bool> flags);
    void updateOrderDisplay();
    std::string model3dPath() const override { return "buildings/" + model3dName() + "/"; }

private:
    void processLoadedModel(const std::string& modelUrl) override;

    std::vector<bool> ordersCompleteStatus_;
};

}  // namespace wrenholt
