// Minds need models, so these play the real game.

#include <gtest/gtest.h>

#include "core/startup/shortcuts.h"
#include "display/models/object_base_model.h"
#include "display/world/world.h"
#include "display/world/world_objects_manager.h"
#include "objects/animals/animal_base.h"
#include "objects/animals/pet_house_base.h"
#include "objects/model/object_manager.h"
#include "support/running_game.h"

namespace wrenholt {
namespace {

// One run covers a roaming hen, a hen between fences and a dog that is called, since starting the
// whole game is slow to repeat.
TEST(AnimalMinds, leadAFedHenAboutUnlessSheIsFencedInAndBringTheDogHome) {
    RunningGame game;
    game.startLoading();
    game.waitForEstate();
    // Id, place and state are set before the object is registered, so the world receives it
    // complete.
    const auto put = [](const char* name, const Point& place, int state) -> ObjectBase& {
        const auto object = ObjectManager::createNewObjectBase(*itemNamed(name));
        object->init(WorldObjectsManager::instance().getNextFreeId());
        object->setPosition(place.x, place.y);
        object->setState(state);
        GameContext::world->registerObject(object);
        return *object;
    };
    // Advances the game in quarter seconds and stops as soon as the condition holds; 60 seconds
    // are at most 240 steps.
    const auto within = [&](int seconds, const std::function<bool()>& happens) {
        for (int i = 0; i < seconds * 4 && !happens(); i++)
            game.run(0.25);
        return happens();
    };
    const Point yard{337, 300}, pen{330, 304};
    ObjectBase& roaming = put("chicken", yard, AnimalBase::STATE_PRODUCT_PROCESSING);
    ObjectBase& penned = put("chicken", pen, AnimalBase::STATE_PRODUCT_PROCESSING);
    // Fences stand on the four straight neighbours, 329 and 331,304 and 330,303 and 305. The
    // corners stay open, so the hen must not slip out diagonally.
    for (const Point& side : {Point{0, 1}, {1, 0}, {0, -1}, {-1, 0}})
        put("fence_1", pen + side, 0);
    auto& house = dynamic_cast<PetHouseBase&>(put("pet_house", {343, 298}, 0));
    ObjectBase& dog = put("dog", {333, 302}, 0);
    // Models arrive while the game runs, and the checks below dereference them.
    game.runUntil([&] { return roaming.model && penned.model && dog.model; });

    EXPECT_TRUE(within(60, [&] { return roaming.getPosition2D() != yard; }));
    EXPECT_TRUE(dog.model->animationPlayer().isPlaying("lay_down"));
    house.callPets();
    roaming.setState(AnimalBase::STATE_PRODUCT_COMPLETED);
    EXPECT_TRUE(within(10, [&] { return dog.isNeighbourToObject(house); }));
    EXPECT_TRUE(within(10, [&] { return roaming.model->animationPlayer().isPlaying("sleep_idle"); }));
    // Checked last, so the penned hen had the whole run to escape.
    EXPECT_EQ(penned.getPosition2D(), pen);
}

}  // namespace
}  // namespace wrenholt
