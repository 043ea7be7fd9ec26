// What texts need beyond a look at their key: the word that fits a number or a person, prices in pieces, and
// the fonts of some languages.
//
//     LanguageHelper::getObjectsPluralFormWithQuantity(egg, 3);            // "3 eggs", "3 яйца"
//     LanguageHelper::replaceSelectorForGender("[sex:She|He] waits", 1);  // "He waits"
#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace wrenholt {

class TesselTextFieldJXObject;
struct ItemMeta;
struct TextFormat;

class LanguageHelper {
public:
    // ---- Words after a number ----
    // Of three forms: after 1, after 2 and after 5 of something. Languages with fewer repeat theirs.
    static std::string getPluralForm(int64_t number, std::span<const std::string> forms);
    // Which of them it is, counted from 0. Russians and Latvians say "21 apple", others "21 apples".
    static size_t pluralFormFor(int64_t number, std::string_view locale);
    // Of forms in another order: after 1, after 5 and after 2.
    static std::string selectWordForm(int64_t number, std::span<const std::string> forms);
    // Which of those it is, counted from 1.
    static int getWordForm(int64_t amount);
    static bool hasPluralForm(const ItemMeta& item);
    // The name of an item after this number; or its plain name, if it has no such forms.
    static std::string getObjectsPluralForm(const ItemMeta& item, int64_t amount);
    // The same with the number, if there is any. Without forms: "Egg (3 pcs)", and nothing more for a single
    // one.
    static std::string getObjectsPluralFormWithQuantity(const ItemMeta& item, int64_t amount);

    // ---- Words for a person ----
    // Puts one of its forms, counted from 0, in place of each "[selector:form|form]".
    static std::string replaceSelector(std::string_view text, std::string_view selector, size_t form);
    // 1 is a man.
    static std::string replaceSelectorForGender(std::string_view text, int sex);
    static std::string replaceSelectorForCurrentGender(std::string_view text, std::string_view selector);

    static std::string capitalize(std::string_view text);

    // ---- Prices ----
    // With two decimals at most.
    static std::string formatCurrency(double quantity);
    // With small digits for the decimals.
    static std::string formatCurrencyWithPriceCorrection(double quantity);
    // As the store of this build writes whole prices.
    static std::string currencyString(int quantity);
    // "1,234,567"
    static std::string formatCurrencyInt(int64_t value, std::string_view delimiter);
    // The whole part and two decimals, if there are any: 4.5 gives "4" and "50".
    static std::array<std::string, 2> getSplittedCurrency(double quantity);
    // The same, and after them the name of the store's currency.
    static std::array<std::string, 3> priceInWords(double quantity);
    // What a label is set from, piece by piece: the text of this key and the price with its currency.
    static std::vector<std::string> priceTextStringsList(double quantity, std::string_view textKey);

    // ---- What players type ----
    // What is typed in Persian is saved as it is seen, with a mark at its end, and shown without it.
    static std::string getCorrectEditTextForSave(std::string_view text);
    static std::string getCorrectEditTextForDisplay(std::string_view text);
    // A text with that mark was saved as it is seen, and the field leaves it so.
    static void setCorrectNotTranslatedProperty(TesselTextFieldJXObject& field, std::string_view text);
    // In Persian as it is seen; in other languages with their own digits.
    static std::string getCorrectTextForChatMessage(std::string_view text);
    // For searching: as it is read, without what keeps words together.
    static std::string getCorrectDescriptionForFilter(std::string_view description);

    // ---- Fonts ----
    // Changes the format where this text needs another one in this language.
    static void applyCurrentFontForUserLocale(std::string_view userLocale, TextFormat& format,
                                              std::string_view text);
    // The same for messages, whatever their language.
    static void getChatFontForLocale(std::string_view userLocale, TextFormat& format, std::string_view text);
    static std::string getCorrectFont(const std::string& font);
};

}  // namespace wrenholt
