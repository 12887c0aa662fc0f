#include "engine/render/Display.h"
#include "engine/render/MeshRenderer.h"
#include "gameCore/data/settings/PlayerSetting.h"
#include "gameCore/world/entity/avatar/GameAvatar.h"
#include "gameCore/world/entity/overlays/HpBarDrawer.h"
#include "gameCore/world/scene/ProjectorShadow.h"
#include "support/game/WorldTest.h"

namespace tyrsk {
namespace {

using AvatarOnMap = support::WorldTest;

TEST_F(AvatarOnMap, ATreasureFollowsItsOwnerForAsLongAsItIsWorn) {
    constexpr int32_t kTreasure = 9001801, kPosition = 18;
    CEntity& role = SpawnRole(77, kStart + Vec3(2, 0, 0));
    role.avatar->UpdateAvatarData(tagEquipDisplay{.dw_data_id = kTreasure, .byDisplayPos = 4});
    FinishLoading();
    FinishLoading();

    const CEntity* companion = role.TryGetFaBao(kPosition);
    ASSERT_TRUE(companion);
    EXPECT_EQ(companion->GetNode()->Name(), "77_4");
    EXPECT_EQ(companion->avatar->ShownReplacement(GameAvatar::kReplacementSlotBaseModel), 501);

    role.avatar->UpdateAvatarData(tagEquipDisplay{.byDisplayPos = 4});
    Step();
    EXPECT_FALSE(role.TryGetFaBao(kPosition));
}

TEST_F(AvatarOnMap, OnlyThePlayersOwnFlightLiftsTheWalls) {
    SpawnRole(77, kStart + Vec3(2, 0, 0)).dwState |= Constants::ES_Special;
    Step();
    EXPECT_FALSE(Grid().IsIgnoreBlock());

    for (const bool flying : {true, false}) {
        Me().dwState = flying ? Constants::ES_Special : 0;
        Step();
        EXPECT_EQ(Grid().IsIgnoreBlock(), flying);
    }
}

TEST_F(AvatarOnMap, AStrangerShowsNoManaBar) {
    CEntity& stranger = SpawnRole(77, kStart + Vec3(2, 0, 0));
    CEntity& wolf = SpawnMonster(kWolf, kStart - Vec3(2, 0, 0));
    HpBarDrawer& bars = *HpBarDrawer::Current();
    for (const auto& [unit, barCount] : {std::pair{&stranger, 1u}, {&wolf, 2u}}) {
        bars.BegainDraw(kNoRotation);
        bars.Draw(*unit);
        EXPECT_EQ(bars.GetNode()->Get<MeshRenderer>()->Vertices().size(), 4 * barCount);
    }
}

TEST_F(AvatarOnMap, ASeeThroughFigureHidesItsOwnFarSide) {
    CEntity& role = SpawnRole(77, kStart + Vec3(2, 0, 0));
    role.showShadow = false;
    Advance(0.1f);
    FinishLoading();
    const auto capture = [&](float alpha) {
        role.avatar->ShowBuffEffect(GameAvatar::kShowEffectChangeColor, Color().WithAlpha(alpha));
        return Display::Instance().Capture();
    };
    const Bitmap solid = capture(1), gone = capture(0), half = capture(0.5f);
    ASSERT_FALSE(solid == gone);
    int wrong = 0;
    for (size_t i = 0; i < half.Pixels().size(); ++i) {
        wrong += std::abs(solid.Pixels()[i].g + gone.Pixels()[i].g - 2 * half.Pixels()[i].g) > 8;
    }
    EXPECT_EQ(wrong, 0);
}

TEST_F(AvatarOnMap, ShadowsFollowTheSettingsOfTheNextRole) {
    PlayerSetting& setting = PlayerSetting::Instance();
    setting.ChangeShadowLevel(1);
    Step();
    setting.ChangeShadowLevel(0);
    for (const uint8_t stored : {1, 0}) {
        setting.realTimeShadowLevel = stored;
        Step();
        EXPECT_EQ(ProjectorShadow::Instance()->IsLive(), stored != 0);
    }
}

}  // namespace
}  // namespace tyrsk
