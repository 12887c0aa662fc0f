#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "gameConfigs/Table.h"

namespace config {

/// One skill at one level.
struct SkillTmpl {
    int32_t id = 0;         // skill id * 100 + level
    std::string skillName;  // skill name
    std::string desc;       // description (skill tooltips)
    int32_t cd = 0;         // cooldown in ms
    int32_t professionaLimit = 0;
    /// Damage kind; on a miss, 2 shows the magic-miss hint and 3 the poison-miss hint.
    int32_t DemageType = 0;
    int32_t useLv = 0;  // role level needed to learn or use it
    int32_t nextSkill = 0;
    std::string upTypeText;
    int32_t upType = 0;
    int32_t proficiency = 0;  // proficiency needed; learning time shown as proficiency * 10
    int32_t MP = 0;           // mana cost; the skill cannot be cast with less
    int32_t ballisticSpeed = 0;
    float attackRange = 0;      // casting range (at least 1 for the out-of-range check)
    float OperationRaduis = 0;  // radius of the area marker while aiming
    /// Aiming: 0 none, 2 area marker of OperationRaduis, 3 direction marker of the range; also part of the
    /// automatic-attack choice (0 = plain attack).
    int32_t skillTarget = 0;
    float oneselfEffectDelay = 0;  // seconds into the cast when the caster effect starts
    /// Effect on the caster (effect string of the effects system; ignored when shorter than 3 characters).
    std::string oneselfEffect;
    std::string targetEffect;  // effect played on each hit target
    float ReadyTime = 0;
    std::string skillEffect;       // effect of the skill itself
    float skillEffectDelay = 0;    // seconds into the cast when skillEffect starts
    std::string targetShowEffect;  // effect shown at the target when the cast triggers
    int32_t icon = 0;
    /// Cast sound of roles: the only entry, or the entry of the caster's sex when there are several.
    std::vector<std::string> sound;
    int32_t preAction = 0;   // animation of the cast request; below 0 none
    int32_t action = 0;      // cast animation
    int32_t targetRule = 0;  // 0 cast at enemies, otherwise at the caster itself
    /// Not 0: the cast consumes something besides mana, tested before casting; automatic attacks use only skills
    /// with 0.
    int32_t skillConsumeType = 0;
    int32_t skillBook = 0;
    /// 1: the cast animation plays at 1 + the caster's attack acceleration instead of actionPlaySpeed.
    int32_t isReduceCd = 0;
    /// 1: released automatically (outside the skill sequence) when its cooldown is over, under hangUpTepy 3 or 6.
    int32_t skillReleaseState = 0;
    /// automatic-fight condition: 1 always; 2 when more than hangUpPar2 enemies are within hangUpPar1 of the
    /// target; 3 when the caster lacks the buff hangUpPar1; 4 when the caster's HP fraction is below hangUpPar1 /
    /// 10000; 5 when the target lacks the buff hangUpPar1; 6 when the pet list lacks the summon (hangUpPar1,
    /// hangUpPar2).
    int32_t hangUpTepy = 0;
    int32_t hangUpPar1 = 0;     // first parameter of hangUpTepy
    int32_t hangUpPar2 = 0;     // second parameter of hangUpTepy
    int32_t skillPriority = 0;  // order of the automatic skill sequence, highest first
    /// Not 0: repeats automatically as an attack skill; 2: plain attacks may be inserted between casts.
    int32_t autoAttackType = 0;
    int32_t PilotTime = 0;  // channelled casting time in ms (above 0: "持续施法", else "普通施法")
    /// The caster may move while casting (1 for normal casts, not 0 for channelled casts).
    int32_t Moveable = 0;
    int32_t isSilence = 0;
    int32_t isDisarm = 0;
    float areaShowDelay = 0;       // seconds into the cast when the area effect starts
    float areaShowDuration = 0;    // seconds the area effect stays
    std::string areaShowObjectId;  // area effect shown at the target point
    int32_t ballisticId = 0;       // BallisticTmpl id of the skill's projectiles
    /// 1: the area effect is placed at the target point with the target direction; otherwise at the caster's
    /// position and facing.
    int32_t areaShowType = 0;
    int32_t ballisticPos = 0;
    int32_t isPhantom = 0;      // above 0: the caster's look leaves after-images while casting
    float actionPlaySpeed = 0;  // speed factor of the cast animation
    /// Speed of a dash or forced move of the skill; 0 or less uses a fixed 0.5 s.
    float specialMoveSpeed = 0;
    int32_t nextSkillNeedItem = 0;
    int32_t nextSkillNeedNum = 0;
    std::string skillTest;  // floating text shown in white over the caster when the cast starts
    int32_t EndTime = 0;
    /// Slot group on the cultivation-method panel: 1 main skills, 2 sub skills, others the remaining skills.
    int32_t immortalType = 0;
    /// Spirit roots of which the role must have one to learn it; also the roots that give a bonus.
    std::vector<int32_t> needSpiritRoot;
    int32_t needComprehension = 0;  // comprehension attribute needed to learn it
    std::string skillStageDes;      // stage text appended in monster skill tooltips
    int32_t bindingMonster = 0;     // automatic target choice prefers monsters of this template
    /// Above 0: starting the cast also runs that special skill behaviour and shows its operation button.
    int32_t skillSpecificType = 0;
    int32_t skillTurning = 0;            // not 0: the caster turns to the target before casting
    int32_t skillAttributeType = 0;      // attribute kind matched by talent bonuses
    std::vector<int32_t> skillAddition;  // child skills that can be learnt under this skill
    int32_t expAdd = 0;                  // experience bonus; the role's skills' values / 100 are summed

    static constexpr const char* CONFIG_FILES[] = {"SkillTmpl"};
    static KeyedTable<SkillTmpl>& configs();
    static const SkillTmpl* Find(int32_t key) { return configs().Find(key); }
};

}  // namespace config
