#include <numeric>

#include "economy/drops/drop_params.h"
#include "objects/model/item_meta.h"
#include "support/interface_test.h"
#include "ui/controls/text_input.h"
#include "ui/panels/resizable_scrollable_panel.h"
#include "ui/panels/vertical_static_panel.h"

namespace wrenholt {
namespace {

using Numbers = std::vector<int>;

// Is as wide as its number says, and notes what happens to it.
struct NumberIcon : GameItemIcon<int> {
    NumberIcon() : GameItemIcon("windows/QZPaginatorIcon.json", "NumberIcon") {}

    static bool onFilter(std::string_view text, int number) {
        return fmt::format("n{}", number).starts_with(text);
    }
    float realWidth() const override { return static_cast<float>(data()); }
    void initResourcesIcon() override { setMouseOverObject(loadedView()); }
    void onRefresh() override { story += "refresh "; }
    void onSelect() override { story += "select "; }
    void onUnSelect() override { story += "unselect "; }
    void onAddToScene() override { story += "arrive "; }
    void onMouseClick() override { setSelected(true); }

    std::string story;
};

Numbers upTo(int count) {
    Numbers numbers(count);
    std::iota(numbers.begin(), numbers.end(), 0);
    return numbers;
}

struct PanelTest : InterfaceTest, IParentPanel {
    PanelTest() { UIContext::instance().gameUIScene->addChild(root); }
    bool isActive() const override { return true; }
    Ref<IJXObject> resourceView() const override { return root; }

    Ref<IJXObject> add(const std::string& name, float width = 0) {
        const auto object = IJXObject::make<TesselUIJXObject>(name);
        object->setWidth(width);
        root->addChild(object);
        return object;
    }
    void load(Panel<NumberIcon, ScrollablePanelBase>& panel) {
        panel.attachPanel(root);
        runUntil([&] { return panel.objectsIcons().back()->loadedView(); });
    }
    static Numbers shown(const ScrollablePanel<NumberIcon>& panel) {
        Numbers numbers;
        for (int cell = 0; cell < panel.itemsPerPage(); cell++)
            if (panel.icon(cell).visible()) numbers.push_back(panel.icon(cell).data());
        return numbers;
    }
    static Vec2 placeOf(const GameItemIconBase& icon) {
        return icon.view()->getPosition() + icon.panel()->view()->getPosition();
    }

