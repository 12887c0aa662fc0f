#include "sandbox/social/Villagers.h"

#include "Zevrin.CoreModule/CodingHelper.h"
#include "gameConfigs/Constants.h"
#include "gameProtocal/tyrsk/Chat.h"
#include "sandbox/Rules.h"
#include "sandbox/combat/Fight.h"
#include "sandbox/world/World.h"

namespace sandbox {
namespace {

struct Portrait {
    const char* name;
    uint8_t sex;
    int32_t profession, level;
    int32_t hoursAway = 0;
};

constexpr uint8_t kShe = Constants::ES_Woman, kHe = Constants::ES_Man;
constexpr Portrait kCast[] = {
    {"柳如烟", kShe, 3, 1},    {"石青山", kHe, 1, 1},  {"白小鹿", kShe, 2, 1},     {"顾长歌", kHe, 1, 9},
    {"叶知秋", kShe, 4, 6},    {"陆行舟", kHe, 2, 4},  {"花想容", kShe, 3, 3},     {"莫问天", kHe, 2, 32},
    {"沈青萝", kShe, 3, 7},    {"厉千仇", kHe, 4, 14}, {"温如玉", kShe, 2, 12, 3}, {"钱不语", kHe, 4, 5, 50},
    {"铁无双", kShe, 1, 8, 9},
};

constexpr const char* kSmallTalk[] = {"道友有礼了。", "改日一同去苍狼原历练吧。", "我手头有些琐事，稍后再叙。"};

struct Presence {
    bool played = false;
    /// The online state that was last reported by PresenceChanged.
    bool online = false;
    size_t whispers = 0;
};

struct Population : Singleton<Population> {
    std::vector<Role*> villagers, players;
};

}  // namespace

const std::vector<Role*>& Villagers() {
    std::vector<Role*>& villagers = Population::Instance().villagers;
    if (!villagers.empty()) return villagers;
    for (const Portrait& portrait : kCast) {
        Role& villager = World::Instance().CreateRole(portrait.name, portrait.sex);
        villager.profession = portrait.profession;
        villager.record.nLevel = static_cast<int16_t>(portrait.level);
        villager.RefreshAttributes();
        villager.Heal();
        villager.SetHoursAway(portrait.hoursAway);
        villagers.push_back(&villager);
    }
    return villagers;
}

Role& TheVillager(Villager which) {
    return *Villagers().at(static_cast<size_t>(which));
}

bool IsVillager(Role& role) {
    return role.IsLeader() && !role.State<Presence>().played;
}

Role* FindLeader(int32_t id) {
    Role* role = World::Instance().FindRole(id);
    return role && role->IsLeader() ? role : nullptr;
}

void AnswerWhisper(Role& villager, Role& speaker) {
    const char* text = kSmallTalk[villager.State<Presence>().whispers++ % std::size(kSmallTalk)];
    After(kVillagerDelay, [&villager, &speaker, text] {
        speaker.Send(NET_SIS_role_char{.dwSrcRoleID = villager.Id(),
                                       .dwDestRoleID = speaker.Id(),
                                       .byChannel = Constants::ESCC_Secret,
                                       .bySex = villager.record.bySex,
                                       .szMsg = CodingHelper::GetUnicodeChars(text)});
    });
}

ON(FamilyFounded) {
    event.leader.State<Presence>().played = true;
    Population::Instance().players.push_back(&event.leader);
}

ON(Tick) {
    for (Role* player : Population::Instance().players) {
        const bool online = player->IsOnline();
        if (std::exchange(player->State<Presence>().online, online) != online) Raise(PresenceChanged{*player, online});
    }
}

}  // namespace sandbox
