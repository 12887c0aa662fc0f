#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "engine/ui/Graphic.h"
#include "gameCore/world/player/numbers/BattleNumDraw.h"

namespace tyrsk {

/// The numbers and hints that float above units, drawn as one mesh of the HUD. Every `point` is a position on the
/// screen.
///
///     if (auto* numbers = BattleNumManager::Instance()) numbers->ShowHeal(120, unit.GetScreenPosition(offset));
class BattleNumManager : public Graphic {
public:
    /// One style of number.
    struct BattleNumberConfig {
        /// Shown before the digits of critical hits, and of gained experience, HP, MP and skill points.
        SpritePtr numSprite;
        BattleNumMotion motion;
        /// The digits from 0 to 9.
        std::vector<SpritePtr> sprites;
        float numFontSpace = 0;
    };
    struct BattleHintConfig {
        SpritePtr parry, miss, magicMiss, poisonMiss, absorb, immunity;
    };

    /// Null without a HUD.
    static BattleNumManager* Instance();

    void ShowEnemyTakedDamage(int32_t dmgNum, Vec2 point) { AddNumber(enemyTakedDamageConfig, dmgNum, point, false); }
    void ShowEnemyBuffTakedDamage(int32_t dmgNum, Vec2 point) {
        AddNumber(enemyBuffTakedDamageConfig, dmgNum, point, false);
    }
    void ShowCritDamageByEnemy(int32_t dmgNum, Vec2 point) {
        AddNumber(enemyTakedCritDamageConfig, dmgNum, point, true);
    }
    void ShowFriendTakedDamage(int32_t dmgNum, Vec2 point) { AddNumber(friendTakedDamageConfig, dmgNum, point, false); }
    void ShowCritDamageByFriend(int32_t dmgNum, Vec2 point) {
        AddNumber(friendTakedCritDamageConfig, dmgNum, point, true);
    }
    void ShowHeal(int32_t dmgNum, Vec2 point) { AddNumber(healNumberConfig, dmgNum, point, false); }

    void ShowExpNumber(int32_t expNum, Vec2 point);
    void ShowHPNumber(int32_t hpNum, Vec2 point);
    void ShowMPNumber(int32_t mpNum, Vec2 point);
    void ShowSkillPoint(int32_t spNum, Vec2 point);

    void ShowFriendParryHint(Vec2 point) { AddHint(friendHint.parry, point); }
    void ShowFriendMissHint(Vec2 point) { AddHint(friendHint.miss, point); }
    void ShowFriendMagicMissHint(Vec2 point) { AddHint(friendHint.magicMiss, point); }
    void ShowFriendPoisonMissHint(Vec2 point) { AddHint(friendHint.poisonMiss, point); }
    void ShowFriendAbsorbHint(Vec2 point) { AddHint(friendHint.absorb, point); }
    void ShowFriendImmunityHint(Vec2 point) { AddHint(friendHint.immunity, point); }
    void ShowEnemyParryHint(Vec2 point) { AddHint(enemyHint.parry, point); }
    void ShowEnemyMissHint(Vec2 point) { AddHint(enemyHint.miss, point); }
    void ShowEnemyMagicMissHint(Vec2 point) { AddHint(enemyHint.magicMiss, point); }
    void ShowEnemyPoisonMissHint(Vec2 point) { AddHint(enemyHint.poisonMiss, point); }
    void ShowEnemyAbsorbHint(Vec2 point) { AddHint(enemyHint.absorb, point); }
    void ShowEnemyImmunityHint(Vec2 point) { AddHint(enemyHint.immunity, point); }

    void Clear();
    size_t EntryCount() const { return drawList.size(); }

    /// Replaces `digits` with the decimal digits of the absolute value, beginning with the last digit. For 0, `digits`
    /// is empty.
    static void SplitNumber(int32_t number, std::vector<uint8_t>& digits);

    BattleNumberConfig enemyTakedDamageConfig, enemyBuffTakedDamageConfig, enemyTakedCritDamageConfig;
    BattleNumberConfig friendTakedDamageConfig, friendTakedCritDamageConfig, healNumberConfig;
    BattleHintConfig friendHint, enemyHint;
    BattleNumMotion hintMotion;
    BattleNumberConfig expNumberConfig, hpNumberConfig, mpNumberConfig, spNumberConfig;

private:
    void OnCreate() override;
    void OnUpdate() override;
    void BuildMesh(UiMesh& mesh) override;

    void AddNumber(const BattleNumberConfig& config, int32_t number, Vec2 point, bool showTips,
                   std::string_view configName = "BattleNumberConfig");
    void AddHint(const SpritePtr& sprite, Vec2 point);
    /// Null when the list is full or the point is not finite.
    BattleNumDraw* NewEntry(Vec2 point);

    /// The oldest first.
    std::vector<BattleNumDraw> drawList;
    std::vector<uint8_t> numCache;
};

}  // namespace tyrsk
