// A list whose icons have sizes of their own. All of them exist, one after the other, so it is for short
// lists. Once the panel has given them their sizes it calls refreshContentSize().
#pragma once

#include "display/views/scroll_area.h"

namespace wrenholt {

class TesselStretchableScrollUIJXObject : public ScrollArea {
public:
    TesselStretchableScrollUIJXObject() : ScrollArea(Clipped::yes) {}
    // A copy is to be set up like a new one.
    TesselStretchableScrollUIJXObject(const TesselStretchableScrollUIJXObject& other) : ScrollArea(other) {}

    struct Settings {
        Orientation orientation = Orientation::Vertical;
        Vec2 viewPortSize = Vec2(100);
        Vec2 paddings = Vec2(0);           // before the first icon and after the last one
        bool centerByOrientation = false;  // when they don't fill the list
    };
    void init(const Settings& settings, ScrollIcons icons);
    // It is taken before any is made.
    void addPreloadedIcon(GameItemIconBase& icon);

    void initData(int count);
    void refreshContentSize();
    void scrollTo(int index);

    std::shared_ptr<Component> copy() const override {
        return std::make_shared<TesselStretchableScrollUIJXObject>(*this);
    }

private:
    Settings settings_;
    std::vector<tessel::Handle<GameItemIconBase>> icons_;
};

}  // namespace wrenholt
