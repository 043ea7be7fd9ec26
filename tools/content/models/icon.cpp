/*
 * Draws the pieces of one material as a small PNG without a graphics card. Corners are turned into
 * the camera's view, fitted to the frame and drawn with a depth test at three times the final
 * resolution; then a ring of ink is added and the result is averaged down. The ink goes only where
 * pixels are still empty, so all triangles must be drawn before it, and the PNG comes last.
 */
#include "models/icon.h"

#include <cmath>

#include "models/image_file.h"

namespace wrenholt::models {

namespace {

// The fine picture is 384 pixels wide. The line takes 128 / 32 * 3 = 12 of them, 4 in the finished
// icon, and the border 18, so the ink around the model still fits inside.
constexpr int size = 128, finer = 3, fine = size * finer;
constexpr int line = size / 32 * finer, border = line + 2 * finer;

// Where the game's camera has a point: to the right, upwards, away.
Vec3 seen(const Vec3& point) {
    // These are the sines and cosines of 45 and 30 degrees: the view is turned by the first and
    // looks down by the second. The point (0, 1, 0) lands at height 0.87 and depth -0.5, so higher
    // things count as nearer.
    constexpr float half = 0.70711f, high = 0.86603f, low = 0.5f;
    const float away = (point.z - point.x) * half;
    return {(point.x + point.z) * half, point.y * high + away * low, away * high - point.y * low};
}

class Sight {
public:
    explicit Sight(const Page& page) : page_(page), pixels_(fine * fine, Vec4(0)), away_(fine * fine, 1e9f) {}

    void draw(const std::array<Vec3, 3>& at, const std::array<Vec2, 3>& uv) {
        const Vec2 p(at[0]), q = Vec2(at[1]) - p, r = Vec2(at[2]) - p;
        const float area = q.x * r.y - q.y * r.x;
        // Triangles seen edge-on cover nothing and would divide by zero below. The sign of the
        // area cancels out in j and k, so both sides of a triangle are drawn.
        if (std::abs(area) < 1e-6f) return;
        const Vec2 low = glm::min(p, glm::min(p + q, p + r)), high = glm::max(p, glm::max(p + q, p + r));
        for (int y = std::max(0, static_cast<int>(low.y)); y <= std::min(fine - 1.0f, high.y); y++)
            for (int x = std::max(0, static_cast<int>(low.x)); x <= std::min(fine - 1.0f, high.x); x++) {
                const Vec2 d = Vec2(x, y) + 0.5f - p;
                const float j = (d.x * r.y - d.y * r.x) / area, k = (q.x * d.y - q.y * d.x) / area;
                if (j < 0 || k < 0 || j + k > 1) continue;
                const float away = at[0].z + (at[1].z - at[0].z) * j + (at[2].z - at[0].z) * k;
                // Without perspective, depth is linear across the triangle. On a tie the triangle
                // drawn first stays.
                if (away >= away_[y * fine + x]) continue;
                away_[y * fine + x] = away;
                pixels_[y * fine + x] =
                    Vec4(Vec3(page_.at(uv[0] + (uv[1] - uv[0]) * j + (uv[2] - uv[0]) * k)), 1);
            }
    }

    void outline(const Vec3& ink) {
        // Looks at a copy, or fresh ink would itself attract more ink.
        const std::vector<Vec4> before = pixels_;
        for (int y = 0; y < fine; y++)
            for (int x = 0; x < fine; x++)
                if (before[y * fine + x].a == 0 && isNear(before, x, y)) pixels_[y * fine + x] = Vec4(ink, 1);
    }

    // Each pixel of the picture is the mean of some of the fine ones.
    std::string png() const {
        std::vector<Vec4> picture;
        // Heights grow upwards but a PNG starts with its top row, so rows are taken from the last
        // to the first.
        for (int y = size; y-- > 0;)
            for (int x = 0; x < size; x++) {
                Vec4 sum(0);
                for (int i = 0; i < finer * finer; i++)
                    sum += pixels_[(y * finer + i / finer) * fine + x * finer + i % finer];
                // The color is divided by the covered share only, so empty pixels do not darken
                // the rim: with 3 of 9 covered it is the mean of those 3, at an alpha of a third.
                picture.push_back(sum.a > 0 ? Vec4(Vec3(sum) / sum.a, sum.a / (finer * finer)) : Vec4(0));
            }
        return pngFrom(size, size, picture);
    }

private:
    static bool isNear(const std::vector<Vec4>& pixels, int x, int y) {
        for (int j = std::max(y - line, 0); j <= std::min(y + line, fine - 1); j++)
            for (int i = std::max(x - line, 0); i <= std::min(x + line, fine - 1); i++)
                if (pixels[j * fine + i].a > 0 && (i - x) * (i - x) + (j - y) * (j - y) <= line * line)
                    return true;
        return false;
    }

    const Page& page_;
    std::vector<Vec4> pixels_;
    std::vector<float> away_;
};

}  // namespace

std::string iconOf(const std::vector<std::vector<Piece>>& parts, size_t material, const Page& page,
                   const Vec3& ink) {
    std::vector<const Piece*> pieces;
    Vec3 low(1e9f), high(-1e9f);
    for (const std::vector<Piece>& part : parts)
        for (const Piece& piece : part) {
            if (piece.material != material) continue;
            pieces.push_back(&piece);
            for (const Vec3& position : piece.positions) {
                low = glm::min(low, seen(position));
                high = glm::max(high, seen(position));
            }
        }
    // The longer side fills the frame: an extent of 2 gives 348 / 2 = 174. The minimum avoids
    // dividing by zero, and with no matching piece the icon simply stays empty.
    const float scale = (fine - 2 * border) / std::max({high.x - low.x, high.y - low.y, 1e-3f});
    const Vec2 middle = Vec2(low + high) / 2.0f;
    Sight sight(page);
    for (const Piece* piece : pieces)
        for (size_t i = 0; i < piece->triangles.size(); i += 3) {
            std::array<Vec3, 3> at;
            std::array<Vec2, 3> uv;
            for (int j = 0; j < 3; j++) {
                const uint32_t corner = piece->triangles[i + j];
                const Vec3 point = seen(piece->positions[corner]);
                at[j] = Vec3((Vec2(point) - middle) * scale + fine / 2.0f, point.z);
                uv[j] = piece->uvs[corner];
            }
            sight.draw(at, uv);
        }
    sight.outline(ink);
    return sight.png();
}

}  // namespace wrenholt::models