    Ref<IJXObject> root = IJXObject::make<TesselUIJXObject>("root");
    ScrollablePanel<NumberIcon> grid{*this, {.tableSize = {2, 2}, .itemsCellSize = {100, 50}}};
};

TEST_F(PanelTest, iconsWaitForBothLayoutAndData) {
    grid.attachPanel(root);
    grid.show({7});
    grid.icon(0).sendMouseClick();
    executeWhenAddToScene.raise();
    EXPECT_EQ(grid.icon(0).story, "");

    load(grid);
    EXPECT_EQ(grid.icon(0).story, "refresh arrive ");
    EXPECT_EQ(grid.icon(1).story, "");
    grid.show({7, 8});
    EXPECT_EQ(grid.icon(0).story, "refresh arrive refresh ");
    EXPECT_EQ(grid.icon(1).story, "refresh arrive ");
    EXPECT_TRUE(grid.icon(1).lastIconOnData());

    // An arrival isn't made up for once the window has gone again.
    executeWhenRemoveFromScene.raise();
    grid.show({7, 8, 9});
    EXPECT_EQ(grid.icon(2).story, "refresh ");
}

TEST_F(PanelTest, placesTheIconsThatAreShown) {
    const struct {
        PanelSettings settings;
        Vec2 first, last;
    } cases[] = {
        {{.tableSize = {2, 2}, .itemsCellSize = {100, 50}, .panelCorrection = {1, 2}}, {1, 2}, {1, -48}},
        {{.tableSize = {1, 4}, .itemsCellSize = {100, 50}, .centerByX = true}, {-100, 0}, {100, 0}},
        {{.tableSize = {4, 1}, .itemsCellSize = {100, 50}, .centerByY = true}, {0, 50}, {0, -50}},
        {{.tableSize = {1, 3}, .itemsCellSize = {100, 50}, .direction = -1}, {-100, 0}, {-300, 0}},
    };
    for (const auto& [settings, first, last] : cases) {
        ScrollablePanel<NumberIcon> panel(*this, settings);
        panel.attachPanel(root);
        panel.show(upTo(3));
        EXPECT_EQ(placeOf(panel.icon(0)), first);
        EXPECT_EQ(placeOf(panel.icon(2)), last);
    }
    // Those panels are gone before their layouts come and before their window does.
    executeWhenAddToScene.raise();
    load(grid);
}

TEST_F(PanelTest, turnsPagesAndKeepsThemThroughNewLists) {
    const Ref<IJXObject> left = add("left"), right = add("right");
    grid.attachPanel(root);
    grid.attachArrows(left, right);
    grid.show(upTo(10));
    EXPECT_FALSE(left->active());
    for (int clicks = 0; clicks < 3; clicks++)
        right->onMouseClick.raise(*right, 0, 0);
    EXPECT_EQ(shown(grid), Numbers({8, 9}));
    EXPECT_TRUE(left->active() && !right->active());

    grid.show(upTo(11));
    EXPECT_EQ(shown(grid), Numbers({8, 9, 10}));
    grid.defaultData = -1;
    grid.show(upTo(5));
    EXPECT_EQ(shown(grid), Numbers({4, -1, -1, -1}));
    grid.scroll();
    EXPECT_EQ(shown(grid), upTo(4));

    grid.scrollAtDataIndex(2);
    grid.scrollLeft();
    EXPECT_EQ(shown(grid), upTo(4)) << "no page begins before the list";
}

TEST_F(PanelTest, theSelectionFollowsItsEntryUntilItIsReset) {
    Numbers heard;
    grid.selectedIconHandlerCallback.add([&](NumberIcon& icon) { heard.push_back(icon.data()); });
    load(grid);
    grid.show(upTo(10));
    grid.icon(0).sendMouseClick();
    grid.icon(0).sendMouseClick();
    grid.icon(1).sendMouseClick();
    EXPECT_EQ(grid.icon(0).story, "refresh select unselect ");

    grid.findDataAndSelect(9);
    grid.scrollLeft();
    EXPECT_EQ(grid.selectedIcon(), nullptr);
    grid.show({3, 1, 9});
    EXPECT_EQ(grid.selectedIcon(), &grid.icon(2));
    EXPECT_EQ(heard, Numbers({0, 1, 9, 9}));

    grid.resetSelectedIcon();
    grid.findDataAndSelect([](int number) { return number > 9; });
    EXPECT_EQ(grid.selectedIcon(), nullptr);
}

TEST_F(PanelTest, showsWhatThePlayerSearchesFor) {
    const auto field = IJXObject::make<TesselTextFieldJXObject>("search");
    TextInput input(field, nullptr, nullptr, 0);
    grid.attachPanel(root);
    grid.applySearchMovie(input, [&] { grid.refreshPageContent(); });
    grid.show(upTo(12));
    grid.scrollRight();
    field->onValueChanged.raise("N1");
    EXPECT_EQ(shown(grid), Numbers({1, 10, 11}));
    grid.show({5, 15});
    EXPECT_EQ(shown(grid), Numbers({15}));
    input.clear();
    EXPECT_EQ(shown(grid), Numbers({5, 15}));
}

TEST_F(PanelTest, aDotTurnsToAWholePageAndIsMarked) {
    const Ref<IJXObject> back = add("paginator_window_wood_bg_center", 200);
    grid.attachPanel(root);
    grid.attachPaginator(root, {.maxPaginatorCount = 6});
    runUntil([&] { return back->findChildByName("PaginatorIcon5"); });
    const struct {
        int entries, dot, first;
        float backWidth;
    } cases[] = {{9, 2, 8, 120}, {40, 2, 16, 240}, {25, 5, 24, 240}, {3, 0, 0, 45}};
    for (const auto& [entries, index, first, backWidth] : cases) {
        grid.resetPage();
        grid.show(upTo(entries));
        const Ref<IJXObject> dot = back->getChild(fmt::format("PaginatorIcon{}", index));
        dot->onMouseClick.raise(*dot, 0, 0);
        EXPECT_EQ(grid.currentScrollIndex(), first) << entries;
        EXPECT_TRUE(dot->getChild("paginator_page_select")->active()) << entries;
        EXPECT_EQ(back->width(), backWidth) << entries;
    }
}

TEST_F(PanelTest, aRowOfDifferentWidthsIsShownWhenAllAreKnown) {
    ResizableScrollablePanel<NumberIcon> row(
        *this, {.tableSize = {1, 3}, .itemsCellSize = {100, 50}, .centerByX = true});
    row.attachPanel(root);
    row.show({80, 140});
    EXPECT_FALSE(row.active());
    load(row);
    EXPECT_TRUE(row.active());
    EXPECT_EQ(placeOf(row.icon(0)).x, -60);
    EXPECT_EQ(placeOf(row.icon(1)).x, 60);
}

TEST_F(PanelTest, dropsStartAtTheIconsOfThePage) {
    const ItemMeta rose(tessel::Json::object({{"id", 7}})), tulip(tessel::Json::object({{"id", 8}}));
    ScrollablePanel<NumberIcon> row(*this, {.tableSize = {1, 2}, .itemsCellSize = {100, 50}});
    row.defaultData = -1;
    row.attachPanel(root);
    row.show(upTo(3));
    row.scrollRight();
    const ParametersCollection drops = row.getIconsStartParams({&rose, &rose, &tulip});
    EXPECT_EQ(drops.size(), 1) << "the empty cell has no item";
    EXPECT_EQ(drops.get<DropParams>("8").startPoint, row.icon(0).view()->getWorldPosition());
}

TEST_F(PanelTest, aColumnIsAsHighAsItsEntries) {
    VerticalStaticPanel<NumberIcon> column({.tableSize = {3, 1}, .itemsCellSize = {100, 50}});
    column.attachPanel(root);
    column.reloadPanelData(upTo(2));
    EXPECT_EQ(column.view()->height(), 100);
    EXPECT_EQ(column.icon(0).view()->y(), 50);
    EXPECT_EQ(column.icon(1).view()->y(), 0);
    EXPECT_FALSE(column.icon(2).visible());
}

}  // namespace
}  // namespace wrenholt
