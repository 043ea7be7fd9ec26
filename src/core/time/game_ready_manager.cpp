/*
 * Runs tasks at once while the game is ready and queues them otherwise. The end of a tutorial or
 * level-up triggers processTasks(), which checks readiness again before each task, since one event
 * ending doesn't mean the others have.
 */
#include "core/time/game_ready_manager.h"

#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "economy/rewards/level_up_manager.h"
#include "economy/vip/vip_manager.h"
#include "guidance/tutorial/tutor_manager.h"

namespace wrenholt {

GameReadyManager::GameReadyManager() {
    GameEventManager& events = *GameContext::eventManager;
    for (tessel::Event<>* end :
         {&events.onTutorLoaded, &events.onLevelUpCompleted, &events.onVipLevelUpCompleted})
        end->add(this, &GameReadyManager::processTasks);
    // This event carries a string, so it can't join the loop above.
    events.onTutorFinished.add(this, [this](const std::string&) { processTasks(); });
}

bool GameReadyManager::isGameReady() const {
    const TutorManager& tutorial = TutorManager::instance();
    return tutorial.isLoaded() && !tutorial.tutorIsActive() && !LevelUpManager::instance().isInProcess() &&
           !VipManager::instance().isInProcess();
}

void GameReadyManager::tryProcessTask(std::string_view name, int sortOrder,
                                      std::function<void()> onGameReady) {
    if (isGameReady()) return onGameReady();
    std::erase_if(tasks_, [&](const Task& task) { return task.name == name; });
    tasks_.push_back({std::string(name), sortOrder, std::move(onGameReady)});
}

// One by one: a task may add others, or end the quiet that the next ones wait for.
void GameReadyManager::processTasks() {
    while (!tasks_.empty() && isGameReady()) {
        // Of equal orders the first in the list is found, so they run in the order they were
        // added.
        const auto next = std::ranges::min_element(tasks_, {}, &Task::sortOrder);
        const auto onGameReady = std::move(next->onGameReady);
        // Erased before the call, which may change tasks_ and so invalidate the iterator.
        tasks_.erase(next);
        onGameReady();
    }
}

}  // namespace wrenholt
