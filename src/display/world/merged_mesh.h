// Parts of many objects, drawn as one. After something about them has changed, it is due to be made anew a
// moment later, so that changes which come together are merged together.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "display/objects/ijx_object.h"

namespace wrenholt {

class ObjectBase;

class MergedMesh {
public:
    enum class Wind { still, sways };

    struct Look {
        std::string name;
        Ref<IJXObject> parent;
        int layer;
        float lift = 0;  // above the ground, so that the two don't fight
        // What belongs to the mesh of an object, where it stands. Null: nothing, now.
        Ref<IJXObject> (*part)(ObjectBase& obj);
        // For parts that are drawn by themselves until the mesh is there, and can wait for another thread to
        // make it.
        void (*hidePart)(ObjectBase& obj) = nullptr;
        Wind wind = Wind::still;
    };

    explicit MergedMesh(Look look) : look_(std::move(look)) {}
    MergedMesh(const MergedMesh&) = delete;
    ~MergedMesh();

    void add(ObjectBase& obj);
    void remove(const ObjectBase& obj);
    size_t size() const { return objects_.size(); }
    // Something about one of them is different.
    void update();

    void wait(float seconds);
    bool isDue() const { return wait_ && *wait_ <= 0 && !merging_; }
    void merge();

private:
    // What another thread works on.
    struct Merging : tessel::Trackable {
        std::vector<ObjectBase*> objects;
    };

    void show(const Ref<IJXObject>& mesh);

    Look look_;
    std::vector<ObjectBase*> objects_;
    Ref<IJXObject> mesh_;
    std::optional<float> wait_;  // none while nothing has changed
    std::optional<Merging> merging_;
};

}  // namespace wrenholt
