// The field that a text becomes when the player may write in it. It tells the text's display object of what
// happens.
//
// A text in Persian is kept as it was typed and shown as it is read. There the caret stands behind the last
// letter, and what is selected is everything.
#pragma once

#include "tessel/ui/input_field.h"

namespace wrenholt {

class TesselTextFieldJXObject;

class TesselInputField final : public tessel::InputField {
public:
    static constexpr float INPUT_CARET_WIDTH = 4;

    std::shared_ptr<Component> copy() const override { return std::make_shared<TesselInputField>(*this); }

private:
    void added() override;
    void copied(const tessel::Copies& copies) override;
    void redraw() override;
    Shown shown() const override;

    void tellView();
};

}  // namespace wrenholt
