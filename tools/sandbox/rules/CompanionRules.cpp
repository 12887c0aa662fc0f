#include "gameProtocal/tyrsk/equip/Equip.h"
#include "sandbox/Rules.h"

namespace sandbox {

ANSWER(equip::NET_C2S_MagicWeaponAttack) {
    session.Send(equip::NET_S2C_MagicWeaponAttack{.nRoleId = request.nRoleId,
                                                  .n64EquipId = request.n64EquipId,
                                                  .byMagicAttackTYpe = request.byMagicAttackTYpe,
                                                  .byUseMagicHp = request.byUseMagicHp,
                                                  .byUseMagicMp = request.byUseMagicMp,
                                                  .byUseMagicSpirit = request.byUseMagicSpirit});
}

}  // namespace sandbox
