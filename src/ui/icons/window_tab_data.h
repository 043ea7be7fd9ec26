// What a tab shows, and what it stands for:
//
//     {text.get("StorageHarvestTab"), "harvest", "icon_harvest"}
//     {.tabText = text.get("uiWeekly"), .data = Page::weekly, .locked = level < 12}
#pragma once

#include <any>
#include <functional>
#include <optional>
#include <string>

namespace wrenholt {

// Any value that has an ==: a name, an enumerator, a pointer to a page, a record.
class TabPayload {
public:
    TabPayload() = default;
    TabPayload(const char* text) : TabPayload(std::string(text)) {}
    TabPayload(std::string_view text) : TabPayload(std::string(text)) {}
    template <class Value>
    TabPayload(Value value)
        : value_(std::move(value)), equals_([](const std::any& one, const std::any& other) {
              return std::any_cast<const Value&>(one) == std::any_cast<const Value&>(other);
          }) {}

    bool exists() const { return value_.has_value(); }
    // A value of another kind reads as an empty one. All texts are a std::string.
    template <class Value = std::string>
    Value as() const {
        const Value* value = std::any_cast<Value>(&value_);
        return value ? *value : Value{};
    }
    bool equals(const TabPayload& other) const {
        return value_.type() == other.value_.type() && (!exists() || equals_(value_, other.value_));
    }

private:
    std::any value_;
    bool (*equals_)(const std::any&, const std::any&) = nullptr;
};

struct WindowTabData {
    std::optional<std::string> tabText = {};  // without one the tab is an empty place
    TabPayload data = {};
    std::string tabIcon = {};  // the name of a picture in "items/tabs/"
    // What its badge says; with an empty text it has none.
    std::function<std::string()> getNotificationMessage = {};

    // A locked tab can't be chosen, and says why: in this text, or else in that of the key.
    bool locked = false;
    std::function<std::string()> getLockedMessage = {};
    std::string lockedTextKey = "featureWillBeLater";

    std::string otherIconUrl = {};  // for a picture that lies elsewhere

    bool isEmpty() const { return !tabText; }
    std::string tabIconUrl() const;
    bool needNotificationBadge() const { return getNotificationMessage && !getNotificationMessage().empty(); }

    // A tab stays the same one while it stands for the same, whatever it says.
    bool operator==(const WindowTabData& other) const {
        return data.equals(other.data) && (data.exists() || tabText == other.tabText);
    }
};

using WindowSubTabData = WindowTabData;

}  // namespace wrenholt
