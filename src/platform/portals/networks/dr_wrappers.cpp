/*
 * Fits the portal DR into the game's social and payment interfaces. Each wrapper parses the launch
 * parameters when it starts, in logIn or in start, and builds its own DrRestApi from them; later
 * data requests rely on that. Social dialogs are refused in the mobile version. Otherwise the page
 * leaves full screen, the dialog opens, and its outcome is recorded before the caller hears of it.
 * A payment takes two steps: showBox has the server create a transaction, and pay opens its link.
 */
#include "platform/portals/networks/dr_wrappers.h"

#include "core/config/dynamic_config.h"
#include "core/data/url_variables.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "guidance/notifications/wall_post.h"
#include "platform/analytics/analytics.h"
#include "platform/login/api_manager.h"
#include "quests/tasks/task_manager.h"
#include "ui/windows/window_provider.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

using tessel::Json;

namespace {

const std::string drSocial = "[DrSocialApiWrapper]: ", drPayments = "[DrPaymentApiWrapper]: ";

std::string notOnMobile(std::string_view dialog) {
    return fmt::format("Unable to show {}: feature is not supported in mobile version of game.", dialog);
}

}  // namespace

void DrSocialApiWrapper::logIn(const OnCredentials& onComplete, const OnError& onError) {
    Log::i(drSocial + "Initializing Social API with params: " + Page::masked(parameters_), LogTag::SOCIAL);
    // The order matters: restApi_ copies params_, and both must be ready before the handlers are
    // passed on, as getProfiles and loadFriends use restApi_ without a check.
    params_ = DrPlatformParams::parse(parameters_);
    restApi_.emplace(params_);
    // A missing key is handed over as empty text and is not reported as an error here.
    handOver(AuthMethod::dr_key, params_.authKey.value_or(""), onComplete, onError);
}

void DrSocialApiWrapper::showInviteGameInterface(const Ids& selectedIds, const std::string& inviteType) {
    SocialApiWrapper::showInviteGameInterface(selectedIds, inviteType);
    // The mobile version opens a window of the game in place of the portal's dialog, and the event
    // below is not generated.
    if (params_.isMobileVersion) return WindowProvider::showWindow(Windows::NeighboursWindow);
    // Generated before the dialog opens, so it stands for the attempt, whether or not anybody is
    // invited in the end.
    TaskManager::instance().generateFakeEventAction("invite_friend", "event");
    const auto succeed = [] {
        Log::i(drSocial + "Invite friends attempt was successful.", LogTag::SOCIAL);
        WindowsManager::instance().refreshOpened();
    };
    // Either outcome refreshes the opened windows, and a failure goes no further than the log.
    showInviteBox(selectedIds, succeed, [](const std::string&) {
        Log::w(drSocial + "Unable to send invitation to friends.", LogTag::SOCIAL);
        WindowsManager::instance().refreshOpened();
    });
}

void DrSocialApiWrapper::showInviteBox(const Ids& selectedIds, const OnComplete& onComplete,
                                       const OnError& onError) {
    // The reason goes to the log alone; the caller gets an empty message. The refusal on mobile
    // and a failed dialog both end here.
    const auto fail = [onError](const std::string& warning) {
        Log::w(drSocial + warning, LogTag::SOCIAL);
        answerTo(onError, "");
    };
    if (params_.isMobileVersion) return fail(notOnMobile("invite window"));
    Page::leaveFullScreen();
    // The page answers with how many were invited, and that is the amount tracked: an answer of 3
    // is recorded as 3.
    const auto take = [onComplete](const Json& count) {
        Analytics::trackInvite("send_from_invite_box", count.asInt());
        answerTo(onComplete);
    };
    const bool isGift = currentInviteType() == ApiManager::INVITE_FROM_GIFT;
    DrJsApi::showInviteBox(localized(isGift ? "invitation_gift_post" : "invitation_post"), selectedIds, take,
                           [fail](const std::string& error) { fail("Unable to invite users: " + error); });
}

