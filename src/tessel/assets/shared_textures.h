// Models of one family bring the same picture along, each in its own file. Here it becomes one texture.
#pragma once

#include <map>
#include <memory>

#include "tessel/base/service.h"
#include "tessel/gfx/texture.h"

namespace tessel {

class SharedTextures : public Service<SharedTextures> {
public:
    // The texture that somebody still has of this name and content, or a new one of the bitmap. `content` is
    // any sum of the picture: names do meet by chance.
    std::shared_ptr<Texture> share(const std::string& name, uint32_t content, Wrap wrap, Bitmap bitmap);

private:
    std::map<std::tuple<std::string, uint32_t, Wrap>, std::weak_ptr<Texture>> textures_;
};

}  // namespace tessel
