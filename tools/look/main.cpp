// Shows the models of a recipe as the game would, side by side, in a PNG picture. For whoever makes them:
//
//     look-at-models picture.png content/animals/gfx/3d_models/pets.model.json [degrees] [clip] [seconds]
//
// After the recipe may come a season: winter, spring or autumn. Instead of the rest, "from X Z HEIGHT" looks
// at a place of a large model from as high as the game does. Run it in the project's root.
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fmt/format.h>
#include <nlohmann/json.hpp>

#include "models.h"
#include "tessel/assets/model.h"
#include "tessel/assets/png_file.h"
#include "tessel/assets/shared_textures.h"
#include "tessel/engine.h"
#include "tessel/scene/camera.h"
#include "tessel/scene/clips.h"
#include "tessel/scene/particles.h"
#include "tessel/storage/files.h"

namespace {

using namespace tessel;

constexpr Vec3 view(30, 315, 0);  // the game's camera
// The direction along the ground that runs level across the picture at a turn of 315 degrees. The
// row of models follows it, so it must change along with the view.
const Vec3 right = glm::normalize(Vec3(1, 0, 1));

struct Pose {
    float turn = 0;
    std::string clip;
    float seconds = 0;
};

// Throws on a missing file or broken JSON, and main() turns that into a message and exit code 1.
// The ordered kind keeps the keys as they stand in the file.
nlohmann::ordered_json readJson(const std::string& path) {
    const std::optional<std::string> text = readFile(path);
    if (!text) throw std::runtime_error("Can't read " + path);
    return nlohmann::ordered_json::parse(*text);
}

std::shared_ptr<ModelFile> modelIn(const wrenholt::BuiltFile& file) {
    std::shared_ptr<ModelFile> model = readModel(std::filesystem::path(file.name).stem(), file.bytes);
    if (!model) throw std::runtime_error("The engine can't read " + file.name);
    return model;
}

// Puts the model at the right end of the row, and says what it is made of.
void place(const wrenholt::BuiltFile& file, const Pose& pose, Box& row) {
    Object& object = makeTemplate(*modelIn(file))->copy();
    object.transform().setRotation({0, pose.turn, 0});
    // Lifted a little, so that it doesn't lie in one plane with the ground.
    if (Object* shadow = object.findChild("shadow")) shadow->transform().setPosition({0, 0.05f, 0});
    ClipPlayer* player = object.get<ClipPlayer>();
    if (ClipState* state = player ? player->find(pose.clip) : nullptr) player->setTime(*state, pose.seconds);
    for (Particles* particles : object.getAllBelow<Particles>())
        particles->play();

    // Measured after turning and posing, so the slot fits what is seen. The shadow counts among
    // the triangles but doesn't widen the slot.
    Box box;
    size_t triangles = 0;
    for (const MeshRenderer* renderer : object.getAllBelow<MeshRenderer>()) {
        triangles += renderer->mesh()->triangles().size() / 3;
        if (renderer->object().name() != "shadow") box.add(renderer->worldBox());
    }
    // A model without meshes, or with only a shadow, still gets a slot.
    if (box.empty()) box = {Vec3(-1, 0, -1), Vec3(1)};
    // The row is kept in its own measure: x runs along `right`, y is the height. A model 2 wide
    // and 1 deep gets half = 1.2, so it takes 2.4, and the next one starts there.
    const float half = std::max(box.size().x, box.size().z) * 0.6f, end = row.empty() ? 0 : row.max.x;
    object.transform().setPosition(right * (end + half) - Vec3(box.center().x, 0, box.center().z));
    row.add(Box{Vec3(end, 0, 0), Vec3(end + half * 2, box.max.y, 0)});
    std::printf("%s: %zu triangles, %zu kB\n", file.name.c_str(), triangles, file.bytes.size() / 1024);
}

void layLawn() {
    auto material = std::make_shared<Material>(Shaders::instance().find("Nimbrel Works/Unlit/Texture"));
    material->set("_MainTex", std::make_shared<Texture>("lawn", Bitmap::filled(1, 1, colorFrom(0x9CC653))));
    Object& lawn = Object::make("lawn");
    lawn.add<MeshRenderer>(planeMesh(400, 400), MaterialList{material});
    // Just below 0, so that model parts lying at height 0 don't flicker against it.
    lawn.transform().setPosition({0, -0.01f, 0});
}

// Steps back from the middle against the direction of view, which puts it in the centre of the
// picture.
void lookAt(const Vec3& middle, float distance) {
    Transform& camera = Camera::main()->object().transform();
    camera.setRotation(view);
    camera.setPosition(middle - transformDirection(rotationFrom(view), {0, 0, distance}));
}

void lookAt(const Box& row, const Vec2& screen) {
    // Takes the larger of what the row needs in height and what its width needs at this screen
    // shape. A row 10 wide and 2 high at 1280 by 720 needs 5.625, with the margin about 6.5. The
    // distance below lets that fill an angle of 30 degrees.
    const float height = std::max(row.size().y * 1.2f + 1, row.size().x * screen.y / screen.x) * 1.15f;
    lookAt(right * row.center().x + Vec3(0, row.center().y, 0), height / 2 / std::tan(glm::radians(15.0f)));
}

// Shows the first model as a place to be in.
void lookFrom(const wrenholt::BuiltFile& file, const Vec3& middle, float height) {
    makeTemplate(*modelIn(file))->copy();
    // At a slope of 30 degrees the distance is twice the height: for 10 the camera stands 20 away
    // and 10 up.
    lookAt(middle, height / std::sin(glm::radians(view.x)));
    std::printf("%s: %zu kB\n", file.name.c_str(), file.bytes.size() / 1024);
}

// A model without pictures for a season looks as always.
void dress(const std::vector<wrenholt::BuiltFile>& files, const std::string& season) {
    // The season is copied, but the files are held by reference and must live as long as textures
    // may ask. Content 0x12abcd in winter is looked up as "seasons/winter/0012abcd".
    SharedTextures::instance().dress([&files, season](uint32_t content) -> std::optional<std::string> {
        const auto look = std::ranges::find(files, fmt::format("seasons/{}/{:08x}", season, content),
                                            &wrenholt::BuiltFile::name);
        return look == files.end() ? std::nullopt : std::optional(look->bytes);
    });
}

}  // namespace

