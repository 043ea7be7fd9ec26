/*
 * Turns one recipe into model files, icons and the pictures of other seasons. The constructor
 * reads the models, numbers their charts through the whole family and gives them places on two
 * pages, one for solid charts and one for those seen through. build paints the pages, encodes them
 * as pictures and only then writes the models, whose materials contain those pictures. The
 * numbering ties the steps together: the order in which add counts charts must be the order in
 * which chartsOf lists them.
 */
#include "models.h"

#include <fmt/format.h>
#include <stdexcept>
#include <zlib.h>

#include "models/glb.h"
#include "models/icon.h"
#include "models/light.h"
#include "models/particle.h"

namespace wrenholt {

namespace {

using namespace models;

const std::string shaders = "Nimbrel Works/Unlit/";

// A model with all its charts in one solid, as light sees it.
struct Painted {
    Model model;
    Solid whole;
    size_t firstChart = 0;           // its number in the family
    // With partCorners, turns a chart or corner number within a part into one within the whole.
    std::vector<size_t> partCharts;  // the first of each part, in `whole`
    std::vector<size_t> partCorners;
    Solid shadow;
    // Comes right after the model's own charts in the family's numbering.
    size_t shadowChart = 0;
};

class Family {
public:
    explicit Family(const Json& recipe)
        : name_(recipe.at("family")),
          paints_(recipe.value("palette", Json::object()), recipe.value("paints", Json::object())) {
        // Every model has to be in before the pages are laid out, as a page takes the charts of
        // the whole family.
        for (Model& model : readModels(recipe, paints_))
            add(std::move(model));
        const float detail = recipe.value("detail", 64.0f);
        const int largest = recipe.value("picture", 1024);
        pages_.push_back({nullptr, Page(chartsOf(See::solid), detail, largest)});
        softPages_.push_back({nullptr, Page(chartsOf(See::through), detail, largest)});
        changes_ = recipe.value("seasons", true);
        if (!changes_) return;
        // Each season starts from a copy of the summer page, so the places stay the same and the
        // uvs, which are taken from summer, fit its picture too.
        for (const Season& season : otherSeasons()) {
            pages_.push_back({&season, pages_[0].page});
            softPages_.push_back({&season, softPages_[0].page});
        }
    }

    std::vector<BuiltFile> build() {
        for (const Painted& painted : models_) {
            // The seed comes from the name, so it doesn't change when other models join the
            // family.
            for (auto* pages : {&pages_, &softPages_})
                paintCharts(painted.whole, painted.model.sun, paints_, painted.firstChart,
                            seedFrom(painted.model.name), *pages);
            if (!painted.shadow.charts.empty())
                paintShadow(painted.shadow, painted.whole, painted.model.sun, painted.shadowChart,
                            softPages_);
        }
        // Has to follow the painting and precede addFiles, which puts these pictures into the
        // materials. What is seen through needs PNG, since JPEG has no transparency.
        picture_ = pictureOf(name_, pages_, &Page::jpeg);
        softPicture_ = pictureOf(name_ + "_soft", softPages_, &Page::png);
        std::vector<BuiltFile> files;
        // Props get no file of their own; addProp copies them into the models that use them.
        for (const Painted& painted : models_)
            if (!painted.model.isProp) addFiles(painted, files);
        // Comes last, since addFiles still adds icons and the other looks of endless pictures.
        for (auto* others : {&icons_, &otherLooks_})
            for (auto& [name, bytes] : *others)
                files.push_back({name, std::move(bytes)});
        return files;
    }

private:
    enum class See { solid, through };

    // The parts are joined into one solid, so that light and shadow take account of the whole
    // model. The numbers go up by the model's charts and then by its shadow's: with 3 charts and 1
    // for the shadow, the next model starts 4 further on. The model is moved away last, because
    // the steps before still read it.
    void add(Model model) {
        Painted& painted = models_.emplace_back();
        for (Part& part : model.parts) {
            part.solid.measure();
            painted.partCharts.push_back(painted.whole.charts.size());
            painted.partCorners.push_back(painted.whole.corners.size());
            painted.whole.add(part.solid);
        }
        hideUnseen(model, painted);
        painted.firstChart = chartCount_;
        chartCount_ += painted.whole.charts.size();
        if (model.hasShadow) painted.shadow = shadowPiece(painted.whole);
        painted.shadowChart = chartCount_;
        chartCount_ += painted.shadow.charts.size();
        painted.model = std::move(model);
    }

