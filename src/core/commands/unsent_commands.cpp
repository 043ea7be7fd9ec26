#include "core/commands/unsent_commands.h"

#include "core/commands/command.h"
#include "core/commands/game_action.h"

namespace wrenholt {

void UnsentCommands::add(GameCommandRequest request) {
    const bool completesStep = request.vars["command"] == Command::FINISH_TUTOR_STEP;
    requests_.push_back(std::move(request));
    if (!completesStep) return;
    for (GameCommandRequest& each : requests_)
        each.isHalfAStep = false;
}

void UnsentCommands::forgetHalfAStep() {
    std::erase_if(requests_, [](const GameCommandRequest& request) { return request.isHalfAStep; });
}

std::vector<GameCommandRequest> UnsentCommands::take(Which which) {
    std::vector<GameCommandRequest> kept;
    if (which == Which::thatCount) {
        const auto half = std::ranges::find(requests_, true, &GameCommandRequest::isHalfAStep);
        kept.assign(std::move_iterator(half), std::move_iterator(requests_.end()));
        requests_.erase(half, requests_.end());
    }
    return std::exchange(requests_, std::move(kept));
}

void UnsentCommands::putBack(std::vector<GameCommandRequest> taken) {
    std::ranges::move(requests_, std::back_inserter(taken));
    requests_ = std::move(taken);
    std::erase_if(requests_, [](const GameCommandRequest& request) {
        return request.waiting && !request.waiting->traits().isSentAgain;
    });
    for (GameCommandRequest& request : requests_)
        request.waiting.reset();
}

}  // namespace wrenholt
