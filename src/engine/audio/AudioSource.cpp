#include "engine/audio/AudioSource.h"

#include "engine/assets/AssetValue.h"
#include "engine/audio/Mixer.h"
#include "engine/scene/Declare.h"

namespace engine {

COMPONENT(AudioSource, Component) {
    FIELD(clip, volume, loop);
}

COMPONENT(AudioListener, Component) {}

void AudioSource::SetVolume(float volume) {
    const bool wasSilent = std::exchange(this->volume, volume) == 0;
    if (isPlaying && loop && wasSilent != (volume == 0)) {
        Play();
    } else {
        Mixer::Instance().SetVolume(voice, volume);
    }
}

void AudioSource::Play() {
    Stop();
    isPlaying = IsLive() && clip;
    if (isPlaying && volume > 0) voice = Mixer::Instance().Play(clip, volume, loop);
}

void AudioSource::Stop() {
    isPlaying = false;
    if (voice != 0) Mixer::Instance().Stop(std::exchange(voice, 0));
}

void AudioSource::PlayOneShot(AudioClipPtr clip, float volume) {
    if (IsLive()) Mixer::Instance().Play(std::move(clip), volume * this->volume);
}

void AudioListener::OnEnable() {
    Mixer::Instance().listener = GetNode();
}

}  // namespace engine
