/*
 * Builds small contents in a temporary folder and looks at what comes out: the faults told, the
 * files made and what the cache spares. The fixture writes a sound basic content, and most of its
 * tests lay files over that, build and compare. A build either succeeds and changes the output or
 * throws a ContentError, whose text the tests search. The tests at the end without the fixture
 * call single functions directly on small JSON values.
 */
#include <algorithm>
#include <gtest/gtest.h>
#include <map>
#include <png.h>
#include <unistd.h>

#include "build.h"
#include "json.h"
#include "quoted_numbers.h"
#include "season_looks.h"
#include "texts.h"
#include "workshop.h"

namespace fs = std::filesystem;

namespace wrenholt {
namespace {

// The area of 200 pixels is what the test of the sprite sheet counts on. The attributes go into
// the svg element itself.
std::string square(const std::string& color, const std::string& attributes = "") {
    return "<svg xmlns='http://www.w3.org/2000/svg' width='20' height='10' " + attributes +
           "><rect width='20' height='10' fill='" + color + "'/></svg>";
}

// A small content of its own, with its own cache.
class Content : public testing::Test {
protected:
    // Takes the ids 10 to 19, the name "apple" and the tag "sweet", which later cases clash with
    // or refer to on purpose. It must build without a fault, or every test that expects one
    // particular message would see others too. Only the blue square has a border, so that the
    // sheet shows both cases.
    Content() {
        write("palette.json", R"({"ink": "#102030"})");
        write("voices.json", R"({"bell": {"partials": [[1, 1, 0.1]]}})");
        write("fruit/fruit.json", R"({"ids": [[10, 19]], "items_by_name": {
            "apple": {"id": 10, "iconName": "fruit/apple.png", "taskTags": ["sweet"]}}})");
        write("fruit/items/fruit/apple.svg", square("red"));
        write("fruit/packaged/bell.sound.json", R"({"layers": [{"voice": "bell"}]})");
        write("fruit/packaged/sheet.sheet/red.svg", square("#ff0000"));
        write("fruit/packaged/sheet.sheet/blue.svg", square("#0000ff", "data-border='1 2 3 4'"));
    }
    // Sources, outputs and cache all lie below the root, so nothing is left for the next test,
    // which must start with an empty cache.
    ~Content() override { fs::remove_all(root_); }

    void write(const std::string& path, const std::string& text) {
        writeFile(root_ / "sources" / path, text);
    }
    // Takes away the source alone; what was made of it stays in the output until the next build.
    void remove(const std::string& path) { fs::remove(root_ / "sources" / path); }
    std::string read(const std::string& path) { return readFile(root_ / "output" / path); }
    bool exists(const std::string& path) { return fs::exists(root_ / "output" / path); }

    // Another output folder still shares the cache, which is how the tests tell work that was done
    // from work that was found. The list is sorted, so that comparisons don't hang on the order of
    // making.
    std::vector<std::string> build(const std::string& output = "output") {
        std::vector<std::string> made =
            buildContent({root_ / "sources", root_ / output, root_ / "cache"}).made;
        std::sort(made.begin(), made.end());
        return made;
    }
    // Builds for real: without a fault the output is brought up to date as well. Exceptions other
    // than ContentError pass through and fail the test.
    std::string faults() {
        try {
            build();
            return "";
        } catch (const ContentError& error) {
            return error.what();
        }
    }

