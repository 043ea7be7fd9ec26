// Classes and enumeration values by name, for what files and server answers name in text.
// The tables are filled at start by whoever owns them; none fills itself.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "tessel/base/errors.h"

namespace tessel {

// Stands for one class: its name and the class it derives from, as the table knows them.
class ClassToken {
public:
    ClassToken(std::string name, const ClassToken* parent) : name_(std::move(name)), parent_(parent) {}

    const std::string& name() const { return name_; }
    const ClassToken* parent() const { return parent_; }
    bool isOrDerives(const ClassToken& other) const {
        return this == &other || (parent_ && parent_->isOrDerives(other));
    }

private:
    std::string name_;
    const ClassToken* parent_;
};

// Makes objects of classes below Base by name. Tokens stay where they are for the life of the table.
template <class Base, class... Args>
class ClassTable {
public:
    using Maker = std::function<std::shared_ptr<Base>(Args...)>;

    template <class T>
    const ClassToken& add(std::string name, const ClassToken* parent = nullptr) {
        return add(
            std::move(name), [](Args... args) { return std::make_shared<T>(args...); }, parent);
    }
    // A class without a maker only serves as a parent.
    const ClassToken& add(std::string name, Maker maker, const ClassToken* parent = nullptr) {
        auto [place, isNew] = classes_.try_emplace(name, Entry{{name, parent}, std::move(maker)});
        if (!isNew) throw ArgumentError("The class " + name + " is registered already");
        return place->second.token;
    }

    const ClassToken* find(std::string_view name) const {
        auto found = classes_.find(name);
        return found == classes_.end() ? nullptr : &found->second.token;
    }
    // Null for a name that is unknown or can't be made.
    std::shared_ptr<Base> make(std::string_view name, Args... args) const {
        auto found = classes_.find(name);
        return found == classes_.end() || !found->second.make ? nullptr : found->second.make(args...);
    }
    std::shared_ptr<Base> make(const ClassToken& token, Args... args) const {
        return make(token.name(), args...);
    }

private:
    struct Entry {
        ClassToken token;
        Maker make;
    };
    std::map<std::string, Entry, std::less<>> classes_;
};

}  // namespace tessel
