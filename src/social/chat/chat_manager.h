// The chat of all players, and that of the union.
// TODO(social/chat): everything but what others ask
#pragma once

#include <string_view>

#include "core/startup/singleton.h"

namespace wrenholt {

class ChatManager : public Singleton<ChatManager> {
public:
    // Without it the bottom panels hide its button.
    bool isChatSupported() const { return false; }
    int chatNewMessages() const { return 0; }
    void openChatWindow(std::string_view tab) const {}
};

}  // namespace wrenholt
