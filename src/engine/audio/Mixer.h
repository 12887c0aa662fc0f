#pragma once

#include <array>
#include <memory>

#include "Zevrin.CoreModule/Lifetime.h"
#include "Zevrin.CoreModule/Runtime.h"
#include "engine/audio/AudioClip.h"
#include "engine/scene/Math.h"
#include "engine/scene/Node.h"

namespace engine {

/// Plays several sounds at once. Without an audio device, they still begin and end at the right times, but silently.
class Mixer : public Singleton<Mixer>, public Tracked {
public:
    struct Voice {
        AudioClipPtr clip;
        float volume = 1;
        float pan = 0;  ///< from -1 (left) to 1 (right)
        bool loop = false;
        double endTime = 0;
        uint32_t serial = 0;
    };
    /// Identifies one playback of a clip. 0 means none.
    using VoiceId = uint32_t;
    static constexpr size_t kVoiceCount = 32;

    Mixer();
    ~Mixer();

    /// Opens the sound card. If there is none, returns false and writes only a debug line to the log. The mixer opens a
    /// sound card that appears later, and opens it again whenever it is lost, for example when the sound server
    /// restarts.
    bool OpenDevice();

    /// When all voices are busy, the new sound replaces the sound without a loop that would end first. If all voices
    /// play loops, returns 0 and plays nothing. If the same clip is played several times in one frame without a loop,
    /// these sounds share one voice with the volume of the loudest, because together they would be distorted.
    VoiceId Play(AudioClipPtr clip, float volume, bool loop = false, float pan = 0);
    /// Plays a clip once. The greater the distance between `position` and the listener on the ground, the quieter the
    /// sound. Returns 0 when the distance is too great to hear it. A sound from the left or right is louder on that
    /// side.
    VoiceId PlayAt(AudioClipPtr clip, const Vec3& position, float volume);
    void Stop(VoiceId id);
    void SetVolume(VoiceId id, float volume);
    /// The voices that are playing now.
    std::vector<Voice> Playing() const;

    /// The node from which positioned sounds are heard. Without one, they play at full volume.
    Ref<Node> listener;

private:
    class Device;

    void RestoreDevice();
    void FreeEnded();
    int IndexOf(VoiceId id) const;

    std::array<Voice, kVoiceCount> voices;
    VoiceId lastSerial = 0;
    std::unique_ptr<Device> device;
    bool hadDevice = false;
    double nextRestore = 0;
};

}  // namespace engine
