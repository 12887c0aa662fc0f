/*
 * Registers the types for connecting, login, role selection and account settings, so that they can
 * be encoded and looked up by type code once static initialization has run. The lines are
 * independent of each other: a message and the record it carries may be listed in either order.
 */
#include "gameProtocal/registry/ClassListEntry.h"
#include "gameProtocal/tyrsk/Account.h"
#include "gameProtocal/tyrsk/Clock.h"
#include "gameProtocal/tyrsk/CrossServer.h"
#include "gameProtocal/tyrsk/Login.h"
#include "gameProtocal/tyrsk/RoleList.h"
#include "gameProtocal/tyrsk/Settings.h"

REGISTER_CLASS(tyrsk::NET_SIC_heartbeat);
REGISTER_CLASS(tyrsk::NET_SIS_heartbeat);
REGISTER_CLASS(tyrsk::NET_SIC_synchronize_time);
REGISTER_CLASS(tyrsk::NET_SIS_synchronize_time);

REGISTER_CLASS(tyrsk::NET_C2L_proof);
REGISTER_CLASS(tyrsk::NET_C2L_proof_sdk_ticketid);
REGISTER_CLASS(tyrsk::NET_C2L_proof_sdk_ticketid_result);
REGISTER_CLASS(tyrsk::NET_L2C_proof_result);
REGISTER_CLASS(tyrsk::NET_L2C_queue);
REGISTER_CLASS(tyrsk::NET_SIC_join_game);
REGISTER_CLASS(tyrsk::NET_SIS_join_game);

REGISTER_CLASS(tyrsk::NET_C2S_can_connect);
REGISTER_CLASS(tyrsk::NET_S2C_can_connect_ret);
REGISTER_CLASS(tyrsk::NET_S2C_connect_server);
REGISTER_CLASS(tyrsk::NET_C2S_join_cross_request);
REGISTER_CLASS(tyrsk::NET_C2S_quit_cross_request);

REGISTER_CLASS(tyrsk::tagSimRole);
REGISTER_CLASS(tyrsk::NET_SIC_enum_role);
REGISTER_CLASS(tyrsk::NET_SIS_enum_role);
REGISTER_CLASS(tyrsk::NET_SIC_select_role);
REGISTER_CLASS(tyrsk::NET_SIS_select_role);
REGISTER_CLASS(tyrsk::CreateForceRoleData);
REGISTER_CLASS(tyrsk::NET_SIC_create_role);
REGISTER_CLASS(tyrsk::NET_SIS_create_role);

// Both safe_code types consist of a single int32_t, yet they stay distinct, because entries are
// keyed to the C++ type and not to its layout.
REGISTER_CLASS(tyrsk::NET_SIC_safe_code);
REGISTER_CLASS(tyrsk::NET_SIS_safe_code);
REGISTER_CLASS(tyrsk::NET_C2S_VerifyPhone);
REGISTER_CLASS(tyrsk::NET_C2S_VerifyPhoneKey);
// One result type serves both requests above. In a successful run nError is 22 after
// NET_C2S_VerifyPhone and 0 after NET_C2S_VerifyPhoneKey, so this group has three lines instead of
// two pairs.
REGISTER_CLASS(tyrsk::NET_S2C_VerifyPhoneResult);

REGISTER_CLASS(tyrsk::NET_C2S_Get_Operation_Data);
REGISTER_CLASS(tyrsk::NET_S2C_Get_Operation_Data);
REGISTER_CLASS(tyrsk::NET_C2S_Set_Operation_Data);
REGISTER_CLASS(tyrsk::NET_SIC_gm_command);
