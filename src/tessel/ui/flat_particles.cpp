/*
 * Plays particles on an object of their own and copies their quads, flattened, into the element's
 * mesh whenever that is asked for.
 */
#include "tessel/ui/flat_particles.h"

namespace tessel {

FlatParticles::FlatParticles(const Particles& source) : settings_(source.settings()) {
    setPointerTarget(false);
    if (!source.materials().empty() && source.materials()[0])
        texture_ = source.materials()[0]->texture(CommonProperties::get().mainTexture);
}

void FlatParticles::play(uint32_t seed) {
    clear();
    flying_ = Object::make("flat particles").add<Particles>(settings_, MaterialList());
    flying_->setSeed(seed);
    flying_->play();
}

void FlatParticles::clear() {
    if (flying_) flying_->object().destroy();
    // Without particles outdated() is false, so this mark is what removes the last quads.
    rebuild();
}

void FlatParticles::destroyed() {
    // The particles' object was made apart from this one, so it has to be destroyed here.
    clear();
    Graphic::destroyed();
}

void FlatParticles::build(FlatMesh& mesh) const {
    if (!flying_) return;
    flying_->addQuads(mesh.vertices, mesh.triangles, {1, 0, 0}, {0, 1, 0});
    for (Vertex& vertex : mesh.vertices)
        vertex.position.z = 0;
}

}  // namespace tessel
