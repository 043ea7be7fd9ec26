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
    // The close button keeps the distances from the corner that it has now. Some layouts end all
    // these names with a word, and some have it in a panel with other buttons.
    void attach(const Ref<IJXObject>& root, std::string_view headerName = "HeaderContainer",
                std::string_view ending = {}, std::string_view closeName = "CloseButton");
    bool isAttached() const { return static_cast<bool>(root_); }
    void align() const;
    // The same, with the close button clear of a notch.
    void alignInSafeArea() const;

private:
    Ref<IJXObject> root_, header_, closeButton_;
    Vec2 closePadding_{0};
    std::string ending_;
};

// The arrows of a list that runs across such a window. They keep their distances from its sides.
class EdgeArrows {
public:
    void attach(const Ref<IJXObject>& left, const Ref<IJXObject>& right, const Ref<IJXObject>& root);
    void align() const;

private:
    Ref<IJXObject> left_, right_;
    float leftPadding_ = 0, rightPadding_ = 0;
};

}  // namespace wrenholt
