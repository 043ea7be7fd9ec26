/*
 * Window names are tied here to the classes behind them, and other code asks for windows by those
 * names. The constructor fills a map from name to a small maker function, and GetInstanceByName
 * later calls the maker to build a window. Opening and closing take another path: they raise
 * events on GameContext::eventManager and do not look in the map. Character speech takes a third
 * path, straight to DialogStage. The shop helper ends in an ordinary showWindow, after a check of
 * the tutorial.
 */
#include "ui/windows/window_provider.h"

#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/window_event_args.h"
#include "core/startup/windows/loader_window.h"
#include "economy/buffs/windows/buff_list_window.h"
#include "economy/buffs/windows/buy_buff_window.h"
#include "economy/collections/windows/collections_window.h"
#include "economy/gifts/windows/gift_free_send_window.h"
#include "economy/gifts/windows/gift_free_window.h"
#include "economy/gifts/windows/gift_send_window.h"
#include "economy/gifts/windows/gifts_help_window.h"
#include "economy/gifts/windows/mail_news_window.h"
#include "economy/gifts/windows/wish_list_window.h"
#include "economy/offers/piggy_bank/piggy_bank_windows.h"
#include "economy/offers/promotions/windows/app_promo_offer_window.h"
#include "economy/offers/promotions/windows/game_promo_window.h"
#include "economy/offers/windows/offer_action_window_base.h"
#include "economy/offers/windows/offer_pay_quest_action_window.h"
#include "economy/relics/windows/relics_common_window.h"
#include "economy/relics/windows/relics_craft_window.h"
#include "economy/rewards/windows/level_up_window.h"
#include "economy/rewards/windows/visit_friend_bonus_window.h"
#include "economy/rewards/windows/year_window.h"
#include "economy/season_pass/windows/buy_gold_season_pass_window.h"
#include "economy/season_pass/windows/season_pass_all_rewards_window.h"
#include "economy/season_pass/windows/season_pass_promo_window.h"
#include "economy/season_pass/windows/season_pass_window.h"
#include "economy/shop/windows/game_shop_window.h"
#include "economy/shop/windows/mini_market_window.h"
#include "economy/shop/windows/transaction_window.h"
#include "economy/storage/windows/storage_window.h"
#include "economy/timed_rewards/windows/every_daily_gift_window.h"
#include "economy/timed_rewards/windows/time_reward_window.h"
#include "economy/timed_rewards/windows/time_reward_window_receive_reward_window.h"
#include "economy/vip/windows/vip_help_window.h"
#include "economy/vip/windows/vip_level_up_window.h"
#include "guidance/cheats/windows/cheat_window.h"
#include "guidance/dialogs/windows/avatar_message_window.h"
#include "guidance/dialogs/windows/dialog_stage.h"
#include "guidance/tutorial/tutor_manager.h"
#include "guidance/tutorial/windows/letter_window.h"
#include "guidance/tutorial/windows/tools_help_window.h"
#include "guidance/tutorial/windows/tutorial_window.h"
#include "minigames/bubbles/windows/bubbles_building_unlock_window.h"
#include "minigames/bubbles/windows/bubbles_craft_window.h"
#include "minigames/bubbles/windows/bubbles_finish_window.h"
#include "minigames/bubbles/windows/bubbles_help_and_comb_window.h"
#include "minigames/bubbles/windows/bubbles_start_windows.h"
#include "minigames/bubbles/windows/bubbles_window.h"
#include "minigames/combinations/windows/combination_start_window.h"
#include "minigames/combinations/windows/combinations_buy_item_window.h"
#include "minigames/combinations/windows/combinations_finish_window.h"
#include "minigames/combinations/windows/combinations_help_window.h"
#include "minigames/combinations/windows/combinations_tutor_window.h"
#include "minigames/combinations/windows/combinations_use_item_window.h"
#include "minigames/combinations/windows/combinations_window.h"
#include "minigames/doubles/windows/doubles_small_windows.h"
#include "minigames/doubles/windows/doubles_window.h"
#include "minigames/hidden_decor/windows/hidden_decor_window.h"
#include "minigames/menu/windows/menu_mini_game_window.h"
#include "minigames/shooting_range/windows/shooting_range_window.h"
#include "minigames/speedrun/windows/speedrun_window.h"
#include "objects/animals/windows/pets_shop_window.h"
#include "objects/buildings/windows/customize_building_window.h"
#include "objects/buildings/windows/customize_window.h"
#include "objects/decor/windows/decor_description_window.h"
#include "objects/decor/windows/pick_decor_description_window.h"
#include "objects/draftsman/windows/factory_draftsman_window.h"
#include "objects/factories/windows/factory_window.h"
#include "objects/helpers/windows/factory_helper_window.h"
#include "platform/adverts/windows/admob_cinema_window.h"
#include "platform/adverts/windows/midroll_window.h"
#include "platform/settings/windows/credits_window.h"
#include "platform/settings/windows/name_and_gender_window.h"
#include "platform/settings/windows/notify_settings_window.h"
#include "platform/settings/windows/select_farm_window.h"
#include "platform/settings/windows/settings_window.h"
#include "platform/wrappers/payments_api_wrapper.h"
#include "quests/campaigns/windows/custom_task_event_map_window.h"
#include "quests/deeds/windows/daily_deeds_window.h"
#include "quests/expeditions/windows/traveller_expedition_window.h"
#include "quests/expeditions/windows/traveller_map_window.h"
#include "quests/expeditions/windows/traveller_prepare_window.h"
#include "quests/expeditions/windows/traveller_promo_window.h"
#include "quests/expeditions/windows/traveller_start_expedition_window.h"
#include "quests/locations/boat/windows/load_goods_window.h"
#include "quests/locations/boat/windows/loaded_products_boat_window.h"
#include "quests/locations/boat/windows/location_product_load_window.h"
#include "quests/locations/windows/farm_friend_loader_window.h"
#include "quests/locations/windows/location_chain_windows.h"
#include "quests/locations/windows/location_food_window.h"
#include "quests/locations/windows/location_map_window.h"
#include "quests/locations/windows/trip_windows.h"
#include "quests/orders/windows/additional_reward_window.h"
#include "quests/orders/windows/order_window.h"
#include "quests/shipment/windows/shipment_decline_order_window.h"
#include "quests/shipment/windows/shipment_exchange_window.h"
#include "quests/shipment/windows/shipment_faction_loyalty_window.h"
#include "quests/shipment/windows/shipment_order_window.h"
#include "quests/tasks/windows/promo_windows.h"
#include "quests/tasks/windows/task_window.h"
#include "quests/tasks/windows/tasks_list_window.h"
#include "social/chat/windows/buy_stickers_window.h"
#include "social/chat/windows/chat_user_actions_window.h"
#include "social/chat/windows/chat_window.h"
#include "social/neighbours/windows/neighbours_window.h"
#include "social/neighbours/windows/preloader_farm_friend_window.h"
#include "social/ratings/windows/best_season_rate_window.h"
#include "social/ratings/windows/rate_window.h"
#include "social/unions/windows/membership/edit_union_name_and_description_window.h"
#include "social/unions/windows/membership/union_info_window.h"
#include "social/unions/windows/membership/user_info_window.h"
#include "social/unions/windows/union_search_options_window.h"
#include "social/unions/windows/union_window.h"
#include "ui/windows/message_window.h"

