/*
 * Runs LocalizationManager against a test server: loading texts, keeping a copy between starts,
 * choosing the language and converting digits. A test first serves a revision and a text file,
 * then loads the config, which announces the revision, and only then the texts. start() stands for
 * a new start of the game, with storage and preferences kept, so the tests of copies depend on the
 * order of serving, changing, starting and loading.
 */
#include "core/localization/localization_manager.h"

#include "core/config/config_test.h"
#include "tessel/data/digests.h"

namespace wrenholt {
namespace {

using tessel::HttpAnswer;
using testing::ElementsAre;
using testing::EndsWith;
using testing::HasSubstr;

struct LocalizationTest : ConfigTest {
    static constexpr const char* english = "/assets/tilvane/localization/en_US/text.gz";

    // The members come without their outer braces. The revision is given both to the config and to
    // the file, as texts whose revision differs from the announced one are refused.
    void serveTexts(std::string_view members, const std::string& revision = "texts 1") {
        serveRevisions("config 1", revision);
        serve(english,
              tessel::gzip(fmt::format(R"({{"localization_revision": "{}", {}}})", revision, members)));
    }
    // "there" or the error.
    std::string loadTexts() {
        // The config has to be loaded first, since it tells which revision of the texts is the
        // newest.
        EXPECT_EQ(load().substr(0, 5), "fresh");
        return loadTextsAgain();
    }
    // As after a reload.
    std::string loadTextsAgain() {
        std::string end;
        text().loadAndInit([&] { end = "there"; }, [&](auto& error) { end = "error: " + error; });
        // The answer comes later through one of the callbacks, so the loop runs until either has
        // filled end.
        runUntil([&] { return !end.empty(); });
        return end;
    }
    LocalizationManager& text() { return *GameContext::text; }
};

TEST_F(LocalizationTest, hasTheTextsOfTheServer) {
    // After JSON is decoded the greeting still holds a backslash and an n; the manager turns these
    // two into a real line break.
    serveTexts(R"("greeting": "Hello\\nfriend", "voice1": "a", "voice2": "b", "voice3": "c", "voice4": "d",
                  "rose:description": "Rose", "plant:name": "Plant!", "plant:goal_1_desk": "Water it")");
    std::string locale;
    GameContext::eventManager->onLocalizationLoaded.add(this, [&](auto& loaded) { locale = loaded; });
    ASSERT_EQ(loadTexts(), "there");
    EXPECT_EQ(locale, "en_US");
    EXPECT_EQ(text().get("greeting"), "Hello\nfriend");
    EXPECT_EQ(text().get("nothing"), "");
    // The number is the least to return, not a limit: all four voices come back for 3, and a name
    // without texts gives three empty ones.
    EXPECT_THAT(text().getSequence("voice", 3), ElementsAre("a", "b", "c", "d"));
    EXPECT_THAT(text().getSequence("noise", 3), ElementsAre("", "", ""));
    EXPECT_EQ(text().get("voice", 4), "d");
    EXPECT_EQ(text().get("noise", 4), "");

    GameContext::dynamicConfig->setClientConfig(ClientConfig(Json::parse(R"({
        "items_by_name": {"rose": {"id": 7, "itemName": "rose"}}, "optimized_task_tags": {},
        "tasks_by_id": {"1": {"id": 1, "qname": "plant", "goal": [5, {"count": 2}]}}})")));
    // Copies the loaded texts into items and tasks, so it has to come after both the texts and the
    // client config.
    GameContext::dynamicConfig->translateMetaData();
    EXPECT_EQ(GameContext::dynamicConfig->getItemMetaByName("rose")->description, "Rose");
    const TaskMeta& task = GameContext::dynamicConfig->getTaskById(1);
    EXPECT_EQ(task.name, "Plant!");
    // Goals are counted from 0, so the texts of goal_1 go to the second one. The plain 5 can hold
    // no texts and stays, and a missing tip becomes empty.
    EXPECT_EQ(task.goal.write(), R"([5,{"count":2,"desc":"Water it","tip":""}])");
}

TEST_F(LocalizationTest, keepsACopyWhileItIsTheNewest) {
    // One thing that happens between two starts, and how many downloads of the texts it should
    // cause.
    struct Case {
        const char* name;
        std::function<void()> change;
        size_t downloads;
    };
    // The cases run one after another on the same storage. Each load leaves a good copy behind,
    // which the next case starts from, so a download belongs to its own change alone.
    const Case cases[] = {
        {"nothing new", [] {}, 0},
        {"newer texts", [this] { serveTexts(R"("a": "new")", "texts 2"); }, 1},
        {"a damaged copy", [this] { storage->setLocalizationData(R"({"a":)"); }, 1},
        {"no copy", [this] { preferences.remove("localization_config_settings"); }, 1},
        {"a language chosen anew", [this] { text().processLocalChangeGameLocale("en_US"); }, 1},
    };
    serveTexts(R"("a": "old")");
    ASSERT_EQ(loadTexts(), "there");
    for (const Case& one : cases) {
        SCOPED_TRACE(one.name);
        one.change();
        start();
        // Counted after the change and before loading, so requests of earlier cases are left out.
        const size_t before = requestsOf(english);
        EXPECT_EQ(loadTexts(), "there");
        EXPECT_EQ(requestsOf(english) - before, one.downloads);
        EXPECT_NE(text().get("a"), "");
    }
}

TEST_F(LocalizationTest, keepsNoCopyOfAnotherLanguage) {
    serveTexts(R"("yes": "Yes")");
    ASSERT_EQ(loadTexts(), "there");
    // The German file has the same revision on purpose: the revision alone would make the English
    // copy look up to date, so the language has to be compared too.
    serve("/assets/tilvane/localization/de_DE/text.gz",
          tessel::gzip(R"({"localization_revision": "texts 1", "yes": "Ja"})"));
    platform.language = "de_DE";
    start();
    ASSERT_EQ(loadTexts(), "there");
    EXPECT_EQ(text().get("yes"), "Ja");

    // The language the player chose wins over that of the platform, which is still German.
    text().processLocalChangeGameLocale("en_US");
    ASSERT_EQ(loadTextsAgain(), "there");
    EXPECT_EQ(text().get("yes"), "Yes");
}

TEST_F(LocalizationTest, failsClearlyWithoutTexts) {
    // A missing file, JSON that is no object, text that is no JSON and an outdated revision each
    // end in an error.
    const std::pair<HttpAnswer, const char*> cases[] = {
        {{404, "missing"}, "404 error"},
        {tessel::gzip("[1, 2]"), "the file holds no texts"},
        {tessel::gzip("oops"), "the file holds no texts"},
        {tessel::gzip(R"({"localization_revision": "texts 0", "a": "old"})"), "not corrected revision"},
    };
    for (const auto& [answer, error] : cases) {
        serve(english, answer);
        start();
        EXPECT_THAT(loadTexts(), HasSubstr(error));
        // Nothing of a refused file may be used, not even the readable "a" of the outdated one.
        EXPECT_EQ(text().get("a"), "");
    }
}

TEST_F(LocalizationTest, speaksThePlayersLanguageIfTheBuildHasIt) {
    EXPECT_EQ(text().getUserLocale(), "en_US");
    // The platform's language is asked for on each call, so a change shows without a new start.
    // The word for the button comes with the build and needs no loading.
    platform.language = "de_DE";
    EXPECT_EQ(text().getBtnOkText(), "Ja");
    platform.language = "it_IT";
    EXPECT_EQ(text().getUserLocale(), "en_US") << "this build has no Italian texts";
    // A stored language the build lacks is passed over, and so is the Italian of the platform,
    // which leaves English.
    storage->setUserLocale("ja_JP");
    EXPECT_EQ(text().getUserLocale(), "en_US");
    storage->setUserLocale("ru_RU");
    EXPECT_EQ(text().getUserLocale(), "ru_RU");
    // 1'572'864 bytes are 1.5 times 1024 * 1024.
    EXPECT_THAT(text().getSpaceIsNotEnoughtString(1'572'864), EndsWith("1.50MB."));

    GameContext::dynamicConfig->gameSettingsData.set("unknown_character_name_type", "warrior");
    // The name ends in the first 7 digits of a hash of the device, so the same device gets the
    // same name each time.
    EXPECT_EQ(text().getUnknownCharacterName(), "Воин_" + tessel::md5(platform.device).substr(0, 7));
    EXPECT_EQ(text().getFarmerCharacterName("1234567", "de_DE"), "Farmer_1234567");
    EXPECT_EQ(text().getFarmerCharacterName("1234567", "ar_DZ").find("1234567"), std::string::npos);
}

TEST_F(LocalizationTest, changesTheDigitsOfPersian) {
    EXPECT_EQ(text().EnglishToPersian("a 1290"), "a ۱۲۹۰");
    // The last letter begins with the same UTF-8 byte as the Persian digits, so the second byte
    // must be checked too, or the letter would be damaged.
    EXPECT_EQ(text().PersianToEnglish("سکه ۱۲۹۰ ۀ"), "سکه 1290 ۀ");
}

}  // namespace
}  // namespace wrenholt
