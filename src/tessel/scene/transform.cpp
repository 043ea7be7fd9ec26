/*
 * Keeps an object's position, angles and scale and works out its world matrix when somebody asks.
 * The setters end in placeChanged(), which marks the matrices from this object downwards as stale
 * and the content of the places above as changed. matrix() then rebuilds what is stale, parents
 * first. World places are turned into local ones before they are stored.
 */
#include "tessel/scene/transform.h"

#include "tessel/scene/object.h"

namespace tessel {
namespace {

// The lengths of the axes; a mirrored matrix gets its sign back on x.
Vec3 scaleOf(const Mat4& matrix) {
    Vec3 scale(glm::length(Vec3(matrix[0])), glm::length(Vec3(matrix[1])), glm::length(Vec3(matrix[2])));
    // A mirror on any one axis equals a mirror on x with another turn, so x can carry the sign for
    // all three.
    if (glm::determinant(glm::mat3(matrix)) < 0) scale.x = -scale.x;
    return scale;
}

float divided(float value, float scale) {
    return scale == 0 ? 0 : value / scale;
}

// The turn of a matrix, its scale taken out. An axis that a scale of 0 has wiped out follows from the others.
Mat4 turnOf(const Mat4& matrix, const Vec3& scale) {
    Mat4 turn(1);
    for (int axis = 0; axis < 3; axis++)
        if (scale[axis] != 0) turn[axis] = matrix[axis] / scale[axis];
    // Needs the other axes ready, so it can't join the loop above. With x wiped out, y cross z
    // gives it back.
    for (int axis = 0; axis < 3; axis++) {
        const Vec3 one(turn[(axis + 1) % 3]), other(turn[(axis + 2) % 3]);
        if (scale[axis] == 0) turn[axis] = Vec4(glm::cross(one, other), 0);
    }
    return turn;
}

// The scale that makes `turn` into `matrix`, if there is one.
std::optional<Vec3> scaleBetween(const Mat4& turn, const Mat4& matrix) {
    Vec3 scale(0);
    for (int axis = 0; axis < 3; axis++) {
        const Vec3 way(turn[axis]), scaled(matrix[axis]);
        // The dot product keeps the sign: a way of (1, 0, 0) and a scaled axis of (-2, 0, 0) give
        // -2 with nothing left over. An axis of length 0 passes with scale 0.
        scale[axis] = glm::dot(way, scaled);
        if (glm::length(scaled - way * scale[axis]) > 1e-5f * glm::length(scaled)) return std::nullopt;
    }
    return scale;
}

}  // namespace

// The object's id in the upper half keeps the versions of all transforms apart.
Transform::Transform(Object& object) : object_(object), version_(object.id() << 32) {}

Transform* Transform::parent() const {
    Object* parent = object_.parent();
    return parent ? &parent->transform() : nullptr;
}

void Transform::setPosition(const Vec3& position) {
    if (position == position_) return;
    position_ = position;
    placeChanged();
}

void Transform::setRotation(const Vec3& angles) {
    if (angles == rotation_) return;
    // Whole turns beyond one are dropped, so that endless turning keeps its precision.
    rotation_ = Vec3(std::fmod(angles.x, 360.0f), std::fmod(angles.y, 360.0f), std::fmod(angles.z, 360.0f));
    // fmod makes 360 into 0, so angles up to a whole turn are put back as written: 360 stays 360,
    // while 725 becomes 5.
    for (int axis = 0; axis < 3; axis++)
        if (std::abs(angles[axis]) <= 360) rotation_[axis] = angles[axis];
    placeChanged();
}

void Transform::setScale(const Vec3& scale) {
    if (scale == scale_) return;
    scale_ = scale;
    placeChanged();
}

void Transform::setPlace(const Transform& other) {
    position_ = other.position_;
    rotation_ = other.rotation_;
    scale_ = other.scale_;
    placeChanged();
}

void Transform::setOrigin(Origin* origin) {
    origin_ = origin;
    placeChanged();
}

Vec3 Transform::offset() const {
    return origin_ ? position_ + origin_->originInParent() : position_;
}

Vec3 Transform::worldPosition() const {
    return Vec3(matrix()[3]);
}

void Transform::setWorldPosition(const Vec3& position) {
    const Transform* above = parent();
    const Vec3 inParent = above ? above->toLocal(position) : position;
    setPosition(origin_ ? inParent - origin_->originInParent() : inParent);
}

void Transform::setWorldRotation(const Vec3& angles) {
    const Transform* above = parent();
    const Mat4 turned = above ? above->turn() : Mat4(1);
    // The transpose of a pure turn is its inverse, so this takes off the turn from above. Without
    // one, the angles are stored as given and not worked out anew.
    setRotation(turned == Mat4(1) ? angles : anglesFrom(glm::transpose(turned) * rotationFrom(angles)));
}

Mat4 Transform::turn() const {
    const Transform* above = parent();
    const Mat4 turned = above ? above->turn() : Mat4(1);
    return rotation_ == Vec3(0) ? turned : turned * rotationFrom(rotation_);
}

void Transform::lookAt(const Vec3& worldPoint) {
    setWorldRotation(anglesTowards(worldPoint - worldPosition()));
}

const Mat4& Transform::matrix() const {
    if (changed_) {
        const Transform* above = parent();
        // Asking the parent first clears its mark before this one, which keeps the rule that a
        // stale place has only stale descendants.
        matrix_ = above ? above->matrix() * matrixInParent() : matrixInParent();
        changed_ = false;
    }
    return matrix_;
}

Mat4 Transform::matrixInParent() const {
    return placeMatrix(offset(), rotation_, scale_);
}

Vec3 Transform::toLocal(const Vec3& worldPoint) const {
    const Transform* above = parent();
    // Undoes each place from the root down: offset, then turn, then scale. With position (10, 0,
    // 0), scale 2 and no parent or origin, (14, 0, 0) becomes (4, 0, 0) and then (2, 0, 0). No
    // matrix is inverted, so a scale of 0 does no harm.
    Vec3 point = (above ? above->toLocal(worldPoint) : worldPoint) - offset();
    if (rotation_ != Vec3(0)) point = transformDirection(glm::transpose(rotationFrom(rotation_)), point);
    return {divided(point.x, scale_.x), divided(point.y, scale_.y), divided(point.z, scale_.z)};
}

void Transform::setMatrix(const Mat4& world) {
    const Transform* above = parent();
    // A parent flattened by a scale of 0 has no inverse, so only the position is set; angles and
    // scale stay.
    if (above && glm::determinant(above->matrix()) == 0) return setWorldPosition(Vec3(world[3]));
    Mat4 local = above ? glm::inverse(above->matrix()) * world : world;
    if (origin_) local[3] -= Vec4(origin_->originInParent(), 0);
    position_ = Vec3(local[3]);
    if (auto scale = scaleBetween(rotationFrom(rotation_), local)) {
        scale_ = *scale;
    } else {
        scale_ = scaleOf(local);
        rotation_ = anglesFrom(turnOf(local, scale_));
    }
    placeChanged();
}

void Transform::placeChanged() {
    touch();
    if (Transform* above = parent()) above->touchContent();
}

void Transform::touchContent() {
    // Stops at the first marked place, counting on those above it being marked already. A place
    // whose mark is taken away while one below keeps its own would miss later changes from there.
    for (Transform* place = this; place && !place->contentChanged_; place = place->parent())
        place->contentChanged_ = true;
}

void Transform::touch() {
    if (changed_) return;
    changed_ = true;
    // Counts only the first change after matrix() was read: two writes in a row add 1. So whatever
    // is kept under a version must have been derived through matrix().
    version_++;
    for (size_t i = 0; i < object_.childCount(); i++)
        object_.child(i).transform().touch();
}

}  // namespace tessel
