// What files of the game's content become. Whoever asked for one finds out at run time what came:
//
//     if (auto* texture = std::get_if<std::shared_ptr<Texture>>(&asset)) image.setTexture(*texture);
#pragma once

#include <memory>
#include <string>
#include <variant>
#include <vector>

#include "tessel/base/event.h"

namespace tessel {

class Bundle;
class Font;
class Object;
class SoundClip;
class Texture;
struct Sprite;

struct TextAsset {
    std::string name;
    std::string text;
};

struct BytesAsset {
    std::string name;
    std::string bytes;
};

// Nothing, if it was missing or damaged. Templates are objects outside the scene, only there to be copied;
// fonts belong to the engine.
using Asset =
    std::variant<std::monostate, std::shared_ptr<const TextAsset>, std::shared_ptr<const BytesAsset>,
                 std::shared_ptr<Texture>, std::shared_ptr<Sprite>, std::shared_ptr<Object>,
                 std::shared_ptr<const SoundClip>, Font*, std::shared_ptr<Bundle>>;

inline bool isNothing(const Asset& asset) {
    return asset.index() == 0;
}

// An asset on its way. It comes in a later frame, unless somebody can't wait and takes it at once.
class AssetRequest : public Trackable {
public:
    // Raised once. Who subscribes to a finished request hears nothing: ask done() first.
    Event<AssetRequest&> completed;

    bool done() const { return done_; }
    // Nothing before it is done. Of a sheet, the texture.
    const Asset& asset() const;
    // A sheet's texture and then its sprites, in their order; anything else stands alone.
    const std::vector<Asset>& all() const { return assets_; }

private:
    friend class Package;

    void complete(std::vector<Asset> assets);

    bool done_ = false;
    std::vector<Asset> assets_;
};

}  // namespace tessel
