/*
 * Turns the words of the command line into an Options value, or throws ArgumentError at the first
 * one that doesn't fit. readOptions goes through them once from left to right; an option with a
 * value takes the next word too, and numbers and sizes are checked as they are read. What depends
 * on two options is checked after the loop, as they may come in either order. Nothing ties the
 * help text to the loop, so a new option needs a field in Options, a branch in readOptions and a
 * line in optionsHelp.
 */
#include "app/options.h"

#include <charconv>

#include "app/steps/verbs.h"
#include "tessel/base/errors.h"

namespace wrenholt {
namespace {

using tessel::ArgumentError;

// Takes the text only if from_chars reads it to its very end, so "12" gives 12 while "12x", "+5",
// an empty text and a number too large for int all throw. 0 and below throw as well, which leaves
// 0 free to mean "not given" in fields such as frames, port and bench.
int numberFrom(const std::string& option, std::string_view text) {
    int number = 0;
    // from_chars skips no spaces and doesn't depend on the locale, so " 12" is refused too.
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size() || number < 1)
        throw ArgumentError(option + " takes a whole number above 0, not '" + std::string(text) + "'");
    return number;
}

}  // namespace

// Splits at the first x: "1920x1080" has it at index 4, which gives 1920 and 1080. With "1920x"
// the second part is empty, and with "1x2x3" it is "2x3"; numberFrom throws for both. The width is
// already set by then, so a caller that catches the error shouldn't go on with these options.
void readSize(Options& options, const std::string& text) {
    const size_t cross = text.find('x');
    if (cross == std::string::npos) throw ArgumentError("--size takes a size like 1920x1080");
    options.width = numberFrom("--size", std::string_view(text).substr(0, cross));
    options.height = numberFrom("--size", std::string_view(text).substr(cross + 1));
}

Options readOptions(const std::vector<std::string>& arguments) {
    Options options;
    for (size_t i = 0; i < arguments.size(); i++) {
        // Stays bound to the option's own word even after value() has moved i on, so messages and
        // the comparisons with "--play" still see the option.
        const std::string& option = arguments[i];
        // Moves i to the next word and gives that, so a branch may call it just once. The word is
        // taken as it is, even if it begins with dashes.
        auto value = [&]() -> const std::string& {
            if (i + 1 == arguments.size()) throw ArgumentError(option + " needs a value");
            return arguments[++i];
        };
        // An option given twice keeps its later value, but each --state adds a file, and
        // PreparedState lays them over one another in that order. --steps and --play fill the same
        // path and differ in isPlay, so the later of the two decides both. --bench-windows is a
        // play as well: it sets the path, isPlay and benchWindows together.
        if (option == "--help")
            options.help = true;
        else if (option == "--serve")
            options.serve = true;
        else if (option == "--server")
            options.server = value();
        else if (option == "--attached")
            options.attached = true;
        else if (option == "--port")
            options.port = numberFrom(option, value());
        else if (option == "--developer")
            options.developer = true;
        else if (option == "--own-clock")
            options.ownClock = true;
        else if (option == "--shaken-clock")
            options.shakenClock = numberFrom(option, value());
        else if (option == "--undisturbed")
            options.undisturbed = true;
        else if (option == "--hasty")
            options.hasty = true;
        else if (option == "--offscreen")
            options.offscreen = true;
        else if (option == "--size")
            readSize(options, value());
        else if (option == "--data")
            options.data = value();
        else if (option == "--settings")
            options.settings = value();
        else if (option == "--steps" || option == "--play")
            std::tie(options.steps, options.isPlay) = std::pair(value(), option == "--play");
        else if (option == "--window")
            options.window = value();
        else if (option == "--pictures")
            options.pictures = value();
        else if (option == "--state")
            options.states.push_back(value());
        else if (option == "--new-player")
            options.newPlayer = value();
        else if (option == "--gallery")
            options.gallery = value();
        else if (option == "--frames")
            options.frames = numberFrom(option, value());
        else if (option == "--bench-start")
            options.benchStart = true;
        else if (option == "--bench-windows")
            std::tie(options.steps, options.isPlay, options.benchWindows) = std::tuple(value(), true, true);
        else if (option == "--bench")
            options.bench = numberFrom(option, value());
        else if (option == "--bench-estate")
            options.benchEstate = numberFrom(option, value());
        else if (option == "--bench-lists")
            options.benchLists = numberFrom(option, value());
        else if (option == "--bench-chat")
            options.benchChat = numberFrom(option, value());
        else
            throw ArgumentError("There is no option " + option);
    }
    // A prepared state reaches a server as a file on this machine that options.newPlayer names. A
    // server that runs already has begun without it, so the two options can't go together.
    if (!options.server.empty() && !options.states.empty())
        throw ArgumentError("--state is for a server that starts here; start --serve with it, not --server");
    return options;
}

std::string optionsHelp() {
    // A raw string is printed just as it stands, with its line breaks and spaces. A closing
    // parenthesis right before a double quote would end it early. The verbs for steps follow from
    // stepsHelp.
    return R"(wrenholt-client [options]
  --serve              let others on this machine play with you, until Ctrl+C; prints how they join
  --server HOST        play on a server that runs already, as --serve has printed it
  --attached           with --serve: be the server that a client starts for itself, until the input ends
  --port N             with --attached: be found there again
  --new-player FILE    with --attached: the whole state that new players begin with
  --developer          the server that starts here makes its players developers; show frame rate and log
  --own-clock          that server lets no client set the time; so it is whenever people play
  --shaken-clock SEED  while steps play, the machine's clock is set forward and back at random, frames are short and
                       long, and the player restarts the game now and then
  --undisturbed        that server has no gift of the day, chests for time played, offers of buffs or requests of
                       residents
  --offscreen          no window; frames run as fast as they can
  --size 1920x1080     the size of the window
  --data DIR           keep everything in this folder instead of the user's own
  --settings FILE      lay these settings over the build's: another platform, store or network
  --state FILE         a new player begins with this, laid over new_player.xml; without --data he is not kept.
                       Beside --serve each new player does
  --steps FILE         do what the file says, then end
  --play FILE|DIR      the same as a test: a new player, no window, no warning, the server agrees
  --hasty              whoever taps there taps everything three times, which must cost him nothing
  --window NAME        of the windows that the steps try, only this one
  --pictures DIR       leave a picture of each of them there, and of a step that fails
  --gallery PAGE       show one of the gallery's pages instead of the game
  --frames N           end after N frames
  --bench-start        measure how long a player waits for his estate
  --bench-windows DIR  measure the opening of each window that the plays there try
  --bench N            measure the drawing of N boxes
  --bench-estate N     measure the game on an estate of N objects
  --bench-lists N      measure the shop and the barn with N items
  --bench-chat N       measure the chat in a room with N messages
)" + stepsHelp();
}

}  // namespace wrenholt
