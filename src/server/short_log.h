// A server's log has an end, whoever fills it: what goes wrong is printed until it is much, and from then on
// as much again each day. What players do wrong never takes the room of what the server itself has to say,
// and what is mere information takes none, as nobody gets to see it.
#pragma once

namespace wrenholt {

// From now on, in place of whoever handles the lines now.
void keepLogShort();

}  // namespace wrenholt
