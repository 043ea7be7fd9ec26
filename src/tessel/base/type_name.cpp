/*
 * Demangles a type's name and keeps what follows the last colon, or the mangled name if demangling
 * fails.
 */
#include "tessel/base/type_name.h"

#include <cstdlib>
#include <cxxabi.h>
#include <memory>

namespace tessel {

std::string typeName(const std::type_info& type) {
    int status = 0;
    std::unique_ptr<char, void (*)(void*)> text(abi::__cxa_demangle(type.name(), nullptr, nullptr, &status),
                                                std::free);
    const std::string name = text ? text.get() : type.name();
    // Without a colon, npos + 1 wraps to 0 and the whole name stays.
    return name.substr(name.rfind(':') + 1);
}

}  // namespace tessel
