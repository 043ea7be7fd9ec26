// All that can be shown at an object, each at one of its own. They stand on the player's estate, in place of
// what is there; the server hears nothing of that. What the buttons would do appears as a note.
#include "app/gallery/gallery.h"
#include "core/config/dynamic_config.h"
#include "core/startup/game_context.h"
#include "core/time/timer_helper.h"
#include "display/world/world_3d.h"
#include "display/world/world_objects_manager.h"
#include "objects/model/object_base.h"
#include "objects/selection/game_object_ui.h"
#include "objects/selection/placement_grid.h"
#include "ui/controls/point_arrow.h"
#include "ui/controls/predefined_action_cursors.h"
#include "ui/windows/ui_context.h"

namespace wrenholt {
namespace {

using tessel::Json;
using Cursors = PredefinedActionCursors;

constexpr uint32_t HOVERED = 0x2EC397, FITS = 0x00FF00, DOES_NOT_FIT = 0xFF0000;

// Answers the questions of the tooltips from two fields instead of working them out from a state.
// A click descriptor is returned even if nobody has filled it, while the icons stay absent until
// they are set. Fill the field first, then show the tooltip.
struct Exhibit : ObjectBase {
    using ObjectBase::ObjectBase;
    std::optional<ObjectBaseClickTooltipDescriptor> getClickTooltipDescriptor() override { return offer; }
    std::optional<ObjectBaseTooltipIconsDescriptor> getTooltipIconsDescriptor() override { return icons; }

    ObjectBaseClickTooltipDescriptor offer;
    std::optional<ObjectBaseTooltipIconsDescriptor> icons;
};

// The text is captured by value, because the note is called long after the argument has gone.
std::function<void()> note(std::string text) {
    return [=] { UIContext::instance().showNotification(text); };
}

// A count of 0 hides the label, so a plain tool such as the hand shows no number.
ObjectBaseClickTooltipItemInfo tool(const char* name, int count = 0) {
    return {{.quantity = count, .showLabel = count > 0, .iconCursorName = name}, {}};
}

// Puts the exhibits into the player's world and owns what they need: their definitions, the grid
// and the arrows. These have to last as long as they are shown, so they are members and not locals
// of the methods.
struct Exhibition : tessel::Component {
    std::shared_ptr<Component> copy() const override { return std::make_shared<Exhibition>(); }

    // The place counts in tiles to the right and up, as it is seen.
    Exhibit& put(const char* model, int right, int up, int width = 1, int height = 1) {
        // Only exhibits wider than one tile can be sold here: the crops and the well, but not the
        // benches, the lamp or the bushes.
        const auto exhibit =
            std::make_shared<Exhibit>(items.emplace_back(Json::object({{"itemName", "exhibit"},
                                                                       {"modelType", "type_3d"},
                                                                       {"modelName", model},
                                                                       {"width", width},
                                                                       {"height", height},
                                                                       {"move", true},
                                                                       {"rotate", "90"},
                                                                       {"sell", width > 1},
                                                                       {"canPlaceToShed", true}})));
        exhibit->init(WorldObjectsManager::instance().getNextFreeId());
        // The world is seen along its diagonal, so a step to the right adds 1 to both coordinates,
        // and a step up takes 1 from x and adds 1 to y. For example, 8 to the left and 5 up gives
        // x = 331 - 8 - 5 = 318 and y = 297 - 8 + 5 = 294.
        exhibit->setPosition(center.x + right - up, center.y + right + up);
        world.registerObject(exhibit);
        exhibit->setState(0);
        return *exhibit;
    }

    // The descriptor is stored before the tooltip is shown: the call passes none, and the exhibit
    // hands out what the field holds at that moment.
    void offer(Exhibit& exhibit, const ObjectBaseClickTooltipDescriptor& descriptor) {
        exhibit.offer = descriptor;
        exhibit.objectUI()->showSelection(HOVERED);
        // A clicked tool only makes a note of its cursor name and calls it at once.
        exhibit.objectUI()->showClickTooltip(
            nullptr, [](ObjectBase&, const auto& item) { note(item.iconCursorName)(); });
    }

    void showClickTooltips() {
        const ObjectBaseClickTooltipIndicatorDescriptor timer{.currentValue = 754,
                                                              .totalValue = 1800,
                                                              .titleText = "Wheat",
                                                              .iconUrl = Cursors::getFullUrl(Cursors::WHEAT)},
            counter{.currentValue = 3,
                    .totalValue = 10,
                    .type = ObjectBaseClickTooltipIndicatorType::Count,
                    .titleText = "Old well",
                    .iconUrl = Cursors::getFullUrl(Cursors::BUCKET)};
        Exhibit& ripe = put("crops/wheat/wheat_2", -8, 5, 2, 2);
        offer(ripe, {{tool(Cursors::SICKLE)}});
        ripe.objectUI()->showHandHelpTool();
        offer(put("crops/wheat/wheat_1_2", -2, 5, 2, 2),
              {{tool(Cursors::SPEED_MIXTURE, 1), tool(Cursors::GOLD, 12)}, timer});
        // A tool that is shown but cannot be used, next to two that can.
        ObjectBaseClickTooltipItemInfo lacking = tool(Cursors::HUMMER, 250);
        lacking.isEnabled = false;
        offer(put("decor/well/well", 6, 5, 2, 2),
              {{tool(Cursors::WATER, 3), tool(Cursors::HAND), lacking}, counter, timer});
    }

