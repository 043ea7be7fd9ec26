/*
 * Plays the wind and the bounce as shader animations on an object, then hands the same call to its
 * children, so that the whole tree moves about one root target.
 */
#include "display/objects/tessel_3d_jx_object.h"

#include "display/renderers/wind_gust_shader.h"

namespace wrenholt {

void Tessel3DJXObject::shake(float strength, float duration, const Ref<IJXObject>& rootTarget,
                             float outOfSyncTimeshift, Sway sway) {
    const ShaderAnimation wind{strength, duration, rootTarget, outOfSyncTimeshift};
    // A model that came with a wind shader plays its own, and without end even for Sway::once.
    if (auto* own = dynamic_cast<WindGustShader*>(sourceFilter()))
        playForever(own, wind);
    else if (sway == Sway::always)
        playForever(filter("WindGustShader"), wind);
    else
        play(filter("WindGustShader"), wind);
    for (const Ref<IJXObject>& child : children())
        child->shake(strength, duration, rootTarget, outOfSyncTimeshift, sway);
}

void Tessel3DJXObject::bounce(float strength, float duration, const Ref<IJXObject>& rootTarget) {
    // Each object chooses by its own source shader, and one without a source filter takes the
    // alpha variant.
    const bool cutOff =
        sourceFilter() && sourceFilter()->shader().name() == "Nimbrel Works/Unlit/CutOffShader";
    play(filter(cutOff ? "VerticalDeformCutoffShader" : "VerticalDeformAlphaShader"),
         {strength, duration, rootTarget});
    for (const Ref<IJXObject>& child : children())
        child->bounce(strength, duration, rootTarget);
}

}  // namespace wrenholt
