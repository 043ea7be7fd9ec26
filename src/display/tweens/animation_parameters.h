// What an animation is given. What has no value of its own for being left out must be there, and be of
// the right kind.
#pragma once

#include "core/data/parameters_collection.h"
#include "display/objects/ijx_object.h"
#include "tessel/base/errors.h"

namespace wrenholt {

class AnimationParameters {
public:
    explicit AnimationParameters(const ParametersCollection& parameters) : parameters_(parameters) {}

    template <class T>
    T value(std::string_view name) const {
        const Parameter& found = find(name);
        if (!found.is<T>())
            throw tessel::ArgumentError(fmt::format("The animation's '{}' is of another type", name));
        return found.get<T>({});
    }
    Ref<IJXObject> view(std::string_view name) const { return find(name).get<IJXObject*>(nullptr); }
    // Whole numbers will do.
    float number(std::string_view name) const {
        return find(name).is<int>() ? static_cast<float>(value<int>(name)) : value<float>(name);
    }
    float number(std::string_view name, float ifMissing) const {
        return parameters_.contains(name) ? number(name) : ifMissing;
    }

private:
    const Parameter& find(std::string_view name) const {
        if (const Parameter* found = parameters_.find(name)) return *found;
        throw tessel::ArgumentError(fmt::format("The animation needs to know its '{}'", name));
    }

    const ParametersCollection& parameters_;
};

}  // namespace wrenholt
