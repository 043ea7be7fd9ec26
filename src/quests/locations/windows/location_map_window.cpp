/*
 * Shows the map as two panels, one for the chain of locations that starts at home and one for
 * those of events, and points an arrow at a location if the opener asks for one. Both lists are
 * built anew at each refresh. The wanted id waits until the window is in the scene and is used up
 * by the first attempt to show it. The rest fits the backgrounds, corner elements and fillers to
 * the size of the screen.
 */
#include "quests/locations/windows/location_map_window.h"

#include <set>

#include "core/startup/game_context.h"
#include "core/startup/resolution_provider.h"
#include "core/startup/shortcuts.h"
#include "quests/locations/game_locations.h"
#include "tessel/platform/screen.h"
#include "ui/windows/ui_layout_helper.h"

namespace wrenholt {
namespace {

// How far a filler reaches over the edge of the border, so that no gap is left between them.
constexpr float FILLER_OVERLAP = 10;

}  // namespace

LocationMapWindow::LocationMapWindow()
    : UIWindow({.resourcePath = "windows/QZLocationMapWindow.json", .needPlaySoundClose = false}) {}

// ---- What it lists ----

std::vector<LocationIconData> LocationMapWindow::getLocationsData() {
    GameLocations& all = GameLocations::instance();
    std::vector<LocationIconData> tiles;
    // The row follows from the tiles listed so far: the first is in the upper row, the second in
    // the lower, and so on. Locations that are left out don't disturb the alternation.
    const auto add = [&](Location& location) { tiles.push_back({&location, tiles.size() % 2 == 0}); };
    // The chain comes from settings and could lead back into itself. With 1, 2, 1 the second 1
    // isn't inserted again and the loop ends, as it does where no next location is found.
    std::set<int> seen;
    // A location that isn't shown still leads on to its successor. Home is listed whatever its
    // settings say.
    for (Location* location = &all.HOME; location && seen.insert(location->id).second;
         location = all.getLocationById(location->nextLocationId()))
        if (location == &all.HOME || (location->isAvailableOnNetworks() && !location->dontShowOnMapWindow()))
            add(*location);
    // Stands at the end of the list whatever the chain holds; its tile speaks of what is still to
    // come.
    add(all.UNDEFINED);
    return tiles;
}

std::vector<LocationIconData> LocationMapWindow::getEventsLocationsData() {
    std::vector<LocationIconData> tiles;
    for (Location& location : GameLocations::instance().LOCATIONS)
        if (location.isEventlocation() && location.canViewLocation() && !location.dontShowOnMapWindow())
            tiles.push_back({&location});
    // By required level, then by the time left: level 5 with 900 seconds comes before level 5 with
    // 3600, and both before level 8. Equal ones keep the order of LOCATIONS.
    std::ranges::stable_sort(tiles, {}, [](const LocationIconData& tile) {
        return std::pair(tile.location->requiredLevel(), tile.location->secondsToEndOfEvent());
    });
    return tiles;
}

// ---- Its life ----

void LocationMapWindow::initWindowResources() {
    getChild("Border")->setEnable(false);
    for (const char* filler : {"LeftFiller", "RightFiller", "TopFiller", "BottomFiller"})
        getImage(filler)->setImageType(TesselImageJXObject::ImageType::tiled);
    getTextField("HeaderTitleLabel")->setText(localized("lmw_titleText"));
    const auto close = setupButton("CloseButton", &LocationMapWindow::closeWindowHandler);
    const auto corner = getChild("TemporaryLocationsAnchor");
    constexpr auto right = ElementHorizontalPosition::RightCorner;
    // The pins are only set up here; alignWindowPosition() puts the elements into their corners.
    closePin_.pin(close, loadedView(), right, ElementVerticalPosition::TopCorner);
    temporaryLocationsPin_.pin(corner, loadedView(), right, ElementVerticalPosition::BottomCorner);
    locationsPanel_.attachPanel(getChild("PermanentLocationsAnchor"));
    eventsLocationsPanel_.attachPanel(corner);
}

void LocationMapWindow::initBeforeShow() {
    showLocationId_ = parameters().get("show_location_id", -1);
}

void LocationMapWindow::onRefreshWindow() {
    locationsPanel_.show(getLocationsData());
    eventsLocationsPanel_.show(getEventsLocationsData());
    // Even empty it would take the taps for the tile below it.
    eventsLocationsPanel_.setActive(!eventsLocationsPanel_.itemsData().empty());
    // Before the window has arrived the id must stay untouched for onWindowAddToScene(), which
    // would otherwise find it used up.
    if (hasArrived_) showLocationOnMap();
}

void LocationMapWindow::onWindowAddToScene() {
    hasArrived_ = true;
    showLocationOnMap();
}

void LocationMapWindow::onWindowRemoveFromScene() {
    // The next opening has to wait for the scene again, and the arrow mustn't stay behind.
    hasArrived_ = false;
    pointArrow_.hide();
}

// ---- The arrow ----

void LocationMapWindow::showLocationOnMap() {
    // Takes the id and leaves -1, so a later refresh doesn't pull the player back to a place from
    // which he has scrolled away.
    const Location* wanted = GameLocations::instance().getLocationById(std::exchange(showLocationId_, -1));
    if (!wanted) return;
    // Comparing addresses is enough, as the tiles point to the very objects that GameLocations
    // holds.
    const auto isWanted = [wanted](const LocationIconData& tile) { return tile.location == wanted; };
    if (wanted->isEventlocation())
        return eventsLocationsPanel_.scrollAtData(isWanted, [this](LocationTile* tile) {
            pointAt(tile, {0, 10});
        });
    const auto point = [this](LocationTile* tile) {
        // The arrow sits higher on tiles of the upper row. The tile may be null here, and
        // pointAt() then does nothing.
        pointAt(tile, {-20, tile && tile->data().isTop ? 70 : -30});
    };
    // From where he sees his home, too, if both have room.
    locationsPanel_.resetPage();
    LocationTile* tile = locationsPanel_.findIconWithData(isWanted);
    // A tile that is already built on the first page is pointed at directly. Otherwise the panel
    // scrolls to it and calls the same function with the tile it finds.
    tile && tile->initialized() ? point(tile) : locationsPanel_.scrollAtData(isWanted, point);
}

// It comes from the middle of the screen, where there is room for it, and hangs in the window, so whatever
// opens over the map covers it.
void LocationMapWindow::pointAt(const LocationTile* tile, const Vec2& shift) {
    if (!tile) return;
    pointArrow_.hide();
    // On a screen 1000 wide a tile at 300 lies left of the middle at 500, so the arrow is aligned
    // to its right.
    const bool isOnTheLeft =
        tile->loadedView()->getScreenCoords().x < tessel::Screen::instance().size().x / 2;
    pointArrow_.showOnToDisplayElement(tile->loadedView(),
                                       isOnTheLeft ? AlignPointArrow::Right : AlignPointArrow::Left,
                                       {.shift = shift, .untilTap = true, .parent = loadedView()});
}

// ---- On any screen ----

void LocationMapWindow::alignWindowPosition() {
    UIWindow::alignWindowPosition();
    using enum ElementHorizontalPosition;
    using Vertical = ElementVerticalPosition;
    const auto stretchFrom = [this](const char* name, ElementHorizontalPosition side, Vertical edge) {
        // Each quarter of the background first goes to its corner and is then stretched to the
        // middle, where the left and right ones meet.
        UiLayoutHelper::alignElementPosition(getChild(name), side, edge);
        UiLayoutHelper::stretchHorizontallyToParentCenter(getChild(name));
    };
    stretchFrom("TopLeftBackground", LeftCorner, Vertical::TopCorner);
    stretchFrom("TopRightBackground", RightCorner, Vertical::TopCorner);
    stretchFrom("BottomLeftBackground", LeftCorner, Vertical::BottomCorner);
    stretchFrom("BottomRightBackground", RightCorner, Vertical::BottomCorner);
    fillAroundBorder();

    UiLayoutHelper::alignElementPosition(getChild("HeaderContainer"), NotChange, Vertical::TopCorner);
    // The close button keeps to the safe area, while the event panel keeps fixed paddings.
    closePin_.alignInSafeArea();
    temporaryLocationsPin_.align(UiLayoutHelper::Paddings::fixed);
}

void LocationMapWindow::fillAroundBorder() {
    const Vec2 screen(GameContext::resolutionProvider->screenScaleWidth(),
                      GameContext::resolutionProvider->screenScaleHeight());
    const Ref<IJXObject> border = getChild("Border");
    // Half of what the border leaves free, plus the overlap: a screen of 1200 by 800 and a border
    // of 1000 by 800 give 110 and 10. Where the border is much larger than the screen the result
    // would be negative, so it is held at 0.
    const Vec2 gap =
        glm::max((screen - Vec2(border->width(), border->height())) / 2.0f + FILLER_OVERLAP, 0.0f);
    const auto fill = [&](const char* name, const Vec2& side) {
        // Left and right fillers take the full height of the screen, top and bottom ones its full
        // width, so they overlap in the corners.
        const Vec2 size = side.x != 0 ? Vec2(gap.x, screen.y) : Vec2(screen.x, gap.y);
        const Ref<IJXObject> filler = getChild(name);
        filler->setWidth(size.x);
        filler->setHeight(size.y);
        // Puts the filler flush with its edge, counted from the middle: a left one 110 wide on a
        // screen of 1200 stands at -545 and covers -600 to -490, which is 10 past a border edge at
        // -500. The other axis is multiplied by 0 and stays centred.
        filler->setPosition(Vec3(side * (screen - size) / 2.0f, 0));
    };
    fill("LeftFiller", {-1, 0});
    fill("RightFiller", {1, 0});
    fill("TopFiller", {0, 1});
    fill("BottomFiller", {0, -1});
}

}  // namespace wrenholt
