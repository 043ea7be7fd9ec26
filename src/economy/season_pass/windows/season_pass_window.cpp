/*
 * Builds the season window from its view and keeps it in step with the season. Loading the
 * resources creates the pages, all hidden, under the names of their tabs. Opening takes the season
 * model from the parameters, fills the tab row and selects a tab; a change of tab shows the page
 * of that name and refreshes it. A refresh closes the window when the season has no open track,
 * and otherwise redraws the pass, the tabs, the points and the time. Cards on the pages get their
 * tooltips through a static function that looks the window up at each event.
 */
#include "economy/season_pass/windows/season_pass_window.h"

#include "core/commands/done_at_home.h"
#include "core/data/log.h"
#include "core/resources/resource_paths.h"
#include "core/sound/sound_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/resolution_provider.h"
#include "core/startup/resource_names.h"
#include "core/startup/shortcuts.h"
#include "economy/season_pass/season_pass_manager.h"
#include "guidance/cheats/cheat_manager.h"
#include "platform/users/game_user.h"
#include "tessel/data/format.h"
#include "ui/windows/window_provider.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

// ---- Coming and going ----

SeasonPassWindow* SeasonPassWindow::opened() {
    // The cast is unchecked, so it relies on this name standing for a SeasonPassWindow. A null
    // pointer stays null through it, and callers have to test for that.
    return static_cast<SeasonPassWindow*>(
        WindowsManager::instance().getOpenedWindowInstance(Windows::SeasonPassWindow));
}

void SeasonPassWindow::initWindowResources() {
    frame_.attach(loadedView());
    for (const Ref<IJXObject>& title : loadedView()->findAllChildsByName("WindowTitleText"))
        title.as<TesselTextFieldJXObject>()->setText(localized("UIMainTitle"));
    getTextField("LeftTimeTextField")->setText(tessel::formatText(localized("timeRemaining"), ""));
    getTextField("BuyGoldPassText")->setWrapAndFitText(localized("buyGoldSeasonPassMotivationText"));
    setItemTooltip(getChild("SeasonPassPointsIconAnchor"),
                   ItemMeta::orNone(itemNamed(ResourceNames::SEASON_PASS_POINTS)), {Align::UpperLeft});

    // The keys must equal the "tab_name" values of the settings: showTabs drops a tab whose name
    // is not in this map, and showPage compares the keys with the selected tab.
    pages_["tasks"] = std::make_unique<SeasonPassTasksWindowPart>(*this, getChild("TasksContainer"));
    pages_["rewards"] = std::make_unique<SeasonPassRewardsWindowPart>(*this, getChild("RewardsContainer"));
    pages_["advantages"] =
        std::make_unique<SeasonPassAdvantagesWindowPart>(*this, getChild("AdvantagesContainer"));
    pages_["top"] = std::make_unique<WindowPart>(*this, getChild("TopContainer"));
    pages_["payments"] = std::make_unique<SeasonPassPaymentsWindowPart>(*this, getChild("PaymentsContainer"));
    for (const auto& [name, page] : pages_) {
        // Hidden before it is set up, so no page is seen until showPage picks one.
        page->setActive(false);
        page->init();
    }
    tabs_.attachPanel(getChild("TabsAnchor"));
    // Subscribed before initBeforeShow selects the first tab; otherwise that selection would reach
    // no page.
    tabs_.onTabChanged.add(this, &SeasonPassWindow::showPage);
    initButtons();
}

void SeasonPassWindow::initButtons() {
    setupButton("CloseButton", &SeasonPassWindow::closeWindowHandler);
    setupButton("ActivateGoldPassButton", &SeasonPassWindow::activateGoldPass, localized("btnActivate"));
    ButtonHelper::setupButton(getChild("HelpButton"), this, [] { SeasonPassManager::showHelp(); });
    // onRefreshWindow shows this button to developers only.
    ButtonHelper::setupButton(getChild("AddSeasonPassPointsButton"), this,
                              [] { CheatManager::addSeasonPassPoints(25); });
    ButtonHelper::setupButton(
        getChild("AllRewardsButton"), this,
        [] { WindowProvider::showWindow(Windows::SeasonPassAllRewardsWindow); },
        localized("allSeasonPassRewardsButtonLabel"));
    ButtonHelper::setupButton(
        getChild("BuyGoldPassButton"), this,
        [] { WindowProvider::showWindow(Windows::BuyGoldSeasonPassWindow); }, localized("btnBuy"),
        {.useJumpScaleJumpAnimation = true,
         .animationParameters = {{"time", 0.8}, {"delay", 4.0}, {"maxCountJumpAnimation", 2}}});
}

