// What a season hangs up at the edges of the screen. A layout has it in nodes that are called by the season,
// as "SpringSeason", and are there only in its time; the names of their children say which edge is theirs:
// "SpringSeasonTopLeftPanel". The parts in content/seasons/parts.json have them ready.
#pragma once

#include "display/objects/ijx_object.h"

namespace wrenholt {

// In alignWindowPosition(). A FullScreenFrame does it by itself.
void alignSeasonDecorations(const Ref<IJXObject>& layout);

}  // namespace wrenholt
