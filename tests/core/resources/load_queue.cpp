/*
 * Checks in which order and how many at a time the queue starts its jobs, without loading
 * anything. Jobs are queued with a provider that writes down its address when started, and each
 * update of the queue stands for one frame. A started job holds one of two places until its item
 * ends or the job is removed, so the tests end items by hand.
 */
#include "core/resources/load_queue.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace wrenholt {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct LoadQueueTest : testing::Test {
    // Only notes that it was started.
    struct Provider : IResourceProvider {
        explicit Provider(std::vector<std::string>& started) : started(started) {}
        void load(const LoadRequest& request, const Handlers&) override { started.push_back(request.url); }
        void refuse(const std::string&) override {}
        std::vector<std::string>& started;
    };

    void add(const std::string& url, LoadPriority priority) {
        items[url] = std::make_shared<LoadItem>(LoadRequest{url, ResourceType::TEXT, priority}, 0, false);
        queue.queueJob(std::make_unique<LoadJob>(
            items[url], [this](const std::string&) { return std::make_unique<Provider>(started); }));
    }
    // What starts in the next frame.
    std::vector<std::string> startedNext(float frameTime = 0.1f) {
        started.clear();
        queue.update(frameTime);
        return started;
    }

    std::vector<std::string> started;
    std::map<std::string, std::shared_ptr<LoadItem>> items;
    // Declared last and so destroyed first, while the list that its providers write to still
    // exists.
    LoadQueue queue{2, true};
};

TEST_F(LoadQueueTest, startsTheMostUrgentFirstAndEqualOnesAsTheyCame) {
    add("none", LoadPriority::NONE);
    add("high", LoadPriority::HIGH);
    add("middle", LoadPriority::MIDDLE);
    add("other high", LoadPriority::HIGH);
    EXPECT_THAT(startedNext(), ElementsAre("high", "other high"));
    EXPECT_THAT(startedNext(), IsEmpty());
    // An error ends the item and frees its place. The other high one still runs, so just one more
    // can start.
    items["high"]->setError("");
    EXPECT_THAT(startedNext(), ElementsAre("middle"));
    queue.removeJob("middle");
    EXPECT_THAT(startedNext(), ElementsAre("none"));
}

TEST_F(LoadQueueTest, startsWhatIsLowOnlyWhileNothingElseRuns) {
    add("low", LoadPriority::LOW);
    add("other low", LoadPriority::LOW);
    EXPECT_THAT(startedNext(), ElementsAre("low"));
    add("none", LoadPriority::NONE);
    EXPECT_THAT(startedNext(), ElementsAre("none"));
    // A place was free before this too; it is the running "none" that holds the other low one
    // back.
    items["low"]->setError("");
    EXPECT_THAT(startedNext(), IsEmpty());
    items["none"]->setError("");
    EXPECT_THAT(startedNext(), ElementsAre("other low"));
}

TEST_F(LoadQueueTest, allowsItselfOneMoreWhenItIsBlockedForTwoSeconds) {
    for (const char* url : {"1", "2", "3", "4"})
        add(url, LoadPriority::HIGH);
    EXPECT_THAT(startedNext(), ElementsAre("1", "2"));
    EXPECT_THAT(startedNext(1.8f), IsEmpty());
    // 1.8 and 0.2 seconds of being blocked make the two. Then the wait begins anew: 1.9 more are
    // too few, 2.1 are enough.
    EXPECT_THAT(startedNext(0.2f), ElementsAre("3"));
    EXPECT_THAT(startedNext(1.9f), IsEmpty());
    EXPECT_THAT(startedNext(0.2f), ElementsAre("4"));
}

}  // namespace
}  // namespace wrenholt
