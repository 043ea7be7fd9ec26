/*
 * Turns the JSON description of an effect into ParticleSettings. The result starts with its
 * defaults, and a family of overloads, picked by the type of the target, writes over them in
 * place. The larger ones rest on the smaller: a list reads its bursts, a burst its numbers.
 * Numbers are held within limits on the way in.
 */
#include "tessel/scene/particle_settings.h"

#include "tessel/data/html_color.h"
#include "tessel/data/json.h"

namespace tessel {
namespace {

constexpr float endless = 1e6f;

// Each of these keeps the value where the file says nothing.

void read(const Json& json, float& value, float least = -endless) {
    if (json.exists()) value = std::clamp(json.asFloat(), least, endless);
}

void read(const Json& json, int& value, int least) {
    if (json.exists()) value = std::clamp(json.asInt(), least, 100'000);
}

void read(const Json& json, Vec3& value) {
    for (int axis = 0; axis < 3; axis++)
        read(json[axis], value[axis]);
}

void read(const Json& json, Between& value, float least = -endless) {
    // The lower end goes first and then bounds the upper one: [0.5, 1] gives 0.5 to 1, a plain 3
    // gives 3 to 3, and [2, 1] gives 2 to 2.
    read(json.isArray() ? json[0] : json, value.least, least);
    if (json.exists()) value.most = value.least;
    read(json[1], value.most, value.least);
}

void read(const Json& json, Color& value) {
    value = readHtmlColor(json.asText()).value_or(value);
}

void read(const Json& json, ParticleBurst& burst) {
    read(json["time"], burst.time, 0);
    read(json["count"], burst.count, 0);
}

template <class T>
void read(const Json& json, std::vector<T>& values) {
    // An entry takes its place before it is read, so an unreadable colour stays in the list as a
    // default one.
    for (const Json& each : json)
        read(each, values.emplace_back());
}

}  // namespace

ParticleSettings particleSettings(const Json& json) {
    ParticleSettings settings;
    read(json["area"], settings.area);
    read(json["rate"], settings.rate, 0);
    read(json["bursts"], settings.bursts);
    read(json["duration"], settings.duration, 0);
    settings.loop = json["loop"].asBool();
    read(json["most"], settings.most, 0);
    read(json["life"], settings.life, 0);
    read(json["speed"], settings.speed);
    read(json["direction"], settings.direction);
    read(json["spread"], settings.spread, 0);
    read(json["gravity"], settings.gravity);
    read(json["drag"], settings.drag, 0);
    read(json["curve"], settings.curve, 0);
    read(json["size"], settings.size, 0);
    read(json["turn"], settings.turn);
    read(json["spin"], settings.spin);
    read(json["color"], settings.color);
    read(json["colors"], settings.colors);
    read(json["sizeOverLife"], settings.sizeOverLife);
    read(json["colorOverLife"], settings.colorOverLife);
    // At least 1, because drawing divides by columns and rows and takes a remainder by their
    // product.
    read(json["columns"], settings.columns, 1);
    read(json["rows"], settings.rows, 1);
    read(json["rounds"], settings.rounds, 1);
    return settings;
}

}  // namespace tessel
