// A small location with a few kinds of things to put on it. All its ground is passable and open, but for a
// pond of 4 by 4 tiles at (12, 0).
#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/commands/game_action.h"
#include "core/config/dynamic_config.h"
#include "core/startup/game_event_manager.h"
#include "display/world/world.h"
#include "display/world/world_objects_manager.h"
#include "objects/model/object_manager.h"
#include "platform/login/api_manager.h"
#include "platform/users/user_manager.h"
#include "platform/wrappers/tessel_local_platform_wrapper.h"
#include "quests/locations/location_manager.h"
#include "support/frames.h"

namespace wrenholt {

// The context is filled before anything uses it, and the world is made last, by goTo(). Tests may
// call define() and goTo() again at any time to start over with other items or another location.
struct WorldTest : testing::Test {
    static constexpr int size = 16;

    WorldTest() {
        GameContext::eventManager = &GameEventManager::instance();
        GameContext::dynamicConfig = &DynamicConfig::instance();
        GameContext::apiManager = &api;
        api.platform = &platform;
        UserManager::instance().setupSocialUserPlayer(GameUser::get("1"));
        // The sizes, classes and tags here are what the tests count on: the house is the one item
        // that is not square, the boat the one that needs water, and the path may share its tile
        // with everything.
        define(R"({
            "house": {"width": 2, "height": 3, "superClass": "building_base"},
            "rock": {"superClass": "wild_object_base", "taskTags": ["stones"]},
            "path": {"passable": true, "elevation": 0.5, "connectingWith": ["all"]},
            "boat": {"waterPassable": true},
            "mist": {"isFog": true, "passable": true, "taskTags": ["fog1x1"]},
            "wide_mist": {"isFog": true, "passable": true, "width": 2, "height": 2, "taskTags": ["fog2x2"]}
        })");
        goTo(location);
    }
    ~WorldTest() override {
        // The world goes while the context is still filled, as its objects may need it until then.
        world.reset();
        GameContext::apiManager = nullptr;
        GameContext::dynamicConfig = nullptr;
        GameContext::eventManager = nullptr;
    }

    // Items get their names, and ids from 1 on unless they have one.
    static void define(const char* text, const char* gameSettings = "{}") {
        using tessel::Json;
        Json items = Json::object(), tags = Json::object();
        int id = 0;
        for (auto [name, item] : Json::parse(text).members()) {
            // Counts every item, also one that brings its id: of three items whose second has the
            // id 50, the others get 1 and 3. An id given by hand should therefore be greater than
            // the number of items.
            id++;
            if (!item.has("id")) item.set("id", id);
            item.set("itemName", name);
            if (!item.has("superClass")) item.set("superClass", "object_base");
            // Turns the tags around, from the item's list to a list of items for each tag:
            // "stones" leads to "rock".
            for (const Json& tag : item["taskTags"])
                tags.child(tag.asText()).add(name);
            items.set(name, item);
        }
        Json settings = Json::parse(gameSettings);
        // Set after the given settings are read, so this key wins over one of the same name. The
        // sizes 2 and 1 belong to the two kinds of mist, tagged fog2x2 and fog1x1.
        settings.set("tilvane_locations_config",
                     Json::object({{"available_fog_sizes", Json::array({2, 1})}}));
        DynamicConfig::instance().setClientConfig(ClientConfig(Json::object({{"items_by_name", items},
                                                                             {"tasks_by_id", Json::object()},
                                                                             {"optimized_task_tags", tags},
                                                                             {"game_settings", settings}})));
    }
    // The old world is destroyed with its objects here, so references from an earlier put() must
    // not be used afterwards.
    void goTo(Location& where) {
        LocationManager::instance().setCurrentLocation(where);
        world.emplace();
        world->map.init(where);
    }

    // The name must be defined, since the result is dereferenced without a look.
    static const ItemMeta& item(std::string_view name) {
        return *GameContext::dynamicConfig->getItemMetaByName(name);
    }
    // Puts the object there whether it fits or not, which the tests use for things that overlap or
    // stand partly outside. Rotation and place are set before it is registered, so the map gets to
    // know it as it will stand.
    ObjectBase& put(std::string_view name, int x, int y, int rotation = 0) {
        const auto object = ObjectManager::createNewObjectBase(item(name));
        object->init(WorldObjectsManager::instance().getNextItemId());
        object->setRotation(rotation);
        object->setPosition(x, y);
        world->registerObject(object);
        return *object;
    }
    // The text becomes the content of an answer. An empty one gives an answer that has no field at
    // all, which is not the same as an empty field.
    void load(const std::string& field) {
        GameAction answer;
        answer.xml = XmlDocument::fromText("<answer>" + field + "</answer>");
        world->loadState(answer);
    }

    static WorldMapRegion ground(Rectangle rect) {
        return {.name = "ground", .rect = rect, .passable = true};
    }
    static WorldMapRegion pond(Rectangle rect) {
        return {.name = "pond", .rect = rect, .waterPassable = true, .mapElevation = -1};
    }

    Frames frames;
    TesselLocalPlatformWrapper platform;
    ApiManager api;
    // The pond comes after the ground that it lies on, and its tiles are water.
    Location location{0, "test", size, size, {ground({0, 0, size, size}), pond({12, 0, 4, 4})}, {}, {0, 0}};
    // Optional, so that goTo() can replace it and the destructor can end it before the context is
    // cleared.
    std::optional<World> world;
};

}  // namespace wrenholt
