/*
 * Keeps the lists of steps, the player's record of them and the one run that may be going on.
 * loadState() reads the record, resume() looks for a tutorial that is owed, and executeTutor()
 * starts the step after the recorded one. A finished step returns as a command to
 * processCompleteTutorStep(), which checks that it is due and pays for it once.
 * completeTutorStep() then records it and starts the next, or finishTutor() clears the run.
 */
#include "guidance/tutorial/tutor_manager.h"

#include "core/commands/game_action_processor.h"
#include "core/commands/game_actions.h"
#include "core/config/dynamic_config.h"
#include "core/data/log.h"
#include "core/sound/sound_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "economy/rewards/reward_manager.h"
#include "guidance/tutorial/steps/wrenholt_tutor_steps_provider.h"
#include "platform/analytics/analytics.h"
#include "quests/locations/location_manager.h"
#include "quests/tasks/task_base.h"
#include "quests/tasks/task_manager.h"
#include "tessel/base/errors.h"

namespace wrenholt {
namespace {

constexpr const char* offVariable = "WRENHOLT_NO_TUTORIALS";

// The server gives no commands.
bool hasPlayerToLead() {
    return GameActionProcessor::actionsQueue().enable;
}

// A task that starts a tutorial may have been accepted where that can't run, or a moment before the game
// ended.
bool isNamedByActiveTask(std::string_view tutorType) {
    return std::ranges::any_of(TaskManager::instance().allTasks(), [&](const auto& entry) {
        return entry.second->isActiveTask() && entry.second->taskData().startTutorial == tutorType;
    });
}

bool isMapGenerationMode() {
    return GameContext::dynamicConfig && GameContext::dynamicConfig->mapGenerationMode();
}

}  // namespace

// A step that has sent it waits for nothing else, so it must not be dropped.
void addTutorialCommands(GameActions& commands) {
    commands.add(Command::FINISH_TUTOR_STEP, &TutorManager::processCompleteTutorStep,
                 {.takes = {Variable::text("stepID"), Variable::text("tutorType")}, .clearOnStop = false});
}

void TutorManager::switchTutorials(Tutorials tutorials) {
    // Processes started later inherit the variable. The constructor is what reads it, so a manager
    // that already exists keeps its steps.
    tutorials == Tutorials::on ? unsetenv(offVariable) : setenv(offVariable, "1", 1);
}

TutorManager::TutorManager() {
    // Without lists hasSteps() is false, so enabled() is false too, the base tutorial counts as
    // completed and isLoaded() is true from the start.
    if (std::getenv(offVariable)) return;
    addTutor(BASE_TUTOR_TYPE, WrenholtTutorStepsProvider::getBaseTutorSteps());
    addTutor(RELIC_TUTOR_TYPE, WrenholtTutorStepsProvider::getRelicTutorSteps());
    addTutor(ARCHEOLOGY_LOCATION_TUTOR_TYPE, WrenholtTutorStepsProvider::getBeringTutorSteps());
}

void TutorManager::addTutor(std::string_view tutorType, TutorSteps steps) {
    tutorStepsByType_.try_emplace(std::string(tutorType), std::move(steps));
}

// ---- Where the player stands ----

bool TutorManager::hasSteps(std::string_view tutorType) const {
    return stepAfter(tutorType, {}) != nullptr;
}

bool TutorManager::enabled() const {
    return hasSteps(BASE_TUTOR_TYPE) && !isMapGenerationMode() && tutorIsEnabled(BASE_TUTOR_TYPE);
}

bool TutorManager::tutorIsEnabled(std::string_view tutorType) {
    // Without a config nothing is enabled; with one, a tutorial that has no "enabled" entry is.
    return GameContext::dynamicConfig &&
           GameContext::dynamicConfig->tutorsSettings()[tutorType]["enabled"].orElse(true).asBool();
}

bool TutorManager::isTutorForCurrentLocation(std::string_view tutorType) {
    return (tutorType == BASE_TUTOR_TYPE || tutorType == RELIC_TUTOR_TYPE) &&
           LocationManager::instance().inHomeLocation();
}

std::string_view TutorManager::lastStepOf(std::string_view tutorType) const {
    const auto known = tutorInfo_.find(tutorType);
    // The view points into tutorInfo_, so it must not be kept across a change of that entry.
    return known == tutorInfo_.end() ? std::string_view() : known->second;
}

bool TutorManager::isCompleted(std::string_view tutorType) const {
    const std::string_view step = lastStepOf(tutorType);
    return step == BASE_TUTOR_IS_FINISHED_ID || step == RELIC_TUTOR_IS_FINISHED_ID ||
           step == ARCHEOLOGY_TUTOR_IS_FINISHED_ID || isMapGenerationMode();
}

bool TutorManager::isCompletedBaseTutor() const {
    return !enabled() || lastStepOf(BASE_TUTOR_TYPE) == BASE_TUTOR_IS_FINISHED_ID;
}

bool TutorManager::mayRun(std::string_view tutorType) const {
    return enabled() && hasPlayerToLead() && !isInProgress() && !isCompleted(tutorType) &&
           tutorIsEnabled(tutorType);
}

bool TutorManager::canStart(std::string_view tutorType) const {
    return mayRun(tutorType) && isTutorForCurrentLocation(tutorType);
}

// ---- From step to step ----

// After none comes the first. Null after the last one, and after one that isn't there.
ITStep* TutorManager::stepAfter(std::string_view tutorType, std::string_view step) const {
    const auto tutor = tutorStepsByType_.find(tutorType);
    if (tutor == tutorStepsByType_.end()) return nullptr;
    bool isNext = step.empty();
    for (const auto& listed : tutor->second) {
        // With steps a, b, c and b given, a doesn't match, b sets isNext, and c is returned. For c
        // it is set too late, and the loop ends in null.
        if (isNext) return listed.get();
        isNext = listed->id() == step;
    }
    return nullptr;
}

// Counted from 1. 0 for one that isn't there.
int TutorManager::placeOf(std::string_view tutorType, std::string_view step) const {
    const auto tutor = tutorStepsByType_.find(tutorType);
    if (tutor == tutorStepsByType_.end()) return 0;
    const auto listed = std::ranges::find(tutor->second, step, [](const auto& any) { return any->id(); });
    return listed == tutor->second.end() ? 0 : static_cast<int>(listed - tutor->second.begin()) + 1;
}

void TutorManager::executeTutor(std::string_view tutorType) {
    if (isInProgress())
        throw tessel::ApplicationError(
            fmt::format("There is already one tutor in progress ({})", run_->tutorType));
    ITStep* first = enabled() ? stepAfter(tutorType, lastStepOf(tutorType)) : nullptr;
    if (!first)
        return Log::w(
            fmt::format("The tutorial {} has no step after \"{}\"", tutorType, lastStepOf(tutorType)));
    // Set only once there is a step to start, and before it starts, as startStep() writes into
    // run_ and the step may complete at once.
    run_ = {std::string(tutorType), first};
    startStep(*first);
}

// It may be complete when this returns, and the next one be running.
void TutorManager::startStep(ITStep& step) {
    run_->step = &step;
    step.tutorType = run_->tutorType;
    Analytics::trackTutor("start", step.id());
    // This stays last: when it returns, run_ may be empty or hold a later step.
    step.start();
}

void TutorManager::restartTutor(std::string_view tutorType) {
    if (isInProgress() && run_->tutorType != tutorType) return;
    // The argument may be a view into run_ or tutorInfo_, whose strings the next two lines
    // destroy.
    const std::string type(tutorType);
    run_.reset();
    // paidSteps_ is kept, so steps that are done again bring no second reward.
    tutorInfo_.erase(type);
    executeTutor(type);
}

void TutorManager::interrupt() {
    // run_ stays, with a null step: isInProgress() remains true, and isDue() turns down a
    // completion that arrives before loadState() drops the run.
    if (ITStep* step = run_ ? std::exchange(run_->step, nullptr) : nullptr) step->stop();
}

// Where none runs, as on the server, the record decides. It doesn't tell when a tutorial began again from its
// start.
bool TutorManager::isDue(const std::string& tutorType, const std::string& step) const {
    const auto isIt = [&](const ITStep* due) { return due && due->id() == step; };
    if (run_) return isIt(run_->step) && tutorType == run_->tutorType;
    // With steps a, b, c and a recorded, b and a are accepted, but c is not.
    return enabled() && !isCompleted(tutorType) &&
           (isIt(stepAfter(tutorType, lastStepOf(tutorType))) || isIt(stepAfter(tutorType, {})));
}

void TutorManager::processCompleteTutorStep(GameAction& action) {
    const std::string tutorType = action.urlVars["tutorType"], step = action.urlVars["stepID"];
    if (!isDue(tutorType, step)) return action.skip();
    // Counted by place in the list. With 3 paid, repeating the step at place 2 gives nothing,
    // while the one at place 4 pays and raises the count to 4. A type without a count starts at 0.
    if (int& paid = paidSteps_[tutorType]; placeOf(tutorType, step) > paid) {
        paid = placeOf(tutorType, step);
        const tessel::Json rewards = GameContext::dynamicConfig->tutorStepRewards()[step];
        RewardManager::instance().collectAllRequirements(rewards[0]["drop"], "rewards", action);
    }
    completeTutorStep(tutorType, step);
}

void TutorManager::completeTutorStep(const std::string& tutorType, const std::string& step) {
    // Written before isCompleted() is asked below, as that reads it. Without a run, as on the
    // server, nothing more happens.
    tutorInfo_[tutorType] = step;
    if (!run_ || run_->tutorType != tutorType) return;
    Analytics::trackTutor("complete", step);
    ITStep* next = isCompleted(tutorType) ? nullptr : stepAfter(tutorType, step);
    next ? startStep(*next) : finishTutor();
}

// All that the player did in it has waited for this.
void TutorManager::finishTutor() {
    // Asked after any tutorial, so the event comes again when a later one ends. run_ is still set
    // while it is raised.
    if (isCompletedBaseTutor()) GameContext::eventManager->onBaseTutorFinished.raise();
    GameActionProcessor::actionsQueue().enqueueAction(Command::SAVE_GAME);
    // Emptied before onTutorFinished is raised, so its handlers find no tutorial in progress and
    // may start one.
    const std::string tutorType = std::exchange(run_, {})->tutorType;
    GameContext::eventManager->onTutorFinished.raise(tutorType);
    onLoadTutor();
}

// ---- The server's record ----

void TutorManager::loadState(const GameAction& action) {
    const XmlElement data = action.xml.findElement("tutor_data");
    if (!data) return;
    // Only a run that interrupt() left without a step is let go. One that still has its step goes
    // on, and resume() then starts nothing.
    if (run_ && !run_->step) run_.reset();
    // A missing record starts nothing, whereas an empty one lets resume() begin the first
    // tutorial.
    if (!data.hasAttribute("value")) return onLoadTutor();
    tutorInfo_.clear();
    for (const auto& [tutorType, step] : data.get<tessel::Json>("value").members())
        tutorInfo_[tutorType] = step.asText();
    for (const auto& [tutorType, count] : data.get<tessel::Json>("paid_steps").members())
        paidSteps_[tutorType] = count.asInt();
    // The count is at least the place of the recorded step. If the third step is recorded and no
    // count came, it becomes 3; a 5 from before a restart stays 5.
    for (const auto& [tutorType, step] : tutorInfo_)
        paidSteps_[tutorType] = std::max(paidSteps_[tutorType], placeOf(tutorType, step));
    if (!resume()) onLoadTutor();
}

// Whether he is to go through it here, though nothing starts it now.
bool TutorManager::isOwed(std::string_view tutorType) const {
    if (tutorType == BASE_TUTOR_TYPE) return !isCompletedBaseTutor() && canStart(tutorType);
    if (tutorType == RELIC_TUTOR_TYPE)
        return (tutorInfo_.contains(tutorType) || isNamedByActiveTask(tutorType)) && canStart(tutorType);
    // canStart() would refuse this one, as isTutorForCurrentLocation() accepts just the two
    // tutorials of the home location.
    return mayRun(tutorType) && LocationManager::instance().currentLocation().name == "bering_bay";
}

// Whether a tutorial goes on now.
bool TutorManager::resume() {
    if (isCompletedBaseTutor())
        GameContext::eventManager->onBaseTutorFinished.raise();
    else if (!isInProgress() && GameContext::sound)
        GameContext::sound->stopMusic();
    for (const std::string_view tutorType :
         {BASE_TUTOR_TYPE, RELIC_TUTOR_TYPE, ARCHEOLOGY_LOCATION_TUTOR_TYPE}) {
        if (!isOwed(tutorType)) continue;
        executeTutor(tutorType);
        // executeTutor() may find no step to go on with and leave run_ empty; then the next type
        // is tried.
        if (isInProgress()) return true;
    }
    return false;
}

void TutorManager::onLoadTutor() {
    isLoaded_ = true;
    GameContext::eventManager->onTutorLoaded.raise();
}

void TutorManager::saveState(XmlElement& tutorData) const {
    tessel::Json steps = tessel::Json::object();
    for (const auto& [tutorType, step] : tutorInfo_)
        steps.set(tutorType, step);
    tutorData.setAttribute("value", steps.write());
    tessel::Json paid = tessel::Json::object();
    for (const auto& [tutorType, count] : paidSteps_)
        paid.set(tutorType, count);
    tutorData.setAttribute("paid_steps", paid.write());
}

}  // namespace wrenholt
