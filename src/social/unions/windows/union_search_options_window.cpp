/*
 * Lets the player set up a search for unions and starts it. The type and the numbers live in the
 * window's fields: the buttons change them and call refreshWindow(), and onRefreshWindow() writes
 * them into the view. The name and the language stay in their controls until the search reads
 * them. The controls are made once in initWindowResources(), while initBeforeShow() takes the
 * handler of the current opening and may reset the choices.
 */
#include "social/unions/windows/union_search_options_window.h"

#include "core/startup/shortcuts.h"
#include "economy/rewards/level_up_manager.h"
#include "social/unions/union_manager.h"
#include "social/unions/windows/union_looks.h"
#include "tessel/data/unicode.h"

namespace wrenholt {

void UnionSearchOptionsWindow::initWindowResources() {
    for (const auto& [text, key] : {std::pair{"WindowTitleText", "unionSearchOptionsTitleText"},
                                    {"ChooseUnionTypeTitleText", "unionTypeText"},
                                    {"ChooseUnionMembersLevelTitleText", "unionMemberLevelText"},
                                    {"ChooseUnionPriorityLanguageTitleText", "unionChatLanguageTitleText"},
                                    {"ChooseUnionMembersTitleText", "unionMembersText"}})
        getTextField(text)->setText(localized(key));
    name_.emplace(getChild("InputTextField"), localized("unionNameText"), UnionManager::unionNameMaxLength());

    setupNumber(membersLevel_, "MembersLevelStepper", &UnionManager::unionAccessLevel,
                [] { return LevelUpManager::instance().maxLevel(); });
    // The two counts bound one another: the minimum goes from 1 to the maximum, and the maximum
    // from the minimum to MOST_MEMBERS. With 10 and 10 the first can't go up, nor the second down.
    // The limits are functions, so that a check sees the other count as it is now.
    setupNumber(
        minCount_, "MembersMinCountStepper", [] { return 1; }, [this] { return maxCount_.value; });
    setupNumber(
        maxCount_, "MembersMaxCountStepper", [this] { return minCount_.value; }, [] { return MOST_MEMBERS; });

    languages_.attachPanel(getChild("UnionPriorityLanguageListAnchor"));
    languages_.attachArrows(getChild("UnionPriorityLanguageListLeftArrow"),
                            getChild("UnionPriorityLanguageListRightArrow"));
    for (const char* arrow : {"ChooseUnionTypeLeftArrow", "ChooseUnionTypeRightArrow"})
        setupButton(arrow, &UnionSearchOptionsWindow::changeUnionTypeHandler, {}, {.quickTaps = true});
    setupButton("SearchButton", &UnionSearchOptionsWindow::searchButtonClickHandler, localized("btnSearch"));
    setupButton("CloseButton", &UnionSearchOptionsWindow::closeWindowHandler);
    languages_.show(UnionManager::unionSupportedLanguages());
    // Comes last, as it needs the text input and the filled list of languages.
    resetSearchOptions();
}

// The callbacks keep a reference to the number, so it must stay where it is as long as its stepper
// is used; the three are members of the window. The name is kept as a view, too, and the callers
// pass literals.
void UnionSearchOptionsWindow::setupNumber(Number& number, std::string_view stepperName,
                                           std::function<int()> least, std::function<int()> most) {
    number.stepperName = stepperName;
    number.stepper.emplace(getChild(stepperName))
        .setupCallbacks([&number, most] { return number.value < most(); },
                        [&number, least] { return number.value > least(); },
                        [this, &number](int step) {
                            number.value += step;
                            // Redraws the three numbers together, as a new minimum also changes
                            // how far the maximum may go, and the reverse.
                            refreshWindow();
                        });
}

void UnionSearchOptionsWindow::initBeforeShow() {
    using Handler = std::function<void(const std::string&)>;
    searchCompletedHandler_ = parameters().get<Handler>("searchCompletedHandler");
    if (parameters().get("needResetSearchOptions", false)) resetSearchOptions();
}

// Sets the values alone; their texts and steppers follow in onRefreshWindow().
void UnionSearchOptionsWindow::resetSearchOptions() {
    name_->clear();
    unionType_ = UnionType::OPEN_UNION_TYPE;
    membersLevel_.value = player().level;
    minCount_.value = 1;
    maxCount_.value = MOST_MEMBERS;
    languages_.scrollAtData(languageOfTheGame());
}

void UnionSearchOptionsWindow::onRefreshWindow() {
    const bool isClosed = unionType_ == UnionType::CLOSE_UNION_TYPE;
    getChild("OpenUnionTypeIcon")->setActive(!isClosed);
    getChild("CloseUnionTypeIcon")->setActive(isClosed);
    getTextField("UnionTypeText")->setText(localized(isClosed ? "unionTypeCloseText" : "unionTypeOpenText"));
    for (Number* number : {&membersLevel_, &minCount_, &maxCount_}) {
        getChild(number->stepperName)
            ->getChild<TesselTextFieldJXObject>("TextQuantity")
            ->setText(std::to_string(number->value));
        number->stepper->onRefresh();
    }
}

// Both arrows come here: with two types, either direction leads to the other one.
void UnionSearchOptionsWindow::changeUnionTypeHandler() {
    unionType_ =
        unionType_ == UnionType::OPEN_UNION_TYPE ? UnionType::CLOSE_UNION_TYPE : UnionType::OPEN_UNION_TYPE;
    refreshWindow();
}

void UnionSearchOptionsWindow::searchButtonClickHandler() {
    UnionManager& unions = UnionManager::instance();
    // While another search runs, the tap does nothing and the window stays open.
    if (unions.unionSearchInProcess) return;
    closeWindow();
    const std::string name(tessel::trimmed(name_->text()));
    // The language goes out as the index of the cell in view. That is its index in the settings,
    // because the list was filled with their languages in the same order.
    unions.getUnionsByParameters({{"union_name_part", name},
                                  {"union_type", static_cast<int>(unionType_)},
                                  {"max_member_level", membersLevel_.value},
                                  {"priority_language", languages_.currentScrollIndex()},
                                  {"min_members_count", minCount_.value},
                                  {"max_members_count", maxCount_.value}});
    // The handler is taken out of the member before the call. So it runs at most once for an
    // opening, and if it opens this window again, the new handler isn't overwritten afterwards. It
    // gets the trimmed name: "Wolves" for " Wolves ".
    if (const auto handler = std::exchange(searchCompletedHandler_, {})) handler(name);
}

}  // namespace wrenholt
