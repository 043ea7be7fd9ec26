/*
 * Translates between the pages of a list and a limited row of dots. The list calls update() with
 * its page, which settles the visible dots, the selected one and the width of the background. A
 * click goes back through setScrollPage() as an entry index, and the dot is marked by the update()
 * that follows from the list. The list's length is asked for at each call, so it may change
 * between updates.
 */
#include "ui/panels/paginator.h"

#include "core/sound/sound_manager.h"
#include "core/startup/game_context.h"

namespace wrenholt {
namespace {

constexpr int DOTS_IN_LAYOUT = 5;
constexpr float MIN_BACK_WIDTH = 45;

// Rounds up for numbers from 0: 11 by 5 gives 3, and 0 gives 0. The divisor must be positive.
int divideUp(int number, int by) {
    return (number + by - 1) / by;
}

}  // namespace

// ---- A dot ----

void PaginatorIcon::initResourcesIcon() {
    // "paginator_page_hide" lies below these two, and is always there.
    over_ = getChild("paginator_page_over");
    select_ = getChild("paginator_page_select");
    setMouseOverObject(loadedView());
}

void PaginatorIcon::onMouseOver() {
    if (!isSelected()) updateState(PaginatorIconState::Over);
}

// A press comes here too, through onMouseDown(), and takes the highlight away. The selected dot
// keeps its mark whatever the mouse does.
void PaginatorIcon::onMouseOut() {
    if (!isSelected()) updateState(PaginatorIconState::Hide);
}

void PaginatorIcon::onMouseClick() {
    if (isSelected()) return;
    GameContext::sound->playSound(Sounds::windowPageScroll);
    data()->setScrollPage(iconIndex());
}

void PaginatorIcon::updateState(PaginatorIconState state) {
    // Kept so that onRefresh() can apply the same state again.
    state_ = state;
    over_->setActive(state == PaginatorIconState::Over);
    select_->setActive(state == PaginatorIconState::Selected);
}

// ---- The row ----

Paginator::Paginator(const Ref<IJXObject>& parentView, IPaginatorTarget& targetScroll,
                     const PaginatorSettings& settings,
                     std::unique_ptr<PaginatorIcon> (*make)(const PaginatorSettings&))
    : targetScroll_(targetScroll),
      maxDots_(settings.maxPaginatorCount),
      itemsPerPaginatorPage_(settings.itemsPerPaginatorPage > 0 ? settings.itemsPerPaginatorPage
                                                                : targetScroll.itemsPerPage()),
      back_(parentView->getChild("paginator_window_wood_bg_center")),
      backSizePerPage_(back_->width() / DOTS_IN_LAYOUT),
      dots_({.tableSize = {1, maxDots_},
             .itemsCellSize = settings.iconSize,
             .panelCorrection = {0, 1.5f},
             .centerByX = true,
             .centerByY = true,
             .name = "PaginatorPanel"}) {
    if (settings.hasBorders) {
        leftBorder_ = parentView->getChild("paginator_window_wood_bg_left");
        rightBorder_ = parentView->getChild("paginator_window_wood_bg_right");
    }
    back_->addChild(dots_.view());
    // All dots are made once, up to the maximum; update() only shows and hides them. Each gets
    // this paginator as its data, which its click handler calls.
    for (int dot = 0; dot < maxDots_; dot++) {
        dots_.addItemToPanel(make(settings));
        dots_.icon(dot).setup(this);
    }
}

void Paginator::refreshDots() {
    for (const auto& dot : dots_.objectsIcons())
        dot->refresh();
}

int Paginator::pageCount() const {
    return divideUp(targetScroll_.itemsQuantity(), itemsPerPaginatorPage_);
}

// With 62 entries, 5 to a page and 10 dots at most, 13 pages are too many, so each dot stands for
// 7 entries.
int Paginator::entriesPerDot() const {
    return hasDotForEachPage() ? itemsPerPaginatorPage_ : divideUp(targetScroll_.itemsQuantity(), maxDots_);
}

int Paginator::dotOf(int currentScrollPage) const {
    if (pageCount() <= 1) return 0;
    if (hasDotForEachPage()) return currentScrollPage;
    // The last dot may stand for entries that the list doesn't have.
    const int first = targetScroll_.currentScrollIndex();
    // In that example the list ends at index 57, and 57 / 7 would mark dot 8; the last dot, 9,
    // begins at 63 and could never be reached by division.
    const bool isAtEnd = first + targetScroll_.itemsPerPage() >= targetScroll_.itemsQuantity();
    return isAtEnd ? maxDots_ - 1 : first / entriesPerDot();
}

void Paginator::update(int currentScrollPage) {
    // An empty list still shows one dot. The maximum must be at least 1, as std::clamp needs
    // ordered bounds.
    const int shown = std::clamp(pageCount(), 1, maxDots_);
    const int selected = dotOf(currentScrollPage);
    for (const auto& dot : dots_.objectsIcons()) {
        dot->setVisible(dot->iconIndex() < shown);
        dot->setSelected(dot->visible() && dot->iconIndex() == selected);
    }
    // Only after the visibility is set, because the row is centred by its visible dots.
    dots_.alignIcons();
    setBackWidth(std::max(backSizePerPage_ * static_cast<float>(shown), MIN_BACK_WIDTH));
}

void Paginator::setBackWidth(float width) {
    // Measured before the width changes. Each border moves by half the difference: from 225 to 315
    // both go 45 outwards.
    const float growth = (width - back_->width()) / 2;
    back_->setWidth(width);
    leftBorder_->setX(leftBorder_->x() - growth);
    rightBorder_->setX(rightBorder_->x() + growth);
}

int Paginator::getScrollIndex(int dot) const {
    const int perPage = targetScroll_.itemsPerPage();
    const int lastPage = std::max(targetScroll_.itemsQuantity() - 1, 0) / perPage;
    // Rounds up to a page start, with 62 entries, 5 to a page and 7 to a dot: dot 3 begins at 21
    // and leads to 25, while dot 9 would lead to 65 and is held at the last page, 60.
    return std::clamp(divideUp(dot * entriesPerDot(), perPage), 0, lastPage) * perPage;
}

std::string Paginator::getPageNumText(int dot) const {
    return std::to_string(getScrollIndex(dot) / targetScroll_.itemsPerPage() + 1);
}

}  // namespace wrenholt
