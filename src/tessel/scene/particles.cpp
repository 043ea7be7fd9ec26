/*
 * Moves the particles of one effect through the world and draws them as squares that face the
 * camera. Each update moves the living, drops the dead and then starts new ones, which are moved
 * at once by the part of the frame they have already lived; the flow is thus even at any frame
 * rate. Drawing changes none of this: it derives size, colour and picture from the age of each
 * particle and fills two lists that are kept between pictures.
 */
#include "tessel/scene/particles.h"

#include <numbers>

#include "tessel/gfx/draw_list.h"

namespace tessel {
namespace {

// Without a lower limit, a duration of 0 would make the loop in update() take steps of no length
// and never end.
constexpr float shortestRound = 0.001f;

// The value at this share of the way through an evenly spread list.
template <class T, class Mix>
T along(const std::vector<T>& values, float share, T none, Mix mix) {
    if (values.empty()) return none;
    const float place = share * float(values.size() - 1);
    // For three values and a share of 0.75 the place is 1.5: halfway between the second and the
    // third. At the very end both indices name the last value.
    const size_t from = size_t(place), to = std::min(from + 1, values.size() - 1);
    return mix(values[from], values[to], place - float(from));
}

Color mixColors(const Color& from, const Color& to, float share) {
    const Vec4 mixed = glm::mix(toVec4(from), toVec4(to), share);
    return {mixed.r, mixed.g, mixed.b, mixed.a};
}

float mixNumbers(float from, float to, float share) {
    return glm::mix(from, to, share);
}

// Neighbouring seeds would begin with nearly the same numbers.
std::minstd_rand scattered(uint32_t seed) {
    // The product wraps at 32 bits: seeds 1 and 2 become 2654435769 and 1013904242.
    return std::minstd_rand(seed * 2654435769u);
}

}  // namespace

Particles::Particles(ParticleSettings settings, MaterialList materials)
    : Renderer(Steps::particles), settings_(std::move(settings)) {
    setMaterials(std::move(materials));
    setSeed(uint32_t(id()));
}

// Only the settings and what the base copies come along. Living particles and the clock do not,
// and the seed is taken from id() again, so one given to setSeed() is not carried over.
Particles::Particles(const Particles& other) : Renderer(other), settings_(other.settings_) {
    setSeed(uint32_t(id()));
}

// Also takes the random numbers back to their start. play() does not, so an effect that shall
// repeat itself needs its seed set again before each play().
void Particles::setSeed(uint32_t seed) {
    if (playing_) return;
    seed_ = seed;
    random_ = scattered(seed);
}

void Particles::play() {
    if (playing_) return;
    playing_ = true;
    time_ = 0;
    waiting_ = 0;
}

void Particles::stop() {
    playing_ = false;
}

void Particles::disabled() {
    Renderer::disabled();
    // Whoever comes back later must not find old particles in the air, nor wait for them for ever.
    particles_.clear();
    // A looping effect keeps its place in the round and goes on from there with the next update.
    if (!settings_.loop) playing_ = false;
}

void Particles::update(float frameTime) {
    // The old ones move before new ones are started, since launch() has already moved those by
    // their own age.
    for (Particle& particle : particles_)
        move(particle, frameTime);
    std::erase_if(particles_, [](const Particle& particle) { return particle.age >= particle.life; });
    const float duration = std::max(settings_.duration, shortestRound);
    // A frame may reach across the end of a round. With a duration of 1, a time of 0.9 and a frame
    // of 0.3, the first pass emits for 0.1 seconds, which ended 0.2 ago, and a looping effect
    // spends the other 0.2 in the next round.
    for (float left = frameTime; playing_ && left > 0;) {
        const float seconds = std::min(left, duration - time_);
        left -= seconds;
        emit(seconds, left);
        if (time_ < duration) continue;
        time_ = 0;
        playing_ = settings_.loop;
    }
}

void Particles::move(Particle& particle, float seconds) const {
    particle.age += seconds;
    particle.turn += particle.spin * seconds;
    particle.velocity.y -= settings_.gravity * seconds;
    // Dividing slows a particle without ever turning it back, however long the step: a drag of 2
    // over half a second halves the speed.
    particle.velocity /= 1 + settings_.drag * seconds;
    if (particle.curve != 0) {
        const float turn = glm::radians(particle.curve) * seconds;
        // Turns the flight around the vertical axis. Both lines need the old x and z, hence the
        // copy.
        const Vec3 before = particle.velocity;
        particle.velocity.x = before.x * std::cos(turn) - before.z * std::sin(turn);
        particle.velocity.z = before.x * std::sin(turn) + before.z * std::cos(turn);
    }
    particle.position += particle.velocity * seconds;
}

// Starts those that come within these seconds, which ended `ago` seconds before the end of the frame.
void Particles::emit(float seconds, float ago) {
    // The start of the span counts and its end does not, so a burst on the border of two frames
    // comes once.
    const float end = time_ + seconds;
    for (const ParticleBurst& burst : settings_.bursts)
        if (burst.time >= time_ && burst.time < end)
            for (int i = 0; i < burst.count; i++)
                launch(end - burst.time + ago);
    time_ = end;

    // With 0.5 waiting, a rate of 20 and 0.1 seconds, 2.5 are due: two start, aged 0.075 and 0.025
    // seconds, and 0.5 waits on. Whole ones beyond the limit are dropped, not saved up. At a rate
    // of 0 less than one is due, so the division is not reached.
    const float due = waiting_ + settings_.rate * seconds;
    const int count = int(std::min(due, float(settings_.most)));
    for (int i = 0; i < count; i++)
        launch((due - float(i + 1)) / settings_.rate + ago);
    waiting_ = due - std::floor(due);
}

void Particles::launch(float age) {
    if (int(particles_.size()) >= settings_.most) return;
    const Mat4& matrix = object().transform().matrix();
    Particle particle;
    const Vec3 place(random() - 0.5f, random() - 0.5f, random() - 0.5f);
    particle.position = transformPoint(matrix, place * settings_.area);
    particle.velocity = transformDirection(matrix, startDirection()) * random(settings_.speed);
    // The squares grow with the object's scale, of which only the x axis counts.
    particle.size = random(settings_.size) * glm::length(Vec3(matrix[0]));
    particle.turn = random(settings_.turn);
    particle.spin = random(settings_.spin);
    particle.life = random(settings_.life);
    if (settings_.curve.most > 0) particle.curve = random(settings_.curve) * (random() < 0.5f ? -1.0f : 1.0f);
    // random() can give exactly 1, which would lead past the last colour.
    if (const auto count = float(settings_.colors.size()); count > 0)
        particle.color = settings_.colors[size_t(std::min(random() * count, count - 1))];
    // One whose life is over within this very frame is never added.
    move(particle, age);
    if (particle.age < particle.life) particles_.push_back(particle);
}

// Anywhere within the spread, everywhere equally likely.
Vec3 Particles::startDirection() {
    const float around = random() * 2 * std::numbers::pi_v<float>;
    // Equal steps of the cosine cover equal areas of a sphere, so this is mixed and not the angle.
    // A spread of 0 leaves only straight ahead, 90 a half sphere, 180 all of it.
    const float narrowest = std::cos(glm::radians(std::min(settings_.spread, 180.0f)));
    const float ahead = glm::mix(narrowest, 1.0f, random());
    const float aside = std::sqrt(std::max(1 - ahead * ahead, 0.0f));
    return transformDirection(rotationFrom(anglesTowards(settings_.direction)),
                              {std::cos(around) * aside, std::sin(around) * aside, ahead});
}

float Particles::random() {
    return float(random_() - random_.min()) / float(random_.max() - random_.min());
}

float Particles::random(const Between& range) {
    return glm::mix(range.least, range.most, random());
}

float Particles::sizeOf(const Particle& particle) const {
    return particle.size * along(settings_.sizeOverLife, particle.age / particle.life, 1.0f, mixNumbers);
}

Box Particles::worldBox() const {
    Box box;
    for (const Particle& particle : particles_) {
        // The box must hold the square however it is turned and from wherever it is seen, so it
        // reaches as far as a corner in every direction.
        const Vec3 reach(sizeOf(particle) * 0.7072f);  // half a diagonal
        box.add(Box{particle.position - reach, particle.position + reach});
    }
    return box;
}

void Particles::addTo(DrawList& list) const {
    if (particles_.empty() || materials().empty() || !materials()[0]) return;
    // The rows of the view's rotation are the camera's axes in the world; transposed, the first
    // two columns are right and up.
    const Mat4 fromCamera = glm::transpose(list.view().toCamera);
    vertices_.clear();
    triangles_.clear();
    addQuads(vertices_, triangles_, Vec3(fromCamera[0]), Vec3(fromCamera[1]));
    list.add(Triangles{vertices_, triangles_}, *materials()[0], worldBox());
}

void Particles::addQuads(std::vector<Vertex>& vertices, std::vector<uint32_t>& triangles, const Vec3& right,
                         const Vec3& up) const {
    for (const Particle& particle : particles_) {
        // The indices build on the vertices already there, so they must be added before this
        // particle's own corners.
        for (uint32_t index : {0, 1, 2, 2, 1, 3})
            triangles.push_back(vertices.size() + index);
        for (const Vertex& corner : cornersOf(particle, right, up))
            vertices.push_back(corner);
    }
}

std::array<Vertex, 4> Particles::cornersOf(const Particle& particle, const Vec3& right,
                                           const Vec3& up) const {
    const float share = particle.age / particle.life;
    const float half = 0.5f * sizeOf(particle);
    const uint32_t color =
        packed(settings_.color * particle.color * along(settings_.colorOverLife, share, Color(), mixColors));
    const float turn = glm::radians(particle.turn);
    const Vec3 x = (right * std::cos(turn) + up * std::sin(turn)) * half;
    const Vec3 y = (up * std::cos(turn) - right * std::sin(turn)) * half;

    const int cells = settings_.columns * settings_.rows;
    // With 4 columns, 2 rows and one round, a share of 0.7 gives cell 5: second column, lower row.
    // The remainder starts each further round at the first cell.
    const int cell = int(share * float(cells) * float(settings_.rounds)) % cells;
    const Vec2 cellSize(1.0f / float(settings_.columns), 1.0f / float(settings_.rows));
    const Vec2 corner =
        cellSize * Vec2(cell % settings_.columns, settings_.rows - 1 - cell / settings_.columns);

    // The order of the corners belongs to the indices in addQuads(), whose two triangles share the
    // second and third.
    return {{{particle.position - x - y, corner, color},
             {particle.position + x - y, corner + Vec2(cellSize.x, 0), color},
             {particle.position - x + y, corner + Vec2(0, cellSize.y), color},
             {particle.position + x + y, corner + cellSize, color}}};
}

}  // namespace tessel
