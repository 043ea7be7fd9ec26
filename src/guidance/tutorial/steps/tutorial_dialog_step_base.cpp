/*
 * Shows the step's messages on the DialogStage, whose two callbacks lead to virtual methods; by
 * default the finishing one completes the step.
 */
#include "guidance/tutorial/steps/tutorial_dialog_step_base.h"

#include "guidance/dialogs/windows/dialog_stage.h"

namespace wrenholt {

int TutorialDialogStepBase::dialogMode() const {
    return dialogItem_.messages().size() > 1 ? DialogMode::MODE_DIALOG : DialogMode::MODE_IMPORTANT_MES;
}

void TutorialDialogStepBase::startDialog() {
    // With nothing to read the step completes at once, so the tutorial goes on.
    if (dialogItem_.messages().empty()) return completeWithout("dialog");
    // Both callbacks are bound to the run, so a dialog left from an ended run can't complete a
    // later one.
    const Action onContinue = whileAlive(run(), [this] { onContinueCallback(); });
    const std::function<void(int)> onFinish = whileAlive(run(), [this](int id) { onFinishCallback(id); });
    DialogStage::instance().show({{"dialogID", dialogItem_.dialogID},
                                  {"messages", dialogItem_.messages()},
                                  {"continueCallback", onContinue},
                                  {"completeCallback", onFinish},
                                  {"mode", dialogMode()}});
}

}  // namespace wrenholt
