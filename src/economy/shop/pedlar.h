// A pedlar sells another one of his "goods" each week. Their definitions get the dates of their next turns
// each day, here and on the server, so no configuration has to change for it.
#pragma once

#include <cstdint>

namespace wrenholt {

// The time is in the server's seconds. A turn that is over is followed by the next.
void datePedlarsGoods(int64_t time);

}  // namespace wrenholt
