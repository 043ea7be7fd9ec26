// What the description of a model says of an effect:
//
//     "effects": {"work": {"path": "smoke", "chance": 0.5, "anchor": {"x": 0, "y": 2, "z": 0}}}
//
// For each state there may be one, or a list of them.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/data/geometry.h"
#include "tessel/data/json.h"
#include "tessel/data/random.h"

namespace wrenholt {

struct VisualEffectMeta {
    explicit VisualEffectMeta(const tessel::Json& data)
        : name(data["path"].asText()),
          sound(data["sound"].asText()),
          sticky(data["sticky"]),
          chance(data["chance"].orElse(1).asFloat()) {
        const tessel::Json anchors = data["anchors"].orElse(tessel::Json::array({data["anchor"]}));
        for (const tessel::Json& anchor : anchors)
            if (anchor.isObject())
                offsets.emplace_back(anchor["x"].asFloat(), anchor["y"].asFloat(), anchor["z"].asFloat());
    }

    static std::vector<VisualEffectMeta> of(const tessel::Json& modelMeta, std::string_view state) {
        const tessel::Json entry = modelMeta["effects"][state];
        std::vector<VisualEffectMeta> effects;
        for (const tessel::Json& data : entry.isArray() ? entry : tessel::Json::array({entry}))
            if (data.isObject()) effects.emplace_back(data);
        return effects;
    }

    std::string name;
    std::string sound;
    // Where it plays, from the owner's own place. One instance for each, or one in the middle.
    std::vector<Vec3> offsets;
    // Whether it stays with its owner, and may be missing: locations mean yes, objects no.
    tessel::Json sticky;
    float chance;

    // Differs from time to time.
    bool isChance() const { return chance >= 1 || tessel::randomShare() <= chance; }
};

}  // namespace wrenholt
