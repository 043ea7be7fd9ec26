// Events with any number of handlers. A handler belongs to an owner and falls silent when that is gone.
//
//     button.clicked.add(this, &Shop::buy);
//     button.clicked.add(this, [this](float x, float y) { ... });
//
// A handler takes as many of the event's arguments as it needs, from the first on: often none.
//
// Handlers run at once, in the order of adding. Raising runs over the handlers of that moment: whoever is
// added or removed meanwhile counts from the next raise. Handlers may add, remove, raise again and destroy
// the sender. An exception ends the raise and reaches the raiser. A copied event has the same handlers.
#pragma once

#include <array>
#include <cstring>
#include <functional>
#include <memory>
#include <tuple>
#include <vector>

#include "tessel/base/handle.h"

namespace tessel {

// Names one handler of one event, to remove it again.
using HandlerToken = uint64_t;

template <class... Args>
class Event {
    // How many of the arguments a handler takes; -1 if it can't be called with any number of them.
    template <class Callable, size_t most = sizeof...(Args)>
    static constexpr int taken() {
        constexpr bool fits = []<size_t... I>(std::index_sequence<I...>) {
            return std::is_invocable_v<Callable&, std::tuple_element_t<I, std::tuple<Args&...>>...>;
        }
        (std::make_index_sequence<most>());
        if constexpr (fits)
            return most;
        else if constexpr (most > 0)
            return taken<Callable, most - 1>();
        return -1;
    }

public:
    // Adding the same method twice runs it twice.
    template <class Owner, class Class, class Result, class... Taken>
    HandlerToken add(Owner* owner, Result (Class::*method)(Taken...)) {
        Class* self = owner;
        return append({Watch(owner), keyOf(self, method), 0, false,
                       fitted([self, method](Taken... taken) { (self->*method)(taken...); })});
    }
    template <class Callable>
    requires(taken<Callable>() >= 0) HandlerToken add(const Trackable* owner, Callable callable) {
        return append({Watch(owner), {}, 0, false, fitted(std::move(callable))});
    }
    // Without an owner a handler lives until it is removed.
    template <class Callable>
    requires(taken<Callable>() >= 0) HandlerToken add(Callable callable) {
        return append({Watch(), {}, 0, false, fitted(std::move(callable))});
    }
    // Runs at the next raise only.
    template <class Callable>
    requires(taken<Callable>() >= 0) HandlerToken addOnce(const Trackable* owner, Callable callable) {
        return append({Watch(owner), {}, 0, true, fitted(std::move(callable))});
    }

    // Removes the last equal handler. Removing an absent one does nothing.
    template <class Owner, class Class, class Result, class... Taken>
    void remove(Owner* owner, Result (Class::*method)(Taken...)) {
        Key key = keyOf(static_cast<Class*>(owner), method);
        removeLast([&](const Handler& handler) { return handler.key == key; });
    }
    void remove(HandlerToken token) {
        removeLast([&](const Handler& handler) { return handler.token == token; });
    }
    void clear() { handlers_.reset(); }
    bool empty() const { return !handlers_ || handlers_->empty(); }

    void raise(Args... args) {
        if (!handlers_) return;
        // The list is never changed while somebody else holds it, so this one stays as it is, and no
        // member is touched after a handler ran: it may have destroyed this event.
        std::shared_ptr<Handlers> handlers = handlers_;
        if (hasOnce(*handlers)) dropOnce();
        for (const Handler& handler : *handlers)
            if (handler.owner.there()) handler.call(args...);
    }

private:
    // The object and its method, comparable byte by byte.
    using Key = std::array<std::byte, 3 * sizeof(void*)>;

    struct Handler {
        Watch owner;
        Key key;
        HandlerToken token;
        bool once;
        std::function<void(Args...)> call;
    };
    using Handlers = std::vector<Handler>;

    template <class Class, class Method>
    static Key keyOf(Class* object, Method method) {
        static_assert(sizeof(object) + sizeof(method) == sizeof(Key));
        Key key;
        std::memcpy(key.data(), &object, sizeof(object));
        std::memcpy(key.data() + sizeof(object), &method, sizeof(method));
        return key;
    }

    template <class Callable>
    static std::function<void(Args...)> fitted(Callable callable) {
        constexpr int count = taken<Callable>();
        static_assert(count >= 0, "the handler takes other arguments than the event gives");
        return [callable = std::move(callable)](Args... args) mutable {
            const std::tuple<Args&...> all(args...);
            [&]<size_t... I>(std::index_sequence<I...>) {
                callable(std::get<I>(all)...);
            }
            (std::make_index_sequence<count>());
        };
    }

    static bool hasOnce(const Handlers& handlers) {
        for (const Handler& handler : handlers)
            if (handler.once) return true;
        return false;
    }

    HandlerToken append(Handler handler) {
        handler.token = ++lastToken_;
        Handlers& handlers = writable();
        std::erase_if(handlers, [](const Handler& old) { return !old.owner.there(); });
        handlers.push_back(std::move(handler));
        return lastToken_;
    }

    template <class Test>
    void removeLast(Test test) {
        if (!handlers_) return;
        for (size_t i = handlers_->size(); i-- > 0;) {
            if (!test((*handlers_)[i])) continue;
            Handlers& handlers = writable();
            handlers.erase(handlers.begin() + i);
            return;
        }
    }

    void dropOnce() {
        std::erase_if(writable(), [](const Handler& handler) { return handler.once; });
    }

    // The list, copied first if a raise is running over it.
    Handlers& writable() {
        if (!handlers_)
            handlers_ = std::make_shared<Handlers>();
        else if (handlers_.use_count() > 1)
            handlers_ = std::make_shared<Handlers>(*handlers_);
        return *handlers_;
    }

    std::shared_ptr<Handlers> handlers_;
    HandlerToken lastToken_ = 0;
};

}  // namespace tessel