void DrSocialApiWrapper::showRequestBox(const Ids& uids, const std::string& message,
                                        const std::string& wallType, const std::string&, const OnIds& onPost,
                                        const OnError& onError) {
    if (params_.isMobileVersion) return answerTo(onError, notOnMobile("request box"));
    // Has to come before the uses of uids[0] below, which must not be read from an empty list.
    if (uids.empty()) return answerTo(onError, "Unable to show request box: there is nobody to ask");
    Page::leaveFullScreen();
    // The result names only the user who was asked: for the uids 7, 8 and 9, onPost gets a list
    // with just 7. The copies matter, since the answer may come after this method has returned and
    // its references are gone.
    const auto take = [=](const Json&) {
        Analytics::trackWallAds(wallType, "message_send", 1);
        answerTo(onPost, Ids{uids[0]});
    };
    DrJsApi::sendMessage(message, linkFor(wallType), uids[0], take, [=](const std::string& error) {
        Analytics::trackWallAds(wallType, "message_reject", 1);
        answerTo(onError, "Unable to show request box: " + error);
    });
}

void DrSocialApiWrapper::wallPost(const WallPost& post, const OnComplete& onComplete,
                                  const OnError& onError) {
    if (params_.isMobileVersion) return answerTo(onError, notOnMobile("post window"));
    Page::leaveFullScreen();
    // Both handlers copy the post, because they need its wall type for the analytics when the
    // dialog is answered, possibly long after this call.
    const auto take = [=](const Json&) {
        Analytics::trackWallAds(post.wallType, "post_send", 1);
        answerTo(onComplete);
    };
    const auto fail = [=](const std::string& error) {
        Analytics::trackWallAds(post.wallType, "post_reject", 1);
        answerTo(onError, "User has canceled posting to wall or some error occurs while posting: " + error);
    };
    DrJsApi::postUserEventOnWall(post.text, linkFor(post.wallType), post.imagePath, take, fail);
}

SocialApiWrapper::Text DrSocialApiWrapper::wallPostUrl(const Json& params) const {
    // There is a result in every case, and linkFor depends on that when it dereferences it.
    // Without a home address the link begins with the question mark.
    return params_.goHomeUrl.value_or("") + "?" + URLVariables(params).toString();
}

std::string DrSocialApiWrapper::linkFor(const std::string& wallType) const {
    return *wallPostUrl(Json::object({{"wall_type", wallType}}));
}

// ---- Payments ----

void DrPaymentApiWrapper::start(const OnComplete& onComplete, const OnError&) {
    Log::i(drPayments + "Initializing Payments API with params: " + Page::masked(Page::launchParams()),
           LogTag::PAYMENTS);
    params_ = DrPlatformParams::parse(Page::launchParams());
    restApi_.emplace(params_);
    // Connected before onComplete, so that changes of the balance are already forwarded when the
    // caller learns that payments are ready.
    forwardBalanceOf(jsApi_.onBalanceChanged);
    onComplete();
}

// The low price is only asked for: who gets it, the server must decide.
void DrPaymentApiWrapper::showBox(const PaymentOrder& order, const OnComplete& onComplete,
                                  const OnError& onError) {
    // An unset userId equals no text in the list, so a viewer without an id does not count as a
    // developer.
    const bool isDeveloper =
        std::ranges::count(Page::idsIn(GameContext::dynamicConfig->developersIds()), params_.userId) > 0;
    // Needs start to have filled restApi_. The handler uses this wrapper later on; callApi ties it
    // to the life of restApi_, which is a member of the wrapper.
    restApi_->createPaymentTransaction(
        order.productId, order.serviceID, order.productType, isDeveloper,
        [=, this](const DrPaymentTransactionData& transaction) { pay(transaction, onComplete, onError); },
        [onError](const std::string& error) {
            // onError is called directly here, as both handlers are in pay, so the caller must
            // give both.
            Log::e(drPayments + error, LogTag::PAYMENTS);
            onError(error);
        });
}

void DrPaymentApiWrapper::pay(const DrPaymentTransactionData& transaction, const OnComplete& onComplete,
                              const OnError& onError) {
    Log::i(fmt::format("{}Payment transaction has been created. Transaction data: [id = {}, link = ***]",
                       drPayments, transaction.id),
           LogTag::PAYMENTS);
    const auto take = [onComplete](const Json& answer) {
        Log::i(drPayments + "Payment was successful. Payment data: " + Page::masked(answer),
               LogTag::PAYMENTS);
        onComplete();
    };
    const auto fail = [onError](const std::string& error) {
        Log::e(drPayments + "Unable to complete payment: " + error, LogTag::PAYMENTS);
        onError(error);
    };
    // On success jsApi_ raises its balance event first, and only then does take report to the
    // caller.
    jsApi_.makePayment(transaction.link, PAYMENT_WINDOW_WIDTH, PAYMENT_WINDOW_HEIGHT, take, fail);
}

}  // namespace wrenholt
