/*
 * The menu is driven by game names: getGamesData filters them out of the dynamic settings,
 * onRefreshWindow hands them to the panel, and each icon derives its picture, its texts and what
 * its buttons do from its name alone. While the window is on the scene, a tick of the global timer
 * keeps the countdown to the end of the day current. The tick is added on refresh and has to be
 * taken away when the window leaves.
 */
#include "minigames/menu/windows/menu_mini_game_window.h"

#include "core/config/dynamic_config.h"
#include "core/data/date.h"
#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "core/time/global_count_down_timer.h"
#include "minigames/board/mini_games_helper.h"
#include "minigames/bubbles/bubbles_game_manager.h"
#include "minigames/combinations/combinations_game_manager.h"
#include "minigames/doubles/doubles_game_manager.h"
#include "platform/login/social_networks_helper.h"
#include "platform/users/user_manager.h"
#include "quests/help/task_helper.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

using tessel::Json;

// ---- A game ----

namespace {

// This name breaks the pattern of the others in two places: its item has no "_game" at the end,
// and playing it means finding an object on the field.
constexpr std::string_view SHOOTING_RANGE = "shooting_range";

// A name without a branch of its own is taken as a file name in the bubbles pack, so "bubbles"
// gives "gui_bubbles_pack1/bubbles.png". A new game needs either a picture there or a branch here.
std::string pictureOf(const std::string& game) {
    if (game == "combinations") return ResourcePaths::getGuiUrl("combinations.png");
    if (game == SHOOTING_RANGE) return ResourcePaths::getGuiUrl("gui_items_pack17/shooting_range.png");
    if (game == "doubles") return ResourcePaths::getGuiUrl(DoublesGameManager::iconName());
    return ResourcePaths::getGuiUrl("gui_bubbles_pack1/" + game + ".png");
}

// As it is called in its own windows.
const std::string& nameOf(const std::string& game) {
    // "doubles" is looked up as the item "doubles_game", but "shooting_range" under its plain
    // name.
    return ItemMeta::orNone(itemNamed(game == SHOOTING_RANGE ? game : game + "_game")).description;
}

}  // namespace

void MiniGameIcon::initResourcesIcon() {
    setImageHolder(getChild("AnchorGameImage"));
    setupButton("ButtonPlay", &MiniGameIcon::play, localized("uiWallPlayText"));
    setupButton("HelpButton", &MiniGameIcon::showHelp);
}

void MiniGameIcon::onRefresh() {
    getTextField("NameText")->setText(nameOf(data()));
    // The key is the name with a fixed ending, for example "bubblesGameDescText".
    getTextField("LabelText")->setText(localized(data() + "GameDescText"));
    loadImage(pictureOf(data()), {360, 390});
}

void MiniGameIcon::play() {
    if (data() == SHOOTING_RANGE) return TaskHelper::searchFieldObjectByTag(SHOOTING_RANGE, {});
    MiniGamesHelper::open(data());
}

// A name without a line here leaves the help button without effect, so a new game has to be added
// by hand.
void MiniGameIcon::showHelp() {
    if (data() == "bubbles") BubblesGameManager::showHelpAndCombWindow();
    if (data() == SHOOTING_RANGE) WindowProvider::showVuzuvuDialogWindow(localized("shoting_range_help"));
    if (data() == "combinations") CombinationsGameManager::instance().showHelpWindow();
    if (data() == "doubles") DoublesGameManager::showTutorialWindow();
}

// ---- The menu ----

std::vector<std::string> MenuMiniGameWindow::getGamesData() {
    std::vector<std::string> games;
    for (const Json& game : GameContext::dynamicConfig->MiniGamesOptions()["mini_games"]) {
        // A missing "enabled" counts as true, so a game is on until the settings switch it off.
        // With the two entries in the header's example the result is just "bubbles".
        const bool isOff = !game["enabled"].orElse(true).asBool() ||
                           SocialNetworksHelper::isDisabledOnNetworks(game["disabled_on_networks"]);
        if (!isOff && game.has("name")) games.push_back(game["name"].asText());
    }
    return games;
}

void MenuMiniGameWindow::initWindowResources() {
    getTextField("HeaderTitleLabel")->setText(localized("MiniGamesText"));
    getTextField("MenuMiniGamesText")->setText(localized("MenuMiniGameText"));
    getTextField("RefreshText")->setText(localized("MiniGamesRefreshText"));
    setupButton("CloseButton", &MenuMiniGameWindow::closeWindowHandler);
    frame_.attach(loadedView());
    arrows_.pinArrows(getChild("LeftArrow"), getChild("RightArrow"), loadedView());
    games_.attachPanel(getChild("TasksAnchor"));
    games_.attachArrows(getChild("LeftArrow"), getChild("RightArrow"));
}

void MenuMiniGameWindow::alignWindowPosition() {
    UIWindow::alignWindowPosition();
    // The base class may align before the resources are there, and frame_ and arrows_ get their
    // elements only in initWindowResources.
    if (!isInitialized()) return;
    frame_.alignInSafeArea();
    arrows_.align();
}

void MenuMiniGameWindow::onRefreshWindow() {
    games_.show(getGamesData());
    // The callback holds a bare pointer to the window, and onWindowRemoveFromScene removes it by
    // that same pointer. The direct call after it fills the label without waiting for the first
    // tick.
    GlobalCountDownTimer::instance().addMeOnTick(this, [this] { showDayTime(); });
    showDayTime();
}

void MenuMiniGameWindow::onWindowRemoveFromScene() {
    GlobalCountDownTimer::instance().removeMeFromTick(this);
}

// When the day is over, the next one is asked for, once.
void MenuMiniGameWindow::showDayTime() {
    const EntityTick& day = player().endOfDayTick;
    getChild("TimerPanel")->setActive(!day.isUndefined());
    if (day.isUndefined()) return;
    // Past the end the seconds would turn negative, so the label stays at zero until a new day
    // arrives.
    const int64_t left = std::max<int64_t>(day.evalSecondsToFinish(), 0);
    getTextField("RefreshTimer")
        ->setText(Date::getFormattedTimeTickString(left, DateFormattedTimeType::WITHOUT_SEC_IF_MORE_MIN));
    // The exchange runs only once the day has elapsed. The first tick after an end at 5000 stores
    // 5000 and gets back the older value, so data are asked for; later ticks get 5000 back and
    // stay quiet. A new day has another end, which makes the comparison work again.
    if (day.isEllapsed() && std::exchange(askedForDay_, day.milliseconds()) != day.milliseconds())
        UserManager::instance().refreshDayData();
}

}  // namespace wrenholt
