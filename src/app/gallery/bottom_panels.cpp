// The three bars along the bottom of the screen with all their buttons and badges, and some made-up friends.
#include "app/gallery/gallery.h"
#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "platform/users/social_profile.h"
#include "platform/users/user_manager.h"
#include "social/neighbours/neighbors_manager.h"
#include "ui/windows/ui_context.h"

namespace wrenholt {
namespace {

// Keeps one of the three bottom bars on the screen, with views switched on that would otherwise
// depend on the state of the game. Each show function picks a bar and its extra views and calls
// keepShowing, which first fills the list of neighbours with made-up users and then registers a
// listener that sets up the bar again in every frame. The friend bar also needs one of these users
// as the owner of the scene.
void makeUpFriends() {
    const std::pair<std::string, std::string> people[] = {
        {"elodie", "Elodie"},  {"bram", "Bram"}, {"clover", "Clementine-Rosalind"},
        {"hob", "<b>Hob</b>"}, {"fenn", ""},     {"dale", "Dale"},
        {"gorse", "Gorse"}};
    NeighborsManager::Users& users = NeighborsManager::instance().neighbours;
    for (const auto& [id, name] : people) {
        GameUser& user = *users.emplace_back(&GameUser::get(id, id));
        user.profile().setFirstName(name);
        user.profile().setLastName("Appleby");
        user.profile().setPhotoUrl(ResourcePaths::getUsersUrl(id + ".png"));
        // The size already counts this user, so it is never zero. The levels fall quickly: 120,
        // 30, 13, 7, 4, 3, 2.
        user.level = 120 / static_cast<int>(users.size() * users.size());
        user.neighbourStatus = id == "gorse" ? NeighbourStatus::INCOMING_REQUEST : NeighbourStatus::ACTIVE;
    }
}

// In every frame, as the game keeps putting things right.
void keepShowing(HUDPanel& bar, std::vector<std::string_view> hiddenViews) {
    makeUpFriends();
    GameContext::framesListener->add(&bar, [&bar, hiddenViews] {
        UIContext& ui = UIContext::instance();
        // Hides the bar that was current before. From the second frame on that is this bar itself,
        // so it has to be switched on afterwards, not before.
        std::exchange(ui.currentBottomHUD, &bar)->view()->setActive(false);
        bar.view()->setActive(true);
        bar.updateGuiPanelsOnAction();
        bar.updateGiftNewsCounter(3, true);
        // The views inside are only touched once the bar is initialized; until then each frame
        // ends here.
        if (!bar.isInitialized()) return;
        for (const std::string_view name : hiddenViews)
            bar.resourceView()->getChild(name)->setActive(true);
    });
}

}  // namespace

void showHomeBar() {
    keepShowing(*UIContext::instance().home,
                {"ChatButton", "NewMessageNotificationImage", "VideoButton", "StopActionsButton",
                 "PublisherButton", "ShopSaleImage", "web_user_action_cancel_help"});
}

void showFriendBar() {
    HUDPanel& bar = *UIContext::instance().friendPanel;
    keepShowing(bar, {"ChatButton", "StopActionsButton"});
    // Comes after keepShowing, which has made up the user with this id.
    UserManager::instance().setupSceneOwnerInfo("elodie");
    bar.updateGuiOnChangeLocation();
}

void showLocationBar() {
    keepShowing(*UIContext::instance().location,
                {"ChatButton", "StopActionsButton", "PublisherButton", "TimerPanel", "ComboPanel"});
}

}  // namespace wrenholt
