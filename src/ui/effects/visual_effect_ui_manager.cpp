#include "ui/effects/visual_effect_ui_manager.h"

#include <filesystem>

#include "core/data/log.h"

namespace wrenholt {

std::string VisualEffectsUI::getByName(std::string_view name) {
    std::string bare = std::filesystem::path(name).stem();
    if (bare.empty() || std::ranges::find(EFFECTS, bare) != EFFECTS.end()) return bare;
    Log::i(fmt::format("Does't exist effect '{}'", name), LogTag::UI);
    return {};
}

VisualEffectUI& VisualEffectUIManager::getEffect(const std::string& name) {
    const auto free = std::ranges::find_if(
        effects_, [&](const auto& effect) { return effect->name() == name && !effect->isPlaying(); });
    if (free == effects_.end()) return *effects_.emplace_back(std::make_unique<VisualEffectUI>(name));
    std::rotate(free, free + 1, effects_.end());
    return *effects_.back();
}

void VisualEffectUIManager::playEffectAtObjectUI(std::string_view name, const Ref<IJXObject>& obj,
                                                 const Vec2& position) {
    const std::string known = VisualEffectsUI::getByName(name);
    if (!known.empty()) getEffect(known).play(obj, position, ++seed_ * 87);
}

void VisualEffectUIManager::removeEffectFromObject(std::string_view name, const Ref<IJXObject>& obj) {
    const std::string known = VisualEffectsUI::getByName(name);
    const auto last = std::find_if(effects_.rbegin(), effects_.rend(), [&](const auto& effect) {
        return effect->name() == known && effect->isAt(obj);
    });
    if (last != effects_.rend()) (*last)->stop();
}

void VisualEffectUIManager::removeAllEffectsFromObject(const Ref<IJXObject>& obj) {
    for (const auto& effect : effects_)
        if (effect->isAt(obj)) effect->stop();
}

}  // namespace wrenholt
