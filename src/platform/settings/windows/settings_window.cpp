/*
 * Builds all the settings pages at once, hidden, and then makes tabs for those that the
 * configuration, the promotions and the notifications allow. Each tab carries a pointer to its
 * page, while pages_ owns the pages for as long as the window lives. A choice in the tab row comes
 * back to showPage(), which shows that page and hides the others.
 */
#include "platform/settings/windows/settings_window.h"

#include "core/config/static_config.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "core/storage/local_storage_provider.h"
#include "economy/offers/promotions/game_promo_manager.h"
#include "platform/login/api_manager.h"
#include "platform/settings/windows/community_tab.h"
#include "platform/settings/windows/more_games_tab.h"
#include "platform/settings/windows/notifications_tab.h"
#include "platform/settings/windows/profile_tab.h"
#include "platform/settings/windows/settings_tab.h"

namespace wrenholt {

namespace {

// Slot 0 of the flags is for GD and YG, slot 1 for every other network: {true, false} shows a tab
// on GD but not elsewhere.
bool isOnHere(const std::array<bool, 2>& flags) {
    const SocialPlatform network = GameContext::apiManager->socialPlatform();
    return flags[network == SocialPlatform::GD || network == SocialPlatform::YG ? 0 : 1];
}

}  // namespace

// The returned pointer stays good when pages_ grows, because the vector then moves the unique_ptrs
// and not the pages. The page is initialised here, so even one without a tab needs its container
// in the layout.
template <class Page>
WindowPart* SettingsWindow::addPage(std::string_view container) {
    const Ref<IJXObject> view = getChild(container);
    view->setActive(false);
    WindowPart* page = pages_.emplace_back(std::make_unique<Page>(*this, view)).get();
    page->init();
    return page;
}

void SettingsWindow::initWindowResources() {
    setupButton("CloseButton", &SettingsWindow::closeWindowHandler);

    WindowPart* settings = addPage<SettingsTab>("SettingsContainer");
    // No tab leads to these two.
    addPage<CompanyNewsTab>("NewsContainer");
    addPage<ProfileTab>("ProfilesContainer");
    WindowPart* community = addPage<CommunityTab>("CommunityContainer");
    WindowPart* moreGames = addPage<MoreGamesTab>("MoreGamesContainer");
    WindowPart* notifications = addPage<NotificationsTab>("NotificationsContainer");

    // The settings come first and without a condition, so selectFirst() always has a page to open.
    std::vector<WindowTabData> tabs{{localized("settings"), settings}};
    if (isOnHere(StaticConfig::communityTabEnabled))
        tabs.push_back({localized("settingsCommunity"), community});
    if (isOnHere(StaticConfig::moreGamesTabEnabled) && GamePromoManager::isPromoting())
        tabs.push_back({localized("settingsMoreGames"), moreGames});
    if (NotificationsManager::isEnabledNotifications())
        tabs.push_back({localized("settingsNotifications"), notifications});

    getTextField("TitleText")->setText(localized("settings"));
    // As wide as the tabs that were really added: three of them give 3 * 278 = 834.
    getChild("TabsBackground")
        ->setWidth(SettingsWindowTabIcon::CELL_SIZE.x * static_cast<float>(tabs.size()));
    tabsPanel_.attachPanel(getChild("TabsAnchor"));
    tabsPanel_.attachArrows(getChild("TabsLeftArrow"), getChild("TabsRightArrow"));
    tabsPanel_.onTabChanged.add(this, &SettingsWindow::showPage);
    tabsPanel_.show(std::move(tabs));
}

void SettingsWindow::showPage(const WindowTabData& tab) {
    WindowPart* current = tab.data.as<WindowPart*>();
    for (const std::unique_ptr<WindowPart>& page : pages_)
        page->setActive(page.get() == current);
    // A page is refreshed each time it is chosen, after it has become active.
    current->refresh();
}

void SettingsWindow::onWindowRemoveFromScene() {
    GameContext::localStorageProvider->save();
}

}  // namespace wrenholt
