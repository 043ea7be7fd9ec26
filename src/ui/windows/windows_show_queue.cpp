#include "ui/windows/windows_show_queue.h"

#include "economy/drops/drop_manager.h"
#include "platform/users/user_manager.h"

namespace wrenholt {
namespace {

bool isOnVisit() {
    const GameUser* owner = UserManager::instance().sceneOwner();
    return owner && !owner->isPlayer();
}

}  // namespace

void WindowsShowQueue::push(WindowQueueEntity entity) {
    const auto place = std::ranges::upper_bound(queue_, entity.priority(), {}, &WindowQueueEntity::priority);
    queue_.insert(place, std::move(entity));
}

bool WindowsShowQueue::contains(const UIWindow& window) const {
    return std::ranges::find(queue_, &window, &WindowQueueEntity::window) != queue_.end();
}

void WindowsShowQueue::remove(const UIWindow& window) {
    std::erase_if(queue_, [&](const WindowQueueEntity& entity) { return entity.window == &window; });
}

// Whether nothing waits that is more urgent than usual.
bool WindowsShowQueue::isNotDefaultsEmpty() const {
    return isEmpty() || queue_.front().priority() == WindowsPriorities::Default;
}

// Only usual windows open beside others.
std::optional<WindowQueueEntity> WindowsShowQueue::pop(Screen screen, Drops drops) {
    if (isEmpty() || !isActive || isOnVisit()) return {};
    if (drops == Drops::waitFor && DropManager::instance().dropInProgress()) return {};
    if (screen == Screen::isTaken && !isNotDefaultsEmpty()) return {};
    WindowQueueEntity first = std::move(queue_.front());
    queue_.erase(queue_.begin());
    return first;
}

}  // namespace wrenholt
