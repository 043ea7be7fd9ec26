/*
 * Samples a model's clips into poses at even times. clipsOf settles "like", lays out the times
 * that the tracks of a clip share, and asks poseAt for a pose at each of them, made of keyed rows
 * and a sine wave. Resting tracks are added last, since they need the finished walk clip.
 */
#include "models/motion.h"

#include <cmath>
#include <fmt/format.h>
#include <numbers>

#include "models/words.h"
#include "tessel/math/angles.h"

namespace wrenholt::models {

namespace {

constexpr float samplesPerSecond = 20;

// The value at a time between rows of [time, value...], gently out of and into each of them.
Vec3 keyed(const Words& words, const char* word, float time, const Vec3& otherwise) {
    const Json& rows = words[word];
    if (rows.is_null()) return otherwise;
    auto at = [&](size_t i) {
        const Json& row = rows[i];
        if (!row.is_array() || (row.size() != 4 && row.size() != 2))
            words.fail(fmt::format("needs rows of a time and one or three numbers for \"{}\"", word));
        // A row [0.5, 2] stands for 2 on all three axes.
        const float x = row[1].get<float>();
        return std::pair(row[0].get<float>(),
                         row.size() == 2 ? Vec3(x) : Vec3(x, row[2].get<float>(), row[3].get<float>()));
    };
    if (!rows.is_array() || rows.empty()) words.fail(fmt::format("needs rows for \"{}\"", word));
    // Rows have to be sorted by time. Starting with the first row as its own predecessor gives its
    // value to earlier times; after the last row, the last value stays.
    auto [before, value] = at(0);
    for (size_t i = 0; i < rows.size(); i++) {
        const auto [after, next] = at(i);
        if (after >= time)
            return after > before ? glm::mix(value, next, glm::smoothstep(before, after, time)) : next;
        before = after;
        value = next;
    }
    return value;
}

Pose poseAt(const Words& words, float time, float length) {
    // Counted in full turns: "start" 0.25 and "times" 2 make 1.25 halfway through, where the wave
    // is at its peak. With a whole number of times the wave ends as it began.
    const float turns = words.number("start", 0) + words.number("times", 1) * time / length;
    const float wave = std::sin(turns * 2 * std::numbers::pi_v<float>);
    Pose pose;
    pose.offset = keyed(words, "at", time, Vec3(0)) + words.vector("heave", Vec3(0)) * wave;
    const Vec3 angles = keyed(words, "turn", time, Vec3(0)) + words.vector("swing", Vec3(0)) * wave +
                        words.vector("spin", Vec3(0)) * turns;
    pose.turn = glm::quat_cast(glm::mat3(tessel::rotationFrom(angles)));
    // The pulse is a share of the keyed size: 0.1 swings between 0.9 and 1.1 times it.
    pose.size = keyed(words, "size", time, Vec3(1)) * (1.0f + words.vector("pulse", Vec3(0)) * wave);
    return pose;
}

// A part stays as the last clip left it, so whoever stops walking would stand with one leg in the air.
void restWhatWalks(std::vector<Clip>& clips) {
    const auto walk = std::ranges::find(clips, "walk", &Clip::name);
    if (walk == clips.end()) return;
    // The walk clip passes through here too, but has each of its own parts already, so its tracks
    // don't grow while they are being read.
    for (Clip& clip : clips)
        for (const Track& walking : walk->tracks)
            if (std::ranges::count(clip.tracks, walking.part, &Track::part) == 0)
                clip.tracks.push_back({walking.part, std::vector<Pose>(clip.times.size()), true});
}

}  // namespace

std::vector<Clip> clipsOf(const Model& model) {
    std::vector<Clip> clips;
    for (const auto& [name, given] : model.clips.items()) {
        const std::string what = model.name + ", clip " + name + ",";
        Json json = given;
        if (given.contains("like")) {
            const std::string like = given["like"].get<std::string>();
            if (!model.clips.contains(like))
                throw std::runtime_error(what + " is like \"" + like + "\", which is no clip");
            // Taken as the recipe gives it, so the order of clips doesn't matter, but what that
            // clip itself gets through "like" isn't followed.
            json = model.clips[like];
            json.merge_patch(given);
        }
        const Words words(json, what, {"like", "length", "parts"});
        // The lower limit also keeps poseAt from dividing by zero.
        const float length = std::clamp(words.number("length", 1), 0.1f, 60.0f);
        Clip clip{name};
        const int steps = std::max(1, static_cast<int>(std::lround(length * samplesPerSecond)));
        // Both ends are sampled: a length of 1 makes 20 steps and 21 times.
        for (int i = 0; i <= steps; i++)
            clip.times.push_back(length * i / steps);
        for (const auto& [part, motion] : words["parts"].items()) {
            auto found = std::ranges::find(model.parts, part, &Part::name);
            if (found == model.parts.end()) continue;
            const Words moves(motion, what + " part " + part + ",",
                              {"at", "turn", "size", "swing", "spin", "heave", "pulse", "times", "start"});
            // Tracks know their part by its index, so the model's parts must keep their order from
            // here on.
            Track track{static_cast<int>(found - model.parts.begin())};
            for (float time : clip.times)
                track.poses.push_back(poseAt(moves, time, length));
            clip.tracks.push_back(std::move(track));
        }
        // Dropped before the resting tracks are added, which would otherwise fill a clip that
        // moves nothing in this model.
        if (!clip.tracks.empty()) clips.push_back(std::move(clip));
    }
    restWhatWalks(clips);
    return clips;
}

}  // namespace wrenholt::models
