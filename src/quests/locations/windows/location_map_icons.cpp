/*
 * Draws the tiles of the map and answers a tap on them. initTile() finds the parts of the layout
 * and has to run before showState(), which fills them from the location at each refresh; the large
 * tile then adds its ribbon, the place of its name and its route. A tap passes a chain of checks
 * whose order decides which message the player sees, and ends at the trip window if none of them
 * stops it.
 */
#include "quests/locations/windows/location_map_icons.h"

#include "core/resources/resource_paths.h"
#include "core/startup/shortcuts.h"
#include "platform/users/game_user.h"
#include "quests/locations/location_manager.h"
#include "quests/tasks/task_base.h"
#include "quests/tasks/task_manager.h"
#include "tessel/base/clock.h"
#include "tessel/data/format.h"
#include "ui/windows/message_box_util.h"
#include "ui/windows/window_provider.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {
namespace {

std::string nameAndDescription(const Location& location) {
    return location.description() + "\n" + location.descriptionText();
}

// Empty if nothing keeps him.
std::string whatKeepsHimFrom(const Location& location) {
    // The level comes first: a player who lacks both the level and a task is told of the level
    // only.
    if (player().level < location.requiredLevel())
        return tessel::formatText(localized("not_enough_level"), location.requiredLevel());
    if (location.isTaskReady()) return {};
    // Reached only while the location's tasks aren't ready. A required location is named in place
    // of the single task, without asking whether it is done.
    if (const Location* before = GameLocations::instance().getLocationById(location.requiredLocation()))
        return tessel::formatText(localized("msgBlockedLocation"), before->description());
    const TaskBase* task = TaskManager::instance().getTaskById(location.getFirstUncompletedTask());
    return task ? tessel::formatText(localized("msgNeedCompleteTask"), task->taskTitle())
                : localized("featureWillBeLater");
}

}  // namespace

// ---- Both kinds ----

void LocationTile::initTile(std::string_view imageAnchor) {
    setImageHolder(getChild(imageAnchor));
    setMouseOverObject(loadedView());
    name_ = loadedView()->findChildByName("TextLocationNameView").as<TesselTextFieldJXObject>();
    completeIcon_ = loadedView()->findChildByName("CompleteIcon");
    timer_ = loadedView()->findChildByName("LocationTimerBackGround");
    // The countdown is attached only where the layout has a timer, and showState() starts it under
    // the same condition.
    if (timer_) countdown_.attach(timer_, "LocationTimerText");
}

void LocationTile::showState(float hintDelay) {
    const Location& place = location();
    loadedView()->setActive(place.isAvailableOnNetworks());
    // A negative size stands for the usual one: 250 by -1 becomes 250 by 400. A size of 0 is taken
    // as it is.
    const auto side = [](int own, int usual) { return static_cast<float>(own < 0 ? usual : own); };
    loadImage(ResourcePaths::getItemBundleSpecificUrl(place.iconName()),
              {side(place.iconSizeX(), IMAGE_WIDTH), side(place.iconSizeY(), IMAGE_HEIGHT)});
    name_->setText(place.description());
    setTooltip(loadedView(), place.id < 0 ? localized("toolTipComingSoon") : nameAndDescription(place),
               {.showDelay = hintDelay});
    // Shown only while the player is below the level; at exactly the required level it is gone.
    getChild("RequiredLevelPanel")->setActive(player().level < place.requiredLevel());
    getTextField("LevelText")->setText(std::to_string(place.requiredLevel()));
    completeIcon_->setActive(place.isLocationClosed());
    if (timer_) startCountdown();
}

// Until it closes, or else until its event ends.
void LocationTile::startCountdown() {
    // The function holds the location and not the tile, so the location must live as long as the
    // countdown runs. It is stopped when the tile leaves the scene.
    countdown_.start(
        [&place = location()] {
            if (!place.isLocationComplete()) return place.secondsToEndOfEvent();
            // Both times are in milliseconds: 90500 left give 90 seconds. Once the moment has
            // passed the result is no longer positive.
            return (place.timeForCloseLocation() - tessel::Clock::instance().utc()) / 1000;
        },
        DateFormattedTimeType::MISS_MIN_AND_SEC_IF_MORE_DAY);
}

