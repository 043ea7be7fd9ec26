// The names of the game's windows. Whoever opens one needs no more than that, and what the window wants to
// know:
//
//     WindowProvider::showWindow(Windows::StorageWindow, {{"itemName", "bench"}});
#pragma once

#include <string_view>

namespace wrenholt {

// Each constant holds a text, and at run time the text is what counts: WindowProvider uses it as
// the key of its catalogue, puts it into the open and close events and gives it to a new window as
// its name. So the texts must differ from one another, while a constant may be spelled differently
// from its text. Name is a plain std::string_view, so the compiler catches a misspelled constant
// but not a misspelled text. The struct serves as a scope: many constants share their spelling
// with a window class and would hide it if they stood directly in the namespace.
struct Windows {
    using Name = std::string_view;

    // Game windows and settings
    static constexpr Name MessageWindow = "MessageWindow";
    static constexpr Name LoaderWindow = "LoaderWindow";
    static constexpr Name SettingsWindow = "SettingsWindow";
    static constexpr Name SelectFarmWindow = "SelectFarmWindow";
    static constexpr Name NameAndGenderWindow = "NameAndGenderWindow";
    static constexpr Name NotifySettingsWindow = "NotifySettingsWindow";
    static constexpr Name CreditsWindow = "CreditsWindow";

    // Shop, storage and drops
    static constexpr Name GameShopWnd = "GameShopWindow";
    static constexpr Name StorageWindow = "StorageWindow";
    // The text is longer than the constant: "MiniMarketWindow", as the class is called.
    // GameShopWnd above follows the same pattern.
    static constexpr Name MiniMarketWnd = "MiniMarketWindow";
    static constexpr Name TransactionWindow = "TransactionWindow";

    // Task windows and daily deeds
    static constexpr Name TasksListWindow = "TasksListWindow";
    static constexpr Name TaskWindow = "TaskWindow";
    // TaskEventMapWindow, CustomTaskEventMapWindow and PromoTaskEventWindow are three separate
    // keys, each with its own class. Of the three only this one is in the preloading list.
    static constexpr Name TaskEventMapWindow = "TaskEventMapWindow";
    static constexpr Name CustomTaskEventMapWindow = "CustomTaskEventMapWindow";
    static constexpr Name PromoTaskEventWindow = "PromoTaskEventWindow";
    static constexpr Name PromoTaskWindow = "PromoTaskWindow";
    static constexpr Name DailyDeedsWindow = "DailyDeedsWindow";

    // Locations and travel
    static constexpr Name PreloaderFarmFriendWindow = "PreloaderFarmFriendWindow";
    // Easily mixed up with PreloaderFarmFriendWindow above. They lead to different classes, and
    // the compiler will not notice a swap, since both constants have the same type.
    static constexpr Name FarmFriendLoaderWindow = "FarmFriendLoaderWindow";
    static constexpr Name LocationWindow = "LocationWindow";
    static constexpr Name LocationFoodWindow = "LocationFoodWindow";
    static constexpr Name LocationProductLoadWindow = "LocationProductLoadWindow";
    static constexpr Name LoadedProductsBoatWindow = "LoadedProductsBoatWindow";
    static constexpr Name LocationWindowGoHome = "LocationWindowGoHome";
    static constexpr Name LocationMapWindow = "LocationMapWindow";
    static constexpr Name LocationCompleteWindow = "LocationCompleteWindow";
    static constexpr Name LocationCloseWindow = "LocationCloseWindow";
    static constexpr Name LoadGoodsWindow = "LoadGoodsWindow";

    // Buildings, factories, relics and pets
    static constexpr Name PetsShopWindow = "PetsShopWindow";
    static constexpr Name FactoryHelperWindow = "FactoryHelperWindow";
    static constexpr Name BuildingWindow = "BuildingWindow";
    static constexpr Name FactoryWindow = "FactoryWindow";
    static constexpr Name FactoryDraftsmanWindow = "FactoryDraftsmanWindow";
    static constexpr Name RelicsCommonWindow = "RelicsCommonWindow";
    static constexpr Name RelicsCraftWindow = "RelicsCraftWindow";
    static constexpr Name DecorDescriptionWindow = "DecorDescriptionWindow";
    static constexpr Name PickDecorDescriptionWindow = "PickDecorDescriptionWindow";
    // This one is in the preloading list, CustomizeBuildingWindow on the next line is not. Each
    // has its own class.
    static constexpr Name CustomizeWindow = "CustomizeWindow";
    static constexpr Name CustomizeBuildingWindow = "CustomizeBuildingWindow";

