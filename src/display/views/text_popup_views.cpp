/*
 * Fills three pop-ups with their texts and has each wrap itself around them. Texts may be set
 * before the layout is there: the setters store them, and update() returns early until the view is
 * initialized. For that reason initResources() calls update() once it has found the text fields.
 */
#include "display/views/text_popup_views.h"

namespace wrenholt {

using Text = TesselTextFieldJXObject;
using tessel::Vec4;

// ---- Next to the pointer ----

void TesselPopupTextView::initResources() {
    setBackView(loadedView()->getChild("back"));
    textView_ = loadedView()->getChild<Text>("TextField");
    update();
}

void TesselPopupTextView::setText(const std::string& text) {
    // The new text is stored in either case, and the old one that comes back decides whether to
    // lay out again.
    if (std::exchange(text_, text) != text) update();
}

void TesselPopupTextView::update() {
    if (!isInitialized()) return;
    wrapAround({{textView_, text_}}, maxWidth_, Vec4(13, 18, 13, 13));
}

// ---- Beside a control ----

void TesselUIPopupTextView::initResources() {
    setBackView(loadedView()->getChild("Background"));
    titleTextView_ = loadedView()->getChild<Text>("TitleText");
    descriptionTextView_ = loadedView()->getChild<Text>("DescriptionText");
    centeredDescriptionTextView_ = loadedView()->getChild<Text>("CenteredDescriptionText");
    update();
}

void TesselUIPopupTextView::setText(const std::string& titleText, const std::string& descriptionText) {
    // This has to be compared before the members are overwritten.
    const bool same = titleText == titleText_ && descriptionText == descriptionText_;
    titleText_ = titleText;
    descriptionText_ = descriptionText;
    if (!same) update();
}

void TesselUIPopupTextView::update() {
    if (!isInitialized()) return;
    const bool hasTitle = !titleText_.empty();
    titleTextView_->setActive(hasTitle);
    descriptionTextView_->setActive(hasTitle && !descriptionText_.empty());
    // The centred field stands in whenever the title is empty, even if the description is empty
    // too.
    centeredDescriptionTextView_->setActive(!hasTitle);
    constexpr Vec4 padding(20);
    // The fields wrapped here have to be the ones made active above. With a title alone, the
    // description's field is hidden and left out.
    if (hasTitle && descriptionText_.empty())
        wrapAround({{titleTextView_, titleText_}}, MAX_WIDTH1, padding);
    else if (hasTitle)
        wrapAround({{titleTextView_, titleText_}, {descriptionTextView_, descriptionText_}}, MAX_WIDTH1,
                   padding);
    else
        wrapAround({{centeredDescriptionTextView_, descriptionText_}}, MAX_WIDTH2, padding);
}

// ---- Over an object of the estate ----

void TesselObjectBasePopupTextView::initResources() {
    setBackView(loadedView()->getChild("hud_tooltip_bg"));
    textHeader_ = loadedView()->getChild<Text>("TextFieldHeader");
    textDescription_ = loadedView()->getChild<Text>("TextFieldDescription");
    update();
}

void TesselObjectBasePopupTextView::setDescriptor(const ObjectBasePopupDescriptor& descriptor) {
    if (descriptor == descriptor_) return;
    descriptor_ = descriptor;
    update();
}

void TesselObjectBasePopupTextView::update() {
    if (!isInitialized()) return;
    wrapAround({{textHeader_, descriptor_.headerText}, {textDescription_, descriptor_.descText, {116, 60}}},
               MAX_WIDTH, Vec4(20, 25, 20, 20));
}

}  // namespace wrenholt
