/*
 * Keeps the fixed list of commands and hands it out as a read-only view. Names are stored without
 * the "/gm " prefix, which the panel's rows add when they copy a command into the search field. An
 * entry may leave out its description, as "addquest" does, and then the default empty text applies
 * and its row has a blank description. The order here does not affect the panel, because
 * GMCommandEntry sorts the commands by name. A name listed twice would give two rows.
 */
#include "gameCore/settings/gm/GMCommandConfig.h"

namespace tyrsk {
namespace {

// clang-format off
constexpr GMCommandConfig::GMCommandData kCommands[] = {
    {"addskill", 1, "添加技能"}, {"addquest", 1}, {"addbuff", 1, "添加buff"}, {"addsuit", 2}, {"addequip", 3},
    {"affair", 0}, {"att", 2, "修改角色属性"}, {"speed", 1, "修改速度"}, {"clandata", 3}, {"changescriptdata", 2},
    {"class", 2}, {"clearbag", 0}, {"cooloff", 0}, {"coolon", 0}, {"contribute", 1}, {"double", 3},
    {"exvolume", 1}, {"exp", 1}, {"fill", 1, "升级"}, {"fund", 1}, {"goto", 3, "移动到指定地点"}, {"gotorole", 1},
    {"gotoinst", 2}, {"guild", 2}, {"guildfacility", 2}, {"item", 3, "添加道具"}, {"allitem", 2},
    {"invincible", 0}, {"kickid", 1}, {"kick", 1}, {"killmonster", 1, "杀死指定怪物"}, {"killall", 0},
    {"leftmsg", 1}, {"launchgp", 4}, {"lurk", 1}, {"moverole", 1}, {"material", 1},
    {"monster", 2, "在玩家当前坐标刷出怪物"}, {"maxonline", 3}, {"noquestdone", 0}, {"nospeak", 0}, {"pet", 3},
    {"proficiency", 2}, {"quest", 2}, {"completequest", 2}, {"putquest", 1}, {"getquest", 1},
    {"reloadscript", 0}, {"roleguild", 2}, {"respondgp", 3}, {"roleposition", 1}, {"skillcd", 1},
    {"silver", 3}, {"bindsilver", 3}, {"triggeroff", 0}, {"triggeron", 0}, {"tael", 1}, {"title", 3},
    {"settitle", 1}, {"vnb", 3}, {"vcard", 1}, {"yuanbao", 1}, {"recharge", 0}, {"changerolechest", 1},
    {"changeserverchest", 1}, {"speakoff", 1}, {"speakon", 1}, {"stallexp", 1}, {"pkstate", 1},
    {"createguild", 0}, {"guildsign", 0}, {"guildwar", 1}, {"guilddeclarewarres", 2}, {"guildgradeup", 1},
    {"dismissguild", 0}, {"incguildpro", 1}, {"rolerevive", 0}, {"changesymbol", 0}, {"beginride", 1},
    {"cancelride", 1}, {"upgride", 5}, {"remrideinlay", 4}, {"makemaster", 1}, {"makemasterex", 2},
    {"makeprentice", 1}, {"makeprenticeex", 2}, {"masterprenticebreak", 1}, {"getmasters", 0},
    {"getmasterplacard", 0}, {"addweaponskill", 1}, {"starthang", 0}, {"sethang", 2}, {"pickupexp", 1},
    {"cancelhang", 0}, {"usekillbadge", 2}, {"startgift", 0}, {"getgift", 0}, {"qianghua", 2},
    {"xiulian", 2}, {"dakong", 2}, {"kaiguang", 2}, {"xili", 2}, {"xilitihuan", 1}, {"beginpaimai", 4},
    {"cancelpaimai", 1}, {"beginjing", 1}, {"paimaichaw", 1}, {"getallpaimai", 1}, {"beginbank", 5},
    {"bankjing", 1}, {"resetinst", 0}, {"joinrecruit", 0}, {"leaverecruit", 0}, {"queryrecruit", 0},
    {"stackitem", 0}, {"whosyourdaddy", 0}, {"chengjiupoint", 0}, {"createinst", 1}, {"naijiu", 2},
    {"enterpvp", 0}, {"enter1v1", 0}, {"apply1v1", 1}, {"result1v1", 1}, {"leave", 2}, {"clearsession", 1},
    {"openver", 1}, {"kickfaster", 1}, {"strengthcheck", 2}, {"exploit", 1}, {"serial", 1},
    {"addbanggong", 1}, {"clearpk", 2}, {"movelimit", 3}, {"settime", 3}, {"cleardaydata", 0}, {"ernie", 1},
    {"sign", 1}, {"signreward", 1}, {"getsign", 0}, {"huenlian", 0}, {"godlevel", 0}, {"reward", 3},
    {"opensbk", 0}, {"expr", 1}, {"testopenserver", 1}, {"addvitality", 1},
};
// clang-format on

}  // namespace

// The array is a constant with static lifetime and its texts are string literals, so callers may
// keep the span or the views in it for as long as the program runs. The span takes its length from
// the array, so a new entry needs no change here.
std::span<const GMCommandConfig::GMCommandData> GMCommandConfig::GMCommandDatas() {
    return kCommands;
}

}  // namespace tyrsk
