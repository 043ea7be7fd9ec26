#include "models.h"

#include <fmt/format.h>
#include <stdexcept>

#include "models/glb.h"
#include "models/light.h"

namespace wrenholt {

namespace {

using namespace models;

const std::string shaders = "Nimbrel Works/Unlit/";

// A model with all its charts in one solid, as light sees it.
struct Painted {
    Model model;
    Solid whole;
    std::vector<size_t> charts;      // their numbers on the page
    std::vector<size_t> firstChart;  // of each part
    Solid shadow;
    size_t shadowChart = 0;
};

bool neverSeen(const Solid& solid, uint32_t chart) {
    for (const auto& triangle : solid.triangles) {
        const Corner& corner = solid.corners[triangle[0]];
        if (corner.chart != chart) continue;
        const Vec3 normal = glm::cross(solid.corners[triangle[2]].position - corner.position,
                                       solid.corners[triangle[1]].position - corner.position);
        // The game looks down on everything, and never from steeper below than this.
        if (normal.y > -0.9f * glm::length(normal)) return false;
    }
    return true;
}

class Family {
public:
    explicit Family(const Json& recipe)
        : name_(recipe.at("family")),
          paints_(recipe.value("palette", Json::object()), recipe.value("paints", Json::object())) {
        for (Model& model : readModels(recipe, paints_))
            add(std::move(model));
        page_.emplace(charts(), recipe.value("detail", 64.0f), recipe.value("picture", 1024));
    }

    std::vector<BuiltFile> build() {
        for (const Painted& painted : models_) {
            paintCharts(painted.whole, painted.model.sun, paints_, painted.charts, *page_);
            if (!painted.shadow.charts.empty())
                paintShadow(painted.shadow, painted.whole, painted.model.sun, painted.shadowChart, *page_);
        }
        page_->bleed();
        png_ = page_->png();
        std::vector<BuiltFile> files;
        for (const Painted& painted : models_)
            files.push_back({painted.model.name + ".glb", fileOf(painted)});
        return files;
    }

private:
    void add(Model model) {
        Painted& painted = models_.emplace_back();
        for (Part& part : model.parts) {
            part.solid.measure();
            painted.firstChart.push_back(painted.whole.charts.size());
            painted.whole.add(part.solid);
        }
        for (uint32_t chart = 0; chart < painted.whole.charts.size(); chart++) {
            Chart& flat = painted.whole.charts[chart];
            if (neverSeen(painted.whole, chart) || paints_[flat.paint].tile > 0) flat.detail = 0;
            painted.charts.push_back(chartCount_++);
        }
        if (model.hasShadow) painted.shadow = shadowPiece(painted.whole);
        if (!painted.shadow.charts.empty()) painted.shadowChart = chartCount_++;
        painted.model = std::move(model);
    }

    std::vector<const Chart*> charts() const {
        std::vector<const Chart*> all;
        for (const Painted& painted : models_) {
            for (const Chart& chart : painted.whole.charts)
                all.push_back(&chart);
            for (const Chart& chart : painted.shadow.charts)
                all.push_back(&chart);
        }
        return all;
    }

    // Materials are made when a piece first needs them.
    struct File {
        std::vector<const Material*> materials;
        std::vector<std::vector<Piece>> pieces;

        Piece& pieceFor(const Material& material) {
            const size_t place = std::ranges::find(materials, &material) - materials.begin();
            if (place == materials.size()) materials.push_back(&material);
            for (Piece& piece : pieces.back())
                if (piece.material == place) return piece;
            pieces.back().push_back({place});
            return pieces.back().back();
        }
    };

    std::string fileOf(const Painted& painted) {
        Model model = painted.model;
        File file;
        for (size_t i = 0; i < model.parts.size(); i++) {
            file.pieces.emplace_back();
            addTriangles(model.parts[i].solid, painted, painted.firstChart[i], file);
        }
        if (!painted.shadow.charts.empty()) {
            // The game takes the part of this name off the model and lays it on the ground.
            model.parts.push_back({"shadow", 0});
            file.pieces.emplace_back();
            Piece& piece = file.pieceFor(material(name_, "AlphaShader", {{"_MyZTest", 2}}));
            for (const Corner& corner : painted.shadow.corners) {
                piece.positions.push_back(corner.position);
                piece.uvs.push_back(page_->uv(painted.shadowChart, painted.shadow.charts[0], corner.place));
            }
            for (const auto& triangle : painted.shadow.triangles)
                piece.triangles.insert(piece.triangles.end(), triangle.begin(), triangle.end());
        }
        return glbFrom(model, file.pieces, file.materials);
    }

    void addTriangles(const Solid& solid, const Painted& painted, size_t firstChart, File& file) {
        std::vector<uint32_t> places(solid.corners.size(), UINT32_MAX);
        for (const auto& triangle : solid.triangles) {
            const uint32_t number = solid.corners[triangle[0]].chart + firstChart;
            const Chart& chart = painted.whole.charts[number];
            const Paint& paint = paints_[chart.paint];
            if (chart.detail <= 0 && paint.tile <= 0) continue;
            Piece& piece = file.pieceFor(materialOf(paint));
            for (uint32_t corner : triangle) {
                const Corner& from = solid.corners[corner];
                if (places[corner] == UINT32_MAX) {
                    places[corner] = piece.positions.size();
                    piece.positions.push_back(from.position);
                    piece.uvs.push_back(paint.tile > 0
                                            ? Vec2(from.position.x, from.position.z) / paint.tile
                                            : page_->uv(painted.charts[number], chart, from.place));
                }
                piece.triangles.push_back(places[corner]);
            }
        }
    }

    const Material& materialOf(const Paint& paint) {
        if (paint.tile > 0) return material(paint.name, "Texture", {{"_MyZWrite", 1}}, &paint);
        if (paint.alpha < 1) return material(name_, "AlphaShader", {{"_MyZTest", 2}});
        return material(name_, "Texture", {{"_MyZWrite", 1}});
    }

    const Material& material(const std::string& picture, const std::string& shader, Json properties,
                             const Paint* tile = nullptr) {
        auto [found, isNew] = materials_.try_emplace(picture + " " + shader);
        if (isNew)
            found->second = {picture, tile ? paintTile(*tile, 256) : png_, shaders + shader,
                             std::move(properties)};
        return found->second;
    }

    std::string name_;
    Paints paints_;
    std::vector<Painted> models_;
    size_t chartCount_ = 0;
    std::optional<Page> page_;
    std::string png_;
    std::map<std::string, Material> materials_;
};

}  // namespace

std::vector<BuiltFile> buildModels(const nlohmann::ordered_json& recipe) {
    try {
        return Family(recipe).build();
    } catch (const std::exception& mistake) {
        throw std::runtime_error(fmt::format(
            "The models of {}: {}", recipe.value("family", "a recipe without \"family\""), mistake.what()));
    }
}

}  // namespace wrenholt
