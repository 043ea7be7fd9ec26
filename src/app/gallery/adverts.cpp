// The reward window with its choice of a video, which leads through all windows of adverts. Start it with
// --developer, as a new player is offered no videos.
#include "app/gallery/gallery.h"
#include "core/startup/shortcuts.h"
#include "economy/rewards/windows/reward_window.h"
#include "guidance/cheats/cheat_manager.h"
#include "guidance/dialogs/characters_helper.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "platform/users/game_user.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

void showAdverts() {
    const int level = RewardedVideoManager::instance().levelRewardedAdv;
    if (player().level < level)
        CheatManager::instance().performCustomCommand("setUserLevel", {std::to_string(level)});
    const auto warn = [] {
        WindowProvider::showWindow(Windows::MidrollWindow,
                                   {{"text", localized("advertisingWarningTimeText")},
                                    {"character", CharactersHelper::TASK_SUPPLIER_ID}});
    };
    showRewardVideoDialogWindow({.rewards = {{"coins", 1200}, {"product_wheat", 5}, {"gold", 2}},
                                 .accept2Handler = warn,
                                 .videoHandler = [] { RewardedVideoManager::instance().viewAd("level_up"); },
                                 .closeAfterVideo = true});
}

}  // namespace wrenholt
