// The lesson at the bay: the archaeologist welcomes the player, and shows him how to strike five times at
// once.
#include "core/startup/game_context.h"
#include "guidance/dialogs/characters_helper.h"
#include "guidance/tutorial/steps/estate_step.h"
#include "guidance/tutorial/steps/tutorial_dialog_step_base.h"
#include "guidance/tutorial/steps/wrenholt_tutor_steps_provider.h"
#include "guidance/tutorial/tutor_manager.h"
#include "objects/characters/avatar_manager.h"
#include "platform/analytics/analytics.h"
#include "quests/locations/location_manager.h"
#include "ui/panels/hud_panel.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {
namespace {

// Three tiles from the grass along one axis and one along the other. Two steps place the farmer
// here, so the grass step doesn't depend on the one before it having run in this session.
constexpr Point START_FARMER_POS{184, 141};
constexpr Point DEFAULT_GRASS_COORDS{181, 142};

// The speaker passed to the tutorial windows of the last two steps.
ItemMeta* archaeologist() {
    return CharactersHelper::instance().getCharacterByName("archeologist_character");
}

class BeringBayTutorStep1 final : public TutorialDialogStepBase {
public:
    BeringBayTutorStep1() : TutorialDialogStepBase("tutor_arch_step0_welcome", 230008) {}

private:
    // Behind the trip's loader the bay may not be there yet.
    void onExecute() override {
        whenClosed(Windows::FarmFriendLoaderWindow, [this] {
            setScene({}, [this] {
                // Whatever is open is closed before the dialog starts, so that the dialog is not
                // among it.
                WindowsManager::instance().closeAll();
                startDialog();
            });
        });
    }
};

class BeringBayTutorStep2 final : public TutorialDialogStepBase {
public:
    BeringBayTutorStep2() : TutorialDialogStepBase("tutor_arch_step1_introduction", 230010) {}

private:
    void onExecute() override {
        setScene({}, [this] { startDialog(); });
    }
};

// The step watches the chosen combo and not the click. If "5" is already chosen, the condition
// holds from the start.
class BeringBayTutorStep3 final : public TutorialStepBase {
public:
    BeringBayTutorStep3() : TutorialStepBase("tutor_arch_step2_choose_combo") {}

private:
    void onExecute() override {
        setScene({.bottom = true}, [this] { askForCombo(); });
    }

    void askForCombo() {
        HUDPanel& panel = *UIContext::instance().currentBottomHUD;
        // Without the button there is nothing to point at, and the player could not fulfil the
        // step; so it is ended before anything is locked.
        if (!panel.comboButtonx5View()) return completeWithout("combo button");
        pointAndLock(panel.view(), panel.comboButtonx5View(), AlignPointArrow::Top);
        TutorCast::place(TutorCast::farmer(), START_FARMER_POS);
        showTutorialWindow("TutorStep2ChooseCombo", Align::MiddleCenter, Vec2(0), archaeologist());
        when([] { return LocationManager::instance().currentCombo() == "5"; }, [this] { complete(); });
    }
};

// The last step carries the id that TutorManager uses for the finished lesson, so it has to stay
// at the end of the list.
class BeringBayTutorStep4 final : public EstateStep {
public:
    BeringBayTutorStep4() : EstateStep(TutorManager::ARCHEOLOGY_TUTOR_IS_FINISHED_ID) {}

private:
    void onExecute() override {
        setScene({.bottom = true}, [this] { askForGrass(); });
    }

    // The panel is only seen: by its buttons he could leave in the middle of the lesson.
    void askForGrass() {
        // Held by a handle, while the end of the work is judged by the tile itself: the step
        // completes once no object is found at 181, 142.
        const tessel::Handle<ObjectBase> grass = objectAt<ObjectBase>(DEFAULT_GRASS_COORDS);
        if (!grass) return completeWithout("grass");
        // Comes after the check for the grass, so the panel is not switched off for a lesson that
        // can't take place.
        UIContext::instance().currentBottomHUD->view()->setEnable(false);
        TutorCast::place(TutorCast::farmer(), START_FARMER_POS);
        lookAt(*grass);
        askToWorkOn(grass.get(), 3);
        showTutorialWindow("TutorStep3RemoveGrass", Align::LowerCenter, Vec2(0), archaeologist());
        when([] { return !objectAt<ObjectBase>(DEFAULT_GRASS_COORDS); }, [this] { complete(); });
    }

    // The panel is given back here and not in complete, so that a run which ends in another way
    // does not leave it disabled. Enabling it when it was never disabled changes nothing.
    void onRunEnded() override {
        EstateStep::onRunEnded();
        UIContext::instance().currentBottomHUD->view()->setEnable(true);
        TutorScene::release();
    }

    // The progress event goes out before the base class completes the step and the run ends.
    void complete() override {
        Analytics::sendEventProgress(ProgressKey::secondLocationTutorial);
        EstateStep::complete();
    }
};

}  // namespace

// Welcome and introduction come first, then the combo is chosen, and the grass is struck with it.
TutorSteps WrenholtTutorStepsProvider::getBeringTutorSteps() {
    return makeSteps<BeringBayTutorStep1, BeringBayTutorStep2, BeringBayTutorStep3, BeringBayTutorStep4>();
}

}  // namespace wrenholt
