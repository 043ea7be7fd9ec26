// What the helps have in common that stay with the player until his goal is reached.
#pragma once

#include <memory>

#include "tessel/base/handle.h"

namespace wrenholt {

class ObjectBase;

// An arrow that stays over an object until it is hidden, or the object goes.
class ObjectAccent {
public:
    // The camera goes there in so many seconds, and then it appears. Without an object it is only hidden.
    void show(ObjectBase* object, float seconds = 1);
    void showAgain() { show(object_.get(), 0.5f); }
    void hide();

    ObjectBase* object() const { return object_.get(); }

private:
    tessel::Handle<ObjectBase> object_;
    std::unique_ptr<tessel::Trackable> wanted_;  // a camera that arrives after it has gone shows nothing
};

// The foreman cheers and walks back to his seat, if he is on the estate.
void returnVuzuvuToStartPos();
// He is out of sight at once.
void hideVuzuvu();

// Marks the help as running or as finished, and lets the panels show it.
void beginGuidedHelp();
void endGuidedHelp();

}  // namespace wrenholt
