// The till behind every phone's store. It sells at the catalogue's prices, asks in a box, takes no money, and
// remembers what was paid until the game has finished it.
#pragma once

#include <optional>
#include <vector>

#include "platform/services/service_stand_in.h"

namespace wrenholt {

// A product as a store describes it.
struct ProductDetail {
    std::string name, desc;
    float price = 0;
    std::string serviceID, currencyForm;
};

class StandInStore : public ServiceStandIn {
public:
    // What a token was paid for; empty if it is none of this store's. For the estate server.
    static std::string productOfToken(std::string_view token);

protected:
    struct Sale {
        std::string serviceID, token, developerPayload;
    };

    StandInStore() : ServiceStandIn("store") {}

    static std::optional<ProductDetail> describe(const std::string& serviceID);
    // What is paid and unfinished isn't sold again, but handed over again. With `garbage` it is paid too.
    void sell(const std::string& serviceID, const std::string& developerPayload,
              std::function<void(Outcome, const Sale&)> onEnd);
    std::vector<Sale> unfinished() const;
    void finish(const std::string& token);
};

}  // namespace wrenholt