void SeasonPassWindow::initBeforeShow() {
    seasonModel_ = parameters().get<SeasonModel*>("seasonModel");
    // Leaves before showTabs, which uses the model without a test. The next refresh finds it null
    // as well and closes the window.
    if (!seasonModel_) return Log::w("Invalid format data passed to SeasonPassWindow.");
    // Lets the sound of the activation play once more for each opening.
    wasSoundEmitted_ = false;
    showTabs();
    tabs_.select(parameters().get("activeTab", "tasks"));
}

void SeasonPassWindow::alignWindowPosition() {
    UIWindow::alignWindowPosition();
    frame_.align();
}

void SeasonPassWindow::onWindowRemoveFromScene() {
    // The timer and the arrow are members and last as long as the window object, not just while it
    // is on the scene, so both are ended by hand.
    timer_.stop();
    arrow_.hide();
}

// ---- What it shows ----

void SeasonPassWindow::onRefreshWindow() {
    // A window that is already closing is neither redrawn nor told to close again.
    if (isClosing()) return;
    // This has to come before showPass and showTabs, which both use the model without testing it.
    if (!seasonModel_ || !seasonModel_->hasOpenTrack()) return closeWindow();
    hideTooltip();
    showPass();
    showTabs();
    backgroundImage_.show(ResourcePaths::getItemBundleSpecificUrl(SeasonPassManager::backgroundImageUrl()),
                          getChild("BackgroundAnchor"), BACKGROUND_IMAGE_SIZE);
    seasonPassPointsIcon_.show(ResourcePaths::getUrlByResourceName(ResourceNames::SEASON_PASS_POINTS),
                               getChild("SeasonPassPointsIconAnchor"), SEASON_PASS_POINTS_ICON_SIZE);
    getTextField("SeasonPassPointsQuantityText")->setText(std::to_string(player().seasonPassPoints));
    showSeasonTime(timer_, getTextField("SeasonPassTimerText"), DateFormattedTimeType::DEFAULT);
    getChild("AddSeasonPassPointsButton")->setActive(player().isDeveloper);
}

// Without the golden pass there are three cases. If one can be activated, the container shows with
// the activate button, even after the season. If not, and the season is active, it shows with the
// buy button. If not, and the season is over, the container is hidden.
void SeasonPassWindow::showPass() {
    const SeasonPassManager& pass = SeasonPassManager::instance();
    getChild("GoldenSeasonPassContainer")->setActive(pass.isGoldSeasonPass());
    getChild("SeasonPassContainer")->setActive(!pass.isGoldSeasonPass());
    // Once the season is over, nobody is sold one, but who has one may still use it.
    getChild("BuyGoldPassContainer")
        ->setActive(!pass.isGoldSeasonPass() &&
                    (seasonModel_->isSeasonActive() || pass.canActiveGoldSeasonPass()));
    getChild("ActivateGoldPassButton")->setActive(pass.canActiveGoldSeasonPass());
    getChild("BuyGoldPassButton")->setActive(!pass.canActiveGoldSeasonPass());
}

void SeasonPassWindow::showTabs() {
    const bool isOver = seasonModel_->isSeasonFinishAndHasToTakeReward();
    std::vector<WindowTabData> tabs;
    // The settings decide the order and the texts. A name without a page is skipped, since
    // selecting it would make showPage hide every page.
    for (const tessel::Json& tab : SeasonPassManager::seasonPassWindowTabs())
        if (const std::string name = tab["tab_name"].asText(); pages_.contains(name))
            tabs.push_back({.tabText = tab["tab_text"].asText(),
                            .data = name,
                            .locked = isOver && name != "rewards",
                            .lockedTextKey = "UISeasonPassSoonDescription",
                            .otherIconUrl = ResourcePaths::getGuiUrl(
                                fmt::format("unions_tabs/{}.png", tab["tab_icon"].asText()))});
    tabs_.show(std::move(tabs));
    // Once the season is over the other tabs are locked, so each refresh leads back to the
    // rewards. The row must be filled first.
    if (isOver) tabs_.select("rewards");
}

