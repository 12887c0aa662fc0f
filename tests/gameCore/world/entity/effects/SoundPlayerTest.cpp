#include <gmock/gmock.h>

#include <algorithm>
#include <cstdlib>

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

TEST_F(SoundPlayer, MutingAlsoStopsLoadingSoundsButNotTheMusic) {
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

TEST_F(SoundPlayer, LoopsPlayFromTheirFirstStartAndChangeWhenTheUnitTakesOff) {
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

TEST_F(SoundPlayer, EveryEnabledControlPlaysASoundWhenClicked) {
    Show(R"(<Column anchor="center">
              <Button name="disabled" interactable="false"/>
              <Button name="silent" component="PlayAudioOnClick"/>
              <Button name="button"/>
              <Tabs><TabItem name="tab"/></Tabs>
              <CloseButton name="close"/>
              <Toggle name="toggle"/>
              <Radio name="chosen" component="ToggleGroup" on="true"/>
            </Column>)");
    Audio().PlayUIAudio("click");
    AwaitClip("click");
    std::string heard;
    for (const char* name : {"disabled", "silent", "button", "tab", "close", "toggle", "chosen"}) {
        Advance(1);
        Click(PointOf(name));
        if (!Sounding().empty()) heard += std::string(name) + ' ';
    }
    EXPECT_EQ(heard, "button tab close toggle ");
}

TEST_F(SoundPlayer, TheMusicHasNoGaps) {
    for (const char* tune : {"bgm_village", "bgm_wild"}) {
        Audio().PlayUIAudio(tune);
        AwaitClip(tune);
        const AudioClipPtr clip = Audio().GetCachedClip(tune);
        constexpr int kHundredth = INT16_MAX / 100;
        constexpr int kMostSamples = AudioClip::kSampleRate * AudioClip::kChannels / 50;
        int silent = 0, longest = 0;
        for (int round = 0; round < 2; ++round) {  // twice, to include the point where the tune repeats
            for (const int16_t sample : clip->samples) {
                silent = std::abs(sample) < kHundredth ? silent + 1 : 0;
                longest = std::max(longest, silent);
            }
        }
        EXPECT_LT(longest, kMostSamples) << tune;
    }
}

}  // namespace
}  // namespace tyrsk
