#include <climits>
#include <cmath>

#include "gameCore/world/player/numbers/BattleNumManager.h"
#include "support/core/LogCapture.h"
#include "support/game/GameTest.h"

namespace tyrsk {
namespace {

class FloatingNumbers : public support::GameTest {
protected:
    static constexpr Vec2 kPoint{400, 300};

    static BattleNumManager& Numbers() { return *BattleNumManager::Instance(); }

    /// Returns the drawn digits, with '!' for every other glyph.
    static std::string Drawn() {
        const auto& digits = Numbers().enemyTakedDamageConfig.sprites;
        const auto vertices = Numbers().Mesh().Vertices();
        std::string text;
        for (size_t i = 0; i < vertices.size(); i += 4) {
            const auto digit = std::ranges::find(digits, vertices[i].uv, [](const SpritePtr& sprite) {
                return Vec2(sprite->OuterUv().left, sprite->OuterUv().bottom);
            });
            text += digit == digits.end() ? '!' : char('0' + (digit - digits.begin()));
        }
        return text;
    }
};

TEST_F(FloatingNumbers, ShowAtMostNineDigitsOfTheMagnitude) {
    const std::tuple<int32_t, const char*, const char*> cases[] = {{1203, "1203", "!1203"},
                                                                   {0, "", "!"},
                                                                   {-45, "45", "!45"},
                                                                   {123456789, "123456789", "!123456789"},
                                                                   {INT_MIN, "147483648", "!147483648"}};
    for (const auto& [number, plain, critical] : cases) {
        Numbers().Clear();
        Numbers().ShowEnemyTakedDamage(number, kPoint);
        EXPECT_EQ(Drawn(), plain);
        Numbers().Clear();
        Numbers().ShowCritDamageByEnemy(number, kPoint);
        EXPECT_EQ(Drawn(), critical);
    }
}

TEST_F(FloatingNumbers, MoveAndGrowAboutTheirCentreAndEndInTime) {
    Numbers().healNumberConfig.motion = {};
    Numbers().ShowHeal(88, kPoint);
    Numbers().ShowExpNumber(7, kPoint);
    Advance(0.7f);
    EXPECT_EQ(Drawn(), "!7");

    Numbers().Clear();
    Numbers().ShowHeal(88, kPoint);
    const Rect first = Numbers().Mesh().Bounds();
    EXPECT_LT(glm::distance(Numbers().GetBox()->LocalToScreen(first.Center()), kPoint), 0.01f);
    Advance(0.3f);
    const Rect halfWay = Numbers().Mesh().Bounds();
    EXPECT_LT(glm::distance(halfWay.Center() - first.Center(), Vec2(60, 25)), 5);
    EXPECT_NEAR(halfWay.width / first.width, 1.75f, 0.06f);
}

TEST_F(FloatingNumbers, AreBoundedAndDrawnFromOneTexture) {
    Numbers().ShowEnemyMissHint(Vec2(NAN));
    EXPECT_EQ(Numbers().EntryCount(), 0u);
    for (int i = 1; i <= 600; ++i) {
        Numbers().ShowCritDamageByFriend(i, kPoint);
        Numbers().ShowEnemyParryHint(kPoint);
    }
    EXPECT_EQ(Numbers().EntryCount(), 1025u);
    EXPECT_EQ(Numbers().Mesh().RunCount(), 1u);
}

TEST_F(FloatingNumbers, LogASecondManagerAndAnIncompleteStyle) {
    LogCapture log;
    const BattleNumManager* first = BattleNumManager::Instance();
    Node* second = Node::Create("second");
    second->Add<BattleNumManager>();
    EXPECT_TRUE(log.TakeError("BattleNumManager is SingleInstance!"));
    EXPECT_TRUE(second->IsDestroyed());
    ASSERT_EQ(BattleNumManager::Instance(), first);

    Numbers().expNumberConfig.sprites.pop_back();
    Numbers().ShowExpNumber(9, kPoint);
    EXPECT_TRUE(log.TakeError("exNumberConfig 没有正确设置"));
}

}  // namespace
}  // namespace tyrsk
