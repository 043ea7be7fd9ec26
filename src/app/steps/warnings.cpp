/*
 * Takes the place of the log handler while it lives and puts the earlier one back at the end.
 * Plain lines are passed on; other kinds are printed with the current place and counted, unless
 * they contain an allowed text.
 */
#include "app/steps/warnings.h"

namespace wrenholt {

Warnings::Warnings() : before_(tessel::logHandler()) {
    // The handler holds this object's address, so the object must stay where it is.
    tessel::setLogHandler([this](const tessel::LogLine& line) { hear(line); });
}

Warnings::~Warnings() {
    tessel::setLogHandler(before_);
}

void Warnings::allow(std::string text) {
    std::lock_guard lock(lock_);
    allowed_.push_back(std::move(text));
}

int Warnings::faults() const {
    std::lock_guard lock(lock_);
    return faults_;
}

void Warnings::setWhere(std::string where) {
    std::lock_guard lock(lock_);
    where_ = std::move(where);
}

void Warnings::hear(const tessel::LogLine& line) {
    if (line.kind == tessel::LogKind::log) {
        return before_ ? before_(line) : tessel::writeToTerminal(line);
    }
    // Taken only now, since before_ doesn't change after construction. It is held while printing,
    // so nothing below may log through this handler.
    std::lock_guard lock(lock_);
    const auto announces = [&](const std::string& text) { return line.text.find(text) != text.npos; };
    if (std::ranges::any_of(allowed_, announces)) return;
    faults_++;
    tessel::writeToTerminal({line.kind, fmt::format("{}: {}", where_, line.text)});
}

}  // namespace wrenholt