    // The process id keeps test programs that run at the same time out of each other's folders.
    fs::path root_ = fs::temp_directory_path() / ("content-" + std::to_string(getpid()));
};

// Each case adds one file to the basic content, which is sound by itself, so the fault told must
// come from that file.
TEST_F(Content, tellsFileAndNameOfEachFault) {
    // The fault is a part of the message, not all of it, since one mistake can bring further
    // faults with it.
    struct Case {
        std::string path, text, fault;
    };
    // Some cases hang on their numbers. The ids 15 to 24 overlap fruit's 10 to 19 in 15 to 19, so
    // 20 is the first free one. Task 11 starts at level 8 because task 10 before it has that as
    // its goal. One plum is dropped by a tree, yet stays out of reach, as nothing leads to the
    // tree. The broken drawing is matched by its path alone, as the rest of the message isn't
    // fixed here.
    const Case cases[] = {
        {"more/more.json",
         R"({"ids": [[20, 29]], "items_by_name": {"pear": {"id": 20, "objectStates": [{"drop": {"pick":
             [{"items": [{"plum": {}}]}]}}]}}})",
         "\"pear\" names \"plum\" in \"drop\", which no file defines"},
        {"more/more.json", R"({"ids": [[20, 29]], "items_by_name": {"pear": {"id": 10}}})",
         "more/more.json: \"pear\" has the id 10 of fruit/fruit.json, \"apple\""},
        {"more/more.json", R"({"ids": [[20, 29]], "items_by_name": {"pear": {"id": 30}}})",
         "more/more.json: the id 30 of \"pear\" is outside this file's \"ids\""},
        {"more/more.json", R"({"task_ids": [[10, 19]], "tasks_by_id": {"10": {"id": 10,
             "goal": [{"type": "barn", "className": "plum"}]}}})",
         "\"10\" names \"plum\" in \"goal\", which no file defines"},
        {"more/more.json", R"({"task_ids": [[10, 19]], "tasks_by_id": {"10": {"id": 10,
             "goal": [{"type": "event", "action": "pick", "className": "sweet"},
                      {"type": "event", "action": "pick", "className": "sour"}]}}})",
         "\"10\" names \"sour\" in \"goal\", which no file defines"},
        {"more/more.json", R"({"task_ids": [[10, 19]], "tasks_by_id": {"10": {"id": 10, "startDialog": 5}}})",
         "\"10\" names 5 in \"startDialog\", which no file defines"},
        {"more/more.json", R"({"task_ids": [[10, 19]], "tasks_by_id": {
             "10": {"id": 10, "require": [{"type": "task", "action": "completed", "count": 9}]}}})",
         "\"10\" names the task 9 in \"require\", which no file defines"},
        {"more/more.json", R"({"task_ids": [[10, 19]], "tasks_by_id": {
             "10": {"id": 10, "require": [{"type": "task", "action": "completed", "count": 11}]},
             "11": {"id": 11, "goal": [{"type": "task", "action": "completed", "count": 10}]}}})",
         "\"10\" waits for itself"},
        {"more/more.json", R"({"ids": [[20, 29]], "task_ids": [[10, 19]],
             "items_by_name": {"level": {"id": 20}, "plum": {"id": 21, "requiredLevel": 9}}, "tasks_by_id": {
             "10": {"id": 10, "goal": [{"type": "user", "className": "level", "count": 8}]},
             "11": {"id": 11, "require": [{"type": "task", "action": "completed", "count": 10}],
                    "goal": [{"type": "barn", "className": "plum"}]}}})",
         "\"11\" starts at level 8, but asks for \"plum\" of level 9"},
        {"more/more.json",
         R"({"ids": [[20, 29]], "task_ids": [[10, 19]], "items_by_name": {"plum": {"id": 20}},
             "tasks_by_id": {"10": {"id": 10, "goal": [{"type": "barn", "className": "plum"}]}}})",
         "\"10\" asks for \"plum\", but nothing leads a player to that"},
        {"more/more.json", R"({"ids": [[20, 29]], "task_ids": [[10, 19]],
             "items_by_name": {"plum": {"id": 20}, "tree": {"id": 21, "objectStates": [{"drop": {"pick":
             [{"items": [{"plum": {}}]}]}}]}},
             "tasks_by_id": {"10": {"id": 10, "goal": [{"type": "barn", "className": "plum"}]}}})",
         "\"10\" asks for \"plum\", but nothing leads a player to that"},
        {"more/more.json", R"({"task_ids": [[10, 19]],
             "tasks_by_id": {"10": {"id": 10, "goal": [{"type": "event", "action": "feed_fish"}]}}})",
         "\"10\" counts \"feed_fish\", which no player can do"},
        {"more/more.json", R"({"task_ids": [[10, 19]],
             "tasks_by_id": {"10": {"id": 10, "goal": [{"type": "vareity", "action": "pick"}]}}})",
         "\"10\" has the type \"vareity\" in \"goal\", which nothing counts"},
        {"more/more.json", R"({"task_ids": [[10, 19]], "tasks_by_id": {"10": {"id": 10},
             "11": {"id": 11, "goal": [{"type": "task", "action": "completed", "count": 10, "left_required": 3}]}}})",
         "\"11\" has \"left_required\" for a \"task\", where it is no level"},
        {"more/more.json", R"({"ids": [[15, 24]]})",
         "more/more.json: the ids 15 to 19 belong to fruit/fruit.json; the first free ones are 20 and up"},
        {"more/more.json", R"({"ids": [[20, 29]], "items_by_name": {"apple": {"id": 20}}})",
         "more/more.json: \"apple\" in \"items_by_name\" stands in fruit/fruit.json too"},
        {"more/more.json",
         R"({"ids": [[20, 29]], "items_by_name": {"tree": {"id": 20, "shopProduct": "pear"}}})",
         "more/more.json: \"tree\" names \"pear\" in \"shopProduct\", which no file defines"},
        {"more/more.json",
         R"({"ids": [[20, 29]], "items_by_name": {"pear": {"id": 20, "iconName": "fruit/pear.png"}}})",
         "more/more.json: no file makes \"fruit/pear.png\""},
        {"more/more.json",
         R"({"ids": [[20, 29]], "items_by_name": {"pear": {"id": 20, "iconName": "basket/apple.png"}}})",
         "more/more.json: no file makes \"basket/apple.png\""},
        {"more/more.json", R"({"ids": [[20, 29]], "items_by_name": {
             "pear": {"id": 20, "modelName": "pear_1", "rotationModels": true, "rotate": "90s"}}})",
         "\"pear\": no file makes a model \"pear_1r270\""},
        {"more/more.json",
         R"({"ids": [[20, 29]], "items_by_name": {"pear": {"id": 20}, "post": {"id": 21, "feedProducts": ["pear"]}}})",
         "\"post\": \"pear\" has no \"pickCursor\" with a picture"},
        {"more/more.json",
         R"({"ids": [[20, 29]], "items_by_name": {"plum": {"id": 21, "isProduct": true, "requiredLevel": 9},
             "jam": {"id": 20, "requiredLevel": 8, "objectStates": [{"drop": {"craft_kitchen":
             [{"items": [{"plum": {"min_quantity": -2}}]}]}}]}}})",
         "\"jam\" has the \"requiredLevel\" 8, but takes \"plum\" of level 9"},
        {"more/more.json", R"({"ids": [[20, 29]], "items_by_name": {
             "pear": {"id": 20, "itemType": "inventory", "pseudoItem": true, "freeTripFrom": "2"}},
             "game_settings": {"tilvane_locations_config": {"location": {"0": {}, "1": {}, "2": {}}}}})",
         "\"pear\" can't leave location 1: it needs \"canTrip\" or \"freeTripFrom\""},
        {"more/more.json", R"({"ids": [[20, 29]], "items_by_name": {
             "pear": {"id": 20, "itemType": "inventory", "pseudoItem": true},
             "hut": {"id": 21, "availableOnLocations": "1", "objectStates": [{"drop": {"produce_build":
             [{"items": [{"pear": {"min_quantity": -2}}]}]}}]}},
             "game_settings": {"tilvane_locations_config": {"location": {"1": {}}}}})",
         "\"hut\" takes \"pear\", which can't be brought to location 1"},
        {"more/more.json", R"({"ids": [[20, 29]], "items_by_name": {
             "pear": {"id": 20, "itemType": "inventory", "pseudoItem": true},
             "kitchen": {"id": 21, "availableOnLocations": "1"},
             "jam": {"id": 22, "objectStates": [{"drop": {"craft_kitchen":
             [{"items": [{"pear": {"min_quantity": -2}}]}]}}]}},
             "game_settings": {"tilvane_locations_config": {"location": {"1": {}}}}})",
         "\"jam\" takes \"pear\", which can't be brought to location 1"},
        {"more/more.json", R"({"a": 1, "a": 2})", "more/more.json: \"a\" stands twice in one object"},
        {"more/packaged/other/bell.sound.json", R"({"layers": [{"voice": "bell"}]})",
         "more/packaged/other/bell.sound.json: \"bell.mp3\" is made by fruit/packaged/bell.sound.json too"},
        {"more/packaged/window.layout.json",
         R"({"resourceName": "window", "childs": [{"resourceName": "a", "type": "image", "assetFile": "/gui/gone.png"}]})",
         "more/packaged/window.layout.json: no file makes \"/gui/gone.png\""},
        {"more/texts/de_DE.json", R"({"apfel": "Apfel"})",
         "more/texts/de_DE.json: \"apfel\" has no English text"},
        {"more/gui/broken.svg", "<svg", "more/gui/broken.svg: "},
    };
    // Without a first good build there would be no output that a fault could spoil.
    build();
    std::string before = read("made.json");
    for (const Case& each : cases) {
        write(each.path, each.text);
        // The second call of faults() runs only when the check fails, to show what was told
        // instead.
        EXPECT_NE(faults().find(each.fault), std::string::npos) << each.fault << "\nbut:\n" << faults();
        // Most cases use the same path, but not all; a file left behind would add its fault to
        // every later case.
        remove(each.path);
    }
    // Has to come before the next call of faults(), which succeeds and so may write the output.
    // That call also shows that the basic content is sound again once the cases are gone.
    EXPECT_EQ(read("made.json"), before) << "a fault must not touch the output";
    EXPECT_EQ(faults(), "");
}

