// Waits until a number of things have happened:
//
//     ExecutesWaiter waiter(2, [this] { showProfile(); });
//     ... waiter.execute() when the name is there, and when the photo is ...
#pragma once

#include <functional>

namespace wrenholt {

class ExecutesWaiter {
public:
    // Fewer than one count as one.
    ExecutesWaiter(int countExecutes, std::function<void()> onAllExecute)
        : left_(countExecutes), onAllExecute_(std::move(onAllExecute)) {}

    // The last one that was waited for calls the action, and so does each after it.
    void execute() {
        if (left_ > 0) left_--;
        if (left_ <= 0) onAllExecute_();
    }

private:
    int left_;
    std::function<void()> onAllExecute_;
};

}  // namespace wrenholt
