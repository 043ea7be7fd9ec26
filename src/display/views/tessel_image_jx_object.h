// A picture on the canvas: icons, backgrounds, frames, the fillings of bars. The resource manager loads them;
// windows take theirs from the layout:
//
//     GameContext::resourceManager->loadImage(url, this, [this](TesselImageJXObject& picture) {
//         cell_->addChild(picture.clone());
//     });
//
// Colours are texts such as "#865222", with or without an alpha.
#pragma once

#include "display/objects/tessel_ui_jx_object.h"
#include "tessel/ui/image.h"

namespace wrenholt {

class TesselImageJXObject : public TesselUIJXObject {
public:
    using ImageType = tessel::Image::Type;

    // Takes the picture's own size too. Nothing happens without one.
    void SetTexture(const std::shared_ptr<tessel::Texture>& texture);
    // A part of a sheet. The object gets the size of the whole sheet.
    void SetSprite(std::shared_ptr<const tessel::Sprite> sprite);
    // Where the picture came from. Pictures of one sheet have the same.
    const std::string& textureHashableKey() const { return textureHashableKey_; }
    void setTextureHashableKey(std::string key) { textureHashableKey_ = std::move(key); }

    // Over the whole parent, or at its centre.
    void setFittable(bool fittable);
    // Shows of its children only what lies on the picture, and not the picture itself.
    bool mask() const;
    void setMask(bool mask);
    std::string color() const;
    void setColor(std::string_view htmlColor);
    void setImageType(ImageType type) { image().setType(type); }
    // How much of it is shown, from 0 to 1. Only what has the type `filled` can be so.
    float fillAmount() const { return image().fill(); }
    void setFillAmount(float share);

    void addShadow(std::string_view htmlColor);
    void resetShadow();
    void addOutline(std::string_view htmlColor, float x, float y);
    void deleteOutline();
    // What can't be used is grey, what isn't known is black. One replaces the other.
    void applyGreyFilter() { applyFilter("Nimbrel Works/Unlit/ImageGreyFilter"); }
    void applyBlackFilter() { applyFilter("Nimbrel Works/Unlit/ImageBlackFilter"); }
    void deleteGreyFilter() { image().setMaterial(nullptr); }
    void deleteBlackFilter() { image().setMaterial(nullptr); }

    // The same picture for the estate: a square of this size that stands upright in front of everything.
    // Hidden at first.
    Ref<IJXObject> toModel3D(float size) const;

    std::shared_ptr<Component> copy() const override { return std::make_shared<TesselImageJXObject>(*this); }

protected:
    void added() override;
    tessel::Image& image() const { return *image_; }

private:
    void applyFilter(const char* shader);

    tessel::Image* image_ = nullptr;
    std::string textureHashableKey_;
};

}  // namespace wrenholt
