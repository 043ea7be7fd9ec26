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
#include "tessel/base/errors.h"

namespace wrenholt {
namespace {

constexpr const char* offVariable = "WRENHOLT_NO_TUTORIALS";

// The server, which gives no commands, only keeps the record.
bool runsSteps() {
    return GameActionProcessor::actionsQueue().enable;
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
    tutorials == Tutorials::on ? unsetenv(offVariable) : setenv(offVariable, "1", 1);
}

TutorManager::TutorManager() {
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
    return GameContext::dynamicConfig &&
           GameContext::dynamicConfig->tutorsSettings()[tutorType]["enabled"].orElse(true).asBool();
}

bool TutorManager::isTutorForCurrentLocation(std::string_view tutorType) {
    return (tutorType == BASE_TUTOR_TYPE || tutorType == RELIC_TUTOR_TYPE) &&
           LocationManager::instance().inHomeLocation();
}

std::string_view TutorManager::lastStepOf(std::string_view tutorType) const {
    const auto known = tutorInfo_.find(tutorType);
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

bool TutorManager::canStart(std::string_view tutorType) const {
    return enabled() && runsSteps() && !isInProgress() && !isCompleted(tutorType) &&
           isTutorForCurrentLocation(tutorType) && tutorIsEnabled(tutorType);
}

// ---- From step to step ----

// After none comes the first. Null after the last one, and after one that isn't there.
ITStep* TutorManager::stepAfter(std::string_view tutorType, std::string_view step) const {
    const auto tutor = tutorStepsByType_.find(tutorType);
    if (tutor == tutorStepsByType_.end()) return nullptr;
    bool isNext = step.empty();
    for (const auto& listed : tutor->second) {
        if (isNext) return listed.get();
        isNext = listed->id() == step;
    }
    return nullptr;
}

void TutorManager::executeTutor(std::string_view tutorType) {
    if (isInProgress())
        throw tessel::ApplicationError(
            fmt::format("There is already one tutor in progress ({})", tutorInProgress_));
    tutorInProgress_ = tutorType;
    executeNewTutorStep();
}

void TutorManager::executeNewTutorStep() {
    activeStep_ = enabled() ? stepAfter(tutorInProgress_, lastStepOf(tutorInProgress_)) : nullptr;
    if (!activeStep_) {
        Log::w(fmt::format("The tutorial {} has no step after \"{}\"", tutorInProgress_,
                           lastStepOf(tutorInProgress_)));
        return tutorInProgress_.clear();
    }
    activeStep_->tutorType = tutorInProgress_;
    Analytics::trackTutor("start", activeStep_->id());
    activeStep_->start();
}

void TutorManager::restartTutor(std::string_view tutorType) {
    if (isInProgress() && tutorInProgress_ != tutorType) return;
    const std::string type(tutorType);
    tutorInProgress_.clear();
    tutorInfo_.erase(type);
    executeTutor(type);
}

// It stays in progress until the answer is there, so that the commands of half a tutorial are forgotten.
void TutorManager::interrupt() {
    isInterrupted_ = true;
    if (ITStep* step = std::exchange(activeStep_, nullptr)) step->stop();
}

// The server isn't told when a tutorial begins again from its start.
bool TutorManager::isDue(const std::string& tutorType, const std::string& step) const {
    const auto isIt = [&](const ITStep* due) { return due && due->id() == step; };
    if (runsSteps()) return isIt(activeStep_) && tutorType == tutorInProgress_;
    return enabled() && !isCompleted(tutorType) &&
           (isIt(stepAfter(tutorType, lastStepOf(tutorType))) || isIt(stepAfter(tutorType, {})));
}

void TutorManager::processCompleteTutorStep(GameAction& action) {
    const std::string tutorType = action.urlVars["tutorType"], step = action.urlVars["stepID"];
    if (!isDue(tutorType, step)) return action.skip();
    if (const tessel::Json rewards = GameContext::dynamicConfig->tutorStepRewards()[step]; rewards.exists())
        RewardManager::instance().collectAllRequirements(rewards[0]["drop"], "rewards", action);
    completeTutorStep(tutorType, step);
}

void TutorManager::completeTutorStep(const std::string& tutorType, const std::string& step) {
    tutorInfo_[tutorType] = step;
    if (tutorType != tutorInProgress_) return;
    Analytics::trackTutor("complete", step);
    activeStep_ = nullptr;
    if (!isCompleted(tutorType)) executeNewTutorStep();
    if (!activeStep_) finishTutor(tutorType);
}

// All that the player did in it has waited for this.
void TutorManager::finishTutor(const std::string& tutorType) {
    if (isCompletedBaseTutor()) GameContext::eventManager->onBaseTutorFinished.raise();
    GameActionProcessor::actionsQueue().enqueueAction(Command::SAVE_GAME);
    tutorInProgress_.clear();
    GameContext::eventManager->onTutorFinished.raise(tutorType);
    onLoadTutor();
}

// ---- The server's record ----

void TutorManager::loadState(const GameAction& action) {
    const XmlElement data = action.xml.findElement("tutor_data");
    if (!data) return;
    if (std::exchange(isInterrupted_, false) || !runsSteps()) {
        tutorInProgress_.clear();
        tutorInfo_.clear();
    }
    for (const auto& [tutorType, step] : data.get<tessel::Json>("value").members())
        tutorInfo_[tutorType] = step.asText();
    if (!data.hasAttribute("value") || !resume()) onLoadTutor();
}

// Whether a tutorial goes on now.
bool TutorManager::resume() {
    const auto starts = [this](std::string_view tutorType) {
        if (!canStart(tutorType)) return false;
        executeTutor(tutorType);
        return isInProgress();
    };
    if (isCompletedBaseTutor()) {
        GameContext::eventManager->onBaseTutorFinished.raise();
    } else if (!isInProgress()) {
        if (GameContext::sound) GameContext::sound->stopMusic();
        if (starts(BASE_TUTOR_TYPE)) return true;
    }
    return (tutorInfo_.contains(RELIC_TUTOR_TYPE) && starts(RELIC_TUTOR_TYPE)) || startAtTheBay();
}

// No task starts this one: it is due whenever he is there.
bool TutorManager::startAtTheBay() {
    constexpr std::string_view type = ARCHEOLOGY_LOCATION_TUTOR_TYPE;
    if (!enabled() || !runsSteps() || isInProgress() || isCompleted(type) || !tutorIsEnabled(type) ||
        LocationManager::instance().currentLocation().name != "bering_bay")
        return false;
    executeTutor(type);
    return isInProgress();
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
}

}  // namespace wrenholt
