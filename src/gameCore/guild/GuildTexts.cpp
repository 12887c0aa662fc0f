#include "gameCore/guild/GuildTexts.h"

#include <fmt/ranges.h>

#include "Zevrin.CoreModule/Format.h"
#include "gameConfigs/tables/Attribute.h"
#include "gameConfigs/tables/MonsterTmpl.h"
#include "gameConfigs/tables/RoleLevelUp.h"
#include "gameConfigs/tables/RoleSpiritRoot.h"
#include "gameCore/character/talents/ReikiRootElement.h"
#include "gameCore/data/RealmName.h"
#include "gameCore/data/guild/GuildDesc.h"
#include "gameCore/ui/PooledNameLabel.h"

namespace tyrsk {

std::vector<std::string> LevelOptions() {
    std::vector<std::string> options;
    for (const config::RoleLevelUp& row : config::RoleLevelUp::configs()) options.push_back(row.lvDes);
    return options;
}

std::string JoinConditionsText(const GuildInfo& guild) {
    std::vector<std::string> parts;
    if (guild.conditionLevel > 0) parts.push_back(RealmName(guild.conditionLevel));
    if (const auto* roots = config::RoleSpiritRoot::Find(guild.nRootNum)) parts.push_back(roots->spiritRootName);
    if (guild.nRootType > 0) parts.emplace_back(ReikiRootElement::NameOf(guild.nRootType));
    if (guild.nWuXin > 0) parts.push_back(Format("悟性{0}", guild.nWuXin));
    if (const auto* attribute = config::Attribute::Find(guild.nAttType))
        parts.push_back(Format("{0}{1}", attribute->name, guild.nAttValue));
    if (guild.bySex == 0 || guild.bySex == 1) parts.push_back(guild.bySex == 0 ? "女" : "男");
    if (guild.npkValue != 0)
        parts.push_back(Format("罪恶值{0}{1}", guild.npkValue < 0 ? "小于" : "大于", std::abs(guild.npkValue)));
    std::erase(parts, "");
    return fmt::to_string(fmt::join(parts, "、"));
}

void ShowRoleOrNpcName(PooledNameLabel& label, int32_t id, bool isNpc) {
    if (!isNpc) return label.ShowName(PooledNameLabel::NameType::roleName, id);
    const auto* npc = config::MonsterTmpl::Find(id);
    label.ShowNormalText(npc ? npc->name : "");
}

}  // namespace tyrsk
