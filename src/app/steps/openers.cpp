// Windows that are given what no step can write, as a descriptor. An opener makes that of what a step can.

#include "app/steps/sample_talk.h"
#include "app/steps/session.h"
#include "app/steps/values.h"
#include "core/config/dynamic_config.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "economy/buffs/buff_manager.h"
#include "economy/offers/promotions/game_promo_manager.h"
#include "economy/relics/windows/relics_common_window.h"
#include "economy/relics/windows/relics_craft_window.h"
#include "economy/rewards/windows/reward_window.h"
#include "economy/season_pass/season_pass_manager.h"
#include "economy/shop/enough_resource_info_helper.h"
#include "economy/shop/game_shop_manager.h"
#include "minigames/speedrun/speedrun_manager.h"
#include "platform/login/api_manager.h"
#include "platform/login/server_auth.h"
#include "platform/users/game_user.h"
#include "quests/campaigns/task_event_manager.h"
#include "quests/deeds/daily_deeds_manager.h"
#include "quests/expeditions/expedition_manager.h"
#include "quests/orders/order_item_base.h"
#include "quests/tasks/task_base.h"
#include "quests/tasks/task_manager.h"
#include "social/chat/chat_manager.h"
#include "social/unions/union_manager.h"
#include "tessel/base/clock.h"
#include "tessel/data/coding.h"
#include "ui/windows/message_box_util.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

using tessel::Json;

