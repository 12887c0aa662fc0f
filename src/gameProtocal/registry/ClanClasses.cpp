/*
 * Puts the classes for level breaks, talents, death and rebirth, the home with its buildings, and
 * formations on the list that later fills the TypeCodeTable. Nearly all are in tyrsk::dulm, where
 * some short names also occur in tyrsk itself, so the qualification decides which type is meant.
 * Records such as BuildData have entries of their own beside the messages.
 */
#include "gameProtocal/registry/ClassListEntry.h"
#include "gameProtocal/tyrsk/Force.h"
#include "gameProtocal/tyrsk/dulm/Breakthrough.h"
#include "gameProtocal/tyrsk/dulm/Formations.h"
#include "gameProtocal/tyrsk/dulm/Home.h"
#include "gameProtocal/tyrsk/dulm/HomeRecords.h"
#include "gameProtocal/tyrsk/dulm/Life.h"
#include "gameProtocal/tyrsk/dulm/Talents.h"

REGISTER_CLASS(tyrsk::dulm::C2S_SelectBreakLevelPlan);
REGISTER_CLASS(tyrsk::dulm::S2C_SelectBreakLevelPlan);
// StartBreakLevelProb and StartBreakLevel are separate pairs whose names differ in the last word
// only.
REGISTER_CLASS(tyrsk::dulm::C2S_StartBreakLevelProb);
REGISTER_CLASS(tyrsk::dulm::S2C_StartBreakLevelProb);
REGISTER_CLASS(tyrsk::dulm::C2S_StartBreakLevel);
REGISTER_CLASS(tyrsk::dulm::S2C_StartBreakLevel);
// This class and C2S_RoleLevelBreak have no S2C class of the same name.
REGISTER_CLASS(tyrsk::dulm::C2S_BreakLevelOperate);
REGISTER_CLASS(tyrsk::dulm::C2S_RoleLevelBreak);
REGISTER_CLASS(tyrsk::dulm::S2C_InitBreakLevelInfo);

REGISTER_CLASS(tyrsk::dulm::ProfessionData);
// Of the two types called TalentSync, this is the one in the table. The one in tyrsk is reflected
// without a code.
REGISTER_CLASS(tyrsk::dulm::TalentSync);
REGISTER_CLASS(tyrsk::dulm::S2C_UpdateProfessionData);
REGISTER_CLASS(tyrsk::dulm::C2S_BuyTalent);
REGISTER_CLASS(tyrsk::dulm::S2C_BuyTalent);
REGISTER_CLASS(tyrsk::dulm::S2C_UpdateTalentSync);
REGISTER_CLASS(tyrsk::dulm::S2C_RemoveTalent);
REGISTER_CLASS(tyrsk::dulm::S2C_ChangeRoot);

REGISTER_CLASS(tyrsk::dulm::S2C_RoleDeadRecord);
REGISTER_CLASS(tyrsk::dulm::C2S_RoleReborn);
REGISTER_CLASS(tyrsk::dulm::C2S_KillSelf);
REGISTER_CLASS(tyrsk::dulm::RoleOfflineSync);
REGISTER_CLASS(tyrsk::dulm::S2C_ShowRoleOfflineInfo);

REGISTER_CLASS(tyrsk::dulm::BuildData);
REGISTER_CLASS(tyrsk::dulm::ForceData);
REGISTER_CLASS(tyrsk::dulm::ZhenFaSync);
REGISTER_CLASS(tyrsk::dulm::ProduceSync);
REGISTER_CLASS(tyrsk::dulm::SRemoteBuild);

// ForceData itself is registered above as a record. This class and S2C_UpdateForceData are
// messages with their own codes.
REGISTER_CLASS(tyrsk::dulm::S2C_InitForceData);
REGISTER_CLASS(tyrsk::dulm::S2C_UpdateForceData);
REGISTER_CLASS(tyrsk::dulm::C2S_SetHomeModel);
REGISTER_CLASS(tyrsk::dulm::S2C_SetHomeModel);
REGISTER_CLASS(tyrsk::dulm::C2S_GetRemoteRoleHome);
REGISTER_CLASS(tyrsk::dulm::S2C_UpdateRemoteBuild);
REGISTER_CLASS(tyrsk::dulm::S2C_UpdateBuildData);
REGISTER_CLASS(tyrsk::dulm::C2S_CreateBuild);
REGISTER_CLASS(tyrsk::dulm::S2C_CreateBuild);
REGISTER_CLASS(tyrsk::dulm::C2S_BuildChangePos);
REGISTER_CLASS(tyrsk::dulm::S2C_BuildChangePos);
REGISTER_CLASS(tyrsk::dulm::C2S_BuildLevelUp);
// The pair is split here: C2S_BuildLevelUp is in the table, but this class has no entry, so the
// table gets no code for it from this list.
REFLECT(tyrsk::dulm::S2C_BuildLevelUp);  // not registered in the TypeCodeTable
REGISTER_CLASS(tyrsk::dulm::C2S_BuildRepair);
REGISTER_CLASS(tyrsk::dulm::S2C_BuildRepair);
REGISTER_CLASS(tyrsk::dulm::C2S_RemoveBuild);
REGISTER_CLASS(tyrsk::dulm::S2C_RemoveBuild);
REGISTER_CLASS(tyrsk::dulm::C2S_BuildProduce);
REGISTER_CLASS(tyrsk::dulm::C2S_BuildUseItem);
REGISTER_CLASS(tyrsk::dulm::S2C_BuildUseItem);
REGISTER_CLASS(tyrsk::dulm::C2S_ChangeBuildRole);
// No S2C class repeats this name. The S2C classes on production that follow are called
// InitProduceInfo, InitProduceFormula and AddProduceFormula.
REGISTER_CLASS(tyrsk::dulm::C2S_GetProduceInfo);
REGISTER_CLASS(tyrsk::dulm::S2C_InitProduceInfo);
REGISTER_CLASS(tyrsk::dulm::S2C_InitProduceFormula);
REGISTER_CLASS(tyrsk::dulm::S2C_AddProduceFormula);
REGISTER_CLASS(tyrsk::dulm::S2C_ShowError);

// ZhenFaSync, the record of this group, is registered further up with the other records. Changing
// the pk state and removing have classes for both C2S and S2C.
REGISTER_CLASS(tyrsk::dulm::C2S_GetZhenFa);
REGISTER_CLASS(tyrsk::dulm::S2C_InitZhenFa);
REGISTER_CLASS(tyrsk::dulm::S2C_UpdateZhenFa);
REGISTER_CLASS(tyrsk::dulm::C2S_ChangeZhenFaPkState);
REGISTER_CLASS(tyrsk::dulm::S2C_ChangeZhenFaPkState);
REGISTER_CLASS(tyrsk::dulm::C2S_RemoveZhenFa);
REGISTER_CLASS(tyrsk::dulm::S2C_RemoveZhenFa);

// This class is in tyrsk, not in tyrsk::dulm like the similarly named S2C_UpdateForceData, and the
// two have separate entries.
REGISTER_CLASS(tyrsk::S2C_UpdateForceSingleData);
