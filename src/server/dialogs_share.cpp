#include "server/dialogs_share.h"

#include "core/commands/game_action.h"
#include "guidance/dialogs/dialog_manager.h"

namespace wrenholt {

// Only with an answer that the client waits for. Else it would go on without knowing of the new dialog, and
// might start another one.
void bringNextDialog(GameAction& action) {
    if (action.needServerSyncRequest()) DialogManager::instance().startWaitingDialog();
}

}  // namespace wrenholt
