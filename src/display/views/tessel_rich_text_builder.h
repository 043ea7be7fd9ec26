// Builds a text whose parts look different:
//
//     TesselRichTextBuilder()
//         .appendPlain(GameContext::text->get("uiLeft"))
//         .appendBoldedAndColored(" 3 ", "#ff4a20", 40)
//         .setTo(timeText_);
//
// Colours are texts such as "#865222". What players wrote goes through escapeMarkup() first.
#pragma once

#include <string>
#include <string_view>

#include "display/objects/ref.h"

namespace wrenholt {

class TesselTextFieldJXObject;

class TesselRichTextBuilder {
public:
    explicit TesselRichTextBuilder(std::string initialText = {}) : text_(std::move(initialText)) {}

    // Without a size, a part is as large as the field's other letters.
    TesselRichTextBuilder& appendPlain(std::string_view text, int size = 0);
    TesselRichTextBuilder& appendColored(std::string_view text, std::string_view hexColor, int size = 0);
    TesselRichTextBuilder& appendBoldedText(std::string_view text, int size = 0);
    TesselRichTextBuilder& appendBoldedAndColored(std::string_view text, std::string_view hexColor,
                                                  int size = 0);

    void setTo(const Ref<TesselTextFieldJXObject>& textField) const;
    const std::string& asString() const { return text_; }

private:
    std::string text_;
};

}  // namespace wrenholt
