/*
 * Checks the drivers that ShaderFactory makes by class name and that change how one renderer
 * looks. A driver is made for a renderer, activated, and then fed with a layer, a colour, a
 * definition or an animation, which end up as numbers in the renderer's material; the material it
 * started from stays untouched. The later tests reach the drivers through a view, where a gust or
 * a fade replaces the look for a while and has to hand it back.
 */
#include "display/renderers/shader_factory.h"

#include <gtest/gtest.h>

#include "display/objects/tessel_3d_jx_object.h"
#include "support/frames.h"
#include "tessel/assets/resources.h"
#include "tessel/scene/scene.h"
#include "tessel/storage/files.h"

namespace wrenholt {
namespace {

using namespace tessel;

// Uses the game's own shaders, read from a path relative to the working directory, so the tests
// must start where content/shaders can be found.
struct RendererTest : testing::Test {
    Frames frames;
    Shaders shaders;
    tessel::World world;
    Scene scene;
    std::shared_ptr<Material> bark;
    Object& tree = Object::make("tree");
    MeshRenderer* trunk;

    RendererTest() {
        for (const auto& file : std::filesystem::directory_iterator("content/shaders"))
            shaders.add(*readFile(file.path()));
        bark = std::make_shared<Material>(shaders.find("Nimbrel Works/Unlit/CutOffShader"), "bark");
        trunk = &tree.add<MeshRenderer>(boxMesh(Vec3(1, 4, 1)), MaterialList{bark});
    }

