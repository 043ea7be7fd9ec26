// What all hints do alike. One that is shown takes a view from the PopupsController, waits for its delay
// unseen, and is then placed anew in every frame, always inside the screen. It gives the view back when it is
// hidden or destroyed, and when the control that it belongs to is gone.
//
// Places are pixels from the lower left of the screen.
#pragma once

#include <memory>

#include "display/objects/ijx_object.h"
#include "ui/popups/hint.h"

namespace wrenholt {

class PopupView;

class Popup : public tessel::Trackable {
public:
    ~Popup() override;
    Popup(const Popup&) = delete;
    Popup& operator=(const Popup&) = delete;

    virtual void show();
    void hide();
    // The player sees it: its delay is over.
    bool isDisplayed() const;
    // One that is switched off shows nothing. Switched on again, one without a control shows at once.
    void subscribe();
    void unSubscribe();

    const Ref<IJXObject>& control() const { return control_; }

protected:
    Popup(const Ref<IJXObject>& control, const HintSettings& settings);

    virtual std::unique_ptr<PopupView> getFreePopupView() const = 0;
    // Writes what it says now into a view of its own kind. False if it has nothing to say.
    virtual bool fill(PopupView& view) const = 0;
    virtual void place(PopupView& view) = 0;
    virtual Ref<IJXObject> container() const;
    virtual float showDelay() const;

    void invokeText();
    // The alignment, if it is one of these. Else that is logged once, and it is the first of them from now
    // on.
    Align alignAmong(std::initializer_list<Align> supported);
    // For place(): on its side of the pointer, beside the control that this rests on.
    void placeAtPointer(PopupView& view, const Vec2& pointer);
    // The same of a point, and inside the screen.
    void placeBeside(PopupView& view, const Vec2& point);
    static void placeCenter(PopupView& view, const Vec2& center);
    static Vec2 halfSize(const PopupView& view);

    HintSettings settings_;

private:
    void onUpdate(float deltaTime);

    const Ref<IJXObject> control_;
    const bool hasControl_;
    bool isActive_ = true;
    std::unique_ptr<PopupView> currentView_;  // while it is shown
    bool hasContent_ = false;
    float showTimeout_ = 0;
};

}  // namespace wrenholt
