/*
 * Shows one union and lets the player join it, at once or by a request. The union comes from the
 * window's parameters before each showing, and a refresh then fills the facts, the member rows and
 * the buttons from it. Both joining buttons pass through mayConnect() and end in sendRequest(),
 * where the state of the union, not the button pressed, decides which kind of joining is sent.
 * Without a union just the not-found container is shown, and nothing of a union is read.
 */
#include "social/unions/windows/membership/union_info_window.h"

#include "core/startup/shortcuts.h"
#include "platform/users/game_user.h"
#include "social/unions/union_manager.h"
#include "tessel/data/format.h"
#include "tessel/font/markup.h"
#include "ui/windows/message_box_util.h"
#include "ui/windows/ui_layout_helper.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

void UnionInfoWindow::initWindowResources() {
    using Window = UnionInfoWindow;
    facts_.attach(getChild("UnionInfoContainer"));
    getTextField("NotFoundText")->setWrapAndFitText(localized("unionWasNotFounded"));
    unionMembersList_.attachPanel(getChild("UnionMembersListAnchor"));
    unionMembersList_.attachArrows(getChild("UnionMembersListTopArrow"),
                                   getChild("UnionMembersListBottomArrow"));
    setupButton("HelpButton", &Window::helpButtonClickHandler);
    setupButton("CloseButton", &Window::closeWindowHandler);
    setupButton("SendRequestButton", &Window::sendRequestButtonClickHandler,
                localized("btnConnectWithRequest"));
    setupButton("EnterButton", &Window::enterButtonClickHandler, localized("btnConnect"));
    ButtonHelper::setupButtonLabel(getChild("DisableSendRequestButton"), localized("btnConnectWithRequest"));
    ButtonHelper::setupButtonLabel(getChild("DisableEnterButton"), localized("btnConnect"));

    buttonsPin_.pin(getChild("RightTopButtonsContainer"), loadedView(),
                    ElementHorizontalPosition::RightCorner, ElementVerticalPosition::TopCorner);
}

void UnionInfoWindow::initBeforeShow() {
    union_ = parameters().get("union", union_);
    unionMembersList_.resetPage();
}

void UnionInfoWindow::onRefreshWindow() {
    getChild("UnionInfoContainer")->setActive(union_ != nullptr);
    getChild("NotFoundContainer")->setActive(union_ == nullptr);
    // Everything below, updateButtons() included, dereferences the union, so this has to stay
    // ahead of it.
    if (!union_) return;
    // Of a union from a list the server may have told only how many are in it.
    const int64_t listed = std::ssize(union_->unionActiveUsers());
    // With 0 users listed and a membersCount of 25 it shows 25; as soon as users are listed, their
    // number wins.
    facts_.show(*union_, listed > 0 ? listed : union_->membersCount);
    unionMembersList_.show(UnionMembersListItemData::allOf(union_));
    updateButtons();
}

void UnionInfoWindow::alignWindowPosition() {
    UIWindow::alignWindowPosition();
    buttonsPin_.align(UiLayoutHelper::Paddings::fixed);
}

// ---- Joining ----

void UnionInfoWindow::updateButtons() {
    // An open union gets one of the two enter buttons, by level: at level 12 a minimum of 10 shows
    // EnterButton, a minimum of 15 the disabled one. A closed union gets one of the two request
    // buttons, and there the player's own union counts as a refusal, too. An open but full union
    // shows both active buttons if the level suffices.
    const bool hasLevel = player().level >= union_->unionMemberMinLevel;
    const bool isClosed = union_->isClosedUnion();
    const bool mayAsk = hasLevel && union_->uniqUnionID() != player().uniqUnionID();
    const bool hasBoth = !isClosed && hasLevel && union_->isFullUnion();
    getChild("SendRequestButton")->setActive(hasBoth || (isClosed && mayAsk));
    // Measured from EnterButton and not from its own place, so repeated refreshes don't push it
    // further. It moves aside by 360 only when both are visible; otherwise it takes the same
    // place.
    getChild("SendRequestButton")->setX(getChild("EnterButton")->x() - (hasBoth ? 360.f : 0.f));
    getChild("DisableSendRequestButton")->setActive(isClosed && !mayAsk);
    getChild("EnterButton")->setActive(!isClosed && hasLevel);
    getChild("DisableEnterButton")->setActive(!isClosed && !hasLevel);
}

bool UnionInfoWindow::mayConnect() const {
    const std::string key = union_->uniqUnionID();
    const char* reason = nullptr;
    // The own union has to be asked about first: its members have a union as well and would get
    // the other message. A request already sent matters only where joining needs one.
    if (key == player().uniqUnionID())
        reason = "isYourUnionMsg";
    else if (player().hasUnion())
        reason = "unionAlreadyConnectedMsg";
    else if (needsRequest() && UnionManager::instance().unionsRequests.contains(key))
        reason = "unionAlreadySendRequestMsg";
    if (reason) MessageBoxUtil::showMessage(localized(reason));
    return !reason;
}

void UnionInfoWindow::sendRequestButtonClickHandler() {
    if (!mayConnect()) return;
    // Escaped, so that markup characters in a union's name appear as text in the question.
    const std::string name = tessel::escapeMarkup(union_->unionName());
    // The answer comes later and uses this window, hence the whileAlive() around it.
    MessageBoxUtil::askAreYouSure(tessel::formatText(localized("unionConnectAsRequestSure"), name),
                                  whileAlive(this, [this] { sendRequest(); }));
}

void UnionInfoWindow::enterButtonClickHandler() {
    if (mayConnect()) sendRequest();
}

void UnionInfoWindow::sendRequest() {
    UnionManager::instance().sendConnect(
        union_->unionCreatorId, union_->unionId,
        needsRequest() ? UnionManager::AsRequest::yes : UnionManager::AsRequest::no);
    closeWindow();
}

void UnionInfoWindow::helpButtonClickHandler() {
    WindowProvider::showVuzuvuDialogWindow({localized("unionInfoWindowHelpText1"),
                                            localized("unionInfoWindowHelpText2"),
                                            localized("unionInfoWindowHelpText3")});
}

}  // namespace wrenholt
