// Starts the client as a person would, but without a display.
#include <array>
#include <cstdio>
#include <gtest/gtest.h>

#include "server/players.h"
#include "support/client_program.h"
#include "support/temporary_folder.h"
#include "tessel/storage/files.h"

namespace wrenholt {
namespace {

// code is what pclose() gives, a wait status and not the plain exit code, so the tests only ask
// whether it is 0.
struct Outcome {
    int code = 0;
    std::string said;
};

// Errors go into the same pipe as the output, so said holds both. It is read to its end before
// pclose(), or the client could be held up by a pipe that nobody empties.
Outcome runWith(const std::string& options) {
    Outcome run;
    FILE* output = popen((clientCommand(options) + " 2>&1").c_str(), "r");
    std::array<char, 4096> part;
    while (std::fgets(part.data(), part.size(), output))
        run.said += part.data();
    run.code = pclose(output);
    return run;
}

// Each call has a folder of its own, so no estate is left over from another run. It lives until
// runWith() has come back, when the client has ended.
Outcome runClient(const std::string& steps, const std::string& options = "--gallery showcase") {
    tessel::TemporaryFolder folder;
    tessel::writeFile(folder.path() / "steps", steps);
    return runWith(fmt::format("{1} --offscreen --size 64x36 --data {0}/data --steps {0}/steps",
                               folder.path().string(), options));
}

TEST(Client, measuresAnEstate) {
    const Outcome run = runWith("--bench-estate 40 --size 64x36");
    EXPECT_EQ(run.code, 0) << run.said;
    // The 40 of the option and those 50 make 90.
    EXPECT_NE(run.said.find("90 objects are there"), std::string::npos) << run.said;  // with the 50 factories
}

TEST(Client, doesWhatTheStepsSay) {
    // nobody is a name that isn't there: with ! the wait is over, without it the step fails, as
    // saysWhichStepItCouldNotDo shows.
    const Outcome run = runClient(
        "wait typed\n"
        "tap typed\n"
        "type !\n"
        "print typed\n"
        "wait !nobody\n"
        "quit\n");
    EXPECT_EQ(run.code, 0) << run.said;
    EXPECT_NE(run.said.find("!"), std::string::npos) << run.said;
}

TEST(Client, waitsForTheEstateThoughItsFirstStepIsToPlayThere) {
    // Empty options leave out the gallery, so the client loads an estate.
    const Outcome run = runClient("earn 0\n", "");
    EXPECT_EQ(run.code, 0) << run.said;
    EXPECT_NE(run.said.find("0 experience"), std::string::npos) << run.said;
}

// Nobody sees a question there.
TEST(Client, beginsNoNewEstateInThePlaceOfOneThatIsGone) {
    const tessel::TemporaryFolder folder;
    const std::filesystem::path file = folder.path() / "data" / Players::fileName;
    tessel::writeFile(folder.path() / "steps", "earn 0\n");
    // Both runs need the same folder, so runClient() won't do here.
    const std::string options =
        fmt::format("--offscreen --size 64x36 --data {0}/data --steps {0}/steps", folder.path().string());
    ASSERT_EQ(runWith(options).code, 0);
    // remove() is false for a missing file, so this also proves that the first run has written
    // one.
    ASSERT_TRUE(std::filesystem::remove(file));
    const Outcome run = runWith(options);
    EXPECT_NE(run.code, 0);
    EXPECT_NE(run.said.find(file), std::string::npos) << run.said;
    EXPECT_FALSE(std::filesystem::exists(file));
}

TEST(Client, saysWhichStepItCouldNotDo) {
    const Outcome run = runClient("wait nobody\nquit\n");
    EXPECT_NE(run.code, 0);
    EXPECT_NE(run.said.find("wait nobody"), std::string::npos) << run.said;
}

TEST(Client, refusesStepsThatItDoesNotKnow) {
    const Outcome run = runClient("jump\n");
    EXPECT_NE(run.code, 0);
    EXPECT_NE(run.said.find("Not a step: jump"), std::string::npos) << run.said;
}

TEST(Client, failsAPlayThatGoesWrong) {
    const std::pair<const char*, const char*> plays[] = {
        {"has gold 21", "he has 20"},
        {"catalogue", "MessageWindow is in the catalogue, but has no row"},
    };
    for (const auto& [steps, complaint] : plays) {
        // --play takes a folder, so each play gets a new one and doesn't meet the file of the
        // last.
        tessel::TemporaryFolder folder;
        tessel::writeFile(folder.path() / "wrong.play", steps);
        const Outcome run = runWith("--play " + folder.path().string());
        EXPECT_NE(run.code, 0) << steps;
        EXPECT_NE(run.said.find(complaint), std::string::npos) << run.said;
    }
}

}  // namespace
}  // namespace wrenholt
