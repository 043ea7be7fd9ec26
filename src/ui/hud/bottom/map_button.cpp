/*
 * Handles the map button: the badge that announces a new location, and the choice of where a tap
 * leads. The badge shakes in a loop, each round starting the next, until update kills its tweens.
 * A tap goes through a fixed order of conditions and the first that holds decides, so the map
 * itself comes last.
 */
#include "ui/hud/bottom/map_button.h"

#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "display/camera/tessel_camera_manager.h"
#include "display/tweens/jx_tween.h"
#include "display/world/world.h"
#include "display/world/world_3d.h"
#include "objects/model/item_meta.h"
#include "objects/model/object_base.h"
#include "platform/users/game_user.h"
#include "quests/locations/location_manager.h"
#include "tessel/data/format.h"
#include "ui/controls/button_helper.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {
namespace {

constexpr std::string_view UNBUILT_PIER = "landing_pier_building";

// The dialog and the camera's move both take time, and the pier may be gone before they end, so
// each callback is tied to the pier's life.
void leadToPier(ObjectBase& pier) {
    WindowProvider::showVuzuvuDialogWindow(
        localized("msgLandingPierNotBuilded"), whileAlive(&pier, [&pier] {
            GameContext::world3D->camera.centerCameraOnObject(
                pier, {1.5f, CameraDragStrategy::IgnoreDrag,
                       whileAlive(&pier, [&pier] { pier.executeSmartAction(); })});
        }));
}

}  // namespace

MapButton::MapButton(const Ref<IJXObject>& view)
    : view_(view), badge_(view->getChild("MenuNotificationPanel")), badgeX_(badge_->x()) {
    ButtonHelper::setupButton(view_, this, &MapButton::showLocationMapWindow);
    // update compares against the badge's active flag, so it starts hidden to match a state in
    // which nothing has been announced.
    badge_->setActive(false);
}

void MapButton::update() {
    const bool isNew = LocationManager::instance().isAvailableNewLocation();
    // Without this return, each refresh of the panel would kill the shaking and start its delay
    // over.
    if (isNew == badge_->active()) return;
    badge_->setActive(isNew);
    JXTween::killAllOf(badge_);
    if (isNew) shakeLater();
}

void MapButton::shakeLater() {
    // A tween killed halfway can leave the badge off its place, so each round begins from the x
    // read at construction.
    badge_->setX(badgeX_);
    JXTween::to(badge_, 1)
        .delay(BADGE_SHAKE_DELAY_SEC)
        .onUpdate([badge = badge_](const JXTween& tween) {
            badge->setX(tween.getTweenValue(badge->x(), badge->x(), EaseType::yoyo));
        })
        .onComplete(whileAlive(this, [this] { shakeLater(); }));
}

void MapButton::showLocationMapWindow() {
    const ItemMeta* pierMeta = itemNamed(UNBUILT_PIER);
    // If the pier requires level 12, a player at 11 is told so and gets no further, while one at
    // 12 passes. With no meta for the pier the test is skipped.
    if (pierMeta && player().level < pierMeta->requiredLevel())
        return WindowProvider::showVuzuvuDialogWindow(
            tessel::formatText(localized("msgTripNotEnoughLevel"), pierMeta->requiredLevel()));
    if (ObjectBase* pier = GameContext::world->objects.getFirstByItemName(UNBUILT_PIER))
        return leadToPier(*pier);

    const LocationManager& locations = LocationManager::instance();
    // Being away is tested before new locations, so a player elsewhere is first offered the way
    // home, even when a new location is waiting.
    if (!locations.inHomeLocation())
        WindowProvider::showWindow(Windows::LocationWindowGoHome,
                                   {{"location", &GameLocations::instance().HOME}});
    else if (locations.isAvailableNewLocation())
        LocationManager::showLocationOnMap(locations.getFirstAvailableNewLocationsId());
    else
        WindowProvider::showWindow(Windows::LocationMapWindow);
}

}  // namespace wrenholt
