// The arrow over what the latest help has led to. It stays until the player taps that object, the object
// changes or goes, or another help points somewhere else. As long as it stays, the houses that hide the
// object are like glass, also for his finger.
#pragma once

#include <memory>
#include <vector>

#include "tessel/base/handle.h"

namespace wrenholt {

class ObjectBase;

class LastingArrow {
public:
    ~LastingArrow() { end(); }

    void pointAt(ObjectBase& object, float shiftX = 0);
    void end();

private:
    void follow();

    std::unique_ptr<tessel::Trackable> pointing_;
    tessel::Handle<ObjectBase> object_;
    std::vector<tessel::Handle<ObjectBase>> glass_;
};

}  // namespace wrenholt
