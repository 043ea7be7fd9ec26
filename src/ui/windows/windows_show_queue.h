// Windows that wait until no other is open, all drops have landed, and the player is on his own estate: the
// most urgent first, and of equally urgent ones the first that came. They are never dropped, but for one that
// is closed by its name.
//
// Those that nobody has asked for, as the gift of the day, wait here too, until the player is at leisure.
// What he gains has no other way to him, so all of it opens. Of the others there are two at most at a start
// of the game, and two when a new day has begun; the rest he finds behind their buttons.
//
//     const auto tell = [this] { return tellOfSeason(); };   // false if there is nothing to tell any more
//     WindowsManager::instance().showUnasked({UnaskedWindow::Kind::season, "season", tell});
#pragma once

#include <functional>
#include <optional>
#include <set>

#include "ui/windows/ui_window.h"

namespace wrenholt {

struct WindowQueueEntity {
    UIWindow* window;
    ParametersCollection parameters;

    WindowsPriorities priority() const { return window->settings().windowDisplayPriority; }
};

struct UnaskedWindow {
    // The most urgent first. Only gains have no button of their own.
    enum class Kind { gains, gift, campaign, season, news, offer };

    Kind kind;
    std::string name;            // of one name only the last waits
    std::function<bool()> open;  // false if there is nothing to tell any more
    // Once the player has seen it, it doesn't come again before that second.
    int64_t silentUntil = 0;
};

// What a window waits for. Each asks for what those before it ask for, too.
enum class Quiet {
    home,     // the player's state is there, he is on his own estate, and all drops have landed
    screen,   // no other window is open or opening
    leisure,  // he has nothing in hand, and nothing is under way
};

class WindowsShowQueue {
public:
    // None may open until the player's state is there.
    bool isActive = false;

    void push(WindowQueueEntity entity);
    bool contains(const UIWindow& window) const;
    void remove(const UIWindow& window);
    bool isEmpty() const { return queue_.empty(); }
    // Only usual windows open beside others.
    Quiet quietForNext() const;
    WindowQueueEntity pop();

    // ---- What nobody has asked for ----
    static constexpr int MOST_AT_A_START = 2;

    // Those that wait already belong to it.
    void beginStart();
    void pushUnasked(UnaskedWindow window);
    bool hasUnasked() const { return !unasked_.empty(); }
    void forgetUnasked() { unasked_.clear(); }
    // The most urgent one, for a player at leisure. At a start not before all have come.
    void openNextUnasked();

private:
    struct Unasked {
        UnaskedWindow window;
        bool isOfStart;
    };

    double secondsSinceStart() const;
    bool mayOpen(const Unasked& unasked) const;
    // Until that second of the server's clock, whatever asks for it. This device remembers it.
    static void silence(const std::string& name, int64_t until);

    std::vector<WindowQueueEntity> queue_;
    std::vector<Unasked> unasked_;
    double startedAt_ = 0;
    int64_t dayOfStart_ = 0;
    int openedAtStart_ = 0;
    std::set<std::string> passedOver_;  // at this start, so they don't come with a later answer
};

}  // namespace wrenholt
