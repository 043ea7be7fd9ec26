// The client of a service that takes reports. This is its stand-in, which sends nothing. Its settings may
// give it a "remoteConfigs" object, an "abTestingId" and an "abTestingVariantId".
#pragma once

#include "platform/services/service_stand_in.h"

namespace wrenholt {

class ReportsClient : public ServiceStandIn {
public:
    explicit ReportsClient(std::string service) : ServiceStandIn(std::move(service)) {}

    void send(const std::string& operation, std::initializer_list<tessel::Json> arguments) const {
        if (call(operation, tessel::Json::array(arguments)) == Outcome::fail)
            throw tessel::ApplicationError(name() + " has refused " + operation);
    }

    // Missing until they are ready.
    tessel::Json remoteConfigs() const { return setting("remoteConfigs"); }
    std::string abTestingId() const { return setting("abTestingId").asText(); }
    std::string abTestingVariantId() const { return setting("abTestingVariantId").asText(); }
};

}  // namespace wrenholt
