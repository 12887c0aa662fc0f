#pragma once

#include <cstdint>
#include <span>
#include <string_view>
#include <vector>

#include "Zevrin.CoreModule/Errors.h"

// A target is a function of the fuzzer's `input`, which registers itself under the name that `./test fuzz` shows:
//
//     FUZZ(tile_map, SeedMaps) {
//         Rejecting([&] { TilemapFile::FromBytes(input); });
//     }
//
// A find is a crash, a leak, a sanitizer's report, an exception that leaves the target, or one that the client has
// caught and logged. A runtime exists while it runs.
#define FUZZ(name, seeds) FUZZ_MUTATING(name, seeds, nullptr)
/// For inputs with a structure that changes to single bytes would mostly break.
#define FUZZ_MUTATING(name, seeds, mutator)                                                             \
    static void Fuzz_##name(::fuzz::Input input);                                                       \
    [[maybe_unused]] static const bool k_##name = ::fuzz::Register(#name, Fuzz_##name, seeds, mutator); \
    static void Fuzz_##name(::fuzz::Input input)

/// libFuzzer's own changes to bytes, which know the values that the code has compared. Gives the new size.
extern "C" size_t LLVMFuzzerMutate(uint8_t* data, size_t size, size_t room);

namespace fuzz {

using Input = std::span<const uint8_t>;
using Bytes = std::vector<uint8_t>;
/// Sound inputs for the fuzzer to start from.
using Seeds = std::vector<Bytes>;
using Mutator = Bytes (*)(Input input, unsigned seed);

bool Register(const char* name, void (*run)(Input), Seeds (*seeds)(), Mutator mutate);
/// Takes the log back from a fixture that has captured it.
void WatchLog();

inline Bytes BytesOf(std::string_view text) {
    return {text.begin(), text.end()};
}
inline std::string_view TextOf(Input input) {
    return {reinterpret_cast<const char*>(input.data()), input.size()};
}

/// For a reader whose way of refusing its input is one of our own errors.
template <class Read>
void Rejecting(Read read) {
    try {
        read();
    } catch (const zevrin::Error&) {
    }
}

}  // namespace fuzz
