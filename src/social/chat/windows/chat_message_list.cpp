/*
 * Brings waiting messages onto the page a few in each frame and keeps the view steady meanwhile.
 * startAnew and add only put messages in the queue; they move once showWaiting has put showSome
 * among the frame listeners. An icon that leaves the list goes to a pool, from which a later
 * message takes it. attach must come first, since the layout needs the content, the mask and the
 * scrollbar.
 */
#include "social/chat/windows/chat_message_list.h"

#include "core/startup/game_context.h"
#include "platform/users/game_user.h"
#include "tessel/platform/input.h"

namespace wrenholt {

void ChatMessageList::attach(const Ref<IJXObject>& content, const Ref<IJXObject>& mask,
                             const Ref<IJXObject>& scrollbar) {
    content_ = content;
    mask_ = mask;
    scrollBar_.emplace(content, mask, scrollbar);
    scrollBar_->setDefaultPosition(Align::LowerCenter);
}

void ChatMessageList::startAnew(std::deque<MessagePointer> messages) {
    while (!messageIcons_.empty())
        removeOldest();
    messageItemDataToWait_ = std::move(messages);
    showNewest();
}

void ChatMessageList::add(const MessagePointer& message, size_t most) {
    messageItemDataToWait_.push_back(message);
    if (messageItemDataToWait_.size() > most) messageItemDataToWait_.pop_front();
}

void ChatMessageList::showWaiting() {
    // If 45 wait, all 45 may be shown; if 5 wait, the limit is 30 again. pause takes the listener
    // off first, so that it isn't there twice.
    mostShown_ = std::max(MAX_MESSAGE_COUNT, messageItemDataToWait_.size());
    pause();
    if (!messageItemDataToWait_.empty()) GameContext::framesListener->add(this, &ChatMessageList::showSome);
}

void ChatMessageList::pause() {
    GameContext::framesListener->remove(this, &ChatMessageList::showSome);
}

// Runs in every frame until nothing waits. Nothing moves under the player's finger.
void ChatMessageList::showSome() {
    if (tessel::Input::instance().held()) return;
    constexpr int MOST_IN_A_FRAME = 2;
    float removedHeight = 0;
    Scroll scroll = Scroll::stay;
    for (int i = 0; i < MOST_IN_A_FRAME && !messageItemDataToWait_.empty(); i++) {
        // Taken before anything is removed or leaves the queue. While no icon is loaded the
        // message goes on waiting, and the next frame tries again.
        auto icon = takeFreeIcon();
        if (!icon) break;
        // Makes room for all that wait, not just for this one: with a limit of 30, 29 shown and 3
        // waiting, two go at once. Their height must be read before removeOldest sets it to 0.
        while (!messageIcons_.empty() && messageIcons_.size() + messageItemDataToWait_.size() > mostShown_) {
            removedHeight += messageIcons_.front()->messageHeight();
            removeOldest();
        }
        const MessagePointer message = messageItemDataToWait_.front();
        messageItemDataToWait_.pop_front();
        if (message->isMessageFromMe() || message->user->isTutor()) scroll = Scroll::toEnd;
        append(message, std::move(icon));
    }
    layOut(scroll, removedHeight);
    if (messageItemDataToWait_.empty()) pause();
}

// Null while the layout of the first one is on its way.
std::unique_ptr<ChatMessageIcon> ChatMessageList::takeFreeIcon() {
    if (messageIconsPool_.empty())
        messageIconsPool_.emplace_back(std::make_unique<ChatMessageIcon>())->loadIcon();
    if (!messageIconsPool_.back()->loadedView()) return nullptr;
    auto icon = std::move(messageIconsPool_.back());
    messageIconsPool_.pop_back();
    return icon;
}

void ChatMessageList::append(const MessagePointer& message, std::unique_ptr<ChatMessageIcon> icon) {
    // Compared with the newest icon before this one joins the list, and set before the message is,
    // since the drawing depends on it.
    icon->isNextUserMessage = !messageIcons_.empty() && messageIcons_.back()->data()->user == message->user;
    icon->attachIcon(content_);
    icon->setVisible(true);
    icon->setup(message);
    messageIcons_.push_back(std::move(icon));
}

void ChatMessageList::removeOldest() {
    messageIcons_.front()->free();
    messageIconsPool_.push_back(std::move(messageIcons_.front()));
    messageIcons_.erase(messageIcons_.begin());
}

// Whoever reads older messages goes on reading them, and whoever sees the newest one sees the next.
void ChatMessageList::layOut(Scroll scroll, float removedHeight) {
    const auto hidden = [this] { return (content_->height() - mask_->height()) / 2; };
    const bool wasAtEnd = scrollBar_->isContentReachedBottom();
    // How much of the content lies above the mask. With a content of 1000, a mask of 400 and y at
    // -100 it is 300 - 100 = 200, less what was removed. It is taken before the height changes; at
    // the end hidden() gives its new value, and the same messages stay in view.
    const float above = content_->y() + hidden() - removedHeight;
    constexpr float CHAT_CONTENT_PADDING = 10;  // above the first message and below the last one
    float height = 2 * CHAT_CONTENT_PADDING;
    for (const auto& icon : messageIcons_)
        height += icon->messageHeight();
    content_->setHeight(height);
    float top = height / 2 - CHAT_CONTENT_PADDING;
    for (const auto& icon : messageIcons_) {
        icon->view()->setPosition(0, top - icon->messageHeight() / 2);
        top -= icon->messageHeight();
    }
    scrollBar_->onContentUpdated();
    if (wasAtEnd || scroll == Scroll::toEnd)
        scrollBar_->setDefaultPosition(Align::LowerCenter);
    else
        scrollBar_->setNewPosition(0, above - hidden());
}

}  // namespace wrenholt
