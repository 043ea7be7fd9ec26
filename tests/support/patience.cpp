#include "support/patience.h"

#include <fstream>
#include <stdexcept>

#include "tessel/base/clock.h"
#include "tessel/engine.h"

namespace tessel {

namespace {

// With its file and line, as a compiler would say it.
std::string statementAt(const std::source_location& where) {
    std::string statement = fmt::format("{}:{}:", where.file_name(), where.line());
    std::ifstream file(where.file_name());
    std::string line;
    for (size_t number = 1; std::getline(file, line); number++) {
        if (number < where.line()) continue;
        statement += "\n" + line;
        if (std::ranges::count(statement, '(') == std::ranges::count(statement, ')')) break;
    }
    return statement;
}

}  // namespace

void Patience::check() const {
    using namespace std::chrono_literals;
    const double passed = gameTime() - inGame_;
    const auto waited = std::chrono::steady_clock::now() - inTruth_;
    // A frame may take a minute if it waits for a server that hangs.
    if (passed > 0 && passed < 60 && waited < 10min) return;
    // Now it can only be another program that hasn't got so far yet, and wants the processor for it.
    if (passed > 0) std::this_thread::sleep_for(10ms);
    if (waited < 2min) return;
    throw std::runtime_error("This never came: " + statementAt(where_));
}

// It may stand still, and there may be none.
double Patience::gameTime() {
    return Clock::running() ? Clock::instance().seconds() : 0;
}

void awaitAnswers(Engine& engine) {
    if (!engine.awaitAnswers()) throw std::runtime_error("A server or a file has never answered the game");
}

}  // namespace tessel
