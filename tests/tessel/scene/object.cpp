/*
 * Follows objects and their components through life: enabling, starting, updating, copying,
 * removing and destroying. Witness components append each hook they receive to one shared string,
 * and the tests compare that string with the exact order expected. A witness can also act from
 * within a hook, which shows whether the tree and the scene cope with changes while they are
 * walking through it. told() hands out the story and clears it.
 */
#include "tessel/scene/object.h"

#include <gtest/gtest.h>

#include "tessel/base/errors.h"
#include "tessel/base/log.h"
#include "tessel/scene/scene.h"

namespace tessel {
namespace {

// Writes down what happens to it, under the name of its object, and can do something about it.
class Witness : public Component {
public:
    explicit Witness(std::string& story, Steps steps = Steps::both) : Component(steps), story_(story) {}

    // Runs within the hook after each event, so it can destroy, remove or throw at that very
    // moment.
    std::function<void(const std::string& event)> then;
    Handle<Object> friendObject;
    Witness* friendWitness = nullptr;

    // Copies keep the reference to the same story, so originals and copies write into one string.
    std::shared_ptr<Component> copy() const override { return std::make_shared<Witness>(*this); }

protected:
    void enabled() override { tell("enabled"); }
    void disabled() override { tell("disabled"); }
    void start() override { tell("start"); }
    void update(float) override { tell("update"); }
    void lateUpdate(float) override { tell("late"); }
    void destroyed() override { tell("destroyed"); }
    void called(std::string_view handler, std::string_view text) override {
        tell(std::string(handler) + "(" + std::string(text) + ")");
    }
    void copied(const Copies& copies) override {
        // The handler captured things belonging to the original's test, so a copy drops it. The
        // friends are exchanged for their copies, if they were copied along.
        then = nullptr;
        friendObject = copies.of(friendObject.get());
        friendWitness = copies.of(friendWitness);
    }

private:
    void tell(const std::string& event) {
        // Written before the handler runs, so the event is recorded even when the handler throws.
        story_ += object().name() + " " + event + "; ";
        if (then) then(event);
    }

    std::string& story_;
};

class ObjectTest : public testing::Test {
protected:
    // Declared before the scene and therefore destroyed after it: a witness that speaks while the
    // scene goes away still has a string to write to.
    std::string story_;
    Scene scene_;

