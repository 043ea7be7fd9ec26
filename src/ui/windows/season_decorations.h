// What a season hangs up at the edges of the screen. A layout has it in a node that is called by the season,
// as "SpringSeason", and is there only in its time; the names of its children say which edge is theirs:
// "SpringSeasonTopLeftPanel".
#pragma once

#include "display/objects/ijx_object.h"

namespace wrenholt {

// In alignWindowPosition().
void alignSeasonDecorations(const Ref<IJXObject>& layout);

}  // namespace wrenholt
