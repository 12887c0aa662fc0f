#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>

#include "engine/audio/AudioClip.h"
#include "engine/scene/Component.h"
#include "engine/scene/Math.h"
#include "gameBase/Prelude.h"

namespace engine {
class AudioSource;
}

namespace tyrsk {

/// Plays every sound but the music, at the player's effect volume. A clip N comes from the archive "audio/n" and stays
/// loaded. An empty name plays nothing, and so does a clip that cannot be loaded.
class GameAudioManager : public Component {
public:
    /// Made on first use, and kept across scenes.
    static GameAudioManager& Instance();

    void PlayUIAudio(std::string_view audioName);
    /// Heard from a point of the map.
    void PlayGameAudio(std::string_view audioName, const Vec3& point);
    /// Gives the scene's music source, the node "Audio Source", the player's music volume.
    void UpdateBgmVolume();

    /// The controlled unit's footsteps, or the wind of its flight.
    void StartMoveAudio(bool newIsFly);
    /// Changes over at take-off and landing.
    void UpdateMoveAudio(bool newIsFly);
    void StopMoveAudio();

    void StartLowHpAudio();
    void StopLowHpAudio();

    /// Null until it has been loaded.
    AudioClipPtr GetCachedClip(std::string_view audioName) const;

private:
    using ClipHandler = std::function<void(const AudioClipPtr&)>;

    void OnCreate() override;
    void LoadClip(std::string_view archiveOf, std::string_view clipName, ClipHandler onLoaded);
    AudioSource* AddLoop(std::string name);

    std::map<std::string, AudioClipPtr, std::less<>> audioClips;
    /// Where each positioned sound that had to be loaded was last asked for.
    std::map<std::string, Vec3, std::less<>> gameAudioPosCache;
    AudioSource* uiAudioSource = nullptr;
    AudioSource* moveAudioSource = nullptr;
    AudioSource* lowHpAudioSource = nullptr;
    bool isFly = false;
};

}  // namespace tyrsk
