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
// A find is a crash, a sanitizer's report, an exception that leaves the target, or one that the client has caught and
// logged. A runtime exists while it runs.
#define FUZZ(name, seeds)                                                                      \
    static void Fuzz_##name(::fuzz::Input input);                                              \
    [[maybe_unused]] static const bool k_##name = ::fuzz::Register(#name, Fuzz_##name, seeds); \
    static void Fuzz_##name(::fuzz::Input input)

namespace fuzz {

using Input = std::span<const uint8_t>;
using Bytes = std::vector<uint8_t>;
/// Sound inputs for the fuzzer to start from.
using Seeds = std::vector<Bytes>;

bool Register(const char* name, void (*run)(Input), Seeds (*seeds)());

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
