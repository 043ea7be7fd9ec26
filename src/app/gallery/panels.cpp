// The panels around the estate with all that they can show at once: every button and badge, buffs, offers,
// the warning of an update, the card of a task's help. The server hears nothing of it.
#include "app/gallery/gallery.h"
#include "core/commands/game_action.h"
#include "core/config/dynamic_config.h"
#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "core/startup/game_update_controller.h"
#include "core/startup/shortcuts.h"
#include "core/time/time_manager.h"
#include "economy/buffs/buff_manager.h"
#include "economy/shop/game_shop_manager.h"
#include "economy/shop/shop_item.h"
#include "economy/shop/special_tooltip_manager.h"
#include "quests/tasks/task_manager.h"
#include "ui/hud/task_help_hud_panel.h"
#include "ui/windows/ui_context.h"

namespace wrenholt {
namespace {

// Puts seven items on offer by changing their data in this client alone. Each name has to be known
// both as an item and as a shop item, because what is found is used without a check.
void offerEverywhere() {
    using tessel::Json;
    int count = 0;
    for (const char* name : {"coins_handful", "energy_cup", "bench", "coins_purse", "energy_bottle",
                             "tea_biscuit", "garden_bed"}) {
        ShopItem& entry = *GameShopManager::instance().getShopItemByName(name);
        Json& data = itemNamed(name)->data;
        data.set("inActionList", true);
        data.set("isTimeOffer", true);
        // The remainder deals the items out to the panel types in turn: 0, 1, 2, 0, 1, 2, 0. The
        // count has already gone up when the end of the offer is reckoned below.
        data.set("offerPanelType", count++ % 3);
        data.set("specialTooltipForObjects", Json::array({"chicken", "scarecrow"}));
        // The ends lie further and further apart, so that the clocks show different lengths: the
        // first offer has 2500 seconds left, the third 22500 and the seventh 122500.
        const int64_t end = TimeManager::instance().currentServerTimeInSeconds() + count * count * 2500;
        entry.state().loadItemInfo(Json::object({{"ios", 1}, {"ota", end}}));
        SpecialTooltipManager::instance().addItem(entry);
    }
    // Once, after the loop, when all the offers are in place.
    UIContext::instance().refreshOffersPanels();
}

// Every buff runs three times as long as the one before it: 300 seconds, then 900, then 2700. That
// gives each a different clock.
void startAllBuffs() {
    int64_t seconds = 100;
    for (const auto& [type, buff] : BuffManager::instance().buffItems()) {
        // change() wants somewhere to put what it would tell the server. These variables are
        // dropped at the end of each turn and go nowhere.
        URLVariables unsent;
        buff->change({std::string(BuffItemBase::BUFF_STATE_ACTIVE), seconds *= 3, type}, unsent);
    }
    UIContext::instance().top->updateBuffs();
}

// Turns on the parts of the upper panel by name, then gives them pictures and texts of its own. It
// sets the same state however often it is called, so it can run on every frame.
void showEveryButton() {
    const Ref<IJXObject> top = UIContext::instance().top->resourceView();
    for (const char* name :
         {"VipButton", "hud_season_pass_button", "TimerPanel", "BuffButton", "QuestButton", "timed_task_icon",
          "QuestNotificationPanel", "DailyButton", "DailyNotificationPanel", "hud_daily_gift_window_icon",
          "hud_time_reward_icon", "hud_red_badge_time_reward", "hud_time_reward_timer_text_back"})
        top->getChild(name)->setActive(true);
    // The two buttons hold their picture under anchors of different names, so the anchor goes
    // along with each.
    for (const auto& [name, anchor, picture] :
         {std::tuple{"hud_daily_gift_window_icon", "ImageAnchor", "timed_rewards/daily_gift.png"},
          {"hud_time_reward_icon", "reward_time_icon_anchor", "timed_rewards/time_chest.png"}})
        ButtonHelper::setupButtonImage(top->getChild(name), ResourcePaths::getItemBundleSpecificUrl(picture),
                                       {}, Vec2(0), anchor);
    for (const auto& [name, text] : {std::pair{"DailyNotificationText", "12"},
                                     {"TimerText", "12d 4h"},
                                     {"hud_time_reward_timer_text", "14m 59s"}})
        top->getChild<TesselTextFieldJXObject>(name)->setText(text);
}

void showHelpCard() {
    const std::vector<TaskBase*> tasks = TaskManager::instance().heroActiveTasks();
    TaskHelpHudPanelData& data = TaskHelpHudPanelData::instance();
    // A player without active tasks gives a null task, and the card is still set up.
    data.setTask(tasks.empty() ? nullptr : tasks.front());
    // The context knows the panel by a more general type. The cast is not checked, so the panel
    // there has to be a TaskHelpHudPanel.
    auto& card = static_cast<TaskHelpHudPanel&>(*UIContext::instance().taskHelpHudPanel);
    card.setupData(&data);
    card.setAlign();
    card.setToggledState();
}

}  // namespace

// Offers, buffs and the warning are data that stays, so once is enough for them. Buttons and card
// are only states of the view and are set again on every frame.
void showPanels() {
    offerEverywhere();
    startAllBuffs();
    GameUpdateController::instance().onEnableUpdateMessageFromDoc(3000);
    // Each refresh hides them again.
    GameContext::framesListener->add(nullptr, [] {
        // The listener may run before the upper panel has its view. Such frames are passed over,
        // and the next one tries again.
        if (!UIContext::instance().top->isInitialized()) return;
        showEveryButton();
        showHelpCard();
    });
}

}  // namespace wrenholt
