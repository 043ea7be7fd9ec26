#include "platform/adverts/video_occasions.h"

#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "core/time/time_manager.h"
#include "display/world/world.h"
#include "economy/rewards/level_up_manager.h"
#include "economy/season_pass/season_pass_manager.h"
#include "economy/timed_rewards/every_daily_gift_manager.h"
#include "economy/timed_rewards/time_reward_manager.h"
#include "guidance/news/news_manager.h"
#include "minigames/doubles/doubles_game_manager.h"
#include "minigames/speedrun/speedrun_manager.h"
#include "objects/decor/pick_decor_base.h"
#include "objects/decor/present_factory.h"
#include "platform/adverts/rv_monetization_manager.h"
#include "platform/users/game_user.h"
#include "quests/deeds/daily_deeds_manager.h"
#include "quests/locations/location_bonus_manager.h"
#include "quests/tasks/task_manager.h"

namespace wrenholt {
namespace {

// ---- What waits, and nothing if nothing does ----

std::string today() {
    return fmt::format("day {}", TimeManager::instance().gameTime() / 86400);
}

std::string todayIf(bool waits) {
    return waits ? today() : "";
}

template <class Things, class Waits, class Id>
std::string waitingAmong(const Things& things, Waits waits, Id id) {
    std::string names;
    for (const auto& thing : things)
        if (std::invoke(waits, thing)) names += fmt::format(" {}", std::invoke(id, thing));
    return names.empty() ? "" : today() + names;
}

std::string waitingTasks(bool (*isOfKind)(const TaskBase&)) {
    return waitingAmong(
        TaskManager::instance().allTasks(),
        [&](const auto& task) { return isOfKind(*task.second) && task.second->canCompleteTask(); },
        [](const auto& task) { return task.first; });
}

std::string waitingDeeds(const std::optional<DailyDeedsTask>& deal) {
    if (!deal) return "";
    const std::string deeds = waitingAmong(
        deal->getDeedsData(), [](const auto& deed) { return deed.deedTask->canCompleteTask(); },
        [](const auto& deed) { return deed.deedTask->taskId(); });
    return deeds.empty() ? todayIf(deal->canComplete()) : deeds;
}

// For whoever can't pay for another task of the season.
std::string changeableSeasonTasks() {
    const SeasonModel& season = *SeasonPassManager::instance().seasonCurrentModel();
    if (!season.isSeasonActive() || SeasonPassManager::enoughChangeTaskItemsToChangeTask()) return "";
    std::vector<const TaskBase*> tasks;
    for (const SeasonTaskGroupModel& group : season.listSeasonsTaskModel())
        for (const SeasonTaskModel& slot : group.tasks)
            if (slot.isDaily && slot.task()) tasks.push_back(slot.task());
    return waitingAmong(tasks, &TaskBase::isActiveTask, &TaskBase::taskId);
}

std::string newLevel() {
    const bool isReached = player().exp() >= LevelUpManager::instance().experienceToNextLevel();
    return isReached ? fmt::format("level {}", player().level) : "";
}

std::string unreadNews() {
    return waitingAmong(NewsManager::instance().newsItems, &NewsBaseItem::isNew, &NewsBaseItem::id);
}

std::string closedChests() {
    const TimeRewardManager& chests = TimeRewardManager::instance();
    return TimeRewardManager::isWatchedAd()
               ? ""
               : waitingAmong(
                     chests.checkpoints(), [&](const auto& chest) { return chests.isWaiting(chest.first); },
                     [](const auto& chest) { return chest.first; });
}

std::string wonDoubles() {
    const DoublesGameManager& doubles = DoublesGameManager::instance();
    return doubles.isWaitTakeRewards() ? fmt::format("{} level {}", today(), doubles.level()) : "";
}

std::string speedrunSteps() {
    std::string names;
    for (const auto& [name, speedrun] : SpeedrunManager::instance().speedruns())
        names += waitingAmong(
            speedrun->steps(), [](const auto& step) { return step->canReceiveReward(); },
            [&](const auto& step) { return fmt::format("{} {}", name, step->percent()); });
    return names;
}

// They are ready again after some hours.
template <class Decor>
std::string readyDecor(int state) {
    const std::string ready = waitingAmong(
        GameContext::world->objects.objects,
        [&](const auto& object) {
            return dynamic_cast<const Decor*>(object.second.get()) && object.second->state() == state;
        },
        [](const auto& object) { return object.first; });
    return ready.empty() ? "" : fmt::format("{} at {}", ready, TimeManager::instance().gameTime() / 3600);
}

std::string presents() {
    const std::string ready = readyDecor<PresentFactory>(PresentFactory::STATE_REWARD);
    return ready.empty() ? todayIf(LocationBonusManager::instance().isStateCanGiveReward()) : ready;
}

struct {
    std::string_view trigger;
    std::string (*waiting)();
} constexpr occasions[] = {
    {"level_up", newLevel},
    {"daily_deeds", [] { return waitingDeeds(DailyDeedsManager::instance().getActiveDailyDeedsTask()); }},
    {"weekly_deeds", [] { return waitingDeeds(DailyDeedsManager::instance().getActiveWeeklyDeedsTask()); }},
    {"daily_deeds_final",
     [] { return waitingTasks([](const TaskBase& task) { return task.taskData().isFinalDailyDeedsTask; }); }},
    {"weekly_deeds_final",
     [] {
         return waitingTasks([](const TaskBase& task) { return task.taskData().isFinalWeeklyDeedsTask; });
     }},
    {"change_sp_task", changeableSeasonTasks},
    {"additional_quest_reward",
     [] { return waitingTasks([](const TaskBase& task) { return !DailyDeedsManager::isDeedsTask(task); }); }},
    {"daily_gift", [] { return todayIf(EveryDailyGiftManager::instance().canShowIcon()); }},
    {"daily_gift_final", [] { return todayIf(EveryDailyGiftManager::instance().canTakeMainReward()); }},
    {"read_news", unreadNews},
    {"read_news_with_share", unreadNews},
    {"double_checkpoint_reward", closedChests},
    {"doubles_complete_level", wonDoubles},
    {"speedrun_reward", speedrunSteps},
    {"decor_reward", presents},
    {"pick_decor_reward", [] { return readyDecor<PickDecorBase>(PickDecorBase::STATE_WAIT); }},
    {"rv_monetization", [] { return RVMonetizationManager::instance().progress(); }},
};

}  // namespace

std::string keyOfVideoFor(int objectDBID) {
    return fmt::format("object {}", objectDBID);
}

std::optional<VideoOccasion> videoOccasion(std::string_view trigger, int targetObjectDBID) {
    for (const auto& occasion : occasions)
        if (occasion.trigger == trigger) return VideoOccasion{occasion.waiting(), std::string(trigger)};
    const ItemMeta* item = itemNamed(trigger);
    if (!item || item->superClass.empty()) return {};
    const ObjectBase* target = GameContext::world->objects.getById(targetObjectDBID);
    return VideoOccasion{target && &target->meta() == item ? "it stands there" : "",
                         keyOfVideoFor(targetObjectDBID)};
}

}  // namespace wrenholt
