/*
 * Works out which rewards the player could take right now for an advert trigger, and under which
 * key their video is kept. videoOccasion looks the trigger up in a table of functions, which ask
 * the managers and return a set of names; a trigger outside the table is taken as the name of an
 * item whose object stands in the world. A name serves to tell one reward from another, so a day,
 * hour, level or progress is worked into it to mark a new one. Nothing is stored here: each call
 * reads the state afresh.
 */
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

// ---- The rewards that wait ----

using Waiting = std::set<std::string>;

Waiting onlyIf(bool waits, std::string name) {
    return waits ? Waiting{std::move(name)} : Waiting();
}

std::string today() {
    // Whole division makes the name change once in 86400: a gameTime of 172799 is still day 1, and
    // 172800 is day 2.
    return fmt::format("day {}", TimeManager::instance().gameTime() / 86400);
}

// Both functions go through std::invoke, so a lambda serves as well as a pointer to a member such
// as &NewsBaseItem::isNew. The day in front makes a thing that still waits tomorrow a new reward:
// "day 3: x" becomes "day 4: x".
template <class Things, class Waits, class Id>
Waiting waitingAmong(const Things& things, Waits waits, Id id) {
    Waiting names;
    for (const auto& thing : things)
        if (std::invoke(waits, thing)) names.insert(fmt::format("{}: {}", today(), std::invoke(id, thing)));
    return names;
}

// isOfKind is a plain function pointer, so the lambdas passed to it can't capture anything. It is
// asked first, and a task of another kind isn't asked whether it can be completed.
Waiting waitingTasks(bool (*isOfKind)(const TaskBase&)) {
    return waitingAmong(
        TaskManager::instance().allTasks(),
        [&](const auto& task) { return isOfKind(*task.second) && task.second->canCompleteTask(); },
        [](const auto& task) { return task.first; });
}

Waiting waitingDeeds(const std::optional<DailyDeedsTask>& deal) {
    if (!deal) return {};
    const Waiting deeds = waitingAmong(
        deal->getDeedsData(), [](const auto& deed) { return deed.deedTask->canCompleteTask(); },
        [](const auto& deed) { return deed.deedTask->taskId(); });
    // The deal as a whole counts only when no single deed waits. Two finished deeds give two
    // names; once neither waits and the deal can be completed, the day alone is the name.
    return deeds.empty() ? onlyIf(deal->canComplete(), today()) : deeds;
}

// For whoever can't pay for another task of the season.
Waiting changeableSeasonTasks() {
    const SeasonModel& season = *SeasonPassManager::instance().seasonCurrentModel();
    if (!season.isSeasonActive() || SeasonPassManager::enoughChangeTaskItemsToChangeTask()) return {};
    std::vector<const TaskBase*> tasks;
    for (const SeasonTaskGroupModel& group : season.listSeasonsTaskModel())
        for (const SeasonTaskModel& slot : group.tasks)
            if (slot.isDaily && slot.task()) tasks.push_back(slot.task());
    // Empty slots were left out above, because waitingAmong calls both members through these
    // pointers. The tasks needn't be finished, only active, as the reward is a change of task.
    return waitingAmong(tasks, &TaskBase::isActiveTask, &TaskBase::taskId);
}

Waiting newLevel() {
    const bool isReached = player().exp() >= LevelUpManager::instance().experienceToNextLevel();
    // The name holds the level and not the day, so level 12 stays one reward however long it
    // waits.
    return onlyIf(isReached, fmt::format("level {}", player().level));
}

Waiting unreadNews() {
    return waitingAmong(NewsManager::instance().newsItems, &NewsBaseItem::isNew, &NewsBaseItem::id);
}

Waiting closedChests() {
    const TimeRewardManager& chests = TimeRewardManager::instance();
    // Once the advert has been watched no chest is offered, whatever else still waits.
    if (TimeRewardManager::isWatchedAd()) return {};
    return waitingAmong(
        chests.checkpoints(), [&](const auto& chest) { return chests.isWaiting(chest.first); },
        [](const auto& chest) { return chest.first; });
}

