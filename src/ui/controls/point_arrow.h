// A red arrow that swings towards what the player should look at. It is a member of whoever points:
//
//     arrow_.showOnToDisplayElement(buyButton, AlignPointArrow::Left);
//     arrow_.showByCoords(pixel, AlignPointArrow::Top, {.untilTap = true});
//
// One that is visible stays as it is, however it is shown again; one that was hidden can be shown anew. At an
// object of the estate points that object's GameObjectUI.
#pragma once

#include "ui/controls/image_item.h"
#include "ui/windows/ui_entity.h"

namespace wrenholt {

class ObjectBase;

// The side of its target on which the arrow stands.
enum class AlignPointArrow { Left, Right, Bottom, Top };

struct PointArrowPlacement {
    Vec2 shift = Vec2(0);  // further away from the target, and right or up along it
    bool untilTap =
        false;  // it goes with its target, or as soon as the player taps anything of the interface
    Ref<IJXObject> parent = {};  // without one, it is over all windows
};

class PointArrow : public UIEntity {
public:
    static constexpr float DEFAULT_WIDTH = 99, DEFAULT_HEIGHT = 161;

    PointArrow() : PointArrow("PointArrow") {}
    explicit PointArrow(const std::string& name, const Size& size = {DEFAULT_WIDTH, DEFAULT_HEIGHT})
        : UIEntity(name), size_(size) {}

    ~PointArrow() override;

    // Where it stands, and turned as it is.
    void show(const Ref<IJXObject>& parent);
    // It keeps up with the element, as with a panel that is still sliding in.
    void showOnToDisplayElement(const Ref<IJXObject>& element, AlignPointArrow align,
                                const PointArrowPlacement& placement = {});
    // The point is in pixels from the lower left.
    void showByCoords(const Vec2& point, AlignPointArrow align, const PointArrowPlacement& placement = {});
    void hide();

    bool visible() const { return view()->active(); }
    void setVisible(bool visible) { view()->setActive(visible); }

    // Above the object, so far to its side. Its parent must be centred on the screen.
    void alignToGameObjectTop(const ObjectBase& obj, float shiftX = 0);
    // How large what points at objects is drawn: smaller on small screens.
    static float scaleOverObjects();

    // ---- For whoever plays without eyes ----
    // One of these is set.
    struct Target {
        Ref<IJXObject> element = {};
        tessel::Handle<const ObjectBase> object = {};
        std::optional<Vec2> point = {};
    };
    // Of the arrow that was shown last, among those that are visible. Nothing if there is none.
    static std::optional<Target> latestTarget();

private:
    void showAt(Target target, AlignPointArrow align, const PointArrowPlacement& placement);
    void placeBesideTarget();
    void swing(float from, float to);

    static inline std::vector<const PointArrow*> shown_;

    Target target_;
    AlignPointArrow align_ = AlignPointArrow::Top;
    Vec2 shift_ = Vec2(0);
    bool untilTap_ = false;
    Size size_;
    ImageItem imageItem_;
};

}  // namespace wrenholt
