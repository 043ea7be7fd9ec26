/*
 * Runs the form in which a union's emblem, language, type, minimum level and texts are chosen. The
 * emblem and the language live in the scroll positions of four pickers, the rest in fields, and
 * settings() gathers both into the values to send. Whatever the player changes ends in refresh(),
 * which redraws the form from that state. Pages built on this form supply the texts for empty
 * fields and may change the settings.
 */
#include "social/unions/windows/membership/union_form_window_part.h"

#include <numeric>

#include "core/data/url_variables.h"
#include "core/localization/language_helper.h"
#include "core/startup/shortcuts.h"
#include "platform/users/game_user.h"
#include "social/unions/union_manager.h"
#include "social/unions/windows/membership/edit_union_name_and_description_window.h"
#include "social/unions/windows/membership/union_facts.h"
#include "social/unions/windows/union_looks.h"
#include "tessel/data/format.h"
#include "ui/windows/message_box_util.h"

namespace wrenholt {

// Gives 0 to last, both included: 3 makes 0, 1, 2, 3. A last of -1 or less makes an empty list. As
// each number equals its place, a picker's scroll index can serve directly as the emblem's index.
static std::vector<int> numbersUpTo(int last) {
    std::vector<int> numbers(std::max(last + 1, 0));
    std::iota(numbers.begin(), numbers.end(), 0);
    return numbers;
}

void UnionFormWindowPart::initResources() {
    for (const auto& [element, key] : {std::pair{"UnionEmblemTitleText", "unionEmblemTitle"},
                                       {"UnionSettingTitleText", "unionParametersTitle"},
                                       {"UnionTypeText", "unionTypeText"},
                                       {"UnionMembersMinLevelText", "unionMinLevelText"},
                                       {"UnionPriorityLanguageText", "unionPriorityLanguageText"}})
        getTextField(element)->setText(localized(key));
    // The lowest level allowed, so the form starts out open to as many players as it can be.
    minimumLevel = UnionManager::unionAccessLevel();

    initPicker(borders_, "EmblemBorder");
    initPicker(backgrounds_, "EmblemBackground");
    initPicker(images_, "EmblemImage");
    initPicker(languages_, "UnionPriorityLanguage");
    // The pickers must be attached before they are filled, and filled before the next line can
    // scroll to a language.
    showPickers();
    languages_.scrollAtData(languageOfTheGame());

    using Form = UnionFormWindowPart;
    const ButtonSettings arrow{.quickTaps = true};
    // There are just two types, so both arrows do the same: they switch to the other one.
    setupButton("UnionTypeLeftArrow", &Form::changeUnionTypeHandler, {}, arrow);
    setupButton("UnionTypeRightArrow", &Form::changeUnionTypeHandler, {}, arrow);
    setupButton("UnionMembersMinimumLevelLeftArrow", &Form::decreaseMinimumUserLevelHandler, {}, arrow);
    setupButton("UnionMembersMinimumLevelRightArrow", &Form::increaseMinimumUserLevelHandler, {}, arrow);
    setupButton("EditUnionNameButton", &Form::editUnionNameButtonClickHandler);
    setupButton("EditUnionDescriptionButton", &Form::editUnionDescriptionButtonClickHandler);
}

template <class Icon>
void UnionFormWindowPart::initPicker(ScrollablePanel<Icon>& picker, const std::string& element) {
    const Ref<IJXObject> left = getChild(element + "LeftArrow"), right = getChild(element + "RightArrow");
    picker.attachPanel(getChild(element + "Anchor"));
    picker.attachArrows(left, right);
    // Scrolling is what changes the choice, so each scroll redraws the form and with it the
    // finished emblem.
    picker.onScrollCallback.add(this, &WindowPart::refresh);
    // Remembered so that showPickers() can hide the arrows of all the pickers when the player may
    // not edit.
    pickerArrows_.insert(pickerArrows_.end(), {left, right});
}

void UnionFormWindowPart::showPickers() {
    borders_.show(numbersUpTo(UnionManager::unionEmblemBorderMaxIndex()));
    backgrounds_.show(numbersUpTo(UnionManager::unionEmblemBackgroundMaxIndex()));
    images_.show(numbersUpTo(UnionManager::unionEmblemImageMaxIndex()));
    languages_.show(UnionManager::unionSupportedLanguages());
    // This comes after the panels are shown, so that hiding has the last word on their arrows.
    if (!mayEdit())
        for (const Ref<IJXObject>& arrow : pickerArrows_)
            arrow->setActive(false);
}

void UnionFormWindowPart::onRefresh() {
    showPickers();
    emblemPictures_.show(emblem(), movie(), "DoneEmblem");
    showUnionText(getTextField(nameElement_), name);
    showUnionText(getTextField(descriptionElement_), description);

    // Texts need a second permission besides that to edit the form, so the type and the level may
    // be open to change while these two buttons are hidden.
    const bool mayEditTexts = mayEdit() && UnionManager::isAvailableToEditUnionDescription();
    getChild("EditUnionNameButton")->setActive(mayEditTexts);
    getChild("EditUnionDescriptionButton")->setActive(mayEditTexts);
    getChild("OpenUnionTypeIcon")->setActive(unionType == UnionType::OPEN_UNION_TYPE);
    getChild("CloseUnionTypeIcon")->setActive(unionType == UnionType::CLOSE_UNION_TYPE);
    getChild("UnionTypeLeftArrow")->setActive(mayEdit());
    getChild("UnionTypeRightArrow")->setActive(mayEdit());
    getTextField("UnionMembersMinimumLevelText")->setText(std::to_string(minimumLevel));
    // The arrows mark the ends of the range. With a lowest level of 10 and a player of level 25,
    // the left one vanishes at 10 and the right one at 25, so nobody can ask for more than his own
    // level.
    getChild("UnionMembersMinimumLevelLeftArrow")
        ->setActive(mayEdit() && minimumLevel > UnionManager::unionAccessLevel());
    getChild("UnionMembersMinimumLevelRightArrow")->setActive(mayEdit() && minimumLevel < player().level);
}

// ---- What it says ----

UnionEmblem UnionFormWindowPart::emblem() const {
    // The emblem isn't stored anywhere else: it is read from where the pickers stand, in the order
    // border, background, image.
    return {borders_.currentScrollIndex(), backgrounds_.currentScrollIndex(), images_.currentScrollIndex()};
}

void UnionFormWindowPart::setEmblem(const UnionEmblem& emblem) {
    UnionEmblem known;  // the setters keep it within what there is
    known.setBorderIndex(emblem.borderIndex());
    known.setBackgroundIndex(emblem.backgroundIndex());
    known.setImageIndex(emblem.imageIndex());
    // Scrolling needs filled pickers, so call setEmblem() only after initResources().
    borders_.scrollAtDataIndex(known.borderIndex());
    backgrounds_.scrollAtDataIndex(known.backgroundIndex());
    images_.scrollAtDataIndex(known.imageIndex());
}

URLVariables UnionFormWindowPart::settings() const {
    // Taken once, so that the three indices below come from the same emblem.
    const UnionEmblem picked = emblem();
    return {{"union_name", name},
            {"union_description", description},
            {"union_level", minimumLevel},
            {"union_type", static_cast<int>(unionType)},
            {"union_priority_language", language()},
            {"union_frame", picked.borderIndex()},
            {"union_background", picked.backgroundIndex()},
            {"union_picture", picked.imageIndex()}};
}

bool UnionFormWindowPart::checkSettings() const {
    // settings() is virtual, so the check covers what a derived page has changed in it. On failure
    // the player gets the message here, and the caller has only to stop.
    if (UnionManager::checkUnionSettings(settings())) return true;
    MessageBoxUtil::showMessage(
        tessel::formatText(localized("unionMsgErrorName"), UnionManager::unionNameMaxLength()));
    return false;
}

// ---- Changing it ----

void UnionFormWindowPart::changeUnionTypeHandler() {
    unionType =
        unionType == UnionType::OPEN_UNION_TYPE ? UnionType::CLOSE_UNION_TYPE : UnionType::OPEN_UNION_TYPE;
    refresh();
}

void UnionFormWindowPart::changeMinimumLevel(int change) {
    // There is no check of the range here: it rests on the arrows that onRefresh() hides at both
    // ends, so the refresh must follow each change.
    minimumLevel += change;
    refresh();
}

void UnionFormWindowPart::editUnionNameButtonClickHandler() {
    // The form may be gone by the time the player saves, hence whileAlive(). The text for an empty
    // name is worked out only then, not when the window opens.
    openEditUnionNameWindow(
        whileAlive(this, [this](const std::string& typed) { saveText(name, typed, nameIfEmpty()); }));
}

void UnionFormWindowPart::editUnionDescriptionButtonClickHandler() {
    openEditUnionDescriptionWindow(whileAlive(
        this, [this](const std::string& typed) { saveText(description, typed, descriptionIfEmpty()); }));
}

void UnionFormWindowPart::saveText(std::string& text, const std::string& typed, const std::string& ifEmpty) {
    // The stored form of an empty text may still hold a mark, so typed.empty() would miss it. The
    // text is turned back into what is displayed for the test alone; what is kept is the stored
    // form, or the substitute if nothing was written.
    text = LanguageHelper::getCorrectEditTextForDisplay(typed).empty() ? ifEmpty : typed;
    refresh();
}

}  // namespace wrenholt