// The goal asks for the second of two names, with the chances behind it. Reading "produceBuild" as
// one name, or stopping at the first, would leave the oak out of reach. The seedling is for sale,
// so the way to the oak starts there.
TEST_F(Content, letsAnItemTurnIntoOneOfSeveral) {
    write("more/more.json", R"({"ids": [[20, 29]], "task_ids": [[10, 19]], "items_by_name": {
        "seedling": {"id": 20, "shoppable": true, "produceBuild": "birch,oak:0-70,71-95"},
        "birch": {"id": 21}, "oak": {"id": 22}},
        "tasks_by_id": {"10": {"id": 10, "goal": [{"type": "event", "action": "pick", "className": "oak"}]}}})");
    EXPECT_EQ(faults(), "");
}

// A game of a few goods; each case lays one more file over it.
TEST_F(Content, refusesAnEconomyThatRunsAwayOrRunsDry) {
    // The prices that the cases reckon with: a tea turns 1 gold into 20 energy, a lump costs 1
    // energy and gives 2 clay, and a purse gives 20 gold for the money "cost1". The lump's drop
    // stands in its second state, after the one chop that it needs.
    write("money/money.json", R"({"ids": [[20, 29]], "items_by_name": {
        "gold": {"id": 20}, "coins": {"id": 21}, "energy": {"id": 22},
        "tea": {"id": 23, "pseudoItem": true, "objectStates": [{"drop": {"create": [{"items": [
            {"gold": {"min_quantity": -1}}, {"energy": {"min_quantity": 20}}]}]}}]},
        "clay": {"id": 24, "pseudoItem": true, "itemType": "inventory"},
        "lump": {"id": 25, "superClass": "wild_object_base", "needChops": 1, "objectStates": [{}, {"drop": {
            "pick": [{"items": [{"energy": {"min_quantity": -1}}, {"clay": {"min_quantity": 2}}]}]}}]},
        "purse": {"id": 26, "paymentItem": true, "paymentCost": "cost1", "objectStates": [{"drop": {"create":
            [{"items": [{"gold": {"min_quantity": 20}}]}]}}]}}})");
    // Puts the pot together from pieces of JSON, so what is passed as its members must end in a
    // comma, and further drops must begin with one. If it grows back, the settings let clay come
    // again from level 3 on, out of the pool with the id 25, the lump. Each call overwrites the
    // pot of the one before.
    const auto play = [&](const std::string& pot, const std::string& drops, bool growsBack) {
        write("more/more.json",
              R"({"ids": [[30, 39]], "items_by_name": {"pot": {"id": 30, "pseudoItem": true, )" + pot +
                  R"("objectStates": [{"drop": {)" + drops + "}}]}}" +
                  (growsBack ? R"(, "game_settings": {"spread_config": {"location_0":
                                        {"spread_types": {"clay": {"objects_pool": "25", "level": 3}}}}}})"
                             : "}"));
        return faults();
    };
    const std::string goods = R"("itemType": "inventory", )";
    // A pot takes 4 clay, which is 2 lumps and so 2 energy. Opening it gives back 1 with the small
    // drink, a loss, or 3 with the large one, a gain of 1 each round.
    const std::string recipe = R"("craft_kiln": [{"items": [{"clay": {"min_quantity": -4}}]}],
                                  "collect_kiln": [{"items": [{"pot": {}}]}])";
    const std::string smallDrink = R"(, "open": [{"items": [{"energy": {"min_quantity": 1}}]}])";
    const std::string largeDrink = R"(, "open": [{"items": [{"energy": {"min_quantity": 3}}]}])";
    // The sound game, from which the cases differ: the clay grows back, the pot waits for the same
    // level 3, and its drink gives less than it costs. If this failed, the faults below would
    // prove little.
    EXPECT_EQ(play(goods + R"("requiredLevel": 3, )", recipe + smallDrink, true), "");

    struct Case {
        std::string pot, drops;
        bool growsBack;
        std::string fault;
    };
    // First, the single lump gives 2 clay where the pot needs 4. Second, the pot opens at level 2,
    // a level before the clay comes back. Third, 2 lumps cost 2 energy and the drink gives 3, so 1
    // is left over each time. Fourth, the pot is sold for the same money as the purse; its 300
    // energy are worth 15 gold, at 20 for each, against the purse's 20. The messages call gold
    // diamonds.
    const Case cases[] = {
        {goods, recipe, false, "takes 4 \"clay\", of which there are 2 in all and 4 are asked for"},
        {goods + R"("requiredLevel": 2, )", recipe, true,
         "takes \"clay\" at level 2, but that can be had again only from level 3 on"},
        {goods, recipe + largeDrink, true,
         "ends with 0 diamonds and 1 energy: 2 x lump, 1 x pot, 1 x pot (open)"},
        {R"("paymentItem": true, "paymentCost": "cost1", )",
         R"("create": [{"items": [{"energy": {"min_quantity": 300}}]}])", true,
         "what it sells is worth 15 diamonds, and the same money buys 20"},
    };
    for (const auto& [pot, drops, growsBack, fault] : cases) {
        const std::string told = play(pot, drops, growsBack);
        EXPECT_NE(told.find(fault), std::string::npos) << fault << "\nbut:\n" << told;
    }

    // The pot of the last case is still there and has a fault of its own, so it goes before the
    // orders are tried.
    remove("more/more.json");
    // An order has extras in 25 of 100 cases, and one of two things is chosen: 8 energy in half of
    // a quarter of the orders makes 1 energy for each, gained from nothing.
    write("orders/orders.json",
          R"({"ids": [[40, 49]], "items_by_name": {"trade_post": {"id": 40}}, "game_settings":
        {"order_board_config": {"new_orders": {"extras": {"percent": 25, "one_of": [{"energy": 8}, {"clay": 1}]}}}}})");
    EXPECT_NE(faults().find("ends with 0 diamonds and 1 energy: 1 x trade_post (extras)"), std::string::npos)
        << faults();
}

