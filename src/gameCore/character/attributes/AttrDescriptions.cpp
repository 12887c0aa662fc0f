// The tooltips of the attributes.
#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Numeric.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/StringConfig.h"
#include "gameConfigs/tables/Attribute.h"
#include "gameConfigs/tables/BuffTmpl.h"
#include "gameConfigs/tables/BuildingInfo.h"
#include "gameConfigs/tables/RoleLevelUp.h"
#include "gameConfigs/tables/RoleSpiritRoot.h"
#include "gameConfigs/tables/RoleTalent.h"
#include "gameConfigs/tables/SkillTmpl.h"
#include "gameCore/character/attributes/AttrTexts.h"
#include "gameCore/character/talents/ReikiRootElement.h"
#include "gameCore/data/DataPool.h"
#include "gameCore/data/GameBuffData.h"
#include "gameCore/data/GameItemGrid.h"
#include "gameCore/data/RoleRecord.h"
#include "gameCore/data/regions/BuffRegion.h"
#include "gameCore/data/regions/ItemRegion.h"
#include "gameCore/data/regions/SkillRegion.h"
#include "gameCore/data/tagSkillMsgInfoExtend.h"
#include "gameProtocal/tyrsk/ItemRecords.h"
#include "gameProtocal/tyrsk/dulm/HomeRecords.h"

