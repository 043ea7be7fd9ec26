/*
 * Ranks unions by the chosen tab and language, and shows the player's own union apart from the
 * list. A change of tab or language leads to a refresh, which stops the old countdown, asks for
 * the tops that weren't requested yet and shows the rows there are. The tab's data is the rate
 * key, and together with the language it tells which top is meant. The same view draws a union in
 * the list and the player's own; it is attached once and then filled as often as needed.
 */
#include "social/unions/windows/unions_top_page.h"

#include "core/data/date.h"
#include "core/startup/shortcuts.h"
#include "social/unions/union_manager.h"
#include "ui/windows/ui_layout_helper.h"

namespace wrenholt {

// ---- A union ----

void TopUnionView::attach(const Ref<IJXObject>& view) {
    view_ = view;
    // The union is looked up at the click, so the explanation fits the one shown last. show() must
    // have set it by then.
    explainOnClick(view->getChild("UnionPriorityLanguageFlagAnchor"), this,
                   [this] { return UnionManager::getUnionPriorityLanguageDescription(*union_); });
    explainOnClick(view->getChild("UnionPlaceContainer"), this,
                   [] { return localized("unionTopPlaceText"); });
    explainOnClick(view->getChild("UnionPointsContainer"), this, [] { return localized("unionPointsText"); });
}

void TopUnionView::show(const UnionPointer& unionModel, int place, int64_t points,
                        const std::string& pointsIconUrl) {
    // Kept first, as the lines below and the click on the flag read it.
    union_ = unionModel;
    showUnionPlace(view_, "UnionPlaceText", place);
    emblem_.show(union_->emblem, view_, "UnionEmblem");
    flag_.show(flagUrl(*union_), view_->getChild("UnionPriorityLanguageFlagAnchor"), {49, 48});
    pointsIcon_.show(pointsIconUrl, view_->getChild("UnionPointsIcon"), {66, 66});
    showUnionText(view_->getChild<TesselTextFieldJXObject>("UnionNameText"), union_->fullUnionName);
    view_->getChild<TesselTextFieldJXObject>("UnionPointsText")->setText(std::to_string(points));
}

void TopUnionsListItemIcon::initResourcesIcon() {
    union_.attach(loadedView());
    ButtonHelper::setupButton(getChild("UnionInfoButton"), this,
                              [this] { UnionManager::instance().openUnionInfoWindow(data().unionModel); });
}

void TopUnionsListItemIcon::onRefresh() {
    const auto& [unionModel, place, points, icon] = data();
    // Negative points mean that the row has none of its own: with -1 and a total score of 5200, it
    // shows 5200.
    union_.show(unionModel, place, points < 0 ? unionModel->totalScore : points, icon);
}

// ---- The page ----

void UnionsTopWindowPart::initResources() {
    getTextField("PlayerUnionText")->setText(localized("yourUnionText"));
    playerUnion_.attach(getChild("PlayerUnionContainer"));

    // The data of a tab is its rate key. The fixed key for cups comes first, then the contests
    // from the settings, and an empty key at the end stands for all time.
    std::vector<WindowSubTabData> tabs = {{localized("winCupContestButtonText"), UnionTops::TOTAL_WIN_CUP}};
    for (const tessel::Json& rate : UnionTops::ratesData())
        tabs.push_back({localized(rate["rate_key"].asText()), rate["rate_key"].asText()});
    tabs.push_back({localized("allTimeContestButtonText"), ""});
    subTabs_.attachPanel(getChild("TabAnchor"));
    subTabs_.attachArrows(getChild("TabsLeftArrow"), getChild("TabsRightArrow"));
    subTabs_.show(std::move(tabs));
    // Connected after the tabs were filled, so that filling them can't start a refresh while the
    // list and the languages below are still unattached.
    subTabs_.onTabChanged.add(this, &UnionsTopWindowPart::refresh);

    unions_.attachPanel(getChild("TopUnionsListAnchor"));
    unions_.attachArrows(getChild("TopUnionsListTopArrow"), getChild("TopUnionsListBottomArrow"));
    languages_.attach(getChild("ShowTopUnionsByLanguageButton"),
                      getChild("ShowTopUnionsByLanguageContainer"));
    languages_.onChosen.add(this, &UnionsTopWindowPart::refresh);
}

void UnionsTopWindowPart::alignPosition() {
    UiLayoutHelper::alignElementPosition(getChild("BottomContentContainer"),
                                         ElementHorizontalPosition::Center,
                                         ElementVerticalPosition::BottomCorner);
}

void UnionsTopWindowPart::onRefresh() {
    // The countdown belongs to the tab shown before. It is stopped and hidden first, since the new
    // one may be no contest and then wouldn't start its own.
    contestTimer_.clearCountDown();
    getChild("TimerTextContainer")->setActive(false);
    languages_.refresh();
    loadTops();
    showTop();
}

// All kinds for the language, so that the other tabs are there at once.
void UnionsTopWindowPart::loadTops() const {
    UnionTops& tops = UnionManager::instance().tops;
    // Comes before the checks below, so that they go by what is left after it.
    tops.tryCleanUnionsTop();
    // This runs at every refresh; isRequested() keeps a top from being asked for again each time.
    for (const WindowSubTabData& tab : subTabs_.itemsData())
        if (const UnionTop top{tab.data.as<>(), languages_.language()}; !tops.isRequested(top))
            tops.startLoad(top);
}

// The cups and the all-time top have no end, so they get no countdown.
bool UnionsTopWindowPart::isContest() const {
    const std::string rate = top().rateKey;
    return !rate.empty() && rate != UnionTops::TOTAL_WIN_CUP;
}

void UnionsTopWindowPart::showTop() {
    const std::vector<TopUnionsListItemData>& rows = UnionManager::instance().tops.rows(top());
    // Hidden until showPlayerUnion() decides otherwise, so that nothing of the last top remains if
    // it returns early or there are no rows.
    getChild("PlayerUnionTextContainer")->setActive(false);
    getChild("PlayerUnionContainer")->setActive(false);
    if (rows.empty()) return showInstead(localized("unionEmptyAllUnionsPanelTitle"));
    getChild("NotFoundContainer")->setActive(false);
    getChild("TopUnionsListContainer")->setActive(true);
    unions_.show(rows);
    showPlayerUnion();
    if (isContest()) countDown();
}

void UnionsTopWindowPart::showInstead(const std::string& text) {
    getTextField("NotFoundText")->setWrapAndFitText(text);
    getChild("NotFoundContainer")->setActive(true);
    getChild("TopUnionsListContainer")->setActive(false);
}

// It isn't among the unions of another language.
void UnionsTopWindowPart::showPlayerUnion() {
    const UnionManager& unions = UnionManager::instance();
    const UnionPointer own = unions.playerUnion();
    // Both are checked, as the player may have a union whose data isn't there.
    if (!player().hasUnion() || !own) return;
    if (languages_.language() != UnionTop::WORLD && languages_.language() != unionLanguage(*own)) return;

    // There is at least one row here, because showTop() returns before this call when there are
    // none. The icon of the points is taken from the first row, which works even if the player's
    // union isn't listed.
    const std::vector<TopUnionsListItemData>& rows = unions.tops.rows(top());
    const int place = unions.tops.place(top(), *own);
    // It knows its score in one contest only, but may have earned more there since the top was made.
    const int64_t told = place > 0 ? rows[place - 1].totalScoreByRateItem : 0;
    // In a contest the larger score counts: with 120 in the top and 150 in the union itself, 150
    // is shown. Otherwise the union's own totals are used, the score for the empty key and the
    // cups for the other.
    const int64_t points = isContest()             ? std::max(told, own->contestUnionLike)
                           : top().rateKey.empty() ? own->totalScore
                                                   : own->totalWinCup;
    getChild("PlayerUnionTextContainer")->setActive(true);
    getChild("PlayerUnionContainer")->setActive(true);
    playerUnion_.show(own, place > 0 ? place : PLACE_BEYOND_THE_TOP, points, rows.front().pointsIconUrl);
}

// When the contest has ended, its prizes are worked out, and there is nothing to see until the next top.
void UnionsTopWindowPart::countDown() {
    const std::string rate = top().rateKey;
    // The end must be set before the countdown starts, as the seconds are counted towards it.
    contestTimer_.updateTick(UnionTops::contestEnd(rate, UnionTops::getCurrentContestIdByRateKey(rate)));
    contestTimer_.startCountDown([this](int64_t seconds) {
        if (!isActive()) return contestTimer_.clearCountDown();  // another tab was chosen
        // At 0 the timer is hidden, and the lines after the return replace the list and the
        // player's union with the message about the prizes.
        getChild("TimerTextContainer")->setActive(seconds > 0);
        if (seconds > 0)
            return getTextField("TimerText")
                ->setText(Date::getFormattedTimeTickString(seconds, DateFormattedTimeType::COLON));
        // Stopped here, so that the message isn't set again with further ticks.
        contestTimer_.clearCountDown();
        getChild("PlayerUnionTextContainer")->setActive(false);
        getChild("PlayerUnionContainer")->setActive(false);
        showInstead(localized("unionContestRewardsCalculate"));
    });
}

}  // namespace wrenholt
