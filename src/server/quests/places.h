// The locations of a player on which he isn't. His state holds only the one where he is; when he leaves it,
// its field and its barn are laid aside here, and those of the other take their place:
//
//     Places(players, farmID).exchange(answer, from, to, firstState);
//
// That happens in the transaction of the trip, so every good is in exactly one barn at any moment. Time
// doesn't stop for what is laid aside.
#pragma once

#include <optional>
#include <string>

#include "core/data/xml_document.h"

namespace wrenholt {

class Players;

class Places {
public:
    Places(Players& players, std::string farmID) : players_(players), farmID_(std::move(farmID)) {}

    // For a state that was saved at this second. A location where he has never been begins as `first` has it.
    void exchange(XmlElement state, int from, int to, const XmlDocument& first, int64_t second);
    // Changes an element, as "storage_data", of a location that is laid aside.
    void edit(int location, std::string_view element, const std::function<void(XmlElement)>& change);
    // The field of his home as it is at this second, wherever he is. Empty if he has none.
    XmlElement homeField(int64_t second);

    // Fills the field of the state with these objects, under ids that none of the player's ever had.
    static void plantField(XmlElement state, const XmlElement& firstField);

private:
    struct Place {
        XmlDocument elements;
        int64_t leftAt;  // the second from which the times in it count
    };

    std::optional<Place> get(int location);
    void put(int location, const Place& place);

    Players& players_;
    std::string farmID_;
};

}  // namespace wrenholt
