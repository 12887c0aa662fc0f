#include "sandbox/world/Creature.h"

#include "gameProtocal/tyrsk/RemoteUnit.h"

namespace sandbox {
namespace {

constexpr int32_t kSpeed = 16 * kWireScale / 10;
constexpr int32_t kHealthForLevel = 60;

}  // namespace

Creature::Creature(int32_t id, const config::MonsterTmpl& tmpl, Point home) : Unit(id), tmpl(tmpl), home(home) {
    position = home;
    record.nLevel = static_cast<int16_t>(std::max(tmpl.lv, 1));
    Set(Att::MaxHP, tmpl.hpMax > 0 ? tmpl.hpMax : record.nLevel * kHealthForLevel);
    Set(Att::HP, Get(Att::MaxHP));
    Set(Att::Speed_XZ, kSpeed);
}

void Creature::AnnounceTo(Session& session) const {
    const Point goal = destination.value_or(position);
    session.Send(NET_SIS_get_remote_creature_state{{.dwID = Id(),
                                                    .dw_data_id = tmpl.id,
                                                    .nLevel = record.nLevel,
                                                    .dwState = record.dwState,
                                                    .fPos0 = position.x,
                                                    .fPos2 = position.y,
                                                    .fDestPos0 = goal.x,
                                                    .fDestPos2 = goal.y,
                                                    .fFaceTo0 = facing.x,
                                                    .fFaceTo1 = facing.y,
                                                    .nAtt = RemoteAttributes(),
                                                    .dwTargetID = hostId,
                                                    .fScale = 1,
                                                    .nZhenFaId = formationId,
                                                    .Buff = record.Buff}});
}

}  // namespace sandbox
