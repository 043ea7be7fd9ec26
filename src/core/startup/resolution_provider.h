// How the interface lies on the screen: how large its units are, and how many of them there are. Made by the
// loader as soon as there is a platform, which has a say in that. All else about the screen tells tessel's
// Screen.
#pragma once

#include "tessel/base/event.h"

namespace wrenholt {

class IJXObject;

class ResolutionProvider : public tessel::Trackable {
public:
    ResolutionProvider();

    float scaleFactor() const;  // pixels for each unit
    // The screen in whole units.
    int screenScaleWidth() const;
    int screenScaleHeight() const;
    // Dots per inch; 1 if nobody knows.
    float screenDpi() const;

    // Whether an object's centre is on the screen; or all of it, with half its size to spare on every side.
    enum class Seen { center, whole };
    bool isObjectOnScreen(const IJXObject& target, Seen how) const;

    // The screen has another size, and everything here goes by it already.
    tessel::Event<> onResize;

private:
    void follow();
};

}  // namespace wrenholt
