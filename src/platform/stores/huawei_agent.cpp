/*
 * Translates the outcomes of StandInStore into the codes and flags of the store's own interface. A
 * payment made through productPay() is reported to the game server by tellServer(), and the sale
 * stays among the unfinished ones until an answer with a result comes back. connect() reports
 * whatever is left there again, which is how a payment gets through after a lost connection.
 */
#include "platform/stores/huawei_agent.h"

#include <fmt/ranges.h>
#include <sstream>

#include "core/data/http_request_helper.h"

namespace wrenholt {

using tessel::Json;

// Only an outright failure counts against it: cancel and garbage pass as connected.
bool HuaweiAgent::init() {
    return call("connect") != Outcome::fail;
}

void HuaweiAgent::connect(OnResult onResult) {
    reply(Outcome::works, [=, this](Outcome) {
        // The old sales are reported first, but onResult doesn't wait for the server.
        // onLatePayment may therefore come well after the connection, once for each sale heard.
        for (const Sale& sale : unfinished())
            tellServer(sale, [this](bool hasHeard) {
                if (hasHeard && onLatePayment) onLatePayment();
            });
        onResult(HMSAGENT_SUCCESS);
    });
}

void HuaweiAgent::checkUpdate(OnResult onResult) {
    answer("update", {},
           [=](Outcome outcome) { onResult(outcome == Outcome::works ? HMSAGENT_SUCCESS : -1); });
}

void HuaweiAgent::getProductDetails(const Json& request,
                                    std::function<void(const std::vector<Product>&)> onList) {
    answer("products", request, [=](Outcome outcome) {
        std::vector<Product> products;
        // The numbers come in one string, so "a|b" asks for two products. Unknown ones are
        // skipped, a failure reads as an empty string and gives an empty list, and garbage keeps
        // the products but spoils their prices.
        std::istringstream numbers(outcome == Outcome::fail ? "" : request["productNos"].asText());
        for (std::string number; std::getline(numbers, number, '|');)
            if (const auto known = describe(number))
                products.push_back({number, known->name, known->desc, known->currencyForm,
                                    outcome == Outcome::garbage
                                        ? "?"
                                        : fmt::format("{}{}", known->currencyForm, known->price)});
        onList(products);
    });
}

std::string HuaweiAgent::getStringForSign(const Json& payRequest) {
    std::vector<std::string> fields;
    for (const auto& [field, value] : payRequest.members())
        fields.push_back(field + "=" + value.asText());
    // Sorting makes the string independent of the order of the fields: b = 2 and a = 1 give
    // "a=1&b=2".
    std::ranges::sort(fields);
    return fmt::format("{}", fmt::join(fields, "&"));
}

void HuaweiAgent::productPay(const Json& payRequest, std::function<void(int, bool)> onResult) {
    call("request", payRequest);
    const auto end = [=, this](Outcome outcome, const Sale& sale) {
        if (outcome == Outcome::cancel) return onResult(HMSAGENT_CANCELED, false);
        if (outcome == Outcome::fail) return onResult(-1, false);
        // Paid, but without pay info, and the server isn't told now. The sale remains unfinished,
        // so a later connect() reports it.
        if (outcome == Outcome::garbage) return onResult(HMSAGENT_SUCCESS, false);
        tellServer(sale, [=](bool hasHeard) { onResult(HMSAGENT_SUCCESS, hasHeard); });
    };
    sell(payRequest["productNo"].asText(), payRequest["extReserved"].asText(), end);
}

void HuaweiAgent::tellServer(const Sale& sale, std::function<void(bool)> onEnd) {
    const auto take = [=, this](const Json& response) {
        // Any result closes the sale, even one that isn't OK, while hasHeard is true for OK alone.
        // An answer without a result leaves the sale for the next connect().
        if (response.has("result")) finish(sale.token);
        onEnd(response["result"]["status"].asText() == "OK");
    };
    // The payload must be JSON with a farm_id in it; productPay() takes it from extReserved.
    HttpRequestHelper::makeRequestToGameServer(
        NOTICE_URL,
        {{"farm_id", Json::parse(sale.developerPayload)["farm_id"]}, {"purchase_token", sale.token}},
        whileAlive(this, take), whileAlive(this, [=](const std::string&) { onEnd(false); }));
}

}  // namespace wrenholt
