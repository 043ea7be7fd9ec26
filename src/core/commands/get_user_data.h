// The first command of every start: brings the whole state of the player, and takes along what a game before
// it could not send.
#pragma once

#include "core/commands/game_action.h"

namespace wrenholt {

// What the player shows to others.
void introducePlayer(URLVariables& variables);

class GetUserData : public GameAction {
public:
    bool applyServerSyncXML(const XmlDocument& answer) override;
    void onStartProcessAction() override;
    void onEndProcessAction() override;

private:
    bool tryProcessAction() override { return true; }
    // Only what there is.
    void set(std::string_view name, const std::optional<std::string>& value);

    bool isLoaded_ = false;
};

}  // namespace wrenholt
