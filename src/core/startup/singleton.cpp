/*
 * Lists the singletons in place in the order in which their constructors finished, so that
 * whatever a manager asked for while being made comes before it and is ended after it.
 */
#include "core/startup/singleton.h"

#include "tessel/base/type_name.h"

namespace wrenholt {
namespace {

SingletonSet& all() {
    static SingletonSet list;
    return list;
}

}  // namespace

void endSingletons(size_t common) {
    while (all().size() > common) {
        // Off the list first, since a destructor may call instance() and append a new one, which
        // this loop then ends too.
        const auto end = all().back().end;
        all().pop_back();
        end();
    }
}

size_t singletonCount() {
    return all().size();
}

void swapSingletons(SingletonSet& set, size_t common) {
    const auto own = all().begin() + static_cast<std::ptrdiff_t>(common);
    SingletonSet aside(own, all().end());
    // Emptied before the set is placed, or a type that is in both would be left null.
    for (const singletons::Kept& one : aside)
        one.place(nullptr);
    all().erase(own, all().end());
    for (const singletons::Kept& one : set)
        one.place(one.instance);
    all().insert(all().end(), set.begin(), set.end());
    set = std::move(aside);
}

void singletons::keep(const Kept& one) {
    all().push_back(one);
}

void singletons::refuseSecond(const std::type_info& type) {
    const std::string name = tessel::typeName(type);
    throw tessel::ApplicationError(fmt::format(
        "You are attempting to reinitialse singleton class '{0}'. Use static field '{1}' instead.", name,
        name + ".instance"));
}

}  // namespace wrenholt
