/*
 * Drives the scrolling panels with plain numbers, or with tab entries, and reads back scroll
 * indices, icons, pages and button states. The fixture is itself the parent panel that the lists
 * are built with, and its root object holds what they show. One single-column list is shared by
 * several tests, while the others build a panel of their own. RowIcon counts its constructions in
 * a static counter, which tells reused icons from new ones. Icons finish loading over some frames,
 * so tests wait with frames or runUntil before they look at views.
 */
#include <numeric>

#include "support/interface_test.h"
#include "ui/panels/fir_paginator.h"
#include "ui/panels/infinite_scrollable_panel.h"
#include "ui/panels/multi_size_icons_scrollable_panel.h"
#include "ui/panels/tab_row.h"

namespace wrenholt {
namespace {

// As high as its number says.
struct RowIcon : GameItemIcon<int> {
    RowIcon() : GameItemIcon("windows/QZPaginatorIcon.json", "RowIcon") { made++; }

    // Entry 7 is searched as "n7" by prefix, so "n7" finds 7 and 70 but not 17.
    static bool onFilter(std::string_view text, int number) {
        return fmt::format("n{}", number).starts_with(text);
    }
    float realHeight() const override { return static_cast<float>(data()); }
    // Copies the selection only during a refresh, so a test that reads looksSelected also proves
    // that the panel refreshed the icon.
    void onRefresh() override { looksSelected = isSelected(); }

    static inline int made = 0;
    bool looksSelected = false;
};

struct ScrollListTest : InterfaceTest, IParentPanel {
    ScrollListTest() {
        // The counter is static and outlives a test. The list member is already constructed when
        // this body runs, so counting starts after it.
        RowIcon::made = 0;
        UIContext::instance().gameUIScene->addChild(root);
        rows.attachPanel(root);
    }
    bool isActive() const override { return true; }
    Ref<IJXObject> resourceView() const override { return root; }

    static std::vector<int> count(int entries) {
        std::vector<int> numbers(entries);
        std::iota(numbers.begin(), numbers.end(), 0);
        return numbers;
    }
    Ref<IJXObject> add(const std::string& name = "part") {
        const auto object = IJXObject::make<TesselUIJXObject>(name);
        root->addChild(object);
        return object;
    }

