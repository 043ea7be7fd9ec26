// What the player has done and the server doesn't know of yet, in the order in which he did it.
//
// What he does for a step of a tutorial counts only when the step is completed: if he is interrupted, it
// begins anew, and would find half of its work done. Until then it is not saved by itself. It does go with a
// command that needs the answer, as that relies on all before it.
#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "core/data/url_variables.h"

namespace wrenholt {

class GameAction;

struct GameCommandRequest {
    int64_t time;  // when the player did it
    URLVariables vars;
    std::shared_ptr<GameAction> waiting = {};  // for the answer. Only the last one can
    bool isHalfAStep = false;
};

class UnsentCommands {
public:
    enum class Which { thatCount, all };

    void add(GameCommandRequest request);
    void forgetHalfAStep();

    // Those of a step are always the last, so the first one tells.
    bool any(Which which) const {
        return !requests_.empty() && (which == Which::all || !requests_.front().isHalfAStep);
    }
    size_t size() const { return requests_.size(); }

    std::vector<GameCommandRequest> take(Which which);
    // The server may not have had them. Nothing here waits for an answer any more.
    void putBack(std::vector<GameCommandRequest> taken);

private:
    std::vector<GameCommandRequest> requests_;
};

}  // namespace wrenholt
