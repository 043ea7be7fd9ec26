// A short list of buttons that belong to something, such as a message in the chat.
#pragma once

#include "display/views/popup_view.h"

namespace wrenholt {

struct TesselChatPopupButtonItemData {
    std::string textKey;
    std::function<void()> handler;
    bool isDeveloperOption = false;
};

class TesselPopupButtonsView final : public PopupView {
public:
    TesselPopupButtonsView();

    void setData(std::vector<TesselChatPopupButtonItemData> dataList);

private:
    static constexpr Vec2 BUTTONS_LIST_ICON_SIZE{550, 88};

    void initResources() override;
    void update();
    void addButton(const TesselChatPopupButtonItemData& data, float y);

    std::vector<TesselChatPopupButtonItemData> data_;
    Ref<IJXObject> button_;  // what all of them are copies of
    Ref<IJXObject> buttonsListAnchorView_;
};

}  // namespace wrenholt