    void hideUnseen(const Model& model, Painted& painted) const {
        std::vector<bool> seen = seenCharts(painted.whole);
        // What moves may uncover anything that another part hides.
        for (size_t part = 0; part < model.parts.size() && !model.clips.empty(); part++) {
            const std::vector<bool> alone = seenCharts(model.parts[part].solid);
            for (size_t i = 0; i < alone.size(); i++)
                if (alone[i]) seen[painted.partCharts[part] + i] = true;
        }
        // Detail 0 means that a chart needs no place of its own on a page. Either it is hidden,
        // and addTriangles leaves its triangles out, or its paint is endless, and its triangles
        // stay but show the paint's own picture.
        for (size_t i = 0; i < seen.size(); i++) {
            Chart& chart = painted.whole.charts[i];
            if (!seen[i] || paints_[chart.paint].tile > 0) chart.detail = 0;
        }
    }

    Picture pictureOf(const std::string& name, std::vector<SeasonPage>& pages,
                      std::string (Page::*fileOf)() const) {
        // Each page must bleed before it is encoded.
        for (SeasonPage& season : pages)
            season.page.bleed();
        // The first page is summer's and becomes the picture that models refer to; the others are
        // filed as looks in its place.
        Picture picture(name, (pages[0].page.*fileOf)());
        for (const auto& [season, page] : pages)
            if (season) addLook(picture, *season, (page.*fileOf)());
        return picture;
    }

    // The game finds it by the sum of the picture whose place it takes.
    void addLook(const Picture& summer, const Season& season, std::string file) {
        // A season that changes nothing needs no file; summer's picture serves.
        if (file == *summer.file) return;
        // The sum is taken over the encoded summer file, so a change to that picture renames the
        // looks of the other seasons too. It is written with eight digits: 0xab12 becomes
        // "0000ab12".
        const auto sum = crc32(0, reinterpret_cast<const Bytef*>(summer.file->data()),
                               static_cast<uInt>(summer.file->size()));
        otherLooks_[fmt::format("seasons/{}/{:08x}", season.name, sum)] = std::move(file);
    }

    bool isSoft(const Chart& chart) const { return chart.fades || paints_[chart.paint].alpha < 1; }

    // A chart that belongs on the other page leaves a null in its place instead of being dropped.
    // So the number of a chart in the family is its number on both pages, and addTriangles can use
    // it for either.
    std::vector<const Chart*> chartsOf(See see) const {
        std::vector<const Chart*> charts;
        for (const Painted& painted : models_) {
            for (const Chart& chart : painted.whole.charts)
                charts.push_back(isSoft(chart) == (see == See::through) ? &chart : nullptr);
            for (const Chart& chart : painted.shadow.charts)
                charts.push_back(see == See::through ? &chart : nullptr);
        }
        return charts;
    }

    // ---- Files ----

    struct File {
        std::vector<Material> materials;
        std::vector<std::vector<Piece>> pieces;  // of each part

        // Works on the part added last, so a list for the part must be in "pieces" first. A
        // material that isn't found is at the end, which is just the number it gets when added.
        // The reference holds only until the next call, which may move the pieces.
        Piece& pieceFor(const Material& material) {
            const size_t place = std::ranges::find(materials, material) - materials.begin();
            if (place == materials.size()) materials.push_back(material);
            for (Piece& piece : pieces.back())
                if (piece.material == place) return piece;
            return pieces.back().emplace_back(Piece{place});
        }
    };

