// A row of tabs around its anchor, of which one is always chosen. Where there are more than it has room for,
// arrows move it. It is a member of its window:
//
//     TabRow<> tabs_{*this, 5};
//
//     tabs_.attachPanel(getChild("TabsAnchor"));   // in the layout: {"use": "tabs"}
//     tabs_.show({{text.get("uiAll"), "", "icon_storage"}, {text.get("uiHarvest"), "harvest",
//     "icon_harvest"}}); tabs_.onTabChanged.add(this, &StorageWindow::refreshWindow);
//
//     const std::string department = tabs_.selected();
#pragma once

#include "ui/icons/window_tab_icon.h"
#include "ui/panels/scrollable_panel.h"

namespace wrenholt {

template <std::derived_from<WindowSimpleTabIcon> Icon = WindowTabIcon>
class TabRow : public ScrollablePanel<Icon> {
public:
    TabRow(IParentPanel& parent, int columns, const Vec2& cellSize = Icon::CELL_SIZE)
        : TabRow(parent, {.tableSize = {1, columns},
                          .itemsCellSize = cellSize,
                          .centerByX = true,
                          .scrollItemsCount = 1,
                          .name = "Tabs"}) {}
    // For tabs that stand otherwise, as in a column.
    TabRow(IParentPanel& parent, PanelSettings settings)
        : ScrollablePanel<Icon>(parent, std::move(settings)) {
        this->selectedIconHandlerCallback.add(this, [this](Icon& icon) {
            const WindowTabData tab = icon.data();
            if (std::exchange(selectedTab_, tab) != tab) onTabChanged.raise(tab);
        });
    }

    // The chosen tab stays if it is among them; else it is the first one. Badges are asked anew.
    void show(std::vector<WindowTabData> tabs) {
        ScrollablePanel<Icon>::show(std::move(tabs));
        if (!this->selectedEntry()) selectFirst();
    }
    // Tells of it even if it was chosen before.
    void selectFirst() {
        selectedTab_ = {};
        this->resetSelectedIcon();
        this->scrollAtDataIndex(0);
        if (this->cellCount() > 0 && this->itemsQuantity() > 0) this->icon(0).setSelected(true);
    }
    // What no tab stands for changes nothing.
    void select(const TabPayload& data) {
        if (std::ranges::any_of(this->itemsData(), standsFor(data))) this->findDataAndSelect(standsFor(data));
    }
    // Among those in sight.
    Icon* findTab(const TabPayload& data) const { return this->findIconWithData(standsFor(data)); }

    // An empty one while there are no tabs.
    const WindowTabData& selectedTab() const { return selectedTab_; }
    // What it stands for.
    template <class Value = std::string>
    Value selected() const {
        return selectedTab_.data.template as<Value>();
    }

    tessel::Event<const WindowTabData&> onTabChanged;

private:
    static auto standsFor(const TabPayload& data) {
        return [&data](const WindowTabData& tab) { return tab.data.equals(data); };
    }

    WindowTabData selectedTab_;
};

// A second row of small tabs. Its anchor is their background, {"use": "sub-tabs"}, which it keeps as wide as
// they are together.
template <class Icon = WindowSubTabIcon>
class SubTabControl : public TabRow<Icon> {
public:
    using TabRow<Icon>::TabRow;

    void alignIcons() override {
        TabRow<Icon>::alignIcons();
        this->view()->parent()->setWidth(this->settings().itemsCellSize.x * this->countVisiblesIcons());
    }
};

}  // namespace wrenholt
