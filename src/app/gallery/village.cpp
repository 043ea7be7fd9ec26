// A village in a wood, to be dragged and zoomed by hand. Nearly all of it is drawn in a few pieces; whatever
// somebody taps fades away.
#include "app/gallery/gallery.h"
#include "core/commands/game_action.h"
#include "core/config/dynamic_config.h"
#include "core/resources/resource_manager.h"
#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "display/effects/visual_effect_manager.h"
#include "display/effects/visual_effects.h"
#include "display/models/object_base_model.h"
#include "display/world/world_3d.h"
#include "objects/model/object_base.h"
#include "platform/users/user_manager.h"
#include "quests/locations/location_manager.h"

namespace wrenholt {
namespace {

using tessel::Json;

// A definition and the model that it is seen by.
constexpr std::pair<const char*, const char*> items[] = {
    {R"({"id": 1, "itemName": "linden", "merge": 2, "hasShadow": true, "hasTerrainMark": true, "selectable": true})",
     "wild_objects/linden/linden"},
    {R"({"id": 2, "itemName": "cottage", "width": 4, "height": 4, "hasShadow": true, "hasTerrainMark": true,
         "selectable": true})",
     "buildings/cottage/cottage"},
    {R"({"id": 3, "itemName": "fence", "merge": 2, "hasShadow": true, "selectable": true})",
     "decor/fence/fence_1"},
    {R"({"id": 4, "itemName": "garden_bed", "width": 2, "height": 2, "selectable": true})",
     "crops/garden_bed/garden_bed"},
    {R"({"id": 5, "itemName": "meadow"})", "world/meadow/meadow"},
};

// The id is used as a place in the table, so the ids must run from 1 without gaps in the order of
// the entries: the cottage has id 2 and is found at index 1.
std::string addressOf(const ObjectBase& object) {
    return ResourcePaths::get3dModelUrl(fmt::format("{}.fbx", items[object.meta().id - 1].second));
}

// Replaces the client's definitions with the few from the table, keyed by item name. The names
// that the field writes as tags have to be among them, so this runs before the field is loaded.
void define() {
    Json definitions = Json::object();
    for (const auto& [item, model] : items) {
        const Json definition = Json::parse(item);
        definitions.set(definition["itemName"].asText(), definition);
    }
    DynamicConfig::instance().setClientConfig(
        ClientConfig(Json::object({{"items_by_name", definitions},
                                   {"tasks_by_id", Json::object()},
                                   {"optimized_task_tags", Json::object()},
                                   {"models_meta", Json::object()}})));
}

// A village in the middle of a wood.
std::string field() {
    std::string field;
    // Raised before each use, so the objects are numbered from 1 and no two share an id.
    int id = 0;
    const auto put = [&](const char* name, int x, int y, int rotation = 0) {
        field += fmt::format(R"(<{} id="{}" x="{}" y="{}" rotation="{}"/>)", name, ++id, x, y, rotation);
    };
    for (int x = 280; x < 350; x++)
        for (int y = 263; y < 315; y++) {
            // The larger of the two distances makes rings that are square. Ring 10 around 315, 289
            // becomes the fence, the village lies inside it and the wood outside.
            const int fromCenter = std::max(std::abs(x - 315), std::abs(y - 289));
            // The ground does not use up its tile: something else may still be put on the same
            // one.
            if (x % 10 == 0 && y % 8 == 0) put("meadow", x, y);
            // Outside the fence one tile in twelve gets a tree. Adding x / 4 shifts each column
            // against the last, so the trees do not stand in straight rows: at x = 280 they begin
            // at y = 263, at x = 284 at y = 265.
            if (fromCenter > 10 && (x % 4 != 0 || (y + x / 4) % 3 != 0)) continue;
            if (fromCenter > 10)
                put("linden", x, y, 90 * (y % 4));
            else if (fromCenter == 10)
                put("fence", x, y, std::abs(x - 315) == 10 ? 90 : 0);
            else if (x % 6 == 0 && y % 6 == 0)
                put("cottage", x, y, x % 12 == 0 ? 90 : 0);
            else if (x % 6 == 4 && y % 2 == 0)
                put("garden_bed", x, y);
        }
    // Wrapped like an answer to a command, which is the form that the world loads its state from.
    return "<answer><field>" + field + "</field></answer>";
}

// Has a world of its own instead of the one in the game context. A copy starts with an empty
// world.
struct Village : tessel::Component {
    std::shared_ptr<Component> copy() const override { return std::make_shared<Village>(); }

    void build() {
        LocationManager::instance().setCurrentLocation(GameLocations::instance().HOME);
        GameAction answer;
        answer.xml = XmlDocument::fromText(field());
        world.loadState(answer);
        // The models are already loaded, so they are attached by hand. The event comes last, when
        // its listeners can find the model in place and shown.
        for (const auto& [id, object] : world.objects.objects) {
            object->model = ObjectBaseModel::CreateNewOrGetFromPool(addressOf(*object), *object);
            object->view->addChild(object->model->view());
            object->model->show();
            object->onModelLoaded.raise(*object);
        }
        // Needs at least one cottage in the field. Zero seconds puts the camera there without a
        // journey.
        world.camera.centerCameraOnObject(*world.objects.getFirstByItemName("cottage"), {.seconds = 0});
        world.controller.setEnabledWorld(World3DController::Enabled::yes, "gallery");
        // A tap may hit no object. The dust is played before the removal, while the object still
        // stands in the world.
        GameContext::eventManager->onGameFieldObjectMouseClick.add(this, [this](ObjectBase* object) {
            if (!object) return;
            VisualEffectManager::instance().playEffectAtObject(VisualEffects::DUST, *object);
            world.removeObject(*object, World::Farewell::fadeOut);
        });
    }

    World3D world;
};

}  // namespace

// Definitions and user come first, then the models are fetched, and only when the whole batch has
// arrived is the village built.
void showVillage() {
    define();
    UserManager::instance().setupSocialUserPlayer(GameUser::get("1"));
    auto& village = tessel::Object::make("village").add<Village>();
    ResourceBatch batch;
    // Builds the same addresses as addressOf; the two have to agree, or the village would ask for
    // models that were not fetched.
    for (const auto& [item, model] : items)
        batch.add(ResourcePaths::get3dModelUrl(fmt::format("{}.fbx", model)), ResourceType::MODEL);
    GameContext::resourceManager->loadBatch(batch, &village,
                                            [&village](const LoadItemBatch&) { village.build(); });
}

}  // namespace wrenholt
