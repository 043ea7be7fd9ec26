/*
 * Builds interface views from JSON layouts that a small HTTP server inside the test hands out. The
 * fixture points the static servers of the configuration at that server and keeps its answers in a
 * map by path, so a test first serves a file and then loads it as the game would. Loading is
 * asynchronous and ends in one of two callbacks, which build() turns into a returned view or an
 * error text. Sizes of text popups are checked the same way, with a layout served under the
 * popup's own name.
 */
#include "ui/windows/gui_build_manager.h"

#include "core/config/static_config.h"
#include "core/resources/resource_paths.h"
#include "display/views/tessel_image_jx_object.h"
#include "display/views/tessel_popup_notifications_view.h"
#include "display/views/text_popup_views.h"
#include "support/http_server.h"
#include "support/interface_test.h"
#include "support/near.h"
#include "support/sample_files.h"
#include "tessel/font/fonts.h"

namespace wrenholt {
namespace {

using tessel::Json;
using tessel::near;

struct GuiTest : InterfaceTest {
    // Declared before the server, whose handler reads it at every request, so it exists before the
    // first request and is destroyed after the server. A path that isn't in it is answered with
    // 404.
    std::map<std::string, tessel::HttpAnswer> answers;
    tessel::HttpServer server{[this](const tessel::HttpRequest& request) {
        const auto found = answers.find(request.path);
        return found == answers.end() ? tessel::HttpAnswer(404, "missing") : found->second;
    }};
    std::string error;
    int builds = 0;

    GuiTest() {
        LoaderParams& servers = StaticConfig::instance().LOADER_PARAMS;
        servers.httpProtocol = "http:";
        // The protocol is set on its own, so it is cut off here and the server's entry begins with
        // the two slashes.
        servers.staticServers = ServerSelector({server.address().substr(std::string("http:").size())});
        serve(ResourcePaths::getRootUrl("/gui/frame.png"), tessel::samplePng(40, 20));
    }

    void serve(const std::string& url, const std::string& answer) {
        // Skips the slashes of the protocol and keeps everything from the next one on, so an
        // address ending in /gui/frame.png is stored under just that path. A second answer for a
        // path replaces the first.
        answers.insert_or_assign(url.substr(url.find('/', std::string("http://").size())), answer);
    }
    static std::string layout(std::string_view name) {
        return ResourcePaths::getGuiUrl(fmt::format("windows/{}.json", name));
    }
    Ref<IJXObject> build(const std::string& json) {
        // The counter gives each layout of a test an address of its own, so a layout loaded
        // earlier can't be handed out in its place.
        const std::string address = layout(fmt::format("Test{}", ++builds));
        serve(address, json);
        Ref<IJXObject> built;
        error.clear();
        GuiBuildManager::instance().loadGuiView(
            "loadedView", address, [&](const Ref<IJXObject>& view) { built = view; },
            [&](const std::string& message) { error = message; });
        // The callbacks write to local variables by reference, so this must not return before one
        // of them has run. After a failure the result is null and error holds the message.
        runUntil([&] { return built || !error.empty(); });
        return built;
    }
};

TEST_F(GuiTest, buildsWhatTheLayoutSays) {
    const Ref<IJXObject> view = build(
        R"({"resourceName": "QZTest", "x": 5, "scale": "1:1:1", "pivot": "0.5:0.5", "rotation": "0:0:0", "childs": [
        {"resourceName": "frame", "type": "image", "assetFile": "/gui/frame.png", "color": "#FF000080", "mask": true,
         "x": 10, "y": -20, "width": 300, "height": 200, "scale": "2:1:1", "pivot": "0:1", "rotation": "0:0:90",
         "childs": [{"resourceName": "title", "type": "text", "text": "draft", "textFormat": "{\"size\": 30, \"align\": 4}"}]},
        {"resourceName": "tmp", "childs": [{"resourceName": "lost"}]},
        {"resourceName": "holder", "type": "unknown", "active": false}]})");
    ASSERT_TRUE(view);
    // The root takes the name given by the caller, not the resourceName of the layout.
    EXPECT_EQ(view->name(), "loadedView");
    const auto frame = view->getChild<TesselImageJXObject>("frame");
    EXPECT_EQ(frame->width(), 300);
    EXPECT_EQ(frame->getScale(), Vec3(2, 1, 1));
    EXPECT_EQ(frame->rotationZ(), 90);
    EXPECT_TRUE(near(frame->getPosition(), {10, -20, 0}));
    EXPECT_EQ(frame->color(), "#FF000080");
    EXPECT_TRUE(frame->mask());
    const auto title = frame->getChild<TesselTextFieldJXObject>("title");
    EXPECT_EQ(title->textFormat().align, Align::MiddleCenter);
    // Some parts of a layout are passed over on purpose: the draft text stays out, an object named
    // tmp goes with all its children, and "active": false doesn't hide the holder. An unknown type
    // still gives an object.
    EXPECT_EQ(title->text(), "");
    EXPECT_TRUE(view->getChild("holder")->active());
    EXPECT_FALSE(view->findChildByName("lost"));
}

