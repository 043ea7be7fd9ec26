#include "core/startup/singleton.h"

#include <vector>

#include "tessel/base/type_name.h"

namespace wrenholt {
namespace {

std::vector<std::function<void()>>& ends() {
    static std::vector<std::function<void()>> list;
    return list;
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
    const std::string name = tessel::typeName(type);
    throw tessel::ApplicationError(fmt::format(
        "You are attempting to reinitialse singleton class '{0}'. Use static field '{1}' instead.", name,
        name + ".instance"));
}

}  // namespace wrenholt
