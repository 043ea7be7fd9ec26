/*
 * Wraps the Image component of a canvas object: its sprite, colour, fill, mask, effects and
 * material. added() finds or makes the Image, and the other methods work through that pointer, so
 * they need it to have run. Shadow, outline and mask are components that are switched off rather
 * than removed, and switched on again when next wanted. toModel3D() builds a separate object from
 * the current texture and sprite and leaves the picture as it is.
 */
#include "display/views/tessel_image_jx_object.h"

#include "core/data/log.h"
#include "display/objects/tessel_3d_jx_object.h"
#include "tessel/data/html_color.h"
#include "tessel/ui/effects.h"
#include "tessel/ui/mask.h"

namespace wrenholt {

using namespace tessel;

namespace {

// An outline is a shadow too, so the type must be the very same.
template <class Effect>
Effect* findEffect(const Object& object) {
    for (const auto& component : object.components())
        if (typeid(*component) == typeid(Effect)) return static_cast<Effect*>(component.get());
    return nullptr;
}

// Calling this again moves and recolours the effect that is there instead of stacking a second
// one. A colour that can't be read becomes the default Color().
template <class Effect>
void showEffect(Object& object, const Vec2& offset, std::string_view htmlColor) {
    Effect* effect = findEffect<Effect>(object);
    if (!effect) effect = &object.add<Effect>();
    effect->setOffset(offset);
    effect->setColor(readHtmlColor(htmlColor).value_or(Color()));
    effect->setEffectEnabled(true);
}

// The component stays on the object, where showEffect() finds it again.
template <class Effect>
void hideEffect(const Object& object) {
    if (Effect* effect = findEffect<Effect>(object)) effect->setEffectEnabled(false);
}

// The square lies around the origin at depth 0: a size of 2 gives corners from -1 to 1. Corner i
// gets uv i, so the order here, top left, top right, bottom left, bottom right, has to agree with
// Sprite::uv() and Sprite::triangles.
std::shared_ptr<Mesh> uprightSquare(const std::string& name, float size, const Sprite* sprite) {
    constexpr std::array<Vec2, 4> corners{Vec2(-0.5f, 0.5f), Vec2(0.5f, 0.5f), Vec2(-0.5f, -0.5f),
                                          Vec2(0.5f, -0.5f)};
    const std::array<Vec2, 4> uv = sprite ? sprite->uv() : corners;
    MeshData data{.name = name};
    for (size_t i = 0; i < corners.size(); i++)
        data.vertices.push_back({Vec3(corners[i] * size, 0), uv[i]});
    data.triangles.assign(Sprite::triangles.begin(), Sprite::triangles.end());
    return std::make_shared<Mesh>(std::move(data));
}

}  // namespace

void TesselImageJXObject::added() {
    TesselUIJXObject::added();
    if (textureHashableKey_.empty()) textureHashableKey_ = name();
    // The implicit copy constructor also copies the pointer to the other object's Image, so it is
    // looked up anew on this object. An Image that is already there keeps its type; a new one
    // becomes sliced.
    image_ = object().get<Image>();
    if (image_) return;
    image_ = &object().add<Image>();
    image_->setType(ImageType::sliced);
}

void TesselImageJXObject::SetTexture(const std::shared_ptr<Texture>& texture) {
    if (texture) SetSprite(Sprite::whole(texture));
}

void TesselImageJXObject::SetSprite(std::shared_ptr<const Sprite> sprite) {
    if (!sprite) return;
    // The size must be read first, as the next line moves the sprite away.
    element().setSize(sprite->texture->size());
    image().setSprite(std::move(sprite));
}

void TesselImageJXObject::setFittable(bool fittable) {
    if (fittable)
        element().fillParent();
    else
        element().setAnchors(Vec2(0.5f), Vec2(0.5f));
}

bool TesselImageJXObject::mask() const {
    const Mask* mask = element().mask();
    return mask && mask->effectEnabled();
}

void TesselImageJXObject::setMask(bool mask) {
    // Switching off never creates a Mask. Without one there is nothing to do.
    if (mask) object().getOrAdd<Mask>();
    if (element().mask()) element().mask()->setEffectEnabled(mask);
}

std::string TesselImageJXObject::color() const {
    return htmlText(image().color());
}

void TesselImageJXObject::setColor(std::string_view htmlColor) {
    // A text that isn't a colour leaves the present one in place.
    if (const auto color = readHtmlColor(htmlColor)) image().setColor(*color);
}

void TesselImageJXObject::setFillAmount(float share) {
    // An Image made by added() is sliced, so setImageType() has to come before this. Otherwise the
    // call is logged and the fill stays as it was.
    if (image().type() != ImageType::filled) return Log::w("Image type must be a Filled type");
    image().setFill(share);
}

void TesselImageJXObject::addShadow(std::string_view htmlColor) {
    showEffect<Shadow>(object(), {0, -4}, htmlColor);
}
void TesselImageJXObject::resetShadow() {
    hideEffect<Shadow>(object());
}
void TesselImageJXObject::addOutline(std::string_view htmlColor, float x, float y) {
    showEffect<Outline>(object(), {x, y}, htmlColor);
}
void TesselImageJXObject::deleteOutline() {
    hideEffect<Outline>(object());
}

void TesselImageJXObject::applyFilter(const char* shader) {
    image().setMaterial(std::make_shared<Material>(Shaders::instance().find(shader)));
}

// The result is square whatever the shape of the picture. The blend modes let what is behind show
// through the transparent parts, and the depth test `always` draws it over nearer things too. The
// material is made for this model alone, so these settings don't reach the picture on the canvas.
Ref<IJXObject> TesselImageJXObject::toModel3D(float size) const {
    constexpr float sourceAlpha = 5, oneMinusSourceAlpha = 10, always = 8;
    const CommonProperties& common = CommonProperties::get();
    auto material = std::make_shared<Material>(Shaders::instance().find("Nimbrel Works/Unlit/AlphaShader"));
    material->set(common.mainTexture, image().texture());
    material->set(common.sourceMode, sourceAlpha);
    material->set(common.targetMode, oneMinusSourceAlpha);
    material->set(common.depthTest, always);

    Object& model = Object::make(name());
    model.add<MeshRenderer>(uprightSquare(name(), size, image().sprite().get()),
                            MaterialList{std::move(material)});
    Ref<IJXObject> view = IJXObject::wrap<Tessel3DJXObject>(model);
    view->setActive(false);
    return view;
}

}  // namespace wrenholt
