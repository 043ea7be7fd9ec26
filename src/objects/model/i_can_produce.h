// A class of objects that make things out of others, as a factory does.
#pragma once

namespace wrenholt {

class ICanProduce {
public:
    virtual ~ICanProduce() = default;
    virtual bool canProduce(int productId) const = 0;
    // Only factories are found as producers on the estate, not a post that trades.
    virtual bool isFactory() const = 0;
};

}  // namespace wrenholt
