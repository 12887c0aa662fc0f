#include "engine/audio/AudioClip.h"

#include <SDL_audio.h>

#include "Zevrin.CoreModule/Errors.h"

namespace engine {

std::shared_ptr<AudioClip> AudioClip::FromWav(std::string name, zevrin::ConstSegment wav) {
    const auto fail = [&] { return zevrin::InvalidDataError("sound " + name + ": " + SDL_GetError()); };
    SDL_AudioSpec format{};
    Uint8* raw = nullptr;
    Uint32 rawBytes = 0;
    if (!SDL_LoadWAV_RW(SDL_RWFromConstMem(wav.data(), static_cast<int>(wav.size())), 1, &format, &raw, &rawBytes)) {
        throw fail();
    }
    const std::unique_ptr<Uint8, decltype(&SDL_FreeWAV)> ownedRaw(raw, SDL_FreeWAV);

    // The rate is the file's own word, and a tiny one would blow the sound up many thousand times.
    constexpr int kLowestRate = 8000;
    if (format.freq < kLowestRate) throw zevrin::InvalidDataError("sound " + name + ": sample rate too low");
    const std::unique_ptr<SDL_AudioStream, decltype(&SDL_FreeAudioStream)> stream(
        SDL_NewAudioStream(format.format, format.channels, format.freq, AUDIO_S16SYS, kChannels, kSampleRate),
        SDL_FreeAudioStream);
    if (!stream || SDL_AudioStreamPut(stream.get(), raw, static_cast<int>(rawBytes)) != 0 ||
        SDL_AudioStreamFlush(stream.get()) != 0) {
        throw fail();
    }
    const int bytes = SDL_AudioStreamAvailable(stream.get());
    auto clip = std::make_shared<AudioClip>(AudioClip{std::move(name), std::vector<int16_t>(bytes / sizeof(int16_t))});
    if (bytes > 0) SDL_AudioStreamGet(stream.get(), clip->samples.data(), bytes);
    return clip;
}

}  // namespace engine
