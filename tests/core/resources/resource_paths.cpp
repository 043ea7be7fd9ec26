/*
 * Compares the addresses made for each kind of file with the full text expected. The servers and a
 * small client config are put into the global configs first, because the paths are built from them
 * at the time of the call.
 */
#include "core/resources/resource_paths.h"

#include <gtest/gtest.h>

#include "core/config/dynamic_config.h"
#include "core/config/static_config.h"

namespace wrenholt {
namespace {

TEST(ResourcePaths, leadToTheFilesOnBothServers) {
    LoaderParams& params = StaticConfig::instance().LOADER_PARAMS;
    params.httpProtocol = "http:";
    params.configServers = ServerSelector({"//c/"});
    // This entry brings its own assets folder, while for the config server above the paths add it
    // themselves.
    params.staticServers = ServerSelector({"//s/assets/"});
    DynamicConfig::instance().setClientConfig(ClientConfig(tessel::Json::parse(
        R"({"items_by_name": {"rose": {"id": 7, "itemName": "rose", "iconName": "crops/rose.png"}},
            "tasks_by_id": {}, "optimized_task_tags": {}})")));
    using P = ResourcePaths;
    // Item pictures keep their first folder, and further ones are joined to the name by hyphens:
    // a/b/c/d.png becomes a/b-c-d.png, a/b.png stays. Id 7 leads through the config to
    // crops/rose.png. An empty or unknown name gives an empty address.
    const std::pair<std::string, std::string> cases[] = {
        {P::getConfigUrl("x.json"), "http://c/assets/tilvane/config/x.json"},
        {P::getLocalizationUrl("en_US/text.gz"), "http://c/assets/tilvane/localization/en_US/text.gz"},
        {P::getBundlesConfigUrl("bundles/x"), "http://c/assets/mobilestessel/bundles/x"},
        {P::getBundlesUrl("bundles/x"), "http://s/assets/mobilestessel/bundles/x"},
        {P::getSoundUrl("x.mp3"), "http://s/assets/tilvane/sounds/x.mp3"},
        {P::getGuiUrl("x.png"), "http://s/assets/mobilestessel/tilvane/gui/x.png"},
        {P::getAvatarToolUrl("x"), "http://s/assets/mobilestessel/tilvane/gfx/3d_models/avatar/tools/x"},
        {P::getItemBundleSpecificUrl("a/b.png"), "http://s/assets/mobilestessel/tilvane/items/a/b.png"},
        {P::getItemBundleSpecificUrl("a/b/c/d.png"),
         "http://s/assets/mobilestessel/tilvane/items/a/b-c-d.png"},
        {P::getTaskIllustrationUrl("b/c.png"), "http://s/assets/mobilestessel/tilvane/items/events/b-c.png"},
        {P::getItemBundleSpecificUrl(""), ""},
        {P::getUrlById(7), "http://s/assets/mobilestessel/tilvane/items/crops/rose.png"},
        {P::getBigImageUrlByResourceNameIfHash("rose"), P::getUrlById(7)},
        {P::getUrlByResourceName("unknown"), ""},
    };
    for (const auto& [made, expected] : cases)
        EXPECT_EQ(made, expected);
    // The configs are global, so what was set here has to end with the test.
    endSingletons();
}

}  // namespace
}  // namespace wrenholt
