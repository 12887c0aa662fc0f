#include "pack/WavFile.h"

#include <algorithm>

#include "engine/assets/BinaryFormat.h"

namespace pack {
namespace {

using engine::BinaryFormat::Writer;

constexpr int kBlockBytes = 64;
constexpr int kBlockHeaderBytes = 4;
constexpr int kBlockSamples = 1 + 2 * (kBlockBytes - kBlockHeaderBytes);

/// Encodes each sample as its difference from the previous one, in quarters of the current step size. Large differences
/// increase the step size, and small ones reduce it.
class StepCoder {
public:
    int16_t Level() const { return static_cast<int16_t>(level); }
    uint8_t StepIndex() const { return static_cast<uint8_t>(index); }
    void Restart(int sample) { level = sample; }

    uint8_t Encode(int sample) {
        const int step = kSteps[index];
        const int quarters = std::min(std::abs(sample - level) * 4 / step, 7);
        int change = step / 8;
        if (quarters & 4) change += step;
        if (quarters & 2) change += step / 2;
        if (quarters & 1) change += step / 4;
        const bool falls = sample < level;
        level = std::clamp(falls ? level - change : level + change, INT16_MIN, INT16_MAX);
        index =
            std::clamp(index + (quarters < 4 ? -1 : 2 * (quarters - 3)), 0, static_cast<int>(std::size(kSteps)) - 1);
        return static_cast<uint8_t>(falls ? quarters | 8 : quarters);
    }

private:
    static constexpr int kSteps[] = {
        7,    8,     9,     10,    11,    12,    13,    14,    16,    17,    19,    21,    23,    25,   28,
        31,   34,    37,    41,    45,    50,    55,    60,    66,    73,    80,    88,    97,    107,  118,
        130,  143,   157,   173,   190,   209,   230,   253,   279,   307,   337,   371,   408,   449,  494,
        544,  598,   658,   724,   796,   876,   963,   1060,  1166,  1282,  1411,  1552,  1707,  1878, 2066,
        2272, 2499,  2749,  3024,  3327,  3660,  4026,  4428,  4871,  5358,  5894,  6484,  7132,  7845, 8630,
        9493, 10442, 11487, 12635, 13899, 15289, 16818, 18500, 20350, 22385, 24623, 27086, 29794, 32767};

    int level = 0;
    int index = 0;
};

std::vector<uint8_t> Compress(std::span<const float> samples) {
    const auto at = [&](size_t i) {
        return i < samples.size() ? static_cast<int>(std::clamp(samples[i], -1.0f, 1.0f) * INT16_MAX) : 0;
    };
    Writer data;
    StepCoder coder;
    for (size_t block = 0; block < samples.size(); block += kBlockSamples) {
        coder.Restart(at(block));
        data.WriteInt16(coder.Level());
        data.WriteInt16(coder.StepIndex());
        for (size_t i = block + 1; i < block + kBlockSamples; i += 2) {
            const uint8_t first = coder.Encode(at(i));
            data.WriteByte(static_cast<uint8_t>(first | coder.Encode(at(i + 1)) << 4));
        }
    }
    return std::move(data.bytes);
}

}  // namespace

std::vector<uint8_t> ToWav(std::span<const float> samples, int sampleRate) {
    constexpr int kImaAdpcm = 0x11, kChannels = 1, kSampleBits = 4, kExtensionBytes = 2;
    Writer format;
    format.WriteInt16(kImaAdpcm);
    format.WriteInt16(kChannels);
    format.WriteInt32(sampleRate);
    format.WriteInt32(sampleRate * kBlockBytes / kBlockSamples);
    for (const int word : {kBlockBytes, kSampleBits, kExtensionBytes, kBlockSamples}) format.WriteInt16(word);

    Writer chunks;
    chunks.Write(zevrin::AsBytes("WAVEfmt "));
    chunks.WriteBlob(format.bytes);
    chunks.Write(zevrin::AsBytes("data"));
    chunks.WriteBlob(Compress(samples));

    Writer wav;
    wav.Write(zevrin::AsBytes("RIFF"));
    wav.WriteBlob(chunks.bytes);
    return std::move(wav.bytes);
}

}  // namespace pack
