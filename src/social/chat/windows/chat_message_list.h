// The messages on a page of the chat, the newest at the bottom. However many come, a frame only ever lays out
// a few, and the icons are used again and again. Whoever reads older ones goes on reading them.
#pragma once

#include <deque>

#include "social/chat/windows/chat_message_icon.h"
#include "ui/controls/scrollbar_control.h"

namespace wrenholt {

class ChatMessageList : public tessel::Trackable {
public:
    static constexpr size_t MAX_MESSAGE_COUNT = 30;

    void attach(const Ref<IJXObject>& content, const Ref<IJXObject>& mask, const Ref<IJXObject>& scrollbar);

    // What it had is gone.
    void startAnew(std::deque<MessagePointer> messages);
    // It waits with the others. Of more than `most` the oldest are left out.
    void add(const MessagePointer& message, size_t most);
    // From now on, until nothing waits.
    void showWaiting();
    void pause();
    // Also after the mask has got another size.
    void showNewest() { layOut(Scroll::toEnd, 0); }

private:
    enum class Scroll { stay, toEnd };

    void showSome();
    std::unique_ptr<ChatMessageIcon> takeFreeIcon();
    void append(const MessagePointer& message, std::unique_ptr<ChatMessageIcon> icon);
    void removeOldest();
    void layOut(Scroll scroll, float removedHeight);

    std::vector<std::unique_ptr<ChatMessageIcon>> messageIcons_;  // the oldest first
    std::vector<std::unique_ptr<ChatMessageIcon>> messageIconsPool_;
    std::deque<MessagePointer> messageItemDataToWait_;
    size_t mostShown_ = MAX_MESSAGE_COUNT;  // more if more have waited

    Ref<IJXObject> content_, mask_;
    std::optional<ScrollbarControl> scrollBar_;
};

}  // namespace wrenholt
