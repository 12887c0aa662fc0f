/*
 * Builds the entries that a tab of the GM panel lists. All gathers them from a config table, the
 * attribute codes or the command list, and List then narrows them by the search text or, without
 * one, moves the likeliest entries to the front. The entries are built anew for each call, so List
 * can erase and reorder them without touching the tables.
 */
#include "gameCore/settings/gm/GMCommandEntry.h"

#include <algorithm>

#include "Zevrin.CoreModule/Strings.h"
#include "gameConfigs/tables/Attribute.h"
#include "gameConfigs/tables/BuffTmpl.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameConfigs/tables/MonsterTmpl.h"
#include "gameConfigs/tables/SceneTmpl.h"
#include "gameConfigs/tables/SkillTmpl.h"
#include "gameCore/character/attributes/ActorAttrNames.h"
#include "gameCore/settings/gm/GMCommandConfig.h"
#include "gameCore/world/scene/GameScene.h"

namespace tyrsk {
namespace {

using enum GMCommandType;
using Entries = std::vector<GMCommandEntry>;

// The value of a monster record's `type` that the Monster tab keeps.
constexpr int32_t kFightingMonster = 1;

// `name` selects the text field to show, since the tables name it differently. It becomes
// ItemName, and `caption` starts as a copy of that.
template <class Record>
Entries FromTable(GMCommandType type, std::string Record::*name) {
    Entries entries;
    for (const Record& record : Record::configs()) {
        GMCommandEntry& entry = entries.emplace_back(GMCommandEntry{type, record.id, record.*name});
        // Compiled just for records that have an icon. Entries from other tables keep 0.
        if constexpr (requires { record.icon; }) entry.icon = record.icon;
    }
    return entries;
}

Entries Monsters() {
    Entries entries = FromTable(Monster, &config::MonsterTmpl::name);
    // Find is used without a null check, because each id was just read from the same table.
    std::erase_if(entries, [](const auto& e) { return config::MonsterTmpl::Find(e.id)->type != kFightingMonster; });
    return entries;
}

Entries Attributes() {
    Entries entries;
    for (const int64_t code : ActorAttrCodes()) {
        GMCommandEntry& entry = entries.emplace_back(GMCommandEntry{State, int32_t(code), NameOf(ActorAttrType(code))});
        const auto* record = config::Attribute::Find(entry.id);
        // An attribute with no record, or with an empty Chinese name, keeps the caption from
        // NameOf.
        if (record && !record->stateName_zh_s.empty()) entry.caption = record->stateName_zh_s;
    }
    return entries;
}

Entries Commands() {
    Entries entries;
    for (const auto& data : GMCommandConfig::GMCommandDatas()) {
        entries.push_back({More, 0, std::string(data.Command), std::string(data.Description)});
    }
    std::ranges::sort(entries, {}, &GMCommandEntry::ItemName);
    return entries;
}

Entries All(GMCommandType type) {
    switch (type) {
        case Item: return FromTable(type, &config::ItemTmpl::name);
        case Monster: return Monsters();
        case State: return Attributes();
        case Teleport: return FromTable(type, &config::SceneTmpl::name);
        case Buff: return FromTable(type, &config::BuffTmpl::lookTest);
        case Skill: return FromTable(type, &config::SkillTmpl::skillName);
        case More: return Commands();
    }
    return {};
}

// The other entries keep their order, so moving id 3 in 1, 2, 3 gives 3, 1, 2. An id that is not
// in the list changes nothing.
void MoveToFront(Entries& entries, int32_t id) {
    std::ranges::stable_partition(entries, [id](const GMCommandEntry& entry) { return entry.id == id; });
}

}  // namespace

Entries GMCommandEntry::List(GMCommandType type, std::string_view search) {
    Entries entries = All(type);
    // Returned before the search, so a "/gm" line in the search field does not empty the list of
    // commands.
    if (type == More) return entries;
    if (!search.empty()) {
        // Ids are compared as text, so "12" finds 12, 120 and 312. In the Buff tab, a search for
        // letters finds nothing.
        const bool byId = type == Buff || zevrin::TryParseInt(search);
        std::erase_if(entries, [&](const GMCommandEntry& entry) {
            return (byId ? std::to_string(entry.id) : entry.caption).find(search) == std::string::npos;
        });
    } else if (type == State) {
        MoveToFront(entries, int32_t(ActorAttrType::Speed_XZ));
        // Moved last, so Exp ends up first and Speed_XZ second.
        MoveToFront(entries, int32_t(ActorAttrType::Exp));
    } else if (type == Teleport && GameScene::Current()) {
        MoveToFront(entries, GameScene::Current()->SceneMapId);
    }
    return entries;
}

}  // namespace tyrsk
