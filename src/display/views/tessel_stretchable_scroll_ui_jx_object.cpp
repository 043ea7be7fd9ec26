/*
 * A list whose icons may differ in size, so all of them exist at once. initData() only takes the
 * icons; refreshContentSize() measures them and puts them one behind the other, so their sizes
 * must be settled before it runs.
 */
#include "display/views/tessel_stretchable_scroll_ui_jx_object.h"

namespace wrenholt {

void TesselStretchableScrollUIJXObject::init(const Settings& settings, ScrollIcons icons) {
    ScrollArea::init(settings.orientation, std::move(icons));
    settings_ = settings;
    content().setSize(settings.viewPortSize);
}

void TesselStretchableScrollUIJXObject::addPreloadedIcon(GameItemIconBase& icon) {
    addChild(icon.view());
    freeIcon(&icon);
}

void TesselStretchableScrollUIJXObject::initData(int count) {
    if (gone()) return;  // a stand-in has nobody to make its icons
    for (const auto& icon : icons_)
        freeIcon(icon.get());
    icons_.clear();
    for (int index = 0; index < count; index++)
        icons_.emplace_back(takeIcon(index));
}

void TesselStretchableScrollUIJXObject::refreshContentSize() {
    Vec2 place(0);
    // A reference into place, so raising it moves the next icon along. With paddings of 10 and 20
    // and heights of 50 and 70, the icons stand at 10 and 60 and the content is 150 long.
    float& end = place[axis()];
    end = settings_.paddings.x;
    for (const auto& icon : icons_) {
        if (!icon) continue;
        placeIcon(*icon, place);
        end += axis() == 1 ? icon->view()->height() : icon->view()->width();
    }
    end += settings_.paddings.y;
    resizeContent(end, settings_.centerByOrientation);
    if (!icons_.empty()) scroll().setWheelDistance(end / static_cast<float>(icons_.size()) / 4);
}

void TesselStretchableScrollUIJXObject::scrollTo(int index) {
    float way = 0;
    for (int before = 0; before < std::min<int>(index, icons_.size()); before++)
        if (const auto& icon = icons_[before])
            way += axis() == 1 ? icon->view()->height() : icon->view()->width();
    // The leading padding isn't counted, so it stays in sight before the icon. An index past the
    // last icon scrolls to the end.
    setScrolled(index < std::ssize(icons_) ? way : lastScroll());
}

}  // namespace wrenholt
