// This test program is also the server that its tests need, in a process of its own.
#include <gtest/gtest.h>

#include "ledger.h"
#include "server/server_process.h"

int main(int count, char** arguments) {
    if (count > 5 && std::string_view(arguments[1]) == "--serve") {
        wrenholt::addLedger();
        const auto program = std::filesystem::read_symlink("/proc/self/exe");
        wrenholt::serve(program.parent_path() / "content/served", arguments[3],
                        {.developer = true, .knownAs = arguments[5]});
        return 0;
    }
    testing::InitGoogleTest(&count, arguments);
    return RUN_ALL_TESTS();
}
