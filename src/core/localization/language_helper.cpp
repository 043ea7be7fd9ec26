/*
 * Fits texts, numbers and prices to the player's language: it picks the form of a word after a
 * number or for a person's sex, splits and groups amounts, and chooses fonts. The methods keep no
 * state of their own and read the language, platform and payments from GameContext, which must be
 * set up before those that use it are called. Prices pass through getSplittedCurrency() for the
 * digits and storeCurrency() for the word. Typed Persian text gets a marker when it is saved,
 * which is tested for and removed when it is shown.
 */
#include "core/localization/language_helper.h"

#include "core/data/price_util.h"
#include "core/data/string_helper.h"
#include "core/localization/localization_manager.h"
#include "core/localization/platform_culture_converter.h"
#include "core/localization/utilities.h"
#include "core/startup/game_context.h"
#include "display/views/tessel_text_field_jx_object.h"
#include "objects/characters/avatar_manager.h"
#include "objects/model/item_meta.h"
#include "platform/login/api_manager.h"
#include "platform/wrappers/payments_api_wrapper.h"
#include "tessel/data/numbers.h"
#include "tessel/data/unicode.h"
#include "ui/windows/text_format.h"

namespace wrenholt {
namespace {

constexpr std::string_view japaneseFont = "/font/KosugiMaru-Regular.ttf";
// Saved texts carry this marker, so after a change older ones would show it to the players.
constexpr std::string_view SPECIAL_SYMBOL_FOR_PERSIAN = ".ntr.";

}  // namespace

// ---- Words after a number ----

size_t LanguageHelper::pluralFormFor(int64_t number, std::string_view locale) {
    // Here the full locale is needed: "ru" would be counted like English, where form 1 never
    // occurs.
    if (locale != "ru_RU" && locale != "lv_LV") return number == 1 ? 0 : 2;
    const int64_t last = number % 10, lastTwo = number % 100;
    // 11 to 14 take the last form despite their last digit: 12 gives 2, but 22 gives 1 and 21
    // gives 0.
    const bool isTeen = lastTwo > 10 && lastTwo < 15;
    return isTeen ? 2 : last == 1 ? 0 : last >= 2 && last <= 4 ? 1 : 2;
}

// Follows the locale of the loaded texts, not the user's. With two forms, 5 asks for index 2 and
// gets an empty text, so even English needs three.
std::string LanguageHelper::getPluralForm(int64_t number, std::span<const std::string> forms) {
    const size_t form = pluralFormFor(number, GameContext::text->loadedLocale());
    return form < forms.size() ? forms[form] : "";
}

// Counts from 1 and in another order than pluralFormFor(): 1 for one, 3 for a few, 2 for many. So
// 21 gives 1, 3 gives 3 and 12 gives 2, in any language.
int LanguageHelper::getWordForm(int64_t amount) {
    const int64_t last = amount % 10, tens = amount % 100 / 10;
    return tens == 1 ? 2 : last == 1 ? 1 : last >= 2 && last <= 4 ? 3 : 2;
}

// Expects the forms as one, many, few. A list made for getPluralForm() would have the last two
// swapped.
std::string LanguageHelper::selectWordForm(int64_t number, std::span<const std::string> forms) {
    const auto form = static_cast<size_t>(getWordForm(number) - 1);
    return form < forms.size() ? forms[form] : "";
}

bool LanguageHelper::hasPluralForm(const ItemMeta& item) {
    return !item.descriptionAcc.empty() && !item.descriptionAcc2.empty() && !item.descriptionAcc5.empty();
}

// If even one of the three forms is empty, the plain description serves for all amounts.
std::string LanguageHelper::getObjectsPluralForm(const ItemMeta& item, int64_t amount) {
    if (!hasPluralForm(item)) return item.description;
    return getPluralForm(amount, std::array{item.descriptionAcc, item.descriptionAcc2, item.descriptionAcc5});
}

// With forms the number leads from 1 on, as in "3 apples". Without them it follows in brackets,
// and only from 2 on.
std::string LanguageHelper::getObjectsPluralFormWithQuantity(const ItemMeta& item, int64_t amount) {
    const std::string name = getObjectsPluralForm(item, amount);
    if (hasPluralForm(item)) return amount < 1 ? name : fmt::format("{} {}", amount, name);
    return amount < 2 ? name
                      : fmt::format("{} ({}{})", name, amount, GameContext::text->get("countShortWord"));
}

// ---- Words for a person ----

std::string LanguageHelper::replaceSelector(std::string_view text, std::string_view selector, size_t form) {
    const std::string start = fmt::format("[{}:", selector);
    std::string result;
    for (;;) {
        const size_t begin = text.find(start), end = text.find(']', begin);
        // Without a start, begin is npos and the search for the bracket fails too, so this also
        // covers an unclosed selector, which stays as it is.
        if (end == text.npos) return result.append(text);
        result += text.substr(0, begin);
        std::string_view forms = text.substr(begin + start.size(), end - begin - start.size());
        // Where a translator gave fewer forms, the last one counts for all others.
        for (size_t i = 0, bar; i < form && (bar = forms.find('|')) != forms.npos; i++)
            forms.remove_prefix(bar + 1);
        result += forms.substr(0, forms.find('|'));
        text.remove_prefix(end + 1);
    }
}

// The second form is for sex 1, the first for any other value.
std::string LanguageHelper::replaceSelectorForGender(std::string_view text, int sex) {
    return replaceSelector(text, "sex", sex == 1 ? 1 : 0);
}

// Without a current avatar the first form is used, the one for a character that isn't male.
std::string LanguageHelper::replaceSelectorForCurrentGender(std::string_view text,
                                                            std::string_view selector) {
    const GameAvatarBase* avatar =
        AvatarManager::exists() ? AvatarManager::instance().currentAvatar() : nullptr;
    return replaceSelector(text, selector, avatar && avatar->skin().isMale() ? 1 : 0);
}

// The first character may take several bytes, as in Cyrillic, so nextCharacter() finds its end.
std::string LanguageHelper::capitalize(std::string_view text) {
    size_t second = 0;
    if (!text.empty()) tessel::nextCharacter(text, second);
    return tessel::upperCase(text.substr(0, second)).append(text.substr(second));
}

// ---- Prices ----

std::string LanguageHelper::formatCurrency(double quantity) {
    return PlatformCultureConverter::toCurrentUiCultureString(tessel::roundHalfToEven(quantity, 2));
}

std::string LanguageHelper::formatCurrencyWithPriceCorrection(double quantity) {
    return PriceUtil::processPrice(quantity, PriceConvertType::SUPERSTRING_DECIMALS);
}

std::string LanguageHelper::currencyString(int quantity) {
    const bool isGrouped = GameContext::apiManager->gamePlatform() == GamePlatform::_CB_;
    return isGrouped ? formatCurrencyInt(quantity, ",") : std::to_string(quantity);
}

// Goes from right to left: 1234567 becomes "1234,567", then "1,234,567". The sign isn't counted,
// or -123456 would become "-,123,456".
std::string LanguageHelper::formatCurrencyInt(int64_t value, std::string_view delimiter) {
    std::string text = std::to_string(value);
    const size_t firstDigit = value < 0 ? 1 : 0;
    for (size_t place = text.size(); place > firstDigit + 3;)
        text.insert(place -= 3, delimiter);
    return text;
}

std::array<std::string, 2> LanguageHelper::getSplittedCurrency(double quantity) {
    // Rounding before the split lets the decimals carry over: 1.999 becomes 200 hundredths, so "2"
    // and no decimals. 12.05 gives "12" and "05".
    const auto hundredths = static_cast<int64_t>(tessel::roundHalfToEven(quantity * 100));
    const int64_t decimals = hundredths % 100;
    return {currencyString(static_cast<int>(hundredths / 100)),
            decimals > 0 ? fmt::format("{:02}", decimals) : ""};
}

static std::string storeCurrency(double quantity) {
    return LanguageHelper::getPluralForm(static_cast<int64_t>(quantity),
                                         GameContext::apiManager->payments()->currencyForms());
}

std::array<std::string, 3> LanguageHelper::priceInWords(double quantity) {
    const auto [whole, decimals] = getSplittedCurrency(quantity);
    return {whole, decimals, " " + storeCurrency(quantity)};
}

// There are always four parts with the digits in the middle two. Persian swaps label and currency,
// and on _CB_ its label is empty.
std::vector<std::string> LanguageHelper::priceTextStringsList(double quantity, std::string_view textKey) {
    const std::string label = GameContext::text->get(textKey), currency = storeCurrency(quantity);
    const auto [whole, decimals] = getSplittedCurrency(quantity);
    if (!GameContext::text->isPersianLanguage()) return {label + " ", whole, decimals, " " + currency};
    const bool isLabelled = GameContext::apiManager->gamePlatform() != GamePlatform::_CB_;
    return {currency + " ", whole, decimals, isLabelled ? " " + label : ""};
}

// ---- What players type ----

std::string LanguageHelper::getCorrectEditTextForDisplay(std::string_view text) {
    return StringHelper::replaceAll(text, SPECIAL_SYMBOL_FOR_PERSIAN, "");
}

// The marker goes on only in Persian. setCorrectNotTranslatedProperty() must see the text before
// getCorrectEditTextForDisplay() strips it.
std::string LanguageHelper::getCorrectEditTextForSave(std::string_view text) {
    if (!GameContext::text->isPersianLanguage()) return std::string(text);
    return Utilities::Persian(text).append(SPECIAL_SYMBOL_FOR_PERSIAN);
}

void LanguageHelper::setCorrectNotTranslatedProperty(TesselTextFieldJXObject& field, std::string_view text) {
    if (!text.empty()) field.setNotTranslate(text.find(SPECIAL_SYMBOL_FOR_PERSIAN) != text.npos);
}

std::string LanguageHelper::getCorrectTextForChatMessage(std::string_view text) {
    return GameContext::text->isPersianLanguage() ? Utilities::Persian(text)
                                                  : LocalizationManager::PersianToEnglish(text);
}

std::string LanguageHelper::getCorrectDescriptionForFilter(std::string_view description) {
    return GameContext::text->isPersianLanguage() ? StringHelper::replaceAll(description, "_", "")
                                                  : std::string(description);
}

// ---- Fonts ----

void LanguageHelper::applyCurrentFontForUserLocale(std::string_view userLocale, TextFormat& format,
                                                   std::string_view text) {
    const bool isBold = format.style == FontStyle::Bold;
    // An empty text counts as numbers too, so in Japanese it keeps its font.
    const bool isOnlyNumbers = text.find_first_not_of("0123456789.,/ \t\n") == text.npos;
    const bool isPlayersId = text.find("Ваш ID:") != text.npos;  // in Russian whatever the language
    if (userLocale == "ar_DZ" && !isBold && !isPlayersId) {
        format.font = "/font/DiodrumArabic-Medium.ttf";
        format.lineSpacing = 1.1f;
    } else if (userLocale == "ja_JP" && !isOnlyNumbers) {
        // The bold Tahoma has its weight in the file name, which is lost with the new font, so the
        // style takes it over. Fonts other than Tahoma stay.
        if (format.font.find("Tahoma-Bold-Ex") != std::string::npos)
            format.style = FontStyle::Bold;
        else if (format.font.find("TAHOMA") == std::string::npos)
            return;
        format.font = japaneseFont;
    }
}

// Outside Japanese the chat has one font, even in Persian.
void LanguageHelper::getChatFontForLocale(std::string_view userLocale, TextFormat& format,
                                          std::string_view text) {
    if (userLocale == "ja_JP") return applyCurrentFontForUserLocale(userLocale, format, text);
    format.font = "/font/TAHOMA.ttf";
}

// Goes by the network, not by the locale.
std::string LanguageHelper::getCorrectFont(const std::string& font) {
    return GameContext::apiManager->isJapanNetwork() ? std::string(japaneseFont) : font;
}

}  // namespace wrenholt
