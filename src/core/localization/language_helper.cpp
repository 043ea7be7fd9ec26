#include "core/localization/language_helper.h"

#include "core/data/string_helper.h"
#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"
#include "platform/login/api_manager.h"

namespace wrenholt {

std::string LanguageHelper::replaceSelector(std::string_view text, std::string_view selector, size_t value) {
    const std::string start = fmt::format("[{}:", selector);
    std::string result;
    for (size_t found = text.find(start); found != text.npos; found = text.find(start)) {
        const size_t end = text.find(']', found);
        if (end == text.npos) break;
        result += text.substr(0, found);
        std::string_view forms = text.substr(found + start.size(), end - found - start.size());
        // A text with too few forms keeps to its last one.
        for (size_t i = 0; i < value && forms.find('|') != forms.npos; i++)
            forms.remove_prefix(forms.find('|') + 1);
        result += forms.substr(0, forms.find('|'));
        text.remove_prefix(end + 1);
    }
    return result.append(text);
}

std::string LanguageHelper::getCorrectEditTextForDisplay(const std::string& text) {
    if (GameContext::text->isJapaneseLanguage() || GameContext::apiManager->isJapanNetwork()) return text;
    constexpr std::string_view SPECIAL_SYMBOL_FOR_PERSIAN = ".ntr.";
    return StringHelper::replaceAll(text, SPECIAL_SYMBOL_FOR_PERSIAN, "");
}

}  // namespace wrenholt
