// The client while steps drive it. A step is a plain function that lets frames go by when it needs to:
//
//     session.until([] { return isShown("ShopWindow"); }, "it doesn't open");
//     session.wait(0.5);
//
// Without a window the game's clock stands still while a file, a server or another thread is waited for. So
// the same steps take the same frames, however busy the machine is.
#pragma once

#include <functional>
#include <memory>
#include <set>
#include <stdexcept>

#include "app/options.h"
#include "app/steps/warnings.h"
#include "server/shaken_clock.h"

namespace wrenholt {

struct Client;
class ServerProcess;

struct StepFailed : std::runtime_error {
    using runtime_error::runtime_error;
};
// The player has closed it.
struct GameEnded : StepFailed {
    GameEnded() : StepFailed("the game has ended") {}
};

class PlaySession {
public:
    static constexpr double patience = 20;  // seconds by the game's clock

    // It begins at this time, in milliseconds since 1970.
    PlaySession(Options options, int64_t time);
    ~PlaySession();

    // So many frames more, which take a hundredth of a second each in truth: a line of the chat is no answer
    // that frames wait for, above all from another player, who has his own client to wait for. They are
    // counted, so whoever goes on after a failure does so at the same moment in every run.
    int lateFrames;

    const Options& options() const { return options_; }
    Warnings warnings;
    // What has been complained of and is still so, as a missing text.
    std::set<std::string> reported;

    void frame();
    void wait(double seconds);
    // Throws StepFailed with the complaint when its patience ends.
    void until(const std::function<bool()>& test, std::string_view complaint);

    // Whether the player can do something: his estate is there, and the splash has gone.
    static bool hasEstate();
    void waitForEstate();
    // Until the queue is empty.
    void waitForCommands();
    // Sends what the server doesn't know yet, and waits for its answer.
    void flush();
    // Frames go by meanwhile, but the time of day doesn't.
    void holdClock(const std::function<void()>& meanwhile);
    void resize(int width, int height);
    void takePicture(const std::filesystem::path& file);

    // Ends the program and starts it again on the same device, in no time at all.
    void restart() { restart({}, {}); }
    // Where the clock is shaken, he does so now and then, as only a start reads it.
    void restartAtTimes();
    // The same, but first it starts to read what the server has kept, as it stands. Each callback comes in
    // the moment in which a state has been read: the kept one, and that of the login proper.
    void restart(const std::function<void()>& onKeptState, const std::function<void()>& onState);
    // The server hears nothing more of the one that ends.
    void kill();

private:
    void waitAFrame();
    void start(int64_t time);
    void waitForState(const std::function<void()>& onState);
    void end();

    Options options_;
    std::optional<ShakenClock> shaken_;
    std::unique_ptr<ServerProcess> server_;  // between the end of a client and the next start
    std::unique_ptr<Client> client_;
};

}  // namespace wrenholt
