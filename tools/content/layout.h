// Layouts of windows, panels and icons, as people write them: without what is always the same. In a node
//   - "scale", "pivot" and "rotation" may be left out,
//   - "textFormat" is an object, and colors may be names of the palette,
//   - "use" names a part that the node starts from; what the node says itself counts. Its "childs" join the
//     part's; one of the same name changes the part's child,
//   - "left", "right", "top" and "bottom" are the distances from the parent's edges: one of a pair places the
//     node, both give it its size too. So a part of several pictures is as wide as its user says.
#pragma once

#include "json.h"

namespace wrenholt {

Json completeLayout(const Json& node, const Json& parts, const Json& palette);

}  // namespace wrenholt
