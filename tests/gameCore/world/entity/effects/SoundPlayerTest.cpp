#include <gmock/gmock.h>

#include "engine/audio/AudioSource.h"
#include "engine/audio/Mixer.h"
#include "engine/scene/Scene.h"
#include "gameCore/data/settings/PlayerSetting.h"
#include "gameCore/ui/GameAudioManager.h"
#include "support/game/GameTest.h"

namespace tyrsk {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class SoundPlayer : public support::AppTest {
protected:
    static GameAudioManager& Audio() { return GameAudioManager::Instance(); }
    static std::vector<std::string> Sounding() {
        std::vector<std::string> names;
        for (const Mixer::Voice& voice : Mixer::Instance().Playing()) names.push_back(voice.clip->name);
        return names;
    }
    void AwaitClip(const char* name) {
        WaitUntil(name, [&] { return Audio().GetCachedClip(name) != nullptr; });
    }
};

TEST_F(SoundPlayer, PlaysEachRequestAtTheEffectVolume) {
    PlayerSetting::Instance().audioEffectVolume = 50;
    Audio().PlayUIAudio("no_such_sound");
    Audio().PlayUIAudio("heal");
    Audio().PlayGameAudio("heal", Vec3(0));
    EXPECT_THAT(Sounding(), IsEmpty());
    AwaitClip("heal");
    EXPECT_THAT(Sounding(), ElementsAre("heal"));
    Step();
    Audio().PlayUIAudio("heal");
    EXPECT_THAT(Sounding(), ElementsAre("heal", "heal"));
    for (const Mixer::Voice& voice : Mixer::Instance().Playing()) EXPECT_FLOAT_EQ(voice.volume, 0.5f);
}

TEST_F(SoundPlayer, MutingSilencesWhatIsStillLoadingButNotTheMusic) {
    Audio().PlayUIAudio("heal");
    PlayerSetting::Instance().audioEffectVolume = 0;
    AwaitClip("heal");
    Audio().PlayGameAudio("heal", Vec3(0));
    Audio().StartMoveAudio(false);
    Audio().StartLowHpAudio();
    FinishLoading();
    EXPECT_THAT(Sounding(), IsEmpty());

    PlayerSetting::Instance().ChangeMusicEffectVolume(25);
    EXPECT_FLOAT_EQ(Scene::FindNode("Audio Source")->Require<AudioSource>()->Volume(), 0.25f);
}

TEST_F(SoundPlayer, LoopsSoundFromTheirFirstStartAndFollowTakeOff) {
    Audio().StartMoveAudio(false);
    Audio().UpdateMoveAudio(true);
    FinishLoading();
    EXPECT_THAT(Sounding(), ElementsAre("scene_move_fly"));
    Audio().UpdateMoveAudio(false);
    EXPECT_THAT(Sounding(), ElementsAre("scene_move"));
    Audio().StopMoveAudio();

    Audio().StartLowHpAudio();
    Advance(3);
    EXPECT_THAT(Sounding(), ElementsAre("scene_lowhp"));
    Audio().StopLowHpAudio();
    EXPECT_THAT(Sounding(), IsEmpty());
}

}  // namespace
}  // namespace tyrsk
