/*
 * Shows one window in several forms, chosen by the "type" parameter: a preview, a success, a
 * failure and, for any other value, the notice that there is no video. initBeforeShow takes over
 * the handlers, filters the rewards and calls showForm, which switches the parts on and off.
 * onRefreshWindow draws the row of steps from the successCounter of the rewards controller. The
 * buttons lead to accept and discard, which run the handlers given by whoever opened the window.
 */
#include "platform/adverts/windows/admob_cinema_window.h"

#include "core/data/date.h"
#include "core/data/number_helper.h"
#include "core/startup/shortcuts.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "tessel/base/clock.h"
#include "tessel/data/format.h"

namespace wrenholt {
namespace {

// The tabs run from 0 to this index, so 5 videos make 6 tabs, which is what the tableSize of tabs_
// has room for.
constexpr int lastCinemaTab = RewardedVideoRewardsController::NUMBER_VIDEOS_BEFORE_REWARD;

std::string whyThereIsNone() {
    const int64_t wait =
        RewardedVideoManager::instance().minNextViewTimeMs() - tessel::Clock::instance().utc();
    if (wait <= 0) return localized("videoAdsNotAvailable");
    // The milliseconds are cut to whole seconds and one is added, so the text doesn't show 0 while
    // there is still a wait: 400 gives 1 and 59500 gives 60.
    return tessel::formatText(localized("nextVideoText"), Date::getFormattedTimeTickString(wait / 1000 + 1));
}

void runOnce(std::function<void()>& handler) {
    // The member is emptied before the call, so a second click, or a handler that leads back here,
    // finds nothing to run.
    if (const auto action = std::exchange(handler, nullptr)) action();
}

}  // namespace

// ---- The icons ----

bool AdmobCinemaWindowTabIcon::isLastIconIndex() const {
    return iconIndex() == lastCinemaTab;
}

std::string_view AdmobCinemaWindowTabIcon::imageName() const {
    const bool isFirst = iconIndex() == 0;
    // Done is tested before the position, so a finished last step would get the plain "Done"; it
    // has no such picture of its own.
    if (data() == CinemaTabState::STATE_DONE) return isFirst ? "FirstDone" : "Done";
    if (data() == CinemaTabState::STATE_LOCKED) return isLastIconIndex() ? "LastLocked" : "Locked";
    return isFirst ? "FirstActive" : isLastIconIndex() ? "LastActive" : "Active";
}

void AdmobCinemaWindowTabIcon::onRefresh() {
    // The pictures are all children of the icon, so each refresh has to switch off the other six.
    // The names are compared as text, since imageName returns a string_view.
    for (const char* name :
         {"Done", "Active", "Locked", "FirstDone", "FirstActive", "LastActive", "LastLocked"})
        getChild(name)->setActive(name == imageName());
    // Finished steps and the last one get no number. Index 0 reads "1" and index 4 reads "5".
    if (!isLastIconIndex() && data() != CinemaTabState::STATE_DONE)
        getChild(imageName())
            ->getChild<TesselTextFieldJXObject>("Text")
            ->setText(std::to_string(iconIndex() + 1));
}

void AdmobCinemaWindowRewardIcon::onRefresh() {
    loadImage(data().iconBundleUrl(), {120, 120});
    getTextField("Quantity")->setText("+" + NumberHelper::formatToShortForm(data().quantity));
    setItemTooltip(imageHolder(), *data().itemMeta);
}

// ---- The window ----

AdmobCinemaWindow::AdmobCinemaWindow()
    : UIWindow({.resourcePath = "windows/QZAdmobCinemaWindow.json",
                .needPlaySoundClose = false,
                .needDisableGuiOnShow = false,
                .needHideGuiOnShow = false}) {}

void AdmobCinemaWindow::initWindowResources() {
    setupButton("CloseButton", &AdmobCinemaWindow::discard);
    setupButton("WatchTVButton", &AdmobCinemaWindow::accept);
    tabs_.attachPanel(getChild("TabAnchor"));
    rewards_.attachPanel(getChild("RewardAnchor"));
    rewards_.attachArrows(getChild("RewardArrowLeft"), getChild("RewardArrowRight"));
}

void AdmobCinemaWindow::initBeforeShow() {
    state_ = parameters().get("type", Form::NONE_REWARDED_VIDEO_TYPE);
    acceptHandler_ = parameters().get<Action>("acceptHandler");
    discardHandler_ = parameters().get<Action>("discardHandler");
    closeHandler_ = parameters().get<Action>("closeHandler");

    std::vector<RewardData> lines = rewardLines(parameters().get<ItemCounts>("rewards"));
    // These lines are hidden only in the success form; a preview still lists them.
    if (state_ == Form::REWARDED_VIDEO_TYPE_SUCCESS)
        std::erase_if(lines, [](const RewardData& line) { return line.itemMeta->notShowInRewards(); });
    // It would look as if he had got it all the same.
    if (state_ == Form::REWARDED_VIDEO_TYPE_FAIL) lines.clear();
    // Comes after both filters, so the title and the shelf also go when a filter has taken the
    // last line.
    for (const char* name : {"RewardTitle", "RewardShelf"})
        getChild(name)->setActive(!lines.empty());
    rewards_.show(std::move(lines));
    rewards_.resetPage();
    showForm();
}

void AdmobCinemaWindow::showForm() {
    const bool isPreview = state_ == Form::REWARDED_VIDEO_PREVIEW;
    const bool isSuccess = state_ == Form::REWARDED_VIDEO_TYPE_SUCCESS;
    const bool isFailure = state_ == Form::REWARDED_VIDEO_TYPE_FAIL;
    const bool hasVideo = isPreview || isSuccess || isFailure;
    // Success can't be closed this way, only confirmed with the main button, and the same holds
    // for the form without a video.
    getChild("CloseButton")->setActive(isPreview || isFailure);
    getChild("DuruzeActive")->setActive(!isSuccess && !isFailure);
    getChild("DuruzeSuccess")->setActive(isSuccess);
    getChild("DuruzeFailed")->setActive(isFailure);
    getChild("TabAnchor")->setActive(hasVideo);
    getChild("CinemaDescription")->setActive(hasVideo);
    for (const char* name : {"SpeechBubble", "CinemaDescriptionCenterText"})
        getChild(name)->setActive(!hasVideo);

    getTextField("TextWindowTitle")->setText(localized("cinemaWindowTitle"));
    getTextField("RewardTitle")->setWrapAndFitText(localized("CinemaWindowRewardsTitle"));
    getTextField("CinemaDescriptionCenterText")->setWrapAndFitText(whyThereIsNone());
    // The form without a video gets the failure text here too, but its field is hidden above, and
    // the player reads whyThereIsNone instead.
    getTextField("CinemaDescription")
        ->setWrapAndFitText(isPreview   ? RewardedVideoManager::instance().previewText()
                            : isSuccess ? localized("RewardedVideoRewardDesc")
                                        : localized("RewardedVideoRewardFailedDesc"));
    ButtonHelper::setupButtonLabel(getChild("WatchTVButton"),
                                   localized(isPreview ? "btnLookAt" : "btnContinue"));
}

void AdmobCinemaWindow::onRefreshWindow() {
    // While the window closes the steps stay as they were drawn, even if the counter has moved on.
    if (isClosing()) return;
    using enum CinemaTabState;
    const int watched = RewardedVideoManager::instance().rewardsController.successCounter;
    std::vector<CinemaTabState> states;
    // With 2 watched, tabs 0 and 1 are done, 2 is active and 3 to 5 are locked. At 5 the last tab
    // is the active one.
    for (int tab = 0; tab <= lastCinemaTab; tab++)
        states.push_back(tab < watched ? STATE_DONE : tab == watched ? STATE_ACTIVE : STATE_LOCKED);
    tabs_.show(std::move(states));
}

// The preview stays behind the advert, until another form takes its place.
void AdmobCinemaWindow::accept() {
    if (state_ != Form::REWARDED_VIDEO_PREVIEW) closeWindow();
    runOnce(acceptHandler_);
}

void AdmobCinemaWindow::discard() {
    closeWindow();
    runOnce(discardHandler_);
}

void AdmobCinemaWindow::onWindowRemoveFromScene() {
    // Once the window has left the scene neither choice can run any more, whereas closeHandler_
    // runs whichever way the window was closed.
    acceptHandler_ = discardHandler_ = nullptr;
    runOnce(closeHandler_);
}

}  // namespace wrenholt
