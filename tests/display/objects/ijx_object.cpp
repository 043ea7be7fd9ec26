/*
 * Checks what holds for display objects in general: a Ref to nothing takes any of the calls made
 * here, a child has one parent at a time, names are searched through the tree, and an object may
 * vanish while its own handlers run. Refs are the thread through all of it. They turn empty when
 * their object is destroyed, so code that kept one can test it or go on calling through it. The
 * canvas is 1000 by 500, which puts the centre, where most pictures lie, at pixel 500, 250.
 */
#include "display/objects/ijx_object.h"

#include "core/data/parameters_collection.h"
#include "display_test.h"

namespace wrenholt {
namespace {

// Each name is followed by a space, the last one too, hence "one two " in the checks.
std::string namesOf(const std::vector<Ref<IJXObject>>& objects) {
    std::string names;
    for (const Ref<IJXObject>& object : objects)
        names += object->name() + " ";
    return names;
}

TEST_F(DisplayTest, aMissingChildCostsALogLineAndNothingElse) {
    Ref<IJXObject> icon = addPicture("icon", root, {5, 6}, {10, 10});
    // Starts listening after the icon was made, so the one line counted comes from the search.
    LogLines log;
    Ref<IJXObject> lock = root->getChild("lock");
    EXPECT_EQ(log.lines.size(), 1u);
    EXPECT_NE(log.lines[0].find("Unable to find child with name 'lock' and type 'IJXObject' for parent"),
              std::string::npos);

    EXPECT_FALSE(lock);
    lock->setActive(false);
    // Adding to the event of an empty Ref is allowed, and the handler is not called.
    lock->onMouseClick.add([] { FAIL(); });
    EXPECT_FALSE(lock->addChild(icon));
    EXPECT_FALSE(root->addChild(lock));
    EXPECT_FALSE(lock->clone());
    lock->getChild("deeper")->destroy();
    // The failed addChild must not have taken the icon out of its old parent.
    EXPECT_EQ(icon->parent(), root);

    Ref<TesselUIJXObject> panel = root->getChild<TesselUIJXObject>("panel");
    EXPECT_FALSE(panel);
    panel->setAlpha(0.5f);
    panel->setWidth(100);
    panel->removeColorFilter();
    panel->onMouseOver.add([] { FAIL(); });
    EXPECT_TRUE(root->getChild<TesselUIJXObject>("icon"));
}

TEST_F(DisplayTest, aChildIsInOnePlaceOnly) {
    Ref<IJXObject> one = addPicture("one", root, {0, 0}, {10, 10});
    Ref<IJXObject> two = addPicture("two", root, {0, 0}, {10, 10});
    Ref<IJXObject> leaf = addPicture("leaf", one, {30, 0}, {10, 10});

    // Adding an object to itself reports success but changes nothing; a real loop would make every
    // walk through the tree endless.
    EXPECT_TRUE(root->addChild(root));
    EXPECT_TRUE(root->addChild(one));
    EXPECT_EQ(namesOf(root->children()), "one two ");
    // The top is the end of the list. A plain addChild of a present child, as above, leaves the
    // order alone.
    EXPECT_TRUE(root->addChildAtTop(one));
    EXPECT_EQ(namesOf(root->children()), "two one ");

    EXPECT_TRUE(two->addChild(leaf));
    EXPECT_EQ(leaf->parent(), two);
    EXPECT_FALSE(one->isContainsChild(leaf));

    two->removeChild(leaf);
    // Taken out is not destroyed: the object lives on without a parent, inactive, and can be added
    // again.
    EXPECT_TRUE(leaf);
    EXPECT_FALSE(leaf->parent());
    EXPECT_FALSE(leaf->object().activeInTree());
    one->addChild(leaf);
    // The place relative to the parent survived two changes of parent and a time without one.
    EXPECT_EQ(leaf->getPosition(), Vec3(30, 0, 0));

    one->hideAndUseVirtualNullParent();
    EXPECT_FALSE(one->parent());
    // Hidden this way, the child names no parent, yet its old parent still counts it as its own
    // and gets it back below.
    EXPECT_TRUE(root->isContainsChild(one));
    one->showAndRemoveVirtualNullParent();
    EXPECT_EQ(one->parent(), root);
}

TEST_F(DisplayTest, findsNamesFromTheTopDown) {
    Ref<IJXObject> row = addPicture("row", root, {0, 0}, {10, 10});
    Ref<IJXObject> price = addPicture("price", row, {0, 0}, {10, 10});
    addPicture("price", price, {0, 0}, {10, 10});
    addPicture("price", root, {0, 0}, {10, 10});

    // Goes down each branch before the next: the price inside the row wins over the one directly
    // below root, because the row was added first. The search for all goes on below a match and so
    // finds three.
    EXPECT_EQ(root->findChildByName("price"), price);
    EXPECT_EQ(root->findAllChildsByName("price").size(), 3u);
    EXPECT_TRUE(root->findAllChildsByName("lock").empty());
}

TEST_F(DisplayTest, mayBeDestroyedInItsOwnClickAndTimer) {
    Ref<IJXObject> window = addPicture("window", root, {0, 0}, {100, 100});
    Ref<IJXObject> close = addPicture("close", window, {0, 0}, {50, 50});
    close->onMouseClick.add([&](IJXObject& clicked) {
        // Destroys the clicked object along with its parent in the middle of its own event. The
        // calls that follow must still be harmless on it.
        window->destroy();
        clicked.setX(7);
        clicked.onMouseClick.add([] {});
        clicked.destroy();
    });
    const ParametersCollection parameters{{"caller", close}};
    EXPECT_EQ(close, parameters.get<IJXObject*>("caller"));
    int later = 0;
    close->onMouseClick.add([&] { later++; });
    click({500, 250});
    // The second handler of the same click still ran, although the first had destroyed the object.
    EXPECT_EQ(later, 1);
    EXPECT_FALSE(window);
    EXPECT_FALSE(close);
    close->setAlpha(0.5f);
    EXPECT_FALSE(parameters.get<IJXObject*>("caller"));
    EXPECT_TRUE(root->children().empty());

    Ref<IJXObject> spark = addPicture("spark", root, {0, 0}, {10, 10});
    spark->delayDestroy(1);
    Ref<IJXObject> other = addPicture("other", root, {0, 0}, {10, 10});
    other->delayDestroy(1);
    // Destroyed before its timer is due; the timer then runs out during the frames below and must
    // find nothing to do.
    other->destroy();
    frames.run(0.5);
    EXPECT_TRUE(spark);
    // Brings the time to 1.1 seconds, past the delay of 1.
    frames.run(0.6);
    EXPECT_FALSE(spark);
}

}  // namespace
}  // namespace wrenholt
