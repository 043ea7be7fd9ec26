/*
 * Runs an object's frame, tooltips, hold and help hand in a 3D world, frame by frame, with clicks
 * on the laid-out buttons. The fixture places one bench and waits for its model, and the tests
 * reach the interface through it. Pop-ups take time, so a test waits for the layout and some
 * frames before it clicks or measures. Callbacks may be tied to a tool, and may end both the tool
 * and the bench while they run.
 */
#include "objects/selection/game_object_ui.h"

#include "core/startup/resolution_provider.h"
#include "display/tools/user_action_base.h"
#include "display/views/tessel_text_field_jx_object.h"
#include "display/world/world_3d.h"
#include "objects/model/object_base.h"
#include "objects/selection/placement_grid.h"
#include "platform/users/user_manager.h"
#include "quests/locations/location_manager.h"
#include "support/interface_test.h"
#include "support/near.h"
#include "tessel/platform/screen.h"
#include "tessel/scene/camera.h"

namespace wrenholt {
namespace {

using Indicator = ObjectBaseClickTooltipIndicatorDescriptor;
using IndicatorType = ObjectBaseClickTooltipIndicatorType;

struct Bench : ObjectBase {
    using ObjectBase::ObjectBase;
    // Read again while the tooltip is open, so a change of offer shows after some frames.
    std::optional<ObjectBaseClickTooltipDescriptor> getClickTooltipDescriptor() override { return offer; }

    std::optional<ObjectBaseClickTooltipDescriptor> offer;
};

struct Tool : UserActionBase {
    Tool() {}
};

// The quantity runs from 1 and tells the items apart in the callbacks.
ObjectBaseClickTooltipDescriptor tools(int count) {
    ObjectBaseClickTooltipDescriptor offer;
    for (int i = 1; i <= count; i++)
        offer.items.push_back({{.quantity = i, .iconCursorName = "sickle"}, {}});
    return offer;
}

struct GameObjectUITest : InterfaceTest {
    GameObjectUITest() {
        UserManager::instance().setupSocialUserPlayer(GameUser::get("1"));
        LocationManager::instance().setCurrentLocation(GameLocations::instance().HOME);
        world.map.init(GameLocations::instance().HOME);
        world.camera.updateCameraZooms({}, 3, {320, 0, 290});
        putBench();
    }

    void putBench() {
        const auto made = std::make_shared<Bench>(meta);
        made->init(++lastId);
        made->setPosition(320, 290);
        made->offer = tools(1);
        world.registerObject(made);
        made->setState(0);
        bench = made;
        runUntil([&] { return bench->model != nullptr; });
    }
    GameObjectUI& ui() { return *bench->objectUI(); }
    // Until its layout is there and it has popped up.
    void awaitTooltip() {
        runUntil([] { return bool(find("action_root")); });
        frames(40);
    }
    static Ref<IJXObject> button(int number) { return find(fmt::format("action_{}_detection_area", number)); }
    static std::string textOf(std::string_view name) {
        return find(name).as<TesselTextFieldJXObject>()->text();
    }
    Ref<IJXObject> onGround() const { return world.layers.field->findChildByName("SelectionPlaneFront"); }

