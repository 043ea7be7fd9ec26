// What the foreman says beside a board of doubles. When time is short and two pieces can't be joined, he
// helps out with a word, which goes by itself or with the next tap. Then he keeps silent for a while.
#pragma once

#include <string>

#include "display/objects/ijx_object.h"

namespace wrenholt {

class DoublesWord : public tessel::Trackable {
public:
    void attach(const Ref<IJXObject>& bubble);

    void trySay();
    void fadeOut();
    void hide();

private:
    Ref<IJXObject> bubble_;
    std::string timeout_;
    int64_t lastTime_ = -1;  // when the last one was gone, in milliseconds
};

}  // namespace wrenholt
