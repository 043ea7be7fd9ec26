// A variable that a command takes from a request, and what it may be:
//
//     commands.add(Command::ADD_TO_WISH_LIST, &GiftManager::processLocalAddToWishList,
//                  {.takes = {Variable::id("itemID"), Variable::id("wishPos")}});
//
// On the server nothing else of a request reaches the command (GameAction::heard), so what it does needs no
// defence against a "quantity" that nobody asked for. What it does take may still be a lie: that a number is
// one, it needn't check; that the player owns the object of this number, it must.
//
// What isn't allowed is dropped with a line in the log, and the command plays on without it. Whoever would
// take a missing value for an empty one, as a name that is to be changed, asks `urlVars.hasItem()` first.
#pragma once

#include <cstdint>
#include <string_view>

namespace wrenholt {

struct Variable {
    enum class Kind { whole, decimal, flag, text, unheard };

    // A "#" in a name stands for any number: "x#" are "x0", "x1" and so on.
    std::string_view name;
    Kind kind;
    double least = 0, most = 0;  // of a text, how many letters it has

    // An object, an item, a place in a list: a whole number that the command looks up.
    static constexpr Variable id(std::string_view name) { return {name, Kind::whole, -2e9, 9e15}; }
    static constexpr Variable count(std::string_view name, double most = 1'000'000) {
        return {name, Kind::whole, 1, most};
    }
    static constexpr Variable number(std::string_view name, double least, double most) {
        return {name, Kind::decimal, least, most};
    }
    static constexpr Variable flag(std::string_view name) { return {name, Kind::flag}; }
    // A name that the command looks up, or what the player has written.
    static constexpr Variable text(std::string_view name, double longest = 1000) {
        return {name, Kind::text, 0, longest};
    }
    // A thousand of them or more, in whichever form, but no more than can be compared while others wait.
    static constexpr Variable list(std::string_view name) { return text(name, 20'000); }
    // What another program has written, as a store its receipt.
    static constexpr Variable document(std::string_view name) { return text(name, 1'000'000); }
    // A client sends it, but the command works it out by itself.
    static constexpr Variable unheard(std::string_view name) { return {name, Kind::unheard}; }

    bool isNamed(std::string_view told) const;
    // An empty value is always allowed: it is as if there were none.
    bool allows(std::string_view value) const;
};

}  // namespace wrenholt
