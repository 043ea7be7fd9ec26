/*
 * Pins down how an event calls its handlers: in the order they were added, with as many arguments
 * as each one takes, and no longer once the Trackable given with them is gone. Handlers may
 * change, raise or destroy the event while it runs. Each test collects letters or numbers in a
 * string, so that one comparison shows who was called and in what order.
 */
#include "tessel/base/event.h"

#include <gtest/gtest.h>
#include <memory>
#include <string>

#include "tessel/base/log.h"

namespace tessel {
namespace {

struct Listener : Trackable {
    std::string heard;
    void hear(int number) { heard += std::to_string(number); }
};

TEST(Event, runsHandlersInOrderUntilTheirOwnerIsGone) {
    Event<int> event;
    std::string order;
    auto first = std::make_unique<Listener>();
    Listener second;
    event.add(first.get(), [&](int) { order += "a"; });
    event.add(&second, [&](int) { order += "b"; });
    event.raise(1);
    first.reset();
    event.raise(1);
    EXPECT_EQ(order, "abb");
}

TEST(Event, removesTheLastEqualHandlerOnly) {
    Event<int> event;
    Listener listener;
    event.add(&listener, &Listener::hear);
    event.add(&listener, &Listener::hear);
    event.raise(1);
    event.remove(&listener, &Listener::hear);
    event.raise(2);
    // The first of three steps down: raise(1) was heard twice and raise(2) once, and this call
    // takes the handler that is left. The next one finds nothing to remove, which must do no harm.
    event.remove(&listener, &Listener::hear);
    event.remove(&listener, &Listener::hear);
    event.raise(3);
    EXPECT_EQ(listener.heard, "112");
}

TEST(Event, givesHandlersOnlyWhatTheyTake) {
    struct Shop : Trackable {
        void open() { heard += "open "; }
        void buy(const std::string& name) { heard += name; }
        std::string heard;
    } shop;
    Event<const std::string&, float> event;
    event.add(&shop, &Shop::open);
    event.add(&shop, &Shop::buy);
    event.add([&](std::string name, float price) { shop.heard += fmt::format(" for {}", price); });
    event.add(&shop, [&] { shop.heard += "!"; });
    event.raise("hay", 2);
    event.remove(&shop, &Shop::buy);
    event.raise("corn", 3);
    // The second raise has lost buy, so "open " is followed directly by " for 3", which makes the
    // two spaces.
    EXPECT_EQ(shop.heard, "open hay for 2!open  for 3!");
}

TEST(Event, changesDuringARaiseCountFromTheNextOne) {
    Event<> event;
    std::string order;
    HandlerToken removed = 0;
    event.add([&] {
        order += "a";
        // The token is captured by reference because "b" is added after this handler. Although it
        // is removed here, "b" still runs in the first raise, and "c" waits for the second.
        event.remove(removed);
        event.add([&] { order += "c"; });
    });
    removed = event.add([&] { order += "b"; });
    event.raise();
    EXPECT_EQ(order, "ab");
    event.raise();
    EXPECT_EQ(order, "abac");
}

TEST(Event, tellsTheOthersThoughOneThrows) {
    const LogHandler before = setLogHandler([](const LogLine&) {});
    Event<int> event;
    Listener listener;
    event.add([] { throw std::runtime_error("clumsy"); });
    event.add(&listener, &Listener::hear);
    event.tell("A frame failed", 1);
    EXPECT_EQ(listener.heard, "1");
    // Unlike tell, raise lets the exception out and stops there, so the listener behind it does
    // not hear the 2.
    EXPECT_THROW(event.raise(2), std::runtime_error);
    EXPECT_EQ(listener.heard, "1");
    setLogHandler(before);
}

TEST(Event, mayBeDestroyedByItsOwnHandlerAndRaisedWithin) {
    auto event = std::make_unique<Event<int>>();
    Listener listener;
    // The handler must be off the list before it is called, or the inner raise would call it again
    // without end. The inner raise lets the listener hear 1, then the outer one lets it hear 0 and
    // the last handler destroys the event.
    event->addOnce(&listener, [&](int depth) { event->raise(depth + 1); });
    event->add(&listener, &Listener::hear);
    event->add([&](int depth) {
        if (depth == 0) event.reset();
    });
    event->raise(0);
    EXPECT_EQ(listener.heard, "10");
}

}  // namespace
}  // namespace tessel
