// The whole game on a screen of the usual size, played by a hand with a mouse or a finger. It looks at a free
// meadow, whose first tile is {0, 0} for all that is given here.
#pragma once

#include "core/commands/game_action_processor.h"
#include "core/config/dynamic_config.h"
#include "core/localization/localization_manager.h"
#include "display/tools/smart_tool.h"
#include "display/world/world_3d.h"
#include "display/world/world_objects_manager.h"
#include "guidance/cheats/cheat_manager.h"
#include "objects/model/object_manager.h"
#include "objects/selection/game_object_ui.h"
#include "platform/login/api_manager.h"
#include "platform/users/user_manager.h"
#include "support/running_game.h"
#include "support/touch_screen.h"
#include "tessel/scene/camera.h"
#include "ui/windows/ui_context.h"

namespace wrenholt {

// Tiles given to create(), at() and pixel(), and those that placeOf() returns, count from the
// corner of the meadow: with the meadow at {40, 30}, tile {1, 2} is {41, 32} on the map. The hand
// works in pixels, which hold only for the camera's present position, so ask for them again after
// it has moved.
struct EstateTest : testing::Test {
    static constexpr int meadowSize = 8;

    void SetUp() override {
        game.screenSize = {1920, 1080};
        game.answersQuestions = false;
        game.serverOptions.developer = true;
        game.start();
        // The sale comes before the search below, which takes the ground as it finds it.
        clearEstate();
        const Point middle = Point{int(world().map.location().defaultPosition.x),
                                   int(world().map.location().defaultPosition.y)};
        // This item has no name and never joins the world. It only lends its size to the search,
        // so the place found has room for all 64 tiles.
        const ItemMeta area(tessel::Json::object({{"width", meadowSize}, {"height", meadowSize}}));
        meadow = world().map.getNearestFreePlaceForPosition(ObjectBase(area), middle, 1, 80).value();
        lookAtMeadow();
    }
    void clearEstate() {
        asMapMaker([this] {
            // The loop walks over a copy, so a sale that takes an object out of the world's own
            // map can't break the iteration.
            for (const auto& [id, object] : std::map(world().objects.objects))
                if (id > 0 && !object->fogItem) queue().enqueueAction(Command::SELL, {{"itemID", id}});
            // The sales get a second of game time before asMapMaker() makes its closing call.
            game.run(1);
        });
    }
    // Who makes maps may move and sell everything.
    void asMapMaker(const std::function<void()>& work) {
        // The server is awaited on both sides of each call, so that commands from before, from the
        // work and from after don't mix.
        awaitServer();
        CheatManager::instance().activateMapGenerationMode();
        awaitServer();
        work();
        awaitServer();
        CheatManager::instance().activateMapGenerationMode();
        awaitServer();
    }
    void lookAtMeadow() {
        // This only waits for windows to go and closes none, so a test that has left one open must
        // close it first.
        game.runUntil([] {
            const bool isLoading = tessel::Jobs::instance().busy() || tessel::Web::instance().busy();
            return !isLoading && WindowsManager::instance().openedWindows().empty();
        });
        game.run(0.6);
        // Tile y is z in the world. With the meadow at {40, 30} the middle is (44, 0, 34), and as
        // translate() takes a difference, the present centre is subtracted.
        const Vec3 middle(meadow.x + meadowSize / 2, 0, meadow.y + meadowSize / 2);
        world().camera.translate(middle - world().camera.getCurrentWorldCenterPosition());
    }
    // Nothing is cleared or searched again: the meadow keeps its place, and what stands on it
    // afterwards is what the game has loaded. Objects must be looked up anew by id or tile, as
    // references from before belong to the ended game.
    void restart() {
        game.end();
        game.start();
        lookAtMeadow();
    }

    // ---- The game ----
    static World3D& world() { return *GameContext::world3D; }
    static WorldUserActionManager& tools() { return world().actionManager; }
    // Many tests take this as the sign that another tool has finished and handed back to the
    // default one.
    static bool hasSmartTool() { return dynamic_cast<WrenholtUserActionSmart*>(tools().currentAction()); }
    static ActionsQueue& queue() { return GameActionProcessor::actionsQueue(); }
    static int64_t coins() { return UserManager::instance().player()->game_coins; }
    static const ItemMeta& item(std::string_view name) {
        return *GameContext::dynamicConfig->getItemMetaByName(name);
    }
    // Messages are found by their translated text, which is the name of their view.
    static bool isTold(std::string_view textKey) {
        return bool(UIContext::instance().staticsGui->findChildByName(GameContext::text->get(textKey)));
    }

