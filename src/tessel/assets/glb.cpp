/*
 * Splits the file into its JSON document and its binary chunk, then follows numbers from one to
 * the other: an accessor names a buffer view, and the view names a stretch of bytes. elements()
 * checks an accessor as a whole and notes where its numbers lie; the public readers then fetch
 * them one by one through Elements::number(), which makes a double of whatever type is stored.
 * Nothing is copied out of the binary chunk until then. Each failed check throws a FormatError, so
 * no reader returns half a result.
 */
#include "tessel/assets/glb.h"

#include <cstring>
#include <limits>

#include "tessel/base/errors.h"

namespace tessel {
namespace {

// Copies the bytes instead of casting the pointer, since a place in the file needn't be aligned
// for the type.
template <class Type>
Type read(std::string_view bytes, size_t at) {
    if (at > bytes.size() || bytes.size() - at < sizeof(Type)) throw FormatError("it ends too early");
    Type value;
    std::memcpy(&value, bytes.data() + at, sizeof(Type));
    return value;
}

// Compares by subtracting, because start + size could overflow and pass for a small number. The
// first test keeps the subtraction from going below zero.
std::string_view part(std::string_view bytes, size_t start, size_t size) {
    if (start > bytes.size() || size > bytes.size() - start) throw FormatError("it points outside of itself");
    return bytes.substr(start, size);
}

size_t position(const Json& number) {
    const int64_t value = number.asLong();
    if (value < 0) throw FormatError("it holds a negative place");
    return static_cast<size_t>(value);
}

// The codes of glTF's componentType. They count up from 5120 but leave out 5124, so unsignedInt is
// set by hand and real is 5126.
enum NumberType { signedByte = 5120, byte, signedShort, unsignedShort, unsignedInt = 5125, real };

size_t sizeOf(int type) {
    switch (type) {
        case signedByte:
        case byte:
            return 1;
        case signedShort:
        case unsignedShort:
            return 2;
        case unsignedInt:
        case real:
            return 4;
        default:
            throw FormatError("it holds numbers of an unknown type");
    }
}

size_t widthOf(const std::string& shape) {
    if (shape == "SCALAR") return 1;
    if (shape == "VEC2") return 2;
    if (shape == "VEC3") return 3;
    if (shape == "VEC4") return 4;
    if (shape == "MAT4") return 16;
    throw FormatError("it holds elements of an unknown shape");
}

}  // namespace

Glb::Glb(std::string_view file) {
    constexpr uint32_t isJson = 0x4E4F534A, isBinary = 0x004E4942;
    if (!file.starts_with("glTF") || read<uint32_t>(file, 4) != 2)
        throw FormatError("it is no binary glTF 2 file");
    // Chunks follow the header of 12 bytes, each with 8 bytes of size and type before its content:
    // one of 100 bytes at 12 is followed by the next at 120. The first of either type counts, and
    // others are passed over. A size that leads past the end throws in part().
    for (size_t at = 12; at + 8 <= file.size();) {
        const auto size = read<uint32_t>(file, at), type = read<uint32_t>(file, at + 4);
        const std::string_view chunk = part(file, at + 8, size);
        if (type == isJson && !document_.exists()) document_ = Json::parse(chunk);
        if (type == isBinary && bytes_.empty()) bytes_ = chunk;
        at += 8 + size_t(size);
    }
    if (!document_.isObject()) throw FormatError("it has no document");
}

// The number itself has to exist too, so an accessor without a bufferView is refused here.
std::string_view Glb::view(const Json& number) const {
    const Json view = document_["bufferViews"][number.asInt()];
    if (!number.exists() || !view.exists()) throw FormatError("it names bytes that aren't there");
    return part(bytes_, position(view["byteOffset"]), position(view["byteLength"]));
}

// The count is checked against the bytes before any reader reserves memory for it, by dividing so
// that a huge count can't overflow. With 100 bytes, elements of 12 and a stride of 32, (100 - 12)
// / 32 is 2, so 3 elements fit; a fourth would end at 108.
Glb::Elements Glb::elements(const Json& number) const {
    const Json accessor = document_["accessors"][number.asInt()];
    if (!number.exists() || !accessor.exists() || accessor.has("sparse"))
        throw FormatError("it names elements that aren't there");
    const Json viewNumber = accessor["bufferView"];
    std::string_view bytes = view(viewNumber);
    // An offset past the end is cut to the end, as remove_prefix() may not go further. No bytes
    // are left then, and any count above 0 fails below.
    bytes.remove_prefix(std::min(position(accessor["byteOffset"]), bytes.size()));

    Elements elements;
    elements.type = accessor["componentType"].asInt();
    elements.width = widthOf(accessor["type"].asText());
    elements.normalized = accessor["normalized"].asBool();
    elements.count = position(accessor["count"]);
    const size_t size = sizeOf(elements.type) * elements.width;
    // Never less than the element itself, so a stride of 0 means that elements lie close together:
    // 12 bytes apart for a VEC3 of floats. It also keeps the division below from dividing by zero.
    elements.stride = std::max(position(document_["bufferViews"][viewNumber.asInt()]["byteStride"]), size);
    // All are inside the file, so their number is a sane one too.
    if (elements.count > 0 &&
        (bytes.size() < size || (elements.count - 1) > (bytes.size() - size) / elements.stride))
        throw FormatError("it has fewer elements than it says");
    elements.bytes = bytes;
    return elements;
}

// Normalized integers are divided by the greatest value of their type, so an unsigned byte of 51
// becomes 0.2. Signed types reach one step further down: -128 / 127 is a little below -1 and is
// raised to -1.
double Glb::Elements::number(size_t element, size_t place) const {
    const size_t at = element * stride + place * sizeOf(type);
    auto scaled = [&](auto value) {
        return normalized ? std::max(double(value) / std::numeric_limits<decltype(value)>::max(), -1.0)
                          : double(value);
    };
    switch (type) {
        case signedByte:
            return scaled(read<int8_t>(bytes, at));
        case byte:
            return scaled(read<uint8_t>(bytes, at));
        case signedShort:
            return scaled(read<int16_t>(bytes, at));
        case unsignedShort:
            return scaled(read<uint16_t>(bytes, at));
        case unsignedInt:
            return scaled(read<uint32_t>(bytes, at));
        // Only real is left, since sizeOf() has thrown for unknown types.
        default:
            break;
    }
    // Places that are no numbers would spread through everything they touch.
    const float value = read<float>(bytes, at);
    if (!std::isfinite(value)) throw FormatError("it holds numbers that are none");
    return value;
}

// With `missing` as (0, 0, 0, 1), a VEC3 gets 1 as its fourth number. Of wider elements the first
// four numbers are taken.
std::vector<Vec4> Glb::vectors(const Json& accessor, const Vec4& missing) const {
    const Elements from = elements(accessor);
    std::vector<Vec4> vectors(from.count, missing);
    for (size_t i = 0; i < from.count; i++)
        for (size_t place = 0; place < std::min<size_t>(from.width, 4); place++)
            vectors[i][place] = static_cast<float>(from.number(i, place));
    return vectors;
}

// Takes the first number of each element, whatever its width.
std::vector<float> Glb::floats(const Json& accessor) const {
    const Elements from = elements(accessor);
    std::vector<float> numbers(from.count);
    for (size_t i = 0; i < from.count; i++)
        numbers[i] = static_cast<float>(from.number(i, 0));
    return numbers;
}

// Clamped before the cast, which is undefined for a double outside the range: -3 becomes 0.
// Fractions are cut off.
std::vector<uint32_t> Glb::integers(const Json& accessor) const {
    const Elements from = elements(accessor);
    std::vector<uint32_t> numbers(from.count);
    for (size_t i = 0; i < from.count; i++)
        numbers[i] = static_cast<uint32_t>(std::clamp(from.number(i, 0), 0.0, 4294967295.0));
    return numbers;
}

// Four numbers fill each first index in turn, so number 13 lands in [3][1]. The width is checked
// first, as a narrower element would be read on into its neighbours.
std::vector<Mat4> Glb::matrices(const Json& accessor) const {
    const Elements from = elements(accessor);
    if (from.width != 16) throw FormatError("it has no matrices where they belong");
    std::vector<Mat4> matrices(from.count);
    for (size_t i = 0; i < from.count; i++)
        for (int place = 0; place < 16; place++)
            matrices[i][place / 4][place % 4] = static_cast<float>(from.number(i, place));
    return matrices;
}

}  // namespace tessel
