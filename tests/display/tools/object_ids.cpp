// The client gives a new object its id at once, and the server the same one later, by counting. If one of
// them counts once more than the other, every later command means another object.

#include <random>

#include "display/tools/drag_manager.h"
#include "economy/storage/shed_manager.h"
#include "estate_test.h"
#include "ui/windows/message_box_util.h"

namespace wrenholt {
namespace {

// Each deed disturbs a purchase at another moment. A drift shows itself in two ways: the server
// refuses a command and the game reloads unasked, or the estate differs after a restart.
struct ObjectIds : EstateTest {
    // What the server knows too
    static std::map<int, std::string> estate() {
        // Key 0 is free for the newest id, as only objects with ids above 0 are listed. So a count
        // that has drifted shows even where all objects agree.
        std::map<int, std::string> all{{0, fmt::format("{}", WorldObjectsManager::instance().lastItemId())}};
        for (const auto& [id, object] : world().objects.objects)
            if (id > 0)
                all[id] = fmt::format("{} at {}, {} turned {}", object->itemName(), object->x(), object->y(),
                                      object->rotation());
        return all;
    }
    int ghosts() const {
        // A set, because an object stands in the list of each tile that it covers: a bench over
        // two tiles counts once. The area begins 20 tiles before the meadow and ends 22 beyond it.
        std::set<ObjectBase*> found;
        world().map.withTiles({meadow.x - 20, meadow.y - 20, 50, 50}, [&](const WorldMapTile& tile) {
            std::ranges::copy_if(tile.objects, std::inserter(found, found.end()), &ObjectBase::isGhost);
        });
        return static_cast<int>(found.size());
    }
    template <class List>
    auto anyOf(const List& list) {
        // The list must not be empty, as that would be a division by zero; getRidOfOne() returns
        // early for this reason.
        return list[random() % std::size(list)];
    }

    void reload() {
        // The load that follows raises the count again, from -1 to 0, so a wanted reload leaves no
        // trace and an unwanted one leaves 1. This needs the listener that the test adds in each
        // round, or the wait below has nothing to end it.
        reloads--;
        Game::instance().reloadGame();
        game.runUntil([&] { return reloads >= 0; });
    }
    // Commands wait behind it until the server has answered.
    static void keepQueueBusy() { queue().enqueueAction(Command::SAVE_GAME); }

    // The ghost appears where there is room, and is accepted there.
    void buy() {
        // Returns while the copy is still falling. Deeds that want it landed run the game for 0.4
        // seconds afterwards.
        const char* const names[] = {"garden_bed", "lamp_1", "fence_1", "road_1", "bench"};
        tools().setBuyAction(item(anyOf(names)));
        tap("button_accept");
    }
    void getRidOfOne(std::string_view command) {
        std::vector<ObjectBase*> bought;
        for (const auto& [id, object] : world().objects.objects)
            if (id > firstId) bought.push_back(object.get());
        if (bought.empty()) return;
        ObjectBase* object = anyOf(bought);
        queue().enqueueActionWithObject(command, object, {{"itemID", object->objectDBID()}});
    }
    // Just when the copy has landed, and its command is queued.
    void onLanding(std::function<void()> act) {
        tessel::Trackable here;
        bool isDone = false;
        // The handler refers to variables of this call, so it is tied to a Trackable that ends
        // with them.
        GameContext::eventManager->onCommandAddedToQueue.addOnce(&here, [&] { act(), isDone = true; });
        // If no command is queued within 30 frames, the test goes on without the act.
        for (int frame = 0; frame < 30 && !isDone; frame++)
            game.run(tessel::Engine::frameLength);
    }

    void settle() {
        game.run(0.4);
        game.settle();
        tools().setDefaultAction();
        game.run(0.9);
        // Closing is repeated until no window is left, since lookAtMeadow() would only wait for
        // them.
        game.runUntil([] {
            WindowsManager::instance().closeAll();
            return WindowsManager::instance().openedWindows().empty();
        });
        lookAtMeadow();
    }

