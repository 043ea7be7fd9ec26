/*
 * Holds a season: its fixed part from the settings and its state from the server. The settings
 * give the texts, the illustration and the steps of the reward track; the server's state gives the
 * groups of tasks and the moments when the owner has to be told. Two ticks call the same onTick,
 * one for the start or end of the season and one for the next daily tasks. Setters that are given
 * something other than an object leave the old values alone.
 */
#include "economy/season_pass/season_model.h"

#include "core/resources/resource_paths.h"
#include "core/startup/shortcuts.h"
#include "economy/rewards/reward_manager.h"
#include "guidance/dialogs/characters_helper.h"
#include "quests/tasks/task_manager.h"
#include "tessel/data/numbers.h"

namespace wrenholt {

using tessel::Json;

namespace {

// Only the first reward of a track is kept. A step with none has no value, which isn't an error.
std::optional<RewardItem> firstRewardOf(const Json& record, std::string_view track) {
    const auto rewards = RewardManager::instance().getDropsBonusesRewards(record, track);
    return rewards.empty() ? std::nullopt : std::optional(rewards.front());
}

// A little late, so that the time has come for the server too.
void awaitServerTime(EntityTick& deadline, const Json& seconds) {
    deadline.createTickFromServerTime(seconds.asLong(), 1500);
}

}  // namespace

// Null for an empty slot, so callers have to check.
TaskBase* SeasonTaskModel::task() const {
    return isEmpty() ? nullptr : TaskManager::instance().getTaskById(taskID);
}

SeasonTaskGroupModel::SeasonTaskGroupModel(State state, const Json& slots) : currentState(state) {
    // The keys are the slot numbers; a key that isn't a number is passed over.
    for (const auto& [key, slot] : slots.members())
        if (const auto number = tessel::readNumber<int>(key))
            tasks.push_back({*number, slot["task_id"].asInt(), isDaily()});
    // The tasks of a coming week aren't known yet, so it gets a fixed number of slots with a
    // number and no task. For the other states the condition fails at once.
    for (int number = 0; isWeeklyFuture() && number < COUNT_WEEKLY_FUTURE_TASKS; number++)
        tasks.push_back({number});
}

SeasonModel::SeasonModel(const std::function<void()>& onTick)
    : tickEntity(onTick, "SeasonPassManager->SeasonModel-Manager"),
      tickDailyTaskEntity(onTick, "SeasonPassManager->DailyTasksTick") {}

// ---- From the settings ----

void SeasonModel::loadConfigDataFromHash(const Json& season) {
    if (!season.isObject()) return;
    version = season["version"].asInt();
    level = season["level"].asInt();
    name = season["name"].asText();
    setTexts(season);
    setIllustration(season);

    const Json records = season["rewards"];
    const auto pointsAt = [&](size_t step) { return records[step]["points_count"].asInt(); };
    // Loading again replaces the steps instead of adding to them.
    rewardsData.clear();
    for (size_t step = 0; step < records.size(); step++) {
        // A step's range runs from halfway after the step before to halfway before the next, in
        // whole numbers. With 100, 200 and 400 points the ranges are 0 to 150, 150 to 300 and 300
        // to 500. The last has no next step and extends by half of its own distance: 400 + (400 -
        // 200) / 2. The first starts at 0.
        const int points = pointsAt(step), before = step > 0 ? pointsAt(step - 1) : 0;
        const bool isLast = step + 1 == records.size();
        rewardsData.push_back({points, step > 0 ? (before + points) / 2 : 0,
                               isLast ? points + (points - before) / 2 : (points + pointsAt(step + 1)) / 2,
                               firstRewardOf(records[step], SeasonPassKeys::GOLDEN_REWARD),
                               firstRewardOf(records[step], SeasonPassKeys::REWARD)});
    }
}

void SeasonModel::setTexts(const Json& season) {
    // The whole record is kept, and textOf() looks up and localizes a key when it is asked for.
    if (season.isObject()) textKeys_ = season;
}

void SeasonModel::setIllustration(const Json& season) {
    if (!season.isObject()) return;
    illustrationPath_ = season["illustration_path"].asText();
    character = season["character"].asText();
}

// A key that the season lacks gives an empty text.
std::string SeasonModel::textOf(std::string_view key) const {
    return textKeys_.has(key) ? localized(textKeys_[key].asText()) : "";
}

std::string SeasonModel::IllustrationPath() const {
    return ResourcePaths::getItemUrl("events/" + illustrationPath_, "IllustrationPath");
}

const ItemMeta* SeasonModel::characterMeta() const {
    // A name of nothing but blanks counts as no character and isn't looked up.
    if (character.find_first_not_of(" \t\r\n") == character.npos) return nullptr;
    return CharactersHelper::instance().getCharacterByName(character);
}

// The season's character comes first, then the usual supplier of tasks; without either the path is
// empty.
std::string SeasonModel::taskDescriptionCharacterIcon() const {
    const CharactersHelper& characters = CharactersHelper::instance();
    const ItemMeta* host = characterMeta() ? characterMeta() : characters.taskSupplier();
    return host ? characters.getCharacterIconURL(*host, IconType::Full) : "";
}

// ---- From the server ----

void SeasonModel::setDataState(const Json& state) {
    using Keys = SeasonPassKeys;
    // Stored first, as the questions about the state that follow depend on it.
    currentState = state[Keys::INFO_CURRENT_STATE_ATTR].asInt();
    tickEntity.reset();
    if (hasOpenTrack()) {
        tickDailyTaskEntity.reset();
        loadTaskModelData(state);
    }
    // The one tick serves both waiting and running: it waits for the start in the first case and
    // for the end in the second. In other states it stays reset.
    if (isSeasonWait()) awaitServerTime(tickEntity, state[Keys::INFO_TIME_START_ATTR]);
    if (!isSeasonActive()) return;
    awaitServerTime(tickEntity, state[Keys::INFO_TIME_END_ATTR]);
    awaitServerTime(tickDailyTaskEntity, state[Keys::INFO_TIME_NEXT_DAILY_TASKS_ATTR]);
}

void SeasonModel::loadTaskModelData(const Json& state) {
    using Group = SeasonTaskGroupModel;
    // Assigning a new list drops the groups of the previous state. The order is daily, then the
    // weeks, then one group for the week to come.
    groups_ = {{Group::STATE_DAILY, state[SeasonPassKeys::INFO_DAILY_TASKS_IDS_ATTR]}};
    const Json periods = state[SeasonPassKeys::INFO_PERIOD_TASKS_IDS_ATTR]["periods"];
    // Counting starts at 1, so the entry at 0 makes no group: three periods give two weekly
    // groups. With one period or none there are none.
    for (size_t week = 1; week < periods.size(); week++)
        groups_.emplace_back(Group::STATE_WEEKLY, periods[week]);
    groups_.emplace_back(Group::STATE_WEEKLY_FUTURE, Json());
}

// Forgets what came from the server and stops both ticks. What came from the settings stays, such
// as the texts and the reward steps.
void SeasonModel::setUndefinedState() {
    currentState = STATE_UNDEFINED;
    tickEntity.reset();
    tickDailyTaskEntity.reset();
    groups_.clear();
}

}  // namespace wrenholt
