#include <utility>

#include "engine/scene/Tween.h"
#include "engine/text/RichText.h"
#include "gameBase/tools/StringTools.h"
#include "gameConfigs/GAMECFG.h"
#include "gameConfigs/tables/HeroQualification.h"
#include "gameConfigs/tables/RoleLevelUp.h"
#include "gameConfigs/tables/RoleTitle.h"
#include "gameConfigs/tables/SceneTmpl.h"
#include "gameCore/data/DataPool.h"
#include "gameCore/data/RoleRecord.h"
#include "gameCore/data/regions/GuildRelationRegion.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/data/servers/CustomServerlistData.h"
#include "gameCore/world/entity/CEntity.h"
#include "gameCore/world/entity/overlays/HeadText.h"
#include "gameCore/world/scene/GameScene.h"
#include "gameCore/world/scene/texts/SceneStallInfo.h"
#include "gameProtocal/tyrsk/RoleRecords.h"

namespace tyrsk {
namespace {

using config::RoleTitle;

constexpr float kHeadRootGap = 0.5f;
constexpr Vec3 kLabelOffset{0, 0.2f, 0};
constexpr float kLabelFontSize = 18;

std::string Shown(const std::string* name) {
    return name ? AsWritten(*name) : std::string();
}

std::string_view NameColour(const EntityData& role) {
    if (role.pkValue >= GAMECFG::Instance().redNamePKValue) return "<color=#FF0000>";
    if (role.n64RoleState & Constants::ERS_IsGrayName) return "<color=#808080>";
    return role.pkValue <= 0 ? "<color=#ffffff>" : "<color=#ffd200>";
}

const RoleTitle* FindTitle(int32_t id) {
    return id > 0 ? RoleTitle::Find(id) : nullptr;
}

/// Sorts two titles by the line that shows them. Of two titles for the same line, keeps only the more important one.
void Arrange(const RoleTitle*& first, const RoleTitle*& second) {
    if (!first || !second) return;
    if (first->posShow == second->posShow) {
        (first->priorityShow > second->priorityShow ? second : first) = nullptr;
    } else if (first->posShow > second->posShow) {
        std::swap(first, second);
    }
}

}  // namespace

void CEntity::ShowHeadInfo() {
    if (!headUIRoot) {
        headUIRoot = Node::Create("headUIRoot", Trans);
        headUIRoot->SetActive(!hidden);
        popMsgPoint = Node::Create("popMsgPoint", headUIRoot.Get());
    }
    ResetHeadUiRootPos();

    HeadTextPool* pool = HeadTextPool::Instance();
    if (headInfo || !pool) return;
    isHeadInfoNameDirty = isHeadInfoTittleDirty = true;
    headInfo = pool->Aquire();
    headInfo->InitPosition(headUIRoot.Get(), kLabelOffset);
    headInfo->SetNameTextFontColorSize(Color::kWhite, kLabelFontSize);
    SetupHeadInfoText();
}

void CEntity::HideHeadInfo() {
    if (HeadTextPool* pool = HeadTextPool::Instance()) pool->Recycle(headInfo.Get());
    headInfo.Reset();
}

void CEntity::ResetHeadUiRootPos() {
    if (!headUIRoot) return;
    Tween::StopAll(headUIRoot.Get());  // a take-off or a landing would continue to the height of the old size
    headUIRoot->SetLocalPosition({0, bodyHeight * bodyScale + kHeadRootGap, 0});
}

void CEntity::SetupHeadInfoText() {
    if (!headInfo) return;
    if (actorName.empty()) {
        headInfo->SetNameText({});
        headInfo->SetTittle({});
        return;
    }
    if (std::exchange(isHeadInfoNameDirty, false)) headInfo->SetNameText(GetHeadNameText());
    if (std::exchange(isHeadInfoTittleDirty, false)) headInfo->SetTittle(GetHeadTittleText());
}

void CEntity::SetName(std::string& field, std::string_view text) {
    if (field == text) return;
    field = text;
    SetHeadInfoNameDirty();
}

void CEntity::TrySetupActorName() {
    std::string name;
    if (!IsSelfDisciple()) {
        name = Shown(DataPool::Instance().RequestRoleName(uid));
    } else if (const auto record = Cache<RoleRegion>().GetRoleData(uid)) {
        name = RoleNameOf(*record);
    }
    const config::SceneTmpl* map = Scene ? Scene->SceneTmpl : nullptr;
    if (map && !map->mapPublicName.empty() && !IsPlayerActor()) name = map->mapPublicName;
    SetName(actorName, name);
}

void CEntity::TrySetupRankName() {
    SetName(rankName, GetRankName());
}

void CEntity::TrySetupSpouseName() {
    SetName(spouseName, Shown(DataPool::Instance().RequestRoleName(spouseId)));
}

void CEntity::TrySetupGuildName() {
    SetName(guildName, Shown(DataPool::Instance().RequestGuildName(GuildId())));
}

std::string CEntity::GetRankName() const {
    const auto* rank = IsRoleActor() ? config::RoleLevelUp::Find(level) : nullptr;
    if (!rank) return {};
    const auto* hero = config::HeroQualification::Find(heroType);
    return hero && hero->heroType != 0 ? rank->monsterLvDes : rank->lvDes;
}

std::string CEntity::GetHeadNameText() const {
    return IsRoleActor() ? RoleNameText() : CreatureNameText();
}

std::string CEntity::RoleNameText() const {
    std::string text;
    if (const auto* servers = CustomServerlistData::Instance(); servers && crossServId != 0) {
        if (const auto server = servers->TryGetServerName(crossServId)) text += "[" + *server + "]";
    }
    if (!guildName.empty()) AppendGuildLine(text);
    text.append(NameColour(*this)).append(actorName);
    // This is the leader's team. The `teamId` of a controlled disciple may be wrong, because it does not change when
    // the leader joins or leaves a team.
    const int32_t team = Cache<RoleRegion>().playerTeamId();
    const bool isTeammate = team != 0 && (IsPlayerActor() || teamId == team);
    if (isTeammate && ownerID == 0) text += "<sprite=0>";
    return text + "\n" + rankName;
}

void CEntity::AppendGuildLine(std::string& text) const {
    const int32_t guild = GuildId(), position = IsPlayerActor() ? Cache<RoleRegion>().playerGuildPos() : guildTag;
    const bool holdsCastle = guild == Cache<GuildRelationRegion>().currentSBKGuildId();
    if (Cache<GuildRelationRegion>().IsPlayerEnemyGuild(guild)) {
        text += "<color=#FF0000>";
    } else {
        text += holdsCastle ? "<color=#7333FF>" : "<color=#00FFFF>";
    }
    if (holdsCastle) text += "(沙)";
    text += guildName;

    const bool isLeader = position == 1 || position == 2;
    if (isLeader) text += "<color=#00F000>(" + Constants::GUILD_TAG_NAME[position] + ")";
    text += '\n';
}

std::string CEntity::CreatureNameText() const {
    std::string text = "<color=#";
    StringTools::AppendHexColor(text, uint32_t(monsterNameColor)).append(">").append(actorName);
    const std::string* host = IsSomeone(monsterHost) ? DataPool::Instance().TryGetRoleName(monsterHost) : nullptr;
    if (host) text += "</color>\n(" + AsWritten(*host) + ")";
    return text;
}

std::string CEntity::GetHeadTittleText() const {
    if (!IsRoleActor()) return {};
    const RoleTitle* a = FindTitle(tittleId);
    const RoleTitle* b = FindTitle(tittleId1);
    const RoleTitle* c = FindTitle(tittleId2);
    Arrange(a, b);
    Arrange(a, c);
    Arrange(b, c);

    std::string text;
    for (const RoleTitle* title : {a, b, c}) {
        if (title) text.append(text.empty() ? "" : "\n").append(title->name);
    }
    return text;
}

void CEntity::ShowStallInfo() {
    HideStallInfo();
    SceneStallInfoPanel* panel = SceneStallInfoPanel::Instance();
    if (!panel) return;
    stallInfo = panel->Aquire();
    stallInfo->Show(this);
    SetStallName(Shown(DataPool::Instance().RequestNextStallName(uid)));
}

void CEntity::HideStallInfo() {
    if (stallInfo) SceneStallInfoPanel::Recycle(*stallInfo);
}

void CEntity::SetStallName(std::string_view name) {
    if (stallInfo) stallInfo->SetStallName(name);
}

Vec2 CEntity::GetStallTittleScreenPosition() const {
    return GetScreenPosition({0, 0, bodyHeight * bodyScale + OFF_STALLINFO});
}

}  // namespace tyrsk
