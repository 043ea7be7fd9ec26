// The classes of decorations, chests and what is there for a time only.

#include "objects/decor/decor_object_base.h"
#include "objects/decor/decor_reward_base.h"
#include "objects/decor/pick_decor_base.h"
#include "objects/decor/present_factory.h"
#include "objects/decor/time_limited_object_base.h"
#include "objects/decor/time_limited_video_object.h"
#include "objects/model/object_manager.h"

namespace wrenholt {

void addDecorObjects(ObjectManager& kinds) {
    kinds.add<DecorObjectBase>("DecorObjectBase");
    kinds.add<DecorRewardBase>("DecorRewardBase");
    kinds.add<PickDecorBase>("PickDecorBase");
    kinds.add<PresentFactory>("PresentFactory");
    kinds.add<TimeLimitedObjectBase>("TimeLimitedObjectBase");
    kinds.add<TimeLimitedVideoObject>("TimeLimitedVideoObject");
}

}  // namespace wrenholt
