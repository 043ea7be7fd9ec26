// A JSON value: what definitions, server answers and settings are read from and written to.
//
//     Json settings = Json::parse(text);
//     float speed = settings["crane"]["speed"].asFloat();             // 0 where anything is missing
//     int delay = settings["crane"]["delay"].orElse(5).asInt();
//     for (const Json& item : settings["items"]) ...                  // elements, or the values of members
//     for (const auto& [name, item] : settings["items"].members()) ...
//
//     Json answer = Json::object({{"id", 7}, {"tags", Json::array({"new", "blue"})}});
//     answer.set("name", "Tom");
//     answer.child("place").set("x", 3);                              // made if it isn't there
//     send(answer.write());
//
// Reading never fails and never changes anything: what isn't there is a missing value, which has no children
// and reads as 0, false and an empty text. Members keep their order. A copy costs next to nothing, as copies
// share their content until one of them is changed; so keep any part of a document by value.
#pragma once

#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>
#include <utility>

namespace tessel {

class Json {
public:
    using Member = std::pair<std::string, Json>;
    class Iterator;
    class Members;

    Json() = default;
    Json(std::nullptr_t) : kind_(Kind::null) {}
    Json(std::same_as<bool> auto value) : kind_(Kind::boolean), payload_{value} {}
    template <std::integral Integer>
    requires(!std::same_as<Integer, bool>) Json(Integer value)
        : kind_(Kind::integer), payload_{static_cast<int64_t>(value)} {
        if (!std::in_range<int64_t>(value)) *this = static_cast<double>(value);
    }
    Json(float value);  // written as short as the float itself: 0.1f gives 0.1
    Json(double value) : kind_(Kind::real), payload_{.real = value} {}
    Json(const char* text) : Json(std::string(text)) {}
    Json(std::string_view text) : Json(std::string(text)) {}
    Json(std::string text);

    static Json array(std::initializer_list<Json> elements = {});
    // From any list: Json::array(names).
    template <class List>
    static Json array(const List& list) {
        Json result = array();
        for (const auto& element : list)
            result.add(element);
        return result;
    }
    static Json object(std::initializer_list<Member> members = {});

    // A text that isn't JSON is logged, without its content, and gives a missing value.
    static Json parse(std::string_view text);
    // Without any blanks.
    std::string write() const;

    Json(const Json& other) : kind_(other.kind_), payload_(other.payload_) {
        if (hasContent()) hold();
    }
    Json(Json&& other) noexcept
        : kind_(std::exchange(other.kind_, Kind::missing)), payload_(other.payload_) {}
    Json& operator=(Json other) noexcept {
        std::swap(kind_, other.kind_);
        std::swap(payload_, other.payload_);
        return *this;
    }
    ~Json() {
        if (hasContent()) release();
    }

    bool exists() const { return kind_ != Kind::missing; }  // a null does
    bool isNull() const { return kind_ == Kind::null; }
    bool isBool() const { return kind_ == Kind::boolean; }
    bool isNumber() const { return kind_ == Kind::integer || kind_ == Kind::real; }
    bool isText() const { return kind_ == Kind::text; }
    bool isArray() const { return kind_ == Kind::array; }
    bool isObject() const { return kind_ == Kind::object; }

    // A number, or a text that holds one. Whole numbers are cut toward zero and kept within their type.
    // Anything else reads as 0.
    int asInt() const;
    int64_t asLong() const;
    float asFloat() const { return static_cast<float>(asDouble()); }
    double asDouble() const;
    // False are false, "false" in any case, the empty text, null and what is missing. All else is true, even
    // 0.
    bool asBool() const;
    // Numbers as short as they go, "True" or "False", "null", and the JSON of arrays and objects.
    std::string asText() const;

    // This value, or the other one where this is missing.
    Json orElse(Json other) const { return exists() ? *this : std::move(other); }

    // How many elements or members there are.
    size_t size() const;
    bool empty() const { return size() == 0; }

    bool has(std::string_view name) const { return (*this)[name].exists(); }
    Json operator[](std::string_view name) const;
    Json operator[](const char* name) const { return (*this)[std::string_view(name)]; }
    Json operator[](const std::string& name) const { return (*this)[std::string_view(name)]; }
    // An element of an array. In an object, the member that has the number as its name.
    Json operator[](std::integral auto number) const { return at(static_cast<int64_t>(number)); }

    Iterator begin() const;
    Iterator end() const;
    // Pairs of name and value; none if this is no object.
    Members members() const;

    // These make the value an object or an array if it is anything else.
    void set(std::string_view name, Json value);
    void add(Json value);
    // The member itself, to be changed where it is: an object if it was missing.
    Json& child(std::string_view name);
    void remove(std::string_view name);

    // Members must have the same order.
    bool operator==(const Json& other) const;

private:
    enum class Kind : uint8_t { missing, null, boolean, integer, real, text, array, object };
    // What a text, an array or an object holds, with the number of values that share it.
    struct Content;
    struct Text;
    struct Array;
    struct Object;
    union Payload {
        int64_t integer;
        double real;
        Content* content;
    };

    Json(Kind kind, Content* content) : kind_(kind), payload_{.content = content} {}

    bool hasContent() const { return kind_ >= Kind::text; }
    void hold() const;
    void release();
    template <class Type>
    const Type& content() const;
    template <class Type>
    Type& writable();
    Json at(int64_t number) const;
    const Json& element(size_t index) const;
    void writeTo(std::string& result) const;

    Kind kind_ = Kind::missing;
    Payload payload_{};
};

class Json::Iterator {
public:
    using value_type = Json;
    using difference_type = std::ptrdiff_t;

    Iterator() = default;
    Iterator(const Json* parent, size_t index) : parent_(parent), index_(index) {}

    const Json& operator*() const { return parent_->element(index_); }
    const Json* operator->() const { return &**this; }
    Iterator& operator++() {
        ++index_;
        return *this;
    }
    Iterator operator++(int) { return {parent_, index_++}; }
    bool operator==(const Iterator& other) const { return index_ == other.index_; }

private:
    const Json* parent_ = nullptr;
    size_t index_ = 0;
};

// Keeps what it runs over, so a loop may change the value it came from.
class Json::Members {
public:
    explicit Members(Json object) : object_(std::move(object)) {}

    const Member* begin() const;
    const Member* end() const { return begin() + (object_.isObject() ? object_.size() : 0); }

private:
    Json object_;
};

inline Json::Iterator Json::begin() const {
    return {this, 0};
}
inline Json::Iterator Json::end() const {
    return {this, size()};
}
inline Json::Members Json::members() const {
    return Members(*this);
}

}  // namespace tessel
