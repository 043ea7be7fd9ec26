/*
 * Finds or makes an effect by name and takes it back afterwards. play() moves one from cache_, or
 * a new one, into playing_; keep() returns it once it has ended or remove() has stopped it. Sticky
 * effects alone have an owner, a mere address to find them by.
 */
#include "display/effects/visual_effect_manager.h"

#include "core/data/url_helper.h"
#include "objects/model/object_base.h"
#include "quests/locations/location.h"

namespace wrenholt {

void VisualEffectManager::playEffectAtObject(std::string_view name, ObjectBase& obj,
                                             std::optional<Vec3> offset, Sticky sticky) {
    const bool sticks = sticky == Sticky::yes;
    // Others have no owner and aren't found here, so they may overlap at one object.
    remove(&obj, name);
    play(name, {obj, offset, sticks}, sticks ? &obj : nullptr);
}

void VisualEffectManager::playEffectsAtObject(std::string_view name, ObjectBase& obj,
                                              const std::vector<Vec3>& offsets, Sticky sticky) {
    const bool sticks = sticky == Sticky::yes;
    // Done once before the loop, or each sticky effect would remove the one before it.
    remove(&obj, name);
    for (const Vec3& offset : offsets)
        play(name, {obj, offset, sticks}, sticks ? &obj : nullptr);
}

void VisualEffectManager::playEffectAtPosition(std::string_view name, const Vec3& position) {
    constexpr Vec3 aboveTheGround(0, 0.01f, 0);
    play(name, {.offset = position + aboveTheGround}, nullptr);
}

void VisualEffectManager::playEffectAtLocation(std::string_view name, const Location& location,
                                               const Vec3& offset, Sticky sticky) {
    // Without a target, sticking means that the location can remove it, not that it moves along.
    play(name, {.offset = location.backModelShift + offset}, sticky == Sticky::yes ? &location : nullptr);
}

void VisualEffectManager::play(std::string_view path, const VisualEffect::Place& place, const void* owner) {
    const std::string name = UrlHelper::getFileNameWithoutExtension(path);
    if (name.empty()) return;
    auto cached = std::ranges::find(cache_, name,
                                    [](const auto& effect) -> const std::string& { return effect->name(); });
    std::unique_ptr<VisualEffect> effect;
    if (cached != cache_.end()) {
        effect = std::move(*cached);
        cache_.erase(cached);
    } else {
        effect = std::make_unique<VisualEffect>(name);
    }
    // Iterators of a std::list stay valid while other elements come and go, so the callback can
    // hold this one.
    const auto playing = playing_.insert(playing_.end(), {std::move(effect), owner});
    playing->effect->play(place, [this, playing] { keep(playing); });
}

void VisualEffectManager::remove(const void* owner, std::optional<std::string_view> path) {
    const std::string name = UrlHelper::getFileNameWithoutExtension(path.value_or(""));
    for (auto next = playing_.begin(); next != playing_.end();) {
        // Moves on before keep() erases the element.
        const auto playing = next++;
        if (playing->owner != owner || (path && playing->effect->name() != name)) continue;
        // stop() doesn't call back, so keep() has to be called here.
        playing->effect->stop();
        keep(playing);
    }
}

void VisualEffectManager::keep(std::list<Playing>::iterator ended) {
    cache_.push_back(std::move(ended->effect));
    playing_.erase(ended);
}

}  // namespace wrenholt
