// Cards in two rows, which are dragged sideways. As few as fit into one row stand in the middle of the page,
// and are the larger the fewer they are:
//
//     UnionCards<UnionsListItemIcon> unions_{*this, 5, {289, 349}};
//
//     unions_.attach(getChild("UnionsListAnchor"), getChild("UnionsListLeftArrow"), getChild("..."));
//     unions_.show(std::move(unions));
#pragma once

#include "ui/panels/infinite_scrollable_panel.h"

namespace wrenholt {

template <class Icon>
class UnionCards {
public:
    UnionCards(IParentPanel& page, int columns, const Vec2& cellSize)
        : columns_(columns), oneRow_(page, settings(1, cellSize)), twoRows_(page, settings(2, cellSize)) {}

    void attach(const Ref<IJXObject>& anchor, const Ref<IJXObject>& leftArrow,
                const Ref<IJXObject>& rightArrow) {
        oneRow_.attachPanel(anchor);
        twoRows_.attachPanel(anchor);
        twoRows_.attachArrows(leftArrow, rightArrow);
    }
    void show(std::vector<typename Icon::Data> cards) {
        const bool areFew = std::ssize(cards) <= columns_;
        // The empty one would take the clicks.
        oneRow_.setActive(areFew);
        const float room = static_cast<float>(columns_) / std::max<size_t>(cards.size(), 1);
        oneRow_.view()->setScale(Vec3(std::clamp(room, 1.0f, 1.5f)));
        twoRows_.setActive(!areFew);
        oneRow_.show(areFew ? cards : std::vector<typename Icon::Data>());
        twoRows_.show(areFew ? std::vector<typename Icon::Data>() : std::move(cards));
    }

private:
    InfinitePanelSettings settings(int rows, const Vec2& cellSize) const {
        return {.orientation = Orientation::Horizontal,
                .tableSize = {rows, columns_},
                .itemsCellSize = cellSize,
                .centerByOrientation = true};
    }

    int columns_;
    InfiniteScrollablePanel<Icon> oneRow_, twoRows_;
};

}  // namespace wrenholt
