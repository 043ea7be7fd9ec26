// The chat, at the left edge of the screen, over the estate that goes on: a tab for the general room and one
// for the union's.
//
//     "tab"  ChatManager::GENERAL_CHAT or UNION_CHAT; without it the last one stays
#pragma once

#include "social/chat/windows/chat_part.h"
#include "ui/panels/tab_row.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

// With a badge that counts what the player hasn't read.
class WinChatTabIcon : public WrenholtWindowSimpleTabIcon {
public:
    static constexpr Vec2 CELL_SIZE{320, 84};

    WinChatTabIcon()
        : WrenholtWindowSimpleTabIcon("windows/QZWinChatTabIconNew.json", "WinChatTabIcon",
                                      {.scaleFactor = {1, 1.05f, 1}}) {}

private:
    void initResourcesIcon() override;
    void onRefresh() override;

    Ref<IJXObject> redNotificationIcon_;
    Ref<TesselTextFieldJXObject> redNotificationText_;
};

class ChatWindow : public UIWindow {
public:
    ChatWindow();

    // With what it has opened over itself.
    void closeWindow(const Ref<IJXObject>& caller = nullptr) override;

private:
    void initWindowResources() override;
    void initBeforeShow() override;
    void onRefreshWindow() override;
    void onWindowAddToScene() override;
    void alignWindowPosition() override;
    void executeShowAnimation() override;
    void executeHideAnimation() override;

    std::vector<WindowTabData> tabs() const;
    void showTab();

    std::optional<ChatPart> chatPart_;
    std::optional<UnionChatPart> unionChatPart_;
    TabRow<WinChatTabIcon> tabsPanel_{*this, 2};
};

}  // namespace wrenholt
