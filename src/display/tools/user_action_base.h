// A tool: what the pointer does on the estate. WorldUserActionManager holds the current one, which hears of
// every look, press and tap. A tool says which objects it is for, and fills in the hooks that it needs:
//
//     class WateringCan : public UserActionBase {
//         bool isAllowedForAction(const ObjectBase& obj) const override { return obj.hasBed(); }
//         void onSceneClick(const Vec3&, ObjectBase* obj) override {
//             if (obj && isAllowedForAction(*obj)) water(*obj);
//             stopTool();
//         }
//     };
//
// It is used once. Whatever it calls may replace it, as a window that opens does: it is destroyed() then, its
// handlers and whatever it gave away with whileAlive() are silent, and the call that it is in ends safely.
// Cursor, marks and input are put back for it; what else it changed it undoes in cleanUp().
#pragma once

#include <cstdint>
#include <functional>
#include <string_view>

#include "core/data/geometry.h"
#include "tessel/base/handle.h"

namespace wrenholt {

class DragManager;
class ObjectBase;
class World3DController;
class WorldUserActionManager;

class UserActionBase : public tessel::Trackable {
public:
    static constexpr uint32_t RED = 0xFF0000, GREEN = 0x00FF00;

    // Whether it can be used on the estate that is shown.
    virtual bool enabled() const;
    // Whether the bottom panel shows a button that ends it.
    virtual bool needShowCancelMovie() const { return false; }
    // Whether the player has something in hand, or open on the estate, that he may want to be rid of.
    virtual bool isInUse() const { return true; }
    // Whether two fingers zoom meanwhile.
    virtual bool allowMultiTouch() const { return true; }
    virtual bool isAllowedForAction(const ObjectBase& obj) const { return enabled(); }
    // Whether each of several quick taps on this object, or on the ground, is meant.
    virtual bool takesQuickTaps(const ObjectBase* obj) const { return false; }
    // It was replaced, and hears nothing any more.
    bool destroyed() const { return gone(); }

protected:
    friend class WorldUserActionManager;

    // How the object under the pointer stands out.
    enum class Mark { highlight, frame, both };
    explicit UserActionBase(Mark hoverMark = Mark::highlight) : hoverMark_(hoverMark) {}

    virtual void init();
    virtual void cleanUp();
    // Hands over to the default tool, unless another one has come already.
    void stopTool();

    // ---- The pointer. Over the ground there is no object. ----
    virtual void onObjectOver(ObjectBase& obj);
    virtual void onObjectOut(ObjectBase& obj) { leaveCurrentObject(); }
    // All presses, as something may be held or dragged.
    virtual void onMouseDown(ObjectBase* obj) {}
    virtual void onMouseUp() {}
    // Of quick taps only the first, unless it takes more.
    virtual void onSceneClick(const Vec3& clickPos, ObjectBase* obj);
    virtual void onFrame() {}
    // Whether this press or click isn't the first of quick ones on its object.
    static bool isFurtherTap();
    // The only sure sign of a release: none is told that happens over the interface.
    static bool isPointerHeld();

    // ---- The object under it ----
    virtual bool canSelectObjectOnOver(const ObjectBase& obj) const { return isAllowedForAction(obj); }
    virtual void setSelection(ObjectBase& obj) { mark(obj, hoverMark_); }
    virtual void unSetSelection(ObjectBase& obj);
    void mark(ObjectBase& obj, Mark how);
    // It stands before what the player works with. The one before it is itself again; null for none.
    void fadeObstacle(ObjectBase* obstacle);
    void leaveCurrentObject();
    // Last looked at or pressed
    tessel::Handle<ObjectBase> currentOverObject_;

    // It is the player's, can be chosen, and stands where he may work.
    bool isOpenToPlayer(const ObjectBase& obj) const;
    static bool isReachable(const ObjectBase& obj);
    // Slides the map if the panels would cover the buttons around the object.
    static void bringIntoTheClear(const ObjectBase& obj);
    // Tells the player, in red, why he can't.
    static void refuse(ObjectBase& obj, std::string_view textKey);

    // ---- What a tool may take for itself, until it ends at the latest ----
    static void addActionCursor(std::string_view cursor);
    // Beside a finger, that would hide it.
    static void addActionCursorRelativeScreen(std::string_view cursor);
    static void removeCursor();
    // False while a tutorial or a celebration leads the camera, and tools keep their hands off.
    static bool canDragField();
    // The map stays where it is, whatever the pointer does.
    void lockField();
    void unlockField();
    // Nothing else can be looked at or pressed.
    void acceptOnly(ObjectBase& obj);

    static WorldUserActionManager& manager();
    static World3DController& controller();
    static DragManager& dragManager();

private:
    void onObjectClickInternal(ObjectBase* obj);
    void clearObstaclFilters();

    const Mark hoverMark_;
    tessel::Handle<ObjectBase> obstacle_;  // faded
    bool hasLockedField_ = false;
    bool acceptsOnlyOne_ = false;
};

}  // namespace wrenholt
