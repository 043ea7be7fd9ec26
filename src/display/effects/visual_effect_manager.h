// Plays particle effects: dust under a new house, leaves from a shaken tree, rain over a location.
//
//     VisualEffectManager::instance().playEffectAtObject(VisualEffects::LEAFS, tree);
//
// An effect ends by itself or with its object. A sticky one goes with the object, plays there only once at a
// time and can be removed; an object or a location removes all that stick to it when it goes. A name is also
// found by the path of its file; one that nobody knows plays nothing, with a line in the log.
#pragma once

#include <list>

#include "core/startup/singleton.h"
#include "display/effects/visual_effect.h"

namespace wrenholt {

class Location;

class VisualEffectManager : public Singleton<VisualEffectManager>, public tessel::Trackable {
public:
    enum class Sticky { no, yes };

    void playEffectAtObject(std::string_view name, ObjectBase& obj, std::optional<Vec3> offset = {},
                            Sticky sticky = Sticky::no);
    // One for each offset
    void playEffectsAtObject(std::string_view name, ObjectBase& obj, const std::vector<Vec3>& offsets,
                             Sticky sticky = Sticky::no);
    void playEffectAtPosition(std::string_view name, const Vec3& position);
    // From the place of its scenery
    void playEffectAtLocation(std::string_view name, const Location& location, const Vec3& offset = Vec3(0),
                              Sticky sticky = Sticky::yes);

    void removeEffectFromObject(std::string_view name, const ObjectBase& obj) { remove(&obj, name); }
    void removeAllEffectsFromObject(const ObjectBase& obj) { remove(&obj); }
    void removeEffectFromLocation(std::string_view name, const Location& location) {
        remove(&location, name);
    }
    void removeAllEffectsFromLocation(const Location& location) { remove(&location); }

private:
    struct Playing {
        std::unique_ptr<VisualEffect> effect;
        const void* owner;  // whom it sticks to, or null
    };

    void play(std::string_view name, const VisualEffect::Place& place, const void* owner);
    // Without a name, all of that owner.
    void remove(const void* owner, std::optional<std::string_view> name = {});
    void keep(std::list<Playing>::iterator ended);

    std::list<Playing> playing_;
    // Those that have ended, to be used again.
    std::vector<std::unique_ptr<VisualEffect>> cache_;
};

}  // namespace wrenholt
