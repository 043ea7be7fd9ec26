/*
 * Reads the files that an index entry names and does the slow work at once, by the entry's kind.
 * What remains is returned as a function for the main thread, which makes the textures, templates
 * and fonts. Every failure ends in the function nothing(), so callers can run the result without a
 * check and get an empty list.
 */
#include "tessel/assets/decoding.h"

#include "tessel/assets/model.h"
#include "tessel/assets/pictures.h"
#include "tessel/assets/sheet.h"
#include "tessel/audio/sound_clip.h"
#include "tessel/base/log.h"
#include "tessel/font/fonts.h"

namespace tessel {
namespace {

std::vector<Asset> nothing() {
    return {};
}

// An asset that needs no more work.
template <class Type>
FinishAsset ready(std::shared_ptr<Type> asset) {
    if (!asset) return nothing;
    return [asset] { return std::vector<Asset>{asset}; };
}

FinishAsset decodeTexture(const std::string& name, std::string_view file, const Json& entry) {
    const uint64_t most = entry["most_pixels"].orElse(mostPixels).asLong();
    const int longestSide = entry["longest_side"].asInt();
    // Either way an empty bitmap stands for a picture that couldn't be had, and the test below
    // turns it into nothing().
    auto bitmap = std::make_shared<Bitmap>(
        longestSide > 0 ? shrunk(readPicture(name, file, most), longestSide) : openPicture(name, file, most));
    if (bitmap->empty()) return nothing;
    // A lambda's captures are const here, but through the shared pointer the pixels can still be
    // moved out instead of copied. That makes it a step to run once: a second run would find them
    // gone.
    return [name, bitmap] { return std::vector<Asset>{std::make_shared<Texture>(name, std::move(*bitmap))}; };
}

FinishAsset decodeSheet(const std::string& name, std::string_view file, std::string_view description) {
    auto bitmap = std::make_shared<Bitmap>(openPicture(name, file));
    if (bitmap->empty()) return nothing;
    return [name, bitmap, sprites = readSprites(name, description, Vec2(bitmap->width, bitmap->height))] {
        auto texture = std::make_shared<Texture>(name, std::move(*bitmap), Wrap::clamp);
        std::vector<Asset> assets = {texture};
        for (Sprite sprite : sprites) {
            // The sprites were read before there was a texture, so each copy gets it only now, and
            // all of them share the one.
            sprite.texture = texture;
            assets.push_back(std::make_shared<Sprite>(std::move(sprite)));
        }
        return assets;
    };
}

FinishAsset decodeModel(const std::string& name, std::string_view file) {
    std::shared_ptr<ModelFile> model = readModel(name, file);
    if (!model) return nothing;
    return [model] { return std::vector<Asset>{makeTemplate(*model)}; };
}

}  // namespace

FinishAsset decode(const std::string& path, const Json& entry, const Package::ReadFile& readFile) {
    if (!entry.exists()) return nothing;
    std::optional<std::string> file = readFile(entry["file"].asText());
    if (!file) return nothing;
    // The path "flags/small/de" gives the name "de"; a path without a slash is the name itself.
    const std::string name = path.substr(path.find_last_of('/') + 1);
    const std::string kind = entry["kind"].asText();

    if (kind == "texture") return decodeTexture(name, *file, entry);
    if (kind == "sheet") return decodeSheet(name, *file, readFile(entry["sprites"].asText()).value_or(""));
    if (kind == "model") return decodeModel(name, *file);
    if (kind == "text") return ready(std::make_shared<const TextAsset>(name, std::move(*file)));
    if (kind == "bytes") return ready(std::make_shared<const BytesAsset>(name, std::move(*file)));
    if (kind == "sound") return ready(SoundClip::read(name, *file));
    if (kind == "font")
        return [name, file = std::move(*file)] {
            // Fonts are shared by name: if one of this name is loaded already, it is handed out
            // and the bytes that were read go unused.
            Font& font = Fonts::instance().find(name);
            if (!font.loaded()) Fonts::instance().add(name, file);
            return std::vector<Asset>{&font};
        };
    logError("The asset {} is of the unknown kind \"{}\"", path, kind);
    return nothing;
}

}  // namespace tessel
