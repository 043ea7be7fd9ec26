// Variables of commands, requests and addresses: texts by name, in the order in which they came.
//
//     URLVariables variables{{"className", "rose"}, {"quantity", 3}};
//     if (variables["skip"] == "true") ...                // empty if there is no such variable
//     int quantity = variables.get("quantity", 1);
//     address += "?" + variables.toString();
#pragma once

#include <functional>
#include <initializer_list>
#include <string>
#include <string_view>

#include "core/data/value_text.h"
#include "tessel/data/json.h"
#include "tessel/data/ordered_map.h"

namespace wrenholt {

class URLVariables {
public:
    URLVariables() = default;
    URLVariables(std::initializer_list<tessel::Json::Member> variables);
    // From the members of an object.
    explicit URLVariables(const tessel::Json& object);
    // From "a=1&b=x%20y". Names are not decoded; a piece without exactly one "=" is left out.
    static URLVariables fromQuery(std::string_view query);
    // The same one by one, for what may be long.
    using Take = std::function<void(std::string_view name, std::string value)>;
    static void readQuery(std::string_view query, const Take& take);

    const std::string& operator[](std::string_view name) const;
    std::string getItemOrDefault(std::string_view name, std::string_view ifMissing) const;
    // As the type of the other value; for what XmlElement::get knows.
    template <class T>
    T get(std::string_view name, T ifMissing = {}) const {
        const std::string* text = variables_.find(name);
        if (text) readValue(*text, ifMissing);
        return ifMissing;
    }
    bool hasItem(std::string_view name) const { return variables_.contains(name); }

    // Written as its asText(): true gives "True". A null, or what is missing, changes nothing.
    void set(std::string_view name, const tessel::Json& value);
    void remove(std::string_view name) { variables_.remove(name); }
    void clear() { variables_.clear(); }

    size_t size() const { return variables_.size(); }
    bool empty() const { return variables_.empty(); }
    auto begin() const { return variables_.begin(); }
    auto end() const { return variables_.end(); }
    bool operator==(const URLVariables&) const = default;

    tessel::Json toJson() const;
    // "a=1&b=x%20y", safe to stand in an address or a form.
    std::string toString() const;

private:
    tessel::OrderedMap<std::string, std::string> variables_;
};

}  // namespace wrenholt
