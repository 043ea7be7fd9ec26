/*
 * Shows the stacks of the barn and the shed, filtered by tab and search, and leads the player to
 * the item he was sent for. What the window was opened with is kept until it can be used: a search
 * until the first refresh, an item to point at until the window is on the scene. Each refresh
 * rebuilds the list from both stores. It is also where a stack that was sent home is found to have
 * left, and the player is told.
 */
#include "economy/storage/windows/storage_window.h"

#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "economy/shop/game_shop_departments.h"
#include "economy/storage/shed_manager.h"
#include "economy/storage/storage_manager.h"
#include "ui/windows/message_box_util.h"
#include "ui/windows/season_decorations.h"
#include "ui/windows/ui_layout_helper.h"

namespace wrenholt {

namespace {

// An empty department, as the first tab has it, lets items of all departments through.
bool isShownIn(std::string_view department, const ItemMeta& item) {
    if (!department.empty() && item.storageDepartment() != department) return false;
    return item.itemType() != "unlock" && !item.notShowInStorage();
}

}  // namespace

// ---- Once ----

void StorageWindow::preinitWindowResources() {
    tabs_.attachPanel(getChild("TabsAnchor"));
    itemsPanel_.attachPanel(getChild("ItemsAnchor"));
    itemsPanel_.attachArrows(getChild("ArrowLeft"), getChild("ArrowRight"));
    itemsPanel_.attachPaginator(getChild("PaginatorAnchor"));
}

void StorageWindow::initWindowResources() {
    getTextField("WindowTitle")->setText(localized("uiInventory"));
    getTextField("EmptySearchText")->setText(localized("uiNothingFoundSearch"));
    getTextField("EmptyTabText")->setText(localized("uiStorageTabEmpty"));
    setupButton("CloseButton", &StorageWindow::closeWindowHandler);

    tabs_.show({{localized("StorageAllTab"), "", "icon_storage"},
                {localized("StorageHarvestTab"), StorageDepartments::HARVEST, "icon_harvest"},
                {localized("StorageMaterialTab"), StorageDepartments::CRAFT, "icon_materials"},
                {localized("StorageDecorTab"), StorageDepartments::DECOR, "icon_decor"},
                {localized("StorageMiscTab"), StorageDepartments::MISC, "icon_box"}});
    tabs_.onTabChanged.add(this, [this] {
        accentArrow_.hide();
        itemsPanel_.resetPage();
        // Before the window is open there is no need to fill the list, as onRefreshWindow does
        // that.
        if (isOpened()) showItems();
    });

    itemsPanel_.applySearchMovie(
        inputSearchText_.emplace(getChild("Search"), localized("UISearchWatermark")));
    itemsPanel_.onSetFilterInvoked.add(this, [this] {
        accentArrow_.hide();
        explainEmptyList();
    });
}

void StorageWindow::alignWindowPosition() {
    UIWindow::alignWindowPosition();
    alignSeasonDecorations(loadedView());
}

// ---- Coming and going ----

void StorageWindow::initBeforeShow() {
    // Cleared first, so that the early return for a search leaves no item of an earlier opening to
    // point at.
    itemToAccent_ = nullptr;
    itemsPanel_.resetSearchMovieText();
    tabs_.selectFirst();
    if (parameters().contains("search_element")) {
        searchElement_ = parameters().get("search_element");
        return;
    }
    const int id = parameters().get("itemID", -1);
    // An id wins over a name; the name is used only if no id of 0 or more was given.
    itemToAccent_ = id >= 0 ? itemWithId(id) : itemNamed(parameters().get("itemName"));
    // If the window is already on the scene, this points at the card now instead of waiting for
    // the scene.
    if (isOnScene_) onWindowAddToScene();
}

void StorageWindow::onWindowAddToScene() {
    isOnScene_ = true;
    // The exchange forgets the item as it is used, so the arrow is shown once for each opening.
    if (itemToAccent_) pointAt(*std::exchange(itemToAccent_, nullptr));
}

void StorageWindow::onWindowRemoveFromScene() {
    isOnScene_ = false;
    itemToAccent_ = nullptr;
    // A departure that has not been confirmed by now is no longer announced.
    hasLeftForHome_ = {};
    accentArrow_.hide();
}

void StorageWindow::pointAt(const ItemMeta& item) {
    itemsPanel_.scrollAtData([id = item.id](const StorageItemData& stack) { return stack.itemID == id; },
                             [this](StorageWindowItemIcon* icon) {
                                 // No card may be found, for example if the item is in neither
                                 // store or is not shown in this tab.
                                 if (!icon) return;
                                 accentArrow_.showOnToDisplayElement(
                                     icon->imageHolder(), AlignPointArrow::Left,
                                     {.shift = {40, 0}, .untilTap = true, .parent = loadedView()});
                             });
}

// ---- The stacks ----

void StorageWindow::onRefreshWindow() {
    showItems();
    // The stacks have to be in the panel before the search is applied. The exchange empties
    // searchElement_, so later refreshes leave alone what the player types.
    if (searchElement_) itemsPanel_.applySearchMovieText(*std::exchange(searchElement_, {}));
    inputSearchText_->setEnabled(!GameContext::text->isJapaneseLanguage());
    // Asked at each refresh until the store no longer has the stack. It is emptied before the
    // message, so that is shown once.
    if (hasLeftForHome_ && hasLeftForHome_()) {
        hasLeftForHome_ = {};
        MessageBoxUtil::showMessage(localized("productSendedHome"));
    }
}

std::vector<StorageItemData> StorageWindow::getItemsData() const {
    const std::string department = tabs_.selected();
    std::vector<StorageItemData> stacks;
    const auto add = [&](const ItemStore& store) {
        // An item held by both stores gives two stacks, one from each. Ids without a definition
        // are left out, so every stack here has its itemMeta.
        for (const auto& [id, quantity] : store.itemsStored())
            if (const ItemMeta* item = itemWithId(id); item && isShownIn(department, *item))
                stacks.emplace_back(id, quantity);
    };
    add(StorageManager::instance());
    add(ShedManager::instance());
    return stacks;
}

void StorageWindow::showItems() {
    itemsPanel_.show(getItemsData());
    explainEmptyList();
}

// Has to run after each change of the stacks or the filter. With a filter the empty list says that
// nothing was found, without one that the tab is empty.
void StorageWindow::explainEmptyList() {
    const bool isEmpty = itemsPanel_.itemsQuantity() == 0;
    getChild("PaginatorAnchor")->setActive(!isEmpty);
    getChild("Empty")->setActive(isEmpty);
    getChild("EmptySearchText")->setActive(itemsPanel_.hasFilter());
    getChild("EmptyTabText")->setActive(!itemsPanel_.hasFilter());
}

StorageWindowItemIcon* StorageWindow::getAnyGiftedIcon() const {
    return itemsPanel_.findIconWithData(
        [](const StorageItemData& stack) { return stack.itemMeta->giftFromBarn(); });
}

void StorageWindow::sendHome(const ItemMeta& item) {
    // The shed is asked first, so if both stores have the item, its stack there goes and the
    // barn's needs another tap. The test kept for later asks the same store that gets the command.
    // It holds the item by reference, so the item must live until the test is dropped.
    if (ShedManager::instance().hasObjectInShed(item)) {
        hasLeftForHome_ = [&item] { return !ShedManager::instance().hasObjectInShed(item); };
        ShedManager::instance().sendShedItemsHomeFree(item);
    } else {
        hasLeftForHome_ = [&item] { return !StorageManager::instance().hasItemInStorage(item.id); };
        StorageManager::instance().sendItemHomeFree(item);
    }
}

}  // namespace wrenholt
