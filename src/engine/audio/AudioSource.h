#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/scene/Component.h"

namespace engine {

/// Plays its clip from the start whenever it becomes live, and stops when it is no longer live.
class AudioSource : public Component {
public:
    const AudioClipPtr& Clip() const { return clip; }
    /// Takes effect at the next Play.
    void SetClip(AudioClipPtr clip) { this->clip = std::move(clip); }
    float Volume() const { return volume; }
    /// Also changes the volume of the clip that is playing, but not of sounds started by PlayOneShot. At volume 0, a
    /// loop fades out. When the volume is above 0 again, the loop starts from the beginning, because continuing in the
    /// middle would cause a click.
    void SetVolume(float volume);

    void Play();
    void Stop();
    /// Plays a clip in addition to the present one, at `volume` times the source's own volume. Does nothing while the
    /// source is not live.
    void PlayOneShot(AudioClipPtr clip, float volume = 1);

    bool loop = false;

private:
    DECLARED(AudioSource);
    void OnEnable() override { Play(); }
    void OnDisable() override { Stop(); }

    AudioClipPtr clip;
    float volume = 1;
    bool isPlaying = false;  ///< from Play to Stop, even at volume 0 or after the clip's end
    uint32_t voice = 0;
};

/// Positioned sounds are heard from the node of the AudioListener that became live last.
class AudioListener : public Component {
    void OnEnable() override;
};

}  // namespace engine
