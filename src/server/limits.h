// All limits of what the server keeps, sends, prints and does for others, so that they can be seen together.
// Each counts for whoever receives it or for all senders together, never for the sender alone: he can be many.
#pragma once

namespace wrenholt::limits {

// ---- What the process takes upon itself: connections, threads, queues, the log ----

// ---- What one player receives from others ----

// ---- What a player's state and the players' file hold ----

}  // namespace wrenholt::limits
