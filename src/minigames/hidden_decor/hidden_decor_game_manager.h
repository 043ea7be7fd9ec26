// The hunt for decorations that are hidden on the estates of neighbours. The server deals the tasks; the
// player taps what they ask for while he visits, is paid for each find, and takes a task's reward when it is
// full. Its icon among the offers leads to the list.
#pragma once

#include <set>

#include "core/commands/command.h"
#include "core/commands/queued_action_object.h"
#include "core/data/url_variables.h"
#include "core/startup/singleton.h"
#include "core/time/renewal_timer.h"
#include "economy/shop/iwindow_linked_object.h"
#include "minigames/hidden_decor/hidden_decor_task.h"
#include "ui/tooltips/object_tooltips.h"

namespace wrenholt {

class ObjectBase;
class XmlElement;

class HiddenDecorGameManager : public Singleton<HiddenDecorGameManager>, public IQueuedActionObject {
public:
    static constexpr std::string_view INFO_TASKS_DATA_ATTR = "tda";
    static constexpr std::string_view INFO_COMMON_TASK_ATTR = "cta";
    static constexpr std::string_view INFO_COST_RESET_TASKS_ATTR = "crta";
    static constexpr std::string_view INFO_NEIGHBORS_IDS_ATTR = "nida";
    static constexpr std::string_view INFO_GIFTS_FOR_NEIGHBORS_ATTR = "gfna";
    static constexpr std::string_view INFO_UNIQUE_DECOR_COUNT_ATTR = "udca";
    static constexpr std::string_view INFO_UNIQUE_DECOR_IDS_ATTR = "udia";
    static constexpr std::string_view INFO_IN_SIGHT_ATTR = "sight";
    static constexpr std::string_view INFO_UPDATE_DAY_TIME_ATTR = "udta";
    static constexpr std::string_view INFO_UPDATE_WEEK_TIME_ATTR = "uwta";

    void loadState(const GameAction& action);
    void saveState(XmlElement& element) const;

    // ---- Who may play ----
    static tessel::Json config();
    static const ItemMeta* gameMeta();
    static int requiredLevelToPlay() { return config()["required_level"].asInt(); }
    static bool isEnoughLevelToPlay();
    static std::string getLockedMessage();
    // There are tasks for him, too.
    bool canHunt() const { return isEnoughLevelToPlay() && !allTasks.empty(); }

    // ---- On a neighbour's estate ----
    void clikOnDecor(const ObjectBase* object, const std::string& userFarmId);
    // The first one that asks for its kind, or null.
    const HiddenDecorTask* connectedTaskWithObject(const ObjectBase& obj) const;
    // How many of it were found; none unless a task asks for it.
    std::optional<ObjectBaseClickTooltipDescriptor> getDecorClickTooltipDescriptor(
        const ObjectBase& decor) const;

    // ---- The list's buttons. Each does nothing unless its rule holds ----
    void completeHiddenTask(const HiddenDecorTask& task);
    void getCommonTaskReward();
    // Whatever it costs.
    bool canResetTasks() const;
    void resetTasks();

    int countCompleteTasks() const;
    int countWaitingTasks() const;
    void addUniqueDecor(int64_t quantity) { uniqueDecorCount += quantity; }

    // ---- Commands ----
    void processLocalTakeInterimAward(GameAction& action);
    void processLocalCompleteTask(GameAction& action);
    void processLocalCompleteCommonTask(GameAction& action);
    void processLocalResetTasks(GameAction& action);
    void processLocalDayTick(GameAction& action);
    void processLocalWeekTick(GameAction& action);
    // Skips a hidden gift, unless a task's first find was at that friend's and he has had none today.
    void processLocalGiveGiftToUser(GameAction& action);
    bool objectActionStatus(const ActionsQueue& queue, std::string_view actionName) const override;

    // An answer may replace all of them, so keep a task's id.
    std::vector<HiddenDecorTask> allTasks;
    std::optional<HiddenDecorTask> commonTask;
    std::vector<std::string> neighborsIDs;  // who has had his gift
    std::vector<int> giftsForNeighbors;
    int hiddenTasksCount = 0;
    int costResetTasks = 0;
    int64_t uniqueDecorCount = 0;
    // What the server has shown him that a find could be.
    std::set<std::string> inSight;

    // Until the server deals new tasks, and a new common one.
    RenewalTimer day{[this] { send(Command::HIDDEN_DAY_TICK); }, "HiddenDecorGameManager_dayTick"};
    RenewalTimer week{[this] { send(Command::HIDDEN_WEEK_TICK); }, "HiddenDecorGameManager_weekTick"};

private:
    struct Signpost : IWindowLinkedObject {
        std::string name() const override { return "hidden_decor_game"; }
        std::vector<SpecialOfferItem> itemsData() const override;
        void openWindow(const SpecialOfferItem& offer) const override;
    };

    void read(const tessel::Json& data);
    HiddenDecorTask* taskOf(const GameAction& action);
    void giveGiftToUser(const std::string& farmId);
    void send(std::string_view command, URLVariables variables = {});

    std::vector<int> uniqueDecorIds_;
    Signpost signpost_;
};

}  // namespace wrenholt
