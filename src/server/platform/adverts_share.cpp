// The server counts views and keeps the rewards that wait. What the triggers pay stands beside that in the
// same element, as the first state of all players has it.
#include "core/data/xml_element.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "platform/adverts/rv_monetization_manager.h"
#include "server/state_writers.h"

namespace wrenholt {

// All but the "value", which is what the manager saves.
static void renewVideoSettings(XmlElement& videos, const XmlElement& first) {
    for (const XmlAttribute& setting : first.attributes())
        if (setting.name != "value") videos.setAttribute(setting.name, setting.value);
}

void addAdvertsShare(StateWriters& writers) {
    writers.push_back({.element = "rewarded_video_manager_data",
                       .write = savedBy<RewardedVideoManager>,
                       .renew = renewVideoSettings});
    writers.push_back({"rv_monetization_manager_data", savedBy<RVMonetizationManager>});
}

}  // namespace wrenholt
