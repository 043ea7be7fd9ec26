/*
 * Shows a column of buttons on a background that grows with their number. Three things have to
 * come together: the view's own layout, the button that the others are cloned from, and the data.
 * They may arrive in any order, so each arrival calls update(), which does nothing until layout
 * and button are both there. From then on each call builds the whole column anew.
 */
#include "display/views/tessel_popup_buttons_view.h"

#include "core/localization/localization_manager.h"
#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "tessel/data/unicode.h"
#include "ui/windows/gui_build_manager.h"

namespace wrenholt {

TesselPopupButtonsView::TesselPopupButtonsView()
    : PopupView("PopupViewRoot", "PopupButtonsView", "windows/PopupButtonsView.json") {
    view()->setEnable(true);
    GuiBuildManager::instance().loadGuiView(
        "TesselPopupButtonsItemIcon", ResourcePaths::getGuiUrl("windows/TesselPopupButtonsItemIcon.json"),
        whileAlive(this, [this](const Ref<IJXObject>& button) {
            view()->addChild(button);
            // The pattern itself stays hidden; addButton() shows its clones.
            button->setActiveInHierarchy(false);
            button_ = button;
            update();
        }));
}

void TesselPopupButtonsView::initResources() {
    setBackView(loadedView()->getChild("Background"));
    buttonsListAnchorView_ = loadedView()->getChild("ButtonsListAnchor");
    update();
}

void TesselPopupButtonsView::setData(std::vector<TesselChatPopupButtonItemData> dataList) {
    data_ = std::move(dataList);
    update();
}

void TesselPopupButtonsView::update() {
    if (!isInitialized() || !button_) return;
    constexpr Vec2 paddings(16, 40);
    // Three buttons of 550 by 88 make a height of 264 and, with the paddings, a background of 566
    // by 304.
    const float height = BUTTONS_LIST_ICON_SIZE.y * static_cast<float>(data_.size());
    backView()->setWidth(BUTTONS_LIST_ICON_SIZE.x + paddings.x);
    backView()->setHeight(height + paddings.y);

    for (const Ref<IJXObject>& button : buttonsListAnchorView_->children())
        button->destroy();
    // The column is centred on the anchor and filled from the top down. With three buttons the
    // height is 264, so they stand at 88, 0 and -88.
    float y = (height - BUTTONS_LIST_ICON_SIZE.y) / 2;
    for (const TesselChatPopupButtonItemData& data : data_) {
        addButton(data, y);
        y -= BUTTONS_LIST_ICON_SIZE.y;
    }
}

void TesselPopupButtonsView::addButton(const TesselChatPopupButtonItemData& data, float y) {
    const Ref<IJXObject> button = button_->clone();
    // A clone of the hidden pattern has to be switched on itself.
    button->setActiveInHierarchy(true);
    buttonsListAnchorView_->addChild(button);
    button->setPosition(0, y);
    // Exactly one of the two backgrounds is on, depending on the kind of option.
    button->getChild("ButtonBackground")->setActive(!data.isDeveloperOption);
    button->getChild("DeveloperButtonBackground")->setActive(data.isDeveloperOption);
    button->getChild<TesselTextFieldJXObject>("ButtonText")
        ->setText(tessel::upperCase(GameContext::text->get(data.textKey)));

    button->onMouseOver.add([](IJXObject& over) { over.setScale(1.02f, 1.02f, 1.02f); });
    button->onMouseOut.add([](IJXObject& left) { left.setScale(1, 1, 1); });
    // An empty std::function throws when called, so a button without a handler gets no click
    // listener. It still grows under the mouse.
    if (data.handler) button->onMouseClick.add(data.handler);
}

}  // namespace wrenholt
