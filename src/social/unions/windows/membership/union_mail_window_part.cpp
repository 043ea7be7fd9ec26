/*
 * Shows the requests the player has sent and the invitations he has got as cards on two sub-tabs,
 * with a total and a check box that allows invitations. The data lies in the UnionManager: a
 * refresh hands both of its lists to the panels, and the buttons of a card go back to the manager
 * with the union of that card. Changing the tab just refreshes the page, which then switches the
 * containers. The check box follows the player's stored setting and sends a command only when it
 * differs from that.
 */
#include "social/unions/windows/membership/union_mail_window_part.h"

#include "core/commands/done_at_home.h"
#include "core/data/date.h"
#include "core/data/string_helper.h"
#include "core/startup/shortcuts.h"
#include "core/time/time_manager.h"
#include "platform/users/game_user.h"
#include "social/unions/union_manager.h"
#include "social/unions/windows/membership/union_facts.h"
#include "tessel/data/format.h"
#include "ui/windows/ui_layout_helper.h"

namespace wrenholt {

// Takes the end in seconds of server time. A minute or less, or an end already past, counts as
// stopped: an end at 1000 seen at 940 leaves 60 and is stopped, while at 939 the 61 seconds left
// are still formatted.
static std::string timeLeft(int64_t lifeTimeDate) {
    const int64_t left = lifeTimeDate - TimeManager::instance().currentServerTimeInSeconds();
    return left > 60 ? Date::getFormattedTimeTickString(left, DateFormattedTimeType::MISS_SEC)
                     : std::string(StringHelper::STOPPED_TIME);
}

// The union's id goes first here and its creator's second, while sendConnect() takes them the
// other way round.
static void openUnionInfo(const Union& unionModel) {
    UnionManager::instance().getUnionInfo(unionModel.unionId, unionModel.unionCreatorId);
}

// ---- A request ----

void UnionRequestsListItemIcon::initResourcesIcon() {
    using Card = UnionRequestsListItemIcon;
    // Set once for the card: a refresh doesn't touch the place, whatever union is shown.
    getTextField("UnionTopPlaceText")->setText(localized("unionNoTopPlaceText"));
    setupButton("UnionInfoButton", &Card::unionInfoButtonClickHandler);
    setupButton("DeleteRequestButton", &Card::deleteRequestButtonClickHandler, localized("btnDelete"));
}

void UnionRequestsListItemIcon::onRefresh() {
    const Union& asked = *data().unionModel;
    // Worked out anew at each refresh of the card from the end of the request, not counted down
    // from a stored value.
    getTextField("RequestTimerText")->setText(timeLeft(data().lifeTimeDate));
    emblem_.show(asked.emblem, loadedView());
    flag_.show(flagUrl(asked), getChild("PriorityLanguageFlagAnchor"));
    getTextField("UnionMembersCountText")->setText(std::to_string(asked.membersCount));
    // The slash belongs to this field: 18 of 30 members are written as "18" and "/30" in two
    // fields.
    getTextField("UnionMaxMembersCountText")->setText("/" + std::to_string(asked.maxMembers));
    getTextField("UnionMembersMinLevelText")->setText(std::to_string(asked.unionMemberMinLevel));
    // Exactly one of the two icons is on.
    getChild("OpenUnionIcon")->setActive(!asked.isClosedUnion());
    getChild("CloseUnionIcon")->setActive(asked.isClosedUnion());
    showUnionText(getTextField("UnionNameText"), asked.fullUnionName);
}

void UnionRequestsListItemIcon::unionInfoButtonClickHandler() {
    openUnionInfo(*data().unionModel);
}

void UnionRequestsListItemIcon::deleteRequestButtonClickHandler() {
    // Cancels at once, without asking the player whether he is sure.
    UnionManager::instance().cancelUnionRequest(*data().unionModel);
}

// ---- An invitation ----

void UnionInvitationsListItemIcon::initResourcesIcon() {
    using Card = UnionInvitationsListItemIcon;
    sender_.attach(loadedView(), {"UserPhotoAnchor", "UserLevelText", "UserNameText"});
    getTextField("InvitationSentByText")->setText(localized("invitationSentByText"));
    setupButton("UnionInfoButton", &Card::unionInfoButtonClickHandler, localized("btnLookAt"));
    setupButton("DeleteInvitationButton", &Card::deleteInvitationButtonClickHandler);
}

void UnionInvitationsListItemIcon::onRefresh() {
    getTextField("InvitationTimerText")->setText(timeLeft(data().lifeTimeDate));
    emblem_.show(data().unionModel->emblem, loadedView());
    showUnionText(getTextField("UnionNameText"), data().unionModel->fullUnionName);
    // The card needs both a union and a user in its data, as it dereferences them without asking.
    sender_.show(*data().user, "\n");
}

void UnionInvitationsListItemIcon::unionInfoButtonClickHandler() {
    openUnionInfo(*data().unionModel);
}

void UnionInvitationsListItemIcon::deleteInvitationButtonClickHandler() {
    UnionManager::instance().deleteUnionInvitation(*data().unionModel);
}

// ---- The page ----

void UnionMailWindowPart::initResources() {
    requestsList_.attachPanel(getChild("RequestsListAnchor"));
    requestsList_.attachArrows(getChild("RequestsListLeftArrow"), getChild("RequestsListRightArrow"));
    invitationsList_.attachPanel(getChild("InvitationsListAnchor"));
    invitationsList_.attachArrows(getChild("InvitationsListLeftArrow"),
                                  getChild("InvitationsListRightArrow"));

    // An empty list gives an empty text instead of "0", three entries give "3".
    const auto countOf = [](const auto& list) { return list.empty() ? "" : std::to_string(list.size()); };
    const UnionManager& unions = UnionManager::instance();
    subTabs_.attachPanel(getChild("TabAnchor"));
    // The tabs keep functions and not finished texts, so a badge is counted from the manager's
    // lists whenever it is asked for. The manager is captured by reference, the helper by value,
    // since the helper ends with this method.
    subTabs_.show({{.tabText = localized("requestsTabText"),
                    .data = SubTab::REQUESTS,
                    .getNotificationMessage = [=, &unions] { return countOf(unions.mailRequestsData); }},
                   {.tabText = localized("invitationsTabText"),
                    .data = SubTab::INVITATIONS,
                    .getNotificationMessage = [=, &unions] { return countOf(unions.mailInvitationsData); }}});

    const Ref<IJXObject> box = getChild("AllowInviteCheckBox");
    getTextField("AllowInviteCheckBoxText")->setText(localized("allowInviteInUnionsText"));
    allowInviteCheckBox_.emplace(box).onValueChanged.add(
        this, &UnionMailWindowPart::onValueChangeAllowInviteCheckBox);
    checkBoxPin_.pin(box, movie(), ElementHorizontalPosition::RightCorner,
                     ElementVerticalPosition::BottomCorner);
    // Connected after the check box has been made, because onRefresh() dereferences it.
    subTabs_.onTabChanged.add(this, &WindowPart::refresh);
}

void UnionMailWindowPart::onRefresh() {
    const UnionManager& unions = UnionManager::instance();
    // Both lists are filled whichever tab is chosen; the choice decides only which container is
    // visible and which count and empty text are used.
    const bool areRequests = subTabs_.selected<SubTab>() == SubTab::REQUESTS;
    requestsList_.show(unions.mailRequestsData);
    invitationsList_.show(unions.mailInvitationsData);
    getChild("RequestsContainer")->setActive(areRequests);
    getChild("InvitationsContainer")->setActive(!areRequests);

    const size_t count = areRequests ? unions.mailRequestsData.size() : unions.mailInvitationsData.size();
    // The total and the not-found text exclude each other: with 0 entries only the latter is
    // visible, with 1 or more only the former.
    getChild("GeneralCountContainer")->setActive(count > 0);
    getTextField("GeneralCountText")->setText(tessel::formatText(localized("uiTotalCount"), count));
    getChild("NotFoundContainer")->setActive(count == 0);
    getTextField("NotFoundText")
        ->setWrapAndFitText(
            localized(areRequests ? "unionMailRequestsEmptyText" : "unionMailInvitationsEmptyText"));
    // Should this report a change, the handler finds the value equal to the player's and sends
    // nothing.
    allowInviteCheckBox_->setValue(player().availableAcceptUnionsInvitations);
    subTabs_.refreshPageContent();  // their badges
}

void UnionMailWindowPart::alignPosition() {
    UiLayoutHelper::alignElementPosition(getChild("TabsContainer"), ElementHorizontalPosition::Center,
                                         ElementVerticalPosition::TopCorner);
    checkBoxPin_.align(UiLayoutHelper::Paddings::fixed);
}

// Comes for the player's click and possibly for a value set by code. If the setting is true and
// the box is cleared, false differs from it and goes on to the command; a value equal to the
// setting ends here.
void UnionMailWindowPart::onValueChangeAllowInviteCheckBox(bool allowed) {
    // The server's answer ticks it, too.
    if (allowed == player().availableAcceptUnionsInvitations) return;
    // Here nothing is sent, and the box goes back. The value restored equals the player's setting,
    // as the two differed just before, so a repeated call of this handler ends at its first check.
    if (isOnlyDoneAtHome(Command::CHANGE_ACCEPT_UNIONS_INVITATIONS_STATUS))
        return allowInviteCheckBox_->setValue(!allowed);
    UnionManager::instance().changeUnionInvitationStatus(allowed);
}

}  // namespace wrenholt
