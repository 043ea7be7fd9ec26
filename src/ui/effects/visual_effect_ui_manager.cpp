/*
 * Keeps the known effects by name and a pool of playable copies. A name is looked up as a
 * prototype, getEffect() finds or clones a free copy of it, and play() starts that. The pool is
 * ordered by latest use, on which removeEffectFromObject() relies.
 */
#include "ui/effects/visual_effect_ui_manager.h"

#include <filesystem>

#include "core/data/log.h"
#include "tessel/base/errors.h"

namespace wrenholt {

void VisualEffectsUI::add(const std::string& name, VisualEffectUI::AlwaysOnTop alwaysOnTop) {
    if (!effects_.try_emplace(name, name, alwaysOnTop).second)
        throw tessel::ArgumentError(fmt::format("There is an effect '{}' already", name));
}

const VisualEffectUI* VisualEffectsUI::getByName(std::string_view name) const {
    if (name.empty()) return nullptr;
    // Folders and ending are dropped: "fx/glow.png" finds "glow".
    const auto found = effects_.find(std::filesystem::path(name).stem());
    if (found != effects_.end()) return &found->second;
    Log::i(fmt::format("Does't exist effect '{}'", name), LogTag::UI);
    return nullptr;
}

VisualEffectUI& VisualEffectUIManager::getEffect(const VisualEffectUI& prototype) {
    // Before the search, or one marked to be thrown away could be used again.
    std::erase_if(effects_, [](const auto& effect) { return effect->disableCache && !effect->isPlaying(); });
    const auto free = std::ranges::find_if(effects_, [&](const auto& effect) {
        return effect->name() == prototype.name() && !effect->isPlaying();
    });
    if (free == effects_.end()) return *effects_.emplace_back(prototype.clone());
    // With b free, a b c becomes a c b, so the effect about to play is last.
    std::rotate(free, free + 1, effects_.end());
    return *effects_.back();
}

VisualEffectUI* VisualEffectUIManager::playEffectAtObjectUI(std::string_view name, const Ref<IJXObject>& obj,
                                                            const Vec2& position) {
    const VisualEffectUI* prototype = VisualEffectsUI::instance().getByName(name);
    if (!prototype) return nullptr;
    VisualEffectUI& effect = getEffect(*prototype);
    effect.play(obj, position, ++seed_ * 87);
    // Still owned by the pool, which may hand it out again or destroy it once its play is over.
    return &effect;
}

void VisualEffectUIManager::removeEffectFromObject(std::string_view name, const Ref<IJXObject>& obj) {
    const VisualEffectUI* prototype = VisualEffectsUI::instance().getByName(name);
    if (!prototype) return;
    // From the back, so of several on the object the one started last is stopped.
    const auto last = std::find_if(effects_.rbegin(), effects_.rend(), [&](const auto& effect) {
        return effect->name() == prototype->name() && effect->isAt(obj);
    });
    if (last != effects_.rend()) (*last)->stop();
}

void VisualEffectUIManager::removeAllEffectsFromObject(const Ref<IJXObject>& obj) {
    for (const auto& effect : effects_)
        if (effect->isAt(obj)) effect->stop();
}

}  // namespace wrenholt
