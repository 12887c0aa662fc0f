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

/// Plays all sounds except music, at the player's effect volume. PlayUIAudio and PlayGameAudio load the clip "N" from
/// the archive "audio/n" and keep it loaded. They ignore an empty name and a clip that cannot be loaded.
class GameAudioManager : public Component {
public:
    /// Created on first use and kept across scenes.
    static GameAudioManager& Instance();

    void PlayUIAudio(std::string_view audioName);
    /// Plays a sound that comes from `point` on the map.
    void PlayGameAudio(std::string_view audioName, const Vec3& point);
    /// Applies the player's music volume to the scene's music source, the node "Audio Source".
    void UpdateBgmVolume();

    /// Starts the controlled unit's footsteps, or the wind sound while it flies.
    void StartMoveAudio(bool newIsFly);
    /// Switches between the two sounds when the unit takes off or lands.
    void UpdateMoveAudio(bool newIsFly);
    void StopMoveAudio();

    void StartLowHpAudio();
    void StopLowHpAudio();

    /// Returns null when the clip has not been loaded.
    AudioClipPtr GetCachedClip(std::string_view audioName) const;

private:
    using ClipHandler = std::function<void(const AudioClipPtr&)>;

    void OnCreate() override;
    void LoadClip(std::string_view archiveOf, std::string_view clipName, ClipHandler onLoaded);
    AudioSource* AddLoop(std::string name);

    std::map<std::string, AudioClipPtr, std::less<>> audioClips;
    /// The latest requested position of each sound that had to be loaded first.
    std::map<std::string, Vec3, std::less<>> gameAudioPosCache;
    AudioSource* uiAudioSource = nullptr;
    AudioSource* moveAudioSource = nullptr;
    AudioSource* lowHpAudioSource = nullptr;
    bool isFly = false;
};

}  // namespace tyrsk
