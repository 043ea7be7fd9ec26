/*
 * Shows one user in a row of the neighbours' window and passes on the taps on its buttons. The
 * base draws the portrait and hides a row without data; one kind of row adds buttons that follow
 * from the user's tie to the player, the other a single button that sends a request. Apart from a
 * visit, the taps end in NeighborsManager, which checks them and queues a command. The button
 * handlers use data() without a test, so they count on an empty row being hidden.
 */
#include "social/neighbours/windows/neighbour_icons.h"

#include "core/commands/done_at_home.h"
#include "core/startup/shortcuts.h"
#include "platform/users/social_profile.h"
#include "quests/locations/location_manager.h"
#include "social/neighbours/neighbors_manager.h"
#include "tessel/data/unicode.h"
#include "tessel/ui/pointer.h"
#include "ui/windows/message_box_util.h"

namespace wrenholt {

// Or else the player is told.
static bool mayAnswerRequests() {
    // Asked by accept and reject, but not by cancel, which goes straight to the manager.
    if (!player().isSceneOwner())
        MessageBoxUtil::showMessage(localized("impossibleToProcessFriendRequestText"));
    return player().isSceneOwner();
}

bool NeighbourRowBase::onFilter(std::string_view filterString, const GameUser* user) {
    // Both sides are lowered, so "ANN" finds "Joanna". An empty filter matches each user, and null
    // matches none.
    return user && tessel::lowerCase(user->fullName() + user->shortID + user->profile().socialUID)
                           .find(tessel::lowerCase(filterString)) != std::string::npos;
}

void NeighbourRowBase::initResourcesIcon() {
    portrait_.attach(loadedView());
    setImageHolder(portrait_.imageHolder());
}

void NeighbourRowBase::onRefresh() {
    loadedView()->setActive(data());
    if (data()) portrait_.show(*data());
}

void NeighboursWindowIconType1::initResourcesIcon() {
    using Row = NeighboursWindowIconType1;
    NeighbourRowBase::initResourcesIcon();
    inactive_ = getChild("InactiveIcon");
    accept_ = setupButton("AcceptButton", &Row::accept, localized("btnAccept"));
    // Calls the same method as the other button, so a tap on it reaches
    // checkAcceptNeighbourhoodRequest, which tells the player that his circle is full.
    disabledAccept_ = setupButton("DisableAcceptButton", &Row::accept, localized("btnAccept"));
    reject_ = setupButton("RejectButton", &Row::reject, localized("btnReject"), {.needsPause = true});
    // The next one moves up under the finger, and needs no longer pause where that is another row.
    reject_->object().get<tessel::SlowTaps>()->patience = tessel::Pointer::tapPause;
    cancel_ = setupButton("CancelButton", &Row::cancel, localized("btnCancel"));
    remove_ = setupButton("RemoveButton", &Row::remove, localized("btnDelete"));
    visit_ = setupButton("VisitButton", &Row::visit, localized("btnVisit"));
}

void NeighboursWindowIconType1::onRefresh() {
    NeighbourRowBase::onRefresh();
    if (!data()) return;
    const GameUser& user = *data();
    const bool asks = user.neighbourhoodRequestReceived();
    // An incoming request shows one of the two accept buttons: the usual one while there is room,
    // the other when there is none. Without a request both are hidden.
    const bool fits = asks && NeighborsManager::instance().canAddNeighbour();
    inactive_->setActive(!user.isActivePlayer);
    accept_->setActive(fits);
    disabledAccept_->setActive(asks && !fits);
    reject_->setActive(asks);
    cancel_->setActive(user.neighbourhoodRequestSent());
    remove_->setActive(user.isGameNeighbour());
    visit_->setActive(user.isGameNeighbour());
}

void NeighboursWindowIconType1::accept() {
    if (mayAnswerRequests()) NeighborsManager::instance().acceptNeighbourhoodRequest(data()->shortID);
}

void NeighboursWindowIconType1::reject() {
    if (mayAnswerRequests()) NeighborsManager::instance().rejectNeighbourhoodRequest(data()->shortID);
}

void NeighboursWindowIconType1::cancel() {
    NeighborsManager::instance().cancelNeighbourhoodRequest(data()->shortID);
}

// By the time of the answer the row may show somebody else.
void NeighboursWindowIconType1::remove() {
    // Comes before the question, so that nobody is asked to confirm a removal that then isn't
    // sent.
    if (isOnlyDoneAtHome(Command::REMOVE_NEIGHBOUR)) return;
    MessageBoxUtil::askAreYouSure(localized("shure_remove_neighbor"), [shortID = data()->shortID] {
        NeighborsManager::instance().removeNeighbour(shortID);
    });
}

void NeighboursWindowIconType1::visit() {
    LocationManager::instance().viewFriendLocation(*data());
}

void NeighboursWindowIconType2::initResourcesIcon() {
    NeighbourRowBase::initResourcesIcon();
    setupButton("AddButton", &NeighboursWindowIconType2::add, localized("btnAdd"));
}

void NeighboursWindowIconType2::add() {
    // The manager checks room and ties again, so a row that is out of date sends no request to
    // somebody already known as a neighbour.
    NeighborsManager::instance().sendNeighbourhoodRequest(data()->shortID);
}

}  // namespace wrenholt
