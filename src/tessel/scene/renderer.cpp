/*
 * Gathers what the active renderers show and draws it as one picture. Renderers enter and leave
 * the world's list as they are enabled and disabled; the list is put in order only when the next
 * picture needs it. Each renderer then adds its parts to the draw list, with a box around them in
 * the world, and the draw list is drawn at the end.
 */
#include "tessel/scene/renderer.h"

#include "tessel/base/errors.h"

namespace tessel {
namespace {

// The slot of a material is the number of its part; a part with an empty slot or none is not
// drawn.
void addParts(DrawList& list, const Mesh& mesh, const MaterialList& materials, const Mat4& matrix,
              const Box& box, std::span<const Mat4> pose = {}) {
    for (size_t part = 0; part < materials.size(); part++)
        if (materials[part]) list.add(mesh, part, *materials[part], matrix, box, pose);
}

}  // namespace

// A material that fills two slots is copied twice, so the two are separate afterwards.
const MaterialList& Renderer::copyMaterials() {
    for (auto& material : materials_)
        if (material) material = material->copy();
    return materials_;
}

void Renderer::enabled() {
    if (World::running()) World::instance().add(*this);
}

void Renderer::disabled() {
    if (World::running()) World::instance().remove(*this);
}

// ---- Meshes ----

MeshRenderer::MeshRenderer(std::shared_ptr<const Mesh> mesh, MaterialList materials)
    : mesh_(std::move(mesh)) {
    setMaterials(std::move(materials));
}

Box MeshRenderer::worldBox() const {
    if (!mesh_) return {};
    const Transform& transform = object().transform();
    // The matrix comes first: reading it is what makes later changes count.
    const Mat4& matrix = transform.matrix();
    if (boxVersion_ != transform.version()) {
        box_ = transformBox(matrix, mesh_->box());
        boxVersion_ = transform.version();
    }
    return box_;
}

void MeshRenderer::addTo(DrawList& list) const {
    if (mesh_) addParts(list, *mesh_, materials(), object().transform().matrix(), worldBox());
}

// ---- Meshes with bones ----

SkinnedRenderer::SkinnedRenderer(std::shared_ptr<const Mesh> mesh, MaterialList materials,
                                 std::vector<Handle<Object>> bones, std::vector<Mat4> rest)
    : mesh_(std::move(mesh)), bones_(std::move(bones)), rest_(std::move(rest)) {
    // The mesh must not be null here, unlike in a MeshRenderer. More bones than bone boxes are
    // allowed.
    if (bones_.size() != rest_.size() || bones_.size() < mesh_->boneBoxes().size())
        throw ArgumentError("Bones are missing for the mesh '" + mesh_->name() + "'");
    setMaterials(std::move(materials));
}

// Without this a copied figure would follow the bones of the original. Bones outside the copied
// tree stay shared.
void SkinnedRenderer::copied(const Copies& copies) {
    for (Handle<Object>& bone : bones_)
        if (bone) bone = copies.of(bone.get());
}

void SkinnedRenderer::updatePose() const {
    pose_.resize(bones_.size());
    for (size_t i = 0; i < bones_.size(); i++) {
        const Object* bone = bones_[i].get();
        // Read from the right: from the mesh's space to the bone's, then to the world.
        pose_[i] = bone ? bone->transform().matrix() * rest_[i] : object().transform().matrix();
    }
}

Box SkinnedRenderer::worldBox() const {
    updatePose();
    Box box;
    for (size_t i = 0; i < mesh_->boneBoxes().size(); i++)
        box.add(transformBox(pose_[i], mesh_->boneBoxes()[i]));
    return box;
}

void SkinnedRenderer::addTo(DrawList& list) const {
    // This comes first because it also brings pose_ up to date, which is handed on below.
    const Box box = worldBox();
    addParts(list, *mesh_, materials(), object().transform().matrix(), box, pose_);
}

// ---- The world ----

void World::add(Renderer& renderer) {
    renderer.place_ = renderers_.size();
    renderers_.push_back(&renderer);
    changed_ = true;
}

void World::remove(Renderer& renderer) {
    // It may have been enabled before this world began.
    if (renderer.place_ >= renderers_.size() || renderers_[renderer.place_] != &renderer) return;
    // Emptied and not erased, so that the places of all others stay right until tidy().
    renderers_[renderer.place_] = nullptr;
    changed_ = true;
}

void World::tidy() {
    // The empty ones must go first, as sorting reads the id of each entry.
    std::erase(renderers_, nullptr);
    // Only the last few are new.
    const auto added = std::ranges::is_sorted_until(renderers_, {}, &Renderer::id);
    // Ids 1, 4, 6 followed by 9, 2 split after the 9; the 2 is then merged in, giving 1, 2, 4, 6,
    // 9.
    std::ranges::sort(added, renderers_.end(), {}, &Renderer::id);
    std::ranges::inplace_merge(renderers_, added, {}, &Renderer::id);
    for (size_t i = 0; i < renderers_.size(); i++)
        renderers_[i]->place_ = i;
    changed_ = false;
}

void World::draw(const View& view) {
    // Must come before the loop, which would otherwise meet emptied entries.
    if (changed_) tidy();
    list_.begin(view);
    for (const Renderer* renderer : renderers_)
        renderer->addTo(list_);
    list_.draw();
}

}  // namespace tessel
