// Carries one object over the tiles, lifted, as the pointer goes. The object keeps the distance to the
// pointer that it had when it was taken, so it never jumps; one that has no place yet comes under the
// pointer:
//
//     drag.startDrag(bench, {.needRestrictDragArea = true});
//     drag.updateDragPosition();                                  // whenever it shall follow
//     drag.dropObject([] { ... });                                // or stopDrag(), to end it at once
//
// It doesn't ask whether there is room, and sends no command.
#pragma once

#include <functional>
#include <memory>
#include <optional>

#include "core/data/geometry.h"
#include "tessel/base/event.h"

namespace wrenholt {

class ObjectBase;
class PlacementGrid;

struct DragSettings {
    float rotatedByDeg = 0;             // a quarter turn that the object was given in the hand
    bool followMouseCursor = false;     // by itself, in every frame
    bool needRestrictDragArea = false;  // it stays where the location is played
};

class DragManager : public tessel::Trackable {
public:
    DragManager();
    ~DragManager() override;

    ObjectBase* dragObject() const { return object_.get(); }
    // Throws ApplicationError while it carries another one.
    void startDrag(ObjectBase& obj, const DragSettings& settings = {});
    // The pointer takes the object anew, where both are now.
    void grab();
    void updateDragPosition();
    void stopDrag();
    // Ends it, and the object falls to the ground.
    void dropObject(std::function<void(ObjectBase&)> onLanded = {});
    tessel::Event<> completeDrag;

    // Until it is reset, all that is dragged stays in the rectangle, which a grid shows. The increments are
    // added to its last row and column.
    void setupDragArea(const Rectangle& dragRectangle, uint32_t color, const Point& increments = {-1, -1},
                       const Point& gridShift = {});
    void resetDragArea();
    bool dragAreaRestricted() const { return dragArea_.has_value(); }

private:
    struct Area {
        Point first, last;
    };

    void finish(const std::function<void(ObjectBase&)>& putDown);
    Point tileUnder(const Vec3& ground) const;
    bool isAllowedDragArea(const Point& tile) const;

    tessel::Handle<ObjectBase> object_;
    DragSettings settings_;
    Vec2 relativeMouse_ = Vec2(0);  // from the ground under the pointer to the object
    std::optional<Area> dragArea_;
    std::unique_ptr<PlacementGrid> dragAreaPlacementGrid_;
};

}  // namespace wrenholt
