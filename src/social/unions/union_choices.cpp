// What a union's owner may choose for it.

#include "core/data/number_helper.h"
#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "platform/login/api_manager.h"
#include "platform/users/game_user.h"
#include "social/unions/union_manager.h"
#include "tessel/data/numbers.h"
#include "tessel/data/unicode.h"

namespace wrenholt {

// The order of the setting is kept, because a union stores its language as a place in this list: a
// unionPriorityLanguage of 2 means the third entry. Reordering the setting would give existing
// unions another language.
std::vector<std::string> UnionManager::unionSupportedLanguages() {
    std::vector<std::string> languages;
    for (const tessel::Json& language : settings()["union_supported_languages"])
        languages.push_back(language.asText());
    return languages;
}

std::string UnionManager::getUnionPriorityLanguageDescription(const Union& unionModel) {
    const std::vector<std::string> languages = unionSupportedLanguages();
    const int index = unionModel.unionPriorityLanguage;
    // The number belongs to the union and the list to the settings, so the two may disagree; a
    // place outside the list shows the title alone. With three languages, 0 to 2 get a second
    // line, while -1 and 3 don't.
    if (index < 0 || index >= std::ssize(languages)) return localized("unionChatLanguageTitleText");
    return localized("unionChatLanguageTitleText") + "\n" + localized(languages[index] + "LanguageText");
}

// There the network would have to look over what he writes.
bool UnionManager::isAvailableToEditUnionDescription() {
    return !GameContext::apiManager->isJapanNetwork();
}

bool UnionManager::checkUnionSettings(const URLVariables& settings) {
    // Both ends count, and text that doesn't read as a number fails like a number out of range. If
    // the language list is empty, last is -1 and nothing passes.
    const auto isWithin = [&](std::string_view name, int first, int last) {
        const auto number = tessel::readNumber<int>(settings[name]);
        return number && *number >= first && *number <= last;
    };
    const std::string& name = settings["union_name"];
    const auto level =
        tessel::readNumber<int>(LocalizationManager::PersianToEnglish(settings["union_level"]));
    // Trimming only tells whether the name is more than blanks; its length is measured with them.
    // The level has to be tested for a value before it is compared, and it may not exceed the
    // player's own.
    return !tessel::trimmed(name).empty() &&
           std::cmp_less_equal(tessel::utf16Length(name), unionNameMaxLength()) &&
           std::cmp_less_equal(tessel::utf16Length(settings["union_description"]),
                               unionDescriptionMaxLength()) &&
           level && *level >= unionAccessLevel() && *level <= player().level &&
           isWithin("union_type", 0, 1) &&
           isWithin("union_priority_language", 0, static_cast<int>(unionSupportedLanguages().size()) - 1) &&
           isWithin("union_frame", 0, unionEmblemBorderMaxIndex()) &&
           isWithin("union_background", 0, unionEmblemBackgroundMaxIndex()) &&
           isWithin("union_picture", 0, unionEmblemImageMaxIndex());
}

}  // namespace wrenholt
