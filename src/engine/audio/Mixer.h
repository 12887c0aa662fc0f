#pragma once

#include <array>
#include <memory>

#include "Zevrin.CoreModule/Lifetime.h"
#include "Zevrin.CoreModule/Runtime.h"
#include "engine/audio/AudioClip.h"
#include "engine/scene/Math.h"
#include "engine/scene/Node.h"

namespace engine {

/// The voices that sound at once. Without a device they still begin and end on time, in silence.
class Mixer : public Singleton<Mixer>, public Tracked {
public:
    struct Voice {
        AudioClipPtr clip;
        float volume = 1;
        float pan = 0;  ///< -1 left to 1 right
        bool loop = false;
        double endTime = 0;
        uint32_t serial = 0;
    };
    /// Names one playing of a clip; 0 names none.
    using VoiceId = uint32_t;
    static constexpr size_t kVoiceCount = 32;

    Mixer();
    ~Mixer();

    /// Opens the sound card, and from then on opens it again whenever it is lost, as when the sound server restarts.
    /// False, with no more than a line in the log, when there is none.
    bool OpenDevice();

    /// When every voice is busy, the one-shot nearest its end gives way. Equal one-shots of one frame are one voice, as
    /// loud as the loudest of them: together they would only clip.
    VoiceId Play(AudioClipPtr clip, float volume, bool loop = false, float pan = 0);
    /// Once, quieter and further to one side the further `position` is on the ground from the listener.
    VoiceId PlayAt(AudioClipPtr clip, const Vec3& position, float volume);
    void Stop(VoiceId id);
    void SetVolume(VoiceId id, float volume);
    /// The voices that are sounding now.
    std::vector<Voice> Playing() const;

    /// Where positioned sounds are heard from; without one they play at full volume.
    Ref<Node> listener;

private:
    class Device;

    void RestoreDevice();
    void FreeEnded();
    int IndexOf(VoiceId id) const;

    std::array<Voice, kVoiceCount> voices_;
    VoiceId lastSerial_ = 0;
    std::unique_ptr<Device> device_;
    double nextRestore_ = 0;
};

}  // namespace engine
