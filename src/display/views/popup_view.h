// What the pop-ups have in common: a root that whoever shows them adds and places, hidden at first, and what
// a layout puts on it once it is loaded. Texts may be set before that. It lets the pointer through.
#pragma once

#include "display/views/tessel_text_field_jx_object.h"

namespace wrenholt {

class PopupView : public tessel::Trackable {
public:
    ~PopupView() override;

    const Ref<IJXObject>& view() const { return view_; }
    // Its size is that of the pop-up. Missing until the layout is there.
    const Ref<IJXObject>& backView() const { return backView_; }
    bool isInitialized() const { return loadedView_.get() != nullptr; }

protected:
    // The names are those of the root and of the layout's view on it.
    PopupView(const std::string& rootName, const std::string& viewName, const std::string& layoutFile);

    // Finds the layout's parts, and shows in them what was set so far.
    virtual void initResources() = 0;

    struct Paragraph {
        Ref<TesselTextFieldJXObject> field;
        std::string_view text;
        Vec2 minSize = Vec2(0);
    };
    // Writes texts one below the other and the background around them. Lines break where the background would
    // become wider than this. Padding is left, bottom, right, top.
    void wrapAround(std::initializer_list<Paragraph> paragraphs, float maxWidth, const tessel::Vec4& padding);

    const Ref<IJXObject>& loadedView() const { return loadedView_; }
    void setBackView(const Ref<IJXObject>& backView) { backView_ = backView; }

private:
    Ref<IJXObject> view_;
    Ref<IJXObject> loadedView_;
    Ref<IJXObject> backView_;
};

}  // namespace wrenholt