// The English file can't be used because of its double key, so the German texts have nothing to be
// compared with. The whole message is compared, since telling that "pear" and "plum" have no
// English text would bury the one real fault.
TEST_F(Content, tellsOnlyTheFaultOfAnEnglishFile) {
    write("more/texts/en_US.json", R"({"pear": "Pear", "plum": "Plum", "plum": "Plum"})");
    write("more/texts/de_DE.json", R"({"pear": "Birne", "plum": "Pflaume"})");
    EXPECT_EQ(faults(), "more/texts/en_US.json: \"plum\" stands twice in one object");
}

TEST_F(Content, makesAnewOnlyWhatChanged) {
    // Guards the next two checks: an empty list there would mean nothing if the first build had
    // made nothing either.
    EXPECT_GT(build().size(), 5u);
    EXPECT_TRUE(build().empty());
    EXPECT_TRUE(build("elsewhere").empty()) << "another work tree finds all of it in the cache";

    write("fruit/items/fruit/apple.svg", square("green"));
    const std::string picture = "served/assets/mobilestessel/tilvane/items/fruit/apple.png";
    std::string before = read(picture);
    // Sorted like the result of build(). The drawing is named by its source, the list of revisions
    // by its place in the output; that list must change with every asset, or clients would keep
    // the old picture.
    std::vector<std::string> revisions = {"fruit/items/fruit/apple.svg",
                                          "served/assets/tilvane/config/revisions.qzgp.prod.json"};
    EXPECT_EQ(build(), revisions);
    EXPECT_NE(read(picture), before);

    // The definition goes together with the drawing, as it names the picture and would otherwise
    // be a fault. What no source makes any more must leave the output too.
    write("fruit/fruit.json", "{}");
    remove("fruit/items/fruit/apple.svg");
    build();
    EXPECT_FALSE(exists(picture));
}

