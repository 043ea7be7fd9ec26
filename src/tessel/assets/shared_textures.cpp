#include "tessel/assets/shared_textures.h"

namespace tessel {

std::shared_ptr<Texture> SharedTextures::share(const std::string& name, uint32_t content, Wrap wrap,
                                               Bitmap bitmap) {
    std::weak_ptr<Texture>& shared = textures_[{name, content, wrap}];
    std::shared_ptr<Texture> texture = shared.lock();
    if (!texture) shared = texture = std::make_shared<Texture>(name, std::move(bitmap), wrap);
    return texture;
}

}  // namespace tessel
