/*
 * Fills one window from a descriptor, picking its texts and buttons by the type, and runs the
 * descriptor's handlers on clicks. initBeforeShow() stores the descriptor in shown_, which the
 * other methods read until the window is removed and shown_ is emptied. Button handlers run first
 * and then close the window; closeHandler follows on removal, unless the reward was taken without
 * a video. A click on the video hides the choice of buttons, and for a purchase a refresh brings
 * it back until enough has been watched.
 */
#include "economy/rewards/windows/visit_friend_bonus_window.h"

#include "core/localization/language_helper.h"
#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/seasons_manager.h"
#include "display/tweens/animation_factory.h"
#include "display/tweens/effect_animations.h"
#include "guidance/dialogs/characters_helper.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "platform/users/game_user.h"
#include "platform/users/social_profile.h"
#include "tessel/data/format.h"
#include "tessel/font/markup.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {
namespace {

constexpr float CONTINUE_BTN_CENTER_POS_X = 71;
constexpr float CONTINUE_BTN_LEFT_POS_X = 222;  // beside the button that cancels
constexpr Size videoIconSize = {130, 114};
constexpr Size BUY_FOR_PREMIUM_BUTTON_ICON_SIZE = {140, 140};

// The default title serves the types that name only a description, and those that fall to the
// default case.
struct BonusTextKeys {
    std::string_view title = "uiThanksForVisit";
    std::string_view description = {};
};

// Keys only, not texts. They are the last resort: showTexts() and descriptionText() prefer what
// the descriptor brings. Whether the estate is imaginary matters just for the first and the later
// visit bonus.
BonusTextKeys textKeysOf(const RewardWindowDescriptor& shown) {
    using enum VisitFriendBonusWindowType;
    const bool imaginary = shown.imaginary > 0;
    switch (shown.type) {
        case NO_BONUS_TYPE:
            return {.description = "uiNoBonusVisit"};
        case FIRST_VISIT_BONUS_TYPE:
            return {.description = imaginary ? "uiFirstVisitBonusImaginary" : "uiFirstVisitBonus"};
        case SECOND_VISIT_BONUS_TYPE:
            return {.description = imaginary ? "uiNextVisitBonusImaginary" : "uiNextVisitBonus"};
        case INVITE_WINDOW_TYPE:
            return {"uiJustThanks", "uiInvitationAcceptingMessage"};
        case WALL_WINDOW_TYPE:
            return {"send_wall"};
        case PAYMENT_REWARD_TYPE:
            return {"uiThankForBuying", "uiYourFarmWillUpFaster"};
        case GROUP_GIFT_REWARD_TYPE:
            return {"uiGroupPresentGiftTitle", "uiYourFarmWillUpFaster"};
        case FB_PROMO_REWARD_TYPE:
            return {"fbPromoRewardWindowTitle", "uiYourFarmWillUpFaster"};
        case CONTEST_REWARD_TYPE:
        case UNION_CONTEST_REWARD_TYPE:
            return {"contestRewardTitle", "contestRewardDescription"};
        case SHIPMENT_PIRATE_CHEST_TYPE:
            return {"shipmentPirateChestRewardTitle", "shipmentPirateChestRewardDesc"};
        case SUBSCRIPTION_REWARD_TYPE:
            return {"uiThankForBuying", "receiveDailyRewards"};
        case REWARDED_VIDEO_TYPE_SUCCESS:
            return {"RewardedVideoRewardTitle", "RewardedVideoRewardDesc"};
        case REWARDED_VIDEO_TYPE_FAIL:
            return {"RewardedVideoRewardFailTitle", "RewardedVideoRewardFailedDesc"};
        case REWARDED_VIDEO_PREVIEW:
            return {"RewardedVideoRewardPreviewTitle", "RewardedVideoRewardPreviewDesc"};
        case TRAVELLER_TYPE:
            return {"expedition_reward_title", "preparatory_reward_description_key"};
        case REWARD_FOR_VIDEO:
            return {"RewardedVideoRewardTitle", "bonusWindowVideoText"};
        case BUY_FOR_VIDEO:
            return {"reward_window_title", "bonusWindowBuyText"};
        default:
            return {};
    }
}

// A whole descriptor wins; otherwise one is put together from single parameters. The type may come
// as the enum or as its number, so 5 means PAYMENT_REWARD_TYPE. With neither it is 0,
// NO_BONUS_TYPE, and not the descriptor's own default of COMPENSATION. Fields that aren't listed
// here keep their defaults, so the foreman is the giver.
RewardWindowDescriptor descriptorOf(const ParametersCollection& parameters) {
    using Type = VisitFriendBonusWindowType;
    return parameters.get(
        "wndDescriptor",
        RewardWindowDescriptor{.type = parameters.get("type", static_cast<Type>(parameters.get("type", 0))),
                               .rewards = parameters.get<ItemCounts>("rewards"),
                               .user = parameters.get<GameUser*>("user"),
                               .imaginary = parameters.get("imaginary", 0)});
}

// A copy, as a handler may close the window, which forgets them all.
void runHandler(RewardWindowDescriptor::Action handler) {
    if (handler) handler();
}

}  // namespace