    // No time of the game passes meanwhile, so it doesn't matter how slow the server is.
    static void awaitServer() {
        // Answers are fetched by hand here, because no frame of the game runs in this loop.
        while (GameActionProcessor::instance().actionInSync()) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            tessel::Web::instance().update();
        }
    }
    ObjectBase& create(std::string_view name, const Point& tile) {
        awaitServer();
        queue().enqueueAction(Command::CREATE,
                              {{"className", name}, {"x", meadow.x + tile.x}, {"y", meadow.y + tile.y}});
        // A created object has the newest id at once. If the command was refused, that id belongs
        // to something else or to nothing, hence the look at the name.
        ObjectBase* made = world().objects.getById(WorldObjectsManager::instance().lastItemId());
        if (!made || made->itemName() != name)
            throw std::runtime_error(fmt::format("There is no room for {} at {}, {}", name, tile.x, tile.y));
        // The model comes later than the object, and a tap needs something to hit.
        game.runUntil([&] { return made->model != nullptr; });
        return *made;
    }
    ObjectBase* at(const Point& tile) const {
        return world().getFirstObjectAtPosition(meadow.x + tile.x, meadow.y + tile.y);
    }
    Point placeOf(const ObjectBase& obj) const { return obj.getPosition2D() - meadow; }

    // ---- The hand ----
    Vec2 pixel(const Point& tile) const {
        // The point lies 0.4 inside the tile on both axes, clear of its edges: tile {1, 1} of a
        // meadow at {40, 30} gives (41.4, 0, 31.4).
        return tessel::Camera::main()->worldToScreen({meadow.x + tile.x + 0.4f, 0, meadow.y + tile.y + 0.4f});
    }
    // Waits until something of this name is seen in a tooltip or a window.
    Vec2 pixel(std::string_view name) {
        game.runUntil([&] { return bool(findShown(name)); });
        game.run(0.5);
        // It is looked up a second time, since the view may have moved or been replaced in that
        // half second.
        return findShown(name)->getScreenCoords();
    }
    void moveTo(const Vec2& place, int frames = 1) {
        const Vec2 from = input().pointer();
        // Each step takes a frame. With 20 frames the first goes 5% of the way and the last ends
        // exactly at the place; with one frame the pointer jumps and passes over nothing in
        // between.
        for (int frame = 1; frame <= frames; frame++)
            feed(tessel::TouchPhase::moved, glm::mix(from, place, float(frame) / float(frames)));
        game.run(0.05);
    }
    void press(const Vec2& place) {
        // A mouse has to be over something before its button goes down, while a finger comes from
        // nowhere.
        if (!input().touchSupported()) moveTo(place);
        feed(tessel::TouchPhase::began, place);
        game.run(0.05);
    }
    void release() {
        // The release happens where the pointer was last, so move first to let go elsewhere.
        feed(tessel::TouchPhase::ended, input().pointer());
        game.run(0.05);
        awaitServer();
    }
    void tap(const Vec2& place) {
        press(place);
        release();
    }
    void tap(std::string_view name) { tap(pixel(name)); }
    // Until it is in the hand.
    void hold(const Point& tile) {
        press(pixel(tile));
        // The press isn't ended here: the caller goes on with dragBy() or release().
        game.run(0.8);
    }
    void dragBy(const Point& tiles) {
        // The shift is made on the ground and not in pixels, so the pointer keeps its offset
        // within the tile whatever the angle of the camera.
        const Vec3 ground = world().camera.screenToCameraView(input().pointer()) + Vec3(tiles.x, 0, tiles.y);
        moveTo(tessel::Camera::main()->worldToScreen(ground), 20);
    }

    RunningGame game;
    Point meadow;

private:
    static tessel::Input& input() { return tessel::Input::instance(); }
    // Goes depth first and returns the first match, or null. An inactive view hides all its
    // children from the search. The default argument is evaluated at each call, so the search
    // starts from the scene of the current game, also after a restart.
    static Ref<IJXObject> findShown(std::string_view name,
                                    const Ref<IJXObject>& view = UIContext::instance().gameUIScene) {
        if (!view->active() || view == UIContext::instance().staticsTooltips) return nullptr;
        if (view->name() == name) return view;
        for (const Ref<IJXObject>& child : view->children())
            if (Ref<IJXObject> found = findShown(name, child)) return found;
        return nullptr;
    }
    void feed(tessel::TouchPhase phase, const Vec2& place) {
        if (input().touchSupported()) {
            input().feedTouch(0, phase, place);
        } else {
            // The position goes first, so that the button changes at the new place. A move leaves
            // the button as it is.
            input().feedPointer(place);
            if (phase != tessel::TouchPhase::moved) input().feedButton(phase == tessel::TouchPhase::began);
        }
        awaitServer();
        game.run(tessel::Engine::frameLength);
    }
};

// Once with a mouse, and once with a finger.
struct HandTest : EstateTest, testing::WithParamInterface<bool> {
    void SetUp() override {
        EstateTest::SetUp();
        setTouchScreen(GetParam());
    }
    static std::string handName(const testing::TestParamInfo<bool>& info) {
        return info.param ? "finger" : "mouse";
    }
};

}  // namespace wrenholt
