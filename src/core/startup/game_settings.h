// What the player chose for sounds, music and notifications. It is kept on this device, and whoever cares
// hears of changes from the event hub.
#pragma once

#include "core/startup/singleton.h"
#include "core/storage/message_topic.h"

namespace wrenholt {

class GameSettings : public Singleton<GameSettings> {
public:
    static constexpr float DEFAULT_SOUND_VOLUME = 1;
    static constexpr float DEFAULT_MUSIC_VOLUME = 0.32f;

    // From 0 to 1; what lies beyond is moved there.
    float soundVolume() const;
    void setSoundVolume(float volume);
    float musicVolume() const;
    void setMusicVolume(float volume);

    MessageTopic notifications() const;
    void setNotifications(MessageTopic topics);

    // Whether one sweep of the pointer treats many objects. On again at every start.
    bool multibuyEnabled = true;
};

}  // namespace wrenholt
