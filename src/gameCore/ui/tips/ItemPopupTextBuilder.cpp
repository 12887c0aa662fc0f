#include "gameCore/ui/tips/ItemPopupTextBuilder.h"

#include <algorithm>

#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Strings.h"
#include "gameBase/net/ServerTime.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/tables/EquipSet.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameConfigs/tables/MonsterTmpl.h"
#include "gameConfigs/tables/RoleLevelUp.h"
#include "gameConfigs/tables/SceneTmpl.h"
#include "gameConfigs/tables/WeaponUpgrade.h"
#include "gameCore/data/GameItemGrid.h"
#include "gameCore/data/regions/RoleRegion.h"

namespace tyrsk::ItemPopupTextBuilder {

namespace {

using config::ItemTmpl;

constexpr const char* kNoTemplate = "物品模板不存在!";

// Values of tagItem::eCreateMode
constexpr int32_t kLooted = 2;
constexpr int32_t kBought = 7;
constexpr int32_t kForged = 33;
constexpr int32_t kExchanged = 39;
constexpr int32_t kFromChest = 67;

const char* DemandColor(int32_t has, int32_t needs) {
    return has < needs ? "red" : "green";
}

const char* SuitColor(bool active) {
    return active ? "#ffffff" : "#a0a0a0";
}

const config::WeaponUpgrade* UpgradeOf(const ItemTmpl& tmpl, const EquipParts& piece) {
    return config::WeaponUpgrade::Find(tmpl.strengthenId + piece.equipLevel - 1);
}

/// Returns the item's name, its required level and its weight.
std::string Heading(const ItemTmpl& tmpl) {
    std::string sb = tmpl.name + '\n';
    BuildAppendItemLevelInfo(sb, tmpl);
    if (tmpl.weigth > 0) sb += Format("重量:{0}\n", tmpl.weigth);
    return sb;
}

std::string UsesIfSeveral(const ItemTmpl& tmpl, const tagItem* item) {
    return tmpl.use_times > 1 ? UsesLine(tmpl, item ? item->nUseTimes : 0) : "";
}

std::string Properties(const ItemTmpl& tmpl, const EquipParts& piece, IEquipSuitContent* suitContent) {
    std::string sb;
    BuildAppendEquipPropDesc(sb, UpgradeOf(tmpl, piece), piece);
    BuildAppendEquipSuitDesc(sb, tmpl, suitContent);
    return sb;
}

void AppendSuitTiers(std::string& sb, const config::EquipSet& set, int32_t worn) {
    constexpr int kTierWithColon = 3;
    const std::pair<int32_t, std::string_view> tiers[] = {
        {set.active_number_1, set.setDescribe1}, {set.active_number_2, set.setDescribe2},
        {set.active_number_3, set.setDescribe3}, {set.active_number_4, set.setDescribe4},
        {set.active_number_5, set.setDescribe5}, {set.active_number_6, set.setDescribe6}};
    for (int tier = 0; const auto& [needed, bonus] : tiers) {
        const bool active = worn >= needed;
        const char* separator = ++tier == kTierWithColon && active ? ":" : " ";
        if (needed > 0) sb += Format("<color={0}>({1}){2}{3}</color>\n", SuitColor(active), needed, separator, bonus);
    }
}

std::string Origin(int32_t mode, int32_t sourceId, int32_t mapId) {
    switch (mode) {
        case kLooted: {
            const auto* monster = config::MonsterTmpl::Find(sourceId);
            const auto* map = config::SceneTmpl::Find(mapId);
            return Format("{0}({1})", monster ? monster->name : Format("怪物[ID={0}]", sourceId),
                          map ? map->name : Format("地图ID={0}", mapId));
        }
        case kBought: return "商城购买";
        case kForged: return "锻造";
        case kExchanged: return "NPC兑换";
        case kFromChest: {
            const ItemTmpl* chest = ItemTmpl::Find(sourceId);
            return chest ? Format("开启[{0}]获得", chest->name) : Format("开启宝箱[ID={0}]", sourceId);
        }
        default: return "未知";
    }
}

}  // namespace

EquipParts::EquipParts(const tagItem* item, const tagEquipSpec& spec)
    : useTimes(item ? item->nUseTimes : 0),
      maxDurability(spec.byMaxNewness),
      equipLevel(spec.nLevel),
      timeStart(item ? item->dw1stGainTime : 0),
      luck(spec.byLuck),
      attributes(spec.EquipAttitionalAtt),
      bestAttInfo(spec.sBestAtt),
      gems(spec.dwHoleGemID) {}

EquipParts::EquipParts(const tagEquipViewInfo& data)
    : useTimes(data.nUseTimes),
      maxDurability(data.byMaxNewness),
      equipLevel(data.nLevel),
      timeStart(data.dw1stGainTime),
      luck(data.byLuck),
      attributes(data.EquipAttitionalAtt),
      bestAttInfo(data.sBestAtt),
      gems(data.dwHoleGemID) {}

// Complete texts

std::string Build(const GameItemGrid& itemGrid) {
    return Build(itemGrid.item().get(), itemGrid.equipSpec().get(), itemGrid.tmpl());
}

std::string Build(const tagItem* item, const tagEquipSpec* equipSpec, const ItemTmpl* tmpl) {
    if (!tmpl) return kNoTemplate;
    if (equipSpec) return Build(*tmpl, EquipParts(item, *equipSpec), nullptr);
    std::string sb = Heading(*tmpl) + UsesIfSeveral(*tmpl, item);
    if (!IsBlank(tmpl->desc)) sb += tmpl->desc;
    if (item) BuildAppendItemTimeLimit(sb, *tmpl, item->dw1stGainTime);
    return sb;
}

std::string Build(const tagEquipViewInfo& data) {
    const ItemTmpl* tmpl = ItemTmpl::Find(data.dw_data_id);
    return tmpl ? Build(*tmpl, EquipParts(data), nullptr) : kNoTemplate;
}

std::string Build(const ItemTmpl& tmpl, const EquipParts& piece, IEquipSuitContent* suitContent) {
    std::string sb = Heading(tmpl) + DurabilityLine(tmpl, piece.useTimes, piece.maxDurability);
    BuildAppendEquipLevupDesc(sb, piece.equipLevel, UpgradeOf(tmpl, piece));
    sb += Properties(tmpl, piece, suitContent);
    if (!IsBlank(tmpl.desc)) sb += tmpl.desc + '\n';
    BuildAppendItemTimeLimit(sb, tmpl, piece.timeStart);
    return sb;
}

std::string BuildPropDesc(const tagItem* item, const tagEquipSpec* equipSpec, const ItemTmpl* tmpl,
                          IEquipSuitContent* suitContent) {
    if (!tmpl) return kNoTemplate;
    if (!item && !equipSpec) {
        if (!tmpl->templateText.empty()) return tmpl->templateText;
        return tmpl->id >= Constants::ITEM_ID_EQUIP_START ? "" : UsesIfSeveral(*tmpl, nullptr);
    }
    std::string sb =
        equipSpec ? Properties(*tmpl, EquipParts(item, *equipSpec), suitContent) : UsesIfSeveral(*tmpl, item);
    if (item) BuildAppendItemTimeLimit(sb, *tmpl, item->dw1stGainTime);
    return sb;
}

std::string BuildPropDesc(const tagEquipViewInfo& data, const ItemTmpl& tmpl, IEquipSuitContent* suitContent) {
    return Properties(tmpl, EquipParts(data), suitContent);
}

std::string GetItemTmplPopupShowText(const ItemTmpl& tmpl) {
    return IsBlank(tmpl.templateText) ? Build(nullptr, nullptr, &tmpl) : Heading(tmpl) + tmpl.templateText;
}

std::string BuildItemNeedLevelInfo(const ItemTmpl& tmpl) {
    if (tmpl.level <= 0) return "无";
    const auto* realm = config::RoleLevelUp::Find(tmpl.level);
    return Format("<color={0}>{1}</color>\n", DemandColor(Cache<RoleRegion>().playerRoleLevel(), tmpl.level),
                  realm ? realm->lvDes : Format("{0}级", tmpl.level));
}

std::string UsesLine(const ItemTmpl& tmpl, int32_t useTimes) {
    return Format("使用次数:<color=#ffe600>{0}/{1}</color>\n", tmpl.use_times - useTimes, tmpl.use_times);
}

std::string DurabilityLine(const ItemTmpl& tmpl, int32_t useTimes, int32_t maxDurability) {
    if (maxDurability <= 0) return "";
    const int32_t left = maxDurability - useTimes / std::max(tmpl.newnessToUse, 1);
    return Format("耐久:<color=#ffe600>{0}/{1}</color>\n", left, maxDurability);
}

// Parts of a text

void BuildAppendItemLevelInfo(std::string& sb, const ItemTmpl& tmpl) {
    if (const int32_t rebirths = tmpl.NeedChangeJobLv; rebirths > 0) {
        sb += Format("需求:<color={0}>人物{1}转</color>\n",
                     DemandColor(Cache<RoleRegion>().playerRoleRebirthLevel(), rebirths), rebirths);
    } else if (tmpl.level > 0) {
        sb += Format("需求:<color={0}>人物{1}级</color>\n",
                     DemandColor(Cache<RoleRegion>().playerRoleLevel(), tmpl.level), tmpl.level);
    } else {
        sb += "需求:无\n";
    }
}

void BuildAppendEquipLevupDesc(std::string& sb, int32_t equipLevel, const config::WeaponUpgrade* levupTmpl) {
    if (equipLevel > 0) sb += Format("装备升级:({0}/{1})\n", equipLevel, levupTmpl ? levupTmpl->maxLv : 0);
}

void BuildAppendEquipSuitDesc(std::string& sb, const ItemTmpl& tmpl, IEquipSuitContent* suitContent) {
    const auto* set = tmpl.suitId_1 > 0 ? config::EquipSet::Find(tmpl.suitId_1) : nullptr;
    if (!set) return;
    std::vector<int32_t> worn;
    if (suitContent) suitContent->GetExistedSuitParts(tmpl.suitId_1, worn);
    const auto wornCount = static_cast<int32_t>(worn.size());

    sb += Format("<color=#ecde04>[套装属性] ({0}/{1})</color>\n", wornCount, set->maxSetNum);
    for (const int32_t id : set->suitEquipId) {
        // If the suit contains the same part twice, each worn piece marks only one of them.
        const auto match = std::ranges::find(worn, id);
        const bool isWorn = match != worn.end();
        if (isWorn) worn.erase(match);
        if (const ItemTmpl* part = ItemTmpl::Find(id))
            sb += Format("<color={0}>{1}</color>\n", SuitColor(isWorn), part->name);
    }
    AppendSuitTiers(sb, *set, wornCount);
}

void BuildAppendItemTimeLimit(std::string& sb, const ItemTmpl& tmpl, int32_t timeStart) {
    if (timeStart == 0 || tmpl.time_limit <= 0) return;
    const DateTime end = Clock::ToLocalTime(ServerTime::ConvertToUTCTime(timeStart) +
                                            TimeSpan::FromMilliseconds(tmpl.time_limit * TimeSpan::kSecond));
    sb += Format("<color=#e60000>有效期至{0}月{1}日{2}:{3:D2}", end.Month(), end.Day(), end.Hour(), end.Minute());
}

void BuildAppendItemSourceDesc(std::string& sb, int32_t itemCreatMode, int32_t createNpcId, int32_t createMapId,
                               int32_t createTime) {
    sb += Format("<color=#ecde04>[装备来源]</color>\n来源:{0}\n", Origin(itemCreatMode, createNpcId, createMapId));
    if (createTime == 0) return;
    const DateTime date = ServerTime::ConvertToLocalTime(createTime);
    sb += Format("时间:{0}-{1}-{2}\n", date.Year(), date.Month(), date.Day());
}

}  // namespace tyrsk::ItemPopupTextBuilder
