#pragma once

#include <cstdint>
#include <span>
#include <string_view>
#include <vector>

#include "Zevrin.CoreModule/Errors.h"

// Defines a fuzz target: a function that reads the fuzzer's `input`. It registers itself under the name that `./test
// fuzz` shows:
//
//     FUZZ(tile_map, SeedMaps) {
//         Rejecting([&] { TilemapFile::FromBytes(input); });
//     }
//
// The fuzzer reports crashes, leaks, sanitizer errors, exceptions that leave the target, and exceptions that the client
// catches and logs. A zevrin::Runtime exists while the target runs.
#define FUZZ(name, seeds) FUZZ_MUTATING(name, seeds, nullptr)
/// Defines a target with its own mutator, for structured inputs that changes to single bytes would usually break.
#define FUZZ_MUTATING(name, seeds, mutator)                                                             \
    static void Fuzz_##name(::fuzz::Input input);                                                       \
    [[maybe_unused]] static const bool k_##name = ::fuzz::Register(#name, Fuzz_##name, seeds, mutator); \
    static void Fuzz_##name(::fuzz::Input input)

/// libFuzzer's own mutator for bytes. It also inserts values with which the code has compared its input. Returns the
/// new size.
extern "C" size_t LLVMFuzzerMutate(uint8_t* data, size_t size, size_t room);

namespace fuzz {

using Input = std::span<const uint8_t>;
using Bytes = std::vector<uint8_t>;
/// Valid inputs from which the fuzzer starts.
using Seeds = std::vector<Bytes>;
using Mutator = Bytes (*)(Input input, unsigned seed);

bool Register(const char* name, void (*run)(Input), Seeds (*seeds)(), Mutator mutate);
/// Reports logged exceptions again after a test fixture has captured the log.
void WatchLog();

inline Bytes BytesOf(std::string_view text) {
    return {text.begin(), text.end()};
}
inline std::string_view TextOf(Input input) {
    return {reinterpret_cast<const char*>(input.data()), input.size()};
}

/// Runs a reader that may reject its input by throwing a zevrin::Error.
template <class Read>
void Rejecting(Read read) {
    try {
        read();
    } catch (const zevrin::Error&) {
    }
}

}  // namespace fuzz
