// A sound, decoded whole. Reading one takes a while, so it belongs on the pool:
//
//     Jobs::instance().run([name, file] { return SoundClip::read(name, file); },
//                          [this](std::shared_ptr<const SoundClip> clip) { ... });
#pragma once

#include <memory>
#include <string>
#include <string_view>

namespace tessel {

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

    SoundClip(std::string name, float length) : name_(std::move(name)), length_(length) {}

    std::string name_;
    float length_;
    unsigned buffer_ = 0;  // where the device keeps the samples
};

}  // namespace tessel
