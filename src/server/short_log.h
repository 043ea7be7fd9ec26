// A server's log has an end, whoever fills it: what goes wrong is printed until it is much, and from then on
// as much again each day. What players do wrong never takes the room of what the server itself has to say.
#pragma once

namespace wrenholt {

// From now on, before whoever handles the lines now.
void keepLogShort();

}  // namespace wrenholt
