// Whole series with the real server, which must stand where the client does after each shot.
#include <random>

#include "core/startup/shortcuts.h"
#include "display/world/world.h"
#include "guidance/cheats/cheat_manager.h"
#include "minigames/shooting_range/shooting_range_base.h"
#include "platform/users/game_user.h"
#include "server/players.h"
#include "support/running_game.h"

namespace wrenholt {
namespace {

// Brings up a running game with a finished range on the estate. The client's state and the one
// stored on the server are reduced to the same short text, so that they can be compared after each
// turn.
struct ShootingSeries : testing::Test {
    ShootingSeries() {
        game.serverOptions.developer = true;
        game.start();
        game.save();
        CheatManager::instance().performCustomCommand("setUserLevel", {"10"});
        for (const char* item : {"coins", "product_plank", "product_rope", "shooting_range_shot"})
            CheatManager::instance().performCustomCommand("addItem", {item, "30000"});
        game.settle();
        ActionsQueue& queue = GameActionProcessor::actionsQueue();
        queue.enqueueAction(Command::CREATE,
                            {{"className", "shooting_range_building1"}, {"x", 329}, {"y", 302}});
        // The building must stand in the world before the next command, which needs its id;
        // standing() throws if it isn't there.
        game.run(0.1);
        queue.enqueueAction(Command::COMPLETE_BUILD,
                            {{"itemID", standing("shooting_range_building1").objectDBID()}});
        // The range is an object of another name, which appears after the building is completed.
        game.runUntil([] { return find("shooting_range"); });
    }
    static ObjectBase* find(const char* name) { return GameContext::world->objects.getFirstByItemName(name); }
    static ObjectBase& standing(const char* name) {
        if (ObjectBase* object = find(name)) return *object;
        throw std::runtime_error(fmt::format("There is no {} on the estate", name));
    }
    static ShootingRangeBase& range() { return dynamic_cast<ShootingRangeBase&>(standing("shooting_range")); }
    // Points so far, the last shot and the rolls still to come: if the rolls differed, later shots
    // would part even when the points agree.
    static std::string seriesIn(const XmlElement& range) {
        return fmt::format("{} {} {}", range.get("shooting_range_score"), range.get("last_shot_score"),
                           range.get("sequence_roll_of_shots"));
    }
    static std::string here() {
        // Uses the range's own saving, so both sides are read from the same attributes.
        XmlElement element("range");
        range().saveObjectInfo(element);
        return seriesIn(element);
    }
    std::string onTheServer() {
        // Without this save the stored state could lag behind the client.
        game.save();
        const XmlDocument state = XmlDocument::fromText(Players(game.data()).get(player().farmID())->state);
        return seriesIn(state.findElement("shooting_range"));
    }

    void play(int count) {
        for (int series = 0, shots = 1; series < count; shots++) {
            // One time in twelve it stops although it could shoot. It then takes the reward, or
            // gets new shots if none are left, so series also end before a miss.
            if (range().canShoot() && random() % 12) {
                range().shootingRangeShoot();
            } else if (!range().hasShots()) {
                range().executeSmartAction();
            } else {
                range().shootingRangeTakeReward({});
                series++;
            }
            game.run(0.05);
            game.settle();
            ASSERT_EQ(onTheServer(), here()) << "series " << series << ", shot " << shots;
            // Every 50th turn the game is restarted, and the range must come back as it was.
            if (shots % 50 != 0) continue;
            const std::string before = here();
            game.end();
            game.start();
            ASSERT_EQ(here(), before) << "after a restart";
        }
    }

    RunningGame game;
    // A fixed seed, so each run makes the same choices.
    std::mt19937 random{7};
};

TEST_F(ShootingSeries, standAlikeOnBothSidesAfterEveryShot) {
    play(15);
}

TEST_F(ShootingSeries, DISABLED_hundredsStandAlikeOnBothSides) {
    play(300);
}

}  // namespace
}  // namespace wrenholt
