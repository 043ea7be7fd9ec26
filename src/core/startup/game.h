// The game as a whole. It leads from the splash to the running estate, and back there whenever something went
// wrong that can't be mended on the spot:
//
//     Game::instance().reloadGame(GameContext::text->get("UiServerErrorMessage"));
//
// A reload tears the running game down and loads everything anew in the same process. The services, the login
// and the commands that the server doesn't have yet outlive it. What must outlive nothing, as another
// configuration or another player, takes a restart of the whole application.
#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "core/resources/tessel_data_downloader.h"
#include "core/startup/singleton.h"
#include "tessel/base/handle.h"

namespace wrenholt {

class GameUser;

class Game : public Singleton<Game>, public tessel::Trackable {
public:
    enum class Reload { ifPossible, always };
    enum class AutoLoading { no, yes };
    enum class Restart { atOnce, withDelay };
    enum class Login { stays, anew };

    Game();

    // Begins with the splash, whatever was being loaded until now.
    void loadGame();
    // Loads the game again as soon as the player is at leisure, for what only that shows.
    static void reloadAtLeisure(const std::string& reason);
    // Shows the message, if there is one, before it loads the game again. It is not possible while the game
    // is loading, nor in the middle of a tutorial, a payment, an advert or a login; then it returns false and
    // nothing happens. Without automatic loading somebody else has to call loadGame().
    bool reloadGame(const std::string& message = {}, Reload reload = Reload::always,
                    AutoLoading autoLoading = AutoLoading::yes);
    // The same when no server answers. The game comes back by itself as soon as one does, unless the player
    // is quicker.
    void awaitServers(const std::string& message);
    // The server listens no more, so nobody plays on, not even in a tutorial: reloads with the message as
    // soon as no payment, advert or login is in the way.
    void endSession(const std::string& message, Login login);
    // With a message, when the player has read it. Without a text for the button it says "OK".
    void restartApplication(const std::string& message = {}, const std::string& buttonText = {},
                            Restart restart = Restart::atOnce);

    bool isLoading() const { return state_ == State::loading; }
    bool isRunning() const { return state_ == State::running; }

    // The player's state has come, and the estate can be played.
    bool hasEstate() const { return hasEstate_; }

    // The application goes out of sight, comes back, ends.
    void onGamePaused();
    void onGameUnPaused();
    // False while the player reads that his last moves can't be saved, and why.
    bool mayQuit();
    void onGameQuit();

private:
    enum class State { waiting, loading, running };

    // The way to the estate, step by step
    void loadConfig(const std::function<void()>& onLoaded);
    void initAds();
    void login();
    void onLogin(GameUser& user);
    void loadLocalization();
    void checkRevisions();
    void loadAssets();
    void startGame();
    static void enter(std::string_view step, std::string_view line);
    void fail(const std::string& line);
    // Wraps what a step waits for: it falls silent when the loading begins anew.
    template <class Callable>
    auto next(Callable callable) const {
        return tessel::whileAlive(attempt_.get(), std::move(callable));
    }

    void tearDown();
    void askServers(bool wereAway = false);

    // A payment, an advert or a login has the screen.
    static bool isPlayerElsewhere();
    // Nothing goes on that would be lost.
    bool isInterruptible() const;

    State state_ = State::waiting;
    std::unique_ptr<tessel::Trackable> attempt_;
    bool freshConfigLoading_ = true;
    bool hasEstate_ = false;
    bool needsNewLogin_ = false;

    // While the application is out of sight and the estate hasn't changed, in milliseconds since 1970.
    struct Away {
        int64_t unFocusStart;
        int64_t nextTickTime;  // the next change
    };
    std::optional<Away> away_;
    std::optional<bool> mayQuit_;    // nothing until somebody asks
    TesselDataDownloader question_;  // whether the servers are back
};

}  // namespace wrenholt
