#include "gameCore/ui/GameAudioManager.h"

#include "engine/assets/AssetNames.h"
#include "engine/audio/AudioSource.h"
#include "engine/audio/Mixer.h"
#include "engine/scene/Scene.h"
#include "gameBase/archives/ABManager.h"
#include "gameBase/tools/SceneInstance.h"
#include "gameCore/data/GameEvents.h"
#include "gameCore/data/settings/PlayerSetting.h"

namespace tyrsk {
namespace {

constexpr float kPercent = 0.01f;
constexpr const char* kMusicNode = "Audio Source";
/// The archive of kWalkClip also contains kFlyClip.
constexpr std::string_view kWalkClip = "scene_move";
constexpr std::string_view kFlyClip = "scene_move_fly";
constexpr std::string_view kLowHpClip = "scene_lowhp";

float EffectVolume() {
    return float(PlayerSetting::Instance().audioEffectVolume) * kPercent;
}

bool IsMuted() {
    return PlayerSetting::Instance().audioEffectVolume == 0;
}

/// Sets the clip of a loop, and starts the loop if it was switched on before the clip had loaded.
void SetLoopClip(AudioSource& source, const AudioClipPtr& clip) {
    if (source.Clip() == clip) return;
    source.SetClip(clip);
    source.Play();
}

void SwitchOn(AudioSource& source) {
    source.SetVolume(EffectVolume());
    source.SetActive(true);
}

}  // namespace

GameAudioManager& GameAudioManager::Instance() {
    if (!SceneInstance<GameAudioManager>::Get())
        SceneInstance<GameAudioManager>::Set(Node::Create("GameAudioManager")->Add<GameAudioManager>());
    return *SceneInstance<GameAudioManager>::Get();
}

void GameAudioManager::OnCreate() {
    GetNode()->KeepAcrossScenes();
    uiAudioSource = Node::Create("uiAudioSource", GetNode())->Add<AudioSource>();
}

AudioClipPtr GameAudioManager::GetCachedClip(std::string_view audioName) const {
    const auto found = audioClips.find(audioName);
    return found == audioClips.end() ? nullptr : found->second;
}

void GameAudioManager::LoadClip(std::string_view archiveOf, std::string_view clipName, ClipHandler onLoaded) {
    if (const AudioClipPtr clip = GetCachedClip(clipName)) return onLoaded(clip);

    const std::string archive = "audio/" + FoldAssetName(archiveOf);
    if (!ABManager::HadInstance() || !ABManager::Instance().ExistABFile(archive)) return;
    ABManager::Instance().Load(archive, std::string(clipName), ABLoadType::SoundClip, this,
                               [this, onLoaded = std::move(onLoaded)](const AssetRequest* request) {
                                   const AudioClipPtr clip = request ? request->As<AudioClip>() : nullptr;
                                   if (clip) onLoaded(audioClips.try_emplace(clip->name, clip).first->second);
                               });
}

void GameAudioManager::PlayUIAudio(std::string_view audioName) {
    if (audioName.empty() || IsMuted()) return;
    LoadClip(audioName, audioName, [this](const AudioClipPtr& clip) {
        if (!IsMuted()) uiAudioSource->PlayOneShot(clip, EffectVolume());
    });
}

void GameAudioManager::PlayGameAudio(std::string_view audioName, const Vec3& point) {
    if (audioName.empty() || IsMuted()) return;
    if (AudioClipPtr clip = GetCachedClip(audioName)) {
        Mixer::Instance().PlayAt(std::move(clip), point, EffectVolume());
        return;
    }
    const Vec3& latest = gameAudioPosCache[std::string(audioName)] = point;
    LoadClip(audioName, audioName, [&latest](const AudioClipPtr& clip) {
        if (!IsMuted()) Mixer::Instance().PlayAt(clip, latest, EffectVolume());
    });
}

void GameAudioManager::UpdateBgmVolume() {
    Node* music = Scene::FindNode(kMusicNode);
    if (!music) music = Node::Create(kMusicNode);
    music->GetOrAdd<AudioSource>()->SetVolume(float(PlayerSetting::Instance().musicEffectVolume) * kPercent);
}

ON(MusicVolumeChanged) {
    GameAudioManager::Instance().UpdateBgmVolume();
}

AudioSource* GameAudioManager::AddLoop(std::string name) {
    Node* node = Node::Create(std::move(name), GetNode());
    node->SetActive(false);
    auto* source = node->Add<AudioSource>();
    source->loop = true;
    return source;
}

void GameAudioManager::StartMoveAudio(bool newIsFly) {
    if (IsMuted()) return;
    isFly = newIsFly;
    if (!moveAudioSource) moveAudioSource = AddLoop("moveAudioSource");
    LoadClip(kWalkClip, newIsFly ? kFlyClip : kWalkClip, [this, newIsFly](const AudioClipPtr& clip) {
        if (newIsFly == isFly) SetLoopClip(*moveAudioSource, clip);
    });
    SwitchOn(*moveAudioSource);
}

void GameAudioManager::UpdateMoveAudio(bool newIsFly) {
    if (newIsFly == isFly) return;
    isFly = newIsFly;
    StopMoveAudio();
    StartMoveAudio(newIsFly);
}

void GameAudioManager::StopMoveAudio() {
    if (moveAudioSource) moveAudioSource->SetActive(false);
}

void GameAudioManager::StartLowHpAudio() {
    if (IsMuted()) return;
    if (!lowHpAudioSource) lowHpAudioSource = AddLoop("lowHpAudioSource");
    LoadClip(kLowHpClip, kLowHpClip, [this](const AudioClipPtr& clip) { SetLoopClip(*lowHpAudioSource, clip); });
    SwitchOn(*lowHpAudioSource);
}

void GameAudioManager::StopLowHpAudio() {
    if (lowHpAudioSource) lowHpAudioSource->SetActive(false);
}

}  // namespace tyrsk
