// Names and photos are whatever other players have made them.

#include "core/resources/resource_manager.h"
#include "core/resources/resource_paths.h"
#include "support/sample_files.h"
#include "support/two_players.h"
#include "tessel/data/coding.h"
#include "tessel/font/markup.h"
#include "tessel/net/http_listener.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {
namespace {

using namespace tessel;

// The last test hands this fixture over as the owner of a callback and of image requests, which is
// what the Trackable base is here for.
struct OutsideInput : TwoPlayers, Trackable {};

TEST_F(OutsideInput, showsMarkupAsText) {
    PlayerByHand eve(game, "<size=300>Eve</size>");
    befriend(eve);
    WindowProvider::showWindow(Windows::NeighboursWindow);
    game.run(2);
    const UIWindow* window = WindowsManager::instance().getOpenedWindowInstance(Windows::NeighboursWindow);
    ASSERT_TRUE(window);
    const std::string name = window->loadedView()->getChild<TesselTextFieldJXObject>("UserNameText")->text();
    EXPECT_THAT(name, testing::HasSubstr("size=300>Eve"));
    // The text would contain the same words if the tag took effect, so the parser itself has to
    // find no part with a size.
    for (const MarkedPart& part : readMarkup(name))
        EXPECT_FALSE(part.size);
}

TEST_F(OutsideInput, takesOnlyPicturesOnTheWebAndSkipsWhatIsBroken) {
    const std::string standIn = ResourcePaths::getItemBundleSpecificUrl("portraits/");
    // Each pair holds the address told and how the address taken must begin. The second row has
    // http within its path, so it isn't enough to look for that word somewhere in the address.
    const std::pair<std::string, std::string> photos[] = {
        {"file:///etc/passwd", standIn},
        {"file:///tmp/http/a.png", standIn},
        {ResourcePaths::getGuiUrl("windows/QZNeighboursWindow.json"), standIn},
        {"https://photos.example/a", "https://photos.example/a"}};
    XmlElement friends("friends");
    // None of these three may count as a neighbour, nor may they keep the good rows added below
    // from being read.
    friends.setHtml(R"(<friend/><friend farm_id=""/><friend farm_id="7" level="x" neighbour_status="9"/>)");
    for (const auto& [told, taken] : photos) {
        XmlElement user = friends.addChild("friend");
        // The address doubles as the farm id, so that the user can be looked up by it after
        // loading.
        user.setAttribute("farm_id", told);
        user.setAttribute("neighbour_status", 1);
        user.setAttribute("user_photo_url", toBase64(told));
    }
    NeighborsManager::instance().loadFriends(friends);
    EXPECT_EQ(NeighborsManager::instance().gameNeighbours().size(), std::size(photos));
    for (const auto& [told, taken] : photos)
        EXPECT_THAT(GameUser::get(told).profile().photoUrl(), testing::StartsWith(taken)) << told;
}

TEST_F(OutsideInput, fetchesAPhotoOnlyUpToASizeAndNeverFromNearby) {
    const auto served = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "content/served";
    const std::string photo = readFile(served / "assets/tilvane/users/alder.png").value();
    const std::string wide = samplePng(2000, 1000);
    std::atomic<int> requests = 0;
    const HttpListener elsewhere([&](const HttpRequest& request, const auto& connection) {
        requests++;
        // The long answer is the same good picture with 3 MiB of zeros after it, so that nothing
        // but its length sets it apart from the small one.
        const std::string body =
            request.path == "/wide" ? wide : photo + std::string(request.path == "/long" ? 3 << 20 : 0, '\0');
        connection->send(answerHead(200, body.size()) + body);
    });
    // As if it were out in the world, but for one path.
    Web::instance().starts.add(this,
                               [](WebCall& call) { call.onlyPublic = call.address.ends_with("/nearby"); });
    for (const auto& [path, isTaken] :
         {std::pair("small", true), {"long", false}, {"wide", false}, {"nearby", false}}) {
        const std::string url = fmt::format("http://127.0.0.1:{}/{}", elsewhere.port(), path);
        // Counted before each load, since a refusal alone doesn't tell whether the listener was
        // asked.
        const int before = requests;
        const LoadItem& loading =
            GameContext::resourceManager->loadImage(url, this, [](const TesselImageJXObject&) {});
        game.runUntil([&] { return loading.isCompleted(); });
        EXPECT_EQ(loading.isLoaded(), isTaken) << path;
        // The long and the wide picture are refused after they were asked for, the nearby one
        // before any request goes out.
        EXPECT_EQ(requests > before, std::string_view(path) != "nearby") << path;
    }
}

}  // namespace
}  // namespace wrenholt
