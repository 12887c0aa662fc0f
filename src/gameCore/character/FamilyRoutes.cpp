// Children and relatives.
#include "gameCore/data/Route.h"
#include "gameCore/data/regions/FetusRegion.h"
#include "gameCore/data/regions/RoleFamilyRegion.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/ui/GameUI.h"
#include "gameProtocal/tyrsk/RoleRecords.h"
#include "gameProtocal/tyrsk/hero/Hero.h"
#include "gameProtocal/tyrsk/social/Family.h"

namespace tyrsk::routes {

ROUTE(social::S2C_GetFamilyRoleList) {
    Cache<RoleFamilyRegion>().AddRoleFamilyDatas(msg.data);
}

// The child is added under the mother's id and again under the father's, because each parent has a
// record of its own.
ROUTE(social::S2C_AddChild) {
    Cache<RoleRegion>().AddChild(msg.dwMotherId, msg.dwChildId);
    Cache<RoleRegion>().AddChild(msg.dwFatherId, msg.dwChildId);
}

// A refusal returns kTaken, whereas an unreadable packet and an accepted change both return
// kPassesOn.
ROUTE_PACKET(hero::S2C_ChangeBirthOwner) {
    const auto msg = packet.TryGet<hero::S2C_ChangeBirthOwner>();
    if (!msg) return kPassesOn;
    if (RefusedAboveZero("E_Hero", msg->nError)) {
        // The window already shows the refused choice. Make it show the old one again.
        if (const auto* child = Cache<FetusRegion>().Fetuses().Find(msg->dwRoleId))
            Cache<FetusRegion>().UpdateFetusOwner(msg->dwRoleId, (*child)->byBirthOwner);
        return kTaken;
    }
    // Reached only when the change was accepted, so the owner named in the message is stored. The
    // branch above writes the already stored owner back instead.
    Cache<FetusRegion>().UpdateFetusOwner(msg->dwRoleId, msg->byBirthOwner);
    return kPassesOn;
}

// The window is closed only after an accepted birth. A refused request returns earlier and leaves
// it open.
ROUTE_PACKET(hero::S2C_HeroBirth) {
    const auto msg = packet.TryGet<hero::S2C_HeroBirth>();
    if (!msg) return kPassesOn;
    if (RefusedAboveZero("E_Hero", msg->nError)) return kTaken;
    const auto ui = GameUI::Instance();
    if (ui && ui->IsViewOpened("FetusInfoView")) ui->CloseView("FetusInfoView");  // the list can send this request too
    return kPassesOn;
}

}  // namespace tyrsk::routes
