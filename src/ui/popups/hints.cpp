/*
 * Keeps one PopupText for each control and finds it by comparing the objects themselves. Setting a
 * hint again rewrites the one that is there; before a new one is added, those whose controls are
 * gone are dropped.
 */
#include "ui/popups/hints.h"

#include "display/input/touch_support.h"
#include "objects/model/item_meta.h"
#include "ui/popups/popup_text.h"

namespace wrenholt {

// Here and not in the header, where PopupText is incomplete and unique_ptr couldn't delete it.
Hints::Hints() = default;
Hints::~Hints() = default;

PopupText* Hints::popupOf(const Ref<IJXObject>& control) const {
    for (const auto& popup : popups_)
        if (popup->control().get() == control.get()) return popup.get();
    return nullptr;
}

void Hints::setTooltip(const Ref<IJXObject>& control, HintText text, const HintSettings& settings) {
    // In popupOf() a null one would match a hint whose control is gone.
    if (!control) return;
    if (PopupText* popup = popupOf(control)) return popup->setText(std::move(text), settings);
    resetTooltip(nullptr);  // those whose controls are gone
    popups_.push_back(std::make_unique<PopupText>(control, std::move(text), settings));
}

void Hints::setItemTooltip(const Ref<IJXObject>& control, const ItemMeta& item,
                           const HintSettings& settings) {
    const char* lineBreak = item.descriptionText.empty() ? "" : "\n";
    setTooltip(control, item.description + lineBreak + item.descriptionText, settings);
}

void Hints::resetTooltip(const Ref<IJXObject>& control) {
    std::erase_if(popups_, [&](const auto& popup) { return popup->control().get() == control.get(); });
}

bool Hints::isTooltipDisplayedForControl(const Ref<IJXObject>& control) const {
    const PopupText* popup = popupOf(control);
    return popup && popup->isDisplayed();
}

bool Hints::isClickWasSuppressedFor(const Ref<IJXObject>& clickedObj) const {
    // On a touch screen a hint takes 0.8 seconds to come up, so a shorter tap still counts as a
    // click.
    return isTouchSupported() && isTooltipDisplayedForControl(clickedObj);
}

}  // namespace wrenholt
