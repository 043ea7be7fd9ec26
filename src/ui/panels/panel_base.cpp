/*
 * Keeps icons in the order they were added, and derives each one's column and row from its index.
 * Cells are placed within the panel's view, while alignIcons() shifts that view as a whole by the
 * icons that are visible. A panel with a parent also passes the parent's scene events on to its
 * icons.
 */
#include "ui/panels/panel_base.h"

namespace wrenholt {

PanelBase::PanelBase(PanelSettings settings) : UIEntity(settings.name), settings_(std::move(settings)) {}

PanelBase::PanelBase(IParentPanel& parent, PanelSettings settings) : PanelBase(std::move(settings)) {
    parent_ = &parent;
    parent.executeWhenAddToScene.add(this, &PanelBase::onAddToScene);
    parent.executeWhenRemoveFromScene.add(this, &PanelBase::onRemoveFromScene);
}

void PanelBase::addItemToPanel(std::unique_ptr<GameItemIconBase> made) {
    // Taken before the icon is added, so it is the icon's own position. The icon is attached first
    // because placeIcon() needs its index and view.
    const int index = cellCount();
    GameItemIconBase& icon = *objectsIcons_.emplace_back(std::move(made));
    icon.attachIcon(*this, index, settings_.itemsCellSize);
    placeIcon(icon);
    icon.loadIcon();
}

void PanelBase::placeIcon(GameItemIconBase& icon) {
    const int columns = std::max(settings_.tableSize.column, 1);
    const int column = icon.iconIndex() % columns, row = icon.iconIndex() / columns;
    const Vec2& cell = settings_.itemsCellSize;
    // With 3 columns, icon 4 stands one cell right and one down; with direction -1 it stands two
    // cells left.
    icon.view()->setPosition(cell.x * (settings_.direction < 1 ? -column - 1 : column), -cell.y * row);
}

void PanelBase::setItemsCellSize(const Vec2& size) {
    settings_.itemsCellSize = size;
    for (const auto& icon : objectsIcons_) {
        icon->setCellSize(size);
        placeIcon(*icon);
    }
}

void PanelBase::alignIcons() {
    int columns = 0, rows = 0;
    for (const auto& icon : objectsIcons_) {
        if (!icon->visible()) continue;
        if (icon->iconIndex() < settings_.tableSize.column) columns++;
        if (icon->iconIndex() % settings_.tableSize.column == 0) rows++;
    }
    Vec2 place = settings_.panelCorrection;
    // The origin is the first cell's middle, so 4 visible columns of 45 move the grid by 45 * 3 /
    // 2 = 67.5. Columns are counted in the first row only, rows in the first column.
    if (settings_.centerByX) place.x -= settings_.itemsCellSize.x * (columns - 1) / 2;
    if (settings_.centerByY) place.y += settings_.itemsCellSize.y * (rows - 1) / 2;
    view()->setPosition(place.x, place.y);
    setActive(true);
}

void PanelBase::onAddToScene() {
    for (const auto& icon : objectsIcons_)
        icon->invokeOnAddToScene();
}

void PanelBase::onRemoveFromScene() {
    for (const auto& icon : objectsIcons_)
        icon->invokeOnRemoveFromScene();
}

void PanelBase::resetSelectedIcon() {
    // Goes through the icon; selectedIcon_ isn't cleared here.
    if (selectedIcon_) selectedIcon_->setSelected(false);
}

}  // namespace wrenholt
