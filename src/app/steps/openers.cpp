// Windows that are given what no step can write, as a descriptor. An opener makes that of what a step can.

#include "app/steps/session.h"
#include "app/steps/values.h"
#include "core/config/dynamic_config.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "economy/relics/windows/relics_common_window.h"
#include "economy/relics/windows/relics_craft_window.h"
#include "economy/shop/enough_resource_info_helper.h"
#include "quests/orders/order_item_base.h"
#include "ui/windows/message_box_util.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {
namespace {

// open MessageWindow text="Sell it?" [yes=Sell no=Keep]
void openMessage(const ParametersCollection& given) {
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
    for (const auto& [name, item] : GameContext::dynamicConfig->allItemsByName)
        if (given.contains(name))
            lacks.emplace_back(ResourceError::INSUFFICIENT_RESOURCE, *item, given.get(name, 0), 0);
    if (lacks.empty()) return EnoughResourceInfoHelper::showEnergyWindow();
    EnoughResourceInfoHelper::showResourceMessage(lacks);
}

// open AdditionalRewardWindow item=id:energy seconds=600
void openAdditionalReward(const ParametersCollection& given) {
    const std::vector<OrderRewardsInfo> extras = {
        {ItemMeta::orNone(itemWithId(given.get("item", 0))), 5, true}};
    WindowProvider::showWindow(Windows::AdditionalRewardWindow,
                               {{"additionalRewards", extras},
                                {"additionalRewardsTimerData", given.get("seconds", 0) * int64_t{1000}}});
}

// open RelicsCraftWindow relic=relic_key
void openRelic(const ParametersCollection& given) {
    RelicWindowSupportItem set;
    set.loadData(GameContext::dynamicConfig->RelicsSetsOptions()[0]);
    RelicsCraftWindow::show(set, RelicItem(given.get("relic")));
}

// In the order of the alphabet.
constexpr std::pair<Windows::Name, void (*)(const ParametersCollection&)> openers[] = {
    {Windows::AdditionalRewardWindow, openAdditionalReward},
    {Windows::AvatarMessageWindow, openDialog},
    {Windows::MessageWindow, openMessage},
    {Windows::MiniMarketWnd, openMiniMarket},
    {Windows::RelicsCommonWindow, [](const ParametersCollection&) { RelicsCommonWindow::show(); }},
    {Windows::RelicsCraftWindow, openRelic},
};

}  // namespace

void openWindow(std::string_view name, const WrittenValues& values) {
    if (!WindowProvider::instance().has(name)) throw StepFailed("the catalogue has no such window");
    for (const auto& [window, open] : openers)
        if (window == name) return open(parametersFrom(values));
    WindowProvider::showWindow(name, parametersFrom(values));
}

}  // namespace wrenholt
