// What only developers can do. Their console opens at the eleventh tap on bare ground. For everybody else
// nothing here has any effect.
//
// What changes the game is the command "developer_cheat". The client simulates none of it: the server checks
// who asks, does it (server/guidance/cheats_share.cpp), and answers with how things stand then.
//
//     CheatManager::instance().cheat(Command::ADD_SEASON_PASS_POINTS, {{"quantity", 25}});
#pragma once

#include <array>
#include <memory>
#include <string>

#include "core/data/url_variables.h"
#include "core/startup/singleton.h"

namespace wrenholt {

class BordersOverlay;
class GameAction;
class XmlElement;
struct ChatReportBase;

class CheatManager : public Singleton<CheatManager> {
public:
    CheatManager();
    ~CheatManager();

    static bool isDeveloper();

    // Reads "cheat_data".
    void loadState(const GameAction& action);
    void saveState(XmlElement& element) const;

    // ---- The console ----
    void onFieldMisclickHandler();
    static void openCheatWindow();
    // What is typed there (text_commands.cpp). Gives what the developer should be told, mostly nothing.
    using Arguments = std::array<std::string, 4>;
    std::string performCustomCommand(std::string_view command, const Arguments& arguments = {});

    // ---- What the server does ----
    static void cheat(std::string_view cheatCommand, URLVariables variables = {});
    static void addSeasonPassPoints(int64_t quantity);
    static void onAddAllItemsToStorage();
    static void giveTimeoutInChat(const ChatReportBase& report, int64_t timeoutTime);
    static void permanentBlockInChat(const ChatReportBase& report);
    static void permanentBlockInChat(const std::string& farmID);
    void processLocalCheat(GameAction& action);

    // ---- Modes that the server remembers ----
    // A map is being made, on which everything can be moved.
    bool mapGenerationMode() const { return mapGenerationMode_; }
    void activateMapGenerationMode();
    // No offers come by themselves.
    bool hideOfferMode() const { return hideOfferMode_; }
    void activateHideOfferMode();

    // ---- Modes of this run ----
    // The camera stays where it is.
    bool fixCameraMode() const { return fixCameraMode_; }
    void changeCameraMode();
    // Lines on the ground: the camera's bounds and the fog's, and the tiles that the opened land spread from.
    bool showBorders() const { return showBorders_; }
    bool enableFogSpawnGrid() const { return enableFogSpawnGrid_; }

private:
    void toggleLines(bool& shown);

    int misclicksCount_ = 0;
    bool mapGenerationMode_ = false;
    bool hideOfferMode_ = false;
    bool fixCameraMode_ = false;
    bool showBorders_ = false;
    bool enableFogSpawnGrid_ = false;
    std::unique_ptr<BordersOverlay> overlay_;
};

}  // namespace wrenholt
