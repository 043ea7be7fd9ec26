// Three buttons of which one is pressed: how often a tap strikes what grows wild at a location. A choice is
// shown at once, and taken back if its command never runs.
#pragma once

#include "display/objects/ijx_object.h"

namespace wrenholt {

class ComboSwitch : public tessel::Trackable {
public:
    explicit ComboSwitch(const Ref<IJXObject>& view);

    // Presses what the location has now, unless another choice is still waiting.
    void setupCombo();
    const Ref<IJXObject>& activeCombo() const { return activeCombo_->button; }
    const Ref<IJXObject>& strongest() const { return combos_.back().button; }

private:
    struct Combo {
        std::string value;
        Ref<IJXObject> button;
    };

    void onComboChanged(const Combo& combo);
    void setActiveCombo(const Combo& combo);

    std::array<Combo, 3> combos_;
    const Combo* activeCombo_ = nullptr;
};

}  // namespace wrenholt