    const ItemMeta meta{tessel::Json::parse(
        R"({"itemName": "bench", "modelType": "type_3d", "modelName": "decor/bench/bench", "width": 1, "height": 2,
            "rotate": "90", "canPlaceToShed": true})")};
    World3D world;
    tessel::Handle<Bench> bench;
    int lastId = 0;
};

TEST_F(GameObjectUITest, framesTheObjectWhereverItGoes) {
    ui().showSelection(0x00FF00);
    frames(20);
    // A new frame starts below full size and grows, so the full scale of 1 by 2 shows that the
    // frame was kept; the red one starts anew.
    ui().showSelection(0x00FF00);
    EXPECT_TRUE(tessel::near(onGround()->getScale(), {1, 1, 2})) << "the same frame doesn't pop up again";
    ui().showSelection(0xFF0000);
    EXPECT_LT(onGround()->scaleX(), 1);

    bench->lift();
    bench->setPosition(330, 295);
    bench->rotate();
    frames(1);
    // Turned by 90, the bench lies 2 by 1, so its middle is at 330 + 1 and 295 + 0.5. The height
    // shows that the frame stays on the ground while the bench is lifted.
    EXPECT_TRUE(tessel::near(onGround()->getPosition(), {331, 0.02f, 295.5f}));
    EXPECT_EQ(onGround()->rotationY(), 90);

    ui().hideSelection();
    EXPECT_FALSE(ui().isSelectionDisplayed());
    EXPECT_FALSE(onGround());
}

TEST_F(GameObjectUITest, drawsAGridWithATileToSpare) {
    PlacementGrid grid(0xFFFFFF);
    grid.showGrid({300, 280}, 3, 1);
    grid.showGrid({310, 280}, 2, 2);
    // The second call replaces the first. A 2 by 2 grid gains one tile on either side, giving 4 by
    // 4, and keeps its centre at 310 + 1 and 280 + 1.
    EXPECT_EQ(onGround()->getScale(), Vec3(4, 1, 4));
    EXPECT_EQ(onGround()->getPosition(), Vec3(311, 0, 281));
    grid.hideGrid();
    EXPECT_FALSE(onGround());
}

TEST_F(GameObjectUITest, keepsATooltipAtItsObjectInEveryFrameOfTheCamerasWay) {
    ui().showClickTooltip(nullptr);
    awaitTooltip();
    const Vec3 before = world.camera.getPosition();
    ASSERT_TRUE(world.camera.zoomInToPosition({100, 100}, Tessel3DCameraManager::Aim::center));
    while (world.camera.zooming()) {
        frames(1);
        // Upwards it also keeps off the top panel.
        const float foot = tessel::Camera::main()->worldToScreen(bench->center3d()).x;
        EXPECT_NEAR(find("QZObjectBaseClickTooltip")->getWorldPosition().x, foot, 0.1);
    }
    // Without this, a camera that stood still would pass the loop unnoticed.
    EXPECT_NE(world.camera.getPosition(), before);
}

TEST_F(GameObjectUITest, laysOutUpToThreeTools) {
    ui().showClickTooltip(nullptr);
    awaitTooltip();
    // Indexed by the number of tools: one sits in slot 4, two in 4 and 5, three in 1 to 3; none or
    // four light up no slot.
    const std::string slotsByCount[] = {"", "4", "45", "123", ""};
    for (int count = 0; count < 5; count++) {
        bench->offer = tools(count);
        frames(30);
        std::string shown;
        for (int number = 1; number <= 5; number++)
            if (button(number)->active()) shown += std::to_string(number);
        EXPECT_EQ(shown, slotsByCount[count]);
    }
    // An empty item list only hides the slots, as the next count shows them again; a missing
    // descriptor closes the tooltip.
    bench->offer.reset();
    frames(30);
    EXPECT_FALSE(ui().isClickTooltipDisplayed());
}

TEST_F(GameObjectUITest, fillsItsBars) {
    ui().showClickTooltip(nullptr);
    awaitTooltip();
    const float full = find("CountIndicator")->getChild("BarImage")->width();
    // A count fills by current over total, capped at 1, while its text keeps 12/10. A timer holds
    // the time left: 60 of 300 gives 1 - 0.2 = 0.8. With a total of 0, nothing left or counted
    // gives an empty bar, but 5 of 0 a full one. A timer without a text keeps the last label, so
    // the order of the cases matters.
    const struct {
        Indicator indicator;
        float share;
        const char* text;
    } cases[] = {
        {{3, 10, IndicatorType::Count, "", ""}, 0.3f, "3/10"},
        {{12, 10, IndicatorType::Count, "", ""}, 1, "12/10"},
        {{0, 0, IndicatorType::Count, "", ""}, 0, "0/0"},
        {{60, 300, IndicatorType::Time, "", "", "soon"}, 0.8f, "soon"},
        {{0, 300, IndicatorType::Time, "", ""}, 1, "soon"},
        {{5, 0, IndicatorType::Time, "", "", "now"}, 1, "now"},
        {{0, 0, IndicatorType::Time, "", ""}, 0, "now"},
    };
    for (const auto& [indicator, share, text] : cases) {
        bench->offer->firstIndicatorDescriptor = indicator;
        frames(30);
        const bool isTimer = indicator.type == IndicatorType::Time;
        EXPECT_EQ(find("TimerIndicator")->active(), isTimer);
        EXPECT_NEAR(find(isTimer ? "TimerIndicator" : "CountIndicator")->getChild("BarImage")->width(),
                    share * full, 0.01);
        EXPECT_EQ(textOf(isTimer ? "TimeLabel" : "CountLabel"), text);
    }
}

TEST_F(GameObjectUITest, tellsTheLastToolWhatWasChosenAsLongAsThatIsInUse) {
    bench->offer = tools(2);
    // With two tools, slot 4 holds the first and slot 5 the second, so the click on 4 hits the
    // disabled one.
    bench->offer->items[0].isEnabled = false;
    std::vector<int64_t> chosen;
    auto tool = std::make_unique<Tool>();
    ui().showClickTooltip(nullptr, [](auto&&...) { FAIL() << "another tool has taken over"; });
    ui().showClickTooltip(tool.get(),
                          [&](ObjectBase&, const auto& item) { chosen.push_back(item.quantity); });
    awaitTooltip();
    click(button(4));
    click(button(5));
    // Once the tool is gone its callback isn't called, so the second click on 5 adds nothing.
    tool.reset();
    click(button(5));
    EXPECT_EQ(chosen, std::vector<int64_t>{2});
}

TEST_F(GameObjectUITest, letsACallbackEndTheTooltipTheToolAndTheObject) {
    std::unique_ptr<UserActionBase> tool;
    std::string heard;
    // Long enough for the text to be freed with the callback.
    const auto endAll = [&, word = std::string(100, 'a')] {
        // The captured word is read last, so the callback must outlive the removal of both its
        // tool and its object.
        tool.reset();
        world.removeObject(*bench);
        heard = word;
    };
    const std::function<void()> ways[] = {
        [&] {
            ui().showClickTooltip(tool.get(), [&, endAll](ObjectBase& object, const auto& item) {
                endAll();
                // The reference has to stay valid after the removal, though the object counts as
                // destroyed.
                EXPECT_TRUE(object.destroyed());
                EXPECT_EQ(item.iconCursorName, "sickle");
            });
            awaitTooltip();
            click(button(4));
        },
        [&] {
            ui().showMoveTooltip(tool.get(), {.onSendToShed = endAll});
            awaitTooltip();
            click(button(1));
        },
        [&] {
            ui().showBuyTooltip(tool.get(), {.onAccept = endAll});
            awaitTooltip();
            click(find("button_accept"));
        },
        [&] { ui().showHoldTooltip(tool.get(), 0.2f, endAll); },
    };
    for (const auto& way : ways) {
        tool = std::make_unique<Tool>();
        ui().showSelection(0x00FF00);
        way();
        frames(30);
        // All 100 letters show that the callback ran with its text intact; the exchange empties
        // heard for the next way.
        EXPECT_EQ(std::exchange(heard, {}).size(), 100);
        EXPECT_TRUE(UIContext::instance().actionTooltips->children().empty());
        ASSERT_FALSE(onGround());
        putBench();
    }
}

TEST_F(GameObjectUITest, completesAHoldOnceUnlessItIsLetGo) {
    int completed = 0;
    ui().showClickTooltip(nullptr);
    awaitTooltip();
    ui().showHoldTooltip(nullptr, 0.2f, [&] { completed++; });
    // The hold takes the place of the click tooltip, which comes back when the hold is let go.
    EXPECT_FALSE(ui().isClickTooltipDisplayed());
    // Six frames fall short of 0.2 seconds, while the 14 below go past it.
    frames(6);
    ui().hideHoldTooltip();
    frames(30);
    EXPECT_EQ(completed, 0);
    EXPECT_TRUE(ui().isClickTooltipDisplayed());

    ui().showHoldTooltip(nullptr, 0.2f, [&] { completed++; });
    frames(14);
    EXPECT_EQ(completed, 1);
    frames(60);
    EXPECT_EQ(completed, 1);
}

TEST_F(GameObjectUITest, offersOnlyWhatCanBeDoneWithAnObjectThatIsPlaced) {
    std::string done;
    const auto notes = [&](const char* what) { return [&done, what] { done += what; }; };
    // Filled by position: shed, rotate, accept, cancel, sell.
    const ObjectBaseMoveTooltipActions actions{notes("shed "), notes("rotate "), notes("yes "), notes("no "),
                                               notes("sell ")};
    const auto pressAll = [&] {
        awaitTooltip();
        // The whole list is looked up before the first click, and done gathers the labels in this
        // order.
        for (const auto& pressed :
             {button(1), button(2), button(3), find("button_accept"), find("button_cancel")})
            click(pressed);
        return std::exchange(done, {});
    };
    ui().showMoveTooltip(nullptr, actions);
    EXPECT_EQ(pressAll(), "shed yes no ") << "this bench can be neither moved nor sold";
    ui().hideMoveTooltip();
    ui().showBuyTooltip(nullptr, actions);
    // The buy tooltip leaves out the shed although the bench allows it, and offers the turn
    // instead.
    EXPECT_EQ(pressAll(), "rotate yes no ");
}

TEST_F(GameObjectUITest, showsTheHandAgainAndAgainWhileTheToolsAreOffered) {
    ui().showClickTooltip(nullptr);
    awaitTooltip();
    ui().showHandHelpTool();
    runUntil([&] { return ui().isHandHelpToolActive(); });
    const Ref<IJXObject> hand = UIContext::instance().staticsGui->getChild("HandHelpToolRoot");
    const Vec3 atButton = hand->getPosition();
    // The hand still rests at the button after 40 frames, is more than 50 lower after 120 and is
    // back after 150.
    frames(40);
    EXPECT_EQ(hand->getPosition(), atButton);
    frames(80);
    EXPECT_LT(hand->y(), atButton.y - 50);
    frames(30);
    EXPECT_EQ(hand->getPosition(), atButton);

    ui().hideClickTooltip();
    EXPECT_FALSE(hand);
}

}  // namespace
}  // namespace wrenholt
