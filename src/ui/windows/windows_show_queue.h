// Windows that have to wait for others: the most urgent first, and of equally urgent ones the first that
// came.
#pragma once

#include "ui/windows/ui_window.h"

namespace wrenholt {

struct WindowQueueEntity {
    UIWindow* window;
    ParametersCollection parameters;

    WindowsPriorities priority() const { return window->settings().windowDisplayPriority; }
};

class WindowsShowQueue {
public:
    void push(WindowQueueEntity entity) {
        const auto place =
            std::ranges::upper_bound(queue_, entity.priority(), {}, &WindowQueueEntity::priority);
        queue_.insert(place, std::move(entity));
    }
    // Only if there is one.
    WindowQueueEntity pop() {
        WindowQueueEntity first = std::move(queue_.front());
        queue_.erase(queue_.begin());
        return first;
    }
    bool contains(const UIWindow& window) const {
        return std::ranges::find(queue_, &window, &WindowQueueEntity::window) != queue_.end();
    }
    void remove(const UIWindow& window) {
        std::erase_if(queue_, [&](const WindowQueueEntity& entity) { return entity.window == &window; });
    }

    bool isEmpty() const { return queue_.empty(); }
    // Whether nothing waits that is more urgent than usual.
    bool isNotDefaultsEmpty() const {
        return isEmpty() || queue_.front().priority() == WindowsPriorities::Default;
    }

private:
    std::vector<WindowQueueEntity> queue_;
};

}  // namespace wrenholt
