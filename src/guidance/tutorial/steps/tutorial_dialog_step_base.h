// A step that is a dialog. It waits until nobody else speaks, and is complete when the player has read it.
// One that sets a scene first ends its own onExecute() with this one.
#pragma once

#include "guidance/dialogs/dialog_base_item.h"
#include "guidance/tutorial/steps/tutorial_step_base.h"

namespace wrenholt {

class TutorialDialogStepBase : public TutorialStepBase {
public:
    TutorialDialogStepBase(std::string_view id, int dialogID) : TutorialStepBase(id), dialogItem_{dialogID} {}

protected:
    void onExecute() override { startDialog(); }
    // A single message is shown large.
    virtual int dialogMode() const;
    virtual void onContinueCallback() {}
    virtual void onFinishCallback(int dialogID) { complete(); }

    void startDialog();

private:
    DialogBaseItem dialogItem_;
};

}  // namespace wrenholt
