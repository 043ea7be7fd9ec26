/*
 * Carries out a trip to another estate. The world is disabled when the command starts and enabled
 * again when it ends, and between the two the location manager does the local part and the
 * server's answer brings the new state. Only after that state is loaded is the avatar put in his
 * place.
 */
#include "core/commands/change_user_field.h"

#include "core/commands/messages_manager.h"
#include "core/sound/sound_manager.h"
#include "core/startup/game_context.h"
#include "display/world/world_3d.h"
#include "economy/offers/compensations/compensations_manager.h"
#include "objects/characters/avatar_manager.h"
#include "quests/locations/location_manager.h"
#include "quests/shipment/shipment_manager.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

void ChangeUserField::onStartProcessAction() {
    GameContext::world3D->controller.setEnabledWorld(World3DController::Enabled::no, "onStartProcessAction");
}

void ChangeUserField::processLocal() {
    LocationManager::instance().processLocalChangeUserField(*this);
}

bool ChangeUserField::applyServerSyncXML(const XmlDocument& answer) {
    // Checked before the base class reads the answer, because that may return false on an error,
    // and the turning back would then be missed.
    if (MessagesManager::tells(answer, MessagesManager::HOST_HAS_MOVED))
        LocationManager::instance().turnBack();
    if (!GameAction::applyServerSyncXML(answer)) return false;
    GameContext::world3D->actionManager.setDefaultAction();
    // Read after the base call, which loads the answer's state. It serves only if the client gave
    // no "avatarPosition".
    const Vec3 usual = LocationManager::instance().currentLocation().defaultPosition;
    AvatarManager::instance().placeAt(clientParams.get("avatarPosition", usual));
    return true;
}

// The counterpart of onStartProcessAction(): if this were not reached, the world would stay
// disabled.
void ChangeUserField::onEndProcessAction() {
    GameContext::world3D->controller.setEnabledWorld(World3DController::Enabled::yes, "onStartProcessAction");
    GameAction::onEndProcessAction();
    ShipmentManager::instance().onFieldChanged();
    CompensationsManager::instance().onFieldChanged();
    GameContext::sound->setupWorldMusic();
}

}  // namespace wrenholt