TEST_F(GuiTest, givesEachKindOfTextOnlyWhatItKnows) {
    const std::string format = R"("textFormat": "{\"characterSpacing\": 0, \"outline\": {\"x\": 2}}")";
    const Ref<IJXObject> view = build(
        fmt::format(R"({{"resourceName": "a", "childs": [{{"resourceName": "plain", "type": "text", {0}}},
                             {{"resourceName": "rich", "type": "glyphmesh", {0}}}]}})",
                    format));
    ASSERT_TRUE(view);
    const TextFormat plain = view->getChild<TesselTextFieldJXObject>("plain")->textFormat();
    const TextFormat rich = view->getChild<TesselTextFieldJXObject>("rich")->textFormat();
    // Both fields get the same format. The plain one takes the outline and keeps its spacing of 1;
    // the rich one takes the spacing of 0 and no outline.
    EXPECT_EQ(std::pair(plain.characterSpacing, plain.outline.x), std::pair(1.0f, 2.0f));
    EXPECT_EQ(std::pair(rich.characterSpacing, rich.outline.x), std::pair(0.0f, 0.0f));
}

TEST_F(GuiTest, loadsTheFontsThatTheServerHas) {
    const std::filesystem::path packaged = tessel::Folders::instance().content() / "tilvane/font/TAHOMA.ttf";
    // Serves a packaged font under another name, so finding "Typewriter" shows that it came from
    // the server. The second font is missing there, and its text has to be built all the same.
    serve(ResourcePaths::getRootUrl("/font/Typewriter.ttf"), tessel::readFile(packaged).value());
    for (const char* font : {"Typewriter", "Missing"})
        EXPECT_TRUE(build(fmt::format(
            R"({{"resourceName": "a", "type": "text", "textFormat": "{{\"font\": \"/font/{}.ttf\"}}"}})",
            font)))
            << font << ": " << error;
    EXPECT_TRUE(tessel::Fonts::instance().find("Typewriter").loaded());
}

TEST_F(GuiTest, goesOnWithAnotherServerThatTakesOver) {
    Ref<IJXObject> built;
    GuiBuildManager::instance().loadGuiView(
        "loadedView", Json::parse(R"({"type": "image", "assetFile": "/gui/frame.png"})"),
        [&](const Ref<IJXObject>& view) { built = view; });
    // Keeps the colon with the port. The server is the same one under another host name, and it is
    // swapped in while the view is still loading, which must neither stop the load nor lose its
    // callback.
    const std::string port = server.address().substr(server.address().rfind(':'));
    StaticConfig::instance().LOADER_PARAMS.staticServers = ServerSelector({"//localhost" + port});
    runUntil([&] { return built != nullptr; });
}

TEST_F(GuiTest, saysWhatIsWrong) {
    // No content, an array instead of an object, a root named tmp, and an image that the server
    // doesn't have. Unlike a missing font, a missing image makes the whole view fail.
    for (const char* faulty :
         {"", "[]", R"({"resourceName": "tmp"})",
          R"({"resourceName": "a", "type": "image", "assetFile": "/gui/missing.png"})"}) {
        EXPECT_FALSE(build(faulty)) << faulty;
        EXPECT_NE(error, "") << faulty;
    }
}

TEST_F(GuiTest, makesPopUpsAsLargeAsTheirTexts) {
    const std::string text = R"("type": "text", "textFormat": "{\"size\": 30, \"horizontalWrapMode\": 1}")";
    serve(layout("QZPopupView"), fmt::format(R"({{"resourceName": "a", "childs": [{{"resourceName": "back",
        "type": "image", "assetFile": "/gui/frame.png", "childs": [{{"resourceName": "TextField", {}}}]}}]}})",
                                             text));
    TesselPopupTextView popup("windows/QZPopupView.json", 860);
    // The text is set before the layout has arrived, so the popup has to keep it and apply it once
    // it is initialized.
    popup.setText("Hi");
    EXPECT_FALSE(popup.isInitialized());
    runUntil([&] { return popup.isInitialized(); });
    const float narrow = popup.backView()->width(), low = popup.backView()->height();
    EXPECT_LT(narrow, 120);
    // "Yo" has as many letters as "Hi", so a width worked out from the number of letters would not
    // change.
    popup.setText("Yo");
    EXPECT_NE(popup.backView()->width(), narrow) << "the same length says nothing";

    std::string longText;
    for (int word = 0; word < 60; word++)
        longText += "harvest ";
    // 480 characters don't fit into one line of 860, so the text wraps: the width stays just under
    // the limit and the height grows instead.
    popup.setText(longText);
    EXPECT_LE(popup.backView()->width(), 860);
    EXPECT_GT(popup.backView()->width(), 700);
    EXPECT_GT(popup.backView()->height(), 3 * low);
}

}  // namespace
}  // namespace wrenholt
