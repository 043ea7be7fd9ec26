// The player's mailbox: news, gifts and parcels, and the news that he has read. "open_for_tab" names the tab;
// without it the window opens where something waits, or else where it was closed.
#pragma once

#include "economy/gifts/windows/gifts_tab.h"
#include "economy/gifts/windows/news_tab.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

class MailNewsWindow : public UIWindow {
public:
    static constexpr std::string_view OPEN_FOR_NEWS_PARAM = "news", OPEN_FOR_MAIL_PARAM = "mail",
                                      OPEN_FOR_ARCHIVE_PARAM = "archive";

    MailNewsWindow()
        : UIWindow({.resourcePath = "windows/QZMailNewsWindow.json",
                    .windowDisplayPriority = WindowsPriorities::MailNews,
                    .needForcedDisplay = true,
                    .needPlaySoundClose = false}) {}

private:
    void initWindowResources() override;
    void initBeforeShow() override;
    void onRefreshWindow() override { tabs_.refreshPageContent(); }
    void showSelectedTab();

    std::optional<NewsTab> newsTab_;
    std::optional<GiftsTab> giftTab_;
    std::optional<ArchiveTab> archiveTab_;
    TabRow<> tabs_{*this, 3};
};

}  // namespace wrenholt
