// What windows, events and taps are given: values of any type by name, in the order in which they came.
//
//     ParametersCollection parameters{{"target", garden}, {"quantity", 3}, {"windowType", "shop"}};
//     if (ObjectBase* target = parameters.get<ObjectBase*>("target")) ...     // null once the object is gone
//     int quantity = parameters.get("quantity", 1);                           // 1 if it is no number either
//
// Nothing is converted but number to number within whole ones and within others. An object that can be
// watched is held by a handle, and is found by its own class and by its bases.
#pragma once

#include <any>
#include <concepts>
#include <initializer_list>
#include <string>
#include <string_view>
#include <type_traits>

#include "tessel/base/handle.h"
#include "tessel/data/ordered_map.h"

namespace wrenholt {

// A Handle, or a class that derives from one.
template <class T>
concept HoldsHandle = requires(T* value) {
    []<class Object>(const tessel::Handle<Object>*) {}(value);
};

class Parameter {
public:
    Parameter() = default;
    template <class T>
    Parameter(const tessel::Handle<T>& handle) : Parameter(handle.get()) {}
    template <class T>
    requires(!std::same_as<T, Parameter> && !HoldsHandle<T>) Parameter(T value) {
        if constexpr (isWatched<T>())
            store(tessel::Handle<tessel::Trackable>(value));
        else if constexpr (std::integral<T> && !std::same_as<T, bool>)
            store(static_cast<int64_t>(value));
        else if constexpr (std::floating_point<T>)
            store(static_cast<double>(value));
        else if constexpr (std::convertible_to<T, std::string_view>)
            store(std::string(std::string_view(value)));
        else
            store(std::move(value));
    }

    template <class T>
    T get(T ifOther) const {
        if constexpr (isWatched<T>()) {
            auto handle = std::any_cast<tessel::Handle<tessel::Trackable>>(&value_);
            T object = handle ? dynamic_cast<T>(handle->get()) : nullptr;
            return object ? object : ifOther;
        } else if constexpr (std::integral<T> && !std::same_as<T, bool>) {
            return read<int64_t>(ifOther);
        } else if constexpr (std::floating_point<T>) {
            return read<double>(ifOther);
        } else {
            return read<T>(std::move(ifOther));
        }
    }

    // Whether get() finds a value of this kind, and not only its fallback.
    template <class T>
    bool is() const {
        if constexpr (std::integral<T> && !std::same_as<T, bool>)
            return value_.type() == typeid(int64_t);
        else if constexpr (std::floating_point<T>)
            return value_.type() == typeid(double);
        else
            return value_.type() == typeid(T);
    }

    // Values without an == of their own, such as callbacks, are never equal.
    bool operator==(const Parameter& other) const { return isEqual_ && isEqual_(value_, other.value_); }

private:
    template <class T>
    static constexpr bool isWatched() {
        using Target = std::remove_pointer_t<T>;
        // Of an unknown class nobody could tell.
        if constexpr (std::is_class_v<Target>) static_assert(sizeof(Target) > 0);
        return std::convertible_to<T, const tessel::Trackable*>;
    }

    template <class T>
    void store(T value) {
        value_ = std::move(value);
        if constexpr (std::equality_comparable<T>)
            isEqual_ = [](const std::any& one, const std::any& other) {
                const T* value = std::any_cast<T>(&other);
                return value && *std::any_cast<T>(&one) == *value;
            };
    }
    template <class Stored, class T>
    T read(T ifOther) const {
        const Stored* value = std::any_cast<Stored>(&value_);
        return value ? static_cast<T>(*value) : std::move(ifOther);
    }

    std::any value_;
    bool (*isEqual_)(const std::any&, const std::any&) = nullptr;
};

class ParametersCollection : public tessel::OrderedMap<std::string, Parameter> {
public:
    using OrderedMap::OrderedMap;

    template <class T>
    T get(std::string_view name, T ifMissing = {}) const {
        const Parameter* parameter = find(name);
        return parameter ? parameter->get(std::move(ifMissing)) : ifMissing;
    }
    std::string get(std::string_view name, const char* ifMissing = "") const {
        return get<std::string>(name, ifMissing);
    }
};

}  // namespace wrenholt
