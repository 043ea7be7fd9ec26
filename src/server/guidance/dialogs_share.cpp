// The order of dialogs is the server's.
#include "core/commands/command.h"
#include "core/commands/game_action.h"
#include "guidance/dialogs/dialog_manager.h"
#include "server/state_writers.h"

namespace wrenholt {
namespace {

// Only with an answer that the client waits for. Else it would go on without knowing of the new dialog, and
// might start another one.
void bringNextDialog(GameAction& action) {
    if (action.needServerSyncRequest()) DialogManager::instance().startWaitingDialog();
}

}  // namespace

void addDialogsShare(StateWriters& writers) {
    writers.push_back({"dialogs_data",
                       savedBy<DialogManager>,
                       {Command::COMPLETE_DIALOG, Command::GET_USER_DATA},
                       bringNextDialog});
}

}  // namespace wrenholt
