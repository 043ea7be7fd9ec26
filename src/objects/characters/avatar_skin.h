// Whether an avatar is a man or a woman, and how its model moves.
#pragma once

#include "core/config/dynamic_config.h"
#include "core/data/xml_element.h"
#include "core/startup/game_context.h"
#include "objects/model/item_meta.h"

namespace wrenholt {

struct AvatarSkin {
    static constexpr int MALE = 2;

    int sex = 0;
    tessel::Json meta;

    bool isMale() const { return sex == MALE; }
    void load(const XmlElement& element, const ItemMeta& baseType) {
        element.read("sex", sex);
        meta = GameContext::dynamicConfig->getModelMeta(baseType.meta());
    }
};

}  // namespace wrenholt
