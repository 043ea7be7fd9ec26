// The pop-ups that explain things: next to the pointer, beside a control, over an object of the estate. They
// are as large as their texts need. Writing the same texts again costs nothing.
#pragma once

#include "display/views/object_base_popup_descriptor.h"
#include "display/views/popup_view.h"

namespace wrenholt {

// A short text about what the pointer rests on.
class TesselPopupTextView final : public PopupView {
public:
    static constexpr float MAX_WIDTH = 360;

    explicit TesselPopupTextView(const std::string& layoutFile, float maxWidth = MAX_WIDTH)
        : PopupView("PopupViewRoot", "PopupView", layoutFile), maxWidth_(maxWidth) {}

    void setText(const std::string& text);

private:
    void initResources() override;
    void update();

    float maxWidth_;
    std::string text_;
    Ref<TesselTextFieldJXObject> textView_;
};

// A title and a description. Without a title there is more room.
class TesselUIPopupTextView final : public PopupView {
public:
    explicit TesselUIPopupTextView(const std::string& layoutFile)
        : PopupView("PopupViewRoot", "UIPopupTextView", layoutFile) {}

    void setText(const std::string& titleText, const std::string& descriptionText);

private:
    static constexpr float MAX_WIDTH1 = 450;  // with a title
    static constexpr float MAX_WIDTH2 = 700;

    void initResources() override;
    void update();

    std::string titleText_;
    std::string descriptionText_;
    Ref<TesselTextFieldJXObject> titleTextView_;
    Ref<TesselTextFieldJXObject> descriptionTextView_;
    Ref<TesselTextFieldJXObject> centeredDescriptionTextView_;
};

// Hangs from its upper left corner.
class TesselObjectBasePopupTextView final : public PopupView {
public:
    TesselObjectBasePopupTextView()
        : PopupView("ObjectBasePopupViewRoot", "ObjectBasePopupView",
                    "windows/ObjectBasePopupTextView.json") {}

    void setDescriptor(const ObjectBasePopupDescriptor& descriptor);

private:
    static constexpr float MAX_WIDTH = 340;

    void initResources() override;
    void update();

    ObjectBasePopupDescriptor descriptor_;
    Ref<TesselTextFieldJXObject> textHeader_;
    Ref<TesselTextFieldJXObject> textDescription_;
};

}  // namespace wrenholt
