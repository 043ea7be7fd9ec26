// The kinds of errors that are thrown for a caller's mistake. What goes wrong outside the program (files,
// servers, players' texts) is reported through results and callbacks instead.
#pragma once

#include <stdexcept>

namespace tessel {

struct ApplicationError : std::runtime_error {
    using std::runtime_error::runtime_error;
};
struct ArgumentError : ApplicationError {
    using ApplicationError::ApplicationError;
};
struct OutOfRangeError : ArgumentError {
    using ArgumentError::ArgumentError;
};
struct MissingKeyError : ApplicationError {
    using ApplicationError::ApplicationError;
};
struct FormatError : ApplicationError {
    using ApplicationError::ApplicationError;
};
struct OverflowError : ApplicationError {
    using ApplicationError::ApplicationError;
};

}  // namespace tessel
