/*
 * Checks which icons two kinds of scrolled lists make, fill and place. A list gets its icons from
 * the fixture's handlers and has them filled for an index; the icons belong to the test, and each
 * remembers in shows the index it stands for, or -1. Tests find an icon by that number and compare
 * its corner with that of the list.
 */
#include "display/objects/display_test.h"
#include "display/views/tessel_scroll_ui_jx_object.h"
#include "display/views/tessel_stretchable_scroll_ui_jx_object.h"
#include "support/near.h"

namespace wrenholt {
namespace {

using tessel::near;

struct ScrollTest : DisplayTest {
    struct Icon : GameItemIconBase {
        Icon() : GameItemIconBase({}, "icon") { setVisible(true); }
        float realHeight() const override { return view()->height(); }

        int shows = -1;
    };

    std::vector<std::unique_ptr<Icon>> icons;
    int filled = 0;

    ScrollIcons handlers() {
        return {.itemInstantiator =
                    [this] {
                        Icon& icon = *icons.emplace_back(std::make_unique<Icon>());
                        icon.view()->setWidth(100);
                        addPicture("icon", icon.view(), {0, 0}, {0, 0})->setAnchor(Vec2(0), Vec2(1));
                        return &icon;
                    },
                .itemInitializator =
                    [this](int index, GameItemIconBase& icon) {
                        static_cast<Icon&>(icon).shows = index;
                        // With item 0 twice as high as the others, stacking by real height can be
                        // told from a fixed step.
                        icon.view()->setHeight(index == 0 ? 100 : 50);
                        filled++;
                    },
                .itemLiberator = [](GameItemIconBase& icon) { static_cast<Icon&>(icon).shows = -1; }};
    }
    template <class List>
    Ref<List> add() {
        auto list = IJXObject::make<List>("list");
        list->setWidth(300);
        list->setHeight(200);
        root->addChild(list);
        return list;
    }
    // The pixel of the upper left corner, from that of the list.
    Vec3 cornerOf(int index) {
        // The list, 300 by 200, is centred in 1000 by 500, which puts its corner at 500 - 150 =
        // 350 and 250 + 100 = 350. Y grows upwards, so lower icons get negative values. An index
        // that no active icon shows gives a point far away.
        for (const auto& icon : icons)
            if (icon->shows == index && icon->view()->activeInHierarchy())
                return icon->view()->getWorldPosition() - Vec3(350, 350, 0);
        return Vec3(-1e9f);
    }
    void drag(const Vec2& from, const Vec2& way) {
        move(from);
        press();
        for (int step = 1; step <= 10; step++)
            move(from + way * (step / 10.0f));
        // The pointer rests before the release, so the list is not let go in motion.
        for (int still = 0; still < 30; still++)
            frame();
        release();
    }
};

TEST_F(ScrollTest, makesOnlyTheIconsInSight) {
    auto list = add<TesselScrollUIJXObject>();
    std::string seen;
    float scrolled = 0;
    list->onVisibleItemsChanged.add([&](int first, int last) { seen = fmt::format("{}-{}", first, last); });
    list->onScroll.add([&](float distance) { scrolled += distance; });
    list->init({.itemSize = {100, 50}, .lineLength = 3}, handlers());
    list->initData(30000);
    EXPECT_EQ(seen, "0-11");
    EXPECT_TRUE(near(cornerOf(7), {100, -100, 0}));

    drag({500, 200}, {0, 130});
    EXPECT_GT(scrolled, 100);
    EXPECT_NE(seen, "0-11");
    // One line more than fits, since a list that rests between two lines shows parts of five.
    EXPECT_LE(icons.size(), 15);

    list->scrollTo(29999);
    frame();
    // The last of 10000 lines comes to rest at the lower edge, so 29999 is in the fourth line in
    // sight.
    EXPECT_EQ(seen, "29988-29999");
    EXPECT_TRUE(near(cornerOf(29999), {200, -150, 0}, 0.01f));
    filled = 0;
    frame();
    EXPECT_EQ(filled, 0);

    list->initData(4);
    EXPECT_EQ(seen, "0-3");
    EXPECT_TRUE(near(cornerOf(0), {0, 0, 0}));
    EXPECT_TRUE(near(cornerOf(5), Vec3(-1e9f)));
    EXPECT_LE(icons.size(), 15);
}

TEST_F(ScrollTest, centresAShortListAndShowsWhereThereIsMore) {
    auto list = add<TesselScrollUIJXObject>();
    Ref<IJXObject> above = addPicture("above", root, {0, 0}, {10, 10});
    Ref<IJXObject> below = addPicture("below", root, {0, 0}, {10, 10});
    list->init({.orientation = Orientation::Horizontal, .itemSize = {100, 50}, .centerByOrientation = true},
               handlers());
    list->setShadows(above, below);
    list->initData(2);
    frame();
    // Two icons take 200 of 300, which leaves 50 on either side.
    EXPECT_TRUE(near(cornerOf(0), {50, 0, 0}));
    EXPECT_FALSE(above->active() || below->active());

    list->initData(5);
    EXPECT_TRUE(near(cornerOf(0), {0, 0, 0}));
    EXPECT_TRUE(!above->active() && below->active());
    list->scrollTo(1);
    frame();
    EXPECT_TRUE(near(cornerOf(1), {0, 0, 0}));
    EXPECT_TRUE(above->active() && below->active());
    // There are only 5 items, so the list stops at its end.
    list->scrollTo(9);
    frame();
    EXPECT_TRUE(above->active() && !below->active());
}

TEST_F(ScrollTest, stacksIconsOfAllSizes) {
    auto list = add<TesselStretchableScrollUIJXObject>();
    list->init({.viewPortSize = {300, 200}, .paddings = {10, 20}}, handlers());
    list->refreshContentSize();
    list->initData(6);
    list->refreshContentSize();
    EXPECT_TRUE(near(cornerOf(0), {0, -10, 0}));
    EXPECT_TRUE(near(cornerOf(1), {0, -110, 0}));
    EXPECT_TRUE(list->contentInUpperPosition() && !list->contentInLowerPosition());
    list->scrollTo(5);
    // The content is 10 + 100 + 5 * 50 + 20 = 380 high and scrolls by at most 180. Item 5 begins
    // at 310, so it ends up at 310 - 180 = 130 below the edge, not at the top.
    EXPECT_TRUE(near(cornerOf(5), {0, -130, 0}));
    EXPECT_TRUE(!list->contentInUpperPosition() && list->contentInLowerPosition());
    list->initData(1);
    list->refreshContentSize();
    EXPECT_TRUE(near(cornerOf(0), {0, -10, 0}));
    EXPECT_TRUE(list->contentInUpperPosition() && list->contentInLowerPosition());
    // Unlike the other list, this one makes an icon for every item, in sight or not, and uses them
    // again for the shorter data.
    EXPECT_EQ(icons.size(), 6);
}

TEST_F(ScrollTest, leavesOutIconsThatWereDestroyed) {
    auto list = add<TesselScrollUIJXObject>();
    list->init({.itemSize = {100, 50}}, handlers());
    list->initData(8);
    // Destroys an icon that the list has in use; the next initData() must do without it.
    icons.erase(icons.begin());
    list->initData(8);
    EXPECT_TRUE(near(cornerOf(0), {0, 0, 0}));
    Ref<TesselScrollUIJXObject> clone = list->clone().as<TesselScrollUIJXObject>();
    list->destroy();
    // The original and all icons made so far are gone before the clone is set up with handlers of
    // its own.
    icons.clear();
    clone->init({.itemSize = {100, 50}}, handlers());
    clone->initData(8);
    root->addChild(clone);
    frame();
    EXPECT_TRUE(near(cornerOf(3), {0, -150, 0}));
}

}  // namespace
}  // namespace wrenholt
