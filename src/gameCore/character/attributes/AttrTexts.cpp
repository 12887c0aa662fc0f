/*
 * Turns the attributes of a role record into display text and works out the maximum of an
 * attribute's bar. AttrValueText picks the source by attribute type: fields of the role itself,
 * the config tables, or, for types without a case of their own, the stored number through
 * StoredValue. Table rows may be absent, so lookups are checked for null and replaced by a
 * fallback text or 0. No state is kept between calls.
 */
#include "gameCore/character/attributes/AttrTexts.h"

#include <algorithm>

#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Numeric.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/GAMECFG.h"
#include "gameConfigs/StringConfig.h"
#include "gameConfigs/tables/Attribute.h"
#include "gameConfigs/tables/HeroQualification.h"
#include "gameConfigs/tables/RoleLevelUp.h"
#include "gameConfigs/tables/RoleSpiritRoot.h"
#include "gameConfigs/tables/RoleTalent.h"
#include "gameCore/character/Calendar.h"
#include "gameCore/character/attributes/ActorAttrNames.h"
#include "gameCore/character/talents/ReikiRootElement.h"
#include "gameCore/data/RoleRecord.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameProtocal/tyrsk/OwnRole.h"

namespace tyrsk {
namespace {

using enum ActorAttrType;

// A value at or above ratioLimit is a ratio, and its excess over the limit counts hundredths of a
// percent. A smaller value is a plain number unless showPercentAtt lists its type. With a limit of
// 100000, 100250 gives "2.50%", and so does 250 for a listed type.
std::string StoredValue(const BaseRoleSync& role, ActorAttrType type) {
    if (type < Physique || type >= End) return "";
    const GAMECFG& settings = GAMECFG::Instance();
    const int32_t value = AttValue(role, type);
    const bool isRatio = value >= settings.ratioLimit;
    if (!isRatio && std::ranges::count(settings.showPercentAtt, int32_t(type)) == 0) return std::to_string(value);
    return Format("{0:F2}%", (isRatio ? value - settings.ratioLimit : value) * 0.01);
}

std::string RootName(const BaseRoleSync& role) {
    const auto* root = config::RoleSpiritRoot::Find(role.nRoot);
    if (!root) return "";
    std::string elements;
    // Zero marks an unused element slot and adds nothing to the name.
    for (const int16_t element : role.nRootAttr) {
        if (element != 0) elements += ReikiRootElement::NameOf(element);
    }
    return Format(root->name, elements);
}

std::string TalentNames(const BaseRoleSync& role) {
    // This text stands for an empty talent list only. If TalentsOf filters out every entry, the
    // result is "".
    if (role.sTalent.empty()) return "无";
    std::string names;
    for (const HeldTalent& talent : TalentsOf(role)) names += (names.empty() ? "" : "&") + talent.tmpl->name;
    return names;
}

/// Returns the text of an attribute whose value comes from the RoleLevelUp record of the role's level.
std::string LevelValue(const BaseRoleSync& role, ActorAttrType type) {
    const auto* level = config::RoleLevelUp::Find(role.nLevel);
    if (!level) return "无";
    if (type == Realm) return IsBeast(role) ? level->monsterLvDes : level->lvDes;
    // The bonus rate is in ten-thousandths on top of the base gain: a rate of 2500 with an addExp
    // of 200 gives 250.
    const float rate = float(Cache<RoleRegion>().GetAttValue(Exp_Add_Rate, role.dwId));
    const int32_t perTick = ToInt((rate / 10000 + 1) * float(level->addExp));
    if (type == ExpChange) return std::to_string(perTick);
    // The pattern for Exp has no third placeholder, so perTick is left out there.
    return Format(type == Exp ? "{0}/{1}" : "{0}/{1}&{2}", role.nCurLevelExp, level->exp, perTick);
}

// The PK value comes from the player's own attribute data, so a role with another id gets 0.
int32_t PkValueOf(const BaseRoleSync& role) {
    const auto player = Cache<RoleRegion>().PlayerRoleAttData();
    return player && player->baseRole.dwId == role.dwId ? player->iPKValue : 0;
}

}  // namespace

int64_t UpLevelExp::GetUpLevelExp(int32_t level) {
    const auto* record = config::RoleLevelUp::Find(level);
    return record ? record->exp : 0;
}

std::vector<HeldTalent> TalentsOf(const BaseRoleSync& role) {
    std::vector<HeldTalent> talents;
    for (const dulm::TalentSync& talent : role.sTalent) {
        const auto* tmpl = IsEmpty(talent) ? nullptr : config::RoleTalent::Find(talent.id);
        if (tmpl) talents.push_back({tmpl, talent.nInherit});
    }
    return talents;
}

std::string AttrName(ActorAttrType type) {
    const auto* row = config::Attribute::Find(int32_t(type));
    return row ? row->stateName_zh_s : "未知" + NameOf(type);
}

std::string AttrValueText(const BaseRoleSync& role, ActorAttrType type) {
    // May be null. Only the HeroQuality and HeroType cases use it, and both have a fallback text.
    const auto* kind = config::HeroQualification::Find(role.dwTypeId);
    switch (type) {
        case Name: return RoleNameOf(role);
        case Root: return RootName(role);
        case Talent: return TalentNames(role);
        case Realm:
        case Exp:
        case ExpWithChange:
        case ExpChange: return LevelValue(role, type);
        case Birth: return Format("{0}年", role.nAge % kDaysPerYear);
        // nAge counts days, and the division drops the unfinished year: with 360 days in a year,
        // 7300 days give 20.
        case Age: return std::to_string(role.nAge / kDaysPerYear);
        case AgeWithMaxAge: return Format("{0}岁/{1}岁", role.nAge / kDaysPerYear, AttValue(role, Life));
        case Job:
            return role.eFightState == Constants::EHS_Fight ? StringConfig::GetValue("Fight", role.eFightState)
                                                            : StringConfig::GetValue("State", role.nWorkState);
        case Character: return "性格1&性格2&性格3&性格4&性格5";
        case Aptitude: return std::to_string(role.nFlair);
        case Sex: return IsBeast(role) ? (role.bySex ? "雄" : "雌") : (role.bySex ? "男" : "女");
        case PKValue: return std::to_string(PkValueOf(role));
        case HeroQuality: return kind ? std::to_string(kind->quality) : "未知";
        case HeroType: return kind ? kind->heroTypeName : "人族";
        default: return StoredValue(role, type);
    }
}

int32_t AttrBarMaximum(const BaseRoleSync& role, ActorAttrType type) {
    // Relies on the order of ActorAttrType: the maximum stands directly before HP and MP, but
    // directly after the four types on the next line. Reordering the enum would silently pair a
    // bar with the wrong value.
    if (type == HP || type == MP) return AttValue(role, int32_t(type) - 1);
    if (type == Spirit || type == Drug || type == Vigour || type == Eat) return AttValue(role, int32_t(type) + 1);
    const auto* level = config::RoleLevelUp::Find(role.nLevel);
    if (!level) return 0;
    if ((type >= Physique && type <= Pneuma) || type == Derate_Assassin) return level->fightAbilityMax;
    return type >= Search && type <= Cultivate ? level->talentAbilityMax : 0;
}

}  // namespace tyrsk
