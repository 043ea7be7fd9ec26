// Rules of languages that a text by its key doesn't cover.
// TODO(core/localization): forms for numbers, names with amounts, prices, fonts
#pragma once

#include <string>
#include <string_view>

namespace wrenholt {

class LanguageHelper {
public:
    // "[sex:She|He] sent it" gives "He sent it" for the value 1.
    static std::string replaceSelector(std::string_view text, std::string_view selector, size_t value);
    // A text that a player typed, without the mark of texts in Persian.
    static std::string getCorrectEditTextForDisplay(const std::string& text);
    // 1 is a man.
    static std::string replaceSelectorForGender(std::string_view text, int sex) {
        return replaceSelector(text, "sex", sex == 1);
    }
};

}  // namespace wrenholt
