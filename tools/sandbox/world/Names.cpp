// Sends names for unknown ids, too. Otherwise the client would request them again and again.

#include "gameProtocal/tyrsk/Names.h"
#include "sandbox/Rules.h"
#include "sandbox/guild/Guild.h"
#include "sandbox/world/World.h"

namespace sandbox {

ANSWER(NET_SIC_role_set_some_name) {
    NET_SIS_role_get_some_name names;
    for (const int32_t id : request.dwAllID) {
        const Role* role = World::Instance().FindRole(id);
        names.IdName.push_back({id, role ? role->name : "无名氏"});
    }
    session.Send(names);
}

ANSWER(NET_SIC_get_guild_name) {
    NET_SIS_get_guild_name names;
    for (const int32_t id : request.dwGuildID) {
        const Guild* guild = Guilds::Instance().Find(id);
        names.szGuildName.push_back({id, guild ? guild->name : "已解散"});
    }
    session.Send(names);
}

}  // namespace sandbox
