/*
 * Passes the player's choices straight to the local storage and keeps no copy of them. Each setter
 * stores, saves and only then raises its event, so a handler that asks again finds the new value.
 */
#include "core/startup/game_settings.h"

#include "core/data/log.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/storage/local_storage_provider.h"

namespace wrenholt {
namespace {

// There is no null check, so the loader must have set the provider before anybody asks for a
// setting.
LocalStorageProvider& storage() {
    return *GameContext::localStorageProvider;
}

}  // namespace

float GameSettings::soundVolume() const {
    return storage().soundVolume();
}

void GameSettings::setSoundVolume(float volume) {
    // Has to be read before the write, which replaces it.
    const float previous = soundVolume();
    storage().setSoundVolume(std::clamp(volume, 0.0f, 1.0f));
    storage().save();
    // Reads the volume back, so after a call with 1.4 the handlers hear 1.
    GameContext::eventManager->onSoundVolumeChanged.raise(soundVolume(), previous);
}

float GameSettings::musicVolume() const {
    return storage().musicVolume();
}

void GameSettings::setMusicVolume(float volume) {
    const float previous = musicVolume();
    storage().setMusicVolume(std::clamp(volume, 0.0f, 1.0f));
    storage().save();
    GameContext::eventManager->onMusicVolumeChanged.raise(musicVolume(), previous);
}

MessageTopic GameSettings::notifications() const {
    return storage().enabledNotifications();
}

void GameSettings::setNotifications(MessageTopic topics) {
    // The volume setters have no such check and raise their event even for an unchanged value.
    if (topics == notifications()) return;
    Log::i(fmt::format("notifications settings changed NEWS => {}", topics == MessageTopic::NEWS));
    storage().setEnabledNotifications(topics);
    storage().save();
    GameContext::eventManager->onNotificationSettingsChanged.raise(topics);
}

}  // namespace wrenholt
