/*
 * Opens a window that pages through the unlocked relics of one set, starting at a chosen relic.
 * The static show hands the set and the relic over as named parameters, and initBeforeShow reads
 * them back, so both ends must agree on the keys and types. The panel is filled before it is
 * scrolled, because the search runs over the entries the panel holds.
 */
#include "economy/relics/windows/relics_craft_window.h"

#include "core/startup/shortcuts.h"
#include "ui/windows/message_box_util.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

void RelicsCraftWindow::show(const RelicWindowSupportItem& set, const RelicItem& relic) {
    WindowProvider::showWindow(Windows::RelicsCraftWindow, {{"supportItem", set}, {"craftItem", relic}});
}

void RelicsCraftWindow::initWindowResources() {
    setupButton("ButtonClose", &RelicsCraftWindow::closeWindowHandler);
    setupButton("ButtonHelp", &RelicsCraftWindow::onHelpClickHandler);
    panelRelics_.attachPanel(getChild("AnchorPanel"));
    panelRelics_.attachArrows(getChild("ArrowLeft"), getChild("ArrowRight"));
    panelRelics_.attachArrowsBackgrounds(getChild("window_arrow_wood_bg_left"),
                                         getChild("window_arrow_wood_bg_right"));
    panelRelics_.attachPaginator(getChild("PaginatorAnchor"));
}

void RelicsCraftWindow::initBeforeShow() {
    supportItem_ = parameters().get<RelicWindowSupportItem>("supportItem");
    getTextField("TextTitle")->setText(supportItem_.titleText());
    panelRelics_.show(getItemsData());
    scrollToRelic(parameters().get<RelicItem>("craftItem"));
}

std::vector<RelicWindowIconData> RelicsCraftWindow::getItemsData() const {
    std::vector<RelicWindowIconData> entries = supportItem_.getPanelData();
    // Entries are erased from a local copy. Panel indices therefore count unlocked relics only: if
    // the second of three is locked, the third has index 1.
    std::erase_if(entries, [](const RelicWindowIconData& entry) { return entry.relicItem.isLocked(); });
    return entries;
}

void RelicsCraftWindow::scrollToRelic(const RelicItem& searchItem) {
    const std::vector<RelicWindowIconData>& entries = panelRelics_.itemsData();
    // Metas are compared by address, not by content. A relic that was left out as locked isn't
    // found, and then no scrolling is asked for.
    const auto entry = std::ranges::find(entries, &searchItem.itemMeta(), &RelicWindowIconData::itemMeta);
    if (entry != entries.end()) panelRelics_.scrollAtDataIndex(static_cast<int>(entry - entries.begin()));
}

void RelicsCraftWindow::onHelpClickHandler() {
    MessageBoxUtil::showMessage(localized("relicCraftWindowHelp"));
}

void RelicsCraftWindow::accentOnCloseAndLock() {
    accent_.point(getChild("ButtonClose"), AlignPointArrow::Left, {.parent = loadedView()});
    accent_.lock(resourceView(), getChild("ButtonClose"));
}

}  // namespace wrenholt