    // Rewards, level-up and achievements
    static constexpr Name VisitFriendBonusWindow = "VisitFriendBonusWindow";
    // Has its own class, so it is not VisitFriendBonusWindow opened with other parameters. Only
    // the plain one is preloaded.
    static constexpr Name VisitFriendBonusSpecialWindow = "VisitFriendBonusSpecialWindow";
    static constexpr Name LevelUpWindow = "LevelUpWindow";
    static constexpr Name YearWindow = "YearWindow";

    // Real-money payments and offers
    static constexpr Name OfferActionWindowBase = "OfferActionWindowBase";
    static constexpr Name OfferPayQuestActionWindow = "OfferPayQuestActionWindow";
    static constexpr Name AppPromoOfferWindow = "AppPromoOfferWindow";
    static constexpr Name GamePromoWindow = "GamePromoWindow";
    static constexpr Name PiggyBankOfferActionWindow = "PiggyBankOfferActionWindow";
    static constexpr Name PiggyBankOfferHowToUseActionWindow = "PiggyBankOfferHowToUseActionWindow";

    // Season pass, VIP, buffs and timed rewards
    static constexpr Name VipHelpWnd = "VipHelpWindow";
    static constexpr Name VipLevelUpWindow = "VipLevelUpWindow";
    // The text carries an Every that the constant lacks. Code that compares a window's name with a
    // text has to expect "EveryDailyGiftWindow", or better, use this constant.
    static constexpr Name DailyGiftWindow = "EveryDailyGiftWindow";
    static constexpr Name BuffListWindow = "BuffListWindow";
    static constexpr Name BuyBuffWindow = "BuyBuffWindow";
    // None of the four season pass windows is in the preloading list.
    static constexpr Name SeasonPassPromoWindow = "SeasonPassPromoWindow";
    static constexpr Name SeasonPassWindow = "SeasonPassWindow";
    static constexpr Name SeasonPassAllRewardsWindow = "SeasonPassAllRewardsWindow";
    static constexpr Name BuyGoldSeasonPassWindow = "BuyGoldSeasonPassWindow";
    static constexpr Name TimeRewardWindow = "TimeRewardWindow";
    // Here Window really occurs twice, in the constant, the text and the class. Shortening the
    // text alone would still compile, but a lookup with the old text would then find nothing.
    static constexpr Name TimeRewardWindowReceiveRewardWindow = "TimeRewardWindowReceiveRewardWindow";

    // Gifts, mail and collections
    static constexpr Name GiftFreeWindow = "GiftFreeWindow";
    static constexpr Name GiftSendWindow = "GiftSendWindow";
    static constexpr Name MailNewsWindow = "MailNewsWindow";
    static constexpr Name WishListWindow = "WishListWindow";
    static constexpr Name CollectionsWindow = "CollectionsWindow";
    static constexpr Name GiftFreeSendWindow = "GiftFreeSendWindow";
    static constexpr Name GiftsHelpWindow = "GiftsHelpWindow";

    // Neighbours and ratings
    static constexpr Name RateWindow = "RateWindow";
    static constexpr Name NeighboursWindow = "NeighboursWindow";
    static constexpr Name BestSeasonRateWindow = "BestSeasonRateWindow";
    // Stands among the ratings, but its class comes from a minigames header. The groups are for
    // the reader only; nothing in the code depends on them.
    static constexpr Name HiddenDecorWindow = "HiddenDecorWindow";

    // Unions
    static constexpr Name UnionWindow = "UnionWindow";
    static constexpr Name EditUnionNameAndDescriptionWindow = "EditUnionNameAndDescriptionWindow";
    static constexpr Name UnionSearchOptionsWindow = "UnionSearchOptionsWindow";
    static constexpr Name UnionInfoWindow = "UnionInfoWindow";
    static constexpr Name UserInfoWindow = "UserInfoWindow";

    // Chat
    static constexpr Name ChatWindow = "ChatWindow";
    static constexpr Name BuyStickersWindow = "BuyStickersWindow";
    static constexpr Name ChatUserActionsWindow = "ChatUserActionsWindow";

