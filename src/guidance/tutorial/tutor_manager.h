// Leads the player through tutorials: lists of steps, of which one runs at a time. Each step that he
// completes is a command, so he goes on after the last one that the server knows of. Others mostly ask:
//
//     if (TutorManager::instance().tutorIsActive()) return;          // nothing pops up meanwhile
//     if (TutorManager::instance().isCompletedBaseTutor()) ...       // he knows how to play
//
// The switch of the first tutorial in "tutors_settings" is that of all. Whatever is recorded of the player,
// he is never left in a tutorial without a step.
//
// The server has the same record and lists of steps, but no player to lead: there nothing ever runs.
#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "core/startup/singleton.h"
#include "guidance/tutorial/tutor_step.h"

namespace wrenholt {

class GameAction;
class XmlElement;

class TutorManager : public Singleton<TutorManager> {
public:
    static constexpr std::string_view BASE_TUTOR_TYPE = "btf";
    static constexpr std::string_view RELIC_TUTOR_TYPE = "rtt";
    static constexpr std::string_view ARCHEOLOGY_LOCATION_TUTOR_TYPE = "altt";
    // The last step of each
    static constexpr std::string_view BASE_TUTOR_IS_FINISHED_ID = "tutor_step18_final_message";
    static constexpr std::string_view RELIC_TUTOR_IS_FINISHED_ID = "tutor_relic_step4_window";
    static constexpr std::string_view ARCHEOLOGY_TUTOR_IS_FINISHED_ID = "tutor_arch_step3_remove_grass";

    // For tests, plays and benchmarks: the games that start from now on, here and on the servers that this
    // program starts, have no steps at all.
    enum class Tutorials { off, on };
    static void switchTutorials(Tutorials tutorials);

    TutorManager();
    void addTutor(std::string_view tutorType, TutorSteps steps);

    bool enabled() const;
    // One runs, or the player has yet to begin his first.
    bool tutorIsActive() const { return enabled() && (isInProgress() || tutorInfo_.empty()); }
    bool isInProgress() const { return run_.has_value(); }
    // It is known that no tutorial comes with the start of the game, or that one is over.
    bool isLoaded() const { return isLoaded_ || !hasSteps(BASE_TUTOR_TYPE); }
    bool isCompleted(std::string_view tutorType) const;
    bool isCompletedBaseTutor() const;
    static bool tutorIsEnabled(std::string_view tutorType);
    static bool isTutorForCurrentLocation(std::string_view tutorType);

    bool canStart(std::string_view tutorType) const;
    // After the last step that he has completed. Throws while one runs.
    void executeTutor(std::string_view tutorType);
    // From its first step, unless another one runs.
    void restartTutor(std::string_view tutorType);
    // The game is loaded anew. The step ends, and the server's record says where it goes on. Until it has
    // come, the player counts as being in the tutorial.
    void interrupt();

    void processCompleteTutorStep(GameAction& action);
    void completeTutorStep(const std::string& tutorType, const std::string& step);
    void loadState(const GameAction& action);
    void saveState(XmlElement& tutorData) const;

private:
    struct Run {
        std::string tutorType;
        ITStep* step;  // null once it is interrupted
    };

    bool hasSteps(std::string_view tutorType) const;
    std::string_view lastStepOf(std::string_view tutorType) const;
    ITStep* stepAfter(std::string_view tutorType, std::string_view step) const;
    int placeOf(std::string_view tutorType, std::string_view step) const;
    bool isDue(const std::string& tutorType, const std::string& step) const;
    bool mayRun(std::string_view tutorType) const;
    bool isOwed(std::string_view tutorType) const;
    bool resume();
    void startStep(ITStep& step);
    void finishTutor();
    void onLoadTutor();

    std::map<std::string, TutorSteps, std::less<>> tutorStepsByType_;
    std::map<std::string, std::string, std::less<>> tutorInfo_;  // the last completed step of each
    std::map<std::string, int, std::less<>> paidSteps_;          // how many, however often it begins anew
    std::optional<Run> run_;
    bool isLoaded_ = false;
};

}  // namespace wrenholt
