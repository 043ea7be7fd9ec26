/*
 * Edits a single bit of the player's message topics through one checkbox. The box is set from the
 * game settings on creation and on each refresh, and a change is written straight back.
 */
#include "platform/settings/windows/notify_settings_window.h"

#include "core/startup/game_settings.h"
#include "core/startup/shortcuts.h"

namespace wrenholt {

namespace {

constexpr int NEWS_BIT = static_cast<int>(MessageTopic::NEWS);

int wantedTopics() {
    return static_cast<int>(GameSettings::instance().notifications());
}

}  // namespace

void NotifySettingsWindow::initWindowResources() {
    getTextField("TextTitle")->setText(localized("settingsNotifyWindowTitle"));
    checkBoxUpdates_.emplace(getChild("UpdatesBlock"), wantedTopics() & NEWS_BIT)
        .setLabel(localized("settingsNotifyNewsAndUpdates"));
    checkBoxUpdates_->onValueChanged.add(this, &NotifySettingsWindow::setNews);
    setupButton("ButtonOk", &NotifySettingsWindow::closeWindowHandler, localized("btnSave"));
}

void NotifySettingsWindow::onRefreshWindow() {
    checkBoxUpdates_->setValue(wantedTopics() & NEWS_BIT);
}

void NotifySettingsWindow::setNews(bool isWanted) {
    // Touches the news bit alone. If that bit were 4 and the topics 3, ticking would give 7 and
    // unticking 3 again.
    const int topics = isWanted ? wantedTopics() | NEWS_BIT : wantedTopics() & ~NEWS_BIT;
    GameSettings::instance().setNotifications(static_cast<MessageTopic>(topics));
}

}  // namespace wrenholt
