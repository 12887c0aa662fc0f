#include "gameConfigs/TableList.h"

#include <algorithm>

#include "gameConfigs/tables/Attribute.h"
#include "gameConfigs/tables/AutoUseItem.h"
#include "gameConfigs/tables/BallisticTmpl.h"
#include "gameConfigs/tables/BloodTmpl.h"
#include "gameConfigs/tables/BreakthroughTmpl.h"
#include "gameConfigs/tables/BuffTmpl.h"
#include "gameConfigs/tables/BuildingInfo.h"
#include "gameConfigs/tables/CharacterTmpl.h"
#include "gameConfigs/tables/CultivateAttribute.h"
#include "gameConfigs/tables/EquipBestValue.h"
#include "gameConfigs/tables/EquipSet.h"
#include "gameConfigs/tables/ExploreInstance.h"
#include "gameConfigs/tables/FabaoTmpl.h"
#include "gameConfigs/tables/FamilyStart.h"
#include "gameConfigs/tables/Forging.h"
#include "gameConfigs/tables/GuildTmpl.h"
#include "gameConfigs/tables/HeaderImage.h"
#include "gameConfigs/tables/HelpTmpl.h"
#include "gameConfigs/tables/HeroExtract.h"
#include "gameConfigs/tables/HeroLv.h"
#include "gameConfigs/tables/HeroQualification.h"
#include "gameConfigs/tables/HotTables.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameConfigs/tables/LifeProfessionInfo.h"
#include "gameConfigs/tables/MallShop.h"
#include "gameConfigs/tables/MonsterTmpl.h"
#include "gameConfigs/tables/MonthReward.h"
#include "gameConfigs/tables/NameLists.h"
#include "gameConfigs/tables/NpcFunction.h"
#include "gameConfigs/tables/PlayerGuide.h"
#include "gameConfigs/tables/QuestTmpl.h"
#include "gameConfigs/tables/Recharge.h"
#include "gameConfigs/tables/RoleAttChange.h"
#include "gameConfigs/tables/RoleLevelUp.h"
#include "gameConfigs/tables/RoleSpiritRoot.h"
#include "gameConfigs/tables/RoleTalent.h"
#include "gameConfigs/tables/RoleTitle.h"
#include "gameConfigs/tables/SceneTmpl.h"
#include "gameConfigs/tables/SkillShow.h"
#include "gameConfigs/tables/SkillTmpl.h"
#include "gameConfigs/tables/TalentSwitching.h"
#include "gameConfigs/tables/Template.h"
#include "gameConfigs/tables/TravelEvent.h"
#include "gameConfigs/tables/TutorialTmpl.h"
#include "gameConfigs/tables/WantedQuestTmpl.h"
#include "gameConfigs/tables/WeaponUpgrade.h"
#include "gameConfigs/tables/WorldLevel.h"
#include "gameConfigs/tables/guildstorehouse.h"

namespace config {
namespace {

struct Entry {
    Table* table;
    const char* key;  // see KeyOf
};

template <class Record>
Entry EntryOf() {
    auto& table = Record::configs();
    if constexpr (requires(int32_t id) { table.Find(id); }) return {&table, "id"};
    if constexpr (requires(std::string id) { table.Find(id); }) return {&table, "productId"};
    return {&table, nullptr};
}

template <class... Records>
std::vector<Entry> EntriesOf() {
    return {EntryOf<Records>()...};
}

std::vector<Entry> StartupEntries() {
    return EntriesOf<SceneTmpl, BuildingInfo, MonsterTmpl, SkillTmpl, ItemTmpl, FabaoTmpl, BreakthroughTmpl,
                     RoleLevelUp, WorldLevel, CultivateAttribute, EquipBestValue, WeaponUpgrade, SkillShow,
                     BallisticTmpl, BuffTmpl, NpcFunction, AutoUseItem, RoleTitle, PlayerGuide, QuestTmpl, Recharge,
                     EquipSet, HeroLv, HeroQualification, SecondName, SurName, FemaleName, MaleName, HeaderImage,
                     RoleTalent, FamilyStart, RoleSpiritRoot, RoleAttChange, MallShop, MonthReward, WantedQuestTmpl,
                     HelpTmpl, Forging, ExploreInstance, Attribute, HeroExtract, LifeProfessionInfo, TutorialTmpl,
                     TravelEvent, GuildTmpl, Template>();
}

std::vector<Entry> OnDemandEntries() {
    return EntriesOf<BloodTmpl, CharacterTmpl, HotAuxiliaryPro, HotExplodeDec, HotMallShop, HotMohunta, HotQuestView,
                     HotTransfer, NameBan, TalentSwitching, guildstorehouse>();
}

std::vector<Table*> TablesIn(const std::vector<Entry>& entries) {
    std::vector<Table*> tables;
    for (const Entry& entry : entries) tables.push_back(entry.table);
    return tables;
}

}  // namespace

std::vector<Table*> StartupTables() {
    return TablesIn(StartupEntries());
}

std::vector<Table*> OnDemandTables() {
    return TablesIn(OnDemandEntries());
}

Table* TableOfFile(std::string_view name) {
    for (const auto& tables : {StartupTables(), OnDemandTables()}) {
        for (Table* table : tables) {
            if (std::ranges::count(table->GetSchema().files, name)) return table;
        }
    }
    return nullptr;
}

const char* KeyOf(const Table& table) {
    for (const auto& entries : {StartupEntries(), OnDemandEntries()}) {
        const auto entry = std::ranges::find(entries, &table, &Entry::table);
        if (entry != entries.end()) return entry->key;
    }
    return nullptr;
}

}  // namespace config
