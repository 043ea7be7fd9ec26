// A row of the table of all windows. It opens its window twice at each of two sizes, lets it come to rest,
// checks it and closes it again. Then it is opened in each season of the year, and left by its cross.
#pragma once

#include <string>

#include "app/steps/verbs.h"

namespace wrenholt {

// With a folder for pictures among the options, it leaves PICTURE-1920.png and PICTURE-2340.png there.
void tryWindow(PlaySession& session, const std::string& name, const Step& open, const std::string& picture);

void waitForWindow(PlaySession& session, const std::string& name);
// Until no window is on its way, and the texts and buttons of the open ones stay where they are. At once if
// there is none.
void waitForRest(PlaySession& session);
void closeWindows(PlaySession& session);

}  // namespace wrenholt
