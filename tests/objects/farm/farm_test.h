// An estate on which commands are played for single objects.
#pragma once

#include "core/commands/game_actions.h"
#include "display/world/world_test.h"
#include "economy/storage/storage_manager.h"

namespace wrenholt {

struct FarmTest : WorldTest {
    FarmTest() {
        player.game_coins = 100;
        player.premium = 5;
    }

    // Adds one object and leaves those of earlier calls on the field, since tests still hold
    // references to them. The first gets id 1 and x 0, the second id 2 and x 1. The cast is
    // unchecked: Kind must fit the superClass of the definition, which has to exist before the
    // call.
    template <class Kind>
    Kind& put(std::string_view kind, std::string_view attributes) {
        world->forceFieldUpdate = false;
        load(fmt::format(R"(<field><{} id="{}" x="{}" y="1" {}/></field>)", kind, lastId + 1, lastId,
                         attributes));
        return static_cast<Kind&>(*world->objects.getById(++lastId));
    }
    // Whether the server hears of it.
    static bool play(std::string_view command, const ObjectBase& object, URLVariables variables = {}) {
        const auto action = GameActions::instance().getAction(command);
        action->urlVars = action->heard(variables);
        action->urlVars.set("itemID", object.objectDBID());
        EXPECT_TRUE(action->play()) << command;
        return !action->shouldSkipRequest();
    }
    static int64_t stored(std::string_view name) {
        return StorageManager::instance().getItemQuantity(item(name).id);
    }
    // Moves the clock without a tick; a test plays TICK itself where something falls due.
    static void wait(double seconds) { tessel::Clock::instance().jump(seconds); }

    GameUser& player = *UserManager::instance().player();
    int lastId = 0;
};

}  // namespace wrenholt
