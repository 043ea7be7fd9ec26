/*
 * Replaces the quotations in texts, such as "{=goal 0 count}", with numbers looked up in the
 * configuration. quoteNumbers goes through the texts of the languages and hands each quotation to
 * Quotes, which picks the definition to start from and goes one step deeper with each word. A null
 * pointer means that the path broke off; Quotes turns it into an exception, which ends up as a
 * fault of the language. Quotes keeps pointers into the configuration, which must stay unchanged
 * while it is used.
 */
#include "quoted_numbers.h"

#include <fmt/format.h>
#include <sstream>

namespace wrenholt {
namespace {

class Quotes {
public:
    explicit Quotes(const Json& config) : config_(config), items_(config.at("items_by_name")) {
        if (config.contains("tasks_by_id"))
            for (const Json& task : config["tasks_by_id"])
                if (task.contains("qname")) tasks_[task["qname"]] = &task;
    }

    // Throws what is wrong with the quotation.
    std::string number(const std::string& owner, const std::string& quotation) const {
        std::istringstream words(quotation);
        std::string word;
        words >> word;
        const Json* value = definition(word.starts_with('@') ? word.substr(1) : owner);
        if (word.starts_with('@')) words >> word;
        // At least one step is taken, and a null stays null through the remaining words, so a
        // single test at the end is enough.
        do
            value = value ? inside(*value, word) : nullptr;
        while (words >> word);
        if (!value || !value->is_number()) throw std::runtime_error("there is no such number");
        // The sign is dropped: a stored -3 is quoted as 3.
        return fmt::format("{}", std::abs(value->get<double>()));
    }

private:
    const Json* definition(const std::string& name) const {
        if (name == "game_settings" && config_.contains(name)) return &config_[name];
        if (const auto item = items_.find(name); item != items_.end()) return &*item;
        const auto task = tasks_.find(name);
        return task == tasks_.end() ? nullptr : task->second;
    }

    static const Json* inside(const Json& value, const std::string& word) {
        if (value.is_object() && value.contains(word)) return &value[word];
        // An action can be named without the way to its state: in "pick energy", "pick" is sought
        // in the "drop" of the states, and "energy" then in the list found there. A direct member
        // of that name goes first.
        if (value.is_object() && value.contains("objectStates")) return actionOf(value["objectStates"], word);
        if (!value.is_array()) return nullptr;
        if (std::ranges::all_of(word, isdigit)) {
            const size_t index = std::stoul(word);
            return index < value.size() ? &value[index] : nullptr;
        }
        return amountIn(value, word);
    }

    static const Json* actionOf(const Json& states, const std::string& action) {
        for (const Json& state : states)
            if (state.contains("drop") && state["drop"].contains(action)) return &state["drop"][action];
        return nullptr;
    }

    static const Json* amountIn(const Json& drops, const std::string& goods) {
        // Static, because a pointer to it is returned: goods listed without "min_quantity" count
        // as 1.
        static const Json one = 1;
        for (const Json& drop : drops) {
            if (!drop.contains("items")) continue;
            for (const Json& item : drop["items"])
                if (item.contains(goods))
                    return item[goods].contains("min_quantity") ? &item[goods]["min_quantity"] : &one;
        }
        return nullptr;
    }

    const Json& config_;
    const Json& items_;
    std::map<std::string, const Json*> tasks_;
};

}  // namespace

void quoteNumbers(std::map<std::string, Json>& languages, const Json& config, Faults& faults) {
    const Quotes quotes(config);
    for (auto& [language, texts] : languages)
        for (const auto& [key, value] : texts.items()) {
            std::string text = value;
            for (size_t begin; (begin = text.find("{=")) != text.npos;) {
                const size_t end = text.find('}', begin);
                const std::string quotation = text.substr(begin + 2, end - begin - 2);
                try {
                    text.replace(begin, end + 1 - begin,
                                 quotes.number(key.substr(0, key.find(':')), quotation));
                } catch (const std::exception& error) {
                    faults.add(language,
                               fmt::format("\"{}\" quotes \"{}\": {}", key, quotation, error.what()));
                    // The quotation is still in the text, so going on would find it again forever.
                    break;
                }
            }
            value = text;
        }
}

}  // namespace wrenholt
