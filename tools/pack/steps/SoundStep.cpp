// Sounds: a few simple voices mixed into a WAV file, made from a line of parameters.

#include <algorithm>
#include <cmath>
#include <numbers>
#include <random>

#include "engine/assets/BinaryFormat.h"
#include "engine/audio/AudioClip.h"
#include "engine/scene/Values.h"
#include "pack/PackStep.h"

namespace pack {
namespace {

constexpr int kSampleRate = engine::AudioClip::kSampleRate;
constexpr float kMinSeconds = 0.001f;
constexpr float kMaxSeconds = 30;
constexpr float kMinPitch = 10;
constexpr float kMaxPitch = kSampleRate / 2;

enum class Wave { Sine, Triangle, Square, Saw, Noise };
constexpr std::string_view kWaveNames[] = {"sine", "triangle", "square", "saw", "noise"};

struct Voice {
    Wave wave = Wave::Sine;
    std::vector<float> pitches{440};
    float slideTo = 0;  // 0: the pitch holds
    float length = 0.2f;
    float delay = 0;
    float attack = 0.005f;
    float volume = 0.5f;
};

void ReadParameter(const SourceFile& file, int line, std::string_view word, Voice& voice) {
    const size_t equals = word.find('=');
    const std::string_view name = word.substr(0, equals);
    const std::string_view value = equals == std::string_view::npos ? "" : word.substr(equals + 1);
    if (name == "wave") {
        const auto* found = std::ranges::find(kWaveNames, value);
        if (found == std::end(kWaveNames)) file.Fail(line, "unknown wave \"" + std::string(value) + "\"");
        voice.wave = static_cast<Wave>(found - kWaveNames);
    } else if (name == "pitch") {
        voice.pitches.clear();
        for (const std::string_view note : engine::SplitList(value)) {
            voice.pitches.push_back(file.Number(line, note, kMinPitch, kMaxPitch));
        }
        if (voice.pitches.empty()) file.Fail(line, "pitch needs a number");
    } else if (name == "to") {
        voice.slideTo = file.Number(line, value, kMinPitch, kMaxPitch);
    } else if (name == "length") {
        voice.length = file.Number(line, value, kMinSeconds, kMaxSeconds);
    } else if (name == "delay") {
        voice.delay = file.Number(line, value, 0, kMaxSeconds);
    } else if (name == "attack") {
        voice.attack = file.Number(line, value, kMinSeconds, kMaxSeconds);
    } else if (name == "volume") {
        voice.volume = file.Number(line, value, 0, 1);
    } else {
        file.Fail(line, "unknown parameter \"" + std::string(name) + "\"");
    }
}

class Oscillator {
public:
    explicit Oscillator(Wave wave) : wave(wave) {}

    /// The next sample, from -1 to 1.
    float Next(float pitch) {
        phase += pitch / kSampleRate;
        if (phase >= 1) {
            phase -= 1;
            previousLevel = std::exchange(level, 2.0f * random() / random.max() - 1);
        }
        switch (wave) {
            case Wave::Sine: return std::sin(2 * std::numbers::pi_v<float> * phase);
            case Wave::Triangle: return 1 - 4 * std::abs(phase - 0.5f);
            case Wave::Square: return phase < 0.5f ? 1.0f : -1.0f;
            case Wave::Saw: return 2 * phase - 1;
            case Wave::Noise: return std::lerp(previousLevel, level, phase);
        }
        return 0;
    }

private:
    Wave wave;
    float phase = 0;
    float previousLevel = 0;
    float level = 0;
    std::minstd_rand random;  // the same sequence every time, so that packing is repeatable
};

void Mix(const Voice& voice, std::vector<float>& samples) {
    const float noteSeconds = voice.length / voice.pitches.size();
    const auto noteSamples = static_cast<size_t>(noteSeconds * kSampleRate);
    auto position = static_cast<size_t>(voice.delay * kSampleRate);
    samples.resize(std::max(samples.size(), position + noteSamples * voice.pitches.size()));

    const float peak = std::min(voice.attack / noteSeconds, 0.9f);
    Oscillator oscillator(voice.wave);
    for (const float pitch : voice.pitches) {
        const float slide = voice.slideTo > 0 ? voice.slideTo / pitch : 1;
        for (size_t i = 0; i < noteSamples; ++i) {
            const float progress = static_cast<float>(i) / noteSamples;
            const float fade = (1 - progress) / (1 - peak);
            const float envelope = progress < peak ? progress / peak : fade * fade;
            samples[position++] += voice.volume * envelope * oscillator.Next(pitch * std::pow(slide, progress));
        }
    }
}

/// 16-bit mono PCM.
std::vector<uint8_t> ToWav(const std::vector<float>& samples) {
    constexpr int kPcm = 1;
    constexpr int kChannels = 1;
    constexpr int kSampleBytes = 2;

    engine::BinaryFormat::Writer format;
    format.WriteInt16(kPcm);
    format.WriteInt16(kChannels);
    format.WriteInt32(kSampleRate);
    format.WriteInt32(kSampleRate * kSampleBytes);
    format.WriteInt16(kSampleBytes);
    format.WriteInt16(kSampleBytes * 8);

    std::vector<int16_t> pcm;
    for (const float sample : samples) pcm.push_back(static_cast<int16_t>(std::clamp(sample, -1.0f, 1.0f) * INT16_MAX));

    engine::BinaryFormat::Writer chunks;
    chunks.Write(zevrin::AsBytes("WAVEfmt "));
    chunks.WriteBlob(format.bytes);
    chunks.Write(zevrin::AsBytes("data"));
    chunks.WriteBlob({reinterpret_cast<const uint8_t*>(pcm.data()), pcm.size() * kSampleBytes});

    engine::BinaryFormat::Writer wav;
    wav.Write(zevrin::AsBytes("RIFF"));
    wav.WriteBlob(chunks.bytes);
    return std::move(wav.bytes);
}

Product PackSound(const SourceFile& file, const WordLine& line) {
    std::vector<Voice> voices(1);
    for (const std::string& word : std::span(line.words).subspan(1)) {
        if (word == "+") {
            voices.emplace_back();
        } else {
            ReadParameter(file, line.number, word, voices.back());
        }
    }
    std::vector<float> samples;
    for (const Voice& voice : voices) Mix(voice, samples);
    return {.name = line.words.front(), .kind = "wav", .bytes = ToWav(samples), .line = line.number};
}

const PackStep kSoundStep("sounds", [](const SourceFile& file) {
    std::vector<Product> products;
    for (const WordLine& line : file.WordLines()) products.push_back(PackSound(file, line));
    return products;
});

}  // namespace
}  // namespace pack
