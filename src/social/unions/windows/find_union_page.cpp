/*
 * Fills a page with cards of unions, either those suggested to the player or those found by a
 * search, and isPreferredUnionsList_ says which. A search by name or one finished in the options
 * window turns the flag off, and cancelling turns it on again. Each of them then calls refresh(),
 * upon which onRefresh() picks the list, passes it through unionsToOffer() and hands the rest to
 * the cards. Opening the name box closes the language chooser, and the other way round.
 */
#include "social/unions/windows/find_union_page.h"

#include "core/startup/shortcuts.h"
#include "social/unions/union_manager.h"
#include "tessel/data/unicode.h"
#include "ui/windows/ui_layout_helper.h"

namespace wrenholt {

static bool isActiveUnion(const Union::Users& users) {
    // Halving in whole numbers still asks for a true majority: of 5 users 5 / 2 is 2, so 3 must
    // play, and of 4 users it is 3 as well. A union without users gives 0 > 0 and is left out.
    return std::ranges::count_if(users, &GameUser::isActivePlayer) > std::ssize(users) / 2;
}

std::vector<UnionPointer> unionsToOffer(std::vector<UnionPointer> unions, const std::string& language) {
    // WORLD switches off the test of the language, but not that of activity.
    std::erase_if(unions, [&](const UnionPointer& one) {
        return !isActiveUnion(one->unionActiveUsers()) ||
               (language != UnionTop::WORLD && language != unionLanguage(*one));
    });
    std::ranges::stable_sort(unions, {}, [](const UnionPointer& one) {
        // The minus puts the larger union first within a language: 40 and 25 members become -40
        // and -25. Unions equal in both keep the order in which they came.
        return std::pair(one->unionPriorityLanguage, -one->membersCount);
    });
    return unions;
}

// ---- A union ----

void UnionsListItemIcon::onRefresh() {
    Union& shown = *data();
    emblem_.show(shown.emblem, loadedView());
    flag_.show(flagUrl(shown), getChild("PriorityLanguageFlagAnchor"), {69, 70});
    getTextField("UnionTopPlaceText")->setText(std::to_string(shown.totalScore));
    // This is the size of unionActiveUsers(), whereas unionsToOffer() sorts by membersCount.
    getTextField("UnionMembersCountText")->setText(std::to_string(shown.unionActiveUsers().size()));
    getTextField("UnionMaxMembersCountText")->setText(fmt::format("/{}", shown.maxMembers));
    getChild("CloseUnionIcon")->setActive(shown.isClosedUnion());
    getChild("OpenUnionIcon")->setActive(!shown.isClosedUnion());
    getTextField("UnionMembersMinLevelText")->setText(std::to_string(shown.unionMemberMinLevel));
    showUnionText(getTextField("UnionNameText"), shown.fullUnionName);
}

void UnionsListItemIcon::onMouseClick() {
    UnionManager::instance().openUnionInfoWindow(data());
}

// ---- The page ----

void FindUnionWindowPart::initResources() {
    getTextField("NotFoundText")->setWrapAndFitText(localized("unionsEmptyPanelTitle"));
    unions_.attach(getChild("UnionsListAnchor"), getChild("UnionsListLeftArrow"),
                   getChild("UnionsListRightArrow"));

    languages_.attach(getChild("FindUnionByLanguageButton"), getChild("FindUnionByLanguageContainer"));
    languages_.onOpen.add(this, [this] { getChild("FindUnionByNameContainer")->setActive(false); });
    languages_.onChosen.add(this, &FindUnionWindowPart::refresh);

    getChild("FindUnionByNameContainer")->setActive(false);
    // The input needs the loaded text field, so it can't be made together with the page; hence the
    // optional.
    name_.emplace(getChild("InputTextField"), localized("unionNameText"), UnionManager::unionNameMaxLength());
    setupButton("FindUnionByNameButton", &FindUnionWindowPart::toggleNameBox);
    setupButton("AdvancedSearchButton", &FindUnionWindowPart::openSearchOptions);
    setupButton("StartSearchButton", &FindUnionWindowPart::startSearch, localized("btnOk"));
    setupButton("CancelSearchOptionsButton", &FindUnionWindowPart::cancelSearchOption);
    searchPin_.pin(getChild("SearchContainer"), movie(), ElementHorizontalPosition::RightCorner,
                   ElementVerticalPosition::BottomCorner);
}

void FindUnionWindowPart::alignPosition() {
    searchPin_.align(UiLayoutHelper::Paddings::fixed);
}

void FindUnionWindowPart::onRefresh() {
    UnionManager& manager = UnionManager::instance();
    manager.invokePreferredUnions();
    languages_.refresh();
    getChild("CancelSearchOptionsButton")->setActive(!isPreferredUnionsList_);

    // unionsToOffer() takes its list by value, so erasing and sorting leave foundUnionsData whole,
    // and another language can be chosen without a new search.
    std::vector<UnionPointer> unions =
        unionsToOffer(isPreferredUnionsList_ ? manager.preferredUnionsData() : manager.foundUnionsData,
                      languages_.language());
    // While a search runs, an empty list may only mean that the answer is still to come, so the
    // notice waits. This has to be asked before the list is moved away below.
    getChild("UnionsNotFoundContainer")->setActive(unions.empty() && !manager.unionSearchInProcess);
    unions_.show(std::move(unions));
}

// ---- Searching ----

void FindUnionWindowPart::toggleNameBox() {
    languages_.close();
    getChild("FindUnionByNameContainer")->setActive(!getChild("FindUnionByNameContainer")->active());
}

void FindUnionWindowPart::startSearch() {
    if (UnionManager::instance().unionSearchInProcess) return;
    getChild("FindUnionByNameContainer")->setActive(false);
    const std::string name(tessel::trimmed(name_->text()));
    // A blank name closes the box but leaves the list as it was, since the flag has not been
    // touched yet.
    if (name.empty()) return;
    isPreferredUnionsList_ = false;
    UnionManager::instance().getUnionsByNamePart(name);
    refresh();
}

// They begin anew, unless what was found by them is still shown.
void FindUnionWindowPart::openSearchOptions() {
    getChild("FindUnionByNameContainer")->setActive(false);
    // The player may leave the page before that window answers, so the handler is bound to the
    // page's lifetime.
    UnionManager::instance().openUnionSearchOptionsWindow(
        isPreferredUnionsList_,
        tessel::whileAlive(this, [this](const std::string& namePart) { searchCompletedHandler(namePart); }));
}

void FindUnionWindowPart::searchCompletedHandler(const std::string& namePart) {
    isPreferredUnionsList_ = false;
    name_->setText(namePart);
    refresh();
}

// Runs when the page leaves the scene too, so that it comes back with the suggestions. The flag
// must change before refresh(), or the page would show the found unions, which have just been
// reset.
void FindUnionWindowPart::cancelSearchOption() {
    isPreferredUnionsList_ = true;
    languages_.close();
    getChild("FindUnionByNameContainer")->setActive(false);
    name_->clear();
    UnionManager::instance().resetFoundUnionsData();
    refresh();
}

}  // namespace wrenholt
