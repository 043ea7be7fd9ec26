// One column that shows a whole short list at once, mostly in an area that scrolls. It is made with a row for
// each entry, and its view is as large as they are together.
#pragma once

#include "ui/panels/panel_base.h"

namespace wrenholt {

template <class Icon>
class VerticalStaticPanel : public Panel<Icon> {
public:
    using Panel<Icon>::Panel;

    // Entries beyond the icons aren't shown; icons beyond the entries stay as they are.
    void reloadPanelData(std::vector<typename Icon::Data> itemsData) {
        itemsData_ = std::move(itemsData);
        refreshPageContent();
    }
    void refreshPageContent() {
        const Vec2& cell = this->settings().itemsCellSize;
        const int entries = static_cast<int>(itemsData_.size()), icons = this->cellCount();
        this->view()->setWidth(cell.x);
        this->view()->setHeight(cell.y * entries);
        this->view()->setY(this->settings().panelCorrection.y - cell.y * entries / 2);
        for (int row = 0; row < std::min(entries, icons); row++) {
            Icon& icon = this->icon(row);
            icon.setup(itemsData_[row]);
            icon.setVisible(true);
            icon.view()->setY(cell.y * ((icons - 1) / 2.0f - row));
        }
    }

private:
    std::vector<typename Icon::Data> itemsData_;
};

}  // namespace wrenholt
