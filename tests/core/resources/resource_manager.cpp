/*
 * Exercises how the manager shares one download among many askers and for how long it keeps the
 * result. An ask ends in a callback with the text or in onError, and the fixture writes both into
 * one list in the order they come. Tests pump frames until that list is long enough. What came is
 * kept for a while and what failed is remembered, so a later ask may be answered without a
 * request; counting the server's requests and moving the clock shows which it was.
 */
#include "core/resources/resource_manager.h"

#include <ctime>

#include "core/resources/resources_test.h"
#include "tessel/data/gzip.h"

namespace wrenholt {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

struct ResourceManagerTest : ResourcesTest {
    // Asks for a text and notes its end.
    LoadItem& ask(const std::string& path, LoadPriority priority = LoadPriority::HIGH) {
        LoadItem& item =
            resources.load<const std::string>({url(path), ResourceType::TEXT, priority}, this,
                                              [this](const std::string& text) { ends.push_back(text); });
        item.onError.add(this, [this](const std::string& message) { ends.push_back("error: " + message); });
        return item;
    }
    // The count is captured by value, as the returned test runs after this call is over.
    auto ended(size_t count) {
        return [this, count] { return ends.size() >= count; };
    }

    std::vector<std::string> ends;
};

// Counts the processor time of this thread alone, so sleeping and a busy machine don't spoil the
// measurement. One second and 500,000,000 nanoseconds give 1.5.
double processorTime() {
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return time.tv_sec + time.tv_nsec * 1e-9;
}

TEST_F(ResourceManagerTest, loadsAFileOnceForAllWhoAsk) {
    answers.insert({"/a.txt", "hello"});
    auto leaver = std::make_unique<tessel::Trackable>();
    resources.loadText(url("a.txt"), leaver.get(),
                       [&](const std::string&) { ends.push_back("from the dead"); });
    ask("a.txt");
    ask("a.txt");
    EXPECT_FALSE(resources.hasAsset(url("a.txt")));
    // The first asker dies while the file is on its way. Its callback must stay silent, and the
    // load must go on for the two others.
    leaver.reset();
    runUntil(ended(2));

    ask("a.txt");
    EXPECT_EQ(ends.size(), 2) << "never inside the call";
    frame();
    EXPECT_THAT(ends, ElementsAre("hello", "hello", "hello"));
    EXPECT_EQ(requestsOf("/a.txt"), 1);
    EXPECT_EQ(resources.getAsset(url("a.txt")).data<const std::string>(), "hello");
}

TEST_F(ResourceManagerTest, tellsTheOthersThoughOneThrows) {
    answers.insert({"/a.txt", "hello"});
    // Added before the other listener, so the exception comes while that one is still waiting for
    // its turn.
    resources.loadText(url("a.txt"), this, [](const std::string&) { throw std::runtime_error("clumsy"); });
    ask("a.txt");
    runUntil(ended(1));
    EXPECT_THAT(ends, ElementsAre("hello"));
}

TEST_F(ResourceManagerTest, loadsThousandsWithoutHoldingUpAFrame) {
    constexpr int count = 2000;
    std::map<std::string, int> loaded;
    int errors = 0;
    // Silent are 0, 400, 800, 1200 and 1600, the five errors expected below.
    for (int i = 0; i < count; i++)
        answers.insert({fmt::format("/{}.txt", i), i % 400 == 0 ? tessel::HttpAnswer::silence() : "text"});
    double start = processorTime();
    for (int i = 0; i < count; i++) {
        const std::string path = fmt::format("{}.txt", i);
        resources
            .load<const std::string>({url(path), ResourceType::TEXT}, this,
                                     [&, path](const std::string&) { loaded[path]++; })
            .onError.add(this, [&](const std::string&) { errors++; });
    }

    double longest = processorTime() - start;
    while (loaded.size() + errors < count) {
        start = processorTime();
        frame();
        longest = std::max(longest, processorTime() - start);
        // This loop doesn't go through runUntil, so it needs a limit of its own.
        ASSERT_LT(tessel::Clock::instance().frame(), 100'000u) << "some never ended";
        std::this_thread::sleep_for(std::chrono::microseconds(200));
    }
    EXPECT_LT(longest, 0.3) << "some thousandths of a second; sanitizers take ten times that";
    EXPECT_EQ(errors, 5) << "those whose server says nothing";
    EXPECT_TRUE(std::ranges::all_of(loaded, [](const auto& entry) { return entry.second == 1; }));
    // 2000 first requests and one more for each of the five silent files make 2005.
    EXPECT_EQ(server.requests().size(), count + 5u) << "each once, and the dead ones once more";
}

TEST_F(ResourceManagerTest, tellsAFewEachFrameAndWhatIsSeenAtOnce) {
    const std::pair<const char*, LoadPriority> files[] = {{"1", LoadPriority::NONE},
                                                          {"2", LoadPriority::NONE},
                                                          {"3", LoadPriority::HIGH},
                                                          {"4", LoadPriority::HIGH},
                                                          {"5", LoadPriority::NONE}};
    for (const auto& [name, priority] : files) {
        answers.insert({std::string("/") + name, name});
        ask(name, priority);
    }
    const double timeStandsStill = 0;  // for texts are soon forgotten
    runUntil(ended(5), timeStandsStill);
    ends.clear();
    // These asks all use HIGH, yet "5" has to wait a frame: what counts is the priority that a
    // file was first loaded with. Two of NONE are told in a frame, "1" and "2", besides both of
    // HIGH.
    for (const auto& [name, priority] : files)
        ask(name);
    frame();
    EXPECT_THAT(ends, ElementsAre("1", "2", "3", "4"));
    frame();
    EXPECT_EQ(ends.back(), "5");
}

TEST_F(ResourceManagerTest, keepsATextForThreeSeconds) {
    answers.insert({"/a.txt", "hello"});
    ask("a.txt");
    runUntil(ended(1));
    frame(2);
    // Two seconds have gone by, and being told again starts the three anew. After two more the
    // text is still there, though four have passed since it came; with another 1.1 it is over the
    // limit.
    ask("a.txt");
    frame();
    frame(2);
    EXPECT_TRUE(resources.hasAsset(url("a.txt"))) << "the time begins anew";
    frame(1.1);
    EXPECT_FALSE(resources.hasAsset(url("a.txt")));
    EXPECT_THROW(resources.getAsset(url("a.txt")), tessel::ApplicationError);
    ask("a.txt");
    runUntil(ended(3));
    EXPECT_EQ(requestsOf("/a.txt"), 2);
}

TEST_F(ResourceManagerTest, remembersFailuresUntilTheGameReloads) {
    ask("a.txt");
    runUntil(ended(1));
    EXPECT_EQ(ends[0], "error: 404 error(text=missing)");
    EXPECT_EQ(requestsOf("/a.txt"), 2) << "it is tried twice";

    answers.insert({"/a.txt", "hello"});
    // Eleven seconds are enough to forget a server that didn't answer, but not a 404. The file is
    // there by now, and still the old message comes until the errors are cleaned.
    frame(11);
    ask("a.txt");
    frame();
    EXPECT_EQ(ends[1], ends[0]);
    resources.cleanAllErrorsLoaders();
    ask("a.txt");
    runUntil(ended(3));
    EXPECT_EQ(ends[2], "hello");
}

TEST_F(ResourceManagerTest, soonForgetsThatNobodyAnswered) {
    for (const tessel::HttpAnswer& away : {tessel::HttpAnswer::bytes(""), tessel::HttpAnswer(503, "later")}) {
        ends.clear();
        answers.insert_or_assign("/a.txt", away);
        // Asks again from within the signal, which brings the third end below. addOnce keeps the
        // listener of the first round out of the second.
        resources.onTryAgain.addOnce(this, [this] { ask("a.txt"); });
        ask("a.txt");
        runUntil(ended(1));
        answers.insert_or_assign("/a.txt", "hello");
        ask("a.txt");
        frame();
        EXPECT_EQ(ends[1], ends[0]) << "whoever asks all the time gets the same answer";
        frame(11);
        runUntil(ended(3));
        EXPECT_EQ(ends[2], "hello");
        // Without this the second round would be given the first one's text instead of its
        // failure.
        frame(4);  // a text is kept for three seconds
    }
}

TEST_F(ResourceManagerTest, loadsAnewWhenForced) {
    answers.insert({"/a.txt", "old"});
    ask("a.txt");
    runUntil(ended(1));
    // The old text is still kept, so without Force::yes it would be told again and nothing would
    // be asked for.
    answers.at("/a.txt") = "new";
    resources.loadText(
        url("a.txt"), this, [&](const std::string& text) { ends.push_back(text); }, Force::yes);
    runUntil(ended(2));
    EXPECT_EQ(ends[1], "new");
}

TEST_F(ResourceManagerTest, endsABatchWhenAllItsFilesHaveEnded) {
    answers.insert({"/a.txt", "a"});
    answers.insert({"/b.txt", "b"});
    ask("a.txt");
    runUntil(ended(1));

    std::vector<bool> errors;
    const auto onComplete = [&](const LoadItemBatch& batch) { errors.push_back(batch.hasErrors); };
    resources.loadBatch({{url("a.txt")}, ResourceType::TEXT}, this, onComplete);
    // Unlike a single load, a batch whose files are all there completes inside the call.
    EXPECT_THAT(errors, ElementsAre(false)) << "at once, as it is there";

    const ResourceBatch more({url("a.txt"), url("b.txt"), url("missing.txt")}, ResourceType::TEXT);
    std::vector<size_t> progress;
    resources.loadBatch(more, this, onComplete, [&](size_t loading) { progress.push_back(loading); });
    EXPECT_EQ(errors.size(), 1);
    runUntil([&] { return errors.size() == 2; });
    // The numbers are the files still loading. a.txt is there already, so of the two others one is
    // left, then none.
    EXPECT_THAT(progress, ElementsAre(1, 0));
    EXPECT_TRUE(errors[1]);
    EXPECT_TRUE(resources.hasAsset(url("b.txt")));
    resources.loadBatch(more, this, onComplete);
    runUntil([&] { return errors.size() == 3; });
    EXPECT_TRUE(errors[2]) << "what failed before counts too";
}

TEST_F(ResourceManagerTest, readsPackedTextsAndJson) {
    // The text begins with a UTF-8 byte order mark, which has to be gone after unpacking.
    const std::string packed = tessel::gzip("\xEF\xBB\xBF{\"a\":7}");
    answers.insert({"/packed.gz", packed});
    answers.insert({"/plain.json", R"({"a":7})"});
    answers.insert({"/damaged.gz", packed.substr(0, 20)});
    resources.loadZipText(url("packed.gz"), this, [&](const std::string& text) { ends.push_back(text); });
    runUntil(ended(1));
    EXPECT_EQ(ends[0], R"({"a":7})");

    // packed.gz is still kept as a text from above, hence the force. loadJson takes packed and
    // plain files alike, and one cut off after 20 bytes ends as invalid JSON.
    for (const char* name : {"packed.gz", "plain.json", "damaged.gz"})
        resources
            .loadJson(
                url(name), this, [&](const tessel::Json& json) { ends.push_back(json["a"].asText()); },
                Force::yes)
            .onError.add(this, [&](const std::string& message) { ends.push_back(message); });
    runUntil(ended(4));
    EXPECT_THAT(ends, ElementsAre(testing::_, "7", "7", HasSubstr("Invalid JSON format")));
}

}  // namespace
}  // namespace wrenholt
