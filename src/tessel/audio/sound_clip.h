// A sound, decoded whole. Reading one takes a while, so it belongs on the pool:
//
//     Jobs::instance().run([name, file] { return SoundClip::read(name, file); },
//                          [this](std::shared_ptr<const SoundClip> clip) { ... });
#pragma once

#include <memory>
#include <string>
#include <string_view>

namespace tessel {

struct SoundSamples;

class SoundClip {
public:
    // From the bytes of an MP3, Ogg, FLAC or WAV file. Null for a damaged one, which is logged.
    static std::shared_ptr<const SoundClip> read(std::string name, std::string_view file);
    ~SoundClip();
    SoundClip(const SoundClip&) = delete;

    const std::string& name() const { return name_; }
    float length() const { return length_; }  // exact, in seconds, also without a sound device

private:
    friend class Speaker;

    SoundClip(std::string name, float length);
    // Where this device keeps the samples.
    unsigned bufferOn(const std::shared_ptr<const void>& device) const;

    std::string name_;
    float length_;
    std::string file_;  // for the next device; empty where nobody will ever hear anything
    mutable std::unique_ptr<SoundSamples> samples_;  // until a device has them
    mutable std::weak_ptr<const void> device_;
    mutable unsigned buffer_ = 0;
};

}  // namespace tessel
