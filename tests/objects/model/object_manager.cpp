/*
 * Defines small sets of items and checks what ObjectManager derives from them: the class to build,
 * the producers of a product, the stages of a building and names without a definition.
 * ProduceBuild, which picks one result from a produceBuild text, is tested alongside.
 */
#include "objects/model/object_manager.h"

#include "core/time/random_manager.h"
#include "display/world/world_test.h"
#include "objects/model/fog_object_base.h"
#include "objects/model/i_can_produce.h"
#include "objects/model/produce_build.h"

namespace wrenholt {
namespace {

using testing::ElementsAre, testing::IsEmpty;

struct Bakery : ObjectBase, ICanProduce {
    bool isFactory() const override { return true; }
    using ObjectBase::ObjectBase;
    bool canProduce(int productId) const override { return productId == 1; }
};

struct ObjectManagerTest : WorldTest {
    static std::vector<std::string> names(const ObjectManager::Metas& metas) {
        std::vector<std::string> names;
        for (const ItemMeta* meta : metas)
            names.push_back(meta->itemName);
        return names;
    }
};

TEST_F(ObjectManagerTest, makesTheClassThatTheItemNames) {
    define(R"({"fog": {"superClass": "fog_object_base"}, "shop": {"superClass": "bakery"},
               "bread": {"superClass": ""}, "odd": {"superClass": "no_such_class"}})");
    ObjectManager::instance().add<Bakery>("Bakery");
    const auto kindOf = [](const char* name) {
        // Dereferencing inside typeid gives the dynamic class; void stands for no object, as with
        // an empty or unknown superClass.
        const auto object = ObjectManager::createNewObjectBase(item(name));
        return object ? std::type_index(typeid(*object)) : std::type_index(typeid(void));
    };
    EXPECT_EQ(kindOf("fog"), typeid(FogObjectBase));
    EXPECT_EQ(kindOf("shop"), typeid(Bakery));
    EXPECT_EQ(kindOf("bread"), typeid(void));
    EXPECT_EQ(kindOf("odd"), typeid(void));
}

TEST_F(ObjectManagerTest, findsWhatGivesAProduct) {
    define(R"({"bread": {}, "bakery": {"superClass": "bakery", "canProduce": true},
               "field": {"shopProduct": "bread"}, "basket": {"rewardItem": "gone", "otherRewardItems": "jam,bread"},
               "statue": {"canProduce": true, "rewardItem": "bread"}})");
    ObjectManager::instance().add<Bakery>("Bakery");
    // Bread is defined first and has id 1. The bakery answers through canProduce, the field
    // through shopProduct and the basket through the second name in otherRewardItems. The statue
    // claims canProduce without a producing class, and its rewardItem doesn't bring it in.
    EXPECT_THAT(names(ObjectManager::getAllProducerTypes(1)), ElementsAre("bakery", "field", "basket"));
}

TEST_F(ObjectManagerTest, followsTheStagesOfABuilding) {
    define(R"({"ruin": {"produceBuild": "hut,huts:0-50,51-100", "needCountProduce": true},
               "hut": {"produceBuild": "house", "needCountProduce": true},
               "house": {"produceBuild": "hut", "needCountProduce": true},
               "site": {"produceBuild": "tower", "needCountProduce": true}, "tower": {"produceBuild": "ruin"}})");
    // The walk goes backwards from huts: ruin may turn into it, tower into ruin, site into tower.
    // Names match whole, so hu finds nothing.
    EXPECT_THAT(names(ObjectManager::getAllBuildingsStages("huts")), ElementsAre("ruin", "tower", "site"));
    EXPECT_THAT(names(ObjectManager::getAllBuildingsStages("hu")), IsEmpty());
    EXPECT_THAT(names(ObjectManager::getAllBuildingsFutureStages(item("site"))), ElementsAre("tower"));
    // Hut and house lead to one another, and the walk ends before coming back to its start.
    EXPECT_THAT(names(ObjectManager::getAllBuildingsFutureStages(item("hut"))), ElementsAre("house"));
}

TEST_F(ObjectManagerTest, choosesWhatAnItemTurnsInto) {
    // A single choice is taken without a roll, whatever its range. With several, a roll outside
    // the ranges gives an empty name, an entry without a range is left out once ranges are given,
    // and unreadable ranges match nothing.
    const struct {
        const char* text;
        std::set<std::string> results;
        bool draws;
    } cases[] = {
        {"", {""}, false},
        {"oak:50-60", {"oak"}, false},
        {"oak,elm", {"oak", "elm"}, true},
        {"oak,elm:0-30,31-60", {"oak", "elm", ""}, true},
        {"oak,elm:0-100", {"oak"}, true},
        {"oak,elm:-,x", {""}, true},
    };
    for (const auto& [text, results, draws] : cases) {
        const int before = RandomManager::instance().roll;
        std::set<std::string> chosen;
        for (int i = 0; i < 60; i++)
            chosen.insert(ProduceBuild(text).choose());
        EXPECT_EQ(chosen, results) << text;
        EXPECT_EQ(RandomManager::instance().roll != before, draws) << text;
    }
}

TEST_F(ObjectManagerTest, findsItemsThatAreNamedAndNotDefined) {
    define(R"({"coins": {}, "oak": {"objectStates": [{"stage_length": "1h"},
        {"drop": {"pick": [{"items": [{"coins": {}}, {"acorn": {}, "leaf": {}}]}], "note": "text"}}]}})");
    // Acorn and leaf have no definition; the plain text under note is passed over.
    EXPECT_EQ(ObjectManager::checkItems(), 2);
}

}  // namespace
}  // namespace wrenholt
