// The game as the server plays it: with the client's own managers and commands, but without a screen, and
// with a clock that goes where the player's was.
//
//     game.load(farmID, state, savedAt);
//     game.play(variables, time, ledger);      // a command, at the time at which the player gave it
//     game.save(now);
//     player.state = game.state();
//
// It plays for one player at a time, and remembers the latest of them: whose state is still the one that it
// has saved goes on as if nobody had played meanwhile. There is one in a process, and no client beside it.
#pragma once

#include <filesystem>
#include <list>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/data/url_variables.h"
#include "core/data/xml_document.h"
#include "core/startup/singleton.h"
#include "display/world/world.h"
#include "platform/login/api_manager.h"
#include "platform/wrappers/tessel_local_platform_wrapper.h"
#include "server/guidance/cheats_share.h"
#include "server/quests/visited_fields.h"
#include "server/server_options.h"
#include "tessel/base/clock.h"
#include "tessel/base/event.h"
#include "tessel/data/json.h"

namespace wrenholt {

class Ledger;
class Location;

class PlayedGame {
public:
    // Takes the definitions of items and everything else from the files that the client gets.
    PlayedGame(const std::filesystem::path& files, const ServerOptions& options);
    const ServerOptions& options() const { return options_; }
    ~PlayedGame();

    // Of the year, on this day. All who play share the settings, so it is set before each load().
    static void setSeason(int64_t date);
    // Set before each load(), too: in whose prices the player's payments are counted.
    void setPrices(PaymentPlatform platform) { platform_.prices = platform; }
    // Goes on where the player's state was saved. A player without one gets the first state of all. The time
    // of his login counts if that is just now.
    void load(const std::string& farmID, const std::string& state, int64_t time,
              std::optional<int64_t> loginTime = {});
    // What went wrong, or nothing.
    std::string play(const URLVariables& command, int64_t time, Ledger& ledger);
    void save(int64_t time);

    const std::string& state() const { return seat().saved; }  // as it was saved
    // The elements that the client gets after this command; "game_data" is always among them. After a change
    // that it couldn't foresee it gets them all, but stays where it is, and the estate goes on as it is.
    std::vector<XmlElement> answer(std::string_view command, bool isSurprising) const;
    // Of those that clients are served, by the path of its address. Empty if there is none.
    std::string fileAt(std::string_view path) const;
    // As a player finds it when he first comes there.
    XmlDocument firstStateOf(const Location& location) const;

    VisitedFields visitedFields;

private:
    // A player's estate, and the managers that know of it and of him.
    struct Seat {
        std::string farmID;
        tessel::Event<float> frames;
        std::optional<World> world;
        XmlDocument state;
        std::string saved;      // what the managers know, as long as nothing was played after it
        SingletonSet managers;  // while others play
    };

    Seat& seat() { return seats_.front(); }
    const Seat& seat() const { return seats_.front(); }
    void seatPlayer(const std::string& farmID);
    void showAround();
    void endGame();
    void start(const std::string& farmID);
    void renew(const XmlDocument& state) const;
    void read(XmlDocument state, int64_t time);
    void write(int64_t time);
    void run(int64_t until);
    void awaitTick(const GameAction& action, int64_t time);
    void editField(FieldEdit edit, int64_t time);
    std::string travel(const GameAction& action, int64_t time);
    void moveTo(const Location& location, int64_t time);

    std::filesystem::path files_;
    ServerOptions options_;
    tessel::Clock clock_;
    struct : TesselLocalPlatformWrapper {
        PaymentPlatform pricePlatform() const override { return prices; }
        PaymentPlatform prices = PaymentPlatform::_AN_;
    } platform_;
    ApiManager apiManager_;
    std::string firstState_;
    size_t common_ = 0;      // singletons, which serve all players
    std::list<Seat> seats_;  // the first is his who plays, then they go by when they were played
};

}  // namespace wrenholt
