// Brings another estate onto the screen: another location, a friend's, or the player's own again. The avatar
// arrives at the client's parameter "avatarPosition", or where the location wants him.
#pragma once

#include "core/commands/game_action.h"

namespace wrenholt {

class ChangeUserField : public GameAction {
public:
    bool applyServerSyncXML(const XmlDocument& answer) override;
    void onStartProcessAction() override;
    // Also after a trip that was skipped or failed.
    void onEndProcessAction() override;

private:
    void processLocal() override;
};

}  // namespace wrenholt
