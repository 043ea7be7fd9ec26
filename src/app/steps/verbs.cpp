/*
 * Finds the verb that a line begins with, lets it read the rest, and writes the help. Both go
 * through the same tables of hand, eye and game verbs in that order, so an entry added to one of
 * them is understood and explained without a change here. Reading only makes the Step; whoever
 * asked for it runs it later with a session.
 */
#include "app/steps/verbs.h"

#include "app/steps/words.h"

namespace wrenholt {

Step readStep(Words& words) {
    const std::string name = words.word();
    for (const auto& verbs : {handVerbs(), eyeVerbs(), gameVerbs()})
        for (const Verb& verb : verbs) {
            // The name is the usage up to its first blank. For a usage of one word find() gives
            // npos, and substr() then takes all of it.
            if (verb.usage.substr(0, verb.usage.find(' ')) != name) continue;
            const Step step = verb.read(words);
            // Words left over mean that the line says more than this verb has read, so its step
            // isn't given back.
            if (words.empty()) return step;
        }
    // An unknown name ends here too. refuse() is noreturn, so no return has to follow.
    words.refuse();
}

std::string stepsHelp() {
    std::string help = R"(
A file of steps may begin with
  size 1920x1080                the size of the window
  state FILE                    what differs from a new player's state; from the file's own folder on
  date 2027-06-09 10:00         when it begins, in UTC; this is when a play does
  developer                     the player is one
  shaken SEED                   as --shaken-clock
  surprises                     also in a play, the gift of the day, chests, offers of buffs and residents come
  tutorials                     he meets them, as a person would; else he has the whole game at once
and has a step a line. A step waits up to 20 seconds of the game for what it needs.
)";
    // Usages are padded to 30 columns after two blanks, which matches the lines written by hand. A
    // longer usage isn't cut but pushes its meaning to the right.
    for (const auto& verbs : {handVerbs(), eyeVerbs(), gameVerbs()})
        for (const Verb& verb : verbs)
            help += fmt::format("  {:<30}{}\n", verb.usage, verb.meaning);
    // This part is fixed text. It doesn't follow a change in how places or values are read, so it
    // has to be changed along with them.
    return help +
           R"(  window NAME [KEY=VALUE...]    opens it twice at two sizes and checks it; indented steps below open it instead
  repeat N                      the indented steps below, so often
  reaches FILE                  he has what this state gives, so that another play may go on from there
  catalogue                     warns of each window that no play in this folder tries
  quit                          ends here
A PLACE is
  960 540                       a pixel from the upper left
  @340,289                      a tile
  arrow                         what the game's arrow points at; of several, the one that came last
  BuyButton, BuyButton#2        a name in a layout or of a window; the second one of that name
  "Buy now", wheat.png          a text or a picture that is shown
  ShopWindow/Title              the one inside the other
  "Bench"/BuyButton             the one nearest to a text, a picture or the arrow
  garden_bed, :2, #6            the nearest object of an item; in state 2; with id 6
A VALUE is a number, true, false, a word, "a text", id:ITEM, item:ITEM, object:PLACE or location:ID.
)";
}

}  // namespace wrenholt
