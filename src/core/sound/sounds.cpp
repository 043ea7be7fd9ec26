/*
 * Gives a few sounds a loudness of their own, which Playing::volume() multiplies in; a name not
 * listed counts as 1.
 */
#include "core/sound/sounds.h"

#include <map>

namespace wrenholt {

float Sounds::volumeOf(Name sound) {
    static const std::map<Name, float> others = {
        {gameAmbient1, 0.7f}, {gameAmbient2, 0.7f}, {windowPageScroll, 1.4f},
        {carGo, 0.7f},        {carStop, 0.8f},      {carHonk, 0.6f},
    };
    const auto found = others.find(sound);
    return found == others.end() ? 1 : found->second;
}

}  // namespace wrenholt
