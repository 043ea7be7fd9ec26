/*
 * Keeps an event's handlers in a shared list that is copied before a change if anyone else holds
 * it. A raise holds the list while it runs, so handlers may add, remove or clear: that counts from
 * the next raise. Handlers whose owner is gone are skipped, and swept out at the next append.
 */
#include "tessel/base/event.h"

#include "tessel/base/log.h"

namespace tessel {

struct EventBase::Handler {
    Watch owner;
    Key key;
    HandlerToken token;
    bool once;
    Call call;
};

EventBase::EventBase() = default;
EventBase::EventBase(const EventBase&) = default;
EventBase& EventBase::operator=(const EventBase&) = default;
EventBase::~EventBase() = default;

HandlerToken EventBase::append(const Trackable* owner, Call call, Runs runs, const Key& key) {
    Handlers& handlers = writable();
    std::erase_if(handlers, [](const Handler& old) { return !old.owner.there(); });
    handlers.push_back({Watch(owner), key, ++lastToken_, runs == Runs::once, std::move(call)});
    return lastToken_;
}

void EventBase::remove(HandlerToken token) {
    // Looks first, so that an unknown token never causes a copy.
    if (!handlers_ || std::ranges::find(*handlers_, token, &Handler::token) == handlers_->end()) return;
    std::erase_if(writable(), [&](const Handler& handler) { return handler.token == token; });
}

void EventBase::removeLast(const Key& key) {
    if (!handlers_) return;
    // From the end, so of several handlers with the same key the newest goes.
    const auto last = std::ranges::find(handlers_->rbegin(), handlers_->rend(), key, &Handler::key);
    if (last != handlers_->rend()) remove(last->token);
}

void EventBase::clear() {
    handlers_.reset();
}

bool EventBase::empty() const {
    return !handlers_ ||
           std::ranges::none_of(*handlers_, [](const Handler& handler) { return handler.owner.there(); });
}

template <class Caller>
void EventBase::forEach(Caller call) {
    if (!handlers_) return;
    // The list is never changed while somebody else holds it, so this one stays as it is, and no
    // member is touched after a handler ran: it may have destroyed this event.
    const std::shared_ptr<Handlers> handlers = handlers_;
    // These leave before anything is called, so a handler that raises the event again doesn't run
    // them twice. The list held above makes writable() copy, and so this raise still has them.
    if (std::ranges::any_of(*handlers, &Handler::once))
        std::erase_if(writable(), [](const Handler& handler) { return handler.once; });
    // The owner is checked right before its call, as an earlier handler may have destroyed it.
    for (const Handler& handler : *handlers)
        if (handler.owner.there()) call(handler.call);
}

void EventBase::callAll(void* const* arguments) {
    // An exception from a handler ends the raise, and the rest are not called; tellAll() logs it
    // and goes on.
    forEach([=](const Call& call) { call(arguments); });
}

void EventBase::tellAll(std::string_view what, void* const* arguments) {
    forEach([=](const Call& call) {
        try {
            call(arguments);
        } catch (...) {
            logException(what);
        }
    });
}

// The list, copied first if a raise is running over it.
EventBase::Handlers& EventBase::writable() {
    // A copy of the event holds the list too, so a change to one never reaches the other.
    if (!handlers_)
        handlers_ = std::make_shared<Handlers>();
    else if (handlers_.use_count() > 1)
        handlers_ = std::make_shared<Handlers>(*handlers_);
    return *handlers_;
}

}  // namespace tessel
