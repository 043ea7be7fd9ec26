// Looks at the screen as a demanding player would, and logs a warning for each text that is cut off, broken
// in a word, too small to read or not filled in, and for each button that reaches out of the screen. What a
// list has scrolled out of sight doesn't count.
#pragma once

namespace wrenholt {

class PlaySession;

void checkScreen(PlaySession& session);
// A part of that: each text that was looked up in vain and each file that failed, once.
void checkLookUps(PlaySession& session);

}  // namespace wrenholt
