// What the objects of the estate tell of themselves to the tooltips over them. Tooltips ask again whenever
// they are refreshed.
#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "core/data/geometry.h"
#include "core/data/parameters_collection.h"
#include "display/views/object_base_popup_descriptor.h"
#include "tessel/base/handle.h"

namespace wrenholt {

class IShopItem;
class ObjectBase;
struct ItemMeta;

// What appears when an object is tapped.
enum class ObjectBaseTooltipType {
    None,
    BuyTooltip,
    ClickTooltip,
    CropsTooltip,
    PostWithGiftTooltip,
    ClickerObject,
    HoldTooltip,
    IconsTooltip,
    MoveTooltip,
    BuildingClickTooltip
};

// A button of a tooltip. It shows the picture of a tool.
struct ObjectBaseActionTooltipItemInfo {
    int64_t quantity = 1;
    bool showLabel = true;  // with the quantity
    std::string iconCursorName;
    float iconWidth = 150, iconHeight = 150;
    bool isEnabled = true;
    bool needsPause = false;  // after any tap, as it costs diamonds
};

// What can be done with an object: choosing one gives the player a tool, which does it to every object that
// he moves over.
//
//     {{.showLabel = false, .iconCursorName = "axe"}, [](ObjectBase& tree) { tree.executeSmartAction(); }}
struct ObjectBaseClickTooltipItemInfo : ObjectBaseActionTooltipItemInfo {
    std::function<void(ObjectBase&)> onOverAction;
};

// A seed that a bed offers. Its quantity is how much of the crop the barn holds.
struct ObjectBaseCropsTooltipItemInfo : ObjectBaseActionTooltipItemInfo {
    static constexpr float ACTION_ICON_WIDTH = 120, ACTION_ICON_HEIGHT = 120;

    int cropId = 0;
    int64_t cost = 0;  // in coins
    Vec3 gardenBedWorldPos = Vec3(0);
    bool showCost = true;
};

// What the buttons around an object do while the player looks for a place for it.
enum class ObjectBaseMoveTooltipType { OnHold, OnBuy };

struct ObjectBaseMoveTooltipActions {
    std::function<void()> onSendToShed = {}, onRotate = {}, onAccept = {}, onCancel = {}, onSell = {};
};

enum class ObjectBaseClickTooltipIndicatorType { Time, Count };

struct ObjectBaseClickTooltipIndicatorDescriptor {
    int64_t currentValue = 0;  // how many there are, or how many seconds are left
    int64_t totalValue = 0;
    ObjectBaseClickTooltipIndicatorType type = ObjectBaseClickTooltipIndicatorType::Time;
    std::string titleText;
    std::string iconUrl;
    std::string fullText = {};  // in place of the values
    std::string itemCountText = {};
};

struct ObjectBaseClickTooltipDescriptor {
    std::vector<ObjectBaseClickTooltipItemInfo> items;  // the tools: three at most, or none is shown
    std::optional<ObjectBaseClickTooltipIndicatorDescriptor> firstIndicatorDescriptor = {};
    std::optional<ObjectBaseClickTooltipIndicatorDescriptor> secondIndicatorDescriptor = {};
};

// Icons that hang over an object, as what is ready to be taken.
enum class ObjectBaseIconsTooltipType { Notification, Reward, Ask };

struct TooltipItemInfo {
    const ItemMeta* itemMeta = nullptr;
    std::string text = {};
    tessel::Handle<ObjectBase> relatedObject = {};  // hears of a tap on the icon
    int index = 0;
    ParametersCollection prms = {};
};

struct ObjectBaseTooltipIconsDescriptor {
    std::vector<TooltipItemInfo> items;
    bool isFrozen = false;  // it never hides
    ObjectBaseIconsTooltipType type = ObjectBaseIconsTooltipType::Notification;
};

// The offers that are advertised over an object.
struct ObjectBaseSpecialTooltipDescriptor {
    std::vector<tessel::Handle<IShopItem>> items;
    bool isFrozen = false;
};

}  // namespace wrenholt
