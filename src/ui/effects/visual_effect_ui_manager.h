// Plays particle effects in the interface:
//
//     VisualEffectUIManager::instance().playEffectAtObjectUI(VisualEffectsUI::FX_UI, getChild("Star"));
//
// An effect ends by itself or with its object. It is a model "effects/NAME/NAME" in gfx/ui/, with its sizes
// and speeds in units of the interface. A name is also found by the path of its file; one that nobody knows
// plays nothing, with a line in the log.
#pragma once

#include <map>

#include "core/startup/singleton.h"
#include "ui/effects/visual_effect_ui.h"

namespace wrenholt {

// The effects that there are. These are never played themselves.
class VisualEffectsUI : public Singleton<VisualEffectsUI> {
public:
    static constexpr std::string_view FX_UI = "levelup_fx";

    VisualEffectsUI() { add(std::string(FX_UI)); }

    // Throws ArgumentError if the name is taken.
    void add(const std::string& name,
             VisualEffectUI::AlwaysOnTop alwaysOnTop = VisualEffectUI::AlwaysOnTop::no);
    // Null for an unknown one.
    const VisualEffectUI* getByName(std::string_view name) const;

private:
    std::map<std::string, VisualEffectUI> effects_;
};

class VisualEffectUIManager : public Singleton<VisualEffectUIManager> {
public:
    // Gives the effect at once, to be snapped to an object or listened to; null for an unknown one. Nobody
    // keeps it beyond its end.
    VisualEffectUI* playEffectAtObjectUI(std::string_view name, const Ref<IJXObject>& obj,
                                         const Vec2& position = Vec2(0));
    // The one of this name that began last.
    void removeEffectFromObject(std::string_view name, const Ref<IJXObject>& obj);
    void removeAllEffectsFromObject(const Ref<IJXObject>& obj);

private:
    VisualEffectUI& getEffect(const VisualEffectUI& prototype);

    // In the order in which they were played last. Those that don't play now are free.
    std::vector<std::unique_ptr<VisualEffectUI>> effects_;
    uint32_t seed_ = 1;
};

}  // namespace wrenholt
