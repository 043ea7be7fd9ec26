// An estate with one object, on which commands are played as the server does.
#pragma once

#include "core/commands/game_actions.h"
#include "core/startup/shortcuts.h"
#include "display/world/world_test.h"

namespace wrenholt {

struct BuildingTest : WorldTest {
    BuildingTest() {
        player.level = 1;
        player.premium = 0;
    }

    template <class Kind = ObjectBase>
    Kind& stand(std::string_view name, std::string_view attributes = "") {
        // Tests load id 1 repeatedly, each time with another object, so this flag is set before
        // each load. Use the newly returned reference after a second call.
        world->forceFieldUpdate = true;
        load(fmt::format(R"(<field><{} id="1" x="1" y="1" {}/></field>)", name, attributes));
        return dynamic_cast<Kind&>(*world->objects.getById(1));
    }
    // Whether the server hears of it.
    bool play(std::string_view command, int id = 1) {
        // The action is kept so that counted can read its events; counted therefore needs an
        // earlier play.
        last = GameActions::instance().getAction(command);
        last->urlVars.set("itemID", id);
        // A refused command still has to play without failure. The refusal shows only in the
        // skipped request, which makes the result false.
        EXPECT_TRUE(last->play()) << command;
        return !last->shouldSkipRequest();
    }
    std::string whatStands() const {
        const ObjectBase* object = world->getFirstObjectAtPosition(1, 1);
        return object ? object->itemName() : "nothing";
    }
    int counted(std::string_view event, std::string_view name) const {
        return static_cast<int>(std::ranges::count_if(last->events, [&](const TaskEvent& told) {
            return told.eventName == event && told.itemName == name;
        }));
    }

    // The qualifier is needed because the member hides the function of the same name.
    GameUser& player = wrenholt::player();
    std::shared_ptr<GameAction> last;
};

}  // namespace wrenholt
