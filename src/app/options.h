// What the client is told on its command line.
#pragma once

#include <filesystem>
#include <string>
#include <vector>

namespace wrenholt {

struct Options {
    bool help = false;
    bool serve = false;     // be the estate server instead of the client
    bool attached = false;  // as a client's own
    int port = 0;           // where that server is found, if possible
    std::string server;     // one that runs already. Empty: the client starts its own
    bool developer = false;
    std::optional<bool> undisturbed;  // unless said, a play is
    bool ownClock = false;
    int shakenClock = 0;     // the seed, if above 0
    bool tutorials = false;  // the steps meet them
    bool hasty = false;      // they tap everything three times
    bool offscreen = false;
    int width = 1920;
    int height = 1080;
    std::filesystem::path data;                 // empty: the user's own folder
    bool keepsData = true;                      // else that folder goes in the end
    std::filesystem::path settings;             // laid over the build's
    std::filesystem::path steps;                // empty: a person plays
    bool isPlay = false;                        // the steps are a test
    std::string window;                         // of the table of windows, only its rows
    std::filesystem::path pictures;             // where those leave theirs
    std::vector<std::filesystem::path> states;  // laid over a new player's
    std::filesystem::path newPlayer;            // the whole of it, for an attached server
    std::string gallery;                        // the page to show instead of the game
    int frames = 0;                             // ends after so many, if above 0
    bool benchStart = false;                    // measures how the game starts
    bool benchWindows = false;                  // the table of windows only opens and measures them
    int bench = 0;                              // boxes to measure the drawing with
    int benchLists = 0;                         // items to measure the windows with
    int benchEstate = 0;                        // objects to measure the game with
    int benchChat = 0;                          // messages to measure the chat with
};

// Throws ArgumentError with a plain message for what it doesn't understand.
Options readOptions(const std::vector<std::string>& arguments);
// The same for a size like "1920x1080".
void readSize(Options& options, const std::string& text);
std::string optionsHelp();

}  // namespace wrenholt
