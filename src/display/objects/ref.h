// How everybody holds a display object. A Ref never keeps it alive. Once the object is destroyed, or if there
// never was one, the Ref reads as null, and whatever is asked of it goes to a stand-in that nobody sees:
//
//     Ref<IJXObject> lock = view->getChild("lock");  // a line in the log if the layout has none,
//     lock->setActive(level < 5);                    // and then this does nothing
//     if (lock) ...                                  // for the few who must know
//
// What a stand-in answers means nothing. A kind of display object can be made without arguments, so that it
// can have one.
#pragma once

#include <typeindex>

#include "core/startup/singleton.h"
#include "tessel/scene/object.h"

namespace wrenholt {

// One destroyed object of each kind: it takes part in nothing, and every call on it is harmless.
class StandIns : public Singleton<StandIns> {
public:
    template <class Kind>
    static Kind& of() {
        std::shared_ptr<tessel::Object>& object = instance().objects_[typeid(Kind)];
        if (!object) {
            object = tessel::Object::makeTemplate("nobody");
            object->add<Kind>();
            object->destroy();
        }
        return *object->get<Kind>();
    }

private:
    std::map<std::type_index, std::shared_ptr<tessel::Object>> objects_;
};

template <class Kind>
class Ref : public tessel::Handle<Kind> {
public:
    using tessel::Handle<Kind>::Handle;
    Ref() = default;
    template <std::derived_from<Kind> Other>
    Ref(const Ref<Other>& other) : tessel::Handle<Kind>(other.get()) {}

    Kind& operator*() const {
        Kind* object = this->get();
        return object ? *object : StandIns::of<Kind>();
    }
    Kind* operator->() const { return &**this; }

    // The same object as one of another kind; null if it isn't of that kind.
    template <class Other>
    Ref<Other> as() const {
        return dynamic_cast<Other*>(this->get());
    }
};

}  // namespace wrenholt
