// What the player can do about somebody who writes in the chat.
//
//     "user"  the GameUser
#pragma once

#include "social/chat/windows/chat_side_window.h"

namespace wrenholt {

class GameUser;

class ChatUserActionsWindow : public ChatSideWindow {
public:
    ChatUserActionsWindow() : ChatSideWindow("windows/QZChatUserActionsWindowNew.json") {}

private:
    void initWindowResources() override;
    void initBeforeShow() override;
    void onRefreshWindow() override;

    static std::string blockText();
    void visit();
    void block();
    void unblock();
    void report();
    void sendReport(const GameUser& user);
    void copyId();
    void blockPermanently();

    GameUser* user_ = nullptr;
};

}  // namespace wrenholt
