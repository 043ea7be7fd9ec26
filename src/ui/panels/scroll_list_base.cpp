/*
 * Drives a scrolling list whose icons are lent to the entries in sight. The callbacks from
 * scrollIcons() make an icon, bind it to an index and release it again, while allIcons_ owns every
 * icon and objectsIcons_ holds just the bound ones. An index leads through shown_ to an entry, so
 * filter() has to run before anything is bound or counted. New data and new filters both pass
 * through refreshContent(), which either refills the bound icons or hands the new count to
 * initData(). A timer serves those who wait for an icon to be ready.
 */
#include "ui/panels/scroll_list_base.h"

#include "core/startup/game_context.h"
#include "core/startup/resolution_provider.h"
#include "economy/drops/drop_helper.h"
#include "objects/model/item_meta.h"
#include "tessel/data/unicode.h"
#include "ui/controls/text_input.h"

namespace wrenholt {

ScrollListBase::ScrollListBase(IParentPanel* parent, const Ref<ScrollArea>& area)
    : UIEntity(area), parent_(parent), area_(area) {
    area->onScroll.add(this, [this](float way) {
        refreshControlElements();
        onScroll.raise(way);
    });
    waiting_.onTick.add(this, &ScrollListBase::lookForIcon);
    if (!parent) return;
    parent->executeWhenAddToScene.add(this, &ScrollListBase::onAddToScene);
    parent->executeWhenRemoveFromScene.add(this, &ScrollListBase::onRemoveFromScene);
}

void ScrollListBase::place(const Vec2& position, const Vec2& size, const FullScreenPadding& fullScreen) {
    // The lambda keeps its own copies of the sizes, because it runs again on attachPanel() and on
    // each screen resize. The screen is divided by the parent's scale before the padding comes
    // off: at a screen width of 1920, a scale of 2 and a padding of 30, the view is 1920 / 2 - 60
    // = 900 wide.
    resize_ = [=, this] {
        const ResolutionProvider& screen = *GameContext::resolutionProvider;
        const Vec3 scale = view()->parent() ? view()->parent()->getScale() : Vec3(1);
        view()->setWidth(fullScreen.x ? screen.screenScaleWidth() / scale.x - 2 * *fullScreen.x : size.x);
        view()->setHeight(fullScreen.y ? screen.screenScaleHeight() / scale.y - 2 * *fullScreen.y : size.y);
    };
    resize_();
    view()->setPosition(position.x, position.y);
    setActive(true);
    if (!fullScreen.x && !fullScreen.y) return;
    GameContext::resolutionProvider->onResize.add(this, [this] {
        resize_();
        initData(boundCount_);
        alignIcons();
        refreshControlElements();
    });
}

void ScrollListBase::attachPanel(const Ref<IJXObject>& anchor) {
    anchor->addChild(view());
    // The parent, and with it the scale that the size depends on, may be known only now. place()
    // must have been called before, since an empty std::function throws.
    resize_();
}

void ScrollListBase::setScrollEnabled(bool enabled) {
    area_->setScrollEnabled(enabled);
    refreshControlElements();
}

// ---- Icons ----

ScrollIcons ScrollListBase::scrollIcons(const Vec2& cellSize) {
    return {.itemInstantiator = [this, cellSize] { return adoptIcon(makeIcon(), cellSize); },
            .itemInitializator =
                [this](int index, GameItemIconBase& icon) {
                    // The index has to be set first: refreshIcon() looks up the entry by it.
                    icon.setIconIndex(index);
                    objectsIcons_.push_back(&icon);
                    refreshIcon(icon);
                    onFinishRefreshCallback.raise();
                },
            .itemLiberator =
                [this](GameItemIconBase& icon) {
                    // The icon is only unbound and hidden here. It stays in allIcons_, so pointers
                    // to it remain valid.
                    std::erase(objectsIcons_, &icon);
                    icon.setVisible(false);
                    icon.hideHelpArrow();
                }};
}

GameItemIconBase* ScrollListBase::adoptIcon(std::unique_ptr<GameItemIconBase> made, const Vec2& cellSize) {
    // The vector holds pointers, so this reference outlives any later growth of allIcons_.
    GameItemIconBase& icon = *allIcons_.emplace_back(std::move(made));
    icon.attachIcon(*this, cellSize);
    icon.view()->setWidth(cellSize.x);
    icon.view()->setHeight(cellSize.y);
    // How large it is may show only now.
    icon.onLoadView.add(this, [this](GameItemIconBase& loaded) {
        fitIcon(loaded);
        alignIcons();
    });
    if (!icon.loadedView()) icon.loadIcon();
    return &icon;
}

GameItemIconBase* ScrollListBase::iconAt(int index) const {
    // A linear search, because the icons stand in the order in which they were bound. The result
    // is null for an index out of sight, and for NONE.
    const auto found = std::ranges::find(objectsIcons_, index, &GameItemIconBase::iconIndex);
    return found == objectsIcons_.end() ? nullptr : *found;
}

bool ScrollListBase::allIconsLoaded() const {
    // Also true while no icon is bound.
    return std::ranges::all_of(objectsIcons_, &GameItemIconBase::initialized);
}

int ScrollListBase::currentScrollIndex() const {
    if (objectsIcons_.empty()) return 0;
    // The smallest index need not be at the front: with icons bound in the order 4, 5, 3 the
    // result is 3.
    return std::ranges::min(objectsIcons_, {}, &GameItemIconBase::iconIndex)->iconIndex();
}

void ScrollListBase::refreshIcon(GameItemIconBase& icon) {
    // An icon can still carry an index beyond a list that has become shorter. entryAt() would
    // throw for it.
    if (icon.iconIndex() >= itemsQuantity()) return;
    icon.setVisible(true);
    icon.view()->setScale(Vec3(1));
    setupIcon(icon, entryAt(icon.iconIndex()));
    fitIcon(icon);
}

void ScrollListBase::refreshPageContent() {
    // Goes through a copy, as setting up an icon runs code of its class, which could bind or
    // release icons and so change objectsIcons_ during the loop.
    for (GameItemIconBase* icon : std::vector(objectsIcons_))
        refreshIcon(*icon);
    alignIcons();
    refreshControlElements();
    onFinishRefreshCallback.raise();
}

void ScrollListBase::refreshContent() {
    // Windows load their lists after every command: an icon that the player is pressing must stay where it
    // is.
    if (std::exchange(boundCount_, itemsQuantity()) == itemsQuantity()) return refreshPageContent();
    initData(boundCount_);
    alignIcons();
    refreshControlElements();
}

void ScrollListBase::onReload() {
    // The old places are moved out for the comparison below; filter() clears shown_ before it
    // fills it again.
    const std::vector<int> before = std::move(shown_);
    filter();
    refreshContent();
    if (!hasFilter()) return;
    // A window reloads after every answer of the server: that must not throw the player out of his finds.
    if (shown_ != before) resetPage();
    onSetFilterInvoked.raise(std::string(filterString_));
}

void ScrollListBase::onAddToScene() {
    for (GameItemIconBase* icon : std::vector(objectsIcons_))
        icon->invokeOnAddToScene();
}

void ScrollListBase::onRemoveFromScene() {
    resetScrollToData();
    // Also those that are out of sight: they may have begun something.
    for (size_t i = 0; i < allIcons_.size(); i++)
        allIcons_[i]->invokeOnRemoveFromScene();
}

// ---- Waiting for an icon ----

void ScrollListBase::waitForIcon(std::function<GameItemIconBase*()> find,
                                 std::function<void(GameItemIconBase*)> found) {
    findAwaited_ = std::move(find);
    scrollAtDataCompleteCallback_ = std::move(found);
    // A running timer goes on with the new search, since only the two functions were replaced.
    if (!waiting_.isRunning()) waiting_.start();
}

void ScrollListBase::lookForIcon() {
    if (!findAwaited_) return;
    GameItemIconBase* icon = findAwaited_();
    // A found icon without its layout is looked for again on the next tick. No icon at all ends
    // the wait at once, and the callback gets null.
    if (icon && !icon->initialized()) return;
    // The callback is taken out and the wait cleared before the call. Thus it may begin another
    // wait, which a later reset would wipe out.
    const auto found = std::move(scrollAtDataCompleteCallback_);
    resetScrollToData();
    found(icon);
}

void ScrollListBase::resetScrollToData() {
    waiting_.reset();
    findAwaited_ = {};
    scrollAtDataCompleteCallback_ = {};
}

// ---- Selection ----

void ScrollListBase::setSelectedDataIndex(int index) {
    // The new index is stored before the icons are refreshed, because they ask for the selection
    // while they are set up. The former icon is refreshed too so that it loses its mark, but not
    // twice if the index is unchanged.
    const int former = std::exchange(selectedDataIndex_, index);
    if (GameItemIconBase* icon = former == index ? nullptr : iconAt(former)) refreshIcon(*icon);
    if (GameItemIconBase* icon = iconAt(index)) refreshIcon(*icon);
    onSelectedDataIndexChanged.raise(index);
}

// ---- Searching ----

void ScrollListBase::filter() {
    shown_.clear();
    for (int entry = 0; entry < entryCount(); entry++)
        if (!hasFilter() || passesFilter(filterString_, entry)) shown_.push_back(entry);
}

void ScrollListBase::setFilter(std::string filterString) {
    filterString_ = filterString;
    filter();
    refreshContent();
    // Comes after refreshContent(), so that the scroll area already knows the new count when it is
    // sent to the beginning.
    resetPage();
    onSetFilterInvoked.raise(filterString);
}

void ScrollListBase::resetFilter(Refresh refresh) {
    const bool hadFilter = !std::exchange(filterString_, {}).empty();
    // Here shown_ keeps the old finds until the next onReload() filters again, and nobody is
    // notified.
    if (refresh == Refresh::withNextList) return;
    filter();
    // Without a former filter the same entries are shown as before, so the icons are left alone.
    // The event is raised in both cases.
    if (hadFilter) refreshContent();
    onSetFilterInvoked.raise({});
}

void ScrollListBase::applySearchMovie(TextInput& input) {
    searchMovie_ = input;
    input.onValueChanged.add(this, [this](const std::string& text) { setFilter(tessel::lowerCase(text)); });
    input.onClear.add(this, [this] { resetFilter(); });
}

void ScrollListBase::applySearchMovieText(const std::string& text) {
    if (searchMovie_) searchMovie_->setText(text);
    // Filters even if no input was attached.
    setFilter(tessel::lowerCase(text));
}

void ScrollListBase::resetSearchMovieText() {
    if (searchMovie_) return searchMovie_->clear();
    resetFilter();
}

// ---- Drops ----

ParametersCollection ScrollListBase::completeVisualParams() const {
    return DropHelper::completeVisualParams(objectsIcons_);
}

ParametersCollection ScrollListBase::getIconsStartParams(
    const std::vector<const ItemMeta*>& itemsMeta) const {
    ParametersCollection all;
    for (const GameItemIconBase* icon : objectsIcons_) {
        const int index = icon->iconIndex();
        if (index < std::ssize(itemsMeta) && itemsMeta[index])
            all.set(std::to_string(itemsMeta[index]->id), icon->startParams());
    }
    return all;
}

}  // namespace wrenholt
