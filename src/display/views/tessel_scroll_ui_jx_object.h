// A list of any length whose icons all have one size. Only those in sight exist, so ten thousand rows cost no
// more than ten:
//
//     list->init({.itemSize = {600, 90}},
//                {.itemInstantiator = [this] { return makeRow(); },
//                 .itemInitializator = [this](int index, GameItemIconBase& row) { fill(row, friends_[index]);
//                 }, .itemLiberator = [](GameItemIconBase&) {}});
//     list->initData(friends_.size());
#pragma once

#include <map>

#include "display/views/scroll_area.h"

namespace wrenholt {

class TesselScrollUIJXObject : public ScrollArea {
public:
    explicit TesselScrollUIJXObject(Clipped clipped = Clipped::yes) : ScrollArea(clipped) {}
    // A copy is to be set up like a new one.
    TesselScrollUIJXObject(const TesselScrollUIJXObject& other) : ScrollArea(other) {}

    struct Settings {
        Orientation orientation = Orientation::Vertical;
        Vec2 itemSize = Vec2(100);
        int lineLength = 1;                // icons side by side in a row, or in a column
        bool centerByOrientation = false;  // where they don't fill the list
        // How much smaller the list's window is than the list, at its end and at its beginning.
        Vec2 maskViewPortShift = Vec2(0);
    };
    void init(const Settings& settings, ScrollIcons icons);
    // What is shown while there is more above, or to the left, and below, or to the right.
    void setShadows(const Ref<IJXObject>& top, const Ref<IJXObject>& bottom);

    // There are so many things now, and all that are in sight are shown anew.
    void initData(int count);
    // To the line with this one, whose icons are there at once.
    void scrollTo(int index);

    tessel::Event<int, int> onVisibleItemsChanged;  // the first and the last one

    std::shared_ptr<Component> copy() const override {
        return std::make_shared<TesselScrollUIJXObject>(*this);
    }

private:
    void refresh() override;
    void showIcons(int first, int end);
    float lineSize() const { return settings_.itemSize[axis()]; }

    Settings settings_;
    Ref<IJXObject> topShadow_, bottomShadow_;
    int count_ = 0;
    std::map<int, tessel::Handle<GameItemIconBase>> icons_;  // those in sight, by their index
};

}  // namespace wrenholt
