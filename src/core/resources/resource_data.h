// What a resource became: an object of any type, shared by everybody who uses it.
#pragma once

#include <any>
#include <memory>

#include "tessel/base/errors.h"

namespace wrenholt {

class ResourceData {
public:
    ResourceData() = default;
    template <class T>
    ResourceData(std::shared_ptr<T> object) : object_(std::move(object)) {}

    // Throws ArgumentError for an object of another type.
    template <class T>
    const std::shared_ptr<T>& get() const {
        if (const auto* object = std::any_cast<std::shared_ptr<T>>(&object_)) return *object;
        throw tessel::ArgumentError("The resource is of another type");
    }

private:
    std::any object_;
};

}  // namespace wrenholt
