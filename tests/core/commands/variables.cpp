/*
 * Checks which variables of a request reach a command: those it takes, with values that fit, and a
 * few that it needn't name.
 */
#include <gtest/gtest.h>

#include "core/commands/game_actions.h"

namespace wrenholt {
namespace {

TEST(Variables, ofARequestReachACommandOnlyIfItTakesThemAndTheyMayBeSo) {
    GameActions commands;
    commands.add("trade",
                 {.takes = {Variable::id("item"), Variable::count("amount", 100),
                            Variable::number("z", -1, 1), Variable::flag("gift"), Variable::text("to", 5),
                            Variable::id("x#"), Variable::unheard("price")}},
                 {[](GameAction&) {}, {Variable::id("place")}});
    // Gives back what is left of the request as a query, so an empty text means that the variable
    // was dropped.
    const auto heard = [&](const URLVariables& request) {
        return commands.getAction("trade")->heard(request).toString();
    };
    // Both ends of a range count, as 1 and 100 show. "x12" fits "x#", and "place" comes from the
    // handler's own list.
    const char* const taken[] = {"item=-7",   "amount=1", "amount=100",    "z=0.5",
                                 "gift=True", "gift=0",   "to=abcde",      "x12=3",
                                 "place=4",   "item=",    "command=trade", "view_friend_id=9"};
    for (const char* variable : taken)
        EXPECT_EQ(heard(URLVariables::fromQuery(variable)), variable);
    // Just past the limits: 101 for at most 100, six letters for five. "x#" wants digits and
    // nothing else after the x, and "price" is declared unheard.
    const char* const left[] = {"item=7.5", "item=seven",  "amount=0",   "amount=101", "z=nan",
                                "z=2",      "gift=2",      "to=abcdef",  "x=3",        "x1y=3",
                                "price=1",  "coinsMult=9", "quantity=9", "skip=true",  "pseudo_counter=5"};
    for (const char* variable : left)
        EXPECT_EQ(heard(URLVariables::fromQuery(variable)), "") << variable;
}

}  // namespace
}  // namespace wrenholt
