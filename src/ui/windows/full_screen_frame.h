// What a window that fills the screen has at its edges: "TopLeftBackground" and the three other corners, a
// header and a "CloseButton". It keeps them there, with what the season hangs up, whatever size the screen
// has:
//
//     frame_.attach(loadedView());   // in initWindowResources()
//     frame_.align();                // in alignWindowPosition()
#pragma once

#include "ui/windows/edge_pins.h"

namespace wrenholt {

class FullScreenFrame {
public:
    // The close button keeps the distances from the corner that it has now, or whatever it stands in with
    // others. Some layouts end all these names with a word.
    void attach(const Ref<IJXObject>& root, std::string_view headerName = "HeaderContainer",
                std::string_view ending = {}, std::string_view closeButtonName = "CloseButton");
    bool isAttached() const { return static_cast<bool>(root_); }
    void align() const;
    // The same, with the close button clear of a notch.
    void alignInSafeArea() const;

private:
    Ref<IJXObject> root_, header_, closeButton_;
    EdgePins closePin_;
    std::string ending_;
};

}  // namespace wrenholt
