// Every shader by its name, on a model, a piece of ground or a picture. Every two seconds something happens
// to what can move: wind, a blow, dust.
#include "app/gallery/gallery.h"
#include "app/pieces.h"
#include "core/startup/game_context.h"
#include "core/time/timer_helper.h"
#include "display/objects/tessel_3d_jx_object.h"
#include "display/objects/tessel_ui_jx_object.h"
#include "display/renderers/shader_factory.h"
#include "tessel/scene/camera.h"
#include "tessel/scene/particles.h"

namespace wrenholt {

using namespace tessel;

namespace {

constexpr int sampleColumns = 6;
constexpr Vec2 sampleCell{320, 270};

// The middle of a sample's cell, measured from the middle of the canvas. Samples fill a row of six
// before the next one begins. Number 0 is at (0 - 2.5) * 320 = -800 and 1.5 * 270 = 405; number 8
// is in column 2 of row 1, at -160 and 135. Four rows fit evenly about the middle, so there is
// room for 24 samples.
Vec2 middleOf(int number) {
    return {(number % sampleColumns - (sampleColumns - 1) / 2.0f) * sampleCell.x,
            (1.5f - number / sampleColumns) * sampleCell.y};
}

// Gives the shader to the whole tree of parts. A part that draws nothing is passed over, but its
// children are still visited. Each renderer gets a filter of its own, because the filter is made
// for that renderer and then handed over to the part. The values of meta have to be read before
// that.
void dress(const Ref<IJXObject>& view, const std::string& driver, const Json& meta = {}) {
    auto* part = dynamic_cast<WorldJXObject*>(view.get());
    if (part && part->renderer()) {
        auto filter = ShaderFactory::getByClassName(*part->renderer(), driver);
        filter->readMeta(meta);
        part->changeSourceFilter(std::move(filter));
    }
    for (const Ref<IJXObject>& child : view->children())
        dress(child, driver, meta);
}

void writeName(int number, const std::string& name) {
    // The name takes up 100 to 130 below the middle. The cell ends at 135, so the name stays clear
    // of the row beneath.
    write(Canvas::main()->object(), name, middleOf(number) - Vec2(0, 115), {sampleCell.x, 30}, 22);
}

// The model stands 70 below the middle of its cell, which leaves room for its height above and for
// the name under it.
Ref<IJXObject> showModel(int number, const std::string& name, const std::string& model, float size = 1) {
    writeName(number, name);
    Object& object = place(model, groundAt(middleOf(number) - Vec2(0, 70)), 200);
    object.transform().setScale(Vec3(size));
    return object.add<Tessel3DJXObject>();
}

// A square of a texture that comes with the program.
Object& addGround(const Vec3& middle, const std::string& texture) {
    // Each square gets a material of its own. That is why the queue or the shader of one can be
    // changed without touching the others.
    const auto material =
        std::make_shared<Material>(Shaders::instance().find("Nimbrel Works/Unlit/AlphaShader"));
    material->set("_MainTex", textureOf(texture));
    Object& ground = Object::make(texture);
    ground.add<MeshRenderer>(planeMesh(4.5f, 4.5f), MaterialList{material});
    ground.transform().setPosition(middle);
    return ground;
}

// Water lies on earth, foam on water.
void showGround(int number, const std::string& driver, const std::string& texture, const Json& meta = {}) {
    writeName(number, driver);
    const Vec3 middle = groundAt(middleOf(number));
    // Only "sea" gets earth under it; every other texture, "dirt" among them, lies on the sea. The
    // lower square is 0.05 deeper, so that the two do not share a plane.
    Object& below = addGround(middle - Vec3(0, 0.05f, 0), texture == "sea" ? "dirt" : "sea");
    // An earlier queue has the lower square drawn first, so that the upper one can blend over it.
    below.get<MeshRenderer>()->materials()[0]->setQueue(2900);
    dress(addGround(middle, texture).add<Tessel3DJXObject>(), driver, meta);
}

Ref<IJXObject> showPicture(int number, const std::string& name) {
    writeName(number, name);
    Object& picture = element(Canvas::main()->object(), name, middleOf(number), {180, 92});
    picture.add<Image>(spriteOf("normal_green_button_wren_embed"));
    return picture.add<TesselUIJXObject>();
}

// These shaders go straight into the material of the picture and not through dress(), which works
// on the parts of the world.
void showFiltered(int number, const std::string& shader) {
    const auto material =
        std::make_shared<Material>(Shaders::instance().find("Nimbrel Works/Unlit/" + shader));
    showPicture(number, shader)->object().get<Image>()->setMaterial(material);
}

// Gives the number that comes next.
int showGrounds(int number) {
    showGround(number++, "DirtShader", "dirt");
    showGround(number++, "OceanWaterFilter", "sea");
    // The two layers of waves run against each other: their speeds differ in sign along the first
    // axis, and so do their displacements.
    const Json waves = Json::object({{"repeat1", "3,1.1"},
                                     {"speed1", "0.04,0.1"},
                                     {"normalDisplacement1", -0.3},
                                     {"repeat2", "2,1"},
                                     {"speed2", "-0.05,0.3"},
                                     {"normalDisplacement2", 0.3},
                                     {"speedsFactor", 0.5},
                                     {"normalSpeed", 0.05},
                                     {"alphaRepeat", "1,4"},
                                     {"alpha", 0.5}});
    showGround(number++, "OceanWaterWavesFilter", "river_op10", waves);
    showGround(number++, "TextureTilingAlphaMapFilter", "river_op10");
    const Json flow = Json::object({{"speed1", "0.1,0"},
                                    {"speed2", "0,0.1"},
                                    {"repeat2", "2,2"},
                                    {"normalDisplacement1", 0.1},
                                    {"normalDisplacement2", 0.1},
                                    {"normalSpeed", 0.05}});
    // This shader and the next get the same texture and the same values, so any difference between
    // the two squares comes from the shader.
    showGround(number++, "TextureTilingSimpleFilter", "sea", flow);
    showGround(number++, "TextureTilingFilter", "sea", flow);
    return number;
}

}  // namespace

void showShaders() {
    lookAtSamples();
    const std::string tree = "wild_objects/linden/linden", dust = "effects/dust/dust";
    int number = 0;
    // Takes the next free cell at each call, because number is held by reference. The name of the
    // driver serves both as the label and as the shader to put on, so only samples where the two
    // agree can come through here.
    const auto dressed = [&](const char* driver, const std::string& model, float size = 1,
                             const Json& meta = {}) {
        Ref<IJXObject> view = showModel(number++, driver, model, size);
        dress(view, driver, meta);
        return view;
    };
    dressed("TextureShader", "crops/garden_bed/garden_bed", 2);
    dressed("CutOffShader", tree);
    dressed("AlphaShader", tree, 1, Json::object({{"alpha", 0.5}}));
    dressed("OsteonSkeleton", "animals/chicken/chicken", 3);
    dressed("WindGustShader", tree);
    // For these three the label tells what to look for while they move, and no filter of that name
    // is put on here. The tree and the cottage keep the shader they came with; only the second
    // tree is given one, CutOffShader.
    const auto tossed = showModel(number++, "WindGustShader, gust", tree);
    const auto squashed = showModel(number++, "VerticalDeformAlphaShader", "buildings/cottage/cottage", 0.6f);
    const auto stretched = showModel(number++, "VerticalDeformCutoffShader", tree);
    dress(stretched, "CutOffShader");

    // showGrounds() counts on its own copy, so the number has to be taken back: it goes in as 8
    // and comes out as 14.
    number = showGrounds(number);
    // The object of the view has to carry the Particles itself, since the timer below looks for
    // them there and not among its children.
    const auto blended = dressed("PartilesAlphaBlendedShader", dust, 2);
    const auto added = dressed("ParticlesAdditiveShader", dust, 2);
    showFiltered(number++, "ImageGreyFilter");
    showFiltered(number++, "ImageBlackFilter");
    showPicture(number++, "ColorFilterShader")->applyColorFilter(0xFF8080);
    showPicture(number++, "ColorFilterShader, shape")
        ->applyColorFilter(0xFFFFFF, IJXObject::ColorFilter::shape);

    // Everything is captured by value, because the timer calls this long after the function has
    // returned. The copied references also keep the samples within reach.
    const auto move = [=] {
        tossed->shake(5, 3, tossed);
        // A factor under 1 presses the cottage down and the one over 1 below draws the tree up, so
        // both directions of the bounce are seen.
        squashed->bounce(0.7f, 0.4f, squashed);
        stretched->bounce(1.3f, 0.4f, stretched);
        blended->object().get<Particles>()->play();
        added->object().get<Particles>()->play();
    };
    TimerHelper::setTimeout(move, 2, 0);
}

}  // namespace wrenholt
