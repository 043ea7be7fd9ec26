// How a reward flies from where it was won to where it is counted. Whoever grants it says only what differs
// from the usual, and each drop gets a copy of its own:
//
//     reward.dropParams = DropParams{.startPoint = chest->getWorldPosition(), .screenDrop = true};
//
// Points count in pixels from the lower left of the screen, sizes in units of the interface. Only the start
// of a drop that falls on the estate is a point there: two coordinates on the ground, then the height.
#pragma once

#include <functional>
#include <optional>
#include <string>

#include "core/data/geometry.h"
#include "tessel/base/handle.h"

namespace wrenholt {

class IJXObject;
class ObjectBase;

struct DropParams {
    enum DropIconType {
        icon2dStandart,       // in a curve to its end
        icon2dType2,          // scatters, swings back and homes in
        icon2dType3,          // by way of the middle of the screen
        icon2dType4,          // rises with its number
        icon2dType5,          // straight, as one of a stream
        icon3dTypeUndefined,  // as the definitions of the reward and the object say
        icon3dStandart,       // one after the other, in a fan beside the object
        icon3dType2           // all at once, around it
    };

    // Straight up by so many units, with its number. Costs are seen to rise too.
    static DropParams rising(const Vec3& start, float height);

    // ---- Its way ----
    std::optional<Vec3> startPoint = {};  // else the object, or the pointer
    std::optional<Vec3> endPoint = {};    // else its counter or the storage
    std::optional<Size> startSize = {}, endSize = {};
    float startAlpha = -1, endAlpha = -1;  // below 0 for the usual
    // Where the number of a rising drop stands, seen from its picture.
    float startCorrectionY = 0, startCorrectionX = 0;
    // Each of them starts a little beside the one before.
    bool withOffsetX = false, withOffsetY = false;
    bool screenDrop = false;         // it flies at once, though it comes out of an object
    bool visualizeNegative = false;  // costs are shown too

    // ---- Its time; -1 for the usual ----
    float duration = -1;   // in seconds
    float speed = -1;      // in units a second; decides the duration
    float dropDelay = -1;  // in seconds after the last one to the same receiver

    // ---- The text that tells what was gained ----
    std::string notificationString = {};  // comes before it
    bool notificationAtStart = false;     // else where it lands
    bool needDropNotification = true;
    bool isForStorageCollector = false;  // goods are listed at the storage instead

    bool needSplitDrop = true;       // into several, if the item's definition says so
    bool simulataneousDrop = false;  // it doesn't wait for its turn

    tessel::Handle<ObjectBase> targetObject = {};  // what it comes out of; else the command's target
    // Drops to the same receiver take turns. Those without one share one.
    tessel::Handle<tessel::Trackable> target2dObject = {};
    tessel::Handle<IJXObject> container = {};     // the layer that it flies in; else over everything
    std::function<void()> onCollectHandler = {};  // when it is picked up from the ground
    uint64_t gameAction = 0;                      // the id of the command that it belongs to

    DropIconType iconType = icon2dStandart;
    DropIconType icon3dType = icon3dTypeUndefined;
};

}  // namespace wrenholt