// Brings a build to a stop after it has replaced one picture but not the other, and then goes back
// to the first sources. The picture must follow them again, even though the last build that
// finished had made it from the same red square.
TEST_F(Content, leavesNothingOfABuildThatWasCutOff) {
    const fs::path folder = root_ / "output/served/assets/mobilestessel/tilvane/items/fruit";
    write("fruit/items/fruit/pear.svg", square("green"));
    build();
    const std::string before = readFile(folder / "apple.png");

    write("fruit/items/fruit/apple.svg", square("blue"));
    write("fruit/items/fruit/pear.svg", square("blue"));
    // The file has to go first, as no folder can be created in its place. The folder isn't empty,
    // so a file can't simply take its place, and the build throws an error of the file system
    // instead of a ContentError.
    fs::remove(folder / "pear.png");
    fs::create_directories(folder / "pear.png/in the way");
    EXPECT_THROW(build(), fs::filesystem_error);
    // Proves that the build was really cut off halfway: the apple is blue already. Otherwise the
    // rest of the test would pass without trying anything.
    EXPECT_NE(readFile(folder / "apple.png"), before);

    fs::remove_all(folder / "pear.png");
    // Red again, as in the build that finished. If a build went by the record of that one alone,
    // it would take the blue picture for the right one and leave it.
    write("fruit/items/fruit/apple.svg", square("red"));
    build();
    EXPECT_EQ(readFile(folder / "apple.png"), before);
}