Waiting wonDoubles() {
    const DoublesGameManager& doubles = DoublesGameManager::instance();
    // With both in the name, a second level won on the same day is another reward, and so is the
    // same level on another day.
    return onlyIf(doubles.isWaitTakeRewards(), fmt::format("{} level {}", today(), doubles.level()));
}

Waiting speedrunSteps() {
    Waiting steps;
    // Steps of two speedruns can share a percentage, so the run's name goes into the id, as in
    // "day 3: run 50". Without it the set would keep only one of them.
    for (const auto& [name, speedrun] : SpeedrunManager::instance().speedruns())
        steps.merge(waitingAmong(
            speedrun->steps(), [](const auto& step) { return step->canReceiveReward(); },
            [&](const auto& step) { return fmt::format("{} {}", name, step->percent()); }));
    return steps;
}

// They are ready again after some hours.
template <class Decor>
Waiting readyDecor(int state) {
    return waitingAmong(
        GameContext::world->objects.objects,
        [&](const auto& object) {
            // The cast also accepts classes derived from Decor. An object that is being removed
            // can still be in the right state, so that is checked separately.
            return dynamic_cast<const Decor*>(object.second.get()) && object.second->state() == state &&
                   !object.second->inProcessRemoving;
        },
        [](const auto& object) {
            // 7199 / 3600 gives 1 and 7200 gives 2, so a decor that is ready again in a later hour
            // is a new reward, even on the same day.
            return fmt::format("{} at {}", object.first, TimeManager::instance().gameTime() / 3600);
        });
}

Waiting presents() {
    const Waiting ready = readyDecor<PresentFactory>(PresentFactory::STATE_REWARD);
    // The location bonus is asked only when no factory is ready, and it has one name a day.
    return ready.empty() ? onlyIf(LocationBonusManager::instance().isStateCanGiveReward(), today()) : ready;
}

// Pairs each trigger with the function that names its rewards. Two triggers can share a function,
// as the news do, and still have separate keys, since videoOccasion uses the trigger as the key.
// "rv_monetization" has exactly one name at any time, the progress text, so it is never without an
// occasion.
struct {
    std::string_view trigger;
    Waiting (*waiting)();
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
    {"daily_gift", [] { return onlyIf(EveryDailyGiftManager::instance().canShowIcon(), today()); }},
    {"daily_gift_final",
     [] { return onlyIf(EveryDailyGiftManager::instance().canTakeMainReward(), today()); }},
    {"read_news", unreadNews},
    {"read_news_with_share", unreadNews},
    {"double_checkpoint_reward", closedChests},
    {"doubles_complete_level", wonDoubles},
    {"speedrun_reward", speedrunSteps},
    {"decor_reward", presents},
    {"pick_decor_reward", [] { return readyDecor<PickDecorBase>(PickDecorBase::STATE_WAIT); }},
    {"rv_monetization", [] { return Waiting{RVMonetizationManager::instance().progress()}; }},
};

}  // namespace

std::string keyOfVideoFor(int objectDBID) {
    return fmt::format("object {}", objectDBID);
}

std::optional<VideoOccasion> videoOccasion(std::string_view trigger, int targetObjectDBID) {
    // The table comes first, so a listed trigger is never looked up as an item.
    for (const auto& occasion : occasions)
        if (occasion.trigger == trigger) return VideoOccasion{occasion.waiting(), std::string(trigger)};
    const ItemMeta* item = itemNamed(trigger);
    // The empty optional means that the trigger is bound to no reward. An occasion with an empty
    // set is different: the trigger is bound, but nothing waits now.
    if (!item || item->superClass.empty()) return {};
    const ObjectBase* target = GameContext::world->objects.getById(targetObjectDBID);
    // The id must still belong to an object of this very item; a missing one, another item or one
    // being removed gives no reward. The words are the same for all objects, and the key tells
    // them apart, as "object 42" and "object 43".
    return VideoOccasion{
        onlyIf(target && &target->meta() == item && !target->inProcessRemoving, "it stands there"),
        keyOfVideoFor(targetObjectDBID)};
}

}  // namespace wrenholt
