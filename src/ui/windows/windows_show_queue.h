// Windows that nobody has asked for, as the news of a season. They wait until no other is open, all drops
// have landed, and the player is on his own estate: the most urgent first, and of equally urgent ones the
// first that came. They are never dropped, but for one that is closed by its name.
#pragma once

#include <optional>

#include "ui/windows/ui_window.h"

namespace wrenholt {

struct WindowQueueEntity {
    UIWindow* window;
    ParametersCollection parameters;

    WindowsPriorities priority() const { return window->settings().windowDisplayPriority; }
};

class WindowsShowQueue {
public:
    enum class Drops { waitFor, ignore };
    enum class Screen { isFree, isTaken };

    // None may open until the player's state is there.
    bool isActive = false;

    void push(WindowQueueEntity entity);
    bool contains(const UIWindow& window) const;
    void remove(const UIWindow& window);
    bool isEmpty() const { return queue_.empty(); }
    // The next one, if it may open now.
    std::optional<WindowQueueEntity> pop(Screen screen, Drops drops);

private:
    bool isNotDefaultsEmpty() const;

    std::vector<WindowQueueEntity> queue_;
};

}  // namespace wrenholt
