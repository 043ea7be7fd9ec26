// Where an object stands: position, Euler angles and scale within its parent, and from these the place in
// the world. Angles read back as they were written. Everything derived is computed on demand, so a read
// sees every write that came before it, in the same call.
#pragma once

#include "tessel/math/angles.h"
#include "tessel/math/vector.h"

namespace tessel {

class Object;

class Transform {
public:
    // Gives the point of the parent's space that positions count from. Without one they count from the
    // parent's own origin; elements of the UI count from their anchors.
    class Origin {
    public:
        virtual Vec3 originInParent() const = 0;

    protected:
        ~Origin() = default;
    };

    explicit Transform(Object& object);
    Transform(const Transform&) = delete;
    Transform& operator=(const Transform&) = delete;

    const Vec3& position() const { return position_; }
    const Vec3& rotation() const { return rotation_; }
    const Vec3& scale() const { return scale_; }
    void setPosition(const Vec3& position);
    void setRotation(const Vec3& angles);
    void setScale(const Vec3& scale);
    void setPlace(const Transform& other);  // position, angles and scale of another

    Vec3 worldPosition() const;
    void setWorldPosition(const Vec3& position);
    void setWorldRotation(const Vec3& angles);
    void lookAt(const Vec3& worldPoint);  // +z to it, +y up

    // From the object's own space to the world, and back. On an axis of scale 0 the way back gives 0.
    const Mat4& matrix() const;
    Mat4 matrixInParent() const;
    Vec3 toWorld(const Vec3& point) const { return transformPoint(matrix(), point); }
    Vec3 toLocal(const Vec3& worldPoint) const;

    // How the object is turned in the world, whatever the scales.
    Mat4 turn() const;

    // Changes whenever the matrix may have changed: the key for whatever is derived from it. No two
    // transforms ever have the same.
    uint64_t version() const { return version_; }

    // Tells that the parent, the origin or a place further up has changed.
    void touch();
    Origin* origin() const { return origin_; }
    void setOrigin(Origin* origin);
    // Chooses position, angles and scale so that the world place becomes this, as well as they can.
    // Angles that still fit stay as they were written.
    void setMatrix(const Mat4& world);

    // For whoever keeps what it derived from a whole tree, such as the room it takes. The mark is set here
    // and on everything above when something below comes, goes, moves or looks different. Whoever has
    // looked at all that counts takes it away.
    bool contentChanged() const { return contentChanged_; }
    void touchContent();
    void contentSeen() const { contentChanged_ = false; }

private:
    Transform* parent() const;
    void placeChanged();
    Vec3 offset() const;  // where the object stands in its parent's space

    Object& object_;
    Origin* origin_ = nullptr;
    Vec3 position_ = Vec3(0);
    Vec3 rotation_ = Vec3(0);
    Vec3 scale_ = Vec3(1);

    // While this is set, it is set in all descendants too.
    mutable bool changed_ = true;
    mutable bool contentChanged_ = true;
    uint64_t version_;
    mutable Mat4 matrix_ = Mat4(1);
};

}  // namespace tessel
