/*
 * Runs the mailbox window, whose tab row switches between three pages: news, gifts and archive.
 * The pages are created once with the window; choosing a tab activates one of them, refreshes it
 * and puts its name on the sign. Before the window shows, a tab is picked from the parameter or
 * from what is waiting.
 */
#include "economy/gifts/windows/mail_news_window.h"

#include "core/startup/shortcuts.h"
#include "guidance/news/news_manager.h"

namespace wrenholt {

static std::string getGiftTabNotificationMessage() {
    const int count = GiftManager::instance().giftCount();
    return count < 1 ? "" : std::to_string(count);
}

void MailNewsWindow::initWindowResources() {
    setupButton("CloseButton", &MailNewsWindow::closeWindowHandler);
    // The pages have to exist before the tab row gets its listener, because showSelectedTab
    // dereferences all three optionals.
    newsTab_.emplace(*this, getChild("NewsAnchor")).init();
    giftTab_.emplace(*this, getChild("GiftsAnchor")).init();
    archiveTab_.emplace(*this, getChild("ArchiveAnchor")).init();
    tabs_.attachPanel(getChild("TabAnchor"));
    tabs_.onTabChanged.add(this, &MailNewsWindow::showSelectedTab);
    tabs_.show(
        {{localized("newMailStr"), OPEN_FOR_NEWS_PARAM, "tab_bar_icon_red_star"},
         {localized("mailTabTitle"), OPEN_FOR_MAIL_PARAM, "tab_bar_icon_gift", getGiftTabNotificationMessage},
         {localized("archiveStr"), OPEN_FOR_ARCHIVE_PARAM, "tab_bar_icon_archive"}});
}

void MailNewsWindow::initBeforeShow() {
    // A tab that the caller names wins. Without one, two unread news and five gifts lead to the
    // news, since those are asked first.
    std::string tab = parameters().get("open_for_tab");
    if (tab.empty() && NewsManager::instance().unreadNewsCount() > 0)
        tab = OPEN_FOR_NEWS_PARAM;
    else if (tab.empty() && GiftManager::instance().giftCount() > 0)
        tab = OPEN_FOR_MAIL_PARAM;
    tabs_.select(tab);
    giftTab_->openWhereSomethingWaits();
}

void MailNewsWindow::showSelectedTab() {
    const auto show = [this](WindowPart& page, std::string_view tab) {
        // Only the page that has become active is refreshed, so a hidden one may hold old entries
        // until its tab is chosen.
        page.setActive(tab == tabs_.selected());
        if (page.isActive()) page.refresh();
    };
    show(*newsTab_, OPEN_FOR_NEWS_PARAM);
    show(*giftTab_, OPEN_FOR_MAIL_PARAM);
    show(*archiveTab_, OPEN_FOR_ARCHIVE_PARAM);
    getChild("Sign")
        ->getChild<TesselTextFieldJXObject>("TitleText")
        ->setText(tabs_.selectedTab().tabText.value_or(""));
}

}  // namespace wrenholt
