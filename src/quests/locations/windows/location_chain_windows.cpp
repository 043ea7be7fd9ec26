/*
 * Two dialogs about the passage from one location to the next, on a base that shows a location's
 * icon. Each takes its Location from the window's parameters before it is shown and keeps the
 * pointer for its buttons. The first can only lead to a place on the map. The second works out
 * which location would be closed, words its question by the time that is left, and on yes goes on
 * to the trip window; it closes no location itself.
 */
#include "quests/locations/windows/location_chain_windows.h"

#include "core/data/date.h"
#include "core/data/log.h"
#include "core/data/number_helper.h"
#include "core/resources/resource_paths.h"
#include "core/startup/shortcuts.h"
#include "quests/locations/location_manager.h"
#include "tessel/data/format.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {
namespace {

// Closing can't be undone, so nothing is closed where the settings name two.
Location* locationToCloseFor(const Location& next) {
    // With 4 required, closing 4 is accepted, and so is an id of 0 or less, which names none.
    // Closing 5 with 4 required gives null, and the yes button then does nothing.
    if (next.closeLocationId() > 0 && next.closeLocationId() != next.requiredLocation()) {
        Log::e(fmt::format("Location {} closes another one than it requires", next.id));
        return nullptr;
    }
    return GameLocations::instance().getLocationById(next.requiredLocation());
}

// Most locations leave the player no time to fetch his things.
std::string closingText(const Location& old, const Location& next) {
    // The division drops what is below a full second, so 999 milliseconds count as no time at all.
    const int64_t seconds = NumberHelper::stageLengthToTime(next.timeForClose()) / 1000;
    if (seconds <= 0)
        return tessel::formatText(localized("locationCloseNoTime"), next.description(), old.description());
    return tessel::formatText(localized("locationCloseText"), next.description(), old.description(),
                              Date::getDurationString(0, seconds, 1));
}

}  // namespace

void LocationChainWindow::showIcon(const Location* location) {
    // Clears the icon that an earlier showing may have left.
    if (!location) return locationIcon_.clear();
    const std::string url = ResourcePaths::getItemBundleSpecificUrl(location->iconName());
    // A missing image is only logged; the window still opens.
    if (url.empty()) Log::w(fmt::format("No image URL specified for {}.", windowName()));
    locationIcon_.show(url, getChild("IconAnchor"), {IMAGE_WIDTH, IMAGE_HEIGHT});
}

// ---- A location is done ----

void LocationCompleteWindow::initWindowResources() {
    setupButton("OkButton", &LocationCompleteWindow::showOnMap, localized("btnHelp"));
    setupButton("CloseButton", &LocationCompleteWindow::closeWindowHandler);
    getTextField("Description")->setText(localized("locationCompleteText"));
}

// It shows the one that is done: that which the next one closes, or else follows.
void LocationCompleteWindow::initBeforeShow() {
    showLocation_ = parameters().get<Location*>("location");
    if (!showLocation_) return showIcon(nullptr);
    // A negative id means that nothing is closed: with -1 and a required location 3 the icon is
    // that of 3, with 7 it is that of 7.
    const int closed = showLocation_->closeLocationId();
    showIcon(
        GameLocations::instance().getLocationById(closed < 0 ? showLocation_->requiredLocation() : closed));
}

void LocationCompleteWindow::showOnMap() {
    if (showLocation_) LocationManager::showLocationOnMap(showLocation_->id);
}

// ---- It is closed ----

void LocationCloseWindow::initWindowResources() {
    setupButton("OkButton", &LocationCloseWindow::goOn, localized("btnYes"));
    setupButton("CancelButton", &LocationCloseWindow::closeWindowHandler, localized("btnNo"));
    setupButton("CloseButton", &LocationCloseWindow::closeWindowHandler);
}

void LocationCloseWindow::initBeforeShow() {
    location_ = parameters().get<Location*>("nextLocation");
    // Found anew for each showing and null when there is no next location or its settings
    // disagree. goOn() relies on that.
    oldLocation_ = location_ ? locationToCloseFor(*location_) : nullptr;
    showIcon(location_);
    // The text is set even when there is nothing to close, or the question of an earlier showing
    // would stay.
    getTextField("Description")
        ->setWrapAndFitText(oldLocation_ ? closingText(*oldLocation_, *location_) : "");
}

// Nothing is closed before he has set off.
void LocationCloseWindow::goOn(IJXObject& button) {
    // Without a location to close, yes neither goes on nor closes the window; the other two
    // buttons still do. Past this line location_ can't be null, as oldLocation_ is only found
    // through it.
    if (!oldLocation_) return;
    WindowProvider::showWindow(Windows::LocationWindowGoHome, {{"location", location_}});
    closeWindow(button);
}

}  // namespace wrenholt
