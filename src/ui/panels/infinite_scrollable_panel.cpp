/*
 * Connects a scroll view that works by entry index with the controls around it, which work by
 * page. Whenever the view reports other visible items, refreshControlElements() brings the arrows,
 * their backgrounds, the paginator and the page event up to date. The other way round, arrows and
 * paginator dots ask for an entry through scrollAtDataIndex(), which moves the view and then
 * refreshes the controls itself. Pages aren't stored as a position: they are worked out from the
 * index of the first entry in sight.
 */
#include "ui/panels/infinite_scrollable_panel.h"

namespace wrenholt {

InfiniteScrollablePanelBase::InfiniteScrollablePanelBase(IParentPanel* parent,
                                                         const InfinitePanelSettings& settings)
    : ScrollListBase(parent, IJXObject::make<TesselScrollUIJXObject>("InfinityScrollRoot", settings.masked)),
      settings_(settings) {
    // lineLength() reads settings_, which the initializer list has already filled.
    scrollView()->init({.orientation = settings.orientation,
                        .itemSize = settings.itemsCellSize,
                        .lineLength = lineLength(),
                        .centerByOrientation = settings.centerByOrientation,
                        .maskViewPortShift = settings.maskViewPortShift},
                       scrollIcons(settings.itemsCellSize));
    scrollView()->onVisibleItemsChanged.add(this, &InfiniteScrollablePanelBase::refreshControlElements);
    // The size of one screenful: 3 columns and 4 rows of 100 by 50 cells give 300 by 200.
    const Vec2 cells(settings.tableSize.column, settings.tableSize.row);
    place(settings.deltaPosition, cells * settings.itemsCellSize, settings.fullScreen);
}

// Entries side by side across the scroll direction. It is at least 1 because placeholdersFor()
// divides by it.
int InfiniteScrollablePanelBase::lineLength() const {
    const Table& table = settings_.tableSize;
    return std::max(settings_.orientation == Orientation::Horizontal ? table.row : table.column, 1);
}

// Fills up the last line, and at least one screenful. With lines of 5 and 10 to a page, 12 entries
// need 3 more to make 15, 7 need 3 to make 10, and an empty list needs 10.
int InfiniteScrollablePanelBase::placeholdersFor(int count) const {
    const int wholeLines = (count + lineLength() - 1) / lineLength() * lineLength();
    return std::max(wholeLines, itemsPerPage()) - count;
}

void InfiniteScrollablePanelBase::initData(int count) {
    // An empty optional equals no page, so the next refresh raises onPanelPageChanged even if the
    // page number is the same as before.
    toldPage_.reset();
    scrollView()->initData(count);
}

// ---- What stands around it ----

void InfiniteScrollablePanelBase::attachArrows(const Ref<IJXObject>& left, const Ref<IJXObject>& right) {
    leftUIArrow_ = left;
    rightUIArrow_ = right;
    const ButtonSettings button{.sound = Sounds::windowPageScroll, .quickTaps = true};
    ButtonHelper::setupButton(left, this, &InfiniteScrollablePanelBase::scrollLeft, {}, button);
    ButtonHelper::setupButton(right, this, &InfiniteScrollablePanelBase::scrollRight, {}, button);
}

void InfiniteScrollablePanelBase::attachArrowsBackgrounds(const Ref<IJXObject>& left,
                                                          const Ref<IJXObject>& right, float leftArrowAlpha,
                                                          float rightArrowAlpha) {
    leftUIArrowBackground_ = left;
    rightUIArrowBackground_ = right;
    left->setAlpha(leftArrowAlpha);
    right->setAlpha(rightArrowAlpha);
}

void InfiniteScrollablePanelBase::attachShadows(const Ref<IJXObject>& top, const Ref<IJXObject>& bottom) {
    scrollView()->setShadows(top, bottom);
}

void InfiniteScrollablePanelBase::attachPaginator(std::unique_ptr<IPaginator> paginator) {
    if (!paginator_) paginator_ = std::move(paginator);
}

void InfiniteScrollablePanelBase::refreshControlElements() {
    leftUIArrow_->setActive(canScrollLeft());
    rightUIArrow_->setActive(canScrollRight());
    // An arrow goes when its own direction is exhausted, but both backgrounds stay as long as
    // either direction is open.
    const bool hasPages = canScrollLeft() || canScrollRight();
    leftUIArrowBackground_->setActive(hasPages);
    rightUIArrowBackground_->setActive(hasPages);

    const int page = currentScrollPage();
    if (paginator_) paginator_->update(page);
    // The new page is stored before the event is raised, so a handler that leads back here on the
    // same page doesn't raise it again.
    if (std::exchange(toldPage_, page) != page) onPanelPageChanged.raise(page);
}

// ---- Pages ----

bool InfiniteScrollablePanelBase::reachesEnd() const {
    // A list that shows more than its table ends sooner.
    return currentScrollIndex() + itemsPerPage() >= itemsQuantity() || scrollView()->contentInLowerPosition();
}

// At the end the last entry decides, since the list may stop between two pages: with 12 entries, 5
// to a page and index 7, the page is 11 / 5 = 2, not 7 / 5 = 1. Index 0 is tested first, or a list
// that fits on one screen while having more than a page would be on its last page.
int InfiniteScrollablePanelBase::currentScrollPage() const {
    if (currentScrollIndex() == 0) return 0;
    return (reachesEnd() ? itemsQuantity() - 1 : currentScrollIndex()) / itemsPerPage();
}

bool InfiniteScrollablePanelBase::canScrollRight() const {
    return scrollEnabled() && !reachesEnd() && canScrollRightOnFullScrollScreenByX();
}

bool InfiniteScrollablePanelBase::canScrollRightOnFullScrollScreenByX() const {
    const int cell = std::max(static_cast<int>(settings_.itemsCellSize.x), 1);
    const int beyondPage = static_cast<int>(view()->width()) - itemsPerPage() * cell;
    if (!settings_.fullScreen.x || beyondPage <= 0) return true;
    // A wider view shows entries beyond the page, so scrolling ends sooner. With cells of 100, 8
    // to a page, a width of 1000 and 20 entries, 2 more are in sight, and the index must be below
    // 20 - 2 - 1 - 8 = 9.
    return currentScrollIndex() < itemsQuantity() - beyondPage / cell - 1 - itemsPerPage();
}

int InfiniteScrollablePanelBase::scrollItemsCount() const {
    return settings_.scrollItemsCount > 0 ? settings_.scrollItemsCount : itemsPerPage();
}

void InfiniteScrollablePanelBase::scrollAtDataIndex(int index) {
    scrollView()->scrollTo(index);
    refreshControlElements();
}

void InfiniteScrollablePanelBase::scrollLeft() {
    if (canScrollLeft()) scrollAtDataIndex(currentScrollIndex() - scrollItemsCount());
}

void InfiniteScrollablePanelBase::scrollRight() {
    if (canScrollRight()) scrollAtDataIndex(currentScrollIndex() + scrollItemsCount());
}

}  // namespace wrenholt
