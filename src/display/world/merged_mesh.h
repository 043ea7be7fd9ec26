// Parts of many objects, drawn as one. After something about them has changed, it is made anew: not before
// the changes have come to rest for a moment, and never for two meshes in the same frame.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "display/objects/ijx_object.h"

namespace wrenholt {

class ObjectBase;

class MergedMesh {
public:
    struct Look {
        std::string name;
        Ref<IJXObject> parent;
        int layer;
        float lift = 0;  // above the ground, so that the two don't fight
        // What belongs to the mesh of an object, where it stands. Null: nothing, now.
        Ref<IJXObject> (*part)(ObjectBase& obj);
    };

    explicit MergedMesh(Look look) : look_(std::move(look)) {}
    MergedMesh(const MergedMesh&) = delete;
    ~MergedMesh();

    void add(ObjectBase& obj);
    void remove(const ObjectBase& obj);
    void removeAll();
    // Something about one of them is different, and the player looks at it.
    void update() { waitFor(0.02f); }

    void wait(float seconds) { wait_ -= seconds; }
    bool isDue() const { return isDirty_ && wait_ <= 0; }
    void merge();

private:
    void waitFor(float seconds);

    Look look_;
    std::vector<ObjectBase*> objects_;
    Ref<IJXObject> mesh_;
    bool isDirty_ = false;
    float wait_ = 0;
};

}  // namespace wrenholt