VisitFriendBonusWindow::VisitFriendBonusWindow()
    : UIWindow({.resourcePath = "windows/QZVisitFriendBonusWindow.json",
                .needForcedDisplay = true,
                .cacheable = false,
                .showLoadingProgress = false,
                .needPlaySoundClose = false}) {}

// Only buttons whose look doesn't depend on the type are bound here. The others get their labels
// in showButtons(), each time the window is shown.
void VisitFriendBonusWindow::initWindowResources() {
    setupButton("CloseButton", &VisitFriendBonusWindow::closeWindowHandler);
    setupButton("HelpButton", &VisitFriendBonusWindow::showHelp);
    setupButton("VideoButton", &VisitFriendBonusWindow::onVideoClick);
    rewardsPanel_.attachPanel(getChild("RewardPanel"));
    rewardsPanel_.attachArrows(getChild("LeftArrow"), getChild("RightArrow"));
}

void VisitFriendBonusWindow::initBeforeShow() {
    // Has to come first, because the texts, the buttons and the portrait are read from shown_.
    shown_ = descriptorOf(parameters());
    hasAskedForVideo_ = false;
    settings_.ignoreCloseAnimation = shown_.type == Type::REWARDED_VIDEO_PREVIEW;
    showTexts();
    showButtons();

    const CharactersHelper& characters = CharactersHelper::instance();
    const ItemMeta& character = ItemMeta::orNone(characters.getCharacterById(shown_.characterId));
    portrait_.show(characters.getCharacterIconURL(character, IconType::Big), getChild("AvatarAnchor"),
                   {472, 495});

    // Unknown items are dropped by rewardLines() and hidden ones by the filter, and only then is
    // the list tested for being empty. A reward made up of hidden items alone is therefore laid
    // out like no reward, though shown_.rewards still holds it.
    std::vector<RewardData> lines = rewardLines(shown_.rewards);
    std::erase_if(lines, [](const RewardData& line) { return line.itemMeta->notShowInRewards(); });
    // Without rewards the words stand in the middle of the sheet.
    getChild("RewardShelf")->setActive(!lines.empty());
    getChild("DescriptionText")->setY(getChild(lines.empty() ? "LoneTextAnchor" : "TextAnchor")->y());
    rewardsPanel_.show(std::move(lines));
    rewardsPanel_.resetPage();

    // The rays turn until onWindowRemoveFromScene() kills their tween.
    GameContext::animationFactory
        ->getAnimation(AnimationFactory::SUN_ROTATE_ANIMATION,
                       {{"direction", RotateDirection::POSITIVE}, {"speed", 40.0}})
        ->start(getChild("Rays"));
}

// Runs again after a video click on a purchase, so a videoButtonText that counts progress is asked
// anew and the label keeps up.
void VisitFriendBonusWindow::onRefreshWindow() {
    ButtonHelper::setupButtonLabel(getChild("VideoButton"), shown_.videoButtonText
                                                                ? shown_.videoButtonText()
                                                                : GameContext::text->get("admob_bonus_text"));
    // watchVideo() has hidden these buttons, and a purchase may need several videos. While the
    // window is closing they stay hidden, so that nobody can click once more. A REWARD_FOR_VIDEO
    // window doesn't get them back.
    if (shown_.type == Type::BUY_FOR_VIDEO && !isClosing()) showVideoChoice();
    // Exactly one of the two is active, as they share the condition.
    getChild("HelpButton")->setActive(!shown_.helpText.empty());
    getChild("CloseButton")->setActive(shown_.helpText.empty());
}