TEST_F(Content, makesAnewWhatIsEmptyInTheCache) {
    const std::vector<std::string> all = build();
    // An empty file is what a write that was cut off can leave behind. It must count as missing,
    // not as a result.
    for (const auto& file : fs::recursive_directory_iterator(root_ / "cache"))
        if (file.is_regular_file()) fs::resize_file(file, 0);
    // A new output folder can't help out with files of its own, so all has to be made again. The
    // default output then finds the cache filled and makes nothing.
    EXPECT_EQ(build("elsewhere"), all);
    EXPECT_TRUE(build().empty());
}

// One model file feeds two places: the model goes where its key "trees/pear" says, its icon among
// the pictures of items under "fruit/pear".
TEST_F(Content, putsTheIconsOfModelsAmongTheItems) {
    write("fruit/packaged/gfx/pear.model.json", R"({"family": "pear", "models": {"trees/pear": {
        "icon": "fruit/pear", "shapes": [{"ball": 1, "color": "#88AA22"}]}}})");
    build();
    EXPECT_TRUE(exists("packaged/tilvane/gfx/trees/pear.glb"));
    EXPECT_TRUE(exists("served/assets/mobilestessel/tilvane/items/fruit/pear.png"));
}

// Nobody writes these into the definitions.
TEST(Texts, areSetAsAPrinterWould) {
    // In the English text a quote opens after a blank, a line break or a bracket and closes after
    // a word. The French one gets no-break spaces inside its quotation marks and before ":" and
    // "!", while the blank after the colon stays as it is. They are written as escapes, since they
    // would look like common blanks. The German text keeps its common blank before "!", so the
    // rule isn't for every language.
    const struct {
        std::string language, written, shown;
    } cases[] = {
        {"en_US", "It's \"Find\",\n\"Mail\" (\"or so\")", "It’s “Find”,\n“Mail” (“or so”)"},
        {"fr_FR", "C'est « {0} » : viens !", "C’est «\u00a0{0}\u00a0»\u00a0: viens\u00a0!"},
        {"de_DE", "Los geht's: „Ja“ !", "Los geht’s: „Ja“ !"},
    };
    for (const auto& [language, written, shown] : cases)
        EXPECT_EQ(typeset(language, written), shown);
}

