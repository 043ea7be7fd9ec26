// What the lists in the windows of doubles show: levels, what the player has, what he can get, the rewards of
// a level, and the pages of its rules.
#pragma once

#include "economy/rewards/resource_requirements.h"
#include "ui/icons/reward_icon_base.h"

namespace wrenholt {

// Each data struct builds its own list with a static function, and the matching icon class draws
// one entry of it on a view loaded from a layout file. The windows hand such a list to a scrolling
// panel typed by the icon class. Rewards differ: their icon stands on RewardIconBase, and the
// window that shows them collects the list itself.
enum class DoublesLevelState { Undefined, Active, Locked, Done };

struct DoublesLevelItemData {
    // The windows add 1 to the manager's level() before they show it, so that one counts from 0.
    // Shift by one when the two meet: level 1 here is the manager's 0.
    int level;  // from 1

    static std::vector<DoublesLevelItemData> getLevelsData();
    DoublesLevelState state() const;
};

class DoublesLevelItemIcon : public GameItemIcon<DoublesLevelItemData> {
public:
    DoublesLevelItemIcon() : GameItemIcon("windows/QZDoublesLevelItemIcon.json", "DoublesLevelItemIcon") {}

private:
    void initResourcesIcon() override { setMouseOverObject(loadedView()); }
    void onRefresh() override;
    // The scale is set outright and not multiplied, so repeated events don't add up, and
    // onMouseOut gets back to exactly 1.
    void onMouseOver() override { loadedView()->setScale(1.05f, 1.05f, 1); }
    void onMouseOut() override { loadedView()->setScale(1, 1, 1); }
    void onMouseClick() override;
};

struct DoublesStatItemData {
    const ItemMeta* item;
    int64_t currentCount, maxCount;

    // Lives, tips and pauses.
    static std::vector<DoublesStatItemData> getStatsData();
};

class DoublesStatItemIcon : public GameItemIcon<DoublesStatItemData> {
public:
    DoublesStatItemIcon() : GameItemIcon("windows/QZDoublesStatItemIcon.json", "DoublesStatItemIcon") {}

private:
    void initResourcesIcon() override { setImageHolder(getChild("IconAnchor")); }
    void onRefresh() override;
};

enum class DoublesShopItemType { Undefined, Empty, GameItem, Booster };
enum class DoublesShopItemBuyType { BuyForAdv, BuyForPremium };

// One life or one tip, for an advert if there is one, else for diamonds.
struct DoublesShopItemData {
    // The defaults make an empty slot that can't be bought. Its item is null, so look at the type
    // or the pointer before using it.
    DoublesShopItemType type = DoublesShopItemType::Empty;
    const ItemMeta* item = nullptr;
    DoublesShopItemBuyType buyType = DoublesShopItemBuyType::BuyForPremium;
    bool canBuy = false;  // there is room for it

    static std::vector<DoublesShopItemData> getShopData();
    void buy() const;
};

class DoublesShopItemIcon : public GameItemIcon<DoublesShopItemData> {
public:
    DoublesShopItemIcon() : GameItemIcon("windows/QZDoublesShopItemIcon.json", "DoublesShopItemIcon") {}

private:
    void onRefresh() override;
    void showOffer(const Ref<IJXObject>& view);
};

class DoublesRewardItemIcon : public RewardIconBase {
public:
    DoublesRewardItemIcon()
        : RewardIconBase("windows/QZDoublesRewardItemIcon.json", "DoublesRewardItemIcon",
                         {.imageSize = {180, 180},
                          .stretchTextField = false,
                          .imageAnchor = "ItemIconAnchor",
                          .quantityText = "ItemCounter"}) {}

private:
    void onRefresh() override;
    // Puts the count behind an x, so "5" is shown as "x5".
    std::string getRequiredQuantityText(const std::string& number) const override { return "x" + number; }
};

struct DoublesTutorialItemData {
    std::string imageUrl, message;

    static std::vector<DoublesTutorialItemData> getTutorialData();
};

class DoublesTutorialItemIcon : public GameItemIcon<DoublesTutorialItemData> {
public:
    DoublesTutorialItemIcon()
        : GameItemIcon("windows/QZDoublesTutorialItemIcon.json", "DoublesTutorialItemIcon") {}

private:
    void initResourcesIcon() override { setImageHolder(getChild("ImageAnchor")); }
    void onRefresh() override;
};

}  // namespace wrenholt
