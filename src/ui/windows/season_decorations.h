// What a season hangs up at the edges of the screen. A layout has it in nodes that are called by the season,
// as "SpringSeason", and are there only in its time; the names of their children say which edge is theirs:
// "SpringSeasonTopLeftPanel". The parts in content/seasons/parts.json have them ready.
#pragma once

#include "display/objects/ijx_object.h"

namespace wrenholt {

// Whether a node of this name is such a group. It never takes a tap, whatever it hangs over.
bool isSeasonDecoration(std::string_view name);

// In alignWindowPosition(). A FullScreenFrame does it by itself.
void alignSeasonDecorations(const Ref<IJXObject>& layout);

}  // namespace wrenholt
