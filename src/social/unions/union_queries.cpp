// What the server is asked about other unions. It is no command, so nothing waits for the answer.

#include "core/commands/game_action_processor.h"
#include "core/startup/shortcuts.h"
#include "social/unions/union_manager.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

using tessel::Json;

// Calls back once, with nothing if the question has failed.
void UnionManager::ask(std::string_view question, URLVariables variables,
                       std::function<void(const XmlDocument&)> onAnswer) {
    // Both handlers hold their own copy of onAnswer, since only one of them will run, and long
    // after this method has returned. whileAlive ties them to the manager, which the callers'
    // lambdas use through this.
    const auto read = [onAnswer](const std::string& body) { onAnswer(XmlDocument::fromText(body)); };
    // A failure arrives as an empty document, so each caller has a single path for both outcomes
    // and can clear its waiting state there.
    const auto fail = [onAnswer](const std::string&) { onAnswer({}); };
    GameActionProcessor::instance().invokeController(question, whileAlive(this, read), whileAlive(this, fail),
                                                     std::move(variables));
}

std::vector<UnionPointer> UnionManager::unionsIn(const XmlDocument& answer) {
    std::vector<UnionPointer> unions;
    // An entry for which no union can be made is left out, so the users of the list needn't test
    // for null.
    for (const Json& unionData : valueOf(answer, "invoked_unions_data"))
        if (UnionPointer told = getUnionByJsonData(unionData)) unions.push_back(std::move(told));
    return unions;
}

void UnionManager::invokePreferredUnions() {
    // An undefined tick means that nobody has asked yet, so the first call always goes through.
    if (!updatePreferredUnionsTimeTick_.isUndefined() && !updatePreferredUnionsTimeTick_.isEllapsed()) return;
    // Started before the question and not at its answer, so that calls made meanwhile, or by the
    // refresh below, don't ask again. A failed question waits just as long. A setting of 300 gives
    // 300000 milliseconds.
    updatePreferredUnionsTimeTick_.createTickFromNow(
        settings()["time_until_next_request_for_preferred_unions"].asLong() * 1000);
    ask(Controller::GET_PREFERRED_UNIONS, {{"union_level", player().level}},
        [this](const XmlDocument& answer) {
            // The old offers go with any answer, even a failed one.
            preferredUnions_.clear();
            for (const UnionPointer& offered : unionsIn(answer))
                preferredUnions_.set(offered->uniqUnionID(), offered);
            WindowsManager::instance().refreshOpened();
        });
}

std::vector<UnionPointer> UnionManager::preferredUnionsData() const {
    std::vector<UnionPointer> unions;
    for (const auto& [key, offered] : preferredUnions_)
        unions.push_back(offered);
    return unions;
}

void UnionManager::getUnionInfo(const std::string& unionId, const std::string& unionCreatorId) {
    // The key takes the creator first, while this method takes the union first.
    const UnionPointer* known = unionsCache_.find(getUniqUnionKey(unionCreatorId, unionId));
    // A union may be in the cache with only a part of its data, from a list for instance, so being
    // known isn't enough to show it.
    if (known && (*known)->hasRealServerInfo) return openUnionInfoWindow(*known);
    ask(Controller::GET_UNION_INFO, {{"union_id", unionId}, {"union_creator_id", unionCreatorId}},
        [this](const XmlDocument& answer) {
            const Json told = valueOf(answer, "invoked_union_data");
            openUnionInfoWindow(told.isObject() ? getUnionByJsonData(told) : nullptr);
        });
}

void UnionManager::getUnionsByNamePart(const std::string& unionNamePart) {
    search(Controller::GET_UNIONS_BY_NAME_PART, {{"union_name_part", unionNamePart}});
}

void UnionManager::getUnionsByParameters(const URLVariables& variables) {
    search(Controller::GET_UNIONS_BY_PARAMETERS, variables);
}

void UnionManager::search(std::string_view question, const URLVariables& variables) {
    // Sets the flag and reads its old value in one step. Both kinds of search share it, so a
    // second one is dropped while the first is under way.
    if (std::exchange(unionSearchInProcess, true)) return;
    ask(question, variables, [this](const XmlDocument& answer) {
        // Runs after a failure too, otherwise no search could ever start again. It comes before
        // the refresh so that the windows see the search as finished.
        unionSearchInProcess = false;
        foundUnionsData = unionsIn(answer);
        WindowsManager::instance().refreshOpened();
    });
}

}  // namespace wrenholt
