/*
 * Brings a cell's layout and data together and passes on to the hooks of derived icons what
 * happens to it. Loading ends in onLoadContainerView() and new data in onSetup(); both call
 * refresh(), which does nothing until the two are there, so the later one does the first painting.
 * An arrival on the scene before that is kept in a flag and made up for at the end of refresh().
 * Selection and the parent window depend on whether attachIcon() was given a panel or a scroll
 * list, so the icon is attached before those are asked for.
 */
#include "ui/icons/game_item_icon_base.h"

#include "core/resources/resource_manager.h"
#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "economy/drops/drop_helper.h"
#include "ui/controls/point_arrow.h"
#include "ui/panels/panel_base.h"
#include "ui/panels/scroll_list_base.h"
#include "ui/windows/ui_window.h"
#include "ui/windows/window_part.h"

namespace wrenholt {

GameItemIconBase::GameItemIconBase(std::string resourcePath, std::string resourceClass)
    : UIEntity("GameItemIconBase"),
      resourcePath_(std::move(resourcePath)),
      resourceClass_(std::move(resourceClass)) {}

// Defined here because the header only declares PointArrow, and its unique_ptr needs the whole
// type to delete it.
GameItemIconBase::~GameItemIconBase() = default;

// ---- Where it stands ----

void GameItemIconBase::attachIcon(PanelBase& panel, int iconIndex, const Vec2& cellSize) {
    panel_ = &panel;
    iconIndex_ = iconIndex;
    attachIcon(panel.view(), cellSize);
}

void GameItemIconBase::attachIcon(ScrollListBase& list, const Vec2& cellSize) {
    // A list gives no index here; it comes through setIconIndex(), and selection compares it.
    infiniteScroll_ = &list;
    attachIcon(list.view(), cellSize);
}

void GameItemIconBase::attachIcon(const Ref<IJXObject>& parent, const Vec2& cellSize) {
    cellSize_ = cellSize;
    parent->addChild(view());
}

void GameItemIconBase::removeFromParent() {
    // The view must have a parent at this point.
    view()->parent()->removeChild(view());
}

UIWindow* GameItemIconBase::parentWindow() const {
    IParentPanel* parent = panel_ ? panel_->parent() : infiniteScroll_ ? infiniteScroll_->parent() : nullptr;
    // A part of a window stands for its window, and an icon inside another icon asks that one, so
    // nesting of any depth leads up to the window. The result is null if the icon has neither
    // panel nor list.
    if (const auto* part = dynamic_cast<WindowPart*>(parent)) return &part->parent();
    if (const auto* icon = dynamic_cast<GameItemIconBase*>(parent)) return icon->parentWindow();
    return dynamic_cast<UIWindow*>(parent);
}

int GameItemIconBase::iconsCountInPanel() const {
    return panel_ ? panel_->iconsCount() : infiniteScroll_ ? infiniteScroll_->itemsQuantity() : -1;
}

// ---- Layout and data ----

void GameItemIconBase::loadIcon() {
    GameContext::resourceManager->loadWindowView(ResourcePaths::getGuiUrl(resourcePath_), this,
                                                 &GameItemIconBase::onLoadContainerView);
}

void GameItemIconBase::onLoadContainerView(const IJXObject& layout) {
    // The layout may arrive when the view is already gone.
    if (!view()) return;
    // The layout comes as const, so each icon changes a copy of its own. Its name takes the index
    // of this moment, such as "GiftIcon3", and isn't changed by a later setIconIndex().
    loadedView_ = layout.clone();
    loadedView_->setName(resourceClass_ + std::to_string(iconIndex_));
    view()->addChild(loadedView_);
    // Must precede the refresh, as onRefresh() writes to the elements found here.
    initResourcesIcon();
    refresh();
    onLoadView.raise(*this);
}

void GameItemIconBase::onSetup() {
    setupInited_ = true;
    refresh();
}

void GameItemIconBase::refresh() {
    if (!initialized()) return;
    onRefresh();
    onFinishRefresh.raise(*this);
    // New data has just repainted the icon, so a selected one gets its selected look again. Lists
    // don't get this call.
    if (panel_ && isSelected()) onSelect();
    if (panel_) panel_->onIconRefreshComplete();
    // Last, so that onAddToScene() finds the icon painted.
    if (needExecuteOnAddToSceneAfterLoad_) invokeOnAddToScene();
}

// ---- The scene ----

void GameItemIconBase::invokeOnAddToScene() {
    // Sets the flag for an icon that isn't ready, and clears it when refresh() calls again, so the
    // arrival is told once.
    needExecuteOnAddToSceneAfterLoad_ = !initialized();
    if (!initialized()) return;
    isOnScene_ = true;
    onAddToScene();
    executeWhenAddToScene.raise();
}

void GameItemIconBase::invokeOnRemoveFromScene() {
    // An icon that leaves before it is ready must not be told of an arrival later.
    needExecuteOnAddToSceneAfterLoad_ = false;
    isOnScene_ = false;
    // Even without data: it may have begun something while it had some.
    if (loadedView_) onRemoveFromScene();
    executeWhenRemoveFromScene.raise();
}

// ---- Selection ----

bool GameItemIconBase::isSelected() const {
    // A list gives its icons other entries, so the index decides there; in a panel it is the icon
    // itself.
    if (infiniteScroll_) return infiniteScroll_->selectedDataIndex() == iconIndex_;
    return panel_ && panel_->selectedIcon() == this;
}

void GameItemIconBase::setSelected(bool selected) {
    if (infiniteScroll_) {
        // The hook runs before the list learns the index, so onSelect() can't yet rely on
        // isSelected().
        if (initialized()) selected ? onSelect() : onUnSelect();
        if (selected) infiniteScroll_->setSelectedDataIndex(iconIndex_);
        return;
    }
    if (!panel_ || selected == isSelected()) return;
    // When this icon is being deselected, the former one is this icon, so onUnSelect() reaches it
    // here.
    GameItemIconBase* former = panel_->selectedIcon();
    if (former && former->initialized()) former->onUnSelect();
    // Has to exist before the call below, which may destroy this icon.
    const tessel::Watch self(this);
    panel_->setSelectedIcon(selected ? this : nullptr);
    // Whoever heard of it may have selected another one, or done away with the list.
    if (self.there() && isSelected() && initialized()) onSelect();
}

// ---- The pointer ----

void GameItemIconBase::setMouseOverObject(const Ref<IJXObject>& object) {
    mouseOverObject_ = object;
    // Readiness is asked at each event, not now: an icon whose data was taken away by desetup()
    // stays silent until it is set up again.
    const auto follow = [this](auto& event, void (GameItemIconBase::*hook)()) {
        event.add(this, [this, hook] {
            if (initialized()) (this->*hook)();
        });
    };
    follow(object->onMouseOver, &GameItemIconBase::onMouseOver);
    follow(object->onMouseOut, &GameItemIconBase::onMouseOut);
    follow(object->onMouseDown, &GameItemIconBase::onMouseDown);
    follow(object->onMouseUp, &GameItemIconBase::onMouseUp);
    // Goes through sendMouseClick(), so clicks of the player and those made by code pass the same
    // tests.
    object->onMouseClick.add(this, &GameItemIconBase::sendMouseClick);
}

void GameItemIconBase::sendMouseClick() {
    if (mouseOverObject_ && initialized() && !isClickWasSuppressedFor(mouseOverObject_)) onMouseClick();
}

// ---- Help ----

void GameItemIconBase::showHelpArrow() {
    if (!helpPointArrow_) helpPointArrow_ = std::make_unique<PointArrow>();
    helpPointArrow_->showOnToDisplayElement(imageHolder(), AlignPointArrow::Left,
                                            {.untilTap = true, .parent = view()});
}

void GameItemIconBase::hideHelpArrow() {
    helpPointArrow_.reset();
}

// ---- Drops ----

ParametersCollection GameItemIconBase::getVisualParams() const {
    // A hidden icon, one that isn't ready or one without an item gives an empty collection.
    // Otherwise the key is the item's number as text: item 57 gives "57".
    if (!visible() || !initialized() || !itemID()) return {};
    return {
        {std::to_string(*itemID()), DropHelper::getWindowVisualParams(imageHolder(), nullptr, imageSize())}};
}

DropParams GameItemIconBase::startParams() const {
    return {.startPoint = imageGlobalPos(), .startSize = imageSize()};
}

Vec3 GameItemIconBase::imageGlobalPos() const {
    // Without a picture the drop starts from the view's own origin, and imageSize() gives a
    // default size.
    return imageItem_.view() ? imageItem_.view()->getWorldPosition() : view()->localToGlobal(Vec3(0));
}

Size GameItemIconBase::imageSize() const {
    const auto& image = imageItem_.view();
    return image ? Size{image->width(), image->height()} : Size{};
}

}  // namespace wrenholt
