// The tabs of the unions' window: the large ones at its sides, which are pictures, and those that its pages
// have of their own, in a SubTabControl<UnionWindowSubTabIcon>.
#pragma once

#include "ui/icons/picture_tab_icon.h"
#include "ui/icons/window_tab_icon.h"

namespace wrenholt {

class UnionWindowTabIcon : public PictureTabIcon {
public:
    static constexpr Vec2 CELL_SIZE{173, 150};

    // "UnionWindowLeftTabIcon", or the right one.
    explicit UnionWindowTabIcon(const std::string& name)
        : PictureTabIcon("windows/QZ" + name + ".json", name, {102, 99}) {}
};

class UnionWindowSubTabIcon : public WindowSubTabIcon {
public:
    static constexpr Vec2 CELL_SIZE{260, 72};

    UnionWindowSubTabIcon()
        : WindowSubTabIcon("windows/QZUnionWindowSubTabIcon.json", "UnionWindowSubTabIcon",
                           {.scaleFactor = {1.01f, 1.05f, 1.05f},
                            .select = "SubTabOn",
                            .selectText = "SubTabOnText",
                            .off = "SubTabOff",
                            .offText = "SubTabOffText"}) {}
};

}  // namespace wrenholt
