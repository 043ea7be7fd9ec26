/*
 * Walks one constant table of managers for two purposes: initManagers() goes down it to bring them
 * into being, loadState() to hand them an answer of the server. Each row is a pair of function
 * pointers, made by one of three templates, or written out by hand where it depends on the world.
 * A row passes nothing on directly; it finds what those above it have stored or changed, so the
 * sequence is part of the logic. Nothing here catches exceptions, so a throw skips the rows below
 * and the closing call.
 */
#include "core/startup/game_manager.h"

#include "core/startup/game_context.h"
#include "core/time/new_day.h"
#include "core/time/random_manager.h"
#include "core/time/time_manager.h"
#include "display/world/world.h"
#include "display/world/world_objects_manager.h"
#include "economy/buffs/buff_manager.h"
#include "economy/collections/collection_manager.h"
#include "economy/gifts/gift_manager.h"
#include "economy/gifts/group_link_manager.h"
#include "economy/offers/compensations/compensations_manager.h"
#include "economy/offers/offer_show_manager.h"
#include "economy/offers/promotions/app_promo_offer_manager.h"
#include "economy/offers/promotions/game_promo_manager.h"
#include "economy/payments/payer_manager.h"
#include "economy/payments/payments_rewards_storage_manager.h"
#include "economy/payments/payments_set_manager.h"
#include "economy/payments/payments_verification_manager.h"
#include "economy/relics/relic_manager.h"
#include "economy/rewards/achievements/achievement_manager.h"
#include "economy/rewards/energy_manager.h"
#include "economy/rewards/unlock_manager.h"
#include "economy/rewards/warm_manager.h"
#include "economy/season_pass/season_pass_manager.h"
#include "economy/shop/game_shop_manager.h"
#include "economy/shop/special_tooltip_manager.h"
#include "economy/shop/transaction_manager.h"
#include "economy/storage/shed_manager.h"
#include "economy/storage/storage_manager.h"
#include "economy/timed_rewards/every_daily_gift_manager.h"
#include "economy/timed_rewards/time_reward_manager.h"
#include "economy/vip/vip_manager.h"
#include "guidance/cheats/cheat_manager.h"
#include "guidance/dialogs/dialog_manager.h"
#include "guidance/news/news_manager.h"
#include "guidance/notifications/notifications_manager.h"
#include "guidance/notifications/notify_manager.h"
#include "guidance/tutorial/tutor_manager.h"
#include "minigames/bubbles/bubbles_game_manager.h"
#include "minigames/combinations/combinations_game_manager.h"
#include "minigames/doubles/doubles_game_manager.h"
#include "minigames/hidden_decor/hidden_decor_game_manager.h"
#include "minigames/speedrun/speedrun_manager.h"
#include "objects/characters/avatar_manager.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "platform/adverts/rv_monetization_manager.h"
#include "platform/analytics/ab_test_manager.h"
#include "platform/analytics/analytics_manager.h"
#include "platform/settings/credits_manager.h"
#include "platform/users/user_manager.h"
#include "quests/campaigns/task_event_manager.h"
#include "quests/deeds/daily_deeds_manager.h"
#include "quests/expeditions/expedition_manager.h"
#include "quests/expeditions/traveller_manager.h"
#include "quests/locations/boat/boat_manager.h"
#include "quests/locations/building_progress_manager.h"
#include "quests/locations/cluster_manager.h"
#include "quests/locations/location_bonus_manager.h"
#include "quests/locations/location_manager.h"
#include "quests/locations/spread/spread_manager.h"
#include "quests/orders/order_manager.h"
#include "quests/shipment/shipment_manager.h"
#include "quests/tasks/task_manager.h"
#include "social/chat/chat_manager.h"
#include "social/neighbours/neighbors_manager.h"
#include "social/ratings/rate_manager.h"
#include "social/unions/union_manager.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {
namespace {

// Lambdas without a capture turn into these plain pointers, so the table can be constexpr and the
// managers need no common base class. Both are called without a null check: a row with nothing to
// do in one of the passes needs an empty lambda, not nullptr.
struct Reader {
    void (*init)();
    // The same action goes down the whole table by non-const reference, so a change that one row
    // makes to it is there for the next.
    void (*loadState)(GameAction& action);
};

// The lambdas look the manager up at the call, so the table itself holds no pointer to any of
// them. A manager without a loadState() that takes a GameAction& doesn't compile here and belongs
// under listens.
template <class Manager>
constexpr Reader reads = {[] { Manager::instance(); },
                          [](GameAction& action) { Manager::instance().loadState(action); }};

// What the player sees of it. The server reads the same state, but has no windows.
template <auto step>
constexpr Reader shows = {[] {},
                          [](GameAction&) {
                              // The step doesn't get the action, so its row must stand below the
                              // managers whose state it shows. The condition holds for every such
                              // row, also for the one that only calls UIContext.
                              if (WindowsManager::exists()) step();
                          }};

// For a manager that takes nothing from an answer. It needs its row all the same, or
// initManagers() would pass it by.
template <class Manager>
constexpr Reader listens = {[] { Manager::instance(); }, [](GameAction&) {}};

// Managers rely on what those above them have read, so a line stays where it is.
constexpr std::initializer_list<Reader> order = {
    reads<TimeManager>,
    reads<ABTestManager>,
    reads<RandomManager>,
    reads<LocationManager>,
    reads<WorldObjectsManager>,
    reads<AnalyticsManager>,
    reads<CheatManager>,
    reads<UserManager>,
    reads<NewDay>,
    reads<EnergyManager>,
    reads<UnionManager>,
    reads<GiftManager>,
    reads<NotifyManager>,
    reads<NeighborsManager>,
    reads<ShedManager>,
    reads<BuffManager>,
    reads<PaymentsSetManager>,
    reads<RVMonetizationManager>,
    reads<BuildingProgressManager>,
    reads<StorageManager>,
    reads<BoatManager>,
    reads<UnlockManager>,
    reads<RelicManager>,
    Reader{[] {},
           [](GameAction& action) {
               // The pointer is read anew for each answer: one that comes before there is a world
               // skips this row, the next one after that reaches it. The init is empty because the
               // world isn't made by this table.
               if (GameContext::world) GameContext::world->loadState(action);
           }},
    Reader{[] { AvatarManager::instance(); },
           [](GameAction& action) {
               // The manager is made with the others, but it reads only where there is a world,
               // and after the world has read the same answer.
               if (GameContext::world) AvatarManager::instance().loadState(action);
           }},
    reads<OrderManager>,
    reads<ShipmentLoyaltyManager>,
    reads<EveryDailyGiftManager>,
    reads<DoublesGameManager>,
    reads<CombinationsGameManager>,
    reads<BubblesGameManager>,
    reads<HiddenDecorGameManager>,
    reads<TaskEventManager>,
    reads<SpeedrunManager>,
    reads<TaskManager>,
    reads<ClusterManager>,
    reads<TutorManager>,
    reads<TravellerManager>,
    reads<ExpeditionManager>,
    reads<ShipmentManager>,
    reads<SeasonPassManager>,
    reads<WarmManager>,
    reads<AppPromoOfferManager>,
    reads<PaymentsRewardsStorageManager>,
    reads<GroupLinkManager>,
    reads<NewsManager>,
    reads<RateManager>,
    reads<GameShopManager>,
    reads<TransactionManager>,
    reads<SpreadManager>,
    reads<RewardedVideoManager>,
    reads<ChatManager>,
    reads<TimeRewardManager>,
    reads<NotificationsManager>,
    reads<PayerManager>,
    reads<PaymentsVerificationManager>,
    shows<[] { UIContext::instance().updateGuiPanelsOnAction(); }>,
    shows<[] { WindowsManager::instance().refreshOpened(); }>,
    reads<DialogManager>,
    reads<CompensationsManager>,
    reads<LocationBonusManager>,
    listens<SpecialTooltipManager>,
    reads<GamePromoManager>,
    shows<[] { WindowsManager::instance().startDisplayingWindows(); }>,
    listens<OfferShowManager>,
    listens<AchievementManager>,
    listens<DailyDeedsManager>,
    listens<CollectionManager>,
    listens<VipManager>,
    listens<CreditsManager>,
};

}  // namespace

// Uses the same table as the answers, so a new manager needs one line and no second list that has
// to be kept in step.
void GameManager::initManagers() {
    for (const Reader& reader : order)
        reader.init();
}

// With neither world nor windows, the two rows for world and avatars, the three that show
// something and the seven that only listen do nothing, and all others read as usual.
void GameManager::loadState(GameAction& action) {
    // Panels and open windows are refreshed before DialogManager and the readers below it have
    // their turn, so that refresh can't show what those take from this answer. Windows begin to be
    // displayed only after the last reader, GamePromoManager.
    for (const Reader& reader : order)
        reader.loadState(action);
    // TimeManager is the first to read and hears here that the last row is done. After a throw
    // this call doesn't happen.
    TimeManager::instance().endAnswer();
}

}  // namespace wrenholt
