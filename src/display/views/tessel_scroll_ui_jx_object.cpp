/*
 * Keeps icons only for the lines in sight. initData() sizes the content for all things, refresh()
 * turns the scrolled distance into a range of indices, and showIcons() frees the icons that left
 * the range and takes those that are new. init() and setShadows() have to come before initData(),
 * as refresh() uses the settings and both shadows unchecked.
 */
#include "display/views/tessel_scroll_ui_jx_object.h"

namespace wrenholt {

void TesselScrollUIJXObject::init(const Settings& settings, ScrollIcons icons) {
    ScrollArea::init(settings.orientation, std::move(icons));
    settings_ = settings;
    // Both are divided by later, the size through lineSize(), so neither may be 0.
    settings_.lineLength = std::max(settings.lineLength, 1);
    settings_.itemSize = glm::max(settings.itemSize, Vec2(1));
    const Vec2 shift = settings.maskViewPortShift;
    viewport().setEdges(axis() == 1 ? tessel::Vec4(0, shift.y, 0, shift.x)
                                    : tessel::Vec4(shift.y, 0, shift.x, 0));
    content().setSize(settings_.itemSize * static_cast<float>(settings_.lineLength));
    scroll().setWheelDistance(lineSize() / 4);
}

void TesselScrollUIJXObject::setShadows(const Ref<IJXObject>& top, const Ref<IJXObject>& bottom) {
    topShadow_ = top;
    bottomShadow_ = bottom;
    for (const Ref<IJXObject>& shadow : {top, bottom}) {
        shadow->setEnable(false);
        shadow->setActive(false);
    }
}

void TesselScrollUIJXObject::initData(int count) {
    if (gone()) return;  // a stand-in has nobody to make its icons
    // Emptying the list first makes all icons be filled anew. Otherwise those whose index stays in
    // sight would keep their old content.
    showIcons(0, 0);
    count_ = std::max(count, 0);
    // Rounded up, so a last line that isn't full counts: 7 things in lines of 3 give (7 + 2) / 3 =
    // 3.
    const int lines = (count_ + settings_.lineLength - 1) / settings_.lineLength;
    resizeContent(static_cast<float>(lines) * lineSize(), settings_.centerByOrientation);
    refresh();
}

void TesselScrollUIJXObject::scrollTo(int index) {
    const int line = std::clamp(index, 0, std::max(count_ - 1, 0)) / settings_.lineLength;
    setScrolled(static_cast<float>(line) * lineSize());
    refresh();
}

void TesselScrollUIJXObject::refresh() {
    // A line that shows by no more than a rounding error isn't in sight.
    constexpr float sliver = 0.25f;
    const float start = std::max(scrolled(), 0.0f);
    const int firstLine = static_cast<int>((start + sliver) / lineSize());
    const int endLine = static_cast<int>(std::ceil((start + room() - sliver) / lineSize()));
    // The last line may not be full, so both ends stop at count_.
    showIcons(std::min(firstLine * settings_.lineLength, count_),
              std::min(endLine * settings_.lineLength, count_));
    topShadow_->setActive(start > 0);
    bottomShadow_->setActive(start + sliver < length() - room());
}

void TesselScrollUIJXObject::showIcons(int first, int end) {
    // The indices in icons_ follow each other without gaps, so comparing the first and the last is
    // enough.
    const bool same = !icons_.empty() && icons_.begin()->first == first && icons_.rbegin()->first == end - 1;
    if (same || (icons_.empty() && first == end)) return;
    std::erase_if(icons_, [&](const auto& entry) {
        const bool leaves = entry.first < first || entry.first >= end;
        if (leaves) freeIcon(entry.second.get());
        return leaves;
    });
    for (int index = first; index < end; index++) {
        if (!icons_.contains(index)) {
            GameItemIconBase& icon = takeIcon(index);
            // Vec2 takes the column for both axes, and the next line overwrites the scrolling one
            // with the line number. In a vertical list with 3 in a line, index 7 gets (1, 2),
            // which is (100, 200) for items of 100.
            Vec2 place(index % settings_.lineLength);
            place[axis()] = static_cast<float>(index / settings_.lineLength);
            placeIcon(icon, place * settings_.itemSize);
            icons_[index] = icon;
        }
        // Later ones cover earlier ones.
        if (const auto& icon = icons_[index]) icon->view()->object().setPlace(index - first);
    }
    if (first < end) onVisibleItemsChanged.raise(first, end - 1);
}

}  // namespace wrenholt
