/*
 * Numbers the dots of a paginator and sets an arrow at either end. Each update lets the base do
 * its work first, then refreshes the dots and places the arrows by the resulting width.
 */
#include "ui/panels/fir_paginator.h"

#include "ui/panels/scrollable_panel_base.h"

namespace wrenholt {

void FirPaginatorIcon::updateState(PaginatorIconState state) {
    PaginatorIcon::updateState(state);
    // Hide stands for a plain, numbered dot here, not an invisible one; all other states share the
    // selected text.
    const bool isPlain = state == PaginatorIconState::Hide;
    getChild("paginator_page_hide")->setActive(isPlain);
    getChild("unselected_text")->setActive(isPlain);
    getChild("selected_text")->setActive(!isPlain);
    getTextField(isPlain ? "unselected_text" : "selected_text")->setText(data()->getPageNumText(iconIndex()));
}

PaginatorSettings FirPaginator::usualSettings() {
    return {.maxPaginatorCount = 8,
            .resourcePath = "windows/FirPaginatorIcon.json",
            .resourceClass = "FirPaginatorIcon",
            .iconSize = {PANEL_ICON_WIDTH, PANEL_ICON_HEIGHT}};
}

FirPaginator::FirPaginator(const Ref<IJXObject>& parentView, IPaginatorTarget& targetScroll,
                           const PaginatorSettings& settings)
    : Paginator(parentView, targetScroll, settings, makeDot<FirPaginatorIcon>),
      arrowLeft_(parentView->getChild("paginator_arrow_left")),
      arrowRight_(parentView->getChild("paginator_arrow_right")) {
    // Only a ScrollablePanelBase gets the arrows attached; for other targets they are just placed.
    if (auto* grid = dynamic_cast<ScrollablePanelBase*>(&targetScroll))
        grid->attachArrows(arrowLeft_, arrowRight_);
}

void FirPaginator::update(int currentScrollPage) {
    Paginator::update(currentScrollPage);
    refreshDots();
    // With a back of 300 and an arrow of 40, the arrows stand at -170 and 170.
    arrowLeft_->setX(-(backWidth() + arrowLeft_->width()) / 2);
    arrowRight_->setX((backWidth() + arrowRight_->width()) / 2);
}

}  // namespace wrenholt
