// The first tutorial mends the farmhouse: the player sees what it lacks, fells a tree for it, and builds.
#include "core/commands/game_action_processor.h"
#include "guidance/tutorial/steps/estate_step.h"
#include "guidance/tutorial/steps/tutorial_dialog_step_base.h"
#include "guidance/tutorial/steps/wrenholt_tutor_steps_provider.h"
#include "objects/buildings/building_base.h"
#include "objects/buildings/windows/building_window.h"
#include "objects/characters/game_avatar_base.h"
#include "objects/farm/wild_object_base.h"
#include "quests/locations/location_manager.h"

namespace wrenholt {
namespace {

// Takes the player through mending the farmhouse: open its window to see what it lacks, fell the
// linden for wood, go back to the window to build, and end with a dialog. The steps keep no state
// of their own. They look up the house and the tree again in later callbacks, since either may
// have changed while the player or an avatar was busy. A step that finds its object missing or
// unfit at the start ends through completeWithout instead of waiting for it.
constexpr Point FARMER_AT_THE_HOUSE{329, 304}, SUPPLIER_AT_THE_HOUSE{325, 307};

class FarmhouseStep : public EstateStep {
public:
    using EstateStep::EstateStep;

protected:
    // Searches anew at each call, so a result tested before a walk says nothing about the house
    // after it.
    static BuildingBase* farmhouse() { return objectNamed<BuildingBase>("farmhouse_building1"); }

    // Leads to its window, and there to the button that builds.
    void leadToFarmhouse(std::string_view textKey, Action onWindowOpened, Action onWindowClosed) {
        // The caller must have found the farmhouse already, for it is dereferenced here untested.
        // After the walk it is looked up and tested again.
        lookAt(*farmhouse());
        walk(FARMER_AT_THE_HOUSE, SUPPLIER_AT_THE_HOUSE, [=, this] {
            if (!farmhouse()) return completeWithout("farmhouse");
            highlight(*farmhouse());
            showTutorialWindow(textKey);
            whenOpened<BuildingWindow>(Windows::BuildingWindow, [=, this](BuildingWindow& window) {
                unhighlight();
                // Runs before the arrow is set, so the caller can change or close the message
                // first.
                onWindowOpened();
                pointAndLock(window.windowRoot(), window.ButtonComplete(), AlignPointArrow::Right);
                // Closing the window counts whether or not the button was pressed. A caller that
                // cares must find out for itself, as watchTheWork() does.
                whenClosed(Windows::BuildingWindow, onWindowClosed);
            });
        });
    }
};

class TutorStartStep4Farmhouse final : public FarmhouseStep {
public:
    TutorStartStep4Farmhouse() : FarmhouseStep("tutor_step4_farmhouse") {}

private:
    void onExecute() override {
        LocationManager::instance().removeTruck();
        setScene({.experience = true}, [this] {
            if (!farmhouse()) return completeWithout("farmhouse");
            leadToFarmhouse(
                "TutorFarmhouseRepairStep1",
                [this] {
                    // What the house needs stays in sight below.
                    showTutorialWindow("TutorFarmhouseRepairStep2", Align::MiddleCenter, {0, 285});
                },
                [this] { complete(); });
        });
    }
};

class TutorStartStep5Linden final : public FarmhouseStep {
public:
    TutorStartStep5Linden() : FarmhouseStep("tutor_step5_linden") {}

private:
    static constexpr Point LINDEN_POS{324, 305};

    static WildObjectBase* linden() { return objectAt<WildObjectBase>(LINDEN_POS); }
    // A missing farmhouse counts as needing nothing, so its loss ends the chopping just as enough
    // wood does.
    static bool needsWood() { return farmhouse() && !farmhouse()->isReadyToBuild(); }

    void onExecute() override {
        TutorCast::fetchTaskSupplier(SUPPLIER_AT_THE_HOUSE);
        setScene({}, [this] {
            if (!linden() || !needsWood()) return completeWithout("tree to fell");
            lookAt(*linden());
            TutorCast::send(TutorCast::farmer(), FARMER_AT_THE_HOUSE);
            showTutorialWindow("TutorFarmhouseRepairStep3");
            askToWorkOn(linden(), 3, {0, -100});
            // The same test that let the step begin, now awaited: it ends when the tree is gone or
            // the house has enough, whichever comes first.
            when([] { return !linden() || !needsWood(); }, [this] { stopChopping(); });
        });
    }

    void stopChopping() {
        // The house may have enough while the tree still stands. Then the commands still queued
        // for the tree are removed, or the felling would go on into the next step.
        if (linden())
            GameActionProcessor::actionsQueue().removeCommandsForObject(linden(),
                                                                        ActionsQueue::StopAnimation::yes);
        complete();
    }
};

class TutorStartStep6Farmhouse final : public FarmhouseStep {
public:
    TutorStartStep6Farmhouse() : FarmhouseStep("tutor_step6_farmhouse") {}

private:
    void onExecute() override {
        setScene({}, [this] {
            if (!farmhouse() || !farmhouse()->isReadyToBuild()) return completeWithout("farmhouse to mend");
            leadToFarmhouse(
                "TutorFarmhouseRepairStep4", [this] { closeTutorWindow(); }, [this] { watchTheWork(); });
        });
    }

    // The camera has a moment before the command is given.
    void watchTheWork() {
        unlock();
        after(1, [this] {
            // Success is read from the object vanishing under its old name. If the window was
            // closed without building, nobody works on the house after the second's delay and it
            // is still there, so the step restarts.
            when([] { return !farmhouse() || !isWorkedOn(*farmhouse()); },
                 [this] { farmhouse() ? restart() : complete(); });
        });
    }
};

class TutorStartStep7Dialog final : public TutorialDialogStepBase {
public:
    TutorStartStep7Dialog() : TutorialDialogStepBase("tutor_step7_dialog", 230001) {}

private:
    void onExecute() override {
        TutorCast::fetchTaskSupplier(SUPPLIER_AT_THE_HOUSE);
        setScene({}, [this] { after(1.5f, [this] { startDialog(); }); });
    }
};

}  // namespace

TutorSteps farmhouseSteps() {
    return makeSteps<TutorStartStep4Farmhouse, TutorStartStep5Linden, TutorStartStep6Farmhouse,
                     TutorStartStep7Dialog>();
}

}  // namespace wrenholt
