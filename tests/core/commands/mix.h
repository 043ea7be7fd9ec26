// A feature joins the mix of agreement.cpp with one constant in a file of its own, mix_FEATURE.cpp:
//
//     const Mix mills(seeToMills, noteMills);
#pragma once

#include <map>
#include <random>
#include <string>
#include <vector>

namespace wrenholt {

struct ItemMeta;

struct Mix {
    // One thing that a player could do now, or that gets him what he needs for it. The server must take it.
    using Move = void (*)(std::mt19937& random);
    // Adds what must be the same after a restart. Money, energy and the barn are there already.
    using Note = void (*)(std::map<std::string, int64_t>& has);

    Mix(Move move, Note note) : move(move), note(note) { all().push_back(this); }

    static std::vector<const Mix*>& all() {
        static std::vector<const Mix*> features;
        return features;
    }

    Move move;
    Note note;
};

// Whether the player can pay for the command of this item. If not, he asks for the first thing that he lacks.
bool canPayFor(const ItemMeta& item, std::string_view command);
// Where there is room for it.
void buy(const ItemMeta& item);

}  // namespace wrenholt
