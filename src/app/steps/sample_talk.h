// A talk with messages of all kinds, short and long, in several languages: what a chat is filled with to be
// looked at.
#pragma once

#include "tessel/data/json.h"

namespace wrenholt {

// As the chat's server tells it, the newest last.
tessel::Json sampleTalk();

}  // namespace wrenholt
