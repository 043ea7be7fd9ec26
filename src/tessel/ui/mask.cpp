/*
 * Keeps the element's pointer to its mask current, and whitens the vertices of a picture mask.
 */
#include "tessel/ui/mask.h"

namespace tessel {

void Mask::added() {
    Element::of(object()).parts_.mask = this;
    MeshEffect::added();
}

void Mask::destroyed() {
    if (Element* element = Element::find(object())) element->parts_.mask = nullptr;
    MeshEffect::destroyed();
}

void Mask::change(FlatMesh& mesh) const {
    // This picture is still drawn, so its colours must stay.
    if (shape_ == Shape::rectangle) return;
    for (Vertex& vertex : mesh.vertices)
        vertex.color = 0xFFFFFFFF;
}

}  // namespace tessel