    // Tutorial
    static constexpr Name LetterWindow = "LetterWindow";
    static constexpr Name TutorialWindow = "TutorialWindow";
    static constexpr Name ToolsHelpWindow = "ToolsHelpWindow";

    // Character dialogs, news, notifications and cheats
    static constexpr Name AvatarMessageWindow = "AvatarMessageWindow";
    static constexpr Name CheatWindow = "CheatWindow";

    // Traveller seasons and expeditions
    static constexpr Name OrderWindow = "OrderWindow";
    static constexpr Name AdditionalRewardWindow = "AdditionalRewardWindow";
    static constexpr Name TravellerMapWindow = "TravellerMapWindow";
    static constexpr Name TravellerPrepareWindow = "TravellerPrepareWindow";
    static constexpr Name TravellerStartExpeditionWindow = "TravellerStartExpeditionWindow";
    static constexpr Name TravellerExpeditionWindow = "TravellerExpeditionWindow";
    static constexpr Name TravellerPromoWindow = "TravellerPromoWindow";

    // Shipment
    static constexpr Name ShipmentOrderWindow = "ShipmentOrderWindow";
    // The class is ShipmentFactionLoyaltyWindow. A search for that name leads to the catalogue and
    // not to this constant.
    static constexpr Name ShipmentLoyaltyWindow = "ShipmentLoyaltyWindow";
    // The one name in this group without Shipment in it; its class is ShipmentExchangeWindow. As
    // the text is so general, a later window for another kind of exchange needs a different one,
    // or its add would replace this maker.
    static constexpr Name ExchangeWindow = "ExchangeWindow";
    static constexpr Name ShipmentDeclineOrderWindow = "ShipmentDeclineOrderWindow";

    // Combinations game
    static constexpr Name CombinationStartWindow = "CombinationStartWindow";
    // From here on the texts of this game begin with Combinations, while the start window above
    // has Combination without the s. A test for a common beginning has to use the shorter form.
    static constexpr Name CombinationsWindow = "CombinationsWindow";
    static constexpr Name CombinationsFinishWindow = "CombinationsFinishWindow";
    // The constant is plural, the text and the class are singular. The text
    // "CombinationsBuyItemsWindow" finds nothing in the catalogue.
    static constexpr Name CombinationsBuyItemsWindow = "CombinationsBuyItemWindow";
    static constexpr Name CombinationsUseItemWindow = "CombinationsUseItemWindow";
    static constexpr Name CombinationsTutorWindow = "CombinationsTutorWindow";
    static constexpr Name CombinationsHelpWindow = "CombinationsHelpWindow";

    // Bubbles mini-game and mini-games menu
    static constexpr Name BubblesStartAndBoostBuyWindow = "BubblesStartAndBoostBuyWindow";
    // A different window from BubblesStartAndBoostBuyWindow above, with its own class. Lookup
    // compares whole texts, so the shared beginning does no harm.
    static constexpr Name BubblesStartWindow = "BubblesStartWindow";
    static constexpr Name BubblesFinishWindow = "BubblesFinishWindow";
    static constexpr Name BubblesWindow = "BubblesWindow";
    static constexpr Name BubblesCraftWindow = "BubblesCraftWindow";
    static constexpr Name BubblesHelpAndCombWindow = "BubblesHelpAndCombWindow";
    static constexpr Name BubblesBuildingUnlockWindow = "BubblesBuildingUnlockWindow";
    static constexpr Name MenuMiniGameWindow = "MenuMiniGameWindow";

    // Doubles, speedrun and shooting range
    static constexpr Name DoublesWindow = "DoublesWindow";
    static constexpr Name DoublesStartGameWindow = "DoublesStartGameWindow";
    static constexpr Name DoublesCompleteLevelWindow = "DoublesCompleteLevelWindow";
    // All four Doubles windows are in the preloading list, and so is ShootingRangeWindow;
    // SpeedrunWindow is not.
    static constexpr Name DoublesTutorialWindow = "DoublesTutorialWindow";
    static constexpr Name SpeedrunWindow = "SpeedrunWindow";
    static constexpr Name ShootingRangeWindow = "ShootingRangeWindow";

    // Advertising
    static constexpr Name MidrollWindow = "MidrollWindow";
    // Unlike MidrollWindow above, this one is not in the preloading list.
    static constexpr Name AdmobCinemaWindow = "AdmobCinemaWindow";
};

}  // namespace wrenholt