namespace {

// Those of the keys that name items.
ItemCounts itemsAmong(const ParametersCollection& given) {
    // Goes through all items of the configuration and asks for each whether it was given, not the
    // other way round. So product_wood=5 text=Hi yields only product_wood with 5, and a misspelt
    // item is passed over without an error. An item given as 0 stays in the result with a count of
    // 0.
    ItemCounts counts;
    for (const auto& [name, item] : GameContext::dynamicConfig->allItemsByName)
        if (given.contains(name)) counts[name] = given.get(name, 0);
    return counts;
}

// open MessageWindow text="Sell it?" [yes=Sell no=Keep]
void openMessage(const ParametersCollection& given) {
    // The key "no" alone decides between the two forms. If only "yes" is given, the plain message
    // is shown and that label goes unused.
    if (!given.contains("no")) return MessageBoxUtil::showMessage(given.get("text"));
    MessageBoxUtil::showAsk(given.get("text"), given.get("yes"), {}, given.get("no"), {});
}

// open AvatarMessageWindow text="Good morning!"
void openDialog(const ParametersCollection& given) {
    WindowProvider::showVuzuvuDialogWindow(given.get("text"));
}

// open MiniMarketWindow product_wood=5 product_stone=3; without any, it offers energy
void openMiniMarket(const ParametersCollection& given) {
    std::vector<ResourceError> lacks;
    for (const auto& [name, count] : itemsAmong(given))
        lacks.emplace_back(ResourceError::INSUFFICIENT_RESOURCE, itemCalled(name), count, 0);
    // Empty when no key names an item, which is also the case when all item names are misspelt.
    if (lacks.empty()) return EnoughResourceInfoHelper::showEnergyWindow();
    EnoughResourceInfoHelper::showResourceMessage(lacks);
}

// open AdditionalRewardWindow item=id:energy seconds=600
void openAdditionalReward(const ParametersCollection& given) {
    // The list always has one row. Without an item, id 0 is looked up.
    const std::vector<OrderRewardsInfo> extras = {
        {ItemMeta::orNone(itemWithId(given.get("item", 0))), 5, true}};
    // The seconds are turned into milliseconds in 64 bits: 600 becomes 600000, while 3000000 would
    // already give more than 32 bits can hold.
    WindowProvider::showWindow(Windows::AdditionalRewardWindow,
                               {{"additionalRewards", extras},
                                {"additionalRewardsTimerData", given.get("seconds", 0) * int64_t{1000}}});
}

// open OfferActionWindowBase offer=garden_offer; without the server's word it is the last chance
void openOffer(const ParametersCollection& given) {
    ShopItem* offer = GameShopManager::instance().getShopItemByName(given.get("offer"));
    // The lookup gives a null pointer for an unknown name. Failing here gives the step a readable
    // reason, and nothing below may use the pointer before this check; the other lookups by name
    // in this file follow the same pattern.
    if (!offer) throw StepFailed("the shop has no such offer");
    // Must be set before the window opens. It is written either way, so an offer that is active
    // loses the flag if it had it.
    offer->news().lastChanceToBuy = !offer->isActiveOfferStatus();
    offer->openSpecificShopWindow();
}

// open SeasonPassWindow [activeTab=rewards]
void openSeason(const ParametersCollection& given) {
    // The window gets the manager's current season itself, so a state set by an earlier
    // SeasonPassPromoWindow step is still in it.
    WindowProvider::showWindow(Windows::SeasonPassWindow,
                               {{"seasonModel", SeasonPassManager::instance().seasonCurrentModel()},
                                {"activeTab", given.get("activeTab", "tasks")}});
}

// open SeasonPassPromoWindow state=20
void openSeasonPromo(const ParametersCollection& given) {
    // The pointer is used at once, so this step needs a current season.
    SeasonModel* season = SeasonPassManager::instance().seasonCurrentModel();
    // Changes the manager's own model, and nothing here puts the old state back after the window
    // closes. The number is cast unchecked, so it has to be one that PromoState knows; without one
    // it is 10.
    season->currentUIState = static_cast<SeasonModel::PromoState>(given.get("state", 10));
    WindowProvider::showWindow(Windows::SeasonPassPromoWindow, {{"seasonModel", season}});
}

// open GamePromoWindow picture=events/garden_party.png; of a table with one game
void openGamePromo(const ParametersCollection& given) {
    // The table is built as text with a heading row and one row for the game. The first
    // placeholder takes the name of the running platform, the second the picture. Commas part the
    // cells, so a picture path with a comma in it would shift those that follow. It has to be read
    // before the window is shown, since showWindow() is handed no data here.
    GamePromoManager::instance().readTable(
        fmt::format("{},,,,,,,,,,,,gamePromoTitle\n,1,Game,True,1,,{},https://example.org,False,1,,",
                    tessel::enumText(GameContext::apiManager->gamePlatform()), given.get("picture")));
    WindowProvider::showWindow(Windows::GamePromoWindow);
}

// open PromoTaskEventWindow; of the first campaign
void openCampaignPromo(const ParametersCollection&) {
    const auto& campaigns = TaskEventManager::instance().taskEvents();
    // Checked first, because begin() of an empty map must not be dereferenced. Which campaign
    // counts as the first is up to the order of the map.
    if (campaigns.empty()) throw StepFailed("there is no campaign");
    TaskEventManager::openPromoTaskEventWindow(*campaigns.begin()->second);
}

// open TaskEventMapWindow campaign=harvest_fair [arrow=true]; a campaign knows which of the two maps is its
// own
void openCampaignMap(const ParametersCollection& given) {
    TaskEventBase* campaign = TaskEventManager::instance().getEventByName(given.get("campaign"));
    if (!campaign) throw StepFailed("there is no such campaign");
    using Accent = TaskEventManager::AccentOnReward;
    // Only the presence of the key counts, so arrow=false asks for the accent just as arrow=true
    // does.
    TaskEventManager::openEventWindow(*campaign, given.contains("arrow") ? Accent::yes : Accent::no);
}

// open SpeedrunWindow speedrun=market_dash
void openSpeedrun(const ParametersCollection& given) {
    SpeedrunTask* speedrun = SpeedrunManager::instance().getByName(given.get("speedrun"));
    if (!speedrun) throw StepFailed("there is no such speedrun");
    speedrun->openWindow();
}

// open TravellerPrepareWindow expedition=dunes
template <void (TravellerExpeditionWindowData::*show)()>
void openExpedition(const ParametersCollection& given) {
    // The method to call is a template argument, so the three expedition windows share this lookup
    // and differ only in the entry of the table below. Each entry is an ordinary function, as the
    // table's type asks.
    TravellerExpeditionBase* expedition =
        ExpeditionManager::instance().getExpeditionById(given.get("expedition"));
    if (!expedition) throw StepFailed("there is no such expedition");
    (expedition->windowData().*show)();
}

// open PromoTaskWindow task=37
void openTaskPromo(const ParametersCollection& given) {
    // Tasks are found by number, and without one 0 is looked up.
    TaskBase* task = TaskManager::instance().getTaskById(given.get("task", 0));
    if (!task) throw StepFailed("there is no such task");
    task->openPromoTaskWindow();
}

// open RelicsCraftWindow relic=relic_key
void openRelic(const ParametersCollection& given) {
    RelicWindowSupportItem set;
    // Takes the first set of the configuration, whichever relic is asked for, so there must be at
    // least one set.
    set.loadData(GameContext::dynamicConfig->RelicsSetsOptions()[0]);
    RelicsCraftWindow::show(set, RelicItem(given.get("relic")));
}

// open SelectFarmWindow farms=3
void openFarmChoice(const ParametersCollection& given) {
    std::vector<FarmInfo> farms;
    // Every value grows with the index, so that the farms can be told apart. With farms=3 the
    // levels are 1, 5 and 9 and the coins 1500, 21500 and 41500; the ids run from 0 to 2, the
    // names from "Farm 1" to "Farm 3". Each farm was last updated 100000000 milliseconds, nearly
    // 28 hours, before the one ahead of it. That factor is 64 bits wide, because from 22 farms
    // back the product no longer fits into 32. With farms=0 the list is empty.
    for (int farm = 0; farm < given.get("farms", 2); farm++)
        farms.push_back({.farmID = std::to_string(farm),
                         .level = 1 + 4 * farm,
                         .gold = 20 + 300 * farm,
                         .coins = 1500 + 20000 * farm,
                         .exp = 10 + 700 * farm,
                         .lastUpdatedAtMs = tessel::Clock::instance().utc() - farm * 100'000'000LL,
                         .name = fmt::format("Farm {}", farm + 1)});
    WindowProvider::showWindow(Windows::SelectFarmWindow, {{"farms", farms}});
}

// open VisitFriendBonusWindow type=19 coins=200 product_wheat=5 [price=12 help="Watch it!" text="Look!"]
void openRewards(const ParametersCollection& given) {
    // All keys share one collection: itemsAmong() picks out those that name items, and type, text,
    // help and price are read by name. The type is cast unchecked. Without a price the button gets
    // the text "0".
    showRewardWindow({.type = static_cast<VisitFriendBonusWindowType>(given.get("type", 0)),
                      .rewards = itemsAmong(given),
                      .friendMessage = given.get("text"),
                      .helpText = given.get("help"),
                      .premiumButtonPrice = std::to_string(given.get("price", 0))});
}

// open AdmobCinemaWindow type=15 coins=60 energy=10
void openCinema(const ParametersCollection& given) {
    // Takes its numbers from the same enum as the reward window above, so a type means the same in
    // both steps.
    const auto form = static_cast<VisitFriendBonusWindowType>(given.get("type", 0));
    WindowProvider::showWindow(Windows::AdmobCinemaWindow, {{"type", form}, {"rewards", itemsAmong(given)}});
}

// open PreloaderFarmFriendWindow friend=101
void openFriendPreview(const ParametersCollection& given) {
    // Written as a number but looked up as text, so friend=101 asks for "101". The window is
    // handed the address of what get() refers to, so that user has to live at least as long as the
    // window.
    GameUser* user = &GameUser::get(std::to_string(given.get("friend", 0)));
    WindowProvider::showWindow(Windows::PreloaderFarmFriendWindow, {{"friend", user}});
}

// open ChatWindow [tab=union_chat] [talk=true]; with it, the room is full of messages of all kinds
void openChat(const ParametersCollection& given) {
    ChatManager& chat = ChatManager::instance();
    // Has to happen before the window is opened, so that the messages are there when it comes up.
    // They are handed in as if the room had just been joined, with the talk written out and
    // encoded in base64. They go to the general room even if another tab is opened. Any value of
    // "talk" will do.
    if (given.contains("talk"))
        chat.onMeJoinRoom(Json::object({{"room", chat.generalRoomId()},
                                        {"usersOnline", 7},
                                        {"data", tessel::toBase64(sampleTalk().write())}}));
    ChatManager::openChatWindow(given.get("tab", std::string(ChatManager::GENERAL_CHAT)));
}

// open ChatUserActionsWindow user=101
void openChatUser(const ParametersCollection& given) {
    // As with the friend above, the address of the user is passed on, so it must stay valid while
    // the window is open.
    WindowProvider::showWindow(Windows::ChatUserActionsWindow,
                               {{"user", &GameUser::get(std::to_string(given.get("user", 0)))}});
}

// open BuyStickersWindow sticker=item:sticker_party
void openSticker(const ParametersCollection& given) {
    // The type is spelled out because a bare nullptr doesn't tell which kind of value is wanted.
    // Without a sticker, orNone() is given the null pointer.
    ChatManager::openBuyStickersWindow(
        StickerItemData(ItemMeta::orNone(given.get<const ItemMeta*>("sticker", nullptr))));
}

// open UnionInfoWindow union=1 creator=107; without them there is no such union
void openUnionInfo(const ParametersCollection& given) {
    // Only asks the manager for the union; no window is opened in this function. Both numbers are
    // passed on as text, and a missing one as "0".
    UnionManager::instance().getUnionInfo(std::to_string(given.get("union", 0)),
                                          std::to_string(given.get("creator", 0)));
}

// open UserInfoWindow user=101
void openUserInfo(const ParametersCollection& given) {
    UnionManager::instance().openUserInfoWindow(GameUser::get(std::to_string(given.get("user", 0))));
}

// open BuyBuffWindow buff=coins_buff; it is offered first, unless it runs
void openBuffOffer(const ParametersCollection& given) {
    BuffItemBase* buff = BuffManager::instance().findBuff(given.get("buff"));
    if (!buff) throw StepFailed("there is no such buff");
    // Just one of the two happens in a step: an inactive buff has its trigger run, any other goes
    // straight to the window where it is bought.
    buff->isInactiveState() ? buff->runBuffTrigger() : BuffManager::openBuyBuffWindow(*buff);
}

// In the order of the alphabet.
constexpr std::pair<Windows::Name, void (*)(const ParametersCollection&)> openers[] = {
    {Windows::AdditionalRewardWindow, openAdditionalReward},
    {Windows::AdmobCinemaWindow, openCinema},
    {Windows::AvatarMessageWindow, openDialog},
    {Windows::BuyBuffWindow, openBuffOffer},
    {Windows::BuyStickersWindow, openSticker},
    {Windows::ChatUserActionsWindow, openChatUser},
    {Windows::ChatWindow, openChat},
    {Windows::CustomTaskEventMapWindow, openCampaignMap},
    {Windows::DailyDeedsWindow,
     [](const ParametersCollection&) { DailyDeedsManager::instance().openDailyDeedsWindow(); }},
    {Windows::GamePromoWindow, openGamePromo},
    {Windows::MessageWindow, openMessage},
    {Windows::MiniMarketWnd, openMiniMarket},
    {Windows::OfferActionWindowBase, openOffer},
    {Windows::OfferPayQuestActionWindow, openOffer},
    {Windows::PiggyBankOfferActionWindow, openOffer},
    {Windows::PreloaderFarmFriendWindow, openFriendPreview},
    {Windows::PromoTaskEventWindow, openCampaignPromo},
    {Windows::PromoTaskWindow, openTaskPromo},
    {Windows::RelicsCommonWindow, [](const ParametersCollection&) { RelicsCommonWindow::show(); }},
    {Windows::RelicsCraftWindow, openRelic},
    {Windows::SeasonPassPromoWindow, openSeasonPromo},
    {Windows::SeasonPassWindow, openSeason},
    {Windows::SelectFarmWindow, openFarmChoice},
    {Windows::SpeedrunWindow, openSpeedrun},
    {Windows::TaskEventMapWindow, openCampaignMap},
    {Windows::TravellerExpeditionWindow, openExpedition<&TravellerExpeditionWindowData::showActiveWindow>},
    {Windows::TravellerPrepareWindow, openExpedition<&TravellerExpeditionWindowData::showPrepareWindow>},
    {Windows::TravellerStartExpeditionWindow, openExpedition<&TravellerExpeditionWindowData::showInfoWindow>},
    {Windows::UnionInfoWindow, openUnionInfo},
    {Windows::UserInfoWindow, openUserInfo},
    {Windows::VisitFriendBonusSpecialWindow, openRewards},
    {Windows::VisitFriendBonusWindow, openRewards},
};

}  // namespace

void openWindow(std::string_view name, const WrittenValues& values) {
    // Comes before the search, so a window with an opener of its own must be in the catalogue too.
    if (!WindowProvider::instance().has(name)) throw StepFailed("the catalogue has no such window");
    // Compares the names one by one, so the order of the table is only for the reader. The first
    // match wins, and a second entry for the same window would never be reached.
    for (const auto& [window, open] : openers)
        if (window == name) return open(parametersFrom(values));
    // A window without an opener gets the written values directly as its parameters. One that
    // needs an object, such as a user or a season, therefore needs an entry in the table.
    WindowProvider::showWindow(name, parametersFrom(values));
}

}  // namespace wrenholt
