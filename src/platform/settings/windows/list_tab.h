// A page of the settings that is one column of rows, with a bar beside it where they don't fit. Its layout
// has "Mask", "PanelAnchor" in that, and "Scrollbar".
#pragma once

#include "ui/controls/scrollbar_control.h"
#include "ui/panels/vertical_static_panel.h"
#include "ui/windows/window_part.h"

namespace wrenholt {

// The icon tells its CELL_SIZE.
template <class Icon>
class ListTab : public WindowPart {
public:
    using WindowPart::WindowPart;

protected:
    // It stays where it was scrolled to while the number of rows does.
    void showRows(std::vector<typename Icon::Data> rows) {
        if (list_ && list_->objectsIcons().size() == rows.size()) {
            const float y = list_->view()->y();
            list_->reloadPanelData(std::move(rows));
            return list_->view()->setY(y);
        }
        scroll_.reset();
        list_.emplace(*this, PanelSettings{.tableSize = {static_cast<int>(rows.size()), 1},
                                           .itemsCellSize = Icon::CELL_SIZE});
        list_->attachPanel(getChild("PanelAnchor"));
        list_->reloadPanelData(std::move(rows));
        scroll_.emplace(list_->view(), getChild("Mask"), getChild("Scrollbar")).onContentUpdated();
        scroll_->setDefaultPosition(Align::UpperCenter);
    }

private:
    std::optional<VerticalStaticPanel<Icon>> list_;
    std::optional<ScrollbarControl> scroll_;
};

}  // namespace wrenholt