int main(int count, char** arguments) {
    std::string season;
    // A word in this place is a season, so a clip can only be given after the degrees.
    if (count > 3 && std::isalpha(*arguments[3]) && arguments[3] != std::string_view("from")) {
        season = arguments[3];
        // Moves the season to the end and drops it from the count, so that the places below hold
        // with or without it.
        std::rotate(arguments + 3, arguments + 4, arguments + count--);
    }
    if (count < 3)
        return std::puts(
                   "look-at-models PICTURE.png RECIPE.model.json [season] [degrees] [clip] [seconds]\n"
                   "look-at-models PICTURE.png RECIPE.model.json [season] from X Z HEIGHT"),
               1;
    const Pose pose = {count > 3 ? std::strtof(arguments[3], nullptr) : 0, count > 4 ? arguments[4] : "",
                       count > 5 ? std::strtof(arguments[5], nullptr) : 0};
    try {
        nlohmann::ordered_json recipe = readJson(arguments[2]);
        recipe["palette"] = readJson("content/palette.json");
        const std::vector<wrenholt::BuiltFile> files = wrenholt::buildModels(recipe);

        Engine engine({.screen = {"models", 1280, 720, true},
                       .folders = {.program = "look-at-models"},
                       .fonts = "tilvane/font"});
        // Shaders have to be in before layLawn() looks one up by name.
        for (const auto& shader : std::filesystem::directory_iterator("content/shaders"))
            Shaders::instance().add(readFile(shader.path()).value_or(""));
        dress(files, season);
        // Seven with the program's own name, once the season is gone.
        if (count == 7 && arguments[3] == std::string_view("from")) {
            auto number = [&](int place) { return std::strtof(arguments[place], nullptr); };
            lookFrom(files.at(0), {number(4), 0, number(5)}, number(6));
        } else {
            // The files may hold pictures for seasons too, so only the models are placed. The
            // camera comes last, because it needs the finished row.
            Box row;
            for (const wrenholt::BuiltFile& file : files)
                if (file.name.ends_with(".glb")) place(file, pose, row);
            layLawn();
            lookAt(row, Screen::instance().size());
        }

        Bitmap picture;
        // Each frame overwrites the picture, so the last of the twenty is the one written.
        engine.frameDrawn.add([&] { picture = Screen::instance().picture(); });
        Program program;
        for (int frame = 0; frame < 20; frame++)
            engine.frame(program);
        return writePng(arguments[1], picture) ? 0 : 1;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
