/*
 * Chooses a help by the action of the event that a goal waits for. handle() goes through the rows
 * of eventHelps in order, runs the first that lists the action, and returns false if none fits so
 * that the caller can tell. Many helps say the tip first and do the rest in then(), so what they
 * need later is captured in a handle or a small value. The help for gifts in the barn is a method
 * instead, because its arrow must live on in the object after the call.
 */
#include "quests/help/handlers/task_help_event_handler.h"

#include "core/data/string_helper.h"
#include "core/startup/game_context.h"
#include "core/startup/resource_names.h"
#include "core/startup/shortcuts.h"
#include "display/world/world.h"
#include "economy/shop/game_shop_departments.h"
#include "economy/shop/game_shop_manager.h"
#include "economy/storage/windows/storage_window.h"
#include "economy/timed_rewards/time_reward_manager.h"
#include "guidance/tutorial/windows/tools_help_window.h"
#include "objects/model/object_base.h"
#include "platform/login/api_manager.h"
#include "platform/wrappers/social_api_wrapper.h"
#include "quests/expeditions/traveller_manager.h"
#include "quests/help/handlers/event_object_search.h"
#include "quests/help/handlers/goal_type_handlers.h"
#include "quests/help/task_help_controller.h"
#include "quests/help/task_helper.h"
#include "quests/shipment/shipment_manager.h"
#include "quests/tasks/task_goal.h"
#include "quests/tasks/windows/window_tasks_tab_icon.h"
#include "social/neighbours/neighbors_manager.h"
#include "social/neighbours/windows/neighbours_window.h"
#include "tessel/base/jobs.h"
#include "ui/panels/hud_panel.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/window_provider.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {
namespace {

// ---- Items and objects ----

void handleCreate(const TaskGoal& goal) {
    // This class name stands for a whole group of decors and not for one item, so it gets its
    // window before the general search sees it.
    if (goal.className == ResourceNames::HIDDEN_UNIQUE_DECORS)
        return Tip::of(goal).then([] { WindowProvider::showWindow(Windows::HiddenDecorWindow); });
    // The goal's state bounds narrow the search here. The help for starting a factory calls the
    // same function without them.
    TaskHelper::handleCreate(goal.className, Tip::of(goal), StateBounds::of(goal));
}

void handleFactoryStartCreate(const TaskGoal& goal) {
    TaskHelper::handleCreate(goal.className, Tip::of(goal));
}

void handleFactoryCollectProduct(const TaskGoal& goal) {
    const ItemMeta* item = itemNamed(goal.className);
    if (!item) return say(goal.tip);
    // The item's own hint replaces the goal's text in the tip. That needs the item, hence the
    // plain tip above when the name is unknown.
    TaskHelper::handleObject(item->itemName, Tip::of(goal).withText(TaskHelper::hintOf(*item)));
}

void handleAskRequest(const TaskGoal& goal) {
    TaskHelper::askFriends(goal.className, goal.itemMeta);
}

void handleSell(const TaskGoal& goal) {
    // Each call is made only if the one before returned false: the post is opened, or else it is
    // explained that the player is away, or else the tip is said.
    if (!TaskHelper::activateObjectByClass("trade_post_base") && !explainIfAway()) say(goal.tip);
}

void handleOrderComplete(const TaskGoal& goal) {
    ObjectBase* post = TaskHelper::getClosestObject(TaskHelper::getObjectsOfClass("trade_post_base"));
    if (post)
        TaskHelper::pointAt(post, {.seconds = 1.3f, .then = [post] { TaskHelper::activateObject(post); }});
    else if (!explainIfAway())
        say(goal.tip);
}

void handleShipOrderComplete(const TaskGoal& goal) {
    const tessel::Handle<ObjectBase> pier = ShipmentManager::firstPier();
    // Without a pier, a player who is away gets that explained at once and no tip. At home the tip
    // comes first, and then the text about the missing pier.
    if (!pier && explainIfAway()) return;
    Tip::of(goal).then(
        [pier] { pier ? TaskHelper::pointAt(pier.get(), {.shiftX = -20}) : explain("helpNoPier"); });
}

// Those without a building have a button at home.
void handleOpenWindow(const TaskGoal& goal) {
    // Each row pairs a window with the HUD method that accents its button, so another window of
    // this kind needs just one more row.
    static constexpr std::pair<std::string_view, void (HUDPanel::*)()> buttons[] = {
        {Windows::ChatWindow, &HUDPanel::accentOnChatButton},
        {Windows::CollectionsWindow, &HUDPanel::accentOnCollectionsButton},
        {Windows::RateWindow, &HUDPanel::accentOnRatesButton}};
    for (const auto& [window, accent] : buttons)
        if (window == goal.className)
            return Tip::of(goal).then([accent] {
                // Whether the player is away is asked after the tip, right before the home panel
                // is used.
                if (!explainIfAway()) (*UIContext::instance().home.*accent)();
            });
    const tessel::Handle<ObjectBase> building =
        GameContext::world->objects.getFirstByItemName(goal.targetBuilding);
    // Windows that aren't in the table are reached through the goal's building, and without one
    // there is only the tip.
    if (!building) return say(goal.tip);
    Tip::of(goal).then([building] { TaskHelper::lookAt(building.get()); });
}

// ---- Windows ----

void handleMove(const TaskGoal&) {
    WindowProvider::showWindow(Windows::ToolsHelpWindow, {{"type", ToolsHelpWindowType::MOVE_OBJECTS_TYPE}});
}

void handleSendNeighbourhoodRequest(const TaskGoal&) {
    WindowsManager::instance().closeAll();
    showWhereToAsk();
}

// Each row there has a button that leads to its player.
void handleVisit(const TaskGoal& goal) {
    // With no neighbours the list would be empty, so the player is shown where to ask for some.
    if (NeighborsManager::instance().gameNeighbours().empty()) return handleSendNeighbourhoodRequest(goal);
    WindowsManager::instance().closeAll();
    WindowProvider::showWindow(Windows::NeighboursWindow, {{"tab", NeighboursWindowTabs::TAB_NEIGHBOURS}});
}

void handleSpentDecorCoins(const TaskGoal&) {
    GameShopManager::openShopWindow({{"department", GameShopDepartments::DECOR}});
}

void handleExpedition(const TaskGoal&) {
    // Out of season the text takes the place of the window.
    if (!TravellerManager::instance().isSeasonActive()) return explain("no_fest");
    TravellerManager::instance().tryOpenTravellerWindow();
}

// ---- After the tip ----

template <void (*action)()>
void tipFirst(const TaskGoal& goal) {
    // The action is a template argument, so each tipFirst<...> is an ordinary function whose
    // address fits into the constexpr table below.
    Tip::of(goal).then(action);
}

void tipOnly(const TaskGoal& goal) {
    say(goal.tip);
}

template <void (HUDPanel::*accent)()>
void accentWhenBarIsIn() {
    // The panel is fetched inside the callback, when the bar has come in. The lambda captures
    // nothing, since the accent is a template argument.
    TaskHelpController::instance().doOnShowHudCompleted([] { (*UIContext::instance().home.*accent)(); });
}

void accentOnGifts() {
    UIContext::instance().home->accentOnGiftButton();
}

void accentOnDeeds() {
    UIContext::instance().top->accentOnDailyButton();
}

void handleOpenTab(const TaskGoal& goal) {
    const bool isInQuestBook = goal.className == WindowTasksTabData::ACHIEVEMENTS_TAB_NAME;
    Tip::of(goal).then([isInQuestBook] {
        // Only the achievements tab leads to the quest book. Every other class name leads to the
        // daily button.
        isInQuestBook ? UIContext::instance().top->accentOnQuestBookButton(false) : accentOnDeeds();
    });
}

void accentOnCollections() {
    if (!explainIfAway()) UIContext::instance().home->accentOnCollectionsButton();
}

void inviteFriends() {
    // Without a social network nothing more happens after the tip.
    if (SocialApiWrapper* network = GameContext::apiManager->social())
        network->showInviteGameInterface({}, std::string(ApiManager::INVITE_FROM_OTHER));
}

void openTimeRewards() {
    TimeRewardManager::instance().openTimeRewardWindow();
}

void openLoyalty() {
    WindowProvider::showWindow(Windows::ShipmentLoyaltyWindow);
}

// One row may list several actions, separated by commas. Where a list runs over two lines the
// literals are joined, so the first must end with a comma or two names would melt into one. If an
// action stood in two rows, the first would win. The last row does nothing, yet it makes handle()
// return true, so the action counts as dealt with.
constexpr struct {
    std::string_view actions;
    void (*help)(const TaskGoal& goal);
} eventHelps[] = {
    {"create", handleCreate},
    {"factory_start_create,exchange_create", handleFactoryStartCreate},
    {"pick,do_picks,collect_present_factory,teleport_to_christmas_park,remove", handlePick},
    {"factory_helper_start,factory_helper_collect", handleFactoryHelperStart},
    {"speed_up_by_speed_mixture", handleSpeedUpByMixture},
    {"receive_item_from_shed", handleBarn},
    {"factory_collect_product", handleFactoryCollectProduct},
    {"move,add_item_to_shed", handleMove},
    {"ask_request", handleAskRequest},
    {"send_neighbourhood_request", handleSendNeighbourhoodRequest},
    {"visit,visit_friend", handleVisit},
    {"sell", handleSell},
    {"order_complete", handleOrderComplete},
    {"spent_decor_coins", handleSpentDecorCoins},
    {"send_free_gift", tipFirst<accentOnGifts>},
    {"invite_friend", tipFirst<inviteFriends>},
    {"read_news,apply_gift", tipFirst<accentWhenBarIsIn<&HUDPanel::accentOnNewsButton>>},
    {"play_mini_game,complete_mini_game_level,get_two_stars,over_1000_points,delete_cell_with_bonus,"
     "complete_bubbles_game,complete_combination_game",
     tipFirst<accentWhenBarIsIn<&HUDPanel::accentOnMiniGamesButton>>},
    {"open_tab", handleOpenTab},
    {"complete_hidden_task,daily_task_complete,complete_common_hidden_task", tipFirst<accentOnDeeds>},
    {"change_user_field,boat_load,boat_unload", handleLocation},
    {"exchange_collection", tipFirst<accentOnCollections>},
    {"activate_buff", tipFirst<accentWhenBarIsIn<&HUDPanel::accentOnStorageButton>>},
    {"get_time_session_reward", tipFirst<openTimeRewards>},
    {"ship_order_complete", handleShipOrderComplete},
    {"loyalty_level_up", tipFirst<openLoyalty>},
    {"open_window", handleOpenWindow},
    {"wall_user_post,fog_remove,activate_building,whpg_help_invoke", tipOnly},
    {"expedition_start,expedition_finish,expedition_task_complete", handleExpedition},
    {"watch_bonus_video", [](const TaskGoal&) {}},
};

}  // namespace

