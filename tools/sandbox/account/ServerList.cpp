#include "Zevrin.CoreModule/Format.h"
#include "gameConfigs/AppConfig.h"
#include "sandbox/Sandbox.h"
#include "sandbox/WebServer.h"

namespace sandbox {

// All servers of the list lead to the same gate and the same world.
constexpr char kServerList[] = R"({{
  "recommendServer": "青云山",
  "zones": [
    {{"name": "东洲", "host": "{0}", "servs": [
      {{"name": "青云山", {1}, "status": 1, "isNew": true}},
      {{"name": "落霞谷", {1}, "status": 2}},
      {{"name": "听雨楼", {1}, "status": 1, "namedest": "青云山"}}]}},
    {{"name": "北原", "host": "{0}", "servs": [
      {{"name": "寒月潭", {1}, "status": 1}}]}}
  ],
  "noticeData": [
    {{"tittle": "开服公告", "content": "欢迎道友踏入仙途！\n这里是本机的沙盒世界，任意账号与密码皆可登录，关闭后一切归零。"}},
    {{"tittle": "修行须知", "content": "适度修行益脑，沉迷修行伤身。"}}
  ]
}})";
constexpr char kAnyVersion[] = R"("minSupportVersion": "1.0", "maxSupportVersion": "99.0")";

ON(AccountRequest) {
    if (event.action != 'C') return;
    if (event.version == tyrsk::GameVersion::engineVersion) {
        event.reply = Format(kServerList, Sandbox::Current().Address(ServerKind::Gate), kAnyVersion);
    } else {
        event.reply = tyrsk::GameVersion::engineVersion;  // The client must install this program first.
    }
}

}  // namespace sandbox