// Runs on a change of tab. Only the page being shown is refreshed; a hidden one catches up when
// its tab is picked. The tooltip goes first because its card may be on the page that is about to
// vanish.
void SeasonPassWindow::showPage() {
    hideTooltip();
    for (const auto& [name, page] : pages_) {
        page->setActive(name == tabs_.selected());
        if (name == tabs_.selected()) page->refresh();
    }
}

// ---- For its cards ----

void SeasonPassWindow::explain(const Ref<IJXObject>& view, GameItemIconBase* card,
                               std::function<Explanation()> ask) {
    // The texts are asked for at each pointing, so they are up to date, and an empty answer shows
    // nothing. The handler keeps a copy of ask, so whatever ask refers to must live as long as the
    // subscription.
    view->onMouseOver.add(card, [ask](IJXObject& pointed) {
        const Explanation texts = opened() ? ask() : std::nullopt;
        if (texts) opened()->showTooltip(texts->first, texts->second, pointed);
    });
    view->onMouseOut.add(card, [] {
        if (opened()) opened()->hideTooltip();
    });
}

// Above the object, unless the screen has no room there.
void SeasonPassWindow::showTooltip(const std::string& desc, const std::string& quantity,
                                   const IJXObject& obj) {
    // Counts letters, not bytes: in UTF-8 every byte after the first of a letter has 10 as its top
    // bits, and those are left out. An "é" is C3 A9 and counts once. Up to 70 letters use
    // "Tooltip", from 71 on "Tooltip2".
    const auto letters = std::ranges::count_if(desc, [](char byte) { return (byte & 0xC0) != 0x80; });
    const Ref<IJXObject> tooltip = getChild(letters > SYMBOLS_LIMIT_FOR_TOOLTIP ? "Tooltip2" : "Tooltip");
    const auto description = tooltip->getChild<TesselTextFieldJXObject>("DescriptionText");
    description->setPreferredFontSize(desc);
    description->setWrapAndFitText(desc);
    tooltip->getChild<TesselTextFieldJXObject>("QuantityText")->setText(quantity);

    const Vec3 middle = loadedView()->globalToLocal(obj.getWorldPosition());
    // Half of both heights together makes the edges touch: an object of 100 and a tooltip of 60
    // give 80.
    const float distance = (obj.height() + tooltip->height()) / 2;
    // Heights are measured from the middle of the screen, so a screen of 900 ends at 450.
    const int top = GameContext::resolutionProvider->screenScaleHeight() / 2;
    // With a distance of 80, a tooltip of 60 and a top of 450, an object at 300 gives 440 and the
    // tooltip goes above, to 380. One at 350 gives 490, so it goes below, to 270. Adding the whole
    // tooltip height, not half, keeps a margin.
    tooltip->setPosition(middle.x,
                         middle.y + (middle.y + distance + tooltip->height() > top ? -distance : distance));
    // Hides both, as the other one may still be up from the card before.
    hideTooltip();
    tooltip->setEnable(false);
    tooltip->setActive(true);
}

void SeasonPassWindow::hideTooltip() {
    getChild("Tooltip")->setActive(false);
    getChild("Tooltip2")->setActive(false);
}

void SeasonPassWindow::pointAtActivateButton() {
    arrow_.showOnToDisplayElement(getChild("ActivateGoldPassButton"), AlignPointArrow::Right,
                                  {.untilTap = true, .parent = loadedView()});
}

void SeasonPassWindow::activateGoldPass() {
    if (isOnlyDoneAtHome(Command::ACTIVATE_GOLD_SEASON_PASS)) return;
    SeasonPassManager::instance().activateGoldSeasonPass();
    // std::exchange returns the old value while setting the new one, so only the first activation
    // since the opening is heard.
    if (!std::exchange(wasSoundEmitted_, true)) GameContext::sound->playSound(Sounds::someTaskCompleted);
}

// Called when the window comes onto the scene. It changes nothing in the window, only in the
// manager, which gets a world position because it knows nothing of this view's own coordinates.
void SeasonPassWindow::updateDropPosition() const {
    SeasonPassManager& pass = SeasonPassManager::instance();
    pass.seasonPointsEndPosition = getChild("SeasonPassPointsIconAnchor")->getWorldPosition();
    pass.seasonPointsEndSize = SEASON_PASS_POINTS_ICON_SIZE;
}

}  // namespace wrenholt
