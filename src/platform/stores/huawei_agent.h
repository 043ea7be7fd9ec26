// The Huawei store's payment service. This is its stand-in. The store itself tells the game server of a
// payment, and goes on trying at later starts until the server has heard.
#pragma once

#include "platform/stores/stand_in_store.h"

namespace wrenholt {

class HuaweiAgent : public StandInStore {
public:
    static constexpr int HMSAGENT_SUCCESS = 0, HMSAGENT_CANCELED = 30000;
    // Where the stand-in tells the estate server.
    static constexpr std::string_view NOTICE_URL = "api/huawei/stand_in_payment";

    struct Product {
        std::string productNo, name, desc, currency;
        std::string price;  // with the currency's code in it
    };
    using OnResult = std::function<void(int code)>;

    bool init();
    void connect(OnResult onResult);
    void checkUpdate(OnResult onResult);
    // Requests are objects with the store's names for their fields.
    void getProductDetails(const tessel::Json& request,
                           std::function<void(const std::vector<Product>&)> onList);
    static std::string getStringForSign(const tessel::Json& payRequest);
    void productPay(const tessel::Json& payRequest, std::function<void(int code, bool hasPayInfo)> onResult);

    // The server has heard of a payment of an earlier run.
    std::function<void()> onLatePayment;

private:
    void tellServer(const Sale& sale, std::function<void(bool hasHeard)> onEnd);
};

}  // namespace wrenholt
