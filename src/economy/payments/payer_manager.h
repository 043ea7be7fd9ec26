// What kind of payer the player is: when he last paid and how much, and which of his diamonds were bought. It
// chooses whom a set is offered to, and tells the statistics. Nothing that he has depends on it.
#pragma once

#include "core/startup/singleton.h"
#include "economy/payments/payer_data.h"

namespace wrenholt {

class GameAction;

class PayerManager : public Singleton<PayerManager> {
public:
    enum class FirstPurchase { no, yes };

    // Reads "payer_data".
    void loadState(const GameAction& action);
    bool isLoaded() const { return isLoaded_; }
    const PayerData& payerData() const { return payerData_; }

    // ---- His last payment. A month has four weeks ----
    bool isPayer() const { return payerData_.lastPayTime != -1; }
    bool isActivePayer() const { return isPayer() && !paidBefore(1); }
    bool isPayer1to2WeekAgo() const { return paidBefore(1) && !paidBefore(2); }
    bool isPayer2to3WeekAgo() const { return paidBefore(2) && !paidBefore(3); }
    bool isPayer3to4WeekAgo() const { return paidBefore(3) && !paidBefore(4); }
    bool isPayer1to2MonthAgo() const { return paidBefore(4) && !paidBefore(8); }
    bool isPayer2to3MonthAgo() const { return paidBefore(8) && !paidBefore(12); }
    bool isPayer3MonthAgo() const { return paidBefore(12); }
    // His estate is at least so many weeks old.
    static bool isDauFirstWeeks(int weeks);

    // A purchase has been granted.
    void updatePays(int money);
    void addPremiumHashValue(float amount, std::string_view trackLabelStatsItem,
                             std::string_view trackActionSource, float money, int transactionType);
    // The newest diamonds are spent first.
    void removePremiumHashValue(float amount, std::string_view trackLabelStatsItem,
                                std::string_view trackActionSource);

    // ---- Once a day, when the server asks for it ----
    void sentDailyPayerStats(FirstPurchase firstPurchase) const;
    static void sentDailyDauStats();
    static void sentDailyActionStatus();
    static void sendAuthStats();

private:
    bool paidBefore(int weeks) const;
    void updatePayerGroup(int money);
    void log(std::string_view start) const;

    PayerData payerData_;
    bool isLoaded_ = false;
};

}  // namespace wrenholt
