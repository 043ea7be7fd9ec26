// The name of a class as it stands in the code, without its namespace, for log lines and errors.
#pragma once

#include <string>
#include <typeinfo>

namespace tessel {

std::string typeName(const std::type_info& type);

}  // namespace tessel
