// Knows which dialog the player is to read now, which wait for their turn and which he has read:
//
//     DialogManager::instance().startDialog(230020);
//
// The dialog comes up when no tutorial and no level-up is running, and is completed however its window
// closes; only a reload leaves it unread, and it comes again. One that has to wait is started by the server
// alone. For a line that nobody needs to remember there is WindowProvider::showCharacterDialogWindow().
#pragma once

#include <optional>
#include <vector>

#include "core/startup/singleton.h"
#include "guidance/dialogs/dialog_base_item.h"

namespace wrenholt {

class GameAction;
class XmlElement;

class DialogManager : public Singleton<DialogManager> {
public:
    // One that was read may be started again.
    void startDialog(int dialogID);
    // False for none, and for one that the player has had or is about to have.
    bool tryStartNewDialog(int dialogID);
    // A command has given the player an item of the type "dialog".
    void applyDialogReward(const ItemMeta& meta);
    // The player has read it.
    void completeDialog(int dialogID);

    const std::optional<DialogBaseItem>& activeDialog() const { return activeDialog_; }
    bool isStarted(int dialogID) const { return activeDialog_ && activeDialog_->dialogID == dialogID; }
    bool isWaitForStart(int dialogID) const;
    bool isDialogCompleted(int dialogID) const;
    // It is on the screen, or the game waits for what the server says to it.
    bool currentDialogInProgress() const;

    // The game is loaded anew.
    void resetActiveDialog();

    void processLocalStartDialog(GameAction& action);
    void processLocalCompleteDialog(GameAction& action);
    void loadState(const GameAction& action);
    void saveState(XmlElement& dialogsData) const;
    // For the server. Does nothing while one is active.
    void startWaitingDialog();

private:
    void setActiveDialog(std::optional<DialogBaseItem> dialog);

    std::optional<DialogBaseItem> activeDialog_;
    std::vector<int> waitingDialogs_;
    std::vector<int> completedDialogs_;
};

}  // namespace wrenholt
