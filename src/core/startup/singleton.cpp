#include "core/startup/singleton.h"

#include <cstdlib>
#include <cxxabi.h>
#include <vector>

namespace wrenholt {
namespace {

std::vector<std::function<void()>>& ends() {
    static std::vector<std::function<void()>> list;
    return list;
}

// The class name without its namespace.
std::string plainName(const std::type_info& type) {
    int status = 0;
    std::unique_ptr<char, void (*)(void*)> text(abi::__cxa_demangle(type.name(), nullptr, nullptr, &status),
                                                std::free);
    std::string name = text ? text.get() : type.name();
    return name.substr(name.rfind(':') + 1);
}

}  // namespace

void endSingletons() {
    while (!ends().empty()) {
        auto end = std::move(ends().back());
        ends().pop_back();
        end();
    }
}

void singletons::keep(std::function<void()> end) {
    ends().push_back(std::move(end));
}

void singletons::refuseSecond(const std::type_info& type) {
    const std::string name = plainName(type);
    throw tessel::ApplicationError(fmt::format(
        "You are attempting to reinitialse singleton class '{0}'. Use static field '{1}' instead.", name,
        name + ".instance"));
}

}  // namespace wrenholt
