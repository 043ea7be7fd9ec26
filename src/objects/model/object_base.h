// Whatever stands on an estate or walks about there.
// TODO(objects/model): everything but what its neighbours ask for
#pragma once

#include <string>

#include "display/objects/ijx_object.h"

namespace wrenholt {

class ObjectBase : public tessel::Trackable {
public:
    // What it is seen by.
    Ref<IJXObject> view;
    bool isInWorld = false;

    // Whether it can be heard by itself from time to time: how likely, from 0 to 1, and with which sound.
    virtual bool hasAmbientSounds() const { return false; }
    virtual float soundAmbientChance() const { return 0; }
    virtual std::string soundAmbient() const { return {}; }
};

}  // namespace wrenholt
