// Pop-ups that a click on a control opens beside it. The next click closes them, wherever it goes, and so
// does a press on the estate. Each is a member of whoever has the control:
//
//     coinsHint_.emplace(coinsIcon, "", [this] { return getCoinsHint(); }, HintSettings{Align::LowerLeft});
#pragma once

#include "display/views/tessel_popup_buttons_view.h"
#include "ui/popups/popup.h"

namespace wrenholt {

struct ItemMeta;

class ClickPopup : public Popup {
public:
    void show() override;
    // From now on the control grows a little under the pointer.
    void scaleClickObject();

protected:
    ClickPopup(const Ref<IJXObject>& clickObject, const HintSettings& settings);

    void place(PopupView& view) override;
};

// A title, which may be empty, and a description. It follows its control.
class UIPopupText : public ClickPopup {
public:
    UIPopupText(const Ref<IJXObject>& clickObject, HintText title, HintText description,
                const HintSettings& settings = {})
        : ClickPopup(clickObject, settings), title_(std::move(title)), description_(std::move(description)) {}

private:
    std::unique_ptr<PopupView> getFreePopupView() const override;
    bool fill(PopupView& view) const override;

    HintText title_, description_;
};

// The name of an item and what it is for.
class ItemPopupText final : public UIPopupText {
public:
    ItemPopupText(const Ref<IJXObject>& clickObject, const std::function<const ItemMeta*()>& getItemMeta,
                  const HintSettings& settings = {});
};

// A short list of buttons. It stays where it came up, so that they can be hit.
class PopupButtons final : public ClickPopup {
public:
    using GetData = std::function<std::vector<TesselChatPopupButtonItemData>()>;

    PopupButtons(const Ref<IJXObject>& clickObject, GetData getData, const HintSettings& settings = {})
        : ClickPopup(clickObject, settings), getData_(std::move(getData)) {}

private:
    std::unique_ptr<PopupView> getFreePopupView() const override;
    bool fill(PopupView& view) const override;
    void place(PopupView& view) override;

    GetData getData_;
};

}  // namespace wrenholt
