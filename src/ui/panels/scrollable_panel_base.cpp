/*
 * Shows a filtered list in a fixed grid by moving a start index through it. Cell number plus
 * currentScrollIndex_ gives a place in shown_, and that gives the entry in the whole list.
 * Turning, searching and jumping all end in showFrom(), which sets the start and refills the grid
 * through refreshPageContent(). The selection is kept as an entry and not as a cell, so it
 * survives both page turns and filters. After entries or filter change, filter() must run before
 * any index is used.
 */
#include "ui/panels/scrollable_panel_base.h"

#include "economy/drops/drop_helper.h"
#include "objects/model/item_meta.h"
#include "tessel/data/unicode.h"
#include "ui/controls/text_input.h"

namespace wrenholt {

// ---- What turns the pages ----

void ScrollablePanelBase::attachArrows(const Ref<IJXObject>& left, const Ref<IJXObject>& right) {
    leftUIArrow_ = left;
    rightUIArrow_ = right;
    const ButtonSettings button{.sound = Sounds::windowPageScroll, .quickTaps = true};
    ButtonHelper::setupButton(left, this, &ScrollablePanelBase::scrollLeft, {}, button);
    ButtonHelper::setupButton(right, this, &ScrollablePanelBase::scrollRight, {}, button);
}

void ScrollablePanelBase::attachArrowsBackgrounds(const Ref<IJXObject>& left, const Ref<IJXObject>& right) {
    leftUIArrowBackground_ = left;
    rightUIArrowBackground_ = right;
}

void ScrollablePanelBase::attachPaginator(std::unique_ptr<IPaginator> paginator) {
    if (!paginator_) paginator_ = std::move(paginator);
}

void ScrollablePanelBase::recreateArrows() {
    leftUIArrow_->setActive(canScrollLeft());
    rightUIArrow_->setActive(canScrollRight());
    onUpdatePaginatorCallback.raise();
    if (paginator_) paginator_->update(currentScrollPage());
    const bool hasPages = canScrollLeft() || canScrollRight();
    leftUIArrowBackground_->setActive(hasPages);
    rightUIArrowBackground_->setActive(hasPages);
}

// ---- Pages ----

int ScrollablePanelBase::scrollItemsCount() const {
    // Without a step of its own the list turns by whole pages. The result is at least 1, because
    // currentScrollPage() and scrollCount() divide by it.
    return settings().scrollItemsCount > 0 ? settings().scrollItemsCount : std::max(itemsPerPage(), 1);
}

ScrollablePanelBase::Entry ScrollablePanelBase::entryIn(int cell) const {
    // With a start of 8, cell 2 shows the entry at shown_[10]. If only 10 entries pass the filter,
    // that cell has none.
    const int index = currentScrollIndex_ + cell;
    return index < itemsQuantity() ? Entry(shown_[index]) : std::nullopt;
}

void ScrollablePanelBase::onReload(Entry selected) {
    selectedEntry_ = selected;
    filter();
    // A shorter list falls back to the start of its last page: with a step of 8 and 17 entries
    // there are 3 pages, so the start becomes 16. An empty list has 0 pages, and the maximum turns
    // -8 into 0.
    if (currentScrollIndex_ >= itemsQuantity())
        currentScrollIndex_ = std::max(0, scrollItemsCount() * (scrollCount() - 1));
    if (hasFilter())
        showFrom(0);
    else
        recreateArrows();
}

void ScrollablePanelBase::refreshPageContent() {
    onBeforeRefreshCallBack.raise();
    // Resetting the icon also forgets the entry, so the entry is saved around the call. It is read
    // after the event above, so a selection changed by a handler counts.
    const Entry selected = selectedEntry_;
    resetSelectedIcon();
    selectedEntry_ = selected;

    // All cells get their visibility before alignIcons(), since an alignment may depend on which
    // icons are seen. Only the second loop fills them.
    for (const auto& icon : objectsIcons()) {
        icon->desetup();
        icon->setVisible(entryIn(icon->iconIndex()) || hasDefaultData());
        if (!icon->visible()) icon->processIconWithoutData();
    }
    alignIcons();
    for (const auto& icon : objectsIcons()) {
        const Entry entry = entryIn(icon->iconIndex());
        if (entry || hasDefaultData()) updateIcon(icon->iconIndex(), entry);
        // The first test matters: a cell with default data has no entry, and without a selection
        // it would equal the empty selectedEntry_ and be marked.
        if (entry && entry == selectedEntry_) icon->setSelected(true);
    }
    recreateArrows();
    onFinishRefreshCallback.raise();
}

void ScrollablePanelBase::showFrom(int index) {
    // A step to the left may reach below zero: from 3 with a step of 8 it would be -5, and the
    // first page is shown.
    currentScrollIndex_ = std::max(index, 0);
    refreshPageContent();
}

void ScrollablePanelBase::turnTo(int index) {
    showFrom(index);
    onScrollCallback.raise();
}

void ScrollablePanelBase::scrollLeft() {
    if (canScrollLeft()) turnTo(currentScrollIndex_ - scrollItemsCount());
}

void ScrollablePanelBase::scrollRight() {
    if (canScrollRight()) turnTo(currentScrollIndex_ + scrollItemsCount());
}

void ScrollablePanelBase::scroll() {
    // On the last page this goes back to the start, and it raises onScrollCallback even if there
    // is just one page.
    turnTo(canScrollRight() ? currentScrollIndex_ + scrollItemsCount() : 0);
}

void ScrollablePanelBase::scrollAtDataIndex(int index) {
    // Negative indices pass this test and are raised to 0 in showFrom().
    showFrom(index < itemsQuantity() ? index : 0);
}

void ScrollablePanelBase::scrollAtEntry(Entry entry) {
    // Must come first: without a filter, places in shown_ and in the whole list are the same, so
    // the entry can serve as an index. With 8 cells, entry 13 gives 13 - 5 = 8, the start of its
    // page.
    resetFilter();
    showFrom(entry ? *entry - *entry % std::max(itemsPerPage(), 1) : 0);
}

// ---- Selection ----

void ScrollablePanelBase::setSelectedIcon(GameItemIconBase* icon) {
    PanelBase::setSelectedIcon(icon);
    // The cell is translated at once, while the start index still belongs to the page that the
    // icon shows.
    selectedEntry_ = icon ? entryIn(icon->iconIndex()) : std::nullopt;
}

void ScrollablePanelBase::resetSelectedIcon() {
    PanelBase::resetSelectedIcon();
    selectedEntry_.reset();
}

// ---- Searching ----

void ScrollablePanelBase::filter() {
    shown_.clear();
    for (int entry = 0; entry < entryCount(); entry++)
        if (!hasFilter() || passesFilter(filterString_, entry)) shown_.push_back(entry);
}

void ScrollablePanelBase::setFilter(std::string filterString) {
    filterString_ = std::move(filterString);
    // selectedEntry_ is untouched, so a selected entry that is filtered out is marked again when
    // it returns.
    filter();
    showFrom(0);
}

void ScrollablePanelBase::resetFilter() {
    filterString_.clear();
    filter();
}

void ScrollablePanelBase::applySearchMovie(TextInput& input, std::function<void()> onResetComplete) {
    searchMovie_ = input;
    input.onValueChanged.add(this, [this](const std::string& text) { setFilter(tessel::lowerCase(text)); });
    input.onClear.add(this, &ScrollablePanelBase::resetFilter);
    // resetFilter() does not refill the icons, so this callback is where the caller can refresh
    // the panel.
    if (onResetComplete) input.onClear.add(this, std::move(onResetComplete));
}

void ScrollablePanelBase::applySearchMovieText(const std::string& text) {
    if (!searchMovie_) return;
    searchMovie_->setText(text);
    setFilter(text);
}

void ScrollablePanelBase::resetSearchMovieText() {
    if (searchMovie_) searchMovie_->clear();
    resetFilter();
}

// ---- Drops ----

ParametersCollection ScrollablePanelBase::completeVisualParams() const {
    return DropHelper::completeVisualParams(objectsIcons());
}

ParametersCollection ScrollablePanelBase::getIconsStartParams(
    const std::vector<const ItemMeta*>& itemsMeta) const {
    ParametersCollection all;
    for (const auto& icon : objectsIcons()) {
        const Entry entry = entryIn(icon->iconIndex());
        // The items are looked up by place in the whole list, not by cell, so they must be given
        // unfiltered. Cells without an entry, entries beyond the given items and null items are
        // left out.
        if (!entry || *entry >= std::ssize(itemsMeta) || !itemsMeta[*entry]) continue;
        all.set(std::to_string(itemsMeta[*entry]->id), icon->startParams());
    }
    return all;
}

}  // namespace wrenholt
