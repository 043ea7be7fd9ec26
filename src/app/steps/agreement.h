// Whether the server has come to the same end as the client.
#pragma once

namespace wrenholt {

class PlaySession;

// Starts the program anew, and warns of each difference between the state that it had and the one that it
// gets.
void compareWithServer(PlaySession& session);

}  // namespace wrenholt
