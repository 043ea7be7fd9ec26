// A list that is dragged and wheeled, and knows the class of its icons: its entries, and how one is found.
// Windows use it as an InfiniteScrollablePanel or a MultiSizeIconsScrollablePanel.
#pragma once

#include "ui/panels/entry_match.h"
#include "ui/panels/scroll_list_base.h"

namespace wrenholt {

template <std::derived_from<GameItemIconBase> Icon, std::derived_from<ScrollListBase> Base>
class ScrollList : public Base {
public:
    using Data = typename Icon::Data;
    using Base::Base;

    // It stays where it was scrolled to, as far as the new list reaches. A search is made anew.
    void show(std::vector<Data> itemsData) {
        itemsData_ = std::move(itemsData);
        if (defaultData)
            std::fill_n(std::back_inserter(itemsData_), this->placeholdersFor(entryCount()), *defaultData);
        this->onReload();
    }
    // With the placeholders, whatever the filter.
    const std::vector<Data>& itemsData() const { return itemsData_; }
    const Data& dataAt(int index) const { return itemsData_[this->entryAt(index)]; }
    Icon* iconAt(int index) const { return static_cast<Icon*>(Base::iconAt(index)); }

    // ---- Finding an entry: by something that it equals, or by a test that it passes ----
    // Among those in sight.
    Icon* findIconWithData(const auto& wanted) const {
        for (GameItemIconBase* icon : this->objectsIcons())
            if (entryMatches(static_cast<Icon*>(icon)->data(), wanted)) return static_cast<Icon*>(icon);
        return nullptr;
    }
    // Among those that pass the filter. The icon may still be without its layout.
    Icon* scrollAtData(const auto& wanted) {
        for (int index = 0; index < this->itemsQuantity(); index++) {
            if (!entryMatches(dataAt(index), wanted)) continue;
            this->scrollAtDataIndex(index);
            return iconAt(index);
        }
        return nullptr;
    }
    // Tells in a later frame, when the icon is ready to be pointed at; with null if there is none. What is
    // wanted is kept until then, and a second call takes the place of the first.
    void scrollAtData(auto wanted, std::function<void(Icon*)> scrollComplete) {
        scrollAtData(wanted);
        this->waitForIcon([this, wanted] { return findIconWithData(wanted); },
                          [scrollComplete](auto* icon) { scrollComplete(static_cast<Icon*>(icon)); });
    }
    Icon* findDataAndSelect(const auto& wanted) {
        Icon* icon = findIconWithData(wanted);
        if (!icon) icon = scrollAtData(wanted);
        if (icon) icon->setSelected(true);
        return icon;
    }

    // What fills the last line, and the first screenful, of the lists that are shown from now on.
    std::optional<Data> defaultData;
    // In place of the icon's own onFilter().
    std::function<bool(std::string_view filterString, const Data&)> onScrollAtStringFilterCallback =
        Icon::onFilter;

private:
    int entryCount() const override { return static_cast<int>(itemsData_.size()); }
    bool passesFilter(std::string_view filterString, int entry) const override {
        return onScrollAtStringFilterCallback(filterString, itemsData_[entry]);
    }
    std::unique_ptr<GameItemIconBase> makeIcon() const override { return std::make_unique<Icon>(); }
    void setupIcon(GameItemIconBase& icon, int entry) const override {
        static_cast<Icon&>(icon).setup(itemsData_[entry]);
    }

    std::vector<Data> itemsData_;
};

}  // namespace wrenholt
