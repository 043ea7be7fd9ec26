// Finds the files that definitions and layouts name though nothing makes them.
#pragma once

#include <set>

#include "packing.h"

namespace wrenholt {

class References {
public:
    References(const Packing& packing, Faults& faults)
        : packing_(packing), files_(packing.bareNames()), faults_(faults) {}

    // Every text that ends like a file must name one.
    void check(const std::string& path, const Json& value);
    void checkLayout(const std::string& path, const Json& node);
    // An item's model may be several files that begin with its name.
    void checkModels(const Json& items);
    // What a post is fed shows itself by its cursor.
    void checkFood(const Json& items);
    // What models play has particles.
    void checkEffects(const Json& models);

private:
    // An item with "rotationModels" has one for each way in which the player can turn it.
    void checkRotationModels(const std::string& name, const Json& item);

    const Packing& packing_;
    const std::set<std::string> files_;
    Faults& faults_;
};

}  // namespace wrenholt
