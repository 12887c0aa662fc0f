#pragma once

#include <array>
#include <cstdint>
#include <string>

#include "gameConfigs/Constants.h"

namespace config {
struct FabaoTmpl;
struct ItemTmpl;
struct MonsterTmpl;
}  // namespace config

namespace tyrsk {

/// The plain values of a CEntity. They are in a struct of their own, so that one assignment resets a pooled unit.
struct EntityData {
    static constexpr float kDefaultHeight = 1.1f;
    static constexpr float kDefaultRadius = 0.35f;

    static constexpr int32_t kMeditationStates =
        Constants::ES_Rest | Constants::ES_Cultivation | Constants::ES_Practice;

    /// The server sends 0 or -1 for "nobody".
    static constexpr bool IsSomeone(int32_t id) { return id != 0 && id != -1; }

    bool IsPlayerActor() const { return mActorType == Constants::kActorTypePlayerRole; }
    bool IsOtherRoleActor() const { return mActorType == Constants::kActorTypeOtherRole; }
    bool IsRoleActor() const { return IsPlayerActor() || IsOtherRoleActor(); }
    /// True for every creature, including NPCs and resources.
    bool IsMonster() const { return mActorType == Constants::kActorTypeMonster; }
    bool IsSelfDisciple() const { return mActorSubType == Constants::kActorTypeOtherRoleDisciple; }
    bool IsOtherDisciple() const { return mActorSubType == Constants::kActorTypeOtherRoleOtherDisciple; }
    /// True for the player's family: leader, disciples and pets.
    bool IsKin() const { return IsPlayerActor() || IsSelfDisciple(); }
    /// True for other players' roles, disciples and pets.
    bool IsStranger() const { return IsOtherRoleActor() && !IsSelfDisciple(); }
    /// True for another player's main role, but not for that player's disciples and pets.
    bool IsOtherPlayer() const { return IsStranger() && !IsOtherDisciple(); }
    bool IsSkillBody() const;
    /// True for a creature that is only an effect, without collider, shadow or dot on the small map.
    bool IsBodiless() const;
    bool IsNpc() const;
    bool IsInteractiveElements() const;
    /// True for the leader.
    bool IsChief() const;
    /// Returns the player's current guild for the player's own two units, otherwise `guildId`.
    int32_t GuildId() const;
    bool IsFly() const { return dwState & Constants::ES_Special; }
    bool Dead() const { return dwState & Constants::ES_Dead; }
    bool IsStalling() const { return n64RoleState & Constants::ERS_Stall; }
    bool IsIgnoreBlock() const { return (dwLocalState & Constants::LS_IgnoreBlock) || IsFly(); }
    bool IsIgnoreWater() const { return dwLocalState & Constants::LS_IgnoreWater; }
    bool HadReleased() const { return uid == 0; }
    float MoveSpeed() const { return IsFly() ? flySpeed : normalSpeed; }
    float OffsetZ() const { return IsFly() ? 1.0f : 0.0f; }

    /// 0 while the unit is in the pool. For a companion, the template id of its item.
    int32_t uid = 0;
    /// The role that owns this disciple, pet or companion. 0 for a disciple whom the player controls.
    int32_t ownerID = 0;
    uint8_t mActorType = 0;
    uint8_t mActorSubType = 0;
    /// The server's ES_ bits, the client's own LS_ bits and the server's ERS_ bits.
    int32_t dwState = 0;
    int32_t dwLocalState = 0;
    int64_t n64RoleState = 0;

    // Body
    float bodyHeight = kDefaultHeight;
    float bodyRadius = kDefaultRadius;
    float bodyScale = 1;
    float off_bar = 0;
    /// Whether the unit should have an active collider. The collider is always inactive while the unit is hidden.
    bool hasBody = false;
    bool showShadow = true;
    /// 0 for no shadow. The unit has a simple blob shadow while the shadow setting is lower than this value.
    uint8_t shadowLevel = 0;
    bool isShowHpBar = false;
    /// True while scenery covers the unit, which is then drawn partly transparent.
    bool inAlphaZone = false;
    bool isHeadInfoNameDirty = false;
    bool isHeadInfoTittleDirty = false;

    // Attributes
    int32_t level = 0;
    int32_t hpMax = 0, hp = 0;
    int32_t mpMax = 0, mp = 0;
    float hpPercent = 1, mpPercent = 1;
    /// World units per second.
    float normalSpeed = 0, flySpeed = 0;
    float attackAcceleration = 0;
    /// Until this time (`Time::Real`), the unit counts as an attacker of the player.
    float attackerUntil = 0;

    // Names. Empty while they are unknown.
    std::string actorName;
    std::string rankName;
    std::string guildName;
    std::string spouseName;

    // Roles
    uint8_t sex = 0;
    int32_t prof = 0;
    std::array<int16_t, 9> nAppearance{};
    int32_t pkValue = 0;
    int32_t tittleId = 0, tittleId1 = 0, tittleId2 = 0;
    int32_t teamId = 0;
    int32_t guildId = 0;
    /// The role's position in the guild.
    int32_t guildTag = 0;
    int32_t spouseId = 0;
    /// The home server of a role from another server.
    int32_t crossServId = 0;
    /// A HeroQualification id.
    int32_t heroType = 0;

    // Creatures
    /// Also set for pets and for roles with a monster's shape.
    const config::MonsterTmpl* monsterTmpl = nullptr;
    /// 0xRRGGBB
    int32_t monsterNameColor = 0xFF0000;
    /// The role that summoned this creature.
    int32_t monsterHost = 0;
    int32_t lootBelong = 0;
    int32_t dwEvolveTime = 0;
    int32_t nZhenFaId = 0;
    float preNpcSpeekTime = -5;

    // Companions
    int32_t fabaoEquipPos = 0;
    const config::ItemTmpl* itemTmpl = nullptr;
    const config::FabaoTmpl* fabaoItemTmpl = nullptr;
};

}  // namespace tyrsk
