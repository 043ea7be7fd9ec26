// A character is drawn once, from head to foot, and the portraits are cut from that:
//   NAME.png        the whole figure
//   NAME_big.png    down to the belt, in a round frame that the head stands out of
//   NAME_face.png   the same of head and shoulders
//
// Elements with the class "winter", "spring" or "valentines" are clothes of that season, and what has the
// class "mild" stays at home in the cold. Whoever has any gets the same three pictures for that season, as
// NAME_big_winter.png.
//
// So all figures are 464 x 1004, with the middle of the face at 232, 285, no hat above 45, and look a little
// to the right. The "color" of the root is that of the ground in the frames.
#pragma once

#include "picture.h"

namespace wrenholt {

std::vector<Picture> drawFigure(const std::string& name, const std::string& svg);

}  // namespace wrenholt
