// A small window over the chat, at the lower left of the screen. Its "ShadowBackground" covers the chat
// behind it, and its "Panel" stands at the bottom.
#pragma once

#include "ui/windows/ui_window.h"

namespace wrenholt {

class ChatSideWindow : public UIWindow {
protected:
    explicit ChatSideWindow(std::string resourcePath);

private:
    void alignWindowPosition() override;
};

}  // namespace wrenholt
