// Models out of the pool: those in front were red, faint, large and turned before they were given back, and
// have to look like those behind. The wood is merged out of two thousand trees.
#include "app/gallery/gallery.h"
#include "core/resources/resource_manager.h"
#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "display/models/tessel_object_base_model_3d.h"
#include "objects/model/object_base.h"
#include "tessel/scene/camera.h"

namespace wrenholt {
namespace {

constexpr const char* kinds[] = {"animals/chicken/chicken", "buildings/cottage/cottage",
                                 "wild_objects/linden/linden", "crops/garden_bed/garden_bed"};

// Both the loading and the pool ask with the address made here, so a model is looked for under the
// same address it was loaded by.
std::string addressOf(std::string_view kind) {
    return ResourcePaths::get3dModelUrl(fmt::format("{}.fbx", kind));
}

// Owns the models of the page.
struct Models : tessel::Component {
    // A copy starts with an empty estate and no models of its own, and so shares none with the
    // component it was copied from.
    std::shared_ptr<Component> copy() const override { return std::make_shared<Models>(); }

    // Takes a model from the pool, or a new one, and puts it on the estate with a shadow. The
    // shadow is 0.01 higher than the place, so that it does not lie in the same plane as the
    // ground. The model stays in the list, so the caller may drop the result.
    std::shared_ptr<ObjectBaseModel> add(const char* kind, const Vec3& place) {
        auto model = models.emplace_back(ObjectBaseModel::CreateNewOrGetFromPool(addressOf(kind), owner));
        estate->addChild(model->view());
        model->view()->setPosition(place);
        model->show();
        const auto shadow = model->createCustomShadow(2, 2, 0, place + Vec3(0, 0.01f, 0), 1);
        estate->addChild(shadow);
        shadow->setActive(true);
        return model;
    }

    void build() {
        // Each round takes one model of each kind, spoils its look and gives it back, so later
        // rounds get models that have been through this already.
        for (int round = 0; round < 1000; round++) {
            for (int i = 0; i < 4; i++) {
                const auto model = add(kinds[i], {3.0f * i, 0, -4});
                model->view()->highlight(0xFF0000);
                model->view()->setAlpha(0.3f);
                model->view()->setLayer(300);
                model->view()->setScale(2, 2, 2);
                model->view()->setRotationY(70);
            }
            // The list is emptied before the models are released, so it holds none that the pool
            // may hand out again.
            for (const auto& model : std::exchange(models, {}))
                model->release();
        }
        for (int i = 0; i < 4; i++) {
            // The order counts: the first call can take the used model of its kind, which leaves
            // the second to be made anew. The used one is in front, at z = -4, nearer to the
            // camera at -22.
            add(kinds[i], {4.0f * i - 6, 0, -4});
            add(kinds[i], {4.0f * i - 6, 0, 2})->view()->setRotationY(0);
        }

        std::vector<Ref<IJXObject>> trees;
        std::vector<std::shared_ptr<ObjectBaseModel>> wood;
        // Forty rows of fifty trees, 3 apart. Tree 123 is number 23 in row 2, so it stands at x =
        // 69 - 75 = -6 and z = 10 + 6 = 16.
        for (int i = 0; i < 2000; i++) {
            wood.push_back(ObjectBaseModel::CreateNewOrGetFromPool(addressOf(kinds[2]), owner));
            wood.back()->view()->setPosition(3.0f * (i % 50) - 75, 0, 10 + 3.0f * (i / 50));
            trees.emplace_back(wood.back()->view());
        }
        const auto merged = GameContext::gameObjectProvider->merge3DObjects(trees, "wood");
        estate->addChild(merged);
        merged->setActive(true);
        // The trees are needed until the merging is done. Then they go for good, and the pool is
        // not filled with two thousand of them.
        for (const auto& tree : wood)
            tree->release(AddToPool::no);
    }

    // Members are destroyed from the last to the first, so the owner is still there while the
    // models go.
    ObjectBase owner;
    Ref<IJXObject> estate = GameContext::gameObjectProvider->create3DEmpty("estate");
    std::vector<std::shared_ptr<ObjectBaseModel>> models;
};

}  // namespace

void showModels() {
    tessel::Transform& eye = tessel::Camera::main()->object().transform();
    eye.setPosition({0, 12, -22});
    eye.setRotation({28, 0, 0});
    auto& models = tessel::Object::make("models").add<Models>();
    models.object().addChild(models.estate->object());
    ResourceBatch batch;
    for (const char* kind : kinds)
        batch.add(addressOf(kind), ResourceType::MODEL);
    // Nothing is built until the whole batch has answered, since build() asks for all four kinds
    // at once.
    GameContext::resourceManager->loadBatch(batch, &models,
                                            [&models](const LoadItemBatch&) { models.build(); });
}

}  // namespace wrenholt
