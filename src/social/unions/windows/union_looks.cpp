/*
 * Turns the stored data of unions and their members into pictures and texts. The emblem is drawn
 * by a class that keeps its pictures; the rest are free functions without state, which make a
 * picture's address or a localized text of a language or a role. A language or role they don't
 * know gives an empty address. Views are found by the names of their children, so the layouts must
 * have these.
 */
#include "social/unions/windows/union_looks.h"

#include "core/localization/language_helper.h"
#include "core/localization/localization_manager.h"
#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "social/unions/union_manager.h"
#include "tessel/font/markup.h"
#include "ui/controls/button_helper.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

// ---- The emblem ----

void UnionEmblemPictures::show(const UnionEmblem& emblem, const Ref<IJXObject>& view,
                               std::string_view prefix) {
    // The prefix and the name together are the child's name: "UnionEmblem" and "BorderAnchor" give
    // "UnionEmblemBorderAnchor".
    const auto anchor = [&](std::string_view name) {
        return view->getChild(fmt::format("{}{}", prefix, name));
    };
    border_.show(emblem.borderUrl(), anchor("BorderAnchor"), sizes_.border);
    topImage_.show(emblem.topImageUrl(), anchor("ImageTopLayerAnchor"), sizes_.image);
    mask_.show(emblem.maskUrl(), anchor("BackgroundMaskAnchor"), sizes_.mask);
    // The background and the lower image are put inside the mask's view, so without that view
    // there is nowhere to put them.
    if (!mask_.view()) return;
    mask_.view()->setMask(true);
    background_.show(emblem.backgroundUrl(), mask_.view(), sizes_.background);
    bottomImage_.show(emblem.bottomImageUrl(), mask_.view(), sizes_.image);
}

void showUnionText(const Ref<TesselTextFieldJXObject>& field, std::string_view stored) {
    LanguageHelper::setCorrectNotTranslatedProperty(*field, stored);
    // Escaping comes last, on the text as it will be displayed, so that markup in a name shows as
    // plain characters.
    field->setText(tessel::escapeMarkup(LanguageHelper::getCorrectEditTextForDisplay(stored)));
}

// ---- The language ----

std::string unionLanguage(const Union& unionModel) {
    const std::vector<std::string> languages = UnionManager::unionSupportedLanguages();
    const int index = unionModel.unionPriorityLanguage;
    // The union stores an index into the settings' list. With three languages 0 to 2 are valid; -1
    // or 3 gives an empty string.
    return index >= 0 && index < std::ssize(languages) ? languages[index] : "";
}

std::string languageOfTheGame() {
    return GameContext::text->getUserLocale().substr(0, 2);
}

std::string flagUrl(const std::string& language) {
    return language.empty() ? "" : ResourcePaths::getGuiUrl(fmt::format("unions/{}_flag.png", language));
}

// ---- A member ----

namespace {

struct RoleLook {
    const char* picture;
    const char* textKey;
};

// Null for somebody who isn't in a union yet.
const RoleLook* lookOf(UnionUserStatus role) {
    // Indexed by the value of the role, so the order must follow UnionUserStatus from 0 on. It is
    // static because a pointer into it is returned.
    static constexpr RoleLook MEMBERS[] = {{"owner", "unionStatusCreater"},
                                           {"ceo", "unionStatusCEO"},
                                           {"member", "unionStatusUser"},
                                           {"beginner", "unionStatusNewer"}};
    const int index = static_cast<int>(role);
    return index >= 0 && index < std::ssize(MEMBERS) ? &MEMBERS[index] : nullptr;
}

}  // namespace

std::string unionRoleUrl(UnionUserStatus role) {
    const RoleLook* look = lookOf(role);
    return look ? ResourcePaths::getGuiUrl(fmt::format("unions/{}.png", look->picture)) : "";
}

std::string getRoleDescription(UnionUserStatus role, RoleText text) {
    const RoleLook* look = lookOf(role);
    if (!look) return localized("unionRoleText");
    const std::string& brief = localized(look->textKey);
    // For a member the full text is "unionStatusUser", a line break and "unionStatusUserDesc",
    // both localized.
    return text == RoleText::brief ? brief : brief + "\n" + localized(fmt::format("{}Desc", look->textKey));
}

void showUnionPlace(const Ref<IJXObject>& view, std::string_view numberText, int place) {
    // The medal counts along with the names: place 2 is compared with 1, 2 and 3, and the second
    // icon alone is shown.
    for (int medal = 1; const char* name : {"FirstPlaceIcon", "SecondPlaceIcon", "ThirdPlaceIcon"})
        view->getChild(name)->setActive(place == medal++);
    const Ref<TesselTextFieldJXObject> number = view->getChild<TesselTextFieldJXObject>(numberText);
    number->setActive(place < 1 || place > 3);
    number->setText(std::to_string(place));
}

// The text is made at the click and tells the state of that moment, so what the function captures
// must still be alive then.
void explainOnClick(const Ref<IJXObject>& picture, tessel::Trackable* owner,
                    std::function<std::string()> explanation) {
    ButtonHelper::setupButton(picture, owner, [explanation = std::move(explanation)] {
        WindowProvider::showVuzuvuDialogWindow(explanation());
    });
}

}  // namespace wrenholt
