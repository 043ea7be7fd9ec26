/*
 * Compiles shaders, draws a square over the whole picture with each and reads its middle pixel.
 * The log is collected meanwhile, as a shader that fails shows only there: the material is still
 * drawn with its texture. The last test drives the stage's clock by hand to see whether movement
 * stays exact.
 */
#include "tessel/gfx/shader.h"

#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>

#include "support/stage.h"
#include "tessel/base/log.h"
#include "tessel/math/angles.h"

namespace tessel {
namespace {

std::string textOf(const std::filesystem::path& path) {
    std::ifstream file(path);
    return {std::istreambuf_iterator<char>(file), {}};
}

// Collects what is logged while it lives.
struct Logged {
    // The handler holds this object's address, so the object must stay where it was made. The
    // former handler is kept and put back at the end.
    Logged() {
        before = setLogHandler([this](const LogLine& line) { text += line.text + "\n"; });
    }
    ~Logged() { setLogHandler(before); }

    std::string text;
    LogHandler before;
};

struct ShaderTest : testing::Test {
    // Fills the picture with a square in this shader's look.
    uint32_t colorOf(const Material& material) {
        // Two units wide, it reaches from -1 to 1 once it is turned upright.
        const auto square = planeMesh(2, 2);
        const Mat4 matrix = placeMatrix(Vec3(0), Vec3(90, 0, 0), Vec3(1));
        DrawList list;
        list.begin(View());
        list.add(*square, 0, material, matrix, transformBox(matrix, square->box()));
        list.draw();
        return stage.pixel(50, 50);
    }

    Stage stage;
    // After the stage, so the handler is set once the stage stands and taken back before it goes.
    Logged logged;
};

TEST_F(ShaderTest, allPackagedOnesCompileAndShowTheirTexture) {
    const auto orange = std::make_shared<Texture>("orange", Bitmap::filled(1, 1, colorFrom(0xFF8000)));
    int count = 0;
    // The path is relative, so the test has to run from the folder that holds content.
    for (const auto& file : std::filesystem::directory_iterator("content/shaders")) {
        const std::string text = textOf(file.path());
        // The 9 is the length of the text searched for. A file with other blanks round its colon
        // wouldn't be found this way.
        const size_t start = text.find("\"name\": \"") + 9;
        const std::string name = text.substr(start, text.find('"', start) - start);
        stage.shaders.add(text);
        Material material(stage.shaders.find(name));
        // find gives the fallback for a name it doesn't know, so this shows that the shader really
        // was added.
        EXPECT_EQ(material.shader().name(), name);
        material.set("_MainTex", orange);
        material.set("_Alpha", 1);
        // Starts from black again, so no colour is left over from the shader before.
        startPicture(stage.screen.size(), colorFrom(0));
        const uint32_t color = colorOf(material);
        // Grey keeps the brightness of the orange: 0.299 * 255 + 0.587 * 128 is about 151, or
        // 0x97.
        if (name.ends_with("BlackFilter"))
            EXPECT_EQ(color, 0x000000);
        else if (name.ends_with("GreyFilter"))
            EXPECT_EQ(color, 0x979797);
        else
            EXPECT_EQ(color, 0xFF8000) << name;
        count++;
    }
    // Has to be changed along with the number of files in the folder.
    EXPECT_EQ(count, 18);
    EXPECT_EQ(logged.text, "");
}

TEST_F(ShaderTest, brokenOnesAreLoggedWithTheirTextAndShowTheTexture) {
    stage.shaders.add(R"({ "name": "Broken" } vec4 paint(vec2 uv, vec4 color) { return nonsense; })");
    Material material(stage.shaders.find("Broken"));
    material.set("_MainTex", std::make_shared<Texture>("red", Bitmap::filled(1, 1, colorFrom(0xFF0000))));
    EXPECT_EQ(colorOf(material), 0xFF0000);
    EXPECT_NE(logged.text.find("return nonsense"), std::string::npos);

    logged.text.clear();
    // The text ends within its name, so there is no shader to add and only the log tells of it.
    stage.shaders.add(R"({ "name": "Cut off)");
    EXPECT_NE(logged.text.find("Cut off"), std::string::npos);
    EXPECT_EQ(stage.shaders.find("Cut off"), stage.shaders.fallback());
}

// After three days a frame still moves the picture by its own small step.
TEST_F(ShaderTest, steadyMovementStaysExactForDays) {
    // Paints the way travelled as a brightness, so the pixel shows it in steps of 1/255.
    stage.shaders.add(R"({ "name": "Way", "properties": { "_Speed": [0.1, 0.1] } }
        vec4 paint(vec2 uv, vec4 color) { return vec4(vec3(travelled(_Speed).x), 1.0); })");
    const Material material(stage.shaders.find("Way"));
    stage.clock.startFrame(0);
    // 259200 seconds at 0.1 make 25920 whole turns, which leave nothing of the way. A 32-bit float
    // of that many seconds could only move in steps of 1/64 second.
    for (int i = 0; i < 3 * 24 * 3600; i++)
        stage.clock.startFrame(1);
    stage.clock.startFrame(0.5);
    // 0.05 * 255 = 12.75 is rounded to 13. The next 0.04 seconds add 0.004, and 0.054 * 255 =
    // 13.77 gives 14.
    EXPECT_EQ(colorOf(material) & 0xFF, 0x0D);  // 0.05 of the way
    stage.clock.startFrame(0.04);
    EXPECT_EQ(colorOf(material) & 0xFF, 0x0E);
}

}  // namespace
}  // namespace tessel
