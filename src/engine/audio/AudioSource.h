#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/scene/Component.h"

namespace engine {

/// Plays its clip from the start whenever it becomes live, and falls silent when it stops being so.
class AudioSource : public Component {
public:
    const AudioClipPtr& Clip() const { return clip_; }
    /// Heard from the next Play.
    void SetClip(AudioClipPtr clip) { clip_ = std::move(clip); }
    float Volume() const { return volume_; }
    /// Also changes the clip that is playing, but no one-shot. A loop fades out at 0 and then starts anew: its
    /// middle would tick.
    void SetVolume(float volume);

    void Play();
    void Stop();
    /// Over whatever is playing, at `volume` times the source's own.
    void PlayOneShot(AudioClipPtr clip, float volume = 1);

    bool loop = false;

private:
    DECLARED(AudioSource);
    void OnEnable() override { Play(); }
    void OnDisable() override { Stop(); }

    AudioClipPtr clip_;
    float volume_ = 1;
    bool isPlaying_ = false;  ///< also at volume 0
    uint32_t voice_ = 0;
};

/// Positioned sounds are heard from the node of the listener that became live last.
class AudioListener : public Component {
    void OnEnable() override;
};

}  // namespace engine