// The handler may well open this window again.
void VisitFriendBonusWindow::onWindowRemoveFromScene() {
    JXTween::killAllOf(getChild("Rays"));
    // shown_ is emptied before the handler runs, so a descriptor that the handler brings in by
    // reopening the window isn't wiped afterwards. The local copy keeps the handler itself alive
    // during the call.
    const RewardWindowDescriptor gone = std::exchange(shown_, {});
    if (gone.closeHandler) gone.closeHandler(rewardsPanel_.completeVisualParams());
}

// ---- What it says ----

void VisitFriendBonusWindow::showTexts() {
    LocalizationManager& text = *GameContext::text;
    // The title is a key and gets localized, while rewardVideoTitle is finished text and is shown
    // as it is. The type's own key comes last.
    const std::string title = !shown_.title.empty()              ? text.get(shown_.title)
                              : !shown_.rewardVideoTitle.empty() ? shown_.rewardVideoTitle
                                                                 : text.get(textKeysOf(shown_).title);
    getTextField("TitleText")->setText(title);
    getTextField("DescriptionText")->setWrapAndFitText(descriptionText());
}

// The first that is given wins: the description key, the friend's message, the custom text, the
// video text, then the type's usual one. Only the first and the last are keys. Just the usual text
// of an invitation has places for a sex and a name.
std::string VisitFriendBonusWindow::descriptionText() const {
    LocalizationManager& text = *GameContext::text;
    if (!shown_.description.empty()) return text.get(shown_.description);
    for (const std::string& given :
         {shown_.friendMessage, shown_.customDescriptionText, shown_.rewardVideoDesc})
        if (!given.empty()) return given;
    const std::string usual = text.get(textKeysOf(shown_).description);
    if (shown_.type != Type::INVITE_WINDOW_TYPE) return usual;
    // The name comes last: it is another player's text.
    const int sex = shown_.user ? shown_.user->profile().sex : 0;
    // A sex of 0 or 1 picks form 0 and 2 picks form 1; the max() keeps 0 from becoming -1. Without
    // a user it is form 0 and an empty name.
    return tessel::formatText(LanguageHelper::replaceSelector(usual, "sex", std::max(sex - 1, 0)),
                              shown_.user ? tessel::escapeMarkup(shown_.user->fullName()) : "");
}

// ---- Its buttons ----

void VisitFriendBonusWindow::showButtons() {
    using Self = VisitFriendBonusWindow;
    LocalizationManager& text = *GameContext::text;
    const bool isPreview = shown_.type == Type::REWARDED_VIDEO_PREVIEW;
    // A preview reuses the pair of "Continue" and "Cancel" with other labels; a wall post has them
    // with the usual ones.
    const bool canCancel = isPreview || shown_.type == Type::WALL_WINDOW_TYPE;
    const bool offersVideo = shown_.type == Type::REWARD_FOR_VIDEO || shown_.type == Type::BUY_FOR_VIDEO;

    const auto go =
        setupButton("AcceptButton", &Self::accept, text.get(isPreview ? "btnLookAt" : "btnContinue"));
    go->setActive(!offersVideo);
    // Alone the button stands at 71; with the cancel button beside it, it moves to 222.
    go->setX(canCancel ? CONTINUE_BTN_LEFT_POS_X : CONTINUE_BTN_CENTER_POS_X);
    setupButton("CancelButton", &Self::cancel, text.get(isPreview ? "btnClose" : "btnCancel"))
        ->setActive(canCancel);
    // Belongs to REWARD_FOR_VIDEO alone. For a purchase the premium button takes this role.
    setupButton("AcceptButton2", &Self::takeWithoutVideo,
                shown_.acceptButton2Desc.empty() ? text.get("btnTakeReward") : shown_.acceptButton2Desc)
        ->setActive(shown_.type == Type::REWARD_FOR_VIDEO);
    // Sets the state without a video for every type, and so must run before the return below. The
    // types with a video undo it at the end, once their buttons are set up.
    hideVideoChoice();
    if (!offersVideo) return;

    const Ref<IJXObject> buy = getChild("PremiumBuyButton");
    ButtonHelper::setupPremiumButton(buy, this, &Self::buyForPremium, 0, BUY_FOR_PREMIUM_BUTTON_ICON_SIZE);
    // The price is finished text from the descriptor, put on after the button's general setup.
    ButtonHelper::setupButtonLabel(buy, shown_.premiumButtonPrice);
    ButtonHelper::setupButtonImage(getChild("VideoButton"),
                                   SeasonsManager::instance().giveCorrectVideoIconPath(), videoIconSize);
    showVideoChoice();
}

