// Shows what characters say, and hides all other windows meanwhile. Every tap brings the next message, and
// the one after the last closes it. Its parameters:
//
//     "messages"           AvatarMessages
//     "mode"               a DialogMode
//     "dialogID"           the dialog's item, which names the windows that stay visible
//     "continueCallback"   std::function<void()>, for every tap
//     "completeCallback"   std::function<void(int dialogID)>, when it has gone, whatever closed it
//     "closeCallback"      std::function<void()>, after that
//
// The DialogStage opens it when it is free.
#pragma once

#include "guidance/dialogs/windows/avatar_messages_panel.h"
#include "ui/windows/edge_pins.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

class AvatarMessageWindow final : public UIWindow {
public:
    AvatarMessageWindow();

    void alignWindowPosition() override;

private:
    void initWindowResources() override;
    void initPlatformDependecies() override {}
    void initBeforeShow() override;
    void onShadowClickHandler() override { buttonContinueHandler(); }
    void onWindowRemoveFromScene() override;

    void buttonContinueHandler();
    void showNextMessage();
    void showBigMessage(const AvatarMessageBase& message);

    AvatarMessages messages_;
    size_t currentMessageIndex_ = 0;
    int mode_ = DialogMode::MODE_DIALOG;
    int dialogID_ = -1;
    std::function<void()> continueCallback_, closeCallback_;
    std::function<void(int)> completeCallback_;

    std::optional<AvatarMessagesPanel> bubbles_;
    ImageItem bigPicture_;
    Ref<IJXObject> continueButton_;
    EdgePins continuePin_;
};

}  // namespace wrenholt