    void addFiles(const Painted& painted, std::vector<BuiltFile>& files) {
        // A copy, because parts are added to it and the particles' extras are rewritten below.
        Model model = painted.model;
        File file;
        const std::vector<Vec3> light = lightOnTiles(painted.whole, model.sun, paints_);
        for (size_t i = 0; i < model.parts.size(); i++) {
            // Lists of pieces and parts must keep the same order: each part gets its list here,
            // even if it stays empty, and whatever adds a part later adds a list as well.
            file.pieces.emplace_back();
            addTriangles(painted, i, light, file);
            for (const Prop& prop : model.parts[i].props)
                addProp(prop, file);
            if (model.parts[i].extras.contains("particles"))
                addParticles(model.parts[i].extras["particles"], model.name, file);
        }
        separateSoft(model, file);
        if (!painted.shadow.charts.empty()) {
            // The game takes the part of this name off the model and lays it on the ground.
            model.parts.push_back({"shadow", 0});
            file.pieces.emplace_back();
            addShadow(painted, file);
        }
        files.push_back({model.name + ".glb", glbFrom(model, file.pieces, file.materials)});
        if (!model.icon.empty()) addIcons(model.icon, file);
    }

    // One for each season's look. Where a season has a model of its own, that comes later and brings its own.
    void addIcons(const std::string& name, const File& file) {
        const size_t material = std::ranges::find(file.materials, solid(picture_)) - file.materials.begin();
        const Vec3 ink = paints_[paints_.find("ink")].foot.main;
        const Season* own = seasonIn(name);
        for (const auto& [season, page] : pages_) {
            const bool isMadeForIt = own && (season == own || pages_.size() == 1);
            if (own ? !isMadeForIt : season && !season->hasIcons) continue;
            const std::string ending = season && !own ? "_" + season->name : "";
            std::string icon = iconOf(file.pieces, material, page, ink);
            // Summer comes first in pages_, so its icon is there to compare with; a season's icon
            // that looks the same is left out.
            if (ending.empty() || icon != icons_["items/" + name + ".png"])
                icons_["items/" + name + ending + ".png"] = std::move(icon);
        }
    }

    void addShadow(const Painted& painted, File& file, float height = 0) const {
        Piece& piece = file.pieceFor(soft(softPicture_));
        // The piece may hold corners already, so the numbers are shifted by how many there are.
        // That is why triangles go in before positions: with 8 corners there, corner 2 becomes 10.
        for (const auto& triangle : painted.shadow.triangles)
            for (uint32_t corner : triangle)
                piece.triangles.push_back(piece.positions.size() + corner);
        for (const Corner& corner : painted.shadow.corners) {
            piece.positions.push_back(corner.position + Vec3(0, height, 0));
            piece.uvs.push_back(
                softPages_[0].page.uv(painted.shadowChart, painted.shadow.charts[0], corner.place));
            piece.colors.emplace_back(1);
        }
    }

    // The triangles of a prop and of its shadow, as one part.
    const File& propNamed(const std::string& name) {
        // Built at the first use and kept, so a prop that stands in many places is put together
        // once. A map's entries stay where they are, so the reference holds while other props are
        // added.
        const auto [found, isNew] = props_.try_emplace(name);
        File& file = found->second;
        if (!isNew) return file;
        const auto painted = std::ranges::find_if(
            models_, [&](const Painted& other) { return other.model.isProp && other.model.name == name; });
        if (painted == models_.end()) throw std::runtime_error("There is no prop \"" + name + "\"");
        const std::vector<Vec3> light = lightOnTiles(painted->whole, painted->model.sun, paints_);
        file.pieces.emplace_back();
        for (size_t i = 0; i < painted->model.parts.size(); i++)
            addTriangles(*painted, i, light, file);
        // This shadow becomes part of the model that the prop stands in, not the part that the
        // game lays on the ground, so it is raised a little to keep clear of the ground.
        constexpr float aboveGround = 0.06f;
        if (!painted->shadow.charts.empty()) addShadow(*painted, file, aboveGround);
        return file;
    }

