#include "server/state_facts.h"

#include <limits>

#include "core/data/xml_element.h"
#include "core/startup/game_context.h"
#include "display/world/world.h"
#include "objects/characters/mobile_object_base.h"
#include "server/state_writers.h"

namespace wrenholt {

using namespace tessel;

namespace {

// The members of an object may come in any order.
void addFacts(StateFacts& facts, const std::string& path, const Json& value) {
    if (value.isObject())
        for (const auto& [name, member] : value.members())
            addFacts(facts, fmt::format("{}/{}", path, name), member);
    else if (value.isArray())
        for (size_t i = 0; i < value.size(); i++)
            addFacts(facts, fmt::format("{}/{}", path, i), value[i]);
    else
        facts[path] = value.asText();
}

bool walksAbout(const XmlElement& element) {
    const std::string around = element.parentNode().name();
    if (around != "field") return around == "heroes";
    return dynamic_cast<MobileObjectBase*>(GameContext::world->objects.getById(element.get("id", 0)));
}

void addFacts(StateFacts& facts, const std::string& path, const XmlElement& element) {
    const bool walks = walksAbout(element);
    for (const auto& [name, value] : element.attributes()) {
        if (walks && (name == "x" || name == "y" || name == "z" || name == "rotation")) continue;
        // A hero's state is his pose, and only the client sees him move.
        if (name == "state" && element.parentNode().name() == "heroes") continue;
        const Json parsed = value.starts_with('{') || value.starts_with('[') ? Json::parse(value) : Json();
        addFacts(facts, path + "/" + name, parsed.orElse(value));
    }
    const std::vector<XmlElement> children = element.childrens();
    if (children.empty() && !element.html().empty()) facts[path] = element.html();
    std::map<std::string, int> counts;
    for (const XmlElement& child : children) {
        const std::string number = std::to_string(++counts[child.name()]);
        addFacts(facts, fmt::format("{}/{}#{}", path, child.name(), child.get("id", number)), child);
    }
}

}  // namespace

StateFacts stateFacts() {
    XmlElement state("answer");
    // Without the end of the last day, the writing would count a new one.
    state.addChild("game_data").setAttribute("end_of_day", std::numeric_limits<int64_t>::max());
    for (const StateWriter& writer : stateWriters()) {
        XmlElement element = state.getChildByName(writer.element);
        if (!element) element = state.addChild(writer.element);
        if (writer.write) writer.write(element);
    }
    StateFacts facts;
    for (const XmlElement& element : state.childrens())
        addFacts(facts, element.name(), element);
    // The server alone counts the points of contests.
    std::erase_if(facts, [](const auto& fact) {
        const std::string& path = fact.first;
        return path.starts_with("game_data/contest_") ||
               (path.starts_with("game_data/") &&
                (path.ends_with("_season") || path.ends_with("_season_best")));
    });
    // It alone notes what has happened and isn't counted yet.
    std::erase_if(facts, [](const auto& fact) { return fact.first.ends_with("/uncounted"); });
    // The server alone counts the days.
    for (const char* day : {"game_data/played_days", "gifts_data/value/day", "news_manager_data/value/issue"})
        facts.erase(day);
    // It adds what was played after the last ping.
    facts.erase("time_reward_manager_data/value/ipt");
    // The statistics of diamonds miss those that the server gives by itself.
    std::erase_if(facts, [](const auto& fact) { return fact.first.starts_with("payer_data/value/phv"); });
    // A piggy bank fills on the server, and the client hears of it now and then.
    std::erase_if(facts, [](const auto& fact) {
        return fact.first.starts_with("shop_manager_data") && fact.first.ends_with("/se");
    });
    return facts;
}

std::vector<std::string> differences(const StateFacts& client, const StateFacts& server) {
    std::vector<std::string> lines;
    for (const auto& [path, value] : client)
        if (const auto other = server.find(path); other == server.end())
            lines.push_back(fmt::format("{} is {}, but the server has none", path, value));
        else if (other->second != value)
            lines.push_back(fmt::format("{} is {}, but the server has {}", path, value, other->second));
    for (const auto& [path, value] : server)
        if (!client.contains(path))
            lines.push_back(fmt::format("{} is missing, but the server has {}", path, value));
    return lines;
}

}  // namespace wrenholt
