// The card of a stack in the barn or the shed: what it is, how many there are, and the one thing that can be
// done with it. Each refresh begins with a bare card, so nothing of an earlier stack stays.
#pragma once

#include "economy/storage/storage_item_data.h"
#include "ui/icons/game_item_icon_base.h"

namespace wrenholt {

class StorageWindow;

class StorageWindowItemIcon : public GameItemIcon<StorageItemData> {
public:
    StorageWindowItemIcon() : GameItemIcon("windows/QZStorageWindowIcon.json", "StorageWindowItemIcon") {}

    const StorageItemData& storageItem() const { return data(); }
    // The text is in lower case.
    static bool onFilter(std::string_view filterString, const StorageItemData& stack);

private:
    void initResourcesIcon() override;
    void onRefresh() override;
    void onMouseClick() override;

    const ItemMeta& item() const { return *data().itemMeta; }
    StorageWindow& window() const;

    // Parts are seen until the next refresh.
    Ref<IJXObject> show(std::string_view part);
    void showMarkers();
    void showAction();
    void showShedAction();
    void showBuffAction();
    void showBoat();
    // Beside the count, which makes way for it.
    void showBesideCount(std::string_view part);
    void showButton(std::string_view button, std::string_view label);

    void place();
    void activateBuff();
    void sendHome();
    void openBox();
    void loadOntoBoat();

    std::vector<Ref<IJXObject>> shown_;
};

}  // namespace wrenholt
