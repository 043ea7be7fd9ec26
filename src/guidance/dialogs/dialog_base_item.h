// A dialog is an item that lists what is said and by whom:
//
//     "mill_dialog": {"id": 230020, "itemType": "dialog", "taskIdForDialog": 12, "messages": [
//         {"character": "foreman", "text_key": "mill_dialog_1"},
//         {"character": "player_character", "text_key": "mill_dialog_2"}]}
//
// "bigDialog" shows each message alone and large, "rewards" has under "complete" what reading it pays, and
// with "completeDialog" the game waits for the server after it. It pays each time it is read, so one that the
// player can ask for again, as a task's, should have no rewards.
#pragma once

#include "guidance/dialogs/avatar_message_base.h"

namespace wrenholt {

struct DialogBaseItem {
    int dialogID;

    // Null if there is no such item. Then it has no messages.
    const ItemMeta* meta() const;
    AvatarMessages messages() const;
    bool isBig() const;
};

}  // namespace wrenholt
