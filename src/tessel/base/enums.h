// Enumeration values to and from text. An enumeration that wants it lists its names once:
//
//     template <>
//     inline constexpr auto tessel::enumNames<Wrap> =
//         std::to_array<tessel::EnumName<Wrap>>({{Wrap::repeat, "repeat"}, {Wrap::clamp, "clamp"}});
#pragma once

#include <array>
#include <optional>
#include <string_view>

namespace tessel {

template <class Enum>
struct EnumName {
    Enum value;
    std::string_view name;
};

template <class Enum>
inline constexpr std::array<EnumName<Enum>, 0> enumNames{};

bool equalIgnoringCase(std::string_view one, std::string_view other);  // for ASCII letters

// Empty for a value without a name.
template <class Enum>
std::string_view enumText(Enum value) {
    for (const auto& entry : enumNames<Enum>)
        if (entry.value == value) return entry.name;
    return {};
}

// The case of letters does not matter.
template <class Enum>
std::optional<Enum> enumFromText(std::string_view text) {
    for (const auto& entry : enumNames<Enum>)
        if (equalIgnoringCase(entry.name, text)) return entry.value;
    return std::nullopt;
}

}  // namespace tessel