    Witness& witness(Object& object) { return object.add<Witness>(story_); }
    Object& makeChild(Object& parent, std::string name) {
        Object& child = Object::make(std::move(name));
        parent.addChild(child);
        return child;
    }
    std::string told() { return std::exchange(story_, {}); }
};

TEST_F(ObjectTest, hearsOfItsLifeInOrder) {
    Object& house = Object::make("house");
    Object& door = makeChild(house, "door");
    witness(house);
    witness(door);
    EXPECT_EQ(told(), "house enabled; door enabled; ");
    scene_.update(0.1f);
    scene_.lateUpdate(0.1f);
    // Each component starts right before its own first update, not all of them before the first
    // update of any.
    EXPECT_EQ(told(), "house start; house update; door start; door update; house late; door late; ");
    door.setActive(false);
    house.setActive(false);
    // Turning on a door in a house that is off changes its own flag but enables nothing until the
    // house is turned on.
    door.setActive(true);
    EXPECT_EQ(told(), "door disabled; house disabled; ");
    EXPECT_TRUE(door.active());
    EXPECT_FALSE(door.activeInTree());
    scene_.update(0.1f);
    house.setActive(true);
    Handle<Object> seen = door;
    house.destroy();
    // The handle is empty at once, before freeDestroyed() runs.
    EXPECT_FALSE(seen);
    EXPECT_EQ(
        told(),
        "house enabled; door enabled; house disabled; house destroyed; door disabled; door destroyed; ");
    scene_.update(0.1f);
    scene_.freeDestroyed();
    EXPECT_EQ(told(), "");
}

TEST_F(ObjectTest, reachesEveryoneThoughHooksDestroyAndRemove) {
    Object& row = Object::make("row");
    // Switched off while it is being filled, so the witnesses stay silent until the whole row is
    // enabled in one go.
    row.setActive(false);
    std::vector<Handle<Object>> all;
    for (const char* name : {"a", "b", "c", "d"}) {
        all.push_back(makeChild(row, name));
        witness(*all.back());
    }
    all[0]->get<Witness>()->then = [&](const std::string& event) {
        if (event == "enabled") all[0]->destroy();
    };
    all[2]->get<Witness>()->then = [&](const std::string& event) {
        // Destroys a child that has already been visited and moves one that has not. The walk must
        // still reach "d", exactly once.
        if (event == "enabled") all[1]->destroy(), all[3]->moveToLast();
    };
    row.setActive(true);
    EXPECT_EQ(told(),
              "a enabled; a disabled; a destroyed; b enabled; c enabled; b disabled; b destroyed; "
              "d enabled; ");
    EXPECT_EQ(row.childCount(), 2);

    Object& worker = Object::make("worker");
    Witness& first = witness(worker);
    witness(worker);
    told();
    // Removing calls "disabled" and "destroyed", which land here again; these nested calls must
    // not start another removal.
    first.then = [&](auto&) { worker.remove(first); };  // also while it is being removed
    worker.call("blink", "2");
    EXPECT_EQ(told(), "worker blink(2); worker disabled; worker destroyed; worker blink(2); ");
}

TEST_F(ObjectTest, copiesWholeTreesThatReferToThemselves) {
    Object& outside = Object::make("outside");
    std::shared_ptr<Object> cart = Object::makeTemplate("cart");
    cart->transform().setRotation({0, 45, 0});
    std::shared_ptr<Object> wheel = Object::makeTemplate("wheel (1)");
    cart->addChild(*wheel);
    wheel->setActive(false);
    Witness& driver = witness(*cart);
    driver.friendObject = wheel;
    driver.friendWitness = &witness(*wheel);
    driver.friendWitness->friendObject = outside;
    driver.then = [](auto&) { FAIL() << "a copy must not reach the handlers of the original"; };
    // Components of a template hear nothing, not even that they were enabled.
    EXPECT_EQ(told(), "");

    Object& copy = cart->copy();
    // The wheel was switched off in the template, and its copy stays that way.
    EXPECT_EQ(told(), "cart enabled; ");
    EXPECT_EQ(copy.transform().rotation(), Vec3(0, 45, 0));
    Object* copiedWheel = copy.findChild("wheel (1)");
    ASSERT_TRUE(copiedWheel && copiedWheel != wheel.get());
    EXPECT_FALSE(copiedWheel->activeInTree());
    // References within the tree lead to the copied parts, while the one to an object outside
    // stays as it was.
    EXPECT_EQ(copy.get<Witness>()->friendObject, copiedWheel);
    EXPECT_EQ(copy.get<Witness>()->friendWitness, copiedWheel->get<Witness>());
    EXPECT_EQ(copiedWheel->get<Witness>()->friendObject, &outside);
}

TEST_F(ObjectTest, keepsItsChildrenInOrder) {
    Object& list = Object::make("list");
    for (const char* name : {"a", "b", "c", "d"})
        makeChild(list, name);
    auto order = [&] {
        std::string names;
        for (const Handle<Object>& child : list.children())
            names += child->name();
        return names;
    };
    // Adding a child to the parent it already has leaves it in its place.
    list.addChild(*list.findChild("a"));
    EXPECT_EQ(order(), "abcd");
    list.findChild("b")->moveToLast();
    EXPECT_EQ(order(), "acdb");
    list.findChild("d")->setPlace(0);
    EXPECT_EQ(order(), "dacb");
    // The list would end up below itself, so this is refused.
    EXPECT_THROW(list.findChild("a")->addChild(list), ArgumentError);
}

TEST_F(ObjectTest, survivesAPartThatVanishesWithATemplate) {
    Object& part = Object::make("part");
    witness(part);
    std::shared_ptr<Object> shelf = Object::makeTemplate("shelf");
    shelf->addChild(part);
    // Drops the last pointer to the template. The part was enabled in the scene before, and the
    // scene must not call its witness any more.
    shelf = nullptr;
    told();
    scene_.update(0.1f);
    scene_.freeDestroyed();
    scene_.update(0.1f);
    EXPECT_EQ(told(), "");
}

TEST_F(ObjectTest, logsAFailingComponentAndGoesOnWithTheNext) {
    int logged = 0;
    // The earlier handler is kept and put back at the end, since this one refers to a local
    // variable.
    LogHandler before =
        setLogHandler([&](const LogLine& line) { logged += line.kind == LogKind::exception; });
    Object& object = Object::make("object");
    witness(object).then = [](auto&) { throw ApplicationError("no"); };
    witness(object);
    told();
    scene_.lateUpdate(0.1f);
    // The first witness fails in "start" and gets no "late" in that step; the second gets both.
    EXPECT_EQ(told(), "object start; object start; object late; ");
    object.destroy();
    // Failing in "disabled" costs the first witness its "destroyed", but not the second one. With
    // the failed start that makes two logged exceptions.
    EXPECT_EQ(told(), "object disabled; object disabled; object destroyed; ");
    EXPECT_EQ(logged, 2);
    setLogHandler(before);
}

}  // namespace
}  // namespace tessel
