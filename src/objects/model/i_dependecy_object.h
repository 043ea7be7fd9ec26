// A class of objects without which others can't be had, as pets need their house.
#pragma once

namespace wrenholt {

struct ItemMeta;

class IDependecyObject {
public:
    virtual ~IDependecyObject() = default;
    // Whether it has room for one more of these.
    virtual bool getStatus(const ItemMeta& dependent) const = 0;
    // One more has come.
    virtual void onDependencyCreate(const ItemMeta& dependent) = 0;
};

}  // namespace wrenholt
