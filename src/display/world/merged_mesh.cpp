#include "display/world/merged_mesh.h"

#include "core/startup/game_context.h"
#include "display/objects/tessel_game_object_provider.h"

namespace wrenholt {

MergedMesh::~MergedMesh() {
    if (mesh_) mesh_->destroy();
}

void MergedMesh::add(ObjectBase& obj) {
    objects_.push_back(&obj);
    update();
}

void MergedMesh::remove(const ObjectBase& obj) {
    if (merging_) std::erase(merging_->objects, &obj);
    if (std::erase(objects_, &obj) > 0) update();
}

void MergedMesh::update() {
    constexpr float moment = 0.02f;
    if (!wait_) wait_ = moment;
}

void MergedMesh::wait(float seconds) {
    if (wait_) *wait_ -= seconds;
}

void MergedMesh::merge() {
    wait_.reset();
    std::vector<ObjectBase*> merged;
    std::vector<Ref<IJXObject>> parts;
    for (ObjectBase* object : objects_)
        if (const Ref<IJXObject> part = look_.part(*object)) {
            merged.push_back(object);
            parts.push_back(part);
        }
    TesselGameObjectProvider& provider = *GameContext::gameObjectProvider;
    if (!look_.hidePart) return show(provider.merge3DObjects(parts, look_.name));

    merging_.emplace().objects = std::move(merged);
    provider.merge3DObjectsLater(parts, look_.name, *merging_, [this](const Ref<IJXObject>& mesh) {
        show(mesh);
        for (ObjectBase* object : merging_->objects)
            look_.hidePart(*object);
        merging_.reset();
    });
}

void MergedMesh::show(const Ref<IJXObject>& mesh) {
    look_.parent->addChild(mesh);
    mesh->setY(look_.lift);
    mesh->setLayer(look_.layer);
    if (look_.wind == Wind::sways) mesh->shake(1, 0, mesh, 0, IJXObject::Sway::always);
    if (const Ref<IJXObject> old = std::exchange(mesh_, mesh)) old->destroy();
}

}  // namespace wrenholt
