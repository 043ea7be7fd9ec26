/*
 * Fills the cells of the game's windows with levels, counters, offers, rewards and rules. The data
 * types gather their values from the manager, the player and the adverts, and the icons draw them
 * in onRefresh; clicks lead back to the manager, the shop or the adverts. Counters and offers are
 * copies taken when the list is made, so a list must be made anew after they change, while a level
 * works out its state at each call. Levels count from 1 here and from 0 in the manager.
 */
#include "minigames/doubles/windows/doubles_icons.h"

#include "core/startup/resource_names.h"
#include "core/startup/shortcuts.h"
#include "economy/shop/game_shop_utils.h"
#include "minigames/doubles/doubles_game_manager.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "platform/users/game_user.h"
#include "tessel/data/format.h"
#include "tessel/data/numbers.h"
#include "tessel/data/unicode.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

using Doubles = DoublesGameManager;
using ShopType = DoublesShopItemType;
using BuyType = DoublesShopItemBuyType;

// ---- Levels ----

std::vector<DoublesLevelItemData> DoublesLevelItemData::getLevelsData() {
    std::vector<DoublesLevelItemData> levels;
    // The last number is included: three levels give 1, 2 and 3.
    for (int level = 1; level <= Doubles::maxLevel(); level++)
        levels.push_back({level});
    return levels;
}

DoublesLevelState DoublesLevelItemData::state() const {
    // With 2 levels completed the next is 3: 1 and 2 are done, 3 is active, 4 is locked. Once all
    // are completed, next lies past the last level and none is active.
    const int next = Doubles::instance().level() + 1;
    if (level == next) return DoublesLevelState::Active;
    return level < next ? DoublesLevelState::Done : DoublesLevelState::Locked;
}

void DoublesLevelItemIcon::onRefresh() {
    // Each of the three views is switched on or off at every refresh, so a cell that gets another
    // level keeps nothing of its old look. The view is returned even when hidden, and its texts
    // are written all the same.
    const auto show = [this](const char* name, DoublesLevelState state) {
        const Ref<IJXObject> view = getChild(name);
        view->setActive(data().state() == state);
        return view;
    };
    // The text is looked for inside the view of one state, as each of them has its own
    // "LevelNumber".
    const auto write = [](const Ref<IJXObject>& view, std::string_view name, const std::string& text) {
        view->getChild<TesselTextFieldJXObject>(name)->setText(text);
    };
    const std::string number = std::to_string(data().level), word = localized("LevelDescriptionCasual");
    const Ref<IJXObject> active = show("ActiveState", DoublesLevelState::Active);
    write(active, "LevelNumber", number);
    write(active, "LevelLabel", tessel::upperCase(localized("uiWallPlayText")));
    const Ref<IJXObject> locked = show("LockedState", DoublesLevelState::Locked);
    write(locked, "LevelNumber", number);
    write(locked, "LevelLabel", word);
    write(show("DoneState", DoublesLevelState::Done), "LevelNumber", word + " " + number);

    std::string rewards;
    // The manager wants an index, hence one less. Each reward becomes a line of its own, such as
    // "- x5" and its description; with no positive rewards the text stays empty.
    for (const RewardItem& reward : Doubles::rewardsForLevel(data().level - 1).getPositiveRewardsArray())
        rewards += fmt::format("- x{} {}\n", tessel::numberText(static_cast<float>(reward.requiredQuantity)),
                               reward.meta->description);
    setTooltip(view(), tessel::formatText(localized("levelRewardsText"), rewards), {Align::LowerLeft, 1});
}

void DoublesLevelItemIcon::onMouseClick() {
    // Sent for done and locked levels as well: the manager decides whether to open the window or
    // to tell why not.
    Doubles::instance().showStartGameWindow(data().level - 1);
}

// ---- What the player has ----

std::vector<DoublesStatItemData> DoublesStatItemData::getStatsData() {
    // The maxima come from the settings of the player's test group, and one read serves all three
    // counters.
    const tessel::Json most = Doubles::config();
    return {{itemNamed(ResourceNames::MINI_GAME_DOUBLE_LIVE), player().miniGameDoublesLives,
             most["max_lives"].asLong()},
            {itemNamed(ResourceNames::MINI_GAME_DOUBLE_TIP), player().miniGameDoublesTips,
             most["max_tips"].asLong()},
            {itemNamed(ResourceNames::MINI_GAME_DOUBLE_PAUSE), player().miniGameDoublesPauses,
             most["max_pauses"].asLong()}};
}

void DoublesStatItemIcon::onRefresh() {
    const ItemMeta& item = ItemMeta::orNone(data().item);
    loadImage(ResourcePaths::getUrlById(item.id), {90, 90});
    const auto current = getTextField("CurrentCounter");
    current->setText(std::to_string(data().currentCount));
    current->setColor(data().currentCount != 0 ? "#7b412f" : "#fc2e36ff");
    // The maximum is only shown, not enforced: a player with 7 where 5 is the most sees 7/5.
    getTextField("MaximalCounter")->setText(fmt::format("/{}", data().maxCount));
    setItemTooltip(view(), item);
}

// ---- The little shop ----

