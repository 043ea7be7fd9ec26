// Where drops land. The panels around the estate offer these views, once their layouts have come.
#pragma once

#include "display/objects/ijx_object.h"

namespace wrenholt {

// A drop ends as large as the view.
class ITopPanelResourceDropTarget {
public:
    virtual ~ITopPanelResourceDropTarget() = default;

    virtual Ref<IJXObject> coinsMovie() const = 0;
    virtual Ref<IJXObject> goldMovie() const = 0;
    virtual Ref<IJXObject> expMovie() const = 0;
    virtual Ref<IJXObject> energyMovie() const = 0;
    virtual Ref<IJXObject> vipMovie() const = 0;
};

// For all that has no counter.
class IBottomPanelResourceDropTarget {
public:
    virtual ~IBottomPanelResourceDropTarget() = default;

    virtual Ref<IJXObject> storageMovie() const = 0;
};

}  // namespace wrenholt
