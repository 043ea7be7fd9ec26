/*
 * Lists the players who ask to join the player's union, the highest score first, with buttons to
 * vote on them and to accept or reject them. Both the list and the count in the tab's badge come
 * from candidates(), which reads the union anew at each call. The rows keep no state of their own
 * about a vote or a decision: they pass the tap to UnionManager, and what has changed is seen at
 * the next refresh.
 */
#include "social/unions/windows/membership/union_candidates_window_part.h"

#include "core/startup/shortcuts.h"
#include "platform/users/game_user.h"
#include "social/unions/union_manager.h"
#include "ui/windows/ui_layout_helper.h"

namespace wrenholt {

// ---- A candidate ----

void UnionCandidatesListItemIcon::initResourcesIcon() {
    using Row = UnionCandidatesListItemIcon;
    // These are the elements of the row's layout that the portrait fills in.
    portrait_.attach(loadedView(), {"CandidatePhotoAnchor", "CandidateLevelText", "CandidateNameText"});
    setupButton("CandidateAcceptButton", &Row::accept);
    setupButton("CandidateDeleteButton", &Row::reject);
    setupButton("CandidateLikeButton", &Row::like);
    setupButton("CandidateDislikeButton", &Row::dislike);
    setupButton("CandidateInfoButton", &Row::openInfo);
}

void UnionCandidatesListItemIcon::onRefresh() {
    const GameUser& candidate = *data();
    portrait_.show(candidate, "\n");
    getChild("OfflineCandidateStatusIcon")->setActive(!candidate.isActivePlayer);
    getTextField("UnionPointsText")->setText(std::to_string(candidate.unionScore));
    getTextField("CandidateLikeCountText")->setText(std::to_string(candidate.unionLike));
    getTextField("CandidateDislikeCountText")->setText(std::to_string(candidate.unionDisLike));
    // Only the owner decides, so for others these two look grey. Both branches are needed: a row
    // that was greyed before must lose the filter once the player owns the union.
    for (const char* name : {"CandidateAcceptButton", "CandidateDeleteButton"})
        if (player().isUnionOwner())
            getImage(name)->deleteGreyFilter();
        else
            getImage(name)->applyGreyFilter();
}

// The row's buttons act on whatever candidate data() holds at the moment of the tap, not on the
// one it held when they were set up.
void UnionCandidatesListItemIcon::accept() {
    UnionManager::instance().unionProcessPendingUser(*data(), UnionManager::Decision::accept);
}

void UnionCandidatesListItemIcon::reject() {
    UnionManager::instance().unionProcessPendingUser(*data(), UnionManager::Decision::reject);
}

void UnionCandidatesListItemIcon::like() {
    UnionManager::instance().unionProcessUserLike(*data(), UnionManager::Vote::like);
}

void UnionCandidatesListItemIcon::dislike() {
    UnionManager::instance().unionProcessUserLike(*data(), UnionManager::Vote::dislike);
}

void UnionCandidatesListItemIcon::openInfo() {
    UnionManager::instance().openUserInfoWindow(*data());
}

// ---- The page ----

static std::vector<GameUser*> candidates() {
    // A player without a union has no candidates, so the result is then empty rather than an
    // error.
    const UnionPointer own = UnionManager::instance().playerUnion();
    std::vector<GameUser*> candidates;
    if (own) candidates = own->unionCandidatesUsers();
    // Sorts a copy and leaves the union's own list in its order. Scores of 40, 70 and 40 become
    // 70, 40, 40, and the two equal ones keep their order. The pointers don't own the users.
    std::ranges::stable_sort(candidates, std::greater(), &GameUser::unionScore);
    return candidates;
}

std::string getUnprocessedRequests() {
    // A candidate counts as long as the player can still vote on him, whether or not the owner has
    // decided.
    const auto count = std::ranges::count_if(candidates(), [](const GameUser* candidate) {
        return UnionManager::instance().likeDislikeAvailable(candidate->farmID());
    });
    // With nothing left to vote on the text is empty, not "0".
    return count > 0 ? std::to_string(count) : "";
}

void UnionCandidatesWindowPart::initResources() {
    subTabs_.attachPanel(getChild("TabAnchor"));
    // The badge is given as a function, not as a text, so that it can be counted again whenever
    // the tab is refreshed.
    subTabs_.show({{.tabText = localized("requestsTabText"),
                    .data = SubTab::REQUESTS,
                    .getNotificationMessage = [] { return getUnprocessedRequests(); }}});
    candidatesList_.attachPanel(getChild("CandidatesListAnchor"));
    candidatesList_.attachArrows(getChild("CandidatesListTopArrow"), getChild("CandidatesListBottomArrow"));
    getTextField("NotFoundText")->setWrapAndFitText(localized("unionCandidatesRequestsEmptyText"));
}

void UnionCandidatesWindowPart::onRefresh() {
    std::vector<GameUser*> shown = candidates();
    // Has to be asked before the list is moved into the panel below.
    getChild("NotFoundContainer")->setActive(shown.empty());
    candidatesList_.show(std::move(shown));
    subTabs_.refreshPageContent();  // its badge
}

void UnionCandidatesWindowPart::alignPosition() {
    UiLayoutHelper::alignElementPosition(getChild("TabsContainer"), ElementHorizontalPosition::Center,
                                         ElementVerticalPosition::TopCorner);
}

}  // namespace wrenholt
