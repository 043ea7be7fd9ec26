// What the game server has to say to the player. Any answer may bring messages: notices, refusals, bonuses,
// and the news that this session is over, which ends the game.
#pragma once

#include <string>

#include "core/data/parameters_collection.h"
#include "core/data/xml_document.h"
#include "core/startup/singleton.h"

namespace wrenholt {

class MessagesManager : public Singleton<MessagesManager> {
public:
    void loadState(const XmlDocument& answer);

    // Somebody else has logged in, and the server has played nothing of the request.
    static constexpr std::string_view OTHER_SESSION = "multy_session";
    // The estate that the player wants to visit is gone, and the answer brings his own.
    static constexpr std::string_view HOST_HAS_MOVED = "neighbour_has_moved";
    // What was done here can't have been at that time. The game comes again, without a word.
    static constexpr std::string_view STATE_IS_OLD = "state_is_old";
    static bool tells(const XmlDocument& answer, std::string_view code);

    // In the player's language. Empty for a code that has none.
    static std::string getTextMessage(const XmlElement& message);

private:
    // Whether the game goes on.
    static bool show(const XmlElement& message);
    // For the window that the code opens; empty if it opens none.
    static ParametersCollection getWindowParams(const XmlElement& message);
};

}  // namespace wrenholt
