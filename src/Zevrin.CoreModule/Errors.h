#pragma once

#include <stdexcept>

namespace zevrin {

/// Base of every error that the client throws.
struct Error : std::runtime_error {
    using std::runtime_error::runtime_error;
};

struct ArgumentError : Error {
    using Error::Error;
};

struct ArgumentOutOfRangeError : ArgumentError {
    using ArgumentError::ArgumentError;
};

struct IndexOutOfRangeError : Error {
    using Error::Error;
};

struct EndOfStreamError : Error {
    using Error::Error;
};

/// A size that is negative or beyond a limit of ours; the process itself is fine.
struct OutOfMemoryError : Error {
    using Error::Error;
};

struct FormatError : Error {
    using Error::Error;
};

/// A file or blob that is not what it claims to be.
struct InvalidDataError : Error {
    using Error::Error;
};

struct InvalidOperationError : Error {
    using Error::Error;
};

struct InvalidCastError : Error {
    using Error::Error;
};

struct NullReferenceError : Error {
    using Error::Error;
};

struct NotSupportedError : Error {
    using Error::Error;
};

struct NotImplementedError : Error {
    using Error::Error;
};

struct IOError : Error {
    using Error::Error;
};

}  // namespace zevrin
