// Models of one family bring the same picture along, each in its own file. Here it is decoded once, and
// becomes one texture. `content` is any sum of the picture's file: names do meet by chance.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <string_view>

#include "tessel/base/service.h"
#include "tessel/gfx/texture.h"

namespace tessel {

class SharedTextures : public Service<SharedTextures> {
public:
    // The picture that somebody still has of this name and content, or what the file holds, as openPicture()
    // gives it. On any thread; whoever comes while it is being decoded waits for it.
    std::shared_ptr<Bitmap> read(const std::string& name, uint32_t content, std::string_view file);
    // Lets models look different: what `look` has for a picture's content is decoded in its place from now
    // on. It must be laid out alike. Called on any thread. Models that were read before stay as they are.
    using Look = std::function<std::optional<std::string>(uint32_t content)>;
    void dress(Look look);
    // The texture that somebody still has of them, or a new one of the bitmap.
    std::shared_ptr<Texture> share(const std::string& name, uint32_t content, Wrap wrap,
                                   const std::shared_ptr<Bitmap>& bitmap);

private:
    struct Picture {
        std::once_flag isRead;
        Bitmap bitmap;
    };

    std::mutex mutex_;
    Look look_;
    std::map<std::pair<std::string, uint32_t>, std::weak_ptr<Picture>> pictures_;
    std::map<std::tuple<std::string, uint32_t, Wrap>, std::weak_ptr<Texture>> textures_;
};

}  // namespace tessel
