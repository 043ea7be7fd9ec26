// The bubble in which a character of a window speaks. It swells from a corner to where the layout has it:
//
//     bubble_.attach(getChild("TaskTooltip"), SpeechBubble::From::right);
//     bubble_.popUp();
#pragma once

#include "display/objects/ijx_object.h"

namespace wrenholt {

class SpeechBubble {
public:
    enum class From { left = -1, right = 1 };

    void attach(const Ref<IJXObject>& view, From from);
    void hide() const;
    // One that is on its way goes on.
    void popUp() const;

private:
    Ref<IJXObject> view_;
    Vec3 start_{0}, end_{0};
};

}  // namespace wrenholt
