// A list that is shown page by page: the icons stay in their grid, and the entries move through them. It is a
// member of its window:
//
//     ScrollablePanel<GiftIcon> gifts_{*this, {.tableSize = {2, 4}, .itemsCellSize = {220, 260}}};
//
//     void initWindowResources() override {
//         gifts_.attachPanel(getChild("GiftsAnchor"));
//         gifts_.attachArrows(getChild("ArrowLeft"), getChild("ArrowRight"));
//         gifts_.attachPaginator(getChild("PaginatorAnchor"));
//     }
//     void onRefreshWindow() override { gifts_.show(GiftManager::instance().gifts()); }
//
// A new list keeps the page as far as it reaches, and the selection if it has an equal entry. Among entries
// without an == it keeps its place while the list keeps its length.
#pragma once

#include "ui/panels/entry_match.h"
#include "ui/panels/scrollable_panel_base.h"

namespace wrenholt {

template <class Icon>
class ScrollablePanel : public Panel<Icon, ScrollablePanelBase> {
public:
    using Data = typename Icon::Data;
    using Panel<Icon, ScrollablePanelBase>::Panel;

    void show(std::vector<Data> itemsData) {
        reloadPanelData(std::move(itemsData));
        this->refreshPageContent();
    }
    // Takes the list, and leaves the icons as they are until the next refresh.
    void reloadPanelData(std::vector<Data> itemsData) {
        const std::vector<Data> former = std::exchange(itemsData_, std::move(itemsData));
        const Entry selected = this->selectedEntry();
        this->onReload(selected ? follow(former, *selected) : std::nullopt);
    }
    // Whatever the filter.
    const std::vector<Data>& itemsData() const { return itemsData_; }

    // ---- Finding an entry: by something that it equals, or by a test that it passes ----
    // On this page.
    Icon* findIconWithData(const auto& wanted) const {
        for (int cell = 0; cell < this->cellCount(); cell++)
            if (Icon& icon = this->icon(cell);
                icon.visible() && icon.hasData() && entryMatches(icon.data(), wanted))
                return &icon;
        return nullptr;
    }
    // In the whole list: it drops the filter and turns to the entry's page, or else to the first one.
    Icon* scrollAtData(const auto& wanted) {
        this->scrollAtEntry(findEntry(wanted));
        return findIconWithData(wanted);
    }
    void findDataAndSelect(const auto& wanted) {
        Icon* icon = findIconWithData(wanted);
        if (!icon) icon = scrollAtData(wanted);
        if (icon) icon->setSelected(true);
    }

    // What the cells beyond the list show; without it they are hidden.
    std::optional<Data> defaultData;
    // In place of the icon's own onFilter() and setup().
    std::function<bool(std::string_view filterString, const Data&)> onScrollAtStringFilterCallback =
        Icon::onFilter;
    std::function<void(Icon&, const Data&)> onUpdateIconDataHandlerCallback = &Icon::setup;

private:
    using Entry = ScrollablePanelBase::Entry;

    // Where the entry is now that stood there in the former list.
    Entry follow(const std::vector<Data>& former, int entry) const {
        if constexpr (std::equality_comparable<Data>)
            return entry < entryCount() && itemsData_[entry] == former[entry] ? entry
                                                                              : findEntry(former[entry]);
        else
            return former.size() == itemsData_.size() ? Entry(entry) : std::nullopt;
    }
    Entry findEntry(const auto& wanted) const {
        for (int entry = 0; entry < entryCount(); entry++)
            if (entryMatches(itemsData_[entry], wanted)) return entry;
        return {};
    }

    int entryCount() const override { return static_cast<int>(itemsData_.size()); }
    bool passesFilter(std::string_view filterString, int entry) const override {
        return onScrollAtStringFilterCallback(filterString, itemsData_[entry]);
    }
    bool hasDefaultData() const override { return defaultData.has_value(); }
    void updateIcon(int cell, Entry entry) override {
        onUpdateIconDataHandlerCallback(this->icon(cell), entry ? itemsData_[*entry] : *defaultData);
    }

    std::vector<Data> itemsData_;
};

}  // namespace wrenholt
