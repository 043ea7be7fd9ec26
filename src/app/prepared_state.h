// Lets a new player begin otherwise than all do. A state has the form of new_player.xml and is laid over it,
// so it holds only what differs:
//
//     <answer>
//         <game_data level="12" gold="500" />              attributes take the place of those of their name
//         <field>
//             <garden_bed id="2" state="0" />              so do those of a child with the same id
//             <garden_bed id="3" remove="true" />
//             <bench x="345" y="295" state="0" />          others are added; objects get the next id
//         </field>
//         <heroes replace="true">...</heroes>              nothing stays of what was there
//     </answer>
//
// An estate server that is started with these options hears of it.
#pragma once

#include <filesystem>

#include "core/data/xml_element.h"

namespace wrenholt {

struct Options;

// Throws ArgumentError for a file that is no state.
XmlElement readState(const std::filesystem::path& file);
// What every new player begins with.
XmlElement newPlayersState();

class PreparedState {
public:
    // Unless the options name a folder for the data, a play or a state gets one there that goes in the end.
    // Throws ArgumentError for a file that is no state.
    explicit PreparedState(Options& options);
    ~PreparedState();
    PreparedState(const PreparedState&) = delete;

private:
    std::filesystem::path folder_;
};

}  // namespace wrenholt