    // Declared before rows, so it is destroyed after the list that is attached to it.
    Ref<IJXObject> root = IJXObject::make<TesselUIJXObject>("root");
    // A height that no float holds exactly.
    InfiniteScrollablePanel<RowIcon> rows{*this, {.tableSize = {4, 1}, .itemsCellSize = {400, 100.1f}}};
};

TEST_F(ScrollListTest, tenThousandRowsTakeOnlyTheIconsInSight) {
    rows.show(count(10'000));
    EXPECT_EQ(RowIcon::made, 4);
    point(root, Button::up, {0, 0}, -9);
    EXPECT_EQ(rows.currentScrollIndex(), 2);

    // The drag covers 360 units, about 3.6 rows of 100.1, which brings the index from 2 to 5.
    // After the release the list has to run on by itself.
    for (const float y : {-180, -100, 0, 180})
        point(root, Button::down, {0, y});
    EXPECT_EQ(rows.currentScrollIndex(), 5);
    point(root, Button::up, {0, 180});
    frames(60);
    EXPECT_GT(rows.currentScrollIndex(), 5);

    // An index past the end stops at the last entry. The fifth icon is the only extra one so far:
    // between two rows, parts of five are in sight.
    rows.scrollAtDataIndex(20'000);
    EXPECT_EQ(rows.iconAt(9'999)->data(), 9'999);
    EXPECT_EQ(RowIcon::made, 5);

    rows.show(count(2));
    EXPECT_EQ(rows.objectsIcons().size(), 2);
    EXPECT_EQ(rows.currentScrollIndex(), 0);
}

TEST_F(ScrollListTest, pagesAndArrowsFollowWhatIsSeen) {
    const Ref<IJXObject> left = add(), right = add(), back = add();
    rows.attachArrows(left, right);
    rows.attachArrowsBackgrounds(back, back);
    rows.show({});
    EXPECT_FALSE(left->active() || right->active() || back->active());

    int page = 0;
    rows.onPanelPageChanged.add([&](int now) { page = now; });
    rows.show(count(10));
    // Four rows are in sight, so ten entries can scroll no further than index 6, and 8 ends there
    // too. The page is the index divided by four, 5 giving 1, except that the very end counts as
    // the last page, 2.
    const struct {
        int index, page;
        bool left, right;
    } cases[] = {{0, 0, false, true},
                 {3, 0, true, true},
                 {5, 1, true, true},
                 {6, 2, true, false},
                 {8, 2, true, false}};
    for (const auto& expected : cases) {
        SCOPED_TRACE(expected.index);
        rows.scrollAtDataIndex(expected.index);
        EXPECT_EQ(page, expected.page);
        EXPECT_EQ(left->active(), expected.left);
        EXPECT_EQ(right->active(), expected.right);
    }
    // Goes back by a whole screenful, from 6 to 2.
    rows.scrollLeft();
    EXPECT_EQ(rows.currentScrollIndex(), 2);
}

TEST_F(ScrollListTest, placeholdersFillTheLastLineAndTheFirstScreenful) {
    InfiniteScrollablePanel<RowIcon> grid{*this, {.tableSize = {2, 3}}};
    grid.defaultData = -1;
    // Cells come in full lines of three and in at least two lines: 4 entries are filled up to 6,
    // and 7 need a third line, which makes 9.
    for (const auto [entries, cells] : {std::pair{0, 6}, {4, 6}, {6, 6}, {7, 9}}) {
        grid.show(count(entries));
        EXPECT_EQ(grid.itemsQuantity(), cells);
    }
    EXPECT_TRUE(grid.getIconsStartParams({}).empty());
}

TEST_F(ScrollListTest, aReloadKeepsIconsSelectionAndSearch) {
    rows.show(count(100));
    RowIcon* icon = rows.findDataAndSelect(50);
    runUntil([&] { return rows.allIconsLoaded(); });
    // Moves the list a little before the reload, so that the icon has to be kept by its entry
    // while the list is not at rest.
    point(root, Button::up, {0, 0}, 1);
    rows.show(count(100));
    EXPECT_EQ(rows.iconAt(50), icon);
    EXPECT_TRUE(icon->looksSelected);
    rows.iconAt(51)->setSelected(true);
    EXPECT_FALSE(icon->looksSelected);

    // Matches 7 and 70 to 79, eleven entries, although the search is typed with a capital. Search
    // and scroll index both outlast a reload; with 72 entries only 7, 70 and 71 are left.
    rows.applySearchMovieText("N7");
    EXPECT_EQ(rows.itemsQuantity(), 11);
    rows.scrollAtDataIndex(4);
    rows.show(count(100));
    EXPECT_EQ(rows.currentScrollIndex(), 4);
    rows.show(count(72));
    EXPECT_EQ(rows.iconAt(2)->data(), 71);
    EXPECT_EQ(rows.itemsQuantity(), 3);
    rows.resetSearchMovieText();
    EXPECT_EQ(rows.itemsQuantity(), 72);
}

TEST_F(ScrollListTest, tellsOnceOfAnEntryWhetherItHadToMoveOrNot) {
    rows.show(count(100));
    std::vector<int> told;
    // Writes -1 for an entry that isn't in the list, whether the icon is null or merely not
    // initialized.
    const auto tell = [&](RowIcon* icon) { told.push_back(icon && icon->initialized() ? icon->data() : -1); };
    for (const int wanted : {0, 70, 500}) {
        const size_t before = told.size();
        rows.scrollAtData(wanted, tell);
        runUntil([&] { return told.size() > before; });
    }
    // Entry 3 is out of sight after the scroll to 70, so its answer is still pending when the
    // removal is raised, and it must then never come. Comparing the whole vector also rules out a
    // second answer for the earlier requests.
    rows.scrollAtData(3, tell);
    executeWhenRemoveFromScene.raise();
    frames(3);
    EXPECT_EQ(told, (std::vector{0, 70, -1}));
}

TEST_F(ScrollListTest, iconsOfAllSizesFollowEachOtherOnceTheyKnowThem) {
    MultiSizeIconsScrollablePanel<RowIcon> letters{*this, {.viewPortSize = {400, 200}}};
    const Ref<IJXObject> toStart = add(), toEnd = add();
    letters.attachPanel(root);
    letters.attachButtons(toStart, toEnd);
    letters.preloadIcons(2);
    // There is nothing to scroll yet, and the call must not carry over: the list still opens at
    // its start. The two preloaded icons are used for the entries, so only a third is made.
    letters.scrollToEnd();
    letters.show({300, 50, 80});
    runUntil([&] { return letters.allIconsLoaded(); });
    EXPECT_EQ(RowIcon::made, 3);
    // The third icon begins below the first two, at 300 + 50.
    EXPECT_EQ(letters.iconAt(2)->view()->y(), -350);
    EXPECT_TRUE(!toStart->active() && toEnd->active());
    letters.scrollToEnd();
    EXPECT_TRUE(toStart->active() && !toEnd->active());
    letters.show({50});
    EXPECT_FALSE(toStart->active() || toEnd->active());
}

TEST_F(ScrollListTest, numberedDotsLeadToWholePages) {
    for (const char* name :
         {"paginator_window_wood_bg_center", "paginator_arrow_left", "paginator_arrow_right"})
        add(name);
    ScrollablePanel<RowIcon> grid{*this, {.tableSize = {1, 10}}};
    grid.attachPanel(root);
    grid.attachPaginator(std::make_unique<FirPaginator>(root, grid));
    grid.show(count(95));
    runUntil([] { return find("FirPaginatorIcon3"); });
    const auto number = find("FirPaginatorIcon3")->getChild<TesselTextFieldJXObject>("unselected_text");
    // 95 entries in tens make ten pages, and the fourth icon then reads 5, so the numbers skip a
    // page. With four pages each has its own icon, and the same text field changes to 4.
    EXPECT_EQ(number->text(), "5");
    grid.show(count(40));
    EXPECT_EQ(number->text(), "4");
}

TEST_F(ScrollListTest, oneTabIsChosenAndOnlyAChangeIsTold) {
    TabRow<WrenholtWindowSimpleTabIcon> tabs{*this, 3};
    tabs.attachPanel(root);
    std::string told;
    tabs.onTabChanged.add([&] { told += tabs.selected(); });
    const std::vector<WindowTabData> all{
        {"A", "a"}, {"B", "b"}, {.tabText = "C", .data = "c", .locked = true}, {"D", "d"}};
    tabs.show(all);
    runUntil([&] { return tabs.icon(2).initialized(); });
    const auto looksChosen = [&](int cell) {
        return tabs.icon(cell).view()->getChild("win_tabs_select")->active();
    };

    // Only the first of these four calls changes the selection: the third tab is locked, the
    // reload brings the same tabs, and no tab has the data "nothing".
    click(tabs.icon(1).view());
    tabs.icon(2).sendMouseClick();
    tabs.show(all);
    tabs.select("nothing");
    EXPECT_TRUE(!looksChosen(0) && looksChosen(1) && !looksChosen(2));
    tabs.select("d");
    tabs.scrollAtDataIndex(0);
    tabs.show(all);
    EXPECT_EQ(tabs.selected(), "d");
    // The selected "d" is gone, so the row falls back to its first tab and tells of it, which adds
    // the last "a".
    tabs.show({all[0], all[1]});
    EXPECT_EQ(told, "abda");
}

TEST_F(ScrollListTest, theBarOfSubTabsIsAsWideAsTheyAre) {
    SubTabControl<> tabs{*this, 5, {150, 70}};
    const Ref<IJXObject> bar = add();
    tabs.attachPanel(bar);
    // Three tabs of 150 make 450, though the row has room for five. The first one is selected
    // without a click.
    tabs.show({{"A", 1}, {"B", 2}, {"C", 3}});
    EXPECT_EQ(bar->width(), 450);
    EXPECT_EQ(tabs.selected<int>(), 1);
}

TEST_F(ScrollListTest, aGridKeepsItsSelectionAmongEntriesThatCannotBeCompared) {
    // Has no equality operator, so the grid cannot find the selected entry again by value and has
    // to keep the selected cell.
    struct Entry {};
    struct Icon : GameItemIcon<Entry> {
        Icon() : GameItemIcon("windows/QZPaginatorIcon.json", "Icon") {}
    };
    ScrollablePanel<Icon> grid{*this, {.tableSize = {1, 3}}};
    grid.attachPanel(root);
    grid.show({{}, {}});
    grid.icon(1).setSelected(true);
    grid.show({{}, {}});
    EXPECT_EQ(grid.selectedIcon(), &grid.icon(1));
}

}  // namespace
}  // namespace wrenholt
