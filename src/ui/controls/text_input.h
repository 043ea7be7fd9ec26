// A text that the player writes, with a hint while there is none and a button that empties it. The three come
// from the layout; hint and button may be missing.
//
//     name_.emplace(getTextField("NameText"), getChild("NameHint"), getChild("ButtonClear"), 30);
//     name_->onEnter.add(this, &ProfileTab::rename);
//
//     list_.applySearchMovie(search_.emplace(getChild("Search"), text.get("UISearchWatermark")));
#pragma once

#include "display/views/tessel_text_field_jx_object.h"

namespace wrenholt {

class TextInput : public tessel::Trackable {
public:
    TextInput(const Ref<TesselTextFieldJXObject>& textField, const Ref<IJXObject>& placeHolder,
              const Ref<IJXObject>& buttonClear, int characterLimit);
    // Of the part "search field" or "text field". A limit of 0 is none.
    TextInput(const Ref<IJXObject>& field, std::string_view hint, int characterLimit = 0);

    std::string text() const { return textField_->text(); }
    void setText(std::string_view text);
    void clear() { setText({}); }

    bool enabled() const { return enabled_; }
    void setEnabled(bool enabled);
    void setCharacterLimit(int limit) { textField_->setCharacterLimit(limit); }

    tessel::Event<const std::string&> onValueChanged;  // by the player
    tessel::Event<const std::string&> onEnter;
    tessel::Event<> onClear;  // it was emptied, by the button or by setText()

private:
    void onFocus(bool focused);
    void updateState();

    Ref<TesselTextFieldJXObject> textField_;
    Ref<IJXObject> placeHolder_;
    Ref<IJXObject> buttonClear_;
    bool focused_ = false;
    bool enabled_ = true;
};

}  // namespace wrenholt