// A wrong word is a fault, or players would read it.
TEST(QuotedNumbers, comeFromTheDefinitionsThatTheTextSpeaksOf) {
    // Covers the forms of a number: a plain member, an amount left out, which is read as 1, and a
    // cost of -10, which a text quotes as 10. The drop stands in the second state, so looking at
    // the first alone would miss it.
    const Json config = Json::parse(R"({
        "items_by_name": {"tea": {"price": 15, "objectStates": [{}, {"drop": {"pick": [
            {"items": [{"exp": {}}]}, {"items": [{"energy": {"min_quantity": -10}}]}]}}]}},
        "tasks_by_id": {"7": {"qname": "harvest", "goal": [{"count": 4}, {"count": 25}]}}})");
    // What stands before the colon of a key names the item or the task's "qname"; a key without
    // such a thing names it with @. Goals count from 0, so "goal 1" is the one with 25. {0} is a
    // placeholder of another kind and stays. No wood is picked from the tea, so that quote is left
    // standing and told as a fault.
    const struct {
        std::string key, written, shown;
    } cases[] = {
        {"tea:text", "{=price} for {=pick energy} and {=pick exp}", "15 for 10 and 1"},
        {"harvest:goal_1", "{=goal 1 count} of {0}", "25 of {0}"},
        {"help", "{=@tea price}", "15"},
        {"tea:hint", "{=pick wood}", "{=pick wood}"},
    };
    for (const auto& [key, written, shown] : cases) {
        std::map<std::string, Json> languages = {{"en_US", {{key, written}}}};
        Faults faults;
        quoteNumbers(languages, config, faults);
        EXPECT_EQ(languages["en_US"][key], shown);
        // Holds for cases in which a right quote changes the text: if the text stays as written, a
        // fault is expected. A case without any quote would need a check of its own.
        EXPECT_EQ(faults.lines().empty(), written != shown);
    }
}

TEST(SeasonLooks, areThoseThatLieBesideTheUsualOnes) {
    // The pear lies in a folder below its first one, so its files are looked for as "red-pear";
    // its winter look is set by hand and must win over the file. The baker has two pictures whose
    // names differ by "_big", and each must get its own season. "nothing" has no picture, so the
    // file "_winter.png" must not be taken for one of its looks.
    Json items = Json::parse(R"({
        "bench": {"iconName": "decor/bench.png", "modelName": "bench"},
        "pear": {"iconName": "fruit/red/pear.png", "iconNameWinterSeason": "fruit/frozen.png"},
        "baker": {"iconBigName": "people/baker_big.png", "iconFullCharacter": "people/baker.png"},
        "nothing": {}})");
    addSeasonLooks(items,
                   {"bench_winter.png", "bench_spring.fbx", "red-pear_spring.png", "red-pear_winter.png",
                    "baker_big_valentines.png", "baker_winter.png", "_winter.png"});
    // nlohmann::json sorts its keys, so the order in which the looks were added plays no part in
    // the comparison.
    EXPECT_EQ(nlohmann::json(items), nlohmann::json::parse(R"({
        "bench": {"iconName": "decor/bench.png", "modelName": "bench",
                  "iconNameWinterSeason": "decor/bench_winter.png", "modelNameSpringSeason": "bench_spring"},
        "pear": {"iconName": "fruit/red/pear.png", "iconNameWinterSeason": "fruit/frozen.png",
                 "iconNameSpringSeason": "fruit/red/pear_spring.png"},
        "baker": {"iconBigName": "people/baker_big.png", "iconFullCharacter": "people/baker.png",
                  "iconFullCharacterWinter": "people/baker_winter.png",
                  "iconBigNameValentinesSeason": "people/baker_big_valentines.png"},
        "nothing": {}})"));
}

TEST_F(Content, dressesPeopleForASeason) {
    write("fruit/items/people/clothes/hat.svg", square("red"));
    // The hat is drawn in winter alone, so the winter picture must differ from the usual one, and
    // the face cut from it exists too. No part of the figure is for spring, so no spring picture
    // may be made. The path of the hat starts at the folder of the figure.
    write("fruit/items/people/baker.figure.svg",
          R"(<svg xmlns="http://www.w3.org/2000/svg" width="464" height="1004" color="#FFFFFF">
             <g class="winter"><picture of="clothes/hat.svg"/></g></svg>)");
    build();
    const std::string baker = "served/assets/mobilestessel/tilvane/items/people/baker";
    EXPECT_TRUE(read(baker + "_winter.png") != read(baker + ".png"));
    EXPECT_TRUE(exists(baker + "_face_winter.png"));
    EXPECT_FALSE(exists(baker + "_big_spring.png"));
}

