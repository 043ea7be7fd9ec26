// What the three bars along the bottom of the screen have in common: a half in each corner, the chat, the
// list of what has gone into the barn, and that they make way for windows. None of them sends a command:
// their buttons open windows or ask a manager.
#pragma once

#include "ui/controls/count_badge.h"
#include "ui/hud/storage_drop_collector.h"
#include "ui/panels/hud_panel.h"
#include "ui/panels/hud_slide.h"

namespace wrenholt {

class BottomPanel : public HUDPanel {
public:
    void rearrangeGuiPanel() override;
    void resetOnReload() override;
    void collectStorageDrop(const std::string& itemName, int64_t quantity) override;
    void animateGuiOnWindowsChanges(bool windowOpened) override;

    // Floats up from the chat's button, unless another one still does. An empty text doesn't.
    void popupChatMessage(const std::string& text);

protected:
    using HUDPanel::HUDPanel;

    // ---- For initPanel(), which begins with the first and ends with the last ----
    void initHalves(std::string_view chatBadgeName, float stopActionsWay);
    void initPublisherButton(float way);
    void initShopButton(std::string_view name);
    void initStorageButton();
    // With the hint of that key, if there is one.
    Ref<IJXObject> addButton(std::string_view name, std::function<void()> onClick,
                             std::string_view hintKey = {}, Align align = Align::UpperRight);
    // It leaves by so many units: to the left below 0.
    void addToSlide(std::string_view name, float way) { slide_.add(getChild(name), {way, 0}); }
    void enter();

    void updateChatButton() const;
    // The bar begins to leave or to come back.
    virtual void foldAll() {}

    Ref<IJXObject> pnlLeft_, pnlRight_;
    Ref<IJXObject> stopActionsButton_;  // hidden at first
    Ref<IJXObject> chatButton_, shopButton_, storageButton_;
    HudSlide slide_{*this};

private:
    Ref<IJXObject> chatPopup_;
    CountBadge chatBadge_;
    std::optional<StorageDropCollector> dropCollector_;
};

}  // namespace wrenholt
