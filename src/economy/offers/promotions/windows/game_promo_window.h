// The promoted games that suit the player, each as the settings' page shows it.
#pragma once

#include "core/startup/shortcuts.h"
#include "platform/settings/windows/more_games_tab.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

// Lists the promoted games that passed the manager's filter, under a title whose key comes with
// the fetched table. The list is read from GamePromoManager at each refresh, while the title is
// set before showing.
class GamePromoWindow : public UIWindow {
public:
    GamePromoWindow()
        : UIWindow({.resourcePath = "windows/QZGamePromoWindow.json",
                    .windowDisplayPriority = WindowsPriorities::Offers}) {}

private:
    struct Games : ListTab<OtherGameItemIcon> {
        using ListTab::ListTab;
        void onRefresh() override { showRows(GamePromoManager::instance().activePromoDataList); }
    };

    void initWindowResources() override {
        getTextField("TitleText")->setText(localized("settingsMoreGames"));
        setupButton("CloseButton", &GamePromoWindow::closeWindowHandler);
        games_.emplace(*this, getChild("Games")).init();
    }
    void initBeforeShow() override {
        const std::string& key = GamePromoManager::instance().promoTitleLocalization;
        // A table may come without a title, and then the field is emptied and no key is looked up.
        getTextField("PromoTitleText")->setText(key.empty() ? "" : localized(key));
    }

    // Empty until initWindowResources(), since the list is built on the "Games" child of the
    // layout.
    std::optional<Games> games_;
};

}  // namespace wrenholt
