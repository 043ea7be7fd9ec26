// The card of a collection, and what stands on it.
#pragma once

#include "economy/storage/storage_item_data.h"
#include "ui/icons/reward_icon_base.h"
#include "ui/panels/resizable_scrollable_panel.h"

namespace wrenholt {

// One of the things that it is made of. A tap offers to ask friends for it, or to give it.
class CollectionsItemsIcon : public GameItemIcon<StorageItemData> {
public:
    CollectionsItemsIcon() : GameItemIcon("windows/QZCollectionsItemsIcon.json", "CollectionsItemsIcon") {}

private:
    void initResourcesIcon() override;
    void onRefresh() override;
    void onMouseClick() override;
};

// What it gives beside its trophy.
class CollectionRewardItemIcon : public RewardIconBase {
public:
    CollectionRewardItemIcon()
        : RewardIconBase("windows/QZCollectionRewardItemIcon.json", "CollectionRewardItemIcon",
                         {.imageSize = {95, 95}, .shortNumbersFormat = true}) {}

private:
    std::string getRequiredQuantityText(const std::string& number) const override {
        return "<size=36>+</size>" + number;
    }
};

// Its data is the collection's id.
class CollectionsItemIcon : public GameItemIcon<int> {
public:
    CollectionsItemIcon() : GameItemIcon("windows/QZCollectionsItemIcon.json", "CollectionsItemIcon") {}

private:
    void initResourcesIcon() override;
    void onRefresh() override;
    std::vector<StorageItemData> getCollectionsItemsData() const;
    std::vector<RewardData> rewardsItemsData() const;
    ParametersCollection completeVisualParams() const;
    void onCollectButtonClickHandler();

    ScrollablePanel<CollectionsItemsIcon> collectionsItemsList_{*this,
                                                                {.tableSize = {2, 3},
                                                                 .itemsCellSize = {230, 205},
                                                                 .centerByX = true,
                                                                 .centerByY = true,
                                                                 .scrollItemsCount = 1}};
    ResizableScrollablePanel<CollectionRewardItemIcon> rewardsList_{
        *this, {.tableSize = {1, 2}, .itemsCellSize = {214, 95}, .centerByX = true, .scrollItemsCount = 1}};
};

}  // namespace wrenholt
