/*
 * Implements a value that keeps numbers and booleans in itself, and a text, an array or an object
 * in a counted block on the heap. Copying raises the count with hold(), destroying lowers it with
 * release(), and the last holder deletes the block. Before set(), add(), child() and remove()
 * change anything, writable() gives the value a block of its own, so that other copies keep what
 * they had. Reading functions look at the kind before they touch the block and have a fallback for
 * kinds that don't fit. write() walks the tree recursively into a single string.
 */
#include "tessel/data/json.h"

#include <atomic>
#include <cmath>
#include <limits>
#include <vector>

#include "tessel/base/enums.h"
#include "tessel/data/numbers.h"
#include "tessel/data/ordered_map.h"
#include "tessel/data/unicode.h"

namespace tessel {

struct Json::Content {
    std::atomic<uint32_t> holders{1};

    Content() = default;
    // Leaves the count out on purpose: a copied block starts with one holder, however many the old
    // one has.
    Content(const Content&) {}
};
struct Json::Text : Content {
    static constexpr Kind kind = Kind::text;
    std::string value;
};
struct Json::Array : Content {
    static constexpr Kind kind = Kind::array;
    std::vector<Json> value;
};
struct Json::Object : Content {
    static constexpr Kind kind = Kind::object;
    OrderedMap<std::string, Json> value;
};

namespace {

// Kept within the type, where a plain cast would give anything.
template <class Integer>
Integer cut(double value) {
    if (std::isnan(value)) return 0;
    // The largest number itself may not be a double, the one above it is.
    if (value >= -static_cast<double>(std::numeric_limits<Integer>::min()))
        return std::numeric_limits<Integer>::max();
    if (value <= static_cast<double>(std::numeric_limits<Integer>::min()))
        return std::numeric_limits<Integer>::min();
    return static_cast<Integer>(value);
}

}  // namespace

void Json::hold() const {
    // Needs no ordering, since the caller already holds the block and it can't vanish meanwhile.
    payload_.content->holders.fetch_add(1, std::memory_order_relaxed);
}

void Json::release() {
    // fetch_sub gives the count before, so more than 1 means that others remain. The ordering lets
    // the last holder see what the others did before it deletes.
    if (payload_.content->holders.fetch_sub(1, std::memory_order_acq_rel) > 1) return;
    // Content has no virtual destructor, so the block must be deleted as the type it was made as.
    if (isText())
        delete static_cast<Text*>(payload_.content);
    else if (isArray())
        delete static_cast<Array*>(payload_.content);
    else
        delete static_cast<Object*>(payload_.content);
}

template <class Type>
const Type& Json::content() const {
    // Unchecked: the caller must have made sure that the kind fits Type.
    return *static_cast<const Type*>(payload_.content);
}

// The content as this kind, held by nobody else.
template <class Type>
Type& Json::writable() {
    // A value of another kind is dropped for an empty block. A shared one is copied one level
    // deep: its children go on sharing their own blocks until they are changed themselves.
    if (kind_ != Type::kind)
        *this = Json(Type::kind, new Type());
    else if (payload_.content->holders.load(std::memory_order_acquire) > 1)
        *this = Json(Type::kind, new Type(content<Type>()));
    return *static_cast<Type*>(payload_.content);
}

Json::Json(float value) : Json(widened(value)) {}

Json::Json(std::string text) : Json(Kind::text, new Text()) {
    static_cast<Text*>(payload_.content)->value = std::move(text);
}

Json Json::array(std::initializer_list<Json> elements) {
    Json result(Kind::array, new Array());
    result.writable<Array>().value = elements;
    return result;
}

Json Json::object(std::initializer_list<Member> members) {
    Json result(Kind::object, new Object());
    result.writable<Object>().value = members;
    return result;
}

int Json::asInt() const {
    // A double holds each int exactly, and larger numbers stop at the ends: 5000000000 gives
    // 2147483647.
    return cut<int>(asDouble());
}

int64_t Json::asLong() const {
    if (kind_ == Kind::integer) return payload_.integer;
    // Tried before the double, which is exact only up to 2^53 and would read "9007199254740993" as
    // one less. A text such as "2.7" is meant to fall through and gives 2.
    if (isText())
        if (auto whole = readNumber<int64_t>(content<Text>().value)) return *whole;
    return cut<int64_t>(asDouble());
}

double Json::asDouble() const {
    if (kind_ == Kind::integer) return static_cast<double>(payload_.integer);
    if (kind_ == Kind::real) return payload_.real;
    // Booleans aren't numbers here: true reads as 0.
    return isText() ? readNumber<double>(content<Text>().value).value_or(0) : 0;
}

bool Json::asBool() const {
    if (isBool()) return payload_.integer != 0;
    // Empty arrays and objects are true as well.
    if (!isText()) return exists() && !isNull();
    const std::string& text = content<Text>().value;
    return !text.empty() && !equalIgnoringCase(trimmed(text), "false");
}

std::string Json::asText() const {
    switch (kind_) {
        case Kind::missing:
            return {};
        case Kind::null:
            return "null";
        case Kind::boolean:
            return payload_.integer ? "True" : "False";
        case Kind::integer:
            return numberText(payload_.integer);
        case Kind::real:
            return numberText(payload_.real);
        case Kind::text:
            return content<Text>().value;
        default:
            return write();
    }
}

size_t Json::size() const {
    if (isArray()) return content<Array>().value.size();
    return isObject() ? content<Object>().value.size() : 0;
}

Json Json::operator[](std::string_view name) const {
    const Json* member = isObject() ? content<Object>().value.find(name) : nullptr;
    return member ? *member : Json();
}

Json Json::at(int64_t number) const {
    // A negative number becomes a huge size_t in an array, past its end, and so gives a missing
    // value.
    return isObject() ? (*this)[numberText(number)] : element(static_cast<size_t>(number));
}

const Json& Json::element(size_t index) const {
    // Lives as long as the program, so the reference returned for a bad index stays valid. Values
    // without elements have size 0 and end up here too.
    static const Json missing;
    if (index >= size()) return missing;
    return isArray() ? content<Array>().value[index] : (content<Object>().value.begin() + index)->second;
}

const Json::Member* Json::Members::begin() const {
    // Null for an empty object, where there is no first member to point at; end() then adds 0 and
    // the loop doesn't run.
    return object_.isObject() && !object_.empty() ? &*object_.content<Object>().value.begin() : nullptr;
}

void Json::set(std::string_view name, Json value) {
    // The value comes as a copy, so an object can be set into itself: the copy makes the block
    // shared, writable() makes a new one, and no circle arises.
    writable<Object>().value.set(std::string(name), std::move(value));
}

void Json::add(Json value) {
    writable<Array>().value.push_back(std::move(value));
}

Json& Json::child(std::string_view name) {
    Json& member = writable<Object>().value[name];
    // A new member starts as missing and becomes an object; one that exists, even a null, stays as
    // it is. Use the reference before copying this value again, as the copy would share the block
    // it points into and change with it.
    if (!member.exists()) member = object();
    return member;
}

void Json::remove(std::string_view name) {
    // Asking first keeps a name that isn't there from copying a shared block or turning a number
    // into an object.
    if (has(name)) writable<Object>().value.remove(name);
}

bool Json::operator==(const Json& other) const {
    // Both views must agree: 1 equals 1.0, the whole part alone would make 1.5 equal 1, and the
    // double alone would make 9007199254740993 equal 9007199254740992.
    if (isNumber() && other.isNumber()) return asDouble() == other.asDouble() && asLong() == other.asLong();
    if (kind_ != other.kind_) return false;
    switch (kind_) {
        case Kind::boolean:
            return payload_.integer == other.payload_.integer;
        case Kind::text:
            return content<Text>().value == other.content<Text>().value;
        case Kind::array:
            return content<Array>().value == other.content<Array>().value;
        case Kind::object:
            return content<Object>().value == other.content<Object>().value;
        default:
            return true;
    }
}

std::string Json::write() const {
    std::string result;
    writeTo(result);
    return result;
}

static void writeText(std::string_view text, std::string& result) {
    constexpr std::string_view hex = "0123456789abcdef";
    result += '"';
    for (char letter : text) {
        // Unsigned, so that the bytes of UTF-8 letters count as 128 and more and pass unchanged;
        // as negative numbers they would look like control characters.
        auto code = static_cast<unsigned char>(letter);
        if (letter == '"' || letter == '\\')
            (result += '\\') += letter;
        else if (code >= 0x20)
            result += letter;
        else if (letter == '\n')
            result += "\\n";
        else
            (result += "\\u00") += {hex[code >> 4], hex[code & 15]};
    }
    result += '"';
}

void Json::writeTo(std::string& result) const {
    bool first = true;
    auto separate = [&] {
        // Puts a comma before each element but the first.
        if (!std::exchange(first, false)) result += ',';
    };
    if (isObject()) {
        result += '{';
        for (const auto& [name, value] : content<Object>().value) {
            separate();
            writeText(name, result);
            result += ':';
            value.writeTo(result);
        }
        result += '}';
    } else if (isArray()) {
        result += '[';
        for (const Json& value : content<Array>().value) {
            separate();
            value.writeTo(result);
        }
        result += ']';
    } else if (isText()) {
        writeText(content<Text>().value, result);
    } else if (isBool()) {
        // JSON wants lower case, where asText() would give "True".
        result += asBool() ? "true" : "false";
    } else if (isNumber() && std::isfinite(asDouble())) {
        result += asText();
    } else {
        // Besides null itself, this covers missing values, and infinities and NaN, which JSON
        // can't write.
        result += "null";
    }
}

}  // namespace tessel
