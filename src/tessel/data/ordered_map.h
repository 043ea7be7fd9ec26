// A map that keeps the order in which its keys came, with a quick look-up. For everything whose order shows:
// fields of an address, members of JSON, items, tasks.
//
//     OrderedMap<std::string, int> counts{{"rose", 2}};
//     counts["tulip"] = 3;
//     if (int* count = counts.find("rose")) ++*count;
//     for (const auto& [name, count] : counts) ...
//
// Its keys may come from anybody: none can make the others slow to find.
//
// Setting a known key keeps its place. Entries lie in one row: adding or removing one moves others, so keep
// no pointer across a change, and never write to a key.
#pragma once

#include <bit>
#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "tessel/base/errors.h"
#include "tessel/data/keyed_hash.h"

namespace tessel {

template <class Key, class Value>
class OrderedMap {
public:
    using Entry = std::pair<Key, Value>;
    // Texts are looked up by any kind of text.
    using Sought = std::conditional_t<std::is_same_v<Key, std::string>, std::string_view, const Key&>;

    OrderedMap() = default;
    OrderedMap(std::initializer_list<Entry> entries) {
        for (const auto& [key, value] : entries)
            set(key, value);
    }

    size_t size() const { return entries_.size(); }
    bool empty() const { return entries_.empty(); }
    auto begin() { return entries_.begin(); }
    auto end() { return entries_.end(); }
    auto begin() const { return entries_.begin(); }
    auto end() const { return entries_.end(); }

    bool contains(Sought key) const { return find(key) != nullptr; }
    // Null for an unknown key.
    Value* find(Sought key) {
        size_t place = placeOf(key);
        return place == nowhere ? nullptr : &entries_[place].second;
    }
    const Value* find(Sought key) const { return const_cast<OrderedMap*>(this)->find(key); }

    Value& at(Sought key) {
        if (Value* value = find(key)) return *value;
        throw MissingKeyError("The key is not in the map");
    }
    const Value& at(Sought key) const { return const_cast<OrderedMap*>(this)->at(key); }

    // Makes an empty value for an unknown key.
    Value& operator[](Sought key) {
        if (Value* value = find(key)) return *value;
        return append(Key(key), Value());
    }
    void set(Key key, Value value) {
        if (Value* known = find(key))
            *known = std::move(value);
        else
            append(std::move(key), std::move(value));
    }
    void add(Key key, Value value) {
        if (contains(key)) throw ArgumentError("The key is in the map already");
        append(std::move(key), std::move(value));
    }

    // Whether the key was there.
    bool remove(Sought key) {
        size_t place = placeOf(key);
        if (place == nowhere) return false;
        entries_.erase(entries_.begin() + place);
        buildIndex();
        return true;
    }
    template <class Test>
    void removeIf(Test test) {
        std::erase_if(entries_, test);
        buildIndex();
    }
    void clear() {
        entries_.clear();
        index_.clear();
    }

    bool operator==(const OrderedMap& other) const { return entries_ == other.entries_; }

private:
    static constexpr size_t nowhere = SIZE_MAX;
    // Up to here, looking at each entry is quicker than an index.
    static constexpr size_t fewEntries = 8;

    size_t placeOf(Sought key) const {
        if (index_.empty()) {
            for (size_t i = 0; i < entries_.size(); ++i)
                if (entries_[i].first == key) return i;
            return nowhere;
        }
        for (size_t slot = slotOf(key); index_[slot]; slot = after(slot))
            if (entries_[index_[slot] - 1].first == key) return index_[slot] - 1;
        return nowhere;
    }

    Value& append(Key key, Value value) {
        entries_.emplace_back(std::move(key), std::move(value));
        if (entries_.size() * 2 > index_.size())
            buildIndex();
        else
            enterIntoIndex(entries_.size() - 1);
        return entries_.back().second;
    }

    void buildIndex() {
        index_.clear();
        if (entries_.size() <= fewEntries) return;
        index_.resize(std::bit_ceil(entries_.size()) * 4);
        for (size_t i = 0; i < entries_.size(); ++i)
            enterIntoIndex(i);
    }
    void enterIntoIndex(size_t place) {
        size_t slot = slotOf(entries_[place].first);
        while (index_[slot])
            slot = after(slot);
        index_[slot] = static_cast<uint32_t>(place + 1);
    }
    size_t slotOf(Sought key) const {
        const int bits = std::countr_zero(index_.size());
        if constexpr (std::is_same_v<Sought, std::string_view>)
            return keyedHash(key) >> (64 - bits);
        else
            return keyedHash(uint64_t(std::hash<Key>()(key))) >> (64 - bits);
    }
    size_t after(size_t slot) const { return (slot + 1) & (index_.size() - 1); }

    std::vector<Entry> entries_;
    // Open addressing: each slot holds the place of an entry plus one, or 0. Never more than half full.
    std::vector<uint32_t> index_;
};

}  // namespace tessel
