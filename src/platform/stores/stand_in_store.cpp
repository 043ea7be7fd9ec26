/*
 * Does the selling that the store classes share: it looks up a product among the game's costs,
 * asks the player, and keeps a record of what he paid for. The record is a JSON object from token
 * to developer payload, and an entry lives from the payment until finish(). The token carries the
 * product's id, so a whole Sale can be rebuilt from one entry. The derived classes decide when a
 * sale is finished.
 */
#include "platform/stores/stand_in_store.h"

#include "core/data/string_helper.h"
#include "core/localization/language_helper.h"
#include "core/startup/shortcuts.h"
#include "economy/payments/payment_set.h"
#include "economy/payments/payments_set_manager.h"
#include "tessel/data/coding.h"
#include "tessel/data/format.h"
#include "ui/windows/message_window_descriptor.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

using tessel::Json;

namespace {

constexpr std::string_view tokenStart = "stand-in:";

void askToPay(const ProductDetail& product, const std::function<void(bool isAgreed)>& onAnswer) {
    // The set that is being paid for names the goods better than the cost does, if there is one.
    const PaymentSet* set = PaymentsSetManager::instance().payInvokeInstance();
    const std::string goods = set ? set->getPaymentTitle(1) : product.name;
    // Every comma ends up with one space after it: "a,b, c" becomes "a,b,c" and then "a, b, c".
    // Closing the window without an answer counts as a refusal.
    const MessageWindowDescriptor question = {
        .type = MessageWindowType::ASK,
        .titleText = localized("uiLocalStoreTitle"),
        .descriptionText = tessel::formatText(
            localized("msgLocalStoreQuestion"),
            StringHelper::replaceAll(StringHelper::replaceAll(goods, ", ", ","), ",", ", "),
            LanguageHelper::formatCurrency(product.price)),
        .button1Text = localized("btnBuy"),
        .button1Action = [=] { onAnswer(true); },
        .button2Text = localized("btnCancel"),
        .button2Action = [=] { onAnswer(false); },
        .unansweredAction = [=] { onAnswer(false); }};
    WindowProvider::showWindow(Windows::MessageWindow, {{"wndDescriptor", question}});
}

}  // namespace

// After tokenStart comes the product's id, a colon and a GUID. Cutting at the last colon keeps ids
// that have colons themselves: "shop:gold:GUID" gives "shop:gold". A token with another start
// gives an empty string.
std::string StandInStore::productOfToken(std::string_view token) {
    if (!token.starts_with(tokenStart)) return {};
    token.remove_prefix(tokenStart.size());
    return std::string(token.substr(0, token.rfind(':')));
}

// Cost values are in hundredths, so 499 becomes 4.99. The name of the cost serves as both name and
// description, and the first cost with this service id wins.
std::optional<ProductDetail> StandInStore::describe(const std::string& serviceID) {
    const PaymentsSetManager& payments = PaymentsSetManager::instance();
    for (const std::string& cost : payments.getCostNames())
        if (payments.getServiceValueByName(cost) == serviceID)
            return ProductDetail{cost, cost, static_cast<float>(payments.getCostValueByName(cost, 1)) / 100,
                                 serviceID, "USD"};
    return {};
}

void StandInStore::sell(const std::string& serviceID, const std::string& developerPayload,
                        std::function<void(Outcome, const Sale&)> onEnd) {
    const auto end = [=, this](Outcome outcome, const Sale& sale) {
        reply(outcome, [=](Outcome told) { onEnd(told, sale); });
    };
    // Something paid for but not finished is handed out again without a question or a second
    // payment. It keeps its first payload, and the new developerPayload is ignored.
    for (const Sale& sale : unfinished())
        if (sale.serviceID == serviceID) return end(Outcome::works, sale);
    const std::optional<ProductDetail> product = describe(serviceID);
    if (!product) return end(Outcome::fail, {});

    askToPay(*product, firstAnswer(this, [=, this](bool isAgreed) {
        const Outcome outcome =
            isAgreed ? call("purchase", Json::array({serviceID, developerPayload})) : Outcome::cancel;
        // Garbage goes on from here like works: the payment is recorded, and only the answer is
        // spoilt.
        if (outcome == Outcome::cancel || outcome == Outcome::fail) return end(outcome, {});
        const std::string token = fmt::format("{}{}:{}", tokenStart, serviceID, tessel::makeGuid());
        // Read again now and not before the question, so sales recorded while it was open aren't
        // overwritten. The entry is stored before end(), so whoever hears of the sale can finish
        // it.
        Json sales = kept();
        sales.set(token, developerPayload);
        keep(sales);
        end(outcome, {serviceID, token, developerPayload});
    }));
}

std::vector<StandInStore::Sale> StandInStore::unfinished() const {
    std::vector<Sale> sales;
    for (const auto& [token, payload] : kept().members())
        sales.push_back({productOfToken(token), token, payload.asText()});
    return sales;
}

// Until this is called, sell() goes on handing out the same sale for its product instead of asking
// for a new payment.
void StandInStore::finish(const std::string& token) {
    Json sales = kept();
    sales.remove(token);
    keep(sales);
}

}  // namespace wrenholt
