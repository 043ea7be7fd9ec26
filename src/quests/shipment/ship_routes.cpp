/*
 * Finds the two-point course of a ship into or out of a pier in fixed charts. Where the settings
 * give that pier a berth, the course is laid anew in a straight line to or from it, keeping only
 * the charted length and easing. Callers get a copy of their own.
 */
#include "quests/shipment/ship_routes.h"

#include "core/data/array_helper.h"
#include "core/data/log.h"
#include "quests/shipment/shipment_manager.h"

namespace wrenholt {
namespace {

using Chart = TraderBoatMovePoint[3][2];  // for each pier its start and its end
// A point is x, y, rotation and easing. The easing stands on the second point because a step is
// eased by the point it leads to.
constexpr EaseType slowing = EaseType::easeOutQuad, quickening = EaseType::easeInQuad;

// clang-format off
constexpr Chart piratesDockPoints       = {{{-80, -28, 180}, {16, -28, 180, slowing}}, {{12, -48, 180}, {26, -35, 180}},  {{26, -45}, {46, -23}}};
constexpr Chart japaneseDockPoints      = {{{-80, -28, 180}, {16, -28, 180, slowing}}, {{-80, -33, 180}, {26, -33, 180}}, {{26, -45}, {46, -23}}};
constexpr Chart frenchDockPoints        = {{{-80, -25, 180}, {16, -25, 180, slowing}}, {{-80, -31, 180}, {26, -31, 180}}, {{26, -45}, {46, -23}}};
constexpr Chart fishermanDockPoints     = {{{-80, -26},      {15, -26, 0, slowing}},   {{-80, -32},      {25, -32}},      {{26, -45}, {43, -32}}};

constexpr Chart piratesAwayPoints       = {{{16, -28, 65}, {36, -65, 65, quickening}}, {{26, -31, 65}, {52, -68, 65, quickening}}, {{46, -23}, {26, -45}}};
constexpr Chart japaneseSailAwayPoints  = {{{16, -28},     {-55, -28, 0, quickening}}, {{26, -33},     {-55, -33}},                {{46, -23}, {26, -45}}};
constexpr Chart frenchSailAwayPoints    = {{{16, -25},     {-55, -25, 0, quickening}}, {{26, -31},     {-55, -31}},                {{46, -23}, {26, -45}}};
constexpr Chart fishermanSailAwayPoints = {{{15, -26},     {-55, -26, 0, quickening}}, {{25, -32},     {-55, -32}},                {{43, -32}, {26, -45}}};
// clang-format on

struct ShipCharts {
    int ship;
    const Chart* dock;
    const Chart* sailAway;
};
constexpr ShipCharts shipCharts[] = {{PIRATES_SHIP, &piratesDockPoints, &piratesAwayPoints},
                                     {30125, &japaneseDockPoints, &japaneseSailAwayPoints},
                                     {30126, &frenchDockPoints, &frenchSailAwayPoints},
                                     {30127, &fishermanDockPoints, &fishermanSailAwayPoints}};

enum class Course { in, out };

ShipRoute routeOf(int ship, int pierID, Course course) {
    const auto charts = std::ranges::find(shipCharts, ship, &ShipCharts::ship);
    // An unknown ship or a pier outside 0 to 2 gives an empty route, which ShipObjectBase takes as
    // having nowhere to sail.
    if (charts == std::end(shipCharts) || pierID < 0 || pierID >= static_cast<int>(std::extent_v<Chart>)) {
        Log::w(fmt::format("ShipObjectBase -> dont know this boat: {} at pier {}", ship, pierID),
               LogTag::WORLD);
        return {};
    }
    const auto& points = (course == Course::in ? *charts->dock : *charts->sailAway)[pierID];
    ShipRoute route(std::begin(points), std::end(points));
    const auto berth = harbourPlace("pier_berth_coords", pierID);
    if (!berth) return route;

    // A copy, as the loop overwrites the very point that the distances are measured from.
    const TraderBoatMovePoint moored = course == Course::in ? route.back() : route.front();
    for (TraderBoatMovePoint& point : route) {
        // The moored point is at distance 0 and so lands on the berth; the other lies off it
        // towards greater x. With a berth at 10, 5, the way in from -80, -28 to 16, -28 is 96 long
        // and becomes 106, 5 to 10, 5. Fractions are cut: pier 2's 29.7 counts as 29.
        const auto distance = static_cast<int>(std::hypot(point.x - moored.x, point.y - moored.y));
        point = {berth->x + distance, berth->y, course == Course::in ? 180 : 0, point.animType};
    }
    return route;
}

}  // namespace

ShipRoute dockRoute(int ship, int pierID) {
    return routeOf(ship, pierID, Course::in);
}

ShipRoute sailAwayRoute(int ship, int pierID) {
    return routeOf(ship, pierID, Course::out);
}

// Reads text such as "12:-30:1.5", with colons or commas, as x, y and z; x and y lose their
// fractions. Anything but three numbers gives nothing, and then routeOf keeps to its chart.
std::optional<HarbourPlace> harbourPlace(std::string_view list, int pierID) {
    std::string text = ShipmentManager::config()[list][pierID].asText();
    std::ranges::replace(text, ':', ',');
    const std::vector<float> numbers = ArrayHelper::numberArrayFromString(text);
    if (numbers.size() != 3) return {};
    return HarbourPlace{static_cast<int>(numbers[0]), static_cast<int>(numbers[1]), numbers[2]};
}

}  // namespace wrenholt
