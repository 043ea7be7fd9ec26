// The welcome at a location: somebody greets the player, gives him a present and says a last word. The server
// tells when one is due, and each location has its own; what is said and given stands in the section
// "location_bonus_settings". Nobody speaks of a present that can't be taken.
#pragma once

#include <string>
#include <string_view>

#include "core/startup/singleton.h"
#include "tessel/base/handle.h"
#include "tessel/data/json.h"

namespace wrenholt {

class GameAction;
class XmlElement;

class LocationBonusManager : public Singleton<LocationBonusManager>, public tessel::Trackable {
public:
    static constexpr int STATE_EMPTY = 0, STATE_CAN_GIVE_REWARD = 1, STATE_REWARD_COMPLETE = 2;
    static constexpr int TYPE_DIALOG_WINDOW_REWARD = 0, TYPE_DIALOG_WINDOW_COMPLETE = 1;
    static constexpr std::string_view CURRENT_BONUS_STATE = "cbs";
    static constexpr std::string_view START_DIALOG_KEYS = "start_dialog_keys";
    static constexpr std::string_view COMPLETE_DIALOG_KEYS = "complete_dialog_keys";

    // Reads "location_bonus_manager_data".
    void loadState(const GameAction& action);
    void saveState(XmlElement& element) const;

    int currentBonusState = STATE_EMPTY;  // of the current location
    bool isStateEmpty() const { return currentBonusState == STATE_EMPTY; }
    bool isStateCanGiveReward() const { return currentBonusState == STATE_CAN_GIVE_REWARD; }
    bool isStateRewardComplete() const { return currentBonusState == STATE_REWARD_COMPLETE; }
    void resetRewardState() { currentBonusState = STATE_EMPTY; }

    // ---- What the settings say ----
    static bool isDisabled();
    static bool isVideoEnable();
    static tessel::Json configByLocationId(int locationId);
    static bool isEnabledByLocationId(int locationId);
    static int getCharacterIdByLocationId(int locationId);  // -1 for a location without a bonus

    // ---- Its steps, in their order ----
    void showDialogWindow(int typeDialog);
    void giveReward();
    void tryTakeReward();
    void processLocalGiveReward(GameAction& action);
    // Under which name the device remembers what the player is still to be told or asked here.
    static std::string guestHere();
    bool isGreeting() const { return isDialogActive_ || owesFarewell_; }

private:
    bool canBeTaken() const;
    void greet();
    void awaitFarewell();

    bool isDialogActive_ = false;  // or the offer of a video
    bool owesFarewell_ = false;
};

}  // namespace wrenholt
