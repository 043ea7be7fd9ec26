#include "core/commands/unsent_commands.h"

#include "core/commands/command.h"
#include "core/commands/game_action.h"

namespace wrenholt {
namespace {

// In a request, where every letter may take three and every variable says which command it belongs to.
size_t sizeOf(const GameCommandRequest& request) {
    constexpr size_t perVariable = 40;
    return request.vars.toString().size() + (request.vars.size() + 2) * perVariable;
}

}  // namespace

void UnsentCommands::add(GameCommandRequest request) {
    // He is told how things stand then. So he asks once, however often he hears that something has changed.
    const std::string& name = request.vars["command"];
    const auto isSame = [&](const GameCommandRequest& other) { return other.vars["command"] == name; };
    if (name == Command::UPDATE_UNION_INFO && std::ranges::any_of(requests_, isSame)) return;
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
    constexpr size_t longest = size_t(2) << 20;  // the server takes twice as much
    auto end = requests_.begin();
    for (size_t size = 0; end != requests_.end(); ++end) {
        if (which == Which::thatCount && end->isHalfAStep) break;
        size += sizeOf(*end);
        if (size > longest && end != requests_.begin()) break;
    }
    std::vector<GameCommandRequest> kept(std::move_iterator(end), std::move_iterator(requests_.end()));
    requests_.erase(end, requests_.end());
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
