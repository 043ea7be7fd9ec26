// Events with any number of handlers. A handler belongs to an owner and falls silent when that is gone.
//
//     button.clicked.add(this, &Shop::buy);
//     button.clicked.add(this, [this](float x, float y) { ... });
//
// A handler takes as many of the event's arguments as it needs, from the first on: often none.
//
// Handlers run at once, in the order of adding. Raising runs over the handlers of that moment: whoever is
// added or removed meanwhile counts from the next raise. Handlers may add, remove, raise again and destroy
// the sender. An exception ends the raise and reaches the raiser; with tell() it is logged, and the others
// still hear. A copied event has the same handlers.
#pragma once

#include <array>
#include <cstring>
#include <functional>
#include <memory>
#include <string_view>
#include <tuple>
#include <vector>

#include "tessel/base/handle.h"

namespace tessel {

// Names one handler of one event, to remove it again.
using HandlerToken = uint64_t;

// All of an event that doesn't depend on its arguments, so that it is compiled only once.
class EventBase {
public:
    EventBase();
    EventBase(const EventBase&);
    EventBase& operator=(const EventBase&);
    ~EventBase();

    // Removes the last equal handler. Removing an absent one does nothing.
    template <class Owner, class Class, class Result, class... Taken>
    void remove(Owner* owner, Result (Class::*method)(Taken...)) {
        removeLast(keyOf(static_cast<Class*>(owner), method));
    }
    void remove(HandlerToken token);
    void clear();
    bool empty() const;

protected:
    // The object and its method, comparable byte by byte.
    using Key = std::array<std::byte, 3 * sizeof(void*)>;
    // Gets the addresses of the event's arguments.
    using Call = std::function<void(void* const* arguments)>;
    enum class Runs { always, once };

    template <class Class, class Method>
    static Key keyOf(Class* object, Method method) {
        static_assert(sizeof(object) + sizeof(method) == sizeof(Key));
        Key key;
        std::memcpy(key.data(), &object, sizeof(object));
        std::memcpy(key.data() + sizeof(object), &method, sizeof(method));
        return key;
    }

    HandlerToken append(const Trackable* owner, Call call, Runs runs = Runs::always, const Key& key = {});
    void callAll(void* const* arguments);
    void tellAll(std::string_view what, void* const* arguments);

private:
    struct Handler;
    using Handlers = std::vector<Handler>;

    template <class Caller>
    void forEach(Caller call);
    void removeLast(const Key& key);
    Handlers& writable();

    std::shared_ptr<Handlers> handlers_;
    HandlerToken lastToken_ = 0;
};

template <class... Args>
class Event : public EventBase {
    template <size_t I>
    using Argument = std::remove_reference_t<std::tuple_element_t<I, std::tuple<Args...>>>;

    // How many of the arguments a handler takes; -1 if it can't be called with any number of them.
    template <class Callable, size_t most = sizeof...(Args)>
    static constexpr int taken() {
        constexpr bool fits = []<size_t... I>(std::index_sequence<I...>) {
            return std::is_invocable_v<Callable&, Argument<I>&...>;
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
        return append(owner, fitted([self, method](Taken... taken) { (self->*method)(taken...); }),
                      Runs::always, keyOf(self, method));
    }
    template <class Callable>
    requires(taken<Callable>() >= 0) HandlerToken add(const Trackable* owner, Callable callable) {
        return append(owner, fitted(std::move(callable)));
    }
    // Without an owner a handler lives until it is removed.
    template <class Callable>
    requires(taken<Callable>() >= 0) HandlerToken add(Callable callable) {
        return append(nullptr, fitted(std::move(callable)));
    }
    // Runs at the next raise only.
    template <class Callable>
    requires(taken<Callable>() >= 0) HandlerToken addOnce(const Trackable* owner, Callable callable) {
        return append(owner, fitted(std::move(callable)), Runs::once);
    }

    void raise(Args... args) {
        void* const arguments[] = {const_cast<void*>(static_cast<const void*>(&args))..., nullptr};
        callAll(arguments);
    }
    // For what many who know nothing of each other live by, as the frames. `what` names it in the log.
    void tell(std::string_view what, Args... args) {
        void* const arguments[] = {const_cast<void*>(static_cast<const void*>(&args))..., nullptr};
        tellAll(what, arguments);
    }

private:
    template <class Callable>
    static Call fitted(Callable callable) {
        constexpr int count = taken<Callable>();
        static_assert(count >= 0, "the handler takes other arguments than the event gives");
        return fitted(std::move(callable), std::make_index_sequence<count>());
    }
    // Each handler has its own copy of what is passed by value.
    template <class Callable, size_t... I>
    static Call fitted(Callable callable, std::index_sequence<I...>) {
        return [callable = std::move(callable)](void* const* arguments) mutable {
            [&](std::tuple_element_t<I, std::tuple<Args...>>... args) {
                callable(args...);
            }(*static_cast<Argument<I>*>(arguments[I])...);
        };
    }
};

}  // namespace tessel
