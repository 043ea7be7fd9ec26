/*
 * Fills the page of achievement cards and the page that explains them in a help window. A refresh
 * lists the manager's achievements that fit the current location. The page's list is its own, but
 * its records are shared with the manager, so clearing a help flag here changes the manager's
 * record too.
 */
#include "economy/rewards/achievements/windows/achievements_window_part.h"

#include "core/startup/shortcuts.h"
#include "economy/rewards/achievements/achievement_manager.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

void AchievementsWindowPart::initResources() {
    getTextField("TextHeaderTitleView")->setText(localized("achievement"));
    // The handler is the window's own, so the button closes the whole window and not just this
    // page.
    ButtonHelper::setupButton(getChild("CloseButtonView"), &parent(), &UIWindow::closeWindowHandler);
    for (const char* name :
         {"RateButtonView", "HelpButtonView", "BottomContainerView", "BottomLeftContainerView"})
        getChild(name)->setActive(false);
    frame_.attach(movie(), "HeaderContainer", "View");
    arrows_.pinArrows(getChild("LeftArrow"), getChild("RightArrow"), movie());
    // The same two arrows are pinned by arrows_ and used to scroll the list.
    achievementsList_.attachArrows(getChild("LeftArrow"), getChild("RightArrow"));
    achievementsList_.attachPanel(getChild("AchievementsAnchor"));
}

void AchievementsWindowPart::onRefresh() {
    // A copy of the list, so the filter below takes nothing out of the manager's.
    AchievementManager::Achievements here = AchievementManager::instance().achievementsData();
    std::erase_if(here, [](const auto& achievement) { return !achievement->isAvailbaleForLocation(); });
    achievementsList_.show(std::move(here));
}

// Cards that were turned over show their faces the next time.
void AchievementsWindowPart::onRemoveFromScene() {
    for (const auto& achievement : achievementsList_.itemsData())
        achievement->isNeedHelp = false;
}

// Places the frame and the arrows again, and leaves the list as it is.
void AchievementsWindowPart::align() const {
    frame_.alignInSafeArea();
    arrows_.align();
}

void HelpAchievementsWindowPart::initResources() {
    getTextField("TextDesc1")->setText(localized("achievementsHelpText"));
}

}  // namespace wrenholt
