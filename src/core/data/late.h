// A value that may come later, and tells whoever waits for it.
//
//     account.executeAboveValue(this, [this](const Account& account) { show(account); });
#pragma once

#include <functional>
#include <utility>

#include "tessel/base/event.h"

namespace wrenholt {

template <class T>
class Late {
public:
    const T& value() const { return value_; }
    // Tells everybody, also if it is the same value again.
    void setValue(T value) {
        value_ = std::move(value);
        changed.raise(value_);
    }

    // At once if there is a value, that is any but 0, null or empty; else at the next one that is set.
    void executeAboveValue(const tessel::Trackable* owner, std::function<void(const T&)> executor) {
        if (value_ == T())
            changed.addOnce(owner, std::move(executor));
        else
            executor(value_);
    }

    tessel::Event<const T&> changed;

private:
    T value_{};
};

}  // namespace wrenholt
