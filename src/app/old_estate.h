// A new estate never takes the place of an old one that may come back. So whoever starts the program is told
// first if the file with his estate, or the key to it, isn't where it was.
#pragma once

namespace wrenholt {

struct Options;

// He can begin anew all the same. False if he doesn't want to, or can't be asked.
bool mayPlay(const Options& options);
bool mayServe(const Options& options);

}  // namespace wrenholt
