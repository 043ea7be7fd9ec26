/*
 * Collects marked-up text piece by piece. The other append methods wrap their text in tags and
 * hand it on, so that appendPlain() alone writes to text_ and adds the size.
 */
#include "display/views/tessel_rich_text_builder.h"

#include "display/views/tessel_text_field_jx_object.h"

namespace wrenholt {

TesselRichTextBuilder& TesselRichTextBuilder::appendPlain(std::string_view text, int size) {
    // A size of 0 or less writes no size tag.
    if (size > 0)
        text_ += fmt::format("<size={}>{}</size>", size, text);
    else
        text_ += text;
    return *this;
}

TesselRichTextBuilder& TesselRichTextBuilder::appendColored(std::string_view text, std::string_view hexColor,
                                                            int size) {
    return appendPlain(fmt::format("<color={}>{}</color>", hexColor, text), size);
}

TesselRichTextBuilder& TesselRichTextBuilder::appendBoldedText(std::string_view text, int size) {
    return appendPlain(fmt::format("<b>{}</b>", text), size);
}

// Bold ends up innermost, colour around it and size outermost, since each method wraps before it
// passes the text on.
TesselRichTextBuilder& TesselRichTextBuilder::appendBoldedAndColored(std::string_view text,
                                                                     std::string_view hexColor, int size) {
    return appendColored(fmt::format("<b>{}</b>", text), hexColor, size);
}

// The builder keeps its text, so it can be extended and set to other fields afterwards.
void TesselRichTextBuilder::setTo(const Ref<TesselTextFieldJXObject>& textField) const {
    textField->setText(text_);
}

}  // namespace wrenholt
