// The fields of others that were visited last. To read a whole estate takes long, and many may come to see
// the same one at once.
#pragma once

#include <functional>
#include <list>
#include <string>

#include "core/data/xml_element.h"

namespace wrenholt {

class Players;

class VisitedFields {
public:
    // As it is at this second. It is read again if the host has done something since, and is only for
    // looking.
    XmlElement get(Players& players, const std::string& host, int64_t second,
                   const std::function<XmlElement()>& read);

private:
    struct Field {
        std::string state;  // a mark of all that it was read from
        int64_t second;
        XmlElement element;
    };

    std::list<Field> latest_;
};

}  // namespace wrenholt
