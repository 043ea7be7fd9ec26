/*
 * Opens a pop-up when its control is clicked and enters it with the PopupsController, so that at
 * most one of each class is open. The classes differ in the view they take, in what fill() writes
 * into it and in whether place() follows the control; Popup calls both and does the rest.
 */
#include "ui/popups/click_popups.h"

#include "display/views/text_popup_views.h"
#include "objects/model/item_meta.h"
#include "ui/popups/popups_controller.h"

namespace wrenholt {
namespace {

// Asked at every fill, so the text follows the item of the moment; without an item it is empty.
HintText textOfItem(std::function<const ItemMeta*()> getItemMeta, std::string ItemMeta::*text) {
    return [getItemMeta = std::move(getItemMeta), text] {
        const ItemMeta* item = getItemMeta();
        return item ? item->*text : std::string();
    };
}

}  // namespace

ClickPopup::ClickPopup(const Ref<IJXObject>& clickObject, const HintSettings& settings)
    : Popup(clickObject, settings) {
    // Until the delay is over isDisplayed() is false, so a quick second click calls show() again,
    // which changes nothing.
    clickObject->onMouseClick.add(this, [this] { isDisplayed() ? hide() : show(); });
}

void ClickPopup::show() {
    // First the former one gives its view back, so that Popup::show() can take that same view.
    PopupsController::instance().setActivePopup(*this);
    Popup::show();
}

void ClickPopup::scaleClickObject() {
    control()->onMouseOver.add(this, [](IJXObject& over) { over.setScale(Vec3(1.05f)); });
    control()->onMouseOut.add(this, [](IJXObject& left) { left.setScale(Vec3(1)); });
}

void ClickPopup::place(PopupView& view) {
    placeBeside(view, Vec2(control()->getWorldPosition()));
}

// ---- Texts ----

std::unique_ptr<PopupView> UIPopupText::getFreePopupView() const {
    return PopupsController::instance().take<TesselUIPopupTextView>("windows/QZUIPopupView.json");
}

bool UIPopupText::fill(PopupView& view) const {
    const std::string title = title_(), description = description_();
    static_cast<TesselUIPopupTextView&>(view).setText(title, description);
    return !title.empty() || !description.empty();
}

ItemPopupText::ItemPopupText(const Ref<IJXObject>& clickObject,
                             const std::function<const ItemMeta*()>& getItemMeta,
                             const HintSettings& settings)
    : UIPopupText(clickObject, textOfItem(getItemMeta, &ItemMeta::description),
                  textOfItem(getItemMeta, &ItemMeta::descriptionText), settings) {}

// ---- Buttons ----

std::unique_ptr<PopupView> PopupButtons::getFreePopupView() const {
    return PopupsController::instance().take<TesselPopupButtonsView>();
}

bool PopupButtons::fill(PopupView& view) const {
    const std::vector<TesselChatPopupButtonItemData> buttons = getData_();
    static_cast<TesselPopupButtonsView&>(view).setData(buttons);
    return !buttons.empty();
}

void PopupButtons::place(PopupView& view) {
    // onUpdate() activates the view only after place(), so the first call gets through and later
    // ones leave it there.
    if (!isDisplayed()) ClickPopup::place(view);
}

}  // namespace wrenholt