    void showMoveTooltips() {
        // The notes are matched by position: shed, rotate, accept, cancel, sell.
        const ObjectBaseMoveTooltipActions actions{note("shed"), note("rotate"), note("accept"),
                                                   note("cancel"), note("sell")};
        GameObjectUI& moved = *put("decor/bench/bench", -3, -7, 1, 2).objectUI();
        moved.showSelection(DOES_NOT_FIT);
        moved.showMoveTooltip(nullptr, actions);

        Exhibit& bought = put("decor/lamp/lamp_1", 1, -7);
        bought.objectUI()->showSelection(FITS);
        bought.objectUI()->showBuyTooltip(nullptr, actions);
        // Lies under the lamp, which covers a single tile, hence 1 by 1.
        grid.showGrid(Vec2(bought.x(), bought.y()), 1, 1);

        GameObjectUI* held = put("decor/bench/bench", 3, -7, 1, 2).objectUI();
        // The call is tied to this component, so that it does not run for an exhibition that has
        // gone in the meantime.
        TimerHelper::setTimeout(whileAlive(this, [held] { held->showHoldTooltip(nullptr, 1.5f, {}); }), 2, 0);
    }

    void showIcons(int right, int up, ObjectBaseIconsTooltipType type,
                   const std::vector<std::string>& products, const std::string& text = {}) {
        Exhibit& exhibit = put("wild_objects/bush/bush_berry", right, up);
        // This assignment creates the descriptor; only after it may the loop reach the items
        // through the arrow. With no products the list stays empty and the tooltip is shown all
        // the same.
        exhibit.icons = {.isFrozen = true, .type = type};
        for (const std::string& name : products)
            exhibit.icons->items.push_back(
                {GameContext::dynamicConfig->getItemMetaByName("product_" + name), text});
        exhibit.objectUI()->showIconsTooltip();
    }

    void showArrows() {
        put("wild_objects/bush/bush_berry", -8, -3).objectUI()->showPointArrow();
        // On a screen of 1920 by 1080 the centre of 960, 540 becomes about 1709, 243, which is
        // near the right edge.
        const Vec2 corner(Tessel3DCameraManager::getScreenCenterPosition() * Vec2(1.78f, 0.45f));
        // The number of the side is cast to the alignment, so this counts on the values 0 to 3.
        // The first two arrows are shifted sideways, the others vertically.
        for (int side = 0; side < 4; side++)
            arrows[side].showByCoords(corner, static_cast<AlignPointArrow>(side),
                                      {.shift = side < 2 ? Vec2(80, 0) : Vec2(0, 80)});
    }

    void build() {
        // A copy, because removing an object changes the list that would be walked. The clearing
        // has to come before the first exhibit is put, since the exhibits stand within the same 32
        // tiles and would go too.
        const auto objects = world.objects.objects;
        for (const auto& [id, object] : objects)
            if (glm::distance(object->center2d(), Vec2(center.x, center.y)) < 32) world.removeObject(*object);
        // The camera moves by a difference, so its present centre is subtracted from the goal.
        // Adding 1 to x and taking 1 from y is one step down as seen, towards the lower rows.
        world.camera.translate(Vec3(center.x + 1, 0, center.y - 1) -
                               world.camera.getCurrentWorldCenterPosition());
        UIContext::instance().gui->setActive(false);
        showClickTooltips();
        showMoveTooltips();
        showIcons(-12, 4, ObjectBaseIconsTooltipType::Notification, {});
        showIcons(-5, -10, ObjectBaseIconsTooltipType::Ask, {"carrot", "corn"}, "2/15");
        showIcons(-8, -10, ObjectBaseIconsTooltipType::Reward,
                  {"wheat", "tomato", "corn", "carrot", "lavender"});
        showArrows();
    }

    // A deque keeps references to its elements valid while more are added at the end, which a
    // vector does not.
    std::deque<ItemMeta> items;
    // Bound when the component is made, so the world has to exist by then.
    World3D& world = *GameContext::world3D;
    const Point center{331, 297};  // well within the tiles
    PlacementGrid grid{0xFFFFFF};
    PointArrow arrows[4];
};

}  // namespace

// The component is made inside the delayed call and not before, because its members take hold of
// the world as soon as it is constructed.
void showTooltips() {
    // When the camera has gone to the avatar.
    TimerHelper::setTimeout([] { tessel::Object::make("exhibition").add<Exhibition>().build(); }, 2);
}

}  // namespace wrenholt