    // The name must be known, as the factory gives nullptr for others and activate() is called at
    // once. The driver works as long as the caller holds it.
    std::unique_ptr<EngineRenderer> make(std::string_view className) {
        auto driver = ShaderFactory::getByClassName(*trunk, className);
        driver->activate();
        return driver;
    }
    // Asks the renderer for its material each time, since a driver may have put in another.
    float shown(const char* property) const { return trunk->materials()[0]->number(property); }
};

TEST_F(RendererTest, changesItsOwnLookOnly) {
    const auto driver = make("OsteonSkeleton");
    driver->setLayer(5);
    driver->setColor(0xFF8000);
    EXPECT_EQ(trunk->materials()[0]->queue(), 3005);
    EXPECT_EQ(shown("_Active"), 1);
    EXPECT_EQ(shown("_MyZWrite"), 1);
    EXPECT_EQ(bark->queue(), 2450);
    EXPECT_EQ(bark->number("_Active"), 0);
    EXPECT_EQ(bark->shader().name(), "Nimbrel Works/Unlit/CutOffShader");
    // Names of classes are matched with their case.
    EXPECT_EQ(ShaderFactory::getByClassName(*trunk, "alphashader"), nullptr);
}

TEST_F(RendererTest, readsWhatDefinitionsSay) {
    const auto driver = make("DirtShader");
    // Odd values are put in on purpose: numbers as text, a list with one entry missing and an
    // empty key.
    driver->readMeta(Json::parse(R"({"meshSelector": "tree", "layer": 7, "alpha": 0.5, "repeatX": 3,
                                     "baseMatTiling": "2", "speed1": "1,2", "": 1})"));
    const Material& material = *trunk->materials()[0];
    EXPECT_EQ(material.queue(), 3007);
    EXPECT_EQ(material.number("_RepeatX"), 3);
    // Not in the definition, so it keeps its default, whereas the tiling with one number gets 0
    // for the second.
    EXPECT_EQ(material.number("_RepeatY"), 1.2f);
    EXPECT_EQ(material.tiling("_MainTex"), Vec2(2, 0));
    driver->fade(0.5f);
    // A fade multiplies the alpha of the definition: 0.5 * 0.5 is 0.25. It starts from the defined
    // value each time, so fade(1) gives 0.5 again and not 0.25.
    EXPECT_EQ(material.number("_Alpha"), 0.25f);
    driver->fade(1);
    EXPECT_EQ(material.number("_Alpha"), 0.5f);
}

TEST_F(RendererTest, springsBack) {
    auto driver = make("VerticalDeformCutoffShader");
    int ended = 0;
    const ShaderAnimation bounce{.strength = 1.5f, .duration = 0.5f, .onComplete = [&] { ended++; }};
    driver->startAnimation(bounce);
    frames.run(0.25);
    // Started again while the first is still running: both together end once, so onComplete is
    // counted once below.
    driver->startAnimation(bounce);
    frames.run(0.25, 2);
    EXPECT_EQ(shown("_DeformFactor"), 1.5f);
    EXPECT_EQ(ended, 0);
    frames.run(0.25);
    EXPECT_EQ(shown("_DeformFactor"), 1);
    EXPECT_EQ(ended, 1);

    driver->startAnimation(bounce);
    // Dropping the driver in the middle stops the bounce, sets the factor back to 1 and leaves
    // onComplete uncalled.
    driver = nullptr;
    frames.run(1);
    EXPECT_EQ(ended, 1);
    EXPECT_EQ(shown("_DeformFactor"), 1);
}

TEST_F(RendererTest, swaysOnAfterAGustThatKeepsIt) {
    Ref<IJXObject> view = tree.add<Tessel3DJXObject>();
    view->shake(3, 1, view, 0.5f);
    // The trunk is 4 high and centred, so it reaches 2 above its origin.
    EXPECT_EQ(shown("_ObjectHeight"), 2);
    // The look is prepared at once, but the force waits for the delay of 0.5.
    EXPECT_EQ(shown("_Force"), 0);
    frames.run(0.5);
    EXPECT_EQ(shown("_Force"), 1);
    EXPECT_GT(shown("_CustomTime"), 0.5f);
    frames.run(0.5);
    // The gust is over, and the shader from before is back.
    EXPECT_EQ(trunk->materials()[0]->shader().name(), bark->shader().name());

    view->shake(3, 1, view, 0, IJXObject::Sway::always);
    // A passing gust on top of the lasting one must end without taking the lasting one with it.
    view->shake(3, 1, view);
    frames.run(0.5, 3);
    EXPECT_EQ(trunk->materials()[0]->shader().name(), "Nimbrel Works/Unlit/WindGust");
    EXPECT_EQ(shown("_Force"), 1);
}

TEST_F(RendererTest, neverStopsSwayingIfItsDefinitionSaysSo) {
    Tessel3DJXObject& view = tree.add<Tessel3DJXObject>();
    // Makes the swaying look the one the view starts from, so a single gust must not bring its
    // force down.
    view.changeSourceFilter(make("WindGustShader"));
    view.shake(3, 1, view, 0, IJXObject::Sway::once);
    EXPECT_EQ(shown("_Force"), 1);
    frames.run(0.95);
    EXPECT_EQ(shown("_Force"), 1);
}

TEST_F(RendererTest, isOpaqueAgainThoughItWasFirstShakenWhileItFaded) {
    Ref<IJXObject> view = tree.add<Tessel3DJXObject>();
    view->setAlpha(0.1f);
    view->shake(3, 1, view, 0, IJXObject::Sway::always);
    EXPECT_EQ(shown("_Alpha"), 0.1f);
    view->setAlpha(1);
    // The driver for the gust was made at an alpha of 0.1. Had it taken that for its own value,
    // the fade to 1 would give 0.1 * 1 and the tree would stay faint.
    EXPECT_EQ(shown("_Alpha"), 1);
}

TEST_F(RendererTest, waterLetsTheGroundShowThroughAndTheSeaTakesNoTint) {
    const Resources resources("content/shaders");  // no pictures: it ripples by none
    Tessel3DJXObject& view = tree.add<Tessel3DJXObject>();
    // Tinted before the filters change, so the 0 at the end shows that the sea does not take the
    // tint over.
    view.highlight(0xFF0000);
    view.changeSourceFilter(make("TextureTilingAlphaMapFilter"));
    EXPECT_EQ(shown("_Alpha"), 0.8f);
    view.changeSourceFilter(make("OceanWaterFilter"));
    EXPECT_EQ(shown("_Alpha"), 0.7f);
    EXPECT_EQ(shown("_Active"), 0);
}

}  // namespace
}  // namespace wrenholt
