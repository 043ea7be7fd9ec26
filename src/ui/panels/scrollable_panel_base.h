// The pages of a ScrollablePanel: which entry stands in which cell, the arrows, the dots and the search. It
// knows the entries only by their places in the list.
#pragma once

#include "ui/panels/paginator.h"

namespace wrenholt {

class TextInput;
struct ItemMeta;

class ScrollablePanelBase : public PanelBase, public IPaginatorTarget {
public:
    using PanelBase::PanelBase;

    // ---- What turns the pages. Each is only seen while it has something to do ----
    void attachArrows(const Ref<IJXObject>& left, const Ref<IJXObject>& right);
    void attachArrowsBackgrounds(const Ref<IJXObject>& left, const Ref<IJXObject>& right);
    // The first one stays.
    void attachPaginator(std::unique_ptr<IPaginator> paginator);
    void attachPaginator(const Ref<IJXObject>& parentView, const PaginatorSettings& settings = {}) {
        attachPaginator(std::make_unique<Paginator>(parentView, *this, settings));
    }

    // ---- Pages ----
    int itemsPerPage() const override { return settings().tableSize.itemsPerTable(); }
    // Of the entries that pass the filter, here and below.
    int itemsQuantity() const override { return static_cast<int>(shown_.size()); }
    // The entry in the first cell.
    int currentScrollIndex() const override { return currentScrollIndex_; }
    int scrollItemsCount() const;
    int currentScrollPage() const { return currentScrollIndex_ / scrollItemsCount(); }
    int scrollCount() const { return (itemsQuantity() + scrollItemsCount() - 1) / scrollItemsCount(); }
    int countVisiblesIcons() const {
        return std::clamp(itemsQuantity() - currentScrollIndex_, 0, itemsPerPage());
    }
    bool canScrollLeft() const { return currentScrollIndex_ > 0; }
    bool canScrollRight() const { return currentScrollIndex_ + itemsPerPage() < itemsQuantity(); }

    // Puts the entries of the page into the icons. By the time they get them, the grid is in its place.
    void refreshPageContent();
    void scrollLeft();
    void scrollRight();
    // On, and from the last page to the first.
    void scroll();
    // An index outside the list means the first page.
    void scrollAtDataIndex(int index) override;
    void scrollAtByIconIndex(int iconIndex) { showFrom(currentScrollIndex_ + iconIndex); }
    // From the next refresh on.
    void resetPage() { currentScrollIndex_ = 0; }
    // For a list on a card, which shows one thing after another: the next one's begins on its first page.
    void setOwner(int64_t id) {
        if (std::exchange(owner_, id) != id) resetPage();
    }

    // The selection stays with its entry while the pages turn, until this is called.
    void resetSelectedIcon() override;

    // ---- Searching ----
    // Shows the first page of what passes; with an empty text that is everything.
    void setFilter(std::string filterString);
    // From the next refresh on.
    void resetFilter();
    bool hasFilter() const { return !filterString_.empty(); }
    // What the player types there is the filter, in lower case.
    void applySearchMovie(TextInput& input, std::function<void()> onResetComplete = {});
    void applySearchMovieText(const std::string& text);
    void resetSearchMovieText();

    // ---- For a command's client parameters, so that its rewards fly out of their icons ----
    ParametersCollection completeVisualParams() const;
    // For icons that don't tell their item: these are the items of the entries, in their order.
    ParametersCollection getIconsStartParams(const std::vector<const ItemMeta*>& itemsMeta) const;

    tessel::Event<> onBeforeRefreshCallBack;
    tessel::Event<> onUpdatePaginatorCallback;
    tessel::Event<> onFinishRefreshCallback;
    tessel::Event<> onScrollCallback;  // after a turn by an arrow or by scroll()

protected:
    // A place in the whole list; none for a cell beyond its end.
    using Entry = std::optional<int>;

    virtual int entryCount() const = 0;
    virtual bool passesFilter(std::string_view filterString, int entry) const = 0;
    virtual bool hasDefaultData() const = 0;
    virtual void updateIcon(int cell, Entry entry) = 0;

    // There is another list, in which this is the selected entry.
    void onReload(Entry selected);
    Entry selectedEntry() const { return selectedEntry_; }
    Entry entryIn(int cell) const;
    // Drops the filter, and shows the whole page that the entry is on, or else the first one.
    void scrollAtEntry(Entry entry);

    void setSelectedIcon(GameItemIconBase* icon) override;
    int iconsCount() const override { return itemsQuantity(); }

private:
    void filter();
    void showFrom(int index);
    void turnTo(int index);
    void recreateArrows();

    std::vector<int> shown_;  // the entries that pass the filter
    std::string filterString_;
    int currentScrollIndex_ = 0;
    int64_t owner_ = 0;
    Entry selectedEntry_;

    Ref<IJXObject> leftUIArrow_, rightUIArrow_;
    Ref<IJXObject> leftUIArrowBackground_, rightUIArrowBackground_;
    std::unique_ptr<IPaginator> paginator_;
    tessel::Handle<TextInput> searchMovie_;
};

}  // namespace wrenholt
