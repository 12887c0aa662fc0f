// Creates sounds from simple voices. Parameters describe the voices, which are mixed into a WAV file.

#include <algorithm>
#include <cmath>
#include <numbers>
#include <random>
#include <utility>

#include "engine/audio/AudioClip.h"
#include "engine/scene/Values.h"
#include "pack/PackStep.h"
#include "pack/WavFile.h"

namespace pack {
namespace {

constexpr int kSampleRate = engine::AudioClip::kSampleRate;
constexpr float kMinSeconds = 0.001f;
constexpr float kMaxSeconds = 300;
constexpr float kMinPitch = 10;
constexpr float kMaxPitch = kSampleRate / 2;

enum class Wave { Sine, Triangle, Square, Saw, Noise };
constexpr std::string_view kWaveNames[] = {"sine", "triangle", "square", "saw", "noise"};

struct Note {
    float pitch = 440;
    int beats = 1;
};

struct Voice {
    Wave wave = Wave::Sine;
    std::vector<Note> notes{Note{}};
    float slideTo = 0;  // 0 means that the pitch stays the same
    float length = 0.2f;
    float delay = 0;
    float attack = 0.005f;
    float volume = 0.5f;
};

/// A "-" extends the previous note by one beat.
std::vector<Note> ReadNotes(const SourceFile& file, int line, std::string_view list) {
    std::vector<Note> notes;
    for (const std::string_view word : engine::SplitList(list)) {
        if (word == "-" && !notes.empty()) {
            ++notes.back().beats;
        } else {
            notes.push_back({file.Number(line, word, kMinPitch, kMaxPitch)});
        }
    }
    if (notes.empty()) file.Fail(line, "pitch needs a number");
    return notes;
}

void ReadParameter(const SourceFile& file, int line, std::string_view word, Voice& voice) {
    const size_t equals = word.find('=');
    const std::string_view name = word.substr(0, equals);
    const std::string_view value = equals == std::string_view::npos ? "" : word.substr(equals + 1);
    if (name == "wave") {
        const auto* found = std::ranges::find(kWaveNames, value);
        if (found == std::end(kWaveNames)) file.Fail(line, "unknown wave \"" + std::string(value) + "\"");
        voice.wave = static_cast<Wave>(found - kWaveNames);
    } else if (name == "pitch") {
        voice.notes = ReadNotes(file, line, value);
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

    /// Returns the next sample, from -1 to 1.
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
    std::minstd_rand random;  // always gives the same sequence, so that packing is repeatable
};

void Mix(const Voice& voice, std::vector<float>& samples) {
    int beats = 0;
    for (const Note& note : voice.notes) beats += note.beats;
    const float beatSeconds = voice.length / beats;
    const auto beatSamples = static_cast<size_t>(beatSeconds * kSampleRate);
    auto position = static_cast<size_t>(voice.delay * kSampleRate);
    samples.resize(std::max(samples.size(), position + beatSamples * beats));

    Oscillator oscillator(voice.wave);
    for (const Note& note : voice.notes) {
        const size_t noteSamples = beatSamples * note.beats;
        const float peak = std::min(voice.attack / (beatSeconds * note.beats), 0.99f);
        const float slide = voice.slideTo > 0 ? voice.slideTo / note.pitch : 1;
        for (size_t i = 0; i < noteSamples; ++i) {
            const float progress = static_cast<float>(i) / noteSamples;
            const float fade = (1 - progress) / (1 - peak);
            const float envelope = progress < peak ? progress / peak : fade * fade;
            samples[position++] += voice.volume * envelope * oscillator.Next(note.pitch * std::pow(slide, progress));
        }
    }
}

std::vector<Voice> ReadVoices(const SourceFile& file, const WordLine& line) {
    std::vector<Voice> voices(1);
    for (const std::string& word : std::span(line.words).subspan(1)) {
        if (word == "+") {
            voices.emplace_back();
        } else {
            ReadParameter(file, line.number, word, voices.back());
        }
    }
    return voices;
}

struct Sound {
    std::string name;
    int line;
    std::vector<float> samples;
};

std::vector<Product> PackSounds(const SourceFile& file) {
    std::vector<Sound> sounds;
    for (const WordLine& line : file.WordLines()) {
        const bool goesOn = line.words.front() == "+" && !sounds.empty();
        if (!goesOn) sounds.push_back({line.words.front(), line.number, {}});
        for (const Voice& voice : ReadVoices(file, line)) Mix(voice, sounds.back().samples);
    }
    std::vector<Product> products;
    for (const auto& [name, line, samples] : sounds) {
        products.push_back({.name = name, .kind = "wav", .bytes = ToWav(samples, kSampleRate), .line = line});
    }
    return products;
}

const PackStep kSoundStep("sounds", PackSounds);

}  // namespace
}  // namespace pack
