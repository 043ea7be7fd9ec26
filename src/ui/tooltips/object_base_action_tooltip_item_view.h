// A button of a tooltip: the picture of a tool, and maybe how many of something it takes. It answers to the
// press already, so that the same finger can go on and sweep the tool over the estate.
//
// In the layout the button may have a text "TextFieldCount" on a "TextFieldCountPanel". What takes the
// pointer is a node of its own, or the same one, with an "imageAnchor" for the picture, and maybe a "Bubble"
// behind that.
#pragma once

#include "display/views/tessel_text_field_jx_object.h"
#include "ui/controls/image_item.h"
#include "ui/tooltips/object_tooltips.h"

namespace wrenholt {

class ObjectBaseActionTooltipItemView : public tessel::Trackable {
public:
    static constexpr float OVER_ICON_SCALE = 1.05f, NORMAL_ICON_SCALE = 1;
    static constexpr float AVAILABLE_ITEM_ALPHA = 1, UNAVAILABLE_ITEM_ALPHA = 0.5f;

    enum class Mirrored { no, yes };
    ObjectBaseActionTooltipItemView(const Ref<IJXObject>& view, const Ref<IJXObject>& detectionArea,
                                    Mirrored mirrored = Mirrored::no);
    // The nodes "action_N" and "action_N_detection_area" below the root.
    ObjectBaseActionTooltipItemView(const Ref<IJXObject>& actionRoot, int number,
                                    Mirrored mirrored = Mirrored::no);

    // The callback may destroy the button.
    void setItemInfo(const ObjectBaseActionTooltipItemInfo& itemInfo, std::function<void()> onSelect);
    bool active() const { return view_->active(); }
    void setActive(bool active);
    // Each tap counts, however quick.
    void takeQuickTaps();
    // Turns the tip of its bubble towards a point of the estate.
    void pointAt(const Vec3& worldPosition) { bubble_->lookAt(worldPosition); }
    const Ref<IJXObject>& view() const { return view_; }

protected:
    virtual void showCounterText(int64_t quantity);
    virtual void hideCounterText();
    const Ref<TesselTextFieldJXObject>& textLabel() const { return textLabel_; }

private:
    void loadImage(const std::string& url, const Size& size);
    void setAvailable(bool isAvailable);
    void setScale(float scale);

    Ref<IJXObject> view_, detectionArea_, imageAnchor_, bubble_, textPanel_;
    Ref<TesselTextFieldJXObject> textLabel_;
    ImageItem imageItem_;
    std::function<void()> onSelect_;
};

}  // namespace wrenholt
