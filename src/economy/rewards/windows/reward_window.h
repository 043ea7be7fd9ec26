// The window that shows a handful of rewards and asks for one decision. It gives nothing and sends nothing:
// that is what the handlers are for.
//
//     showRewardWindow({.type = VisitFriendBonusWindowType::CONTEST_REWARD_TYPE,
//                       .rewards = itemCounts(prizes),
//                       .closeHandler = [](ParametersCollection flights) { takePrizes(flights); }});
//
// Handlers outlive the call, so what may go away gives them by whileAlive().
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "core/data/parameters_collection.h"
#include "objects/model/item_icon_data.h"

namespace wrenholt {

class GameUser;

// Servers name them by their numbers.
enum class VisitFriendBonusWindowType {
    NO_BONUS_TYPE,
    FIRST_VISIT_BONUS_TYPE,
    SECOND_VISIT_BONUS_TYPE,
    INVITE_WINDOW_TYPE,
    WALL_WINDOW_TYPE,
    PAYMENT_REWARD_TYPE,
    GROUP_GIFT_REWARD_TYPE,
    FB_PROMO_REWARD_TYPE,
    CONTEST_REWARD_TYPE,
    UNION_CONTEST_REWARD_TYPE,
    SHIPMENT_PIRATE_CHEST_TYPE,
    SUBSCRIPTION_REWARD_TYPE,
    NONE_REWARDED_VIDEO_TYPE,  // these four are also the forms of the AdmobCinemaWindow
    REWARDED_VIDEO_TYPE_SUCCESS,
    REWARDED_VIDEO_TYPE_FAIL,
    REWARDED_VIDEO_PREVIEW,
    TRAVELLER_TYPE,
    COMPENSATION,
    REWARD_FOR_VIDEO,
    BUY_FOR_VIDEO
};

// By the names of the items.
using ItemCounts = tessel::OrderedMap<std::string, int>;
// The gains among them, one sum for each item.
ItemCounts itemCounts(const std::vector<RewardItem>& rewards);
ItemCounts itemCounts(const std::vector<RewardData>& rewards);
// For a list of icons. Unknown items are left out.
std::vector<RewardData> rewardLines(const std::vector<RewardItem>& rewards);
std::vector<RewardData> rewardLines(const ItemCounts& counts);

struct RewardWindowDescriptor {
    using Action = std::function<void()>;

    VisitFriendBonusWindowType type = VisitFriendBonusWindowType::COMPENSATION;
    ItemCounts rewards = {};
    static constexpr int FOREMAN = 100001;
    int characterId = FOREMAN;  // who gives them

    // ---- Texts ----
    std::string title = {}, description = {};  // keys, in place of the type's own
    const GameUser* user = nullptr;            // who has accepted an invitation
    int imaginary = 0;                         // above 0 the estate that was visited is nobody's
    std::string friendMessage = {};            // what would be posted on a wall
    std::string customDescriptionText = {};    // of a union's contest
    std::string helpText = {};                 // its button takes the place of the one that closes

    // ---- "Continue" and "Cancel" ----
    Action acceptHandler = {};
    std::string rewardKey = {};
    std::function<void(ParametersCollection)> acceptHandler2 = {};  // then this, with the "rewardKey"
    Action discardHandler = {};

    // ---- Where a video is offered. Texts that aren't given are the usual ones ----
    std::string rewardVideoTitle = {}, rewardVideoDesc = {};
    std::string acceptButton2Desc = {};
    Action accept2Handler = {};  // takes the rewards as they are; the closeHandler doesn't run then
    std::string premiumButtonPrice = {};
    Action premiumButtonClickHandler = {};
    Action videoHandler = {};  // only if there is a video
    std::function<std::string()> videoButtonText = {};
    std::function<bool()> canTakeByVideo = {};  // whether this click on the video completes the purchase
    bool forRewardedVideo = true;               // else it takes an interstitial
    bool closeAfterVideo = false;

    // When the window has gone, whichever way. It gets the client parameters for a command whose rewards
    // shall fly out of their icons.
    std::function<void(ParametersCollection)> closeHandler = {};
};

// It waits until no character speaks and no other rewards are shown.
// A group's present comes in the VisitFriendBonusSpecialWindow, which keeps waiting windows back.
void showRewardWindow(RewardWindowDescriptor descriptor);
// Take it, or watch a video for more.
void showRewardVideoDialogWindow(RewardWindowDescriptor descriptor);
// Buy it, or watch videos for it.
void showBuyVideoDialogWindow(RewardWindowDescriptor descriptor);
// One of these two is open.
bool rewardWindowOffersVideo();

// For rewards that the player gets in any case: they are taken at once or, where the feature's settings allow
// a video and there is one, when the window that offers it has gone. The trigger names what the video adds.
void takeOrOfferVideo(bool isVideoEnable, const ItemCounts& rewards, std::string_view trigger,
                      std::function<void()> take, int characterId = RewardWindowDescriptor::FOREMAN);
// That window, even if there is no video.
void offerVideoThenTake(const ItemCounts& rewards, std::string_view trigger, std::function<void()> take,
                        int characterId = RewardWindowDescriptor::FOREMAN);

}  // namespace wrenholt
