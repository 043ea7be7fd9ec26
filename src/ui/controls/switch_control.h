// A switch. Its view has two buttons, "SwitchOn" and "SwitchOff", of which that of the state is seen:
//
//     music_.emplace(getChild("MusicSwitch"), sound.musicEnabled()).onStateChanged.add(this,
//     &Page::setMusic);
#pragma once

#include "display/objects/ijx_object.h"

namespace wrenholt {

struct SwitchSettings {
    std::string onText = {}, offText = {};
    bool needSound = true;
};

class SwitchControl : public tessel::Trackable {
public:
    // Throws ArgumentError if one of the two is missing.
    SwitchControl(const Ref<IJXObject>& root, bool state, const SwitchSettings& settings = {});

    bool getState() const { return state_; }
    void setState(bool state);
    void changeState() { setState(!state_); }

    tessel::Event<bool> onStateChanged;  // by the player or by setState()

private:
    void showState();

    Ref<IJXObject> onMovie_, offMovie_;
    bool state_;
};

}  // namespace wrenholt
