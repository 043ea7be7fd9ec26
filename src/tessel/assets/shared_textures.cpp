/*
 * Keeps pictures and textures by name and content through weak pointers, so they live as long as
 * somebody uses them. read() finds or makes the entry under the lock and decodes outside it, so
 * different pictures don't wait for each other.
 */
#include "tessel/assets/shared_textures.h"

#include "tessel/assets/pictures.h"

namespace tessel {

std::shared_ptr<Bitmap> SharedTextures::read(const std::string& name, uint32_t content,
                                             std::string_view file) {
    std::shared_ptr<Picture> picture;
    Look look;
    {
        const std::scoped_lock lock(mutex_);
        std::weak_ptr<Picture>& shared = pictures_[{name, content}];
        picture = shared.lock();
        if (!picture) shared = picture = std::make_shared<Picture>();
        look = look_;
    }
    std::call_once(picture->isRead, [&] {
        const std::optional<std::string> other = look ? look(content) : std::nullopt;
        if (other) picture->bitmap = openPicture(name, *other);
        // Also the way back when the other look's picture can't be read.
        if (picture->bitmap.empty()) picture->bitmap = openPicture(name, file);
    });
    // Points to the bitmap but owns the whole Picture, which keeps the entry alive.
    return {picture, &picture->bitmap};
}

void SharedTextures::dress(Look look) {
    const std::scoped_lock lock(mutex_);
    look_ = std::move(look);
    // Later reads then make new entries with the new look, while the old ones stay with their
    // holders.
    pictures_.clear();
    textures_.clear();
}

std::shared_ptr<Texture> SharedTextures::share(const std::string& name, uint32_t content, Wrap wrap,
                                               const std::shared_ptr<Bitmap>& bitmap) {
    std::weak_ptr<Texture>& shared = textures_[{name, content, wrap}];
    std::shared_ptr<Texture> texture = shared.lock();
    if (!texture) shared = texture = std::make_shared<Texture>(name, bitmap, wrap);
    return texture;
}

}  // namespace tessel
