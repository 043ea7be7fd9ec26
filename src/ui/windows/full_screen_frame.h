// What a window that fills the screen has at its edges: "TopLeftBackground" and the three other corners, a
// header and a "CloseButton". It keeps them there, whatever size the screen has:
//
//     frame_.attach(loadedView());   // in initWindowResources()
//     frame_.align();                // in alignWindowPosition()
#pragma once

#include "display/objects/ijx_object.h"

namespace wrenholt {

class FullScreenFrame {
public:
    // The close button keeps the distances from the corner that it has now.
    void attach(const Ref<IJXObject>& root, std::string_view headerName = "HeaderContainer");
    void align() const;

private:
    Ref<IJXObject> root_, header_, closeButton_;
    Vec2 closePadding_{0};
};

}  // namespace wrenholt
