// A box to tick. Its view has the tick "Mark" and the glow "Highlight"; all of the view takes the click, its
// words too:
//
//     onlyFriends_.emplace(getChild("OnlyFriends")).onValueChanged.add(this, &GiftWindow::refreshWindow);
#pragma once

#include "display/objects/ijx_object.h"

namespace wrenholt {

class Checkbox : public tessel::Trackable {
public:
    static constexpr std::string_view HIGHLIGHT_ELEMENT_NAME = "Highlight";
    static constexpr std::string_view MARK_ELEMNT_NAME = "Mark";

    explicit Checkbox(const Ref<IJXObject>& root, bool defaultValue = false,
                      float mouseOverHighlightAlpha = 0.05f);

    bool value() const { return value_; }
    void setValue(bool value);
    // Of the view's "TextCheckbox".
    void setLabel(std::string_view label);

    tessel::Event<bool> onValueChanged;
    tessel::Event<bool> onUpdateState;  // whenever it is set, changed or not

private:
    enum class Pointer { away, over, pressed };
    void follow(Pointer pointer);
    void release();
    void updateState();

    Ref<IJXObject> root_, highlight_, mark_;
    bool value_;
    float mouseOverHighlightAlpha_;
    Pointer pointer_ = Pointer::away;
};

}  // namespace wrenholt