bool TaskHelpEventHandler::handle(const TaskGoal& goal) {
    const auto row = std::ranges::find_if(eventHelps, [&](const auto& each) {
        // The list is split and whole names are compared. A search for part of the text would find
        // "create" in "factory_start_create" as well.
        return std::ranges::count(StringHelper::splitList(each.actions), goal.action) > 0;
    });
    if (row != std::end(eventHelps))
        row->help(goal);
    else if (goal.action == "gift_from_barn_weight")
        handleGiftFromBarnWeight(goal);
    else
        return false;
    return true;
}

// ---- With its own arrow ----

void TaskHelpEventHandler::handleGiftFromBarnWeight(const TaskGoal& goal) {
    // The tip may be read after this object is gone, so the callback is bound to its life.
    Tip::of(goal).then(whileAlive(this, [this] {
        WindowProvider::showWindow(Windows::StorageWindow);
        // The routine starts only when the window has opened, because it looks among the open
        // windows for the barn and ends at once if it finds none.
        WindowsManager::instance().doWhenOpened(Windows::StorageWindow, this, [this] {
            tessel::Jobs::instance().start(*this, pointAtGiftedIcon());
        });
    }));
}

tessel::Routine TaskHelpEventHandler::pointAtGiftedIcon() {
    const tessel::Handle<StorageWindow> barn = dynamic_cast<StorageWindow*>(
        WindowsManager::instance().getOpenedWindowInstance(Windows::StorageWindow));
    const tessel::Handle<StorageWindowItemIcon> giftedIcon = barn ? barn->getAnyGiftedIcon() : nullptr;
    // The icon has no view to point at until it is initialized. The handle is tested again after
    // each frame, since the icon may vanish during the wait.
    while (giftedIcon && !giftedIcon->initialized())
        co_await tessel::nextFrame();
    // The barn is tested only now, as it too may have gone while the routine waited. This also
    // ends the help when no icon has a gift.
    if (!barn || !giftedIcon) co_return;
    // emplace() first destroys an arrow left from an earlier call, so there is one at most. Its
    // parent is the barn's view, so it belongs to that window and not to the screen.
    pointArrow_.emplace("TaskHelpEventHandlerPointArrow")
        .showOnToDisplayElement(giftedIcon->loadedView()->getChild("AdditionalGiftButtonIconImage"),
                                AlignPointArrow::Left, {.untilTap = true, .parent = barn->loadedView()});
    // The arrow is kept until the window is closed, even if a tap has hidden it before, and is
    // then released.
    while (WindowsManager::instance().hasOpenedWindow(Windows::StorageWindow))
        co_await tessel::nextFrame();
    pointArrow_.reset();
}

}  // namespace wrenholt