    // The seed is fixed, so each run draws the same order of deeds and the same objects, and a
    // failure can be repeated.
    std::mt19937 random{7};
    // The newest id before the first deed: whatever has a higher one was bought by the test.
    int firstId = 0;
    int reloads = 0;  // that nobody asked for: the server has refused a command
};

TEST_F(ObjectIds, neverDriftFromTheServersWhateverIsRefusedCancelledSoldOrReloaded) {
    const auto stop = [] { GameActionProcessor::instance().stopGameActions(); };
    std::vector<std::pair<const char*, std::function<void()>>> deeds = {
        {"bought", [&] { buy(); }},
        {"two bought in a row", [&] { buy(), game.run(0.4), hasSmartTool() ? buy() : tap("button_accept"); }},
        {"cancelled", [&] { tools().setBuyAction(item("well")), tap("button_cancel"); }},
        {"a window while it falls", [&] { buy(), MessageBoxUtil::showMessage("Hello"); }},
        {"stopped while it falls", [&] { buy(), stop(); }},
        {"reloaded while it falls", [&] { buy(), reload(); }},
        {"reloaded before it is sent", [&] { buy(), game.run(0.4), reload(); }},
        {"bought while the queue waits", [&] { buy(), game.run(0.1), keepQueueBusy(); }},
        {"stopped in the queue", [&] { buy(), onLanding(stop); }},
        {"reloaded while the server is asked", [&] { buy(), game.run(0.4), keepQueueBusy(), reload(); }},
        {"the coins are gone when it lands",
         [&] {
             buy();
             const int64_t had = std::exchange(UserManager::instance().player()->game_coins, 0);
             game.run(0.4);
             // Added and not assigned, so that whatever changed the coins meanwhile is kept.
             UserManager::instance().player()->game_coins += had;
         }},
        {"the queue takes nothing",
         [&] { buy(), queue().enable = false, game.run(0.4), queue().enable = true; }},
        {"the last one of the shed twice",
         [&] {
             const ObjectBase& lamp = create("lamp_2", {0, 0});
             queue().enqueueAction(Command::ADD_ITEM_TO_SHED, {{"itemID", lamp.objectDBID()}});
             tools().setBuyAction(item("lamp_2"));
             tap("button_accept");
             // The copy accepted above is still falling when this asks for the same lamp: two
             // claims, and only one lamp in the shed.
             queue().enqueueAction(Command::RECEIVE_ITEM_FROM_SHED,
                                   {{"className", "lamp_2"}, {"x", meadow.x}, {"y", meadow.y + 6}});
         }},
        {"sold twice while it fades",
         [&] {
             const int id = create("fence_1", {0, 0}).objectDBID();
             for (int time = 0; time < 2; time++)
                 queue().enqueueAction(Command::SELL, {{"itemID", id}});
         }},
        {"outside the map",
         [&] {
             queue().enqueueAction(Command::CREATE, {{"className", "bench"}, {"x", -5}});
         }},
        {"sold", [&] { getRidOfOne(Command::SELL); }},
        {"sent to the shed", [&] { getRidOfOne(Command::ADD_ITEM_TO_SHED); }},
    };

    firstId = WorldObjectsManager::instance().lastItemId();
    // The second round begins with an estate loaded from the server and takes the deeds in another
    // order.
    for (int round = 0; round < 2; round++) {
        tessel::Trackable here;
        GameContext::eventManager->onGetUserDataLoadUpdate.add(&here, [&] { reloads++; });
        std::ranges::shuffle(deeds, random);
        for (const auto& [what, deed] : deeds) {
            SCOPED_TRACE(what);
            deed();
            settle();
            ASSERT_EQ(ghosts(), 0);
            // One more command, with time for its answer: if the server refuses anything by now,
            // the reload is counted below.
            keepQueueBusy();
            settle();
            ASSERT_TRUE(Game::instance().isRunning());
            ASSERT_EQ(reloads, 0);
        }
        const auto before = std::pair(estate(), coins());
        restart();
        ASSERT_EQ(std::pair(estate(), coins()), before);
    }
    // Without this the test would also pass if hardly anything had been bought.
    EXPECT_GT(WorldObjectsManager::instance().lastItemId(), firstId + 15);
}

}  // namespace
}  // namespace wrenholt
