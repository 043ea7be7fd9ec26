// Who is suggested as a neighbour. A file names many players; the client draws a few of them, and the server
// tells who these are.

#include <fmt/ranges.h>

#include "core/commands/game_action_processor.h"
#include "core/config/static_config.h"
#include "core/data/log.h"
#include "core/data/number_helper.h"
#include "core/data/random_helper.h"
#include "core/data/xml_document.h"
#include "core/resources/resource_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "social/neighbours/neighbors_manager.h"
#include "tessel/base/clock.h"
#include "ui/windows/windows.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {
namespace {

NeighborsManager::Users drawStrangers(const std::string& file) {
    NeighborsManager::Users drawn;
    const XmlElement candidates = XmlDocument::fromText(file).findElement("game_users");
    // The shuffle comes before the limit, so the few taken aren't simply the first in the file.
    for (const XmlElement& candidate : RandomHelper::Shuffled(candidates.childrens())) {
        if (candidate.get("farm_id").empty()) continue;
        GameUser& user = GameUser::get(candidate.get("farm_id"));
        // The list holds pointers, so the count compares addresses and keeps one user from being
        // drawn twice.
        if (user.isNotNeighbour() && !user.isPlayer() && std::ranges::count(drawn, &user) == 0)
            drawn.push_back(&user);
        if (drawn.size() == NeighborsManager::INVITABLE_PLAYERS_LIMIT) break;
    }
    return drawn;
}

}  // namespace

int NeighborsManager::speedUpCost() {
    return settings()["speed_up_cost"].asInt();
}

int64_t NeighborsManager::inviteTimeout() {
    return NumberHelper::stageLengthToTime(settings()["invitable_update_timeout"].asText());
}

// Doesn't wait for the file: the caller gets an empty list now and has to read again on
// onInvitablePlayersUpdated. A kept list counts as outdated once the timer is undefined.
NeighborsManager::Users NeighborsManager::invitablePlayers() {
    if (!invitablePlayers_.empty() && !(timer && timer->isUndefined())) return invitablePlayers_;
    reloadInvitablePlayers();
    return {};
}

// A time of 0 means no pause, so then just a running search stands in the way.
bool NeighborsManager::canReloadInvitablePlayers() const {
    return !reloadInProgress_ && tessel::Clock::instance().utc() >= msNextInvitableReloadTime_;
}

void NeighborsManager::reloadInvitablePlayers() {
    if (!canReloadInvitablePlayers()) return;
    // Set before the request, so that even a callback that comes at once finds it set and clears
    // it.
    reloadInProgress_ = true;
    const std::string url = StaticConfig::instance().LOADER_PARAMS.topUrl() +
                            "assets/tilvane/top_data/invitable_neighbours.xml.gz";
    LoadItem& file = GameContext::resourceManager->loadZipText(
        url, this, &NeighborsManager::onInvitablePlayersFile, Force::yes);
    // A failed load ends like an empty one, with a pause, but raises the event in any case.
    file.onError.add(this, [this](const std::string&) {
        reloadInProgress_ = false;
        findNobody();
        GameContext::eventManager->onInvitablePlayersUpdated.raise();
    });
}

void NeighborsManager::onInvitablePlayersFile(const std::string& text) {
    Log::d("invitable_neighbours.xml file loaded, processing", LogTag::NEIGHBOURS);
    reloadInProgress_ = false;
    // The former list is kept for the comparison below, which raises the event just when the
    // players or their order differ.
    const Users former = std::exchange(invitablePlayers_, drawStrangers(text));
    if (invitablePlayers_.empty()) {
        findNobody();
    } else {
        noInvitablePlayersAvailable = false;
        // Lifts the pause, so that a paid search may begin while the timer still runs.
        msNextInvitableReloadTime_ = 0;
        // First, as the command refreshes the window, which would search again.
        armTimer(tessel::Clock::instance().utc() + inviteTimeout() + 1000);
        std::vector<std::string> ids;
        std::ranges::transform(invitablePlayers_, std::back_inserter(ids), &GameUser::farmID);
        GameActionProcessor::actionsQueue().enqueueAction(
            Command::UPDATE_INVITABLE_LIST, {{"selected_ids", fmt::format("{}", fmt::join(ids, ","))}});
    }
    if (invitablePlayers_ != former) GameContext::eventManager->onInvitablePlayersUpdated.raise();
}

// Whoever reads an empty list searches again, so there has to be a pause, whatever the reason was.
void NeighborsManager::findNobody() {
    invitablePlayers_.clear();
    noInvitablePlayersAvailable = true;
    isWaitServerData_ = false;  // no answer follows a search that was paid for
    // The timer gets the same time, and canReloadInvitablePlayers compares with >=, so a tick at
    // that very moment may already search.
    msNextInvitableReloadTime_ = tessel::Clock::instance().utc() + INVITABLE_PLAYERS_ERROR_RELOAD_TIMEOUT;
    armTimer(msNextInvitableReloadTime_);
}

// Replaces the drawn players by those that the server's answer holds, in its order. Friends and
// neighbours are left out before loadXml, so it doesn't touch their data.
void NeighborsManager::loadInvitablePlayers(const XmlElement& element, std::string_view command) {
    invitablePlayers_.clear();
    for (const XmlElement& suggested : element.childrens()) {
        if (suggested.get("farm_id").empty()) continue;
        GameUser& user = GameUser::get(suggested.get("farm_id"));
        if (user.isSocialFriend())
            Log::i(user.farmID() + " is not really invitable: isSocialFriend == true", LogTag::NEIGHBOURS);
        if (user.isSocialFriend() || user.isGameNeighbour()) continue;
        user.loadXml(suggested, GameUser::ServerInfo::full);
        user.setInvitable(user.isSocialFriend());
        invitablePlayers_.push_back(&user);
        Log::i(user.farmID() + " data was loaded from server", LogTag::NEIGHBOURS);
    }
    // Just for this command does an empty answer start the pause; after another one the list is
    // simply left empty.
    if (invitablePlayers_.empty() && command == Command::UPDATE_INVITABLE_LIST) findNobody();
    GameContext::eventManager->onInvitablePlayersUpdated.raise();
}

void NeighborsManager::armTimer(int64_t time) {
    if (!timer) timer.emplace([this] { onTick(); }, "NeighborsManager_invitableReload");
    timer->updateTick(time);
}

// A closed window costs no search.
void NeighborsManager::onTick() {
    // exists() goes first because a server has no windows to ask. The arrow on reset reaches the
    // timer itself, so the object stays for the next armTimer.
    if (WindowsManager::exists() && WindowsManager::instance().hasOpenedWindow(Windows::NeighboursWindow))
        reloadInvitablePlayers();
    else
        timer->reset();
}

}  // namespace wrenholt
