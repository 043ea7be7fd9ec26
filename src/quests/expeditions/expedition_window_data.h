// An expedition and an order as windows see them. Both go with their season, so windows hold them by handles.
#pragma once

#include "core/data/geometry.h"
#include "objects/model/item_icon_data.h"
#include "quests/expeditions/traveller_expedition_order.h"
#include "ui/windows/windows.h"

namespace wrenholt {

class TravellerExpeditionBase;

struct TravellerWindowNames {
    static constexpr Windows::Name PREPARE_EXPEDITION = Windows::TravellerPrepareWindow,
                                   START_EXPEDITION = Windows::TravellerStartExpeditionWindow,
                                   ACTIVE_EXPEDITION = Windows::TravellerExpeditionWindow,
                                   MAP = Windows::TravellerMapWindow,
                                   REWARD_WINDOW = Windows::VisitFriendBonusWindow;
};

enum class TravellerExpeditionColor { PURPLE, YELLOW, WHITE };
enum class TravellerExpeditionIconType { FACE, TRANSPORT, DONE_MARK };

class TravellerExpeditionWindowData : public tessel::Trackable {
public:
    static constexpr const char* EXPEDITION_PARAM_NAME = "expedition";

    explicit TravellerExpeditionWindowData(TravellerExpeditionBase& expedition)
        : expeditionItem(expedition) {}
    // What a window was opened with. May be null.
    static TravellerExpeditionWindowData* among(const ParametersCollection& parameters) {
        return parameters.get<TravellerExpeditionWindowData*>(EXPEDITION_PARAM_NAME);
    }

    const std::string& id() const;
    const std::string& description() const;
    bool isPrepare() const;
    bool isActive() const;
    bool isDone() const;
    int64_t timeToFinishSec() const;  // -1 unless it is on its way and has time left
    Vec2 iconDisplacement() const;    // in percent of the map
    TravellerExpeditionColor expeditionColor() const;
    TravellerExpeditionIconType iconType() const;
    std::string complexityKey() const;
    std::string complexityTextColor() const;

    // A tap on the map: the window of its state, or why there is none.
    void openWindow();
    void openGrandExpeditionWindow();
    void showInfoWindow() { show(TravellerWindowNames::START_EXPEDITION); }
    void showPrepareWindow() { show(TravellerWindowNames::PREPARE_EXPEDITION); }
    void showActiveWindow() { show(TravellerWindowNames::ACTIVE_EXPEDITION); }

    TravellerExpeditionBase& expeditionItem;

private:
    void show(Windows::Name window);
    void showSelected();
};

// All but isThere() count on the order being there.
struct ExpeditionOrderWindowData {
    tessel::Handle<TravellerExpeditionOrder> order;
    TravellerExpeditionBase* expedition = nullptr;  // lives as long as the order

    bool isThere() const { return order.get() != nullptr; }
    TravellerExpeditionOrderState state() const { return order->state(); }
    bool isGolden() const { return order->isGolden(); }
    bool isDeclined() const { return order->isDeclined(); }
    int64_t timeToGoldenTickSec() const { return order->timeToGoldenTick(); }
    int64_t timeToDiclineSec() const { return order->timeToDecline(); }
    bool isNewState() const { return order->isNew; }
    void setIsNewState(bool isNew) const { order->isNew = isNew; }
    TaskBase* task() const { return order->task(); }
    // Its points, then what its task gives.
    std::vector<RewardData> getRewards() const;
};

// The traveller says a text.
void travellerSays(const std::string& text, std::function<void()> onClose = {});

}  // namespace wrenholt
