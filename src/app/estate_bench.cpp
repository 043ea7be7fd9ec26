/*
 * Fills a new player's estate with objects and measures loading, frames and the search for a path.
 * preparePlayer runs the game once to obtain a saved player, rewrites that player's XML and stores
 * it in the benchmark's folder. runEstateBench then starts a second game on the same folder and
 * measures this one. Both starts use widenHome as their hook before loading. The rows of
 * measurePlay follow on each other, so a change made in one, such as a moved object or the
 * camera's zoom, is still there in the next.
 */
#include "app/estate_bench.h"

#include "app/benched_game.h"
#include "app/frame_meter.h"
#include "core/config/dynamic_config.h"
#include "core/data/xml_document.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "core/time/time_manager.h"
#include "display/world/world_3d.h"
#include "objects/model/object_base.h"
#include "platform/users/user_manager.h"
#include "quests/locations/game_locations.h"
#include "server/players.h"
#include "tessel/base/errors.h"

namespace wrenholt {
namespace {

using tessel::Input;
using Steady = std::chrono::steady_clock;

// The objects stand in a square that ends here, and the camera looks at it from inside.
constexpr Point farCorner{356, 316};
// Lies 46 tiles inside the corner on both axes. The factories, the changes and the far camera all
// go by this point.
constexpr Point lookedAt{310, 270};

bool isBed(const ItemMeta& meta) {
    return meta.superClass == "garden_bed_base";
}

// ---- The estate ----

// One place in 25 is left to an animal that has been fed for the day, with some room to walk.
constexpr int placesPerAnimal = 25, animalsRun = 5;

void addAnimal(XmlElement field, int id, const Point& place) {
    const char* const kinds[] = {"chicken", "cow", "chicken", "sheep", "pig"};
    // The ids that come here are 1, 26, 51 and so on, which the division turns into 0, 1, 2: a
    // chicken, a cow, a chicken, a sheep, a pig, and with 126 a chicken again.
    XmlElement animal = field.addChild(kinds[id / placesPerAnimal % std::size(kinds)]);
    animal.setAttribute("id", id);
    animal.setAttribute("x", place.x);
    animal.setAttribute("y", place.y);
    animal.setAttribute("state", 1);
    animal.setAttribute("next_tick_time", 86'400'000);
}

// There is no room for so many on the land that players get.
void widenHome() {
    // A reference to the shared location, so the change reaches whatever reads it later. That is
    // why this runs before the loader starts.
    Location& home = GameLocations::instance().HOME;
    const WorldMapRegion all{.rect = {0, 0, home.worldSizeX, home.worldSizeY}, .passable = true};
    home.regions = home.fogPathRegions = home.fogTileRegions = {all};
    home.locationBounds.clear();
    home.defaultPosition = Vec3(lookedAt.x, lookedAt.y, 0);
}

// Factories stand at even distances among the rest, around the place that is looked at.
constexpr int factoryCount = 50, factoriesInRow = 7, factorySpacing = 10, factorySide = 5;

// Number 0 stands at 280, 240 and number 24 exactly at the place looked at. Seven rows take 49
// factories, and the last one begins an eighth row at 280, 310.
Point factoryPlace(int number) {
    return {lookedAt.x + (number % factoriesInRow - factoriesInRow / 2) * factorySpacing,
            lookedAt.y + (number / factoriesInRow - factoriesInRow / 2) * factorySpacing};
}

bool isUnderFactory(const Point& tile) {
    for (int number = 0; number < factoryCount; number++) {
        const int x = tile.x - factoryPlace(number).x, y = tile.y - factoryPlace(number).y;
        // The extra tile on the low side is for objects two tiles wide: one put at 309 would reach
        // into a factory that begins at 310.
        if (x >= -1 && x < factorySide && y >= -1 && y < factorySide) return true;
    }
    return false;
}

// Each has one product that is ready, one that it is making, and one that waits.
void addBusyFactories(XmlElement field, int firstId) {
    std::vector<const ItemMeta*> kinds;
    for (const auto& [name, item] : GameContext::dynamicConfig->allItemsByName)
        if (item->superClass == "factory_base") kinds.push_back(&*item);
    const int64_t later = TimeManager::instance().gameTime() + 3600;
    // If the configuration has no factories the loop ends at once, which also keeps the remainder
    // below from dividing by zero.
    for (int number = 0; number < factoryCount && !kinds.empty(); number++) {
        const ItemMeta& kind = *kinds[number % kinds.size()];
        const int product = ItemMeta::orNone(itemNamed(kind.craftItems()[0].asText())).id;
        XmlElement element = field.addChild(kind.itemName);
        // Continues after the ids of crowd: with 1000 objects the factories get 1001 to 1050.
        element.setAttribute("id", firstId + number);
        element.setAttribute("x", factoryPlace(number).x);
        element.setAttribute("y", factoryPlace(number).y);
        // Doubled braces are how fmt writes single ones. The three entries are the finished
        // product, the one with a time still ahead, and the one that has neither mark.
        element.setAttribute("craft_line",
                             fmt::format(R"([{{"id": {0}, "q": 1, "f": true}}, )"
                                         R"({{"id": {0}, "q": 1, "t": {1}}}, {{"id": {0}, "q": 1}}])",
                                         product, later));
    }
}

// Rows lie two tiles apart, which leaves ways between them.
void crowd(XmlElement field, int count) {
    constexpr int rowHeight = 2;
    struct Sample {
        const ItemMeta* meta;
        std::vector<XmlAttribute> attributes;
    };
    std::vector<Sample> beds, others;
    for (const XmlElement& element : field.childrens()) {
        const ItemMeta* meta = GameContext::dynamicConfig->getItemMetaByName(element.name());
        // Larger things would reach into the next row, so they don't serve as samples.
        if (meta && !meta->isAnimal() && std::max(meta->width, meta->height) <= rowHeight)
            (isBed(*meta) ? beds : others).push_back({meta, element.attributes()});
    }
    // Both lists are indexed by a remainder of their size, so neither may be empty.
    if (beds.empty() || others.empty()) throw tessel::ApplicationError("A new player has too little to copy");

    // The samples had to be gathered before this, since it empties the field they come from.
    field.clear();
    // Counts one tile of width and the height of a row for each object, and a tenth more: 1000
    // objects give a side of 46.
    const int side = static_cast<int>(std::sqrt(count * rowHeight * 1.1));
    Point place = farCorner;
    for (int i = 0; i < count; i++) {
        constexpr int stride = 101;  // mixes them
        // Every fourth is a bed, and the beds take turns. With seven other samples, i = 1, 2, 3
        // picks numbers 3, 6 and 2.
        const Sample& sample = i % 4 == 0 ? beds[i / 4 % beds.size()] : others[i * stride % others.size()];
        // Rows fill from the far corner towards smaller x. With a side of 46 a new row starts once
        // x has dropped below 310.
        if (place.x < farCorner.x - side) place = {farCorner.x, place.y - rowHeight};
        if (i % placesPerAnimal == 0) {
            place.x -= animalsRun;
            addAnimal(field, i + 1, place);
            continue;
        }
        // Moves by the longer side, so that the object ends before its neighbour however it is
        // turned. The 1 keeps things without a size from sharing a tile.
        place.x -= std::max({sample.meta->width, sample.meta->height, 1});
        // This may lead past the end of the row; the check at the next object then starts a new
        // one.
        while (isUnderFactory(place))
            place.x--;
        XmlElement element = field.addChild(sample.meta->itemName);
        for (const auto& [name, value] : sample.attributes)
            if (name != "is_fog_object") element.setAttribute(name, value);
        // Set after the copied attributes, so that these replace the id and the place of the
        // sample.
        element.setAttribute("id", i + 1);
        element.setAttribute("x", place.x);
        element.setAttribute("y", place.y);
    }
}

// The game is started once, so that there is a player, and what it downloads is kept as on any later day.
void preparePlayer(const tessel::EngineSettings& settings, int objects) {
    Player saved;
    {
        // The block ends this session, and its server with it, before the changed player is
        // written to the same folder.
        const BenchedGame session(settings, widenHome);
        // Throws if the player hasn't been saved, so nothing is measured on an empty estate.
        saved = Players(settings.folders.data).get(UserManager::instance().player()->farmID()).value();
        const XmlDocument state = XmlDocument::fromText(saved.state);
        crowd(state.findElement("field"), objects);
        addBusyFactories(state.findElement("field"), objects + 1);
        // The highest id given out: 1050 for 1000 objects and 50 factories.
        state.findElement("game_data").setAttribute("last_game_item_id", objects + factoryCount);
        saved.state = state.findElement("answer").toString();
    }
    Players players(settings.folders.data);
    players.put(saved);
    players.commit();
}

// ---- What the player does, frame by frame ----

Vec2 aroundTheMiddle(int frame, float share) {
    const Vec2 screen = tessel::Screen::instance().size();
    // A full circle takes about 79 frames, so 120 frames go round one and a half times.
    const float angle = static_cast<float>(frame) * 0.08f;
    return screen * 0.5f + Vec2(std::cos(angle), std::sin(angle)) * screen.y * share;
}

void point(int frame) {
    Input::instance().feedPointer(aroundTheMiddle(frame, 0.3f));
}

void drag(int frame) {
    point(frame);
    // Pressed once, with the pointer already in place. The button stays down until measure lets it
    // go after its last frame.
    if (frame == 0) Input::instance().feedButton(true);
}

// Now a bed gets another look, now something else moves.
void changeThings(int frame) {
    constexpr int pause = 10;
    // Acts on every tenth frame: beds at 0, 20 and 40, other things at 10, 30 and 50.
    if (frame % pause != 0) return;
    World& world = *GameContext::world;
    const bool wantsBed = frame / pause % 2 == 0;
    for (const Point& place :
         WorldMap::getAllTilePositionsInRadius(lookedAt.x + frame / pause, lookedAt.y, 8)) {
        ObjectBase* object = world.getObjectMainAtPosition(place.x, place.y);
        if (!object || isBed(object->meta()) != wantsBed) continue;
        if (wantsBed)
            object->setState(object->state() == 0 ? 3 : 0);
        else
            object->setPosition(object->x(), object->y() + 1);
        // One change is enough, so the first match ends the search. If nothing fits, the frame
        // passes without a change.
        return world.updateLayers(*object);
    }
}

// ---- Measuring ----

void measure(BenchedGame& session, const char* what, int frames, void (*play)(int frame) = nullptr) {
    const auto playFrame = [&](int frame) {
        if (play) play(frame);
        session.frame();
    };
    const FrameTimes times = measureFrames(frames, playFrame);
    // The numbers go on where the measured frames ended, so a drag continues instead of pressing
    // the button again.
    const double whole = measureWholeFrame([&](int frame) { playFrame(frames + frame); });
    const tessel::DrawCount& drawn = tessel::World::instance().count();
    fmt::print("{:<22}{:8.2f}{:10.2f}{:10}{:8}{:14.1f}\n", what, times.usual, times.slowest, drawn.pieces,
               drawn.calls, whole);
    Input::instance().feedButton(false);
}

void measurePlay(BenchedGame& session) {
    constexpr int frames = 120;
    Tessel3DCameraManager& camera = GameContext::world3D->camera;
    session.startDrawing();
    measureFrames(1, [&](int) { session.frame(); });  // sends shaders and pictures to the card
    fmt::print("ms outside OpenGL        usual   slowest    pieces   calls   whole frame\n");
    measure(session, "just loaded", 3 * frames);
    measure(session, "idle", frames);
    measure(session, "pointing at things", frames, point);
    measure(session, "changing things", frames, changeThings);
    measure(session, "dragged", frames, drag);
    camera.updateCameraZooms(GameContext::world->map.location().initialCameraZooms,
                             std::numeric_limits<int>::max(), Vec3(lookedAt.x, 0, lookedAt.y));
    measure(session, "idle, from afar", frames);
    measure(session, "dragged, from afar", frames, drag);
}

void measurePath() {
    WorldMap& map = GameContext::world->map;
    // Tiles count from 0, so the opposite corner is one less than the size on both axes.
    const Point last{map.location().worldSizeX - 1, map.location().worldSizeY - 1};
    size_t steps = 0;
    const FrameTimes times = measureFrames(9, [&](int) {
        steps = map.pathfinder.getPath({0, 0}, last).size();
    });
    fmt::print("a path of {} steps across the whole map: {:.2f} ms\n", steps, times.usual);
}

}  // namespace

int runEstateBench(int objects, tessel::EngineSettings usual) {
    // Made before both sessions and destroyed after them, so the folder lasts from the preparation
    // to the end.
    const BenchSettings settings(std::move(usual));
    preparePlayer(settings, objects);

    const Steady::time_point start = Steady::now();
    // The constructor of the session returns once everything is loaded, so the two differences
    // cover the loading. Time spent asleep or on other threads is in the first figure but not in
    // this thread's work.
    const double worked = threadMilliseconds();
    BenchedGame session(settings, widenHome);
    const auto wasAskedFor = [](const auto& entry) { return !entry.second->meta().buildingPlace; };
    fmt::print("{} objects are there {:.2f} s after the start; the game's thread worked {:.2f} s\n",
               std::ranges::count_if(GameContext::world->objects.objects, wasAskedFor),
               std::chrono::duration<double>(Steady::now() - start).count(),
               (threadMilliseconds() - worked) / 1000);
    measurePlay(session);
    measurePath();
    return 0;
}

}  // namespace wrenholt
