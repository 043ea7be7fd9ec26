// What stands at the shore for journeys and for the sea trade. A tap on each opens the window of its feature.
#pragma once

#include "objects/model/object_base.h"

namespace wrenholt {

// Journeys begin here, once the player has the item's "requiredLevel" and has done its "requiredTask".
class LandingPier : public ObjectBase {
public:
    static constexpr int YML_ID = 30100;

    explicit LandingPier(const ItemMeta&);
    void executeSmartAction(const ParametersCollection& parameters = {}) override;
};

class SeaTradersHouse : public ObjectBase {
public:
    static constexpr int YML_ID = 30141;

    explicit SeaTradersHouse(const ItemMeta&);
    void executeSmartAction(const ParametersCollection& parameters = {}) override;
};

// A trader's boat moors here.
class ShipmentPierObjectBase : public ObjectBase {
public:
    using ObjectBase::ObjectBase;

    void executeSmartAction(const ParametersCollection& parameters = {}) override;
};

}  // namespace wrenholt
