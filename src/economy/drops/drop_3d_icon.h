// A picture that leaps out of an object and lies beside it on the estate, until the pointer passes over it or
// its time is up. Then it swells, and flies on over the screen.
//
// It only watches the pointer and never catches it: what lies behind it is tapped and swept all the same.
#pragma once

#include "economy/drops/drop_2d_icon.h"

namespace wrenholt {

class Drop3DIcon : public IDropIcon {
public:
    static constexpr float DROP_SIZE = 1.2f;  // in tiles
    static constexpr float DROP_DELAY = 0.2f;

    // Drops with nearly the same seed land side by side. It counts quarters of a turn round the object.
    Drop3DIcon(DropItem& drop, float seed) : Drop3DIcon(drop, seed, 0.1f, 2) {}
    ~Drop3DIcon() override { model_->destroy(); }

    // It leaves within a second, and doesn't wait for its turn.
    void collect() override;

protected:
    // How far it may stray from its seed, and how many seconds it stays at most.
    Drop3DIcon(DropItem& drop, float seed, float spread, float disappearTime);

    virtual void touchDown() {}
    void moveTo(const Vec3& center);
    const Vec3& center() const { return center_; }

private:
    void begin() override;
    void fireDrop();
    void onFrame(float frameTime);
    bool isUnderPointer() const;
    void collectDrop();
    void handOver();

    Vec2 screenPoint() const;
    float screenSize() const;  // in pixels

    Ref<IJXObject> model_;
    Vec3 center_;
    float seed_;
    float secondsLeft_;  // from its leap on
    bool isLying_ = false;
    bool isHurried_ = false;
    std::optional<Drop2DIcon> flight_;
};

// They leap all at once and to all sides, bounce, and don't stay long.
class Drop3DIconType2 final : public Drop3DIcon {
public:
    Drop3DIconType2(DropItem& drop, float seed) : Drop3DIcon(drop, seed, 7, 0.7f) {
        params_.simulataneousDrop = true;
    }

private:
    void touchDown() override;
};

}  // namespace wrenholt