    // Sizes first, then moves: with size 0.5 at (2, 0, 1), a corner at (4, 2, 0) comes to (4, 1,
    // 1).
    void addProp(const Prop& prop, File& file) {
        const File& original = propNamed(prop.name);
        for (const Piece& from : original.pieces[0]) {
            // Looked up by the material itself, because its number in the prop's file means
            // nothing in this one.
            Piece& piece = file.pieceFor(original.materials[from.material]);
            for (uint32_t corner : from.triangles)
                piece.triangles.push_back(piece.positions.size() + corner);
            for (const Vec3& position : from.positions)
                piece.positions.push_back(prop.at + position * prop.size);
            piece.uvs.insert(piece.uvs.end(), from.uvs.begin(), from.uvs.end());
            piece.colors.insert(piece.colors.end(), from.colors.begin(), from.colors.end());
        }
    }

    // The game gives each part one shader, so what is seen through gets a part of its own.
    static void separateSoft(Model& model, File& file) {
        // The count is taken beforehand, since the parts added here need no splitting.
        for (size_t i = 0, count = model.parts.size(); i < count; i++) {
            std::vector<Piece>& pieces = file.pieces[i];
            auto isSolid = [&](const Piece& piece) {
                return file.materials[piece.material].shader.ends_with("/Texture");
            };
            const auto soft = std::ranges::stable_partition(pieces, isSolid).begin();
            // A part that is wholly solid or wholly soft stays as it is.
            if (soft == pieces.begin() || soft == pieces.end()) continue;
            std::vector<Piece> apart(std::make_move_iterator(soft), std::make_move_iterator(pieces.end()));
            pieces.erase(soft, pieces.end());
            const Part& part = model.parts[i];
            // The new part is given the number and the pivot of the one it was split from.
            model.parts.push_back({part.name + "_soft", static_cast<int>(i), part.pivot});
            // May move the lists, so "pieces" must not be used after it.
            file.pieces.push_back(std::move(apart));
        }
    }

    // An endless picture falls on a triangle along the axis that it faces most, so it has no seam from one
    // piece of ground to the next, and lies as well on a cliff or a tree.
    static size_t axisOf(const Solid& solid, const std::array<uint32_t, 3>& triangle) {
        const Vec3 &a = solid.corners[triangle[0]].position, &b = solid.corners[triangle[1]].position,
                   &c = solid.corners[triangle[2]].position;
        const Vec3 across = glm::abs(glm::cross(b - a, c - a));
        // The cross product is longest along the axis that the triangle faces. Height gets an
        // advantage: with (1, 0.8, 0) the triangle still counts as ground, as 0.8 is more than
        // 0.7.
        if (across.y >= std::max(across.x, across.z) * 0.7f) return 1;
        return across.x > across.z ? 0 : 2;
    }
    static Vec2 tilePlace(const Corner& corner, size_t axis) {
        const Vec3& at = corner.position;
        // The two axes other than the one faced give the place; on walls the second is the height.
        if (axis == 1) return {at.x, at.z};
        return {axis == 0 ? at.z : at.x, at.y};
    }

    void addTriangles(const Painted& painted, size_t part, const std::vector<Vec3>& light, File& file) {
        const Solid& solid = painted.model.parts[part].solid;
        // A corner between triangles that face different axes has a place in the picture for each.
        std::vector<std::array<uint32_t, 3>> places(solid.corners.size(),
                                                    {UINT32_MAX, UINT32_MAX, UINT32_MAX});
        for (const auto& triangle : solid.triangles) {
            // A triangle belongs to the chart of its first corner, counted within the part and
            // shifted to the whole.
            const size_t number = painted.partCharts[part] + solid.corners[triangle[0]].chart;
            const Chart& chart = painted.whole.charts[number];
            const Paint& paint = paints_[chart.paint];
            const bool endless = paint.tile > 0;
            if (chart.detail <= 0 && !endless) continue;
            const Page& page = (isSoft(chart) ? softPages_ : pages_)[0].page;
            Piece& piece = file.pieceFor(materialOf(chart));
            // Charts that don't fall along an axis use the first of the three places for every
            // triangle.
            const size_t axis = endless && !chart.follows ? axisOf(solid, triangle) : 0;
            for (uint32_t corner : triangle) {
                const Corner& from = solid.corners[corner];
                uint32_t& place = places[corner][axis];
                // Added at the first use and shared after that by triangles with the same axis.
                if (place == UINT32_MAX) {
                    place = piece.positions.size();
                    piece.positions.push_back(from.position);
                    // An endless picture repeats once per "tile" of length: with a tile of 2, a
                    // place of 5 becomes 2.5. Other charts look up their place on the page by
                    // their number in the family.
                    if (endless)
                        piece.uvs.push_back((chart.follows ? from.place : tilePlace(from, axis)) /
                                            paint.tile);
                    else
                        piece.uvs.push_back(page.uv(painted.firstChart + number, chart, from.place));
                    piece.colors.push_back(Vec4(light[painted.partCorners[part] + corner],
                                                from.alpha * (endless ? paint.alpha : 1)));
                }
                piece.triangles.push_back(place);
            }
        }
    }

