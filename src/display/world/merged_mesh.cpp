#include "display/world/merged_mesh.h"

#include "core/startup/game_context.h"
#include "display/objects/tessel_game_object_provider.h"

namespace wrenholt {
namespace {

// Many come and go together, when the estate is loaded.
constexpr float restTime = 0.25f;

}  // namespace

MergedMesh::~MergedMesh() {
    if (mesh_) mesh_->destroy();
}

void MergedMesh::add(ObjectBase& obj) {
    objects_.push_back(&obj);
    waitFor(restTime);
}

void MergedMesh::remove(const ObjectBase& obj) {
    if (std::erase(objects_, &obj) > 0) update();
}

void MergedMesh::removeAll() {
    objects_.clear();
    if (mesh_) mesh_->destroy();
    isDirty_ = false;
}

void MergedMesh::waitFor(float seconds) {
    wait_ = isDirty_ ? std::max(wait_, seconds) : seconds;
    isDirty_ = true;
}

void MergedMesh::merge() {
    isDirty_ = false;
    std::vector<Ref<IJXObject>> parts;
    for (ObjectBase* object : objects_)
        if (const Ref<IJXObject> part = look_.part(*object)) parts.push_back(part);
    const Ref<IJXObject> old = mesh_;
    mesh_ = GameContext::gameObjectProvider->merge3DObjects(parts, look_.name);
    look_.parent->addChild(mesh_);
    mesh_->setY(look_.lift);
    mesh_->setLayer(look_.layer);
    if (old) old->destroy();
}

}  // namespace wrenholt
