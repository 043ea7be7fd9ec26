// The steps that there are. Each has a function that reads the rest of its line, and gives what is to be done
// when its turn has come; so a line that can't be read is found before anything runs.
#pragma once

#include <functional>
#include <span>
#include <string>
#include <string_view>

namespace wrenholt {

class PlaySession;
class Words;

// Throws StepFailed when it can't be done.
using Step = std::function<void(PlaySession&)>;

struct Verb {
    std::string_view usage;  // its name comes first
    std::string_view meaning;
    Step (*read)(Words& words);
};

std::span<const Verb> handVerbs();  // what a player does
std::span<const Verb> eyeVerbs();   // what he sees
std::span<const Verb> gameVerbs();  // what happens past the screen

// Throws ArgumentError for a line that is no step.
Step readStep(Words& words);
std::string stepsHelp();
// A line for each button, and for the nearest objects.
std::string whatCanBeTapped();

}  // namespace wrenholt