void LocationTile::onMouseClick() {
    Location& place = location();
    const LocationManager& locations = LocationManager::instance();
    // The player is already there, so it is enough to clear the windows off the field.
    if (&place == &locations.currentLocation()) return WindowsManager::instance().closeAll();
    // Comes before the search for obstacles, so nobody is sent to fulfil conditions for a place
    // that he can't enter anyway.
    if (place.isLocationClosed() || !place.canViewLocation())
        return WindowProvider::showVuzuvuDialogWindow(localized("locationClosedMsg"));
    if (const std::string obstacle = whatKeepsHimFrom(place); !obstacle.empty())
        return WindowProvider::showVuzuvuDialogWindow({nameAndDescription(place), obstacle});
    // The trip would close a location that isn't complete yet, so the player is asked first. A yes
    // in that window leads on to the same trip window as below.
    if (place.closeLocationId() > 0 && !locations.isLocationCompleteById(place.closeLocationId()))
        return LocationManager::showLocationCloseWindow(place);
    // A negative id marks a tile without a real location behind it. It comes this far only if no
    // check above has answered the tap.
    if (place.id < 0) return MessageBoxUtil::showMessage(localized("featureWillBeLater"));
    WindowProvider::showWindow(Windows::LocationWindowGoHome, {{"location", &place}});
}

// ---- The large one ----

void LocationMapBigIcon::initResourcesIcon() {
    initTile("IconAnchor");
    getChild("RouteAnchor")->setEnable(false);  // it reaches into the next tile
}

void LocationMapBigIcon::onRefresh() {
    showState(1);
    const Location& place = location();
    // Must follow showState(), which sets the same flag by the networks alone; the later call
    // decides.
    loadedView()->setActive(place.canViewLocation());
    getChild("LocationIconAnchor")->setY(data().isTop ? TOP_ICON_ANCHOR_Y : BOTTOM_ICON_ANCHOR_Y);
    // An empty name is passed on as an empty URL and not made into a path.
    const std::string ribbon = place.nameBgName();
    nameBackground_.show(ribbon.empty() ? "" : ResourcePaths::getGuiUrl(ribbon), getChild("NameBackground"),
                         NAME_BG_IMAGE_SIZE);
    // The settings move the name from its usual place: offsets of 10 and -12 put it at 10, 160.
    getChild("TextLocationNameView")
        ->setPosition(NAME_TEXT_DEFAULT_X + place.nameTextOffsetX(),
                      NAME_TEXT_DEFAULT_Y + place.nameTextOffsetY());
    showRoute();
}

void LocationMapBigIcon::showRoute() {
    // From home, from another tile of the upper row, and from one of the lower.
    constexpr struct {
        Vec2 position;
        Size size;
    } routes[] = {{{136, -126}, {357, 171}}, {{186, -126}, {317, 350}}, {{204, -86}, {210, 366}}};
    const Ref<IJXObject> anchor = getChild("RouteAnchor");
    // Tiles with a negative id have no route.
    anchor->setActive(location().id >= 0);
    // Home is asked for first because it stands in the upper row as well and would otherwise get
    // the second route.
    const int number = location().id == GameLocations::instance().HOME.id ? 1 : data().isTop ? 2 : 3;
    // The pictures are numbered from 1 and the table from 0: a tile of the lower row has number 3
    // and takes the last entry, at 204, -86.
    const auto& [position, size] = routes[number - 1];
    anchor->setPosition(position.x, position.y);
    route_.show(ResourcePaths::getGuiUrl(fmt::format("gui_locations_map/route{}.png", number)), anchor, size);
}

}  // namespace wrenholt
