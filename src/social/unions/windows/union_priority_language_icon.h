// One language to pick: its flag. The entries of such a list are the settings' languages, in their order.
#pragma once

#include "social/unions/windows/union_looks.h"
#include "ui/icons/game_item_icon_base.h"

namespace wrenholt {

class UnionPriorityLanguageIcon : public GameItemIcon<std::string> {
public:
    UnionPriorityLanguageIcon()
        : GameItemIcon("windows/UnionPriorityLanguageIcon.json", "UnionPriorityLanguageIcon") {}

protected:
    void initResourcesIcon() override { setImageHolder(getChild("FlagAnchor")); }
    // As large as its cell.
    void onRefresh() override { loadImage(flagUrl(data()), {cellSize().x, cellSize().y}); }
};

}  // namespace wrenholt
