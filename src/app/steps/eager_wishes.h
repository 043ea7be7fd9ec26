// The wishes of somebody eager, who can't wait to be asked: he buys and builds all that he can pay for, and
// only then does what the task book says. Much of what it asks for later he has done long ago, and nothing of
// it may cost him a second time.
#pragma once

#include "app/steps/story_wishes.h"
#include "economy/shop/game_shop_manager.h"
#include "objects/buildings/building_base.h"
#include "platform/users/game_user.h"

namespace wrenholt {

class EagerWishes : public StoryWishes {
protected:
    virtual void buyInShop(const ItemMeta& item) = 0;

    bool getAhead() { return buildOn() || buySomething(); }
    // From now on he buys nothing else of its kind unasked.
    void keepRoomFor(const ItemMeta& item) { enough_.insert(kindOf(item)); }

private:
    static std::string kindOf(const ItemMeta& item) { return item.objectTypeLimit()["name"].asText(); }

    bool buildOn() {
        for (BuildingBase* site : estate().getAllByClass<BuildingBase>(WorldObjects::Land::opened))
            if (!site->isBuildFinished() && site->canBuild() && player().level >= site->requiredLevel() &&
                site->isReadyToBuild())
                return did([&] { finish(*site); });
        return false;
    }

    // The cheapest first, so that the estate is full when something better is asked for.
    bool buySomething() {
        const ItemMeta* cheapest = nullptr;
        double lowest = 0;
        for (const auto& [id, entry] : GameShopManager::instance().shopItems()) {
            if (!isTempting(*entry)) continue;
            const double price = -entry->itemRequirements().getFirstMoneyCost()->requiredQuantity;
            if (!cheapest || price < lowest) std::tie(cheapest, lowest) = std::tuple(&entry->meta(), price);
        }
        return cheapest && did([&] { buyInShop(*cheapest); });
    }

    // As many as he may have, or else one of each. With a floating bed the orders would ask for rice, which
    // he doesn't grow.
    bool isTempting(const ShopItem& entry) const {
        const ItemMeta& item = entry.meta();
        if (item.itemName == "garden_bed_water") return false;
        if (!GameShopUtils::isShoppableItem(item) || item.pseudoItem || GardenBedBase::isCrop(item))
            return false;
        if (enough_.contains(kindOf(item))) return false;
        if (!GameShopUtils::isLimitedByObjectType(item) && estate().getFirstByItemName(item.itemName))
            return false;
        if (GameShopUtils::limitIsReached(item) || !entry.canViewInShopNow()) return false;
        const BuyInfo info = entry.getBuyInfo();
        const RewardItem* price = info.itemRequirements.getFirstMoneyCost();
        return info.itemRequirements.errors.empty() && price &&
               price->meta->itemName == ResourceNames::GAME_COINS &&
               player().game_coins + price->requiredQuantity >= forSeeds;
    }

    static constexpr int forSeeds = 50;  // without a coin left he couldn't sow, and would earn nothing
    std::set<std::string> enough_;
};

}  // namespace wrenholt
