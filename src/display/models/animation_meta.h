// How a model plays one of its clips, as its description says.
#pragma once

#include <string>

#include "tessel/data/json.h"

namespace wrenholt {

struct AnimationMeta {
    AnimationMeta(std::string name, const tessel::Json& meta)
        : name(std::move(name)),
          meta(meta),
          repeat(meta["repeat"].orElse(1).asInt()),
          next(meta["next"].asText()),
          chance(meta["chance"].orElse(1).asFloat()),
          speed(meta["speed"].orElse(1).asFloat()),
          pingPong(meta["pingPong"].asBool()),
          reset(meta["reset"].asBool()) {}

    std::string name;
    tessel::Json meta;  // with the sounds, see animation_sounds.h
    int repeat;         // -1 never ends
    std::string next;   // the clip that follows
    float chance;       // among several
    float speed;
    bool pingPong;  // forwards and back
    bool reset;     // goes back to its beginning when it stops
};

}  // namespace wrenholt
