/*
 * Switches off mouse input for everything below a root except one element and its children, and
 * remembers what it switched off.
 */
#include "guidance/tutorial/pick_tool.h"

namespace wrenholt {

void PickTool::activate(const Ref<IJXObject>& root, const Ref<IJXObject>& element) {
    // What an earlier call disabled must come back first, or an element chosen now could still be
    // off from then.
    deactivate();
    // When the root itself is chosen, nothing is disabled.
    if (root != element) forAll(root, element);
}

void PickTool::deactivate() {
    for (const Ref<IJXObject>& object : std::exchange(disabledObjects_, {}))
        object->setMouseEnabled(true);
}

void PickTool::forAll(const Ref<IJXObject>& root, const Ref<IJXObject>& element) {
    for (const Ref<IJXObject>& child : root->children()) {
        if (child == element) continue;
        if (child->mouseEnabled()) disabledObjects_.push_back(child);
        child->setMouseEnabled(false);
        forAll(child, element);
    }
}

}  // namespace wrenholt
