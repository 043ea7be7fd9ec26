// A row of the table of all windows, measured instead of checked.
#pragma once

#include <string>

#include "app/steps/verbs.h"

namespace wrenholt {

// Prints what the dearest frame takes in our own code while the window opens: for the first time, and again.
// All that comes between two pictures counts as one frame, also what a file brings that has to be read first.
void measureWindow(PlaySession& session, const std::string& name, const Step& open);

}  // namespace wrenholt