// The button that takes the reward moves to the premium button's place. They can't collide, since
// each is active for a different one of the two video types.
void VisitFriendBonusWindow::showVideoChoice() {
    getChild("VideoButton")->setActive(true);
    getChild("PremiumBuyButton")->setActive(shown_.type == Type::BUY_FOR_VIDEO);
    getChild("AcceptButton2")->setX(getChild("PremiumBuyButton")->x());
}

// With its neighbours gone, the button that takes the reward moves to the centre. Whether it is
// active isn't touched here.
void VisitFriendBonusWindow::hideVideoChoice() {
    getChild("VideoButton")->setActive(false);
    getChild("PremiumBuyButton")->setActive(false);
    getChild("AcceptButton2")->setX(CONTINUE_BTN_CENTER_POS_X);
}

void VisitFriendBonusWindow::accept() {
    // A copy of the whole descriptor, because the first handler may close the window and empty
    // shown_ while rewardKey and acceptHandler2 are still to be read.
    const RewardWindowDescriptor shown = shown_;
    runHandler(shown.acceptHandler);
    ParametersCollection clientParams;
    // Without a key acceptHandler2 still runs, but its parameters don't contain "rewardKey".
    if (!shown.rewardKey.empty()) clientParams.set("rewardKey", shown.rewardKey);
    if (shown.acceptHandler2) shown.acceptHandler2(std::move(clientParams));
    closeWindow();
}

// The discardHandler doesn't replace the closeHandler: that one still runs when the window is
// removed.
void VisitFriendBonusWindow::cancel() {
    runHandler(shown_.discardHandler);
    closeWindow();
}

// Taken while its video is on the way, the reward would be gone before that could double it.
void VisitFriendBonusWindow::takeWithoutVideo() {
    // Both conditions are needed: a video that this window didn't ask for doesn't hold the player
    // up. The return leaves the window open and its closeHandler in place, so he can try again.
    if (hasAskedForVideo_ && RewardedVideoManager::instance().isBusyWithVideo())
        return UIContext::instance().showNotification(GameContext::text->get("uiVideoLoading"));
    // Emptied before the other handler runs, as that may close the window itself. With
    // offerVideoThenTake() both handlers are the same take, and the rewards would be taken twice.
    shown_.closeHandler = {};
    runHandler(shown_.accept2Handler);
    closeWindow();
}

void VisitFriendBonusWindow::buyForPremium() {
    runHandler(shown_.premiumButtonClickHandler);
    closeWindow();
}

// There are three ways. A video for a reward leaves the window open unless closeAfterVideo is set;
// the click that completes a purchase closes it; an earlier click on a purchase starts a video and
// refreshes.
void VisitFriendBonusWindow::onVideoClick() {
    if (shown_.type == Type::REWARD_FOR_VIDEO) {
        watchVideo();
        if (shown_.closeAfterVideo) closeWindow();
    } else if (shown_.canTakeByVideo && shown_.canTakeByVideo()) {
        // He has watched enough, so it doesn't matter whether there is another video.
        runHandler(shown_.videoHandler);
        // Hidden before closing, so no second click can reach the handlers during the closing
        // animation.
        hideVideoChoice();
        closeWindow();
    } else {
        watchVideo();
        // Brings back the buttons that watchVideo() has just hidden, with a new label.
        refreshWindow();
    }
}

// The flag is set even if no video is ready; takeWithoutVideo() also asks the manager whether it
// is busy, so that alone blocks nothing. The choice is hidden in either case. In a
// REWARD_FOR_VIDEO window this leaves the button that takes the reward.
void VisitFriendBonusWindow::watchVideo() {
    hasAskedForVideo_ = true;
    const RewardedVideoManager& videos = RewardedVideoManager::instance();
    if (shown_.forRewardedVideo ? videos.isAnyAdvAvailable() : videos.isAnyInterstitialAdvAvailable())
        runHandler(shown_.videoHandler);
    else
        UIContext::instance().showNotification(GameContext::text->get("uiVideoLoading"));
    hideVideoChoice();
}

void VisitFriendBonusWindow::showHelp() {
    WindowProvider::showVuzuvuDialogWindow(shown_.helpText);
}

}  // namespace wrenholt
