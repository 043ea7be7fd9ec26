/*
 * Turns a number into text with the decimal mark of the device's language: points become commas
 * unless the language is en_US or ja_JP. GameContext::apiManager and its platform must exist by
 * then.
 */
#include "core/localization/platform_culture_converter.h"

#include <algorithm>

#include "core/startup/game_context.h"
#include "platform/login/api_manager.h"
#include "tessel/data/numbers.h"

namespace wrenholt {

std::string PlatformCultureConverter::toCurrentUiCultureString(double number) {
    std::string text = tessel::numberText(number);
    const std::string locale = GameContext::apiManager->platform->systemLanguage();
    if (locale != "en_US" && locale != "ja_JP") std::ranges::replace(text, '.', ',');
    return text;
}

}  // namespace wrenholt