std::vector<DoublesShopItemData> DoublesShopItemData::getShopData() {
    const RewardedVideoManager& adverts = RewardedVideoManager::instance();
    // An advert is offered if one is there and the delay since the last is over. Otherwise the
    // item costs premium currency, so an offer has a way to be bought in either case.
    const auto buyTypeIf = [&](bool hasAdvert) {
        return hasAdvert && adverts.isDelayOver() ? BuyType::BuyForAdv : BuyType::BuyForPremium;
    };
    const tessel::Json most = Doubles::config();
    // The advert asked about must be of the kind that buy() shows: an interstitial for a life, any
    // advert for a tip. If they drift apart, a button may offer an advert that can't be shown. The
    // blank entries keep the two offers in the middle.
    return {
        {},
        {ShopType::GameItem, itemNamed(ResourceNames::MINI_GAME_DOUBLE_LIVE),
         buyTypeIf(adverts.isAnyInterstitialAdvAvailable()),
         player().miniGameDoublesLives < most["max_lives"].asLong()},
        {ShopType::Booster, itemNamed(ResourceNames::MINI_GAME_DOUBLE_TIP),
         buyTypeIf(adverts.isAnyAdvAvailable()), player().miniGameDoublesTips < most["max_tips"].asLong()},
        {}};
}

void DoublesShopItemData::buy() const {
    // canBuy dates from when the list was made. An entry without an item ends here too, so item
    // can be dereferenced below.
    if (!canBuy || !item)
        return WindowProvider::showVuzuvuDialogWindow(localized("DoublesMaximumNumberItems"));
    // The way of paying is decided first; the type only chooses between the two kinds of advert.
    // Here the interstitial is asked for with a reward, unlike the one before a level.
    if (buyType == BuyType::BuyForPremium)
        GameShopUtils::buyPseudoItem(*item);
    else if (type == ShopType::GameItem)
        RewardedVideoManager::instance().viewInterstitialAd(item->itemName,
                                                            RewardedVideoManager::WithReward::yes);
    else
        RewardedVideoManager::instance().viewAd(item->itemName);
}

void DoublesShopItemIcon::onRefresh() {
    getChild("EmptyItem")->setActive(data().type == ShopType::Empty);
    for (const auto& [name, type] :
         {std::pair{"GameItem", ShopType::GameItem}, {"BoosterItem", ShopType::Booster}}) {
        getChild(name)->setActive(data().type == type);
        // An offer without an item leaves its view as it was, as showOffer dereferences the item.
        if (data().type == type && data().item) showOffer(getChild(name));
    }
}

void DoublesShopItemIcon::showOffer(const Ref<IJXObject>& view) {
    const ItemMeta& item = *data().item;
    view->getChild<TesselTextFieldJXObject>("PlusCharacter")->setText("+");
    view->getChild<TesselTextFieldJXObject>("ItemCounter")->setText("1");
    imageItem().show(ResourcePaths::getUrlById(item.id), view->getChild("IconAnchor"), {180, 180});
    setItemTooltip(view->getChild("ItemContainer"), item);

    const bool isForPremium = data().buyType == BuyType::BuyForPremium;
    const Ref<IJXObject> buy = view->getChild("BuyButton"), watch = view->getChild("ShowAdvButton");
    // Both buttons share this handler. It reads data() at the click, so it buys what the cell
    // holds then, and buy() picks the way of paying.
    const auto onBuy = [this] { data().buy(); };
    ButtonHelper::setupPremiumButton(
        buy, this, onBuy, static_cast<float>(GameShopUtils::getPremiumCurrencyCost(item)), {80, 80});
    ButtonHelper::setupButton(watch, this, onBuy, RewardedVideoManager::instance().buttonText());
    // Both buttons were set up above whatever the offer, and just one is shown with its label.
    // Setting both states each time lets a cell change from advert to premium and back.
    buy->setActive(isForPremium);
    view->getChild("BuyLabelBackground")->setActive(isForPremium);
    watch->setActive(!isForPremium);
    view->getChild("AdvLabelBackground")->setActive(!isForPremium);
}

// ---- Rewards ----

void DoublesRewardItemIcon::onRefresh() {
    // The base class draws first, so that the changes below are made to the finished icon and
    // aren't overwritten.
    RewardIconBase::onRefresh();
    // The first reward has no plus before it, so three of them read as a sum: A + B + C.
    getTextField("PlusIcon")->setText(iconIndex() > 0 ? "+" : "");
    resetTooltip(imageHolder());
    setItemTooltip(view(), *data().itemMeta);
}

// ---- The rules ----

std::vector<DoublesTutorialItemData> DoublesTutorialItemData::getTutorialData() {
    // Six texts share four pictures: pages 0 to 5 use tutor0, 1, 2, 3, 3, 3, while their texts run
    // from DoublesTutorDesc1 to 6. A new picture needs lastPicture raised, or it is never shown.
    constexpr int pages = 6, lastPicture = 3;
    std::vector<DoublesTutorialItemData> data;
    for (int page = 0; page < pages; page++)
        data.push_back({ResourcePaths::getItemBundleSpecificUrl(
                            fmt::format("mini_game/tutor{}.png", std::min(page, lastPicture))),
                        localized(fmt::format("DoublesTutorDesc{}", page + 1))});
    return data;
}

void DoublesTutorialItemIcon::onRefresh() {
    loadImage(data().imageUrl, {528, 524});
    getTextField("MessageLabel")->setText(data().message);
}

}  // namespace wrenholt
