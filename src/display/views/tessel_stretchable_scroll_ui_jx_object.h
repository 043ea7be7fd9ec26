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
        // Taken before any is made.
        std::vector<GameItemIconBase*> preloadedIcons = {};
    };
    void init(const Settings& settings, ScrollIcons icons);

    void initData(int count);
    void refreshContentSize();
    void scrollTo(int index);

    bool contentInUpperPosition() const { return scrolled() < POSITIONING_ERROR; }
    bool contentInLowerPosition() const { return scrolled() > lastScroll() - POSITIONING_ERROR; }

    std::shared_ptr<Component> copy() const override {
        return std::make_shared<TesselStretchableScrollUIJXObject>(*this);
    }

private:
    static constexpr float POSITIONING_ERROR = 5;

    Settings settings_;
    std::vector<tessel::Handle<GameItemIconBase>> icons_;
};

}  // namespace wrenholt
