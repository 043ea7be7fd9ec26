// A class of objects that make things out of others, as a factory does.
#pragma once

namespace wrenholt {

class ICanProduce {
public:
    virtual ~ICanProduce() = default;
    virtual bool canProduce(int productId) const = 0;
};

}  // namespace wrenholt