namespace wrenholt {

// The catalogue. A new window needs a name in windows.h and a line here.
WindowProvider::WindowProvider() {
    // Nothing is built here: add stores a lambda under its own copy of the name, and make_unique
    // runs when GetInstanceByName calls that lambda. It passes no arguments, so each class needs a
    // default constructor and must derive from UIWindow. The order of the lines has no effect as
    // long as the names differ; a second add with the same name would silently replace the first
    // maker.
    add<MessageWindow>(Windows::MessageWindow);
    add<LoaderWindow>(Windows::LoaderWindow);
    add<SettingsWindow>(Windows::SettingsWindow);
    add<SelectFarmWindow>(Windows::SelectFarmWindow);
    add<NameAndGenderWindow>(Windows::NameAndGenderWindow);
    add<NotifySettingsWindow>(Windows::NotifySettingsWindow);
    add<CreditsWindow>(Windows::CreditsWindow);
    // The constant is spelled GameShopWnd, but its text, and so the map key, is "GameShopWindow".
    // A lookup with the text "GameShopWnd" gives null. MiniMarketWnd and VipHelpWnd work the same
    // way.
    add<GameShopWindow>(Windows::GameShopWnd);
    add<MiniMarketWindow>(Windows::MiniMarketWnd);
    add<PetsShopWindow>(Windows::PetsShopWindow);
    add<StorageWindow>(Windows::StorageWindow);
    add<TransactionWindow>(Windows::TransactionWindow);
    add<TasksListWindow>(Windows::TasksListWindow);
    add<TaskWindow>(Windows::TaskWindow);
    add<PromoTaskWindow>(Windows::PromoTaskWindow);
    add<PromoTaskEventWindow>(Windows::PromoTaskEventWindow);
    add<TaskEventMapWindow>(Windows::TaskEventMapWindow);
    add<CustomTaskEventMapWindow>(Windows::CustomTaskEventMapWindow);
    add<DailyDeedsWindow>(Windows::DailyDeedsWindow);
    add<FarmFriendLoaderWindow>(Windows::FarmFriendLoaderWindow);
    add<LocationMapWindow>(Windows::LocationMapWindow);
    add<LocationWindowGoHome>(Windows::LocationWindowGoHome);
    add<LocationWindow>(Windows::LocationWindow);
    add<LocationFoodWindow>(Windows::LocationFoodWindow);
    add<LocationCompleteWindow>(Windows::LocationCompleteWindow);
    add<LocationCloseWindow>(Windows::LocationCloseWindow);
    add<LoadedProductsBoatWindow>(Windows::LoadedProductsBoatWindow);
    add<LoadGoodsWindow>(Windows::LoadGoodsWindow);
    add<LocationProductLoadWindow>(Windows::LocationProductLoadWindow);
    // No include above is named after BuildingWindow; its definition comes in through one of the
    // other headers. make_unique needs the complete class, so removing an include that looks
    // unrelated can stop this line compiling.
    add<BuildingWindow>(Windows::BuildingWindow);
    add<CustomizeWindow>(Windows::CustomizeWindow);
    add<CustomizeBuildingWindow>(Windows::CustomizeBuildingWindow);
    add<DecorDescriptionWindow>(Windows::DecorDescriptionWindow);
    add<PickDecorDescriptionWindow>(Windows::PickDecorDescriptionWindow);
    add<FactoryWindow>(Windows::FactoryWindow);
    add<FactoryHelperWindow>(Windows::FactoryHelperWindow);
    add<FactoryDraftsmanWindow>(Windows::FactoryDraftsmanWindow);
    add<RelicsCommonWindow>(Windows::RelicsCommonWindow);
    add<RelicsCraftWindow>(Windows::RelicsCraftWindow);
    add<LevelUpWindow>(Windows::LevelUpWindow);
    add<VisitFriendBonusWindow>(Windows::VisitFriendBonusWindow);
    add<VisitFriendBonusSpecialWindow>(Windows::VisitFriendBonusSpecialWindow);
    add<YearWindow>(Windows::YearWindow);
    // Despite the Base in its name this class is made as a window in its own right, so it has to
    // stay constructible: a pure virtual function left open in it would stop this line compiling.
    add<OfferActionWindowBase>(Windows::OfferActionWindowBase);
    add<OfferPayQuestActionWindow>(Windows::OfferPayQuestActionWindow);
    add<VipHelpWindow>(Windows::VipHelpWnd);
    add<VipLevelUpWindow>(Windows::VipLevelUpWindow);
    add<BuffListWindow>(Windows::BuffListWindow);
    add<BuyBuffWindow>(Windows::BuyBuffWindow);
    // The class and the text are both EveryDailyGiftWindow, only the constant is shorter. After
    // creation the window's name is therefore "EveryDailyGiftWindow".
    add<EveryDailyGiftWindow>(Windows::DailyGiftWindow);
    add<TimeRewardWindow>(Windows::TimeRewardWindow);
    add<TimeRewardWindowReceiveRewardWindow>(Windows::TimeRewardWindowReceiveRewardWindow);
    add<AppPromoOfferWindow>(Windows::AppPromoOfferWindow);
    add<GamePromoWindow>(Windows::GamePromoWindow);
    add<PiggyBankOfferActionWindow>(Windows::PiggyBankOfferActionWindow);
    add<PiggyBankOfferHowToUseActionWindow>(Windows::PiggyBankOfferHowToUseActionWindow);
    add<SeasonPassWindow>(Windows::SeasonPassWindow);
    add<SeasonPassPromoWindow>(Windows::SeasonPassPromoWindow);
    add<SeasonPassAllRewardsWindow>(Windows::SeasonPassAllRewardsWindow);
    add<BuyGoldSeasonPassWindow>(Windows::BuyGoldSeasonPassWindow);
    add<GiftFreeWindow>(Windows::GiftFreeWindow);
    add<GiftSendWindow>(Windows::GiftSendWindow);
    add<MailNewsWindow>(Windows::MailNewsWindow);
    add<WishListWindow>(Windows::WishListWindow);
    add<GiftFreeSendWindow>(Windows::GiftFreeSendWindow);
    add<GiftsHelpWindow>(Windows::GiftsHelpWindow);
    add<NeighboursWindow>(Windows::NeighboursWindow);
    add<PreloaderFarmFriendWindow>(Windows::PreloaderFarmFriendWindow);
    add<RateWindow>(Windows::RateWindow);
    add<BestSeasonRateWindow>(Windows::BestSeasonRateWindow);
    add<CollectionsWindow>(Windows::CollectionsWindow);
    add<HiddenDecorWindow>(Windows::HiddenDecorWindow);
    add<UnionWindow>(Windows::UnionWindow);
    add<EditUnionNameAndDescriptionWindow>(Windows::EditUnionNameAndDescriptionWindow);
    add<UnionSearchOptionsWindow>(Windows::UnionSearchOptionsWindow);
    add<UnionInfoWindow>(Windows::UnionInfoWindow);
    add<UserInfoWindow>(Windows::UserInfoWindow);
    add<ChatWindow>(Windows::ChatWindow);
    add<BuyStickersWindow>(Windows::BuyStickersWindow);
    add<ChatUserActionsWindow>(Windows::ChatUserActionsWindow);
    add<LetterWindow>(Windows::LetterWindow);
    add<TutorialWindow>(Windows::TutorialWindow);
    add<ToolsHelpWindow>(Windows::ToolsHelpWindow);
    add<CheatWindow>(Windows::CheatWindow);
    add<AvatarMessageWindow>(Windows::AvatarMessageWindow);
    add<OrderWindow>(Windows::OrderWindow);
    add<AdditionalRewardWindow>(Windows::AdditionalRewardWindow);
    add<TravellerMapWindow>(Windows::TravellerMapWindow);
    add<TravellerPrepareWindow>(Windows::TravellerPrepareWindow);
    add<TravellerStartExpeditionWindow>(Windows::TravellerStartExpeditionWindow);
    add<TravellerExpeditionWindow>(Windows::TravellerExpeditionWindow);
    add<TravellerPromoWindow>(Windows::TravellerPromoWindow);
    add<ShipmentOrderWindow>(Windows::ShipmentOrderWindow);
    add<ShipmentDeclineOrderWindow>(Windows::ShipmentDeclineOrderWindow);
    // The class name has Faction in it, the constant and its text do not. The key is
    // "ShipmentLoyaltyWindow", and the window gets that as its name.
    add<ShipmentFactionLoyaltyWindow>(Windows::ShipmentLoyaltyWindow);
    add<ShipmentExchangeWindow>(Windows::ExchangeWindow);
    add<CombinationStartWindow>(Windows::CombinationStartWindow);
    add<CombinationsWindow>(Windows::CombinationsWindow);
    add<CombinationsFinishWindow>(Windows::CombinationsFinishWindow);
    add<CombinationsBuyItemWindow>(Windows::CombinationsBuyItemsWindow);
    add<CombinationsUseItemWindow>(Windows::CombinationsUseItemWindow);
    add<CombinationsTutorWindow>(Windows::CombinationsTutorWindow);
    add<CombinationsHelpWindow>(Windows::CombinationsHelpWindow);
    // The class begins with Bubble and the constant with Bubbles, and the class has no And.
    // Searching for one spelling will not find the other; this line is the link between them.
    add<BubbleStartBoostBuyWindow>(Windows::BubblesStartAndBoostBuyWindow);
    add<BubblesStartWindow>(Windows::BubblesStartWindow);
    add<BubblesFinishWindow>(Windows::BubblesFinishWindow);
    add<BubblesWindow>(Windows::BubblesWindow);
    add<BubblesCraftWindow>(Windows::BubblesCraftWindow);
    add<BubblesHelpAndCombWindow>(Windows::BubblesHelpAndCombWindow);
    add<BubblesBuildingUnlockWindow>(Windows::BubblesBuildingUnlockWindow);
    add<MenuMiniGameWindow>(Windows::MenuMiniGameWindow);
    add<DoublesWindow>(Windows::DoublesWindow);
    add<DoublesStartGameWindow>(Windows::DoublesStartGameWindow);
    add<DoublesCompleteLevelWindow>(Windows::DoublesCompleteLevelWindow);
    add<DoublesTutorialWindow>(Windows::DoublesTutorialWindow);
    add<ShootingRangeWindow>(Windows::ShootingRangeWindow);
    add<SpeedrunWindow>(Windows::SpeedrunWindow);
    add<MidrollWindow>(Windows::MidrollWindow);
    // With this line there is one maker for each constant in windows.h, 119 in all. A constant
    // without a line here would still compile and could still be passed to showWindow, but
    // GetInstanceByName would give null for it.
    add<AdmobCinemaWindow>(Windows::AdmobCinemaWindow);
}

// A list kept by hand: 52 of the 119 names that the constructor registers, so a new window is not
// in it until it is added here as well. Each name in it has a maker and must keep one, or
// GetInstanceByName would give null. That method takes a std::string while these are string views,
// so a caller has to convert, as in std::string(name). The views point at string literals and stay
// valid for the whole run.
std::vector<Windows::Name> WindowProvider::preloadingWindowNamesList() const {
    return {Windows::MessageWindow,
            Windows::AvatarMessageWindow,
            Windows::VisitFriendBonusWindow,
            Windows::StorageWindow,
            Windows::RateWindow,
            Windows::WishListWindow,
            Windows::GameShopWnd,
            Windows::MiniMarketWnd,
            Windows::PetsShopWindow,
            Windows::VipLevelUpWindow,
            Windows::VipHelpWnd,
            Windows::LevelUpWindow,
            Windows::FactoryHelperWindow,
            Windows::CollectionsWindow,
            Windows::OrderWindow,
            Windows::GiftFreeWindow,
            Windows::GiftSendWindow,
            Windows::GiftFreeSendWindow,
            Windows::MailNewsWindow,
            Windows::BuildingWindow,
            Windows::FactoryWindow,
            Windows::NeighboursWindow,
            Windows::DoublesWindow,
            Windows::DoublesStartGameWindow,
            Windows::DoublesCompleteLevelWindow,
            Windows::DoublesTutorialWindow,
            Windows::BubblesStartWindow,
            Windows::BubblesStartAndBoostBuyWindow,
            Windows::BubblesCraftWindow,
            Windows::BubblesWindow,
            Windows::BubblesFinishWindow,
            Windows::BubblesHelpAndCombWindow,
            Windows::BubblesBuildingUnlockWindow,
            Windows::MenuMiniGameWindow,
            Windows::TasksListWindow,
            Windows::TaskWindow,
            Windows::TaskEventMapWindow,
            Windows::OfferActionWindowBase,
            Windows::OfferPayQuestActionWindow,
            Windows::SettingsWindow,
            Windows::RelicsCommonWindow,
            Windows::RelicsCraftWindow,
            Windows::LetterWindow,
            Windows::TutorialWindow,
            Windows::MidrollWindow,
            Windows::SelectFarmWindow,
            Windows::NameAndGenderWindow,
            Windows::CustomizeWindow,
            Windows::ShootingRangeWindow,
            Windows::GamePromoWindow,
            Windows::PiggyBankOfferActionWindow,
            Windows::PiggyBankOfferHowToUseActionWindow};
}

// Copies of the keys in the map's order, which goes by character code and not by the order of the
// constructor. From the constructor's entries alone the first is "AdditionalRewardWindow" and the
// last "YearWindow". The makers are not called, so listing the names builds no window.
std::vector<std::string> WindowProvider::names() const {
    std::vector<std::string> names;
    for (const auto& [name, creator] : windowCreators_)
        names.push_back(name);
    return names;
}

// Finds the maker, calls it and labels the result. The caller owns what comes back and nothing
// here keeps a pointer to it, so two calls with "RateWindow" give two separate windows. The
// parameters given to showWindow do not pass through here.
std::unique_ptr<UIWindow> WindowProvider::GetInstanceByName(const std::string& name) const {
    // This is find and not operator[], which would add an empty maker for an unknown name and
    // cannot be used in a const method. The match is exact, including upper and lower case.
    const auto creator = windowCreators_.find(name);
    if (creator == windowCreators_.end()) return nullptr;
    std::unique_ptr<UIWindow> window = creator->second();
    // The maker does not know under which name it was registered, so the name is set here, after
    // the window's constructor has run. The class name would be no substitute:
    // ShipmentExchangeWindow is registered as "ExchangeWindow".
    window->setWindowName(name);
    return window;
}

// Returns without saying whether a window appeared. The name is not checked against the catalogue
// here, so a misspelled one goes out like any other. No WindowProvider object is needed, but
// GameContext::eventManager must already be set.
void WindowProvider::showWindow(Windows::Name windowName, ParametersCollection parameters) {
    // The view is copied into a string, so the event has its own text even if the caller's was
    // temporary.
    GameContext::eventManager->OnOpenWindow.raise({std::string(windowName), std::move(parameters)});
}

// The counterpart of showWindow on the other event. Both events take a name and parameters;
// closing has none to give, so the second part stays empty.
void WindowProvider::closeWindow(Windows::Name windowName) {
    GameContext::eventManager->OnWindowClose.raise({std::string(windowName), {}});
}

// Everything in one call is said by one character. Each text becomes one message paired with the
// character of characterId, and the number of messages decides how they are shown. Unlike
// showWindow this raises no event itself; DialogStage gets the whole set at once.
void WindowProvider::showCharacterDialogWindow(int characterId, const CharacterLines& lines,
                                               std::function<void()> onClose) {
    AvatarMessages messages;
    // Keeps the order of the texts. Empty lines give no messages, and the call to DialogStage is
    // made all the same.
    for (const std::string& text : lines.texts)
        messages.emplace_back(text, CharactersHelper::instance().getCharacterById(characterId));
    // Two texts or more make a conversation. One text makes an important message, and so would
    // none, since 0 > 1 is false too.
    const int mode = messages.size() > 1 ? DialogMode::MODE_DIALOG : DialogMode::MODE_IMPORTANT_MES;
    // The keys are plain text, so a changed spelling still compiles and has to be changed at the
    // reading end too. closeCallback goes in even when onClose was left out; calling an empty
    // std::function throws std::bad_function_call, so finding the key does not mean there is
    // something to call.
    DialogStage::instance().show(
        {{"dialogID", 0}, {"messages", messages}, {"mode", mode}, {"closeCallback", std::move(onClose)}});
}

// Fixes the speaker to TASK_SUPPLIER_ID and leaves the rest to showCharacterDialogWindow, so one
// text or several are treated as there. onClose is moved along because this wrapper has no further
// use for it.
void WindowProvider::showVuzuvuDialogWindow(const CharacterLines& lines, std::function<void()> onClose) {
    showCharacterDialogWindow(CharactersHelper::TASK_SUPPLIER_ID, lines, std::move(onClose));
}

// The same path with RURERODED_CHARACTER_ID as the speaker. A change to the messages or the mode
// belongs in showCharacterDialogWindow, and both wrappers follow it.
void WindowProvider::showRurerodedDialogWindow(const CharacterLines& lines, std::function<void()> onClose) {
    showCharacterDialogWindow(CharactersHelper::RURERODED_CHARACTER_ID, lines, std::move(onClose));
}

// The tutorial check lives in this helper, so a direct showWindow with GameShopWnd goes past it.
// The header only declares PaymentType; naming COINS below needs the full enum from one of the
// includes.
void WindowProvider::showGameShopWindow(PaymentType type) {
    // Before the base tutorial is done the request is dropped, not kept for later, and the caller
    // is not told.
    if (!TutorManager::instance().isCompletedBaseTutor()) return;
    // PaymentType::COINS gives "coins" and every other value gives "gold", so a new kind of
    // payment would land in the gold section until it is handled here.
    const char* section = type == PaymentType::COINS ? "coins" : "gold";
    // The department is fixed to "premium" and only the section varies: for COINS the shop is
    // asked for "premium" and "coins".
    showWindow(Windows::GameShopWnd, {{"department", "premium"}, {"sub_department", section}});
}

}  // namespace wrenholt
