#include "engine/audio/AudioSource.h"

#include "engine/assets/AssetValue.h"
#include "engine/audio/Mixer.h"
#include "engine/scene/Declare.h"

namespace engine {

COMPONENT(AudioSource, Component) {
    FIELD_AS(clip, clip_);
    FIELD_AS(volume, volume_);
    FIELD(loop);
}

COMPONENT(AudioListener, Component) {}

void AudioSource::SetVolume(float volume) {
    const bool wasSilent = std::exchange(volume_, volume) == 0;
    if (isPlaying_ && loop && wasSilent != (volume == 0)) {
        Play();
    } else {
        Mixer::Instance().SetVolume(voice_, volume);
    }
}

void AudioSource::Play() {
    Stop();
    isPlaying_ = IsLive() && clip_;
    if (isPlaying_ && volume_ > 0) voice_ = Mixer::Instance().Play(clip_, volume_, loop);
}

void AudioSource::Stop() {
    isPlaying_ = false;
    if (voice_ != 0) Mixer::Instance().Stop(std::exchange(voice_, 0));
}

void AudioSource::PlayOneShot(AudioClipPtr clip, float volume) {
    if (IsLive()) Mixer::Instance().Play(std::move(clip), volume * volume_);
}

void AudioListener::OnEnable() {
    Mixer::Instance().listener = GetNode();
}

}  // namespace engine
