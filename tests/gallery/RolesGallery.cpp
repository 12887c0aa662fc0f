/*
 * Stages the views about a role: its own pages, attributes, titles, methods and library, then
 * another role and a monster. The fixture gives the player one fixed set of attributes, and
 * entries add only what their view needs, such as family, talents or learnt skills. Most of that
 * is in place before the view opens; the titles arrive while it is already open.
 */
#include "gallery/Gallery.h"
#include "gameBase/net/ServerTime.h"
#include "gameConfigs/tables/MonsterTmpl.h"
#include "gameCore/data/DataPool.h"
#include "gameCore/data/MonsterData.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameProtocal/tyrsk/UnitInfo.h"
#include "gameProtocal/tyrsk/social/Family.h"
#include "gameProtocal/tyrsk/title/Title.h"
#include "support/game/MethodsTest.h"

namespace tyrsk {
namespace {

// Gives its entries the same half-used player. Current values stay below their maximum, HP at 310
// of 440 and MP at 190 of 220, so a full and a partly used value can be told apart.
class RolesGallery : public support::MethodsTest {
protected:
    RolesGallery() {
        using enum ActorAttrType;
        const std::pair<Att, int32_t> values[] = {
            {Physique, 14},    {Strength, 12},    {InnerForce, 16},  {Agility, 11},     {Pneuma, 9},
            {AttPoint, 10},    {MaxHP, 440},      {HP, 310},         {MaxMP, 220},      {MP, 190},
            {ExAttackMin, 20}, {ExAttackMax, 28}, {InAttackMin, 22}, {InAttackMax, 32}, {ExDefense, 4},
            {InDefense, 4},    {HitRate, 9500},   {Crit_Rate, 1500}, {Life, 104}};
        for (const auto& [type, value] : values) Set(type, value);
        Cache<RoleRegion>().PlayerRoleAttData()->eClassType = 1;
        Player().nCurLevelExp = 120;
        Player().nAge = 40 * 360;
        Player().nRoot = 1, Player().nRootAttr = {4}, Player().nRootValue = {100};
    }
};

GALLERY_WITH(RolesGallery, RoleInfoPages) {
    Player().sTalent = {{.id = 1, .isActivate = true}, {.id = 2, .isActivate = true}};
    Player().profession = {{{1002, 140}, {2001, 35}, {3001}, {4003, 610}, {5001, 80}, {6001}, {7005}}};
    // These ids must match the rows of the family list received below: 20 as father, kDiscipleId
    // as spouse and 21 as child, whose row also carries kPlayerId.
    Player().father = 20, Player().dwSpouseID = kDiscipleId, Player().childs = {21};
    // Names for 20 and 21 are stored here because the family rows carry ids and numbers but no
    // names.
    DataPool::Instance().SetRoleName(20, "林远山");
    DataPool::Instance().SetRoleName(21, "林听雪");
    Receive(social::S2C_GetFamilyRoleList{{{20, 14, 25000}, {kDiscipleId, 3, 13000}, {21, 1, 2000, kPlayerId}}});
    for (const int32_t id : {1000101, 1000201, 1000301, kBody, kHealing}) Teach(id);
    Teach(kSpring + 1, 45, 1);
    Receive(skill::S2C_UpdateSkillLearn{kPlayerId, kFlame, 60});
    Advance(4);

    OpenPage("statusTab");
    Picture("status");
    Click("kinTab");
    Picture("kin");
    Click("professionTab");
    Picture("professions");
    Click("methodTab");
    Picture("methods");
    // The target is named by its whole label, so the method must stand at 37% for the click to
    // find it. Changing the progress taught above can break this line.
    Click("长春功二层 37%");
}

GALLERY_WITH(RolesGallery, RoleView) {
    OpenView("RoleView");
    Picture("attributes");
    // Three titles are granted first, then the change message names title 2, one of those three,
    // as the player's.
    Receive(title::NET_SIS_get_role_titles{{{1}, {2}, {4}}});
    Receive(NET_SIS_role_title_change_broad{kPlayerId, 2, 2});
    Click("titleTab");
    Click("初入仙途");
}

GALLERY_WITH(RolesGallery, RoleAddPointView) {
    OpenView("RoleAddPointView");
    // Physique is raised twice and strength once, so the preview shows two different amounts
    // before the automatic plan is chosen.
    for (const char* button : {"physique/add", "physique/add", "strength/add"}) Click(button);
    Picture("preview");
    Click("自动加点");
    Click("plan/strength/add");
}

GALLERY_WITH(RolesGallery, LibraryView) {
    Activate({kSpring, kBody});
    OpenView("LibraryView");
}

GALLERY_WITH(RolesGallery, LearnSkillView) {
    Activate({kSpring, kFlame, kVoid});
    OpenPage("methodTab");
    ClickAndSettle("mainMethods/btnLearn");
    Press("赤炎诀");
}

GALLERY_WITH(RolesGallery, OtherRoleView) {
    // Starts from the player's own data, so only what differs has to be written: name, buff and
    // equipment.
    NET_SIS_get_remote_role_equip_info other{Player()};
    other.baseRole.szName = "顾清辞";
    other.baseRole.Buff = {{.dwBuffTypeID = 1000601, .nPersistTimeLeft = 20, .nMaxPersistTime = 30}};
    // Positions are given explicitly and leave gaps, 0, 2 and 10. The robe and the ring keep the
    // default level and quality.
    other.sEquip = {{.dw_data_id = kSteelSword, .nPos = 0, .nLevel = 2, .byQuality = 2},
                    {.dw_data_id = kRareRobe, .nPos = 2},
                    {.dw_data_id = kRing, .nPos = 10}};
    OpenView("OtherRoleView", other);
}

GALLERY(MonsterView) {
    // Static because MonsterData receives its address, which must stay valid after this function
    // has returned.
    static config::MonsterTmpl growing;
    // The table record is copied before it is changed, so other users of record 2004 keep the
    // original values. Find's result is dereferenced directly, so that record has to exist.
    growing = *config::MonsterTmpl::Find(2004);
    growing.type2 = 1001, growing.evolveTime = 4000;
    growing.NormalSkillID = {1009001, 1000701, 1000601};
    OpenView("MonsterView",
             MonsterData{0, &growing, ServerTime::GetServFormatTime(ServerTime::Instance().GetServerTime())});
}

}  // namespace
}  // namespace tyrsk
