/*
 * Fills the card of a collection and the tiles of the things it asks for. The card holds just an
 * id: at a refresh it fetches costs, gains and stock afresh from the managers and hands them to
 * its two lists. The trophy is kept apart from the other gains, standing as the card's picture and
 * not in the row. A tap on the collect button turns places on the card into flight parameters,
 * sends them along with the exchange and refreshes the card.
 */
#include "economy/collections/windows/collection_icons.h"

#include "core/startup/shortcuts.h"
#include "economy/collections/collection_manager.h"
#include "economy/storage/storage_manager.h"
#include "ui/popups/wish_help_post_gift_control.h"

namespace wrenholt {
namespace {

constexpr Size COLLECTION_PICTURE_SIZE{150, 150};

// A trophy is known by "collections" anywhere in its icon's name. Renaming an icon can therefore
// move a gain into the row, or out of it, and change where it flies from.
bool isTrophy(const RewardItem& gain) {
    return gain.meta->iconName.find("collections") != std::string::npos;
}

// In red while there is none.
void showStock(const Ref<IJXObject>& red, const Ref<IJXObject>& white, int64_t quantity) {
    // The two conditions exclude each other, so one panel shows at a time: 0 gives the red one, 1
    // the white one.
    red->setActive(quantity < 1);
    red->getChild<TesselTextFieldJXObject>("ItemsQuantityRedText")->setText("0");
    white->setActive(quantity >= 1);
    white->getChild<TesselTextFieldJXObject>("ItemsQuantityWhiteText")->setText(std::to_string(quantity));
}

}  // namespace

void CollectionsItemsIcon::initResourcesIcon() {
    setImageHolder(getChild("ImageAnchor"));
    setMouseOverObject(imageHolder());
}

void CollectionsItemsIcon::onRefresh() {
    showStock(getChild("ItemsQuantityRedPanel"), getChild("ItemsQuantityWhitePanel"), data().quantity);
    getTextField("ItemNameText")->setText(data().description());
    setItemTooltip(imageHolder(), *data().itemMeta);
    loadImage(data().iconBundleUrl(), COLLECTION_PICTURE_SIZE);
}

void CollectionsItemsIcon::onMouseClick() {
    // Giving needs at least one in stock, so a quantity of 0 switches the gift off.
    WishHelpPostGiftControl::Create(*data().itemMeta, data().iconBundleUrl(), imageGlobalPos(),
                                    {.help = false, .gift = data().quantity > 0});
}

// ---- The card ----

void CollectionsItemIcon::initResourcesIcon() {
    setImageHolder(getChild("MainRewardImageAnchor"));
    setupButton("CollectButton", &CollectionsItemIcon::onCollectButtonClickHandler, localized("btnCollect"));
    // This one gets a label but no handler. It takes the place of the live button while the
    // collection is incomplete.
    ButtonHelper::setupButtonLabel(getChild("DisabledCollectButton"), localized("btnCollect"));
    collectionsItemsList_.attachPanel(getChild("CollectionsItemsListAnchor"));
    rewardsList_.attachPanel(getChild("RewardsListAnchor"));
    rewardsList_.attachArrows(getChild("RewardsListLeftArrow"), getChild("RewardsListRightArrow"));
}

void CollectionsItemIcon::onRefresh() {
    // The id must belong to an existing item, as those from CollectionManager::collections() do;
    // there is no test for null here.
    const ItemMeta& collection = *itemWithId(data());
    getTextField("MainRewardNameText")->setText(collection.description);
    getTextField("MainRewardDescriptionText")->setText(collection.descriptionText);
    loadImage(GameItemIconBaseDataEntity(collection).iconBundleUrl(), COLLECTION_PICTURE_SIZE);
    collectionsItemsList_.show(getCollectionsItemsData());
    rewardsList_.setOwner(data());
    rewardsList_.show(rewardsItemsData());

    const bool canComplete = CollectionManager::instance().canComplete(data());
    getChild("CollectButton")->setActive(canComplete);
    getChild("DisabledCollectButton")->setActive(!canComplete);

    // The reward is looked up by name and may be missing. The stock then reads 0, in red, and the
    // tooltip falls back to the collection itself.
    const ItemMeta* mainReward = itemNamed(collection.rewardItem);
    showStock(getChild("ItemsQuantityRedIcon"), getChild("ItemsQuantityWhiteIcon"),
              mainReward ? StorageManager::instance().getItemQuantity(mainReward->id) : 0);
    setItemTooltip(imageHolder(), mainReward ? *mainReward : collection);
}

std::vector<StorageItemData> CollectionsItemIcon::getCollectionsItemsData() const {
    std::vector<StorageItemData> items;
    for (const int id : CollectionManager::instance().collectionItems(data()))
        items.emplace_back(id, StorageManager::instance().getItemQuantity(id));
    return items;
}

std::vector<RewardData> CollectionsItemIcon::rewardsItemsData() const {
    std::vector<RewardData> rewards;
    // The trophy is left out because the card's picture already stands for it.
    for (const RewardItem& gain : CollectionManager::instance().collectionRewards(data()))
        if (!isTrophy(gain)) rewards.emplace_back(*gain.meta, wholePieces(gain.requiredQuantity));
    return rewards;
}

// The trophy flies out of the card's picture, the rest out of its row.
ParametersCollection CollectionsItemIcon::completeVisualParams() const {
    ParametersCollection flights;
    for (const RewardItem& gain : CollectionManager::instance().collectionRewards(data())) {
        // Every gain starts from the row unless it proves to be a trophy below. The flag lets the
        // gains set off together instead of queueing for their receiver.
        DropParams flight{.startPoint = getChild("RewardsListAnchor")->getWorldPosition(),
                          .simulataneousDrop = true};
        if (isTrophy(gain)) {
            flight.startPoint = imageGlobalPos();
            flight.startSize = imageSize();
        }
        // The key has to be the item's id as text, since processLocalExchangeCollection() looks it
        // up in that form.
        flights.set(std::to_string(gain.meta->id), flight);
    }
    return flights;
}

void CollectionsItemIcon::onCollectButtonClickHandler() {
    const CollectionManager& collections = CollectionManager::instance();
    // The stock may have changed since the button was drawn. Testing here avoids the message that
    // exchangeCollection() would show; the refresh below then sets the buttons right.
    if (collections.canComplete(data()))
        collections.exchangeCollection(data(), {{"completeVisualParams", completeVisualParams()}});
    refresh();
}

}  // namespace wrenholt