namespace tyrsk {
namespace {

// The bonuses to cultivation, in percent. The tables store hundredths of a percent.

float Percent(int32_t value) {
    // For example, 1250 becomes 12.5.
    return float(value) * 0.01f;
}

// Takes a row of any table that has an expAdd column. A null pointer from a failed lookup adds
// nothing.
template <class Record>
float AdditionOf(const Record* record) {
    return record ? Percent(record->expAdd) : 0;
}

/// 0 when `range` is null.
template <class Range, class Addition>
float Sum(const Range* range, Addition addition) {
    float sum = 0;
    if (!range) return sum;
    for (const auto& element : *range) sum += addition(element);
    return sum;
}

// A slot without equipment data adds nothing. Of an item's extra attributes only Exp_Add_Rate
// counts, so two such effects of 500 and 250 give 7.5 percent together.
float EquipAddition(const std::shared_ptr<GameItemGrid>& slot) {
    if (!slot->equipSpec()) return 0;
    return Sum(&slot->equipSpec()->EquipAttitionalAtt, [](const tagRoleAttEffect& effect) {
        return effect.eRoleAtt == int32_t(ActorAttrType::Exp_Add_Rate) ? Percent(effect.nValue) : 0;
    });
}

float SkillAddition(const SkillRegion::SkillPtr& skill) {
    return AdditionOf(config::SkillTmpl::Find(skill->tagSkillMsgInfo.dwID));
}

// Counts only while the role's work state is kCultivating and its building has a table row. A
// bonus below one percent is dropped: 50 in the table gives 0, and 150 gives 1.5.
float BuildingAddition(const BaseRoleSync& role) {
    constexpr int32_t kCultivating = 8;
    if (role.nWorkState != kCultivating) return 0;
    const auto building = DataPool::Instance().GetBuildByRoleWorked(role.dwId, role.nWorkState);
    const auto* info = building ? config::BuildingInfo::Find(building->typeId) : nullptr;
    const float addition = info ? Percent(info->addExp) : 0;
    return addition >= 1 ? addition : 0;
}

AttrDescription DescribeCultivation(const BaseRoleSync& role) {
    const auto* level = config::RoleLevelUp::Find(role.nLevel);
    const std::vector<HeldTalent> talents = TalentsOf(role);
    // A level without a table row is shown with a base of 0.
    std::string text = Format("基础:{0}\n加成:\n", level ? level->addExp : 0);
    const auto add = [&](const char* source, float percent) {
        // Each source gets its line even when it adds nothing. The percentages are rounded one by
        // one, only for display.
        AppendFormat(text, "\t{0}加成:{1}%\n", source, RoundToInt(percent));
    };
    add("灵根", AdditionOf(config::RoleSpiritRoot::Find(role.nRoot)));
    add("天赋", Sum(&talents, [](const HeldTalent& talent) { return AdditionOf(talent.tmpl); }));
    // The lists of buffs, equipment and skills are passed to Sum as pointers, so a role without
    // such a list gets 0 percent for that source.
    add("buff", Sum(Cache<BuffRegion>().GetBuffs(role.dwId), [](const auto& buff) { return AdditionOf(buff->tmpl); }));
    add("装备", Sum(Cache<ItemRegion>().GetItemsContainer(Constants::EICT_Equip, role.dwId), EquipAddition));
    add("功法", Sum(Cache<SkillRegion>().GetRoleSkillList(role.dwId), SkillAddition));
    add("建筑", BuildingAddition(role));
    return {"修炼速度", text};
}

AttrDescription DescribeTalent(const BaseRoleSync& role, int index) {
    const std::vector<HeldTalent> talents = TalentsOf(role);
    // The index is that of the pressed label. With -1, or a label beyond the last talent, the
    // description is empty and no tooltip opens.
    if (index < 0 || index >= std::ssize(talents)) return {};
    const HeldTalent& talent = talents[index];
    return {talent.tmpl->name, Format("{0}\n天赋剩余继承次数：{1}", talent.tmpl->describe, talent.nInherit)};
}

AttrDescription DescribeRoot(const BaseRoleSync& role) {
    const auto* root = config::RoleSpiritRoot::Find(role.nRoot);
    if (!root) return {};
    std::string text;
    for (size_t i = 0; i < role.nRootAttr.size(); ++i) {
        const std::string_view element = ReikiRootElement::NameOf(role.nRootAttr[i]);
        // nRootAttr and nRootValue are parallel, so one index gives an element and its value.
        // Entries of 0 and elements without a name are left out.
        if (role.nRootAttr[i] != 0 && !element.empty()) AppendFormat(text, "{0}:{1}\t", element, role.nRootValue[i]);
    }
    return {AttrValueText(role, ActorAttrType::Root), text + "\n" + root->describe};
}

/// The effects of a production attribute with this value, in each realm.
std::string DescribeProduction(const config::Attribute& row, int32_t value) {
    constexpr size_t kRealms = 6;
    std::string text;
    const auto add = [&](const std::string& format, const auto& realm, const std::vector<int32_t>& factors, size_t k) {
        // Realms count from 1 and the factors from 0, hence k - 1. A list that is too short leaves
        // out the line instead of being read past its end. A value of 150 with a factor of 20
        // gives 150 * 0.01 * 20, shown as 30.00.
        if (k <= factors.size()) AppendFormat(text, format, realm, Format("{0:F2}", value * 0.01 * factors[k - 1]));
    };
    // The two chances follow the efficiency line of the same realm, and take the realm as a number
    // even where that line uses its name.
    const auto addChances = [&](size_t k) {
        add(row.successRateDes, k, row.successRate, k);
        add(row.greatProDes, k, row.greatPro, k);
    };
    // A row without this text skips the loop. This one inserts the realm's name from the string
    // table, while the next one inserts its number, and a row that fills both texts gets both
    // lists.
    for (size_t k = 1; k <= kRealms && !row.realmDes.empty(); ++k) {
        add(row.realmDes, StringConfig::GetValue("Realm", int64_t(k)), row.efficiency, k);
        addChances(k);
    }
    for (size_t k = 1; k <= kRealms && !row.efficiencyDes.empty(); ++k) {
        add(row.efficiencyDes, k, row.efficiency, k);
        addChances(k);
    }
    return text;
}

}  // namespace

// Cultivation speed, talents and the root are described from the role itself, and other attributes
// from their table row. The index matters only for talents. An attribute without a row gives an
// empty description.
AttrDescription DescribeAttr(const BaseRoleSync& role, ActorAttrType type, int index) {
    if (type == ActorAttrType::ExpChange) return DescribeCultivation(role);
    if (type == ActorAttrType::Talent) return DescribeTalent(role, index);
    if (type == ActorAttrType::Root) return DescribeRoot(role);
    const auto* row = config::Attribute::Find(int32_t(type));
    if (!row) return {};
    // A fixed text in the table takes precedence. Only a row without one has its effects
    // calculated from the role's value, and it takes its title from another column.
    if (!row->describe.empty()) return {row->stateName_zh_s, row->describe};
    return {row->name, DescribeProduction(*row, AttValue(role, type))};
}

}  // namespace tyrsk
