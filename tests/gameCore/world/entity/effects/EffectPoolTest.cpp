#include <gmock/gmock.h>

#include <cmath>

#include "engine/anim/SkeletonAnimation.h"
#include "gameConfigs/GAMECFG.h"
#include "gameConfigs/tables/BallisticTmpl.h"
#include "gameCore/world/entity/effects/EffectString.h"
#include "gameCore/world/entity/effects/GameEffectManager.h"
#include "support/core/LogCapture.h"
#include "support/core/Tables.h"
#include "support/game/GameTest.h"

namespace tyrsk {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

TEST(EffectString, ParsesIdsAndSortingOrders) {
    const std::pair<const char*, std::vector<EffectEntry>> cases[] = {{"8893_0", {{8893, 0}}},
                                                                      {"101", {{101, 1}}},
                                                                      {"12", {}},
                                                                      {"101_2#102", {{101, 2}, {102, 1}}},
                                                                      {"101_x", {{101, 0}}},
                                                                      {"101_2#102#101_5", {{101, 5}, {102, 1}}},
                                                                      {"101#", {{101, 1}, {0, 1}}},
                                                                      {"101_2_3", {{101, 1}}},
                                                                      {" +101 _ -2", {{101, -2}}},
                                                                      {"99999999999", {{0, 1}}}};
    for (const auto& [text, entries] : cases) EXPECT_EQ(DecodingEffect(text), entries) << text;
}

/// There is no map that would update the effect manager, so the fixture does that.
class EffectPool : public support::AppTest {
protected:
    static constexpr int32_t kBursting = 901, kResting = 902, kVanishing = 903, kStill = 904;
    static constexpr Vec3 kFrom{0}, kTo{4, 0, 0};

    EffectPool() {
        support::AddRecords<config::BallisticTmpl>(R"(
            {"id": 901, "speed": 4, "effect": "103", "destructionEffect": "102#104", "destructionTime": 0.8},
            {"id": 902, "speed": 4, "effect": "103", "destructionTime": 1},
            {"id": 903, "speed": 4, "effect": "103", "destructionEffect": "104",
             "showTargetArea": "105", "showTargetDuration": 0.5},
            {"id": 904, "effect": "103"})");
    }
    void AfterFrame() override {
        if (auto* effects = GameEffectManager::TryInstance()) effects->DoUpdate();
    }

    static GameEffectManager& Effects() { return GameEffectManager::Instance(); }
    static std::vector<std::string> Showing() {
        std::vector<std::string> names;
        for (const Node* effect : Effects().Trans()->Children()) names.push_back(effect->Name());
        return names;
    }
    static Vec3 Place() { return Effects().Trans()->Child(0)->LocalPosition(); }

    LogCapture log;
};

TEST_F(EffectPool, RefusesWhenFullAndReusesSlotsAndObjects) {
    GAMECFG::Instance().gameEffectMaxNum = 3;
    Effects().PlayLocation("104#105", kTo, kNoRotation, 1);
    Effects().PlayLocation("106#111", kTo, kNoRotation, 0);
    EXPECT_TRUE(log.TakeError("effect num overflows!"));
    Advance(0.7f);
    EXPECT_THAT(Showing(), testing::UnorderedElementsAre("104", "105", "106"));
    Node* const burst = Effects().Trans()->Find("104");
    const Skeleton& skeleton = burst->FindInChildren<SkeletonAnimation>()->GetSkeleton();
    EXPECT_TRUE(skeleton.IsComplete());

    Advance(0.5f);
    EXPECT_THAT(Showing(), ElementsAre("106"));
    Effects().PlayLocation("104", kFrom, kNoRotation, 1);
    EXPECT_EQ(Effects().Trans()->Find("104"), burst);
    EXPECT_FALSE(skeleton.IsComplete());
}

TEST_F(EffectPool, FreesTheSlotOfAFailedOrStoppedLoad) {
    log.AllowError("effects/777");
    Effects().PlayLocation("777", kTo, kNoRotation, 0);
    Effects().PlayBallistic(5, kResting, kFrom, kTo);
    Effects().StopBallistic(5);
    Effects().PlayLocation("106", kTo, kNoRotation, 0);
    Effects().Clear();
    // Uses the same slot again while the cancelled loads are still running.
    Effects().PlayLocation("111", kTo, kNoRotation, 0);
    FinishLoading();
    EXPECT_THAT(Showing(), ElementsAre("111"));
    EXPECT_EQ(Effects().SlotsInUse(), 1);
}

TEST_F(EffectPool, AProjectileIsReplacedByItsLandingEffect) {
    Effects().PlayBallistic(1, kBursting, kFrom, kTo);
    Advance(0.5f);
    ASSERT_THAT(Showing(), ElementsAre("103"));
    EXPECT_NEAR(Place().x, 2, 0.5f);
    Advance(0.8f);
    Effects().StopBallistic(1);
    ASSERT_THAT(Showing(), ElementsAre("104"));
    EXPECT_EQ(Place(), kTo);
    Advance(0.8f);
    EXPECT_EQ(Effects().SlotsInUse(), 0);
}

TEST_F(EffectPool, WithoutALandingEffectAProjectileRestsOrVanishes) {
    Effects().PlayBallistic(1, kResting, kFrom, kTo);
    Effects().PlayTimedMotionBallistic(2, kVanishing, kFrom, kTo, 1);
    Advance(0.3f);
    EXPECT_THAT(Showing(), testing::UnorderedElementsAre("103", "103", "105"));
    Advance(1.2f);
    ASSERT_THAT(Showing(), ElementsAre("103"));
    EXPECT_EQ(Place(), kTo);
    Advance(0.6f);
    EXPECT_THAT(Showing(), IsEmpty());
}

TEST_F(EffectPool, InvalidProjectilesUseNoSlot) {
    Effects().PlayBallistic(1, 0, kFrom, kTo);
    Effects().PlayBallistic(1, 999, kFrom, kTo);
    Effects().PlayBallistic(1, kStill, kFrom, kTo);
    Effects().PlayBallistic(1, kResting, kFrom, static_cast<CEntity*>(nullptr));
    Effects().PlayTimedMotionBallistic(1, kResting, kFrom, Vec3(NAN), 1);
    Effects().PlayTimedMotionBallistic(1, kResting, kFrom, kTo, -1);
    EXPECT_EQ(log.TakeErrors().size(), 4u);
    FinishLoading();
    Step();
    EXPECT_EQ(Effects().SlotsInUse(), 0);
}

}  // namespace
}  // namespace tyrsk
