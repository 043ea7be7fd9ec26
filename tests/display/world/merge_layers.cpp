/*
 * Checks that the models of several objects are drawn as merged meshes, and which objects are left
 * to draw themselves. plant() registers an object, grow() gives it a model and announces it, and
 * settle() lets the merging finish. Tests then count triangles below the layers, 2 for each merged
 * body and 1 for each shadow, and see whether the object's own model is hidden.
 */
#include "display/world/merge_layers.h"

#include "core/startup/game_event_manager.h"
#include "display/models/model_test.h"

namespace wrenholt {
namespace {

struct MergeTest : ModelTest {
    MergeTest() {
        GameContext::gameObjectProvider = &provider;
        GameContext::eventManager = &GameEventManager::instance();
        nodes.initLayers();
        merged.emplace(nodes);
        load(url);
    }
    ~MergeTest() override {
        // Done by hand because the members would go only after this body, when the context
        // pointers are already null. The merger goes first, as it was given references to the
        // trees.
        merged.reset();
        trees.clear();
        GameContext::gameObjectProvider = nullptr;
        GameContext::eventManager = nullptr;
    }

    ObjectBase& plant(int x) { return plant(x, meta); }
    ObjectBase& plant(int x, const ItemMeta& kind) {
        ObjectBase& tree = *trees.emplace_back(std::make_shared<ObjectBase>(kind));
        tree.init(static_cast<int>(trees.size()));
        tree.setPosition(x, 0);
        tree.view->setPosition(x + 0.5f, 0, 0.5f);
        nodes.field->addChild(tree.view);
        // Registered before it has a model, like an object that is still loading.
        merged->addObject(tree);
        return tree;
    }
    void grow(ObjectBase& tree) {
        tree.model = ObjectBaseModel::CreateNewOrGetFromPool(url, tree);
        tree.view->addChild(tree.model->view());
        tree.model->show();
        tree.onModelLoaded.raise(tree);
    }
    // Until all is merged, also by other threads.
    void settle() {
        // One round may not do, since a later frame has to take up what the threads have finished.
        for (int round = 0; round < 3; round++) {
            play(0.05);
            runUntil([] { return !tessel::Jobs::instance().busy(); });
        }
    }
    // How many triangles there are below the node.
    static size_t drawnIn(const Ref<IJXObject>& node) {
        size_t count = 0;
        if (const auto part = node.as<WorldJXObject>(); part && part->mesh())
            count += part->mesh()->triangles().size() / 3;
        for (const Ref<IJXObject>& child : node->children())
            count += drawnIn(child);
        return count;
    }

    const ItemMeta meta{tessel::Json::parse(R"({"itemName": "tree", "merge": 2, "hasShadow": true})")};
    World3DLayers nodes;
    std::vector<std::shared_ptr<ObjectBase>> trees;
    std::optional<MergeLayers> merged;
};

TEST_F(MergeTest, drawsWhatIsLoadedInBlocks) {
    for (const int x : {0, 5, 19, 25})
        plant(x);
    for (int i = 0; i < 3; i++)
        grow(*trees[i]);
    // The object draws itself until the merged mesh takes over.
    EXPECT_TRUE(trees[0]->model->active());
    settle();
    EXPECT_FALSE(trees[0]->model->active());
    EXPECT_EQ(drawnIn(nodes.staticDecorLayer), 3 * 2);  // a body and a tail
    EXPECT_EQ(drawnIn(nodes.shadowsLayer), 3);

    // The last one comes late, and into another block.
    grow(*trees[3]);
    settle();
    EXPECT_EQ(drawnIn(nodes.staticDecorLayer), 4 * 2);
    EXPECT_EQ(nodes.staticDecorLayer->children().size(), 2);
}

TEST_F(MergeTest, leavesOutWhatIsDraggedOrGone) {
    for (const int x : {0, 5, 10})
        grow(plant(x));
    settle();
    trees[0]->isInDrag = true;
    // After this call the dragged object leaves the mesh and draws itself again.
    merged->updateObject(*trees[0]);
    settle();
    EXPECT_TRUE(trees[0]->model->active());
    EXPECT_EQ(drawnIn(nodes.staticDecorLayer), 2 * 2);
    EXPECT_EQ(drawnIn(nodes.shadowsLayer), 2);

    trees[0]->setPosition(45, 0);
    trees[0]->isInDrag = false;
    merged->updateObject(*trees[0]);
    merged->removeObject(*trees[1]);
    settle();
    EXPECT_FALSE(trees[0]->model->active());
    EXPECT_TRUE(trees[1]->model->active());
    // The dropped object is merged again, beside the third one; the second was removed and shows
    // its own model.
    EXPECT_EQ(drawnIn(nodes.staticDecorLayer), 2 * 2);

    merged->removeAll();
    settle();
    EXPECT_EQ(drawnIn(nodes.staticDecorLayer) + drawnIn(nodes.shadowsLayer), 0);
}

TEST_F(MergeTest, showsWhatIsFlatByItself) {
    const ItemMeta sign{tessel::Json::parse(R"({"itemName": "sign", "merge": 2, "modelType": "type_2d"})")};
    grow(plant(0, sign));
    settle();
    // Its meta asks for merging like that of the trees, but a type_2d model is left out.
    EXPECT_TRUE(trees[0]->model->active());
}

TEST_F(MergeTest, leavesOtherBlocksAlone) {
    for (const int x : {0, 25})
        grow(plant(x));
    settle();
    // Copies of the Refs, which turn false when their node is destroyed. Which block comes first
    // does not matter, as the sums below only ask that one of two survived.
    const auto shadows = nodes.shadowsLayer->children(), bodies = nodes.staticDecorLayer->children();
    merged->updateObject(*trees[0]);
    settle();
    // What was merged anew is gone.
    EXPECT_EQ(bool(shadows[0]) + bool(shadows[1]), 1);
    EXPECT_EQ(bool(bodies[0]) + bool(bodies[1]), 1);
}

TEST_F(MergeTest, hidesNobodyWhoLeftWhileAnotherThreadMerged) {
    for (const int x : {0, 5, 10})
        grow(plant(x));
    // One frame sets the merging going without waiting for it, so the changes below can come while
    // it runs. Its result must then neither hide the two objects nor bring back their triangles.
    play(0.05);
    trees[0]->isInDrag = true;
    merged->updateObject(*trees[0]);
    merged->removeObject(*trees[1]);
    settle();
    EXPECT_TRUE(trees[0]->model->active());
    EXPECT_TRUE(trees[1]->model->active());
    EXPECT_EQ(drawnIn(nodes.staticDecorLayer), 2);

    merged->updateObject(*trees[2]);
    play(0.05);
    // A mesh that is finished after this call must not appear any more.
    merged->removeAll();
    settle();
    EXPECT_EQ(drawnIn(nodes.staticDecorLayer), 0);
}

}  // namespace
}  // namespace wrenholt
