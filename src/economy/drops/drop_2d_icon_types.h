// The other ways in which a picture flies over the screen.
#pragma once

#include "display/views/tessel_popup_notifications_view.h"
#include "economy/drops/drop_2d_icon.h"

namespace wrenholt {

// The rewards of a window: they scatter, and then one after the other swings back and homes in.
class Drop2DIconType2 final : public Drop2DIcon {
public:
    explicit Drop2DIconType2(DropItem& drop) : Drop2DIcon(drop, 0.04f, 0) {}

private:
    void fly() override;
    void swing();
    void homeIn();
};

// They gather about the middle of the screen first.
class Drop2DIconType3 final : public Drop2DIcon {
public:
    explicit Drop2DIconType3(DropItem& drop) : Drop2DIcon(drop, 0) {}

private:
    void fly() override;
};

// What an object has cost or given rises over it, with its number beside it.
class Drop2DIconType4 final : public Drop2DIcon {
public:
    using Drop2DIcon::Drop2DIcon;

private:
    void prepare() override;
    void fly() override;

    TesselPopupNotificationsView dropNotification_;
};

// One of a stream that winds a little.
class Drop2DIconType5 final : public Drop2DIcon {
public:
    explicit Drop2DIconType5(DropItem& drop) : Drop2DIcon(drop, 0.05f) {}

private:
    void prepare() override;
    void fly() override;
};

}  // namespace wrenholt