TEST_F(Content, givesModelsTheHabitsOfTheirFolders) {
    // The folder in the model's key, "trees/", is what the habits below are matched with, while
    // the definitions go by its family, "pear".
    write("fruit/packaged/gfx/pear.model.json", R"({"family": "pear", "models": {"trees/pear": {
        "shapes": [{"ball": 1, "color": "#88AA22"}]}}})");
    // Neither effect is made by any file, which turns a habit that arrives into a fault that can
    // be seen. The message is compared as a whole, so the dust of "stones/", where no model lies,
    // must not show up.
    write("fruit/habits.json", R"({"model_habits": {"trees/": {"effects": {"over": {"path": "crumbs"}}},
                                                    "stones/": {"effects": {"over": {"path": "dust"}}}}})");
    EXPECT_EQ(faults(), "\"pear\": no file makes the effect \"crumbs\"");
    // null in the model's own definitions takes the habit away again, and with it the fault.
    write("fruit/pear.json", R"({"models_meta": {"pear": {"effects": {"over": null}}}})");
    EXPECT_EQ(faults(), "");
}

// Follows the index to the picture and to the list of its sprites, then looks up in the picture
// what the list claims. That way both are checked against each other, wherever the sprites were
// placed.
TEST_F(Content, describesWhereEachSpriteOfASheetLies) {
    build();
    Json entry = Json::parse(read("packaged/index.json"))["tilvane/sheet"];
    EXPECT_EQ(entry["kind"], "sheet");
    std::string bytes = read("packaged/" + entry["file"].get<std::string>());
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    ASSERT_TRUE(png_image_begin_read_from_memory(&image, bytes.data(), bytes.size()));
    // The format is set between the two reading calls: the first fills in the size and the format
    // of the file, the second converts to the one asked for, here 4 bytes a pixel, which is what
    // the vector has room for.
    image.format = PNG_FORMAT_RGBA;
    std::vector<uint32_t> pixels(static_cast<size_t>(image.width) * image.height);
    ASSERT_TRUE(png_image_finish_read(&image, nullptr, pixels.data(), 0, nullptr));

    // The bytes red, green, blue and alpha read as one little-endian number, so red stands in the
    // lowest byte and opaque blue is 0xFFFF0000.
    std::map<std::string, uint32_t> colors = {{"blue", 0xFFFF0000}, {"red", 0xFF0000FF}};
    std::istringstream lines(read("packaged/" + entry["sprites"].get<std::string>()));
    std::vector<std::string> names;
    for (std::string line; std::getline(lines, line);) {
        // Lines that begin with # or : describe no sprite.
        if (line[0] == '#' || line[0] == ':') continue;
        names.push_back(line.substr(0, line.find(';')));
        int x = 0, y = 0, width = 0, height = 0;
        // The name is skipped with %*, which sscanf doesn't count, so 4 numbers are expected.
        ASSERT_EQ(sscanf(line.c_str(), "%*[^;];%d;%d;%d;%d", &x, &y, &width, &height), 4);
        // 20 by 10, as square() draws them.
        EXPECT_EQ(width * height, 200);
        uint32_t color = colors[names.back()];
        // The first and the last pixel are both tried, which shows a place or a size that is off
        // by one, and rows that are counted from the wrong end.
        EXPECT_EQ(pixels[static_cast<size_t>(y) * image.width + x], color);
        EXPECT_EQ(pixels[static_cast<size_t>(y + height - 1) * image.width + x + width - 1], color);
        // The last four numbers are the border: 1 2 3 4 from the blue drawing's "data-border",
        // zeros for the red one, which has none.
        std::string rest = names.back() == "blue" ? ";0.5;0.5;1;2;3;4" : ";0.5;0.5;0;0;0;0";
        EXPECT_TRUE(line.ends_with(rest)) << line;
    }
    // Also shows that no sprite is missing or listed twice, which the loop alone wouldn't notice.
    EXPECT_EQ(names, (std::vector<std::string>{"blue", "red"}));
}

}  // namespace
}  // namespace wrenholt