    // The file says which of its materials the particles have, instead of the words for it.
    static void addParticles(Json& particles, const std::string& what, File& file) {
        const std::string shape = particles.value("picture", "dot"), name = "particle_" + shape;
        const std::string shader =
            particles.value("glow", false) ? "ParticlesAdditive" : "PartilesAlphaBlended";
        // The name contains the shape, so parts with the same particles and glow share a material.
        const Material material = {Picture(name, particlePicture(shape)), shaders + shader};
        if (material.picture.file->empty())
            throw std::runtime_error(what + " has unknown particles: " + shape);
        particles.erase("picture");
        particles.erase("glow");
        // Taken before the material is added: if it is new, the number found is the size of the
        // list, which is where it then goes.
        particles["material"] = std::ranges::find(file.materials, material) - file.materials.begin();
        if (particles["material"] == file.materials.size()) file.materials.push_back(material);
    }

    Material materialOf(const Chart& chart) {
        const Paint& paint = paints_[chart.paint];
        // Charts on the pages share the family's two pictures, which are empty until build has
        // painted them.
        if (paint.tile <= 0) return isSoft(chart) ? soft(softPicture_) : solid(picture_);
        // An endless picture is painted when a chart first needs it, and its other looks with it,
        // then kept under the paint's name.
        auto [found, isNew] = tiles_.try_emplace(paint.name);
        if (isNew) {
            // Materials are found by their picture's name, so another look needs another name.
            std::string file = paintTile(paint, 256);
            std::string name = fmt::format("{} {:08x}", paint.name, seedFrom(file));
            found->second = Picture(std::move(name), std::move(file));
            for (const Season& season : otherSeasons())
                if (changes_) addLook(found->second, season, paintTile(paint, 256, &season));
        }
        return isSoft(chart) ? soft(found->second) : solid(found->second);
    }

    static Material solid(const Picture& picture) {
        // separateSoft tells solid pieces by this ending of the shader's name, so the two must
        // change together.
        return {picture, shaders + "Texture", {{"_MyZWrite", 1}}};
    }
    static Material soft(const Picture& picture) {
        return {picture, shaders + "AlphaShader", {{"_MyZTest", 2}}};
    }

    std::string name_;
    Paints paints_;
    std::vector<Painted> models_;
    size_t chartCount_ = 0;
    std::vector<SeasonPage> pages_, softPages_;  // summer first
    bool changes_ = true;                        // with the seasons
    std::map<std::string, std::string> icons_, otherLooks_;
    Picture picture_, softPicture_;
    std::map<std::string, Picture> tiles_;
    std::map<std::string, File> props_;
};

}  // namespace

// Reading, painting and writing may each throw; the family's name is added here so that people can
// tell which recipe is meant.
std::vector<BuiltFile> buildModels(const nlohmann::ordered_json& recipe) {
    try {
        return Family(recipe).build();
    } catch (const std::exception& mistake) {
        throw std::runtime_error(fmt::format(
            "The models of {}: {}", recipe.value("family", "a recipe without \"family\""), mistake.what()));
    }
}

}  // namespace wrenholt
