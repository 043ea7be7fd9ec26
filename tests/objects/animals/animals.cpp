/*
 * Plays commands on farm animals, pets, their house and a wild animal in a small test world, and
 * checks what each command changes. A test places an object with keep, then sends commands through
 * play, whose result joins success with the request to the server. Time moves only when the clock
 * is jumped, and a state that has run out changes by a following TICK command or a turn of the
 * game ticker. Player coins, premium and the egg count in storage carry over from command to
 * command within a test, so the expected sums build on the earlier steps.
 */
#include "core/commands/game_actions.h"
#include "core/time/game_ticker.h"
#include "display/world/world_test.h"
#include "economy/storage/storage_manager.h"
#include "objects/animals/animal_base.h"
#include "objects/animals/pet_animal_base.h"
#include "objects/animals/pet_house_base.h"
#include "objects/animals/wild_animal_base.h"

namespace wrenholt {
namespace {

struct Animals : WorldTest {
    Animals() {
        // Negative quantities are prices and positive ones are gains. The hen's three states are
        // waiting (a pick costs 40 coins), busy for an hour, and done (a pick gives an egg). The
        // expected numbers below come from this table, so a change here shifts them.
        define(R"({
            "chick": {"superClass": "animal_base", "isChild": true, "needFeeds": 2, "produceBuild": "hen",
                      "objectStates": [{}, {"stage_length": "10s"}]},
            "hen": {"superClass": "animal_base", "needFeeds": 2, "objectStates": [
                {"drop": {"pick": [{"items": [{"coins": {"min_quantity": -40}}]}]}},
                {"stage_length": "1h", "drop": {"speed_up_by_gold": [{"items": [{"gold": {"min_quantity": -2}}]}]}},
                {"drop": {"pick": [{"items": [{"egg": {}}]}]}}]},
            "goat": {"superClass": "animal_base", "needFeeds": 1, "produceBuild": "rock"},
            "kennel": {"id": 50, "superClass": "pet_house_base", "maxBowls": 2},
            "dog": {"superClass": "pet_animal_base", "petHouse": "50", "dependencyObjectType": 50, "timeLife": 3,
                    "energyFromFood": 5, "objectStates": [{"drop": {"create": [{"items": [{"gold": {"min_quantity": -1}}]}]}}, {"stage_length": "1m"}, {"drop": {
                        "remove_on_pick": [{"items": [{"egg": {}}]}],
                        "remove_on_pick_multiplier": [{"items": [{"coins": {"min_quantity": 2}}]}]}}]},
            "hedgehog": {"superClass": "wild_animal_base", "objectStates": [{"drop": {"pick": [{"items": [{"egg": {}}]}]}}]},
            "rock": {},
            "coins": {"itemType": "reward"},
            "gold": {"itemType": "reward"},
            "egg": {"itemType": "inventory", "pseudoItem": true, "isProduct": true}
        })");
        // 100 coins pay for two meals of 40 and leave 20, so a meal charged twice or not at all
        // shows in the balance.
        player.game_coins = 100;
        player.premium = 500;
    }

    // The fresh id is also the x coordinate, so objects kept in one test stand on different tiles
    // of row 1. The cast throws if the loaded object is not of the class asked for.
    template <class Kind>
    Kind& keep(std::string_view name, std::string_view attributes = "") {
        world->forceFieldUpdate = false;
        const int id = WorldObjectsManager::instance().getNextItemId();
        load(fmt::format(R"(<field><{} id="{}" x="{}" y="1" {}/></field>)", name, id, id, attributes));
        return dynamic_cast<Kind&>(*world->objects.getById(id));
    }
    // Whether the server hears of it.
    static bool play(std::string_view command, URLVariables variables) {
        const auto action = GameActions::instance().getAction(command);
        action->urlVars = action->heard(variables);
        return action->play() && !action->shouldSkipRequest();
    }
    static bool play(std::string_view command, const ObjectBase& object) {
        return play(command, {{"itemID", object.objectDBID()}});
    }
    // A tick that comes too early returns false and leaves the timer running, so waits add up over
    // calls: 3599 seconds and then 1 make the full hour.
    static bool tickAfter(double seconds, const ObjectBase& object) {
        tessel::Clock::instance().jump(seconds);
        return play(Command::TICK, object);
    }
    static int64_t eggs() { return StorageManager::instance().getItemQuantity(item("egg").id); }

