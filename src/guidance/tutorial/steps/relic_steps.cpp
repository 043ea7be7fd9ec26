// The relics' tutorial, which a task starts: their button, their window, and where one of them is restored.
#include "core/commands/game_action_processor.h"
#include "economy/relics/windows/relics_common_window.h"
#include "economy/relics/windows/relics_craft_window.h"
#include "economy/rewards/level_up_manager.h"
#include "economy/vip/vip_manager.h"
#include "guidance/dialogs/dialog_manager.h"
#include "guidance/tutorial/steps/tutorial_dialog_step_base.h"
#include "guidance/tutorial/steps/wrenholt_tutor_steps_provider.h"
#include "platform/analytics/analytics.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {
namespace {

// Leads the player to the relics' window and on to the one where a relic is restored, and ends
// with a dialog. The first step waits for a quiet moment, then closes the windows and stops the
// game's actions. The later ones follow what is open: the third completes when the common window
// opens, the fourth shows that window if it isn't there and completes when the craft window opens,
// and the last can run only while the craft window is open.
class RelicsTutorStep1 final : public TutorialStepBase {
public:
    RelicsTutorStep1() : TutorialStepBase("relic_tutor_step1_welcome") {}

private:
    // What the player did a moment ago may still bring him a level.
    void onExecute() override {
        const auto isQuiet = [] {
            return !LevelUpManager::instance().isInProcess() && !VipManager::instance().isInProcess() &&
                   !DialogManager::instance().currentDialogInProgress();
        };
        // The second passes before the first check, since a level or a dialog may not have begun
        // yet. All three managers must be idle at the same check.
        setScene({}, [=, this] { after(1, [=, this] { when(isQuiet, [this] { startTutor(); }); }); });
    }

    void startTutor() {
        WindowsManager::instance().closeAll();
        GameActionProcessor::instance().stopGameActions();
        complete();
    }
};

class RelicsTutorStep2 final : public TutorialDialogStepBase {
public:
    RelicsTutorStep2() : TutorialDialogStepBase("tutor_relic_step1_dialog", 230005) {}

private:
    void onExecute() override {
        setScene({}, [this] {
            // Closes whatever has opened since the first step, before the dialog begins.
            WindowsManager::instance().closeAll();
            startDialog();
        });
    }
};

class RelicsTutorStep3 final : public TutorialStepBase {
public:
    RelicsTutorStep3() : TutorialStepBase("tutor_relic_step2_window") {}

private:
    bool canExecute() const override { return RelicsCommonWindow::isAvailable(); }

    void onExecute() override {
        setScene({.bottom = true}, [this] {
            UIContext& ui = UIContext::instance();
            showTutorialWindow("tutor_relic_hud_button1", Align::MiddleCenter);
            pointAndLock(ui.gui, ui.home->view()->getChild("RelicsButton"), AlignPointArrow::Top, {0, -65});
            // The window is left open on purpose, for the next step goes on in it.
            whenOpened(Windows::RelicsCommonWindow, [this](UIWindow&) { complete(); });
        });
    }
};

class RelicsTutorStep4 final : public TutorialStepBase {
public:
    RelicsTutorStep4() : TutorialStepBase("tutor_relic_step3_window") {}

private:
    bool canExecute() const override { return RelicsCommonWindow::isAvailable(); }

    void onExecute() override {
        setScene({}, [this] {
            // It is missing after a restart, which follows its closing, or when the game was
            // started anew at this step.
            if (!openedWindow(Windows::RelicsCommonWindow)) RelicsCommonWindow::show();
            whenOpened<RelicsCommonWindow>(Windows::RelicsCommonWindow, [this](RelicsCommonWindow& window) {
                // Set before the window has loaded, so closing it at whatever stage begins the
                // step again a second later.
                whenClosed(Windows::RelicsCommonWindow, [this] { after(1, [this] { restart(); }); });
                when([&window] { return window.isLoaded(); }, [this, &window] { showMainRelic(window); });
            });
        });
    }

    void showMainRelic(RelicsCommonWindow& window) {
        window.accentOnMainRelicAndLock();
        showTutorialWindow("tutor_relic_window1");
        whenOpened(Windows::RelicsCraftWindow, [this, &window](UIWindow&) {
            // The accent and its lock were set by the window and not through the step's own calls,
            // so they are taken back here by the window too.
            window.resetAccentOnMainRelic();
            complete();
        });
    }
};

class RelicsTutorFinalStep5 final : public TutorialStepBase {
public:
    RelicsTutorFinalStep5() : TutorialStepBase("tutor_relic_step4_window") {}

private:
    static constexpr int FINAL_DIALOG_ID = 230006;

    // All that is left to do is to close the window, which a new start of the game has done.
    bool canExecute() const override { return openedWindow(Windows::RelicsCraftWindow) != nullptr; }

    void onExecute() override {
        // Relies on canExecute() having found this window: the pointer isn't tested again, and the
        // cast to its class is unchecked.
        auto& window = static_cast<RelicsCraftWindow&>(*openedWindow(Windows::RelicsCraftWindow));
        window.accentOnCloseAndLock();
        showTutorialWindow("tutor_relic_window2");
        whenClosed(Windows::RelicsCraftWindow, [this, &window] {
            // The window is still used here after its closing was reported, so it must outlive
            // this callback.
            window.resetAccentOnClose();
            complete();
        });
    }

    // The scene is released and the step completed before the last dialog starts, so that dialog
    // belongs to no step and nothing here waits for its end.
    void complete() override {
        TutorScene::release();
        TutorialStepBase::complete();
        DialogManager::instance().startDialog(FINAL_DIALOG_ID);
        Analytics::sendEventProgress(ProgressKey::relicsTutorialComplete);
    }
};

}  // namespace

TutorSteps WrenholtTutorStepsProvider::getRelicTutorSteps() {
    return makeSteps<RelicsTutorStep1, RelicsTutorStep2, RelicsTutorStep3, RelicsTutorStep4,
                     RelicsTutorFinalStep5>();
}

}  // namespace wrenholt
