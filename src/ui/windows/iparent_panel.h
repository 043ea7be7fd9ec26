// What icons, panels and parts of windows are put into: a window, a part of one, a panel on the screen, an
// icon. Whatever has a layout finds its elements here, each in a line:
//
//     title_ = getTextField("TitleText");
//     buy_ = setupButton("BuyButton", &ShopWindow::buy, GameContext::text->get("btnBuy"));
//     setTooltip(buy_, GameContext::text->get("uiBuyHint"));
//
// An element that the layout lacks costs a line in the log; what is done with it then does nothing.
#pragma once

#include "display/views/tessel_image_jx_object.h"
#include "display/views/tessel_text_field_jx_object.h"
#include "ui/controls/button_helper.h"
#include "ui/popups/hints.h"

namespace wrenholt {

class IParentPanel : public Hints {
public:
    virtual ~IParentPanel() = default;

    // Whether it is in use: a window takes input, a part of one is shown.
    virtual bool isActive() const = 0;
    // What its layout became.
    virtual Ref<IJXObject> resourceView() const = 0;

    tessel::Event<> executeWhenAddToScene;       // it is seen, and all animations are over
    tessel::Event<> executeWhenRemoveFromScene;  // it is no longer seen

protected:
    template <class Kind = IJXObject>
    Ref<Kind> getChild(std::string_view name) const {
        return resourceView()->getChild<Kind>(name);
    }
    Ref<TesselTextFieldJXObject> getTextField(std::string_view name) const {
        return getChild<TesselTextFieldJXObject>(name);
    }
    Ref<TesselImageJXObject> getImage(std::string_view name) const {
        return getChild<TesselImageJXObject>(name);
    }
    // A click calls the method; see ButtonHelper for all else that buttons can do.
    template <class Class, class... Args>
    Ref<IJXObject> setupButton(std::string_view name, void (Class::*onClick)(Args...),
                               std::string_view label = {}, const ButtonSettings& settings = {}) {
        const Ref<IJXObject> button = getChild(name);
        ButtonHelper::setupButton(button, static_cast<Class*>(this), onClick, label, settings);
        return button;
    }
};

}  // namespace wrenholt