    GameUser& player = *UserManager::instance().player();
};

TEST_F(Animals, aHenLaysForEachMealAndGoesAfterTheLast) {
    auto& hen = keep<AnimalBase>("hen");
    for (int meal = 1; meal <= 2; meal++) {
        ASSERT_TRUE(play(Command::PICK, hen));
        EXPECT_FALSE(play(Command::PICK, hen)) << "she is busy";
        EXPECT_FALSE(tickAfter(3599, hen));
        ASSERT_TRUE(tickAfter(1, hen));
        // The tick that finishes the product does not count the meal yet; the pick that collects
        // it does. In the first round the count is still 0 here.
        EXPECT_EQ(hen.madeFeeds(), meal - 1);
        ASSERT_TRUE(play(Command::PICK, hen));
        EXPECT_EQ(eggs(), meal);
    }
    EXPECT_EQ(player.game_coins, 20);
    // After the second collected meal needFeeds is reached and the hen names no successor, so she
    // is searched for by name instead of through the reference.
    EXPECT_FALSE(world->objects.getFirstByItemName("hen"));
}

TEST_F(Animals, aQuantityMakesNoMealFreeAndNoEggMany) {
    auto& hen = keep<AnimalBase>("hen");
    // A quantity of 0 still costs one meal, 100 - 40 = 60, and a quantity of 100 still yields one
    // egg.
    ASSERT_TRUE(play(Command::PICK, {{"itemID", hen.objectDBID()}, {"quantity", 0}}));
    ASSERT_TRUE(tickAfter(3600, hen));
    ASSERT_TRUE(play(Command::PICK, {{"itemID", hen.objectDBID()}, {"quantity", 100}}));
    EXPECT_EQ(player.game_coins, 60);
    EXPECT_EQ(eggs(), 1);
}

TEST_F(Animals, aChickGrowsIntoAHenWithTheSameHome) {
    // The saved value 1 leaves one of the two needed feeds, so a single pick and a single tick of
    // 10 seconds end the childhood.
    auto& chick = keep<AnimalBase>("chick", R"(extra_int_data="1")");
    // The home is copied because the chick is replaced by the hen when it has grown.
    const Point home = chick.home();
    ASSERT_TRUE(play(Command::PICK, chick));
    chick.setPosition(5, 5);
    ASSERT_TRUE(tickAfter(10, chick));
    auto& hen = dynamic_cast<AnimalBase&>(*world->objects.getFirstByItemName("hen"));
    EXPECT_TRUE(hen.isWaiting());
    EXPECT_EQ(hen.home(), home);
    EXPECT_FALSE(hen.needChangeHome());
    // A home is given up only when something else occupies it; until then a hen keeps it although
    // the chick had strayed to 5,5.
    put("rock", home.x, home.y);
    EXPECT_TRUE(hen.needChangeHome());
}

TEST_F(Animals, whatAStrayedGoatLeavesStandsStraightAtHerHome) {
    // State 2 is the finished product, and with needFeeds 1 this pick is the goat's last, so her
    // produceBuild takes her place at the home and without her rotation.
    auto& goat = keep<AnimalBase>("goat", R"(state="2")");
    const Point home = goat.home();
    goat.setPosition(5, 5);
    goat.setRotation(21);
    ASSERT_TRUE(play(Command::PICK, goat));
    const ObjectBase& rock = *world->objects.getFirstByItemName("rock");
    EXPECT_EQ(rock.getPosition2D(), home);
    EXPECT_EQ(rock.rotation(), 0);
}

TEST_F(Animals, aSpeedUpCostsThePriceThatIsShown) {
    auto& hen = keep<AnimalBase>("hen", R"(state="1" next_tick_time="3600000")");
    const int price = hen.getSpeedUpPremiumCost();
    // The qualified call skips the override and gives the basic price. The hen's own price is
    // twice that, from the 2 gold under speed_up_by_gold.
    EXPECT_EQ(price, 2 * hen.ObjectBase::getSpeedUpPremiumCost());
    ASSERT_TRUE(play(Command::SPEED_UP_BY_PREMIUM_CURRENCY, hen));
    EXPECT_EQ(player.premium, 500 - price);
    EXPECT_TRUE(hen.isProductCompleted());
    EXPECT_FALSE(play(Command::SPEED_UP_BY_PREMIUM_CURRENCY, hen));
}

TEST_F(Animals, eachPetLivesItsDaysAndLeavesItsBowlToTheNext) {
    const auto buyDog = [] { return play(Command::CREATE, {{"className", "dog"}, {"x", 5}, {"y", 5}}); };
    EXPECT_FALSE(buyDog()) << "without a house";
    keep<PetHouseBase>("kennel");
    ASSERT_TRUE(buyDog() && buyDog());
    // The kennel has two bowls and each dog takes one, so a third dog finds no place.
    EXPECT_FALSE(buyDog());

    const auto dogs = world->objects.getAllByClass<PetAnimalBase>();
    // Three days of timeLife are 3 * 86,400 seconds, or 259,200,000 milliseconds.
    EXPECT_EQ(dogs[0]->timeFinish.evalMillisecondsToFinish(), 259'200'000);
    ASSERT_TRUE(play(Command::PETS_ANIMAL_FEED, *dogs[0]));
    EXPECT_FALSE(play(Command::PETS_ANIMAL_FEED, *dogs[0]));
    EXPECT_FALSE(play(Command::PET_TIME_LIFE_FINISH, *dogs[0]));
    // This tick ends the one-minute meal, and the same jump uses up the whole life of both dogs.
    // Their state turns to dead only when the game ticker runs below.
    ASSERT_TRUE(tickAfter(259'200, *dogs[0]));
    EXPECT_FALSE(play(Command::PETS_ANIMAL_FEED, *dogs[0])) << "even before its state has changed";
    GameTicker::instance().doTick();
    EXPECT_TRUE(dogs[0]->isStateDead() && dogs[1]->isStateDead());

    ASSERT_TRUE(play(Command::PET_TIME_LIFE_FINISH, *dogs[0]));
    // One feeding gave 5 energy, and the multiplier drop pays 2 coins for each point: 10 on top of
    // the 100.
    EXPECT_EQ(player.game_coins, 100 + 5 * 2);
    EXPECT_EQ(eggs(), 1);
    EXPECT_TRUE(buyDog());
    // The second dog is dead but still there and holds its bowl, so only the place of the removed
    // one was free.
    EXPECT_FALSE(buyDog());
}

TEST_F(Animals, aPetIsReadWithTheLifeThatIsLeft) {
    // A remaining life of 0 means dead at once, and a string that is just a percent sign does not
    // stop the reading. Values are in milliseconds, so 9000 below gives 9 seconds.
    EXPECT_TRUE(keep<PetAnimalBase>("dog", R"(life_time_value="0" extra_string_data="%")").isStateDead());
    EXPECT_EQ(keep<PetAnimalBase>("dog", R"(life_time_value="9000")").timeFinish.evalSecondsToFinish(), 9);
    auto& ageless = keep<PetAnimalBase>("dog");
    EXPECT_TRUE(ageless.timeFinish.isUndefined() && ageless.isHUNGRY());
}

TEST_F(Animals, bowlsAreFilledUntilAllAreFull) {
    auto& house = keep<PetHouseBase>("kennel", R"(bowls_with_food="1")");
    EXPECT_TRUE(play(Command::PETS_ADD_FOOD_TO_BOWL, house));
    EXPECT_FALSE(play(Command::PETS_ADD_FOOD_TO_BOWL, house));
    // The third removal finds the two bowls empty and must not go below zero: with -1 the next
    // filling would give 0 and hasFood would fail.
    for (int i = 0; i < 3; i++)
        house.removeFoodFromBowl();
    EXPECT_TRUE(play(Command::PETS_ADD_FOOD_TO_BOWL, house));
    EXPECT_TRUE(house.hasFood() && !house.foolFood());
}

TEST_F(Animals, aHungryPetEatsFromItsBowlByItself) {
    auto& house = keep<PetHouseBase>("kennel");
    ASSERT_TRUE(play(Command::CREATE, {{"className", "dog"}, {"x", 5}, {"y", 5}}));
    PetAnimalBase& dog = *world->objects.getAllByClass<PetAnimalBase>().at(0);
    for (int meal = 1; meal <= 2; meal++) {
        EXPECT_TRUE(dog.isHUNGRY());
        ASSERT_TRUE(play(Command::PETS_ADD_FOOD_TO_BOWL, house));
        // Filling a bowl feeds a hungry dog within the same command, so the food is gone before
        // the check.
        EXPECT_TRUE(dog.isWALKING() && !house.hasFood()) << "at once";
        ASSERT_TRUE(play(Command::PETS_ADD_FOOD_TO_BOWL, house));
        EXPECT_TRUE(house.hasFood()) << "he is fed";
        ASSERT_TRUE(tickAfter(60, dog));
        EXPECT_TRUE(dog.isWALKING() && !house.hasFood()) << "and for later";
        // Each round feeds him twice, once from the fresh bowl and once from the stored one, at 5
        // energy each. The last tick finds the bowls empty and leaves him hungry for the next
        // round.
        EXPECT_EQ(dog.petEnergy(), meal * 10);
        ASSERT_TRUE(tickAfter(60, dog));
    }
}

TEST_F(Animals, aWildOneIsCaughtOnce) {
    // The id is kept instead of a reference because the first pick takes the hedgehog away.
    const int id = keep<WildAnimalBase>("hedgehog").objectDBID();
    EXPECT_TRUE(play(Command::PICK, {{"itemID", id}}));
    EXPECT_FALSE(play(Command::PICK, {{"itemID", id}}));
    EXPECT_EQ(eggs(), 1);
}

}  // namespace
}  // namespace wrenholt
