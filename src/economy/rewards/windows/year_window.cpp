/*
 * Lets the player scroll a list of years and takes the one in the middle row as his year of birth.
 * showYears() builds the list, the arrows move it through move(), and after a refresh of the panel
 * selectedYear() decides whether the button that completes is active. Holding an arrow starts a
 * timer that repeats the step. firstRefreshYears_ is shared by showYears() and move(): it keeps
 * the middle row without a year until the first step down. Removal from the scene stops the timer
 * and runs the callback, whether or not a year was chosen.
 */
#include "economy/rewards/windows/year_window.h"

#include "core/config/dynamic_config.h"
#include "core/startup/shortcuts.h"
#include "platform/analytics/analytics.h"
#include "platform/settings/windows/links.h"
#include "platform/users/user_manager.h"
#include "tessel/base/clock.h"
#include "tessel/data/dates.h"
#include "tessel/data/numbers.h"

namespace wrenholt {

void YearWindowItemIcon::onRefresh() {
    // Both fields get the year and one of them is shown, so the selected look is a matter of which
    // text field is active.
    for (const auto& [name, isSeen] :
         {std::pair{"YearTextSelected", data().selected}, {"YearTextLocked", !data().selected}}) {
        getTextField(name)->setText(data().year);
        getTextField(name)->setActive(isSeen);
    }
}

void YearWindow::initWindowResources() {
    getTextField("WindowTitle")->setText(localized("uiSetBirthDate"));
    getTextField("DescriptionText")->setText(localized("uiPrivacyPolicy"));
    setupButton("DescriptionText", &YearWindow::openPrivacyPolicy);
    setupButton("ButtonComplete", &YearWindow::complete, localized("btnNext"));
    for (const char* name : {"LeftArrowButtonBackground", "RightArrowButtonBackground"})
        getChild(name)->setAlpha(0.5f);

    // Being selected depends on the row and not on the entry, so the mark stays in the middle
    // while years pass through it.
    panelYears_.onUpdateIconDataHandlerCallback = [](YearWindowItemIcon& icon, const auto& entry) {
        icon.setup({entry.year, icon.iconIndex() == MIDDLE_ROW});
    };
    panelYears_.onFinishRefreshCallback.add(
        this, [this] { getChild("ButtonComplete")->setActive(selectedYear().has_value()); });
    panelYears_.attachPanel(getChild("PanelAnchor"));
    panelYears_.attachArrows(getChild("LeftArrowButton"), getChild("RightArrowButton"));
    // Clicks go through move() and not straight to the panel, because the first step down changes
    // the list instead of scrolling it.
    setupArrow(getChild("LeftArrowButton"), UP);
    setupArrow(getChild("RightArrowButton"), DOWN);
}

// Pressing starts the timer and letting go stops it. A click shorter than 200 ms therefore makes
// just the one step of the click handler.
void YearWindow::setupArrow(const Ref<IJXObject>& arrow, Direction direction) {
    const auto hold = [this, direction] {
        listClickDirection_ = direction;
        clickTimer_.createTickFromNow(UPDATE_TICK_OFFSET_MILLISECONDS);
    };
    ButtonHelper::setupButton(
        arrow, this, [this, direction] { move(direction); }, {},
        {.onDown = whileAlive(this, hold), .onUp = whileAlive(this, [this] { clickTimer_.reset(); })});
}

void YearWindow::initBeforeShow() {
    // Set before showYears(), which reads it to decide on the empty entry.
    firstRefreshYears_ = true;
    showYears();
    onFinishedCallback_ = parameters().get<std::function<void()>>("completeCallback");
    Analytics::trackBirthYear("year_start");
}

void YearWindow::onWindowRemoveFromScene() {
    // Otherwise an arrow still held at this moment would go on scrolling a window that has gone.
    clickTimer_.reset();
    if (const auto callback = std::exchange(onFinishedCallback_, {})) callback();
}

// At first an empty entry keeps every year from the middle, so that he has to choose.
void YearWindow::showYears() {
    // The edges let the newest and the oldest year reach the middle row. The list starts as empty,
    // "----", current year, with "----" in the middle. Without the empty entry it is "----",
    // current year, last year, and the current year is chosen.
    const YearWindowItemIconData edge{"----"};
    std::vector<YearWindowItemIconData> years(firstRefreshYears_ ? 1 : 0);
    years.push_back(edge);
    for (int year = tessel::toLocalDate(tessel::Clock::instance().utc()).year; year >= MIN_YEAR; year--)
        years.push_back({std::to_string(year)});
    years.push_back(edge);
    panelYears_.resetPage();
    panelYears_.show(std::move(years));
}

// The first step is made by taking that entry away.
void YearWindow::move(Direction direction) {
    // A step up leaves the flag alone, so the empty entry stays until the first step down.
    if (direction == UP) return panelYears_.scrollLeft();
    // The flag is already false when showYears() reads it, so the list is rebuilt without the
    // empty entry. That shifts the rows by one, and no scrolling is needed.
    if (std::exchange(firstRefreshYears_, false)) return showYears();
    panelYears_.scrollRight();
}

// The timer is set anew after a step only if there is room for another, so the repeating ends by
// itself at either end of the list.
void YearWindow::repeatMove() {
    move(listClickDirection_);
    if (listClickDirection_ == UP ? panelYears_.canScrollLeft() : panelYears_.canScrollRight())
        clickTimer_.createTickFromNow(UPDATE_TICK_OFFSET_MILLISECONDS);
}

// No value if the row has no data or holds "----", which isn't a number.
std::optional<int> YearWindow::selectedYear() const {
    const YearWindowItemIcon& middle = panelYears_.icon(MIDDLE_ROW);
    return middle.hasData() ? tessel::readNumber<int>(middle.data().year) : std::nullopt;
}

void YearWindow::openPrivacyPolicy() {
    if (const std::string url = GameContext::dynamicConfig->privacyPolicyUrl(); !url.empty()) openLink(url);
}

void YearWindow::complete() {
    const std::optional<int> year = selectedYear();
    if (!year) return;
    // Set before closing, so that the callback that runs on removal finds the year already there.
    UserManager::instance().setBirthYear(*year);
    closeWindow();
}

}  // namespace wrenholt
