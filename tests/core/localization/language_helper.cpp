/*
 * Checks how texts are fitted to a language: plural forms, names with quantities, words chosen by
 * gender, grouped digits and fonts. Most calls take the locale or the choice as an argument and
 * need no setup. Only the test of item names goes through the global GameContext::text, so it sets
 * that up and clears it again.
 */
#include "core/localization/language_helper.h"

#include <gmock/gmock.h>

#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"
#include "objects/model/item_meta.h"
#include "ui/windows/text_format.h"

namespace wrenholt {
namespace {

TEST(LanguageHelper, findsTheFormAfterANumber) {
    const struct {
        std::string locale;
        std::vector<int64_t> numbers;
        // Form 0 is for one, 1 for a few and 2 for many. In Russian the last digit decides, but 11
        // to 14 always take form 2, also within 111 and 112. So 21 gives 0, 22 gives 1 and 25
        // gives 2. English uses only 0 and 2.
        size_t form;
    } cases[] = {
        {"ru_RU", {1, 21, 101}, 0},
        {"ru_RU", {2, 3, 4, 22, 104}, 1},
        {"ru_RU", {0, 5, 11, 12, 13, 14, 20, 25, 111, 112, -1}, 2},
        {"en_US", {1}, 0},
        {"en_US", {0, 2, 5, 21, 101}, 2},
    };
    for (const auto& [locale, numbers, form] : cases)
        for (const int64_t number : numbers)
            EXPECT_EQ(LanguageHelper::pluralFormFor(number, locale), form) << number << ' ' << locale;
}

TEST(LanguageHelper, namesSoManyOfAnItem) {
    GameContext::text = &LocalizationManager::instance();
    // The word brings its own blank, which is why the result reads "3 pcs".
    GameContext::text->addItemToText("countShortWord", " pcs");
    ItemMeta apple;
    apple.description = "Apple";
    EXPECT_EQ(LanguageHelper::getObjectsPluralFormWithQuantity(apple, 1), "Apple");
    // Without declined forms the plain name is kept and the count goes in brackets; a single item
    // shows no count.
    EXPECT_EQ(LanguageHelper::getObjectsPluralFormWithQuantity(apple, 3), "Apple (3 pcs)");
    apple.descriptionAcc = "apple";
    // With the forms filled in, the count stands before the fitting form. A quantity of 0 gives
    // the form alone.
    apple.descriptionAcc2 = apple.descriptionAcc5 = "apples";
    EXPECT_EQ(LanguageHelper::getObjectsPluralFormWithQuantity(apple, 0), "apples");
    EXPECT_EQ(LanguageHelper::getObjectsPluralFormWithQuantity(apple, 21), "21 apples");
    EXPECT_EQ(LanguageHelper::getObjectsPluralForm(apple, 2), "apples");
    // Cleared before the singletons end, so that no pointer to the manager stays behind.
    GameContext::text = nullptr;
    endSingletons();
}

TEST(LanguageHelper, choosesTheWordForAPerson) {
    const std::string text = "[sex:She|He] has [sex:her|his] barn [1]";
    // The value 1 picks the second word and 2 the first. Brackets without the selector's name,
    // like [1], are left alone.
    EXPECT_EQ(LanguageHelper::replaceSelectorForGender(text, 1), "He has his barn [1]");
    EXPECT_EQ(LanguageHelper::replaceSelectorForGender(text, 2), "She has her barn [1]");
    // A selector that is never closed is left as it stands rather than cut.
    EXPECT_EQ(LanguageHelper::replaceSelector("[age:young|old|wise", "age", 1), "[age:young|old|wise");
    EXPECT_EQ(LanguageHelper::replaceSelector("[sex:one]", "sex", 1), "one");
}

TEST(LanguageHelper, groupsDigits) {
    // The minus does not count as a digit: -123 gets no separator after its sign.
    const std::pair<int64_t, std::string> cases[] = {
        {0, "0"}, {12, "12"}, {123, "123"}, {1234567, "1,234,567"}, {-123, "-123"}, {-1234, "-1,234"}};
    for (const auto& [value, text] : cases)
        EXPECT_EQ(LanguageHelper::formatCurrencyInt(value, ","), text);
}

TEST(LanguageHelper, choosesFontsByLanguage) {
    // For Arabic the normal style changes to a font of its own with wider lines, even with empty
    // text, but bold style and the Cyrillic text keep theirs. For Japanese the text decides:
    // "12/30" keeps TAHOMA, Japanese characters do not, and the serif font is left as it is.
    const struct {
        std::string locale, font;
        FontStyle style;
        std::string text, expectedFont;
        float lineSpacing;
    } cases[] = {
        {"en_US", "/font/TAHOMA.ttf", FontStyle::Normal, "Shop", "/font/TAHOMA.ttf", 1},
        {"ar_DZ", "/font/TAHOMA.ttf", FontStyle::Normal, "", "/font/DiodrumArabic-Medium.ttf", 1.1f},
        {"ar_DZ", "/font/TAHOMA.ttf", FontStyle::Bold, "", "/font/TAHOMA.ttf", 1},
        {"ar_DZ", "/font/TAHOMA.ttf", FontStyle::Normal, "Ваш ID: 7", "/font/TAHOMA.ttf", 1},
        {"ja_JP", "TAHOMA", FontStyle::Normal, "農園", "/font/KosugiMaru-Regular.ttf", 1},
        {"ja_JP", "TAHOMA", FontStyle::Normal, "12/30", "TAHOMA", 1},
        {"ja_JP", "/font/NotoSerif-Bold.ttf", FontStyle::Normal, "農園", "/font/NotoSerif-Bold.ttf", 1},
    };
    for (const auto& [locale, font, style, text, expectedFont, lineSpacing] : cases) {
        // A new format for each case, as the call changes it in place and a font or line spacing
        // could carry over.
        TextFormat format;
        format.font = font;
        format.style = style;
        LanguageHelper::applyCurrentFontForUserLocale(locale, format, text);
        EXPECT_EQ(format.font, expectedFont) << locale << ' ' << text;
        EXPECT_EQ(format.lineSpacing, lineSpacing) << locale << ' ' << text;
    }
}

}  // namespace
}  // namespace wrenholt
