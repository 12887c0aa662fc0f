#include "gameCore/social/chat/ActorMsgPopMgr.h"

#include "Zevrin.CoreModule/CodingHelper.h"
#include "Zevrin.CoreModule/Logger.h"
#include "engine/layout/LayoutTemplate.h"
#include "engine/scene/Declare.h"
#include "gameBase/archives/ABManager.h"
#include "gameBase/tools/SceneInstance.h"
#include "gameCore/social/chat/ActorMsgPop.h"
#include "gameCore/social/chat/ChatMsg.h"
#include "gameCore/world/scene/GameScene.h"
#include "gameProtocal/tyrsk/Chat.h"

namespace tyrsk {

COMPONENT(ActorMsgPopMgr, Component) {
    FIELD(popRoot);
}

ActorMsgPopMgr* ActorMsgPopMgr::Instance() {
    return SceneInstance<ActorMsgPopMgr>::Get();
}

void ActorMsgPopMgr::OnCreate() {
    if (Instance()) {
        Logger::Error("Error, two ActorMsgPopMgr were generated!");
    } else {
        SceneInstance<ActorMsgPopMgr>::Set(this);
    }
    ABManager::UIInstance().Load("ui/actormsgpop", "actormsgpop", ABLoadType::ObjectTemplate, this,
                                 [this](const AssetRequest* request) {
                                     if (request) groupTemplate = request->As<LayoutTemplate>();
                                 });
}

ActorMsgPop* ActorMsgPopMgr::InstMsgPop(int32_t roleID, const NET_SIS_role_char& data) {
    const CEntity* unit = GameScene::FindUnit(roleID);
    if (!groupTemplate || !unit) return nullptr;
    Ref<ActorMsgPop>& group = msgPops[roleID];
    if (!group) group = groupTemplate->Instantiate(popRoot.Get())->Require<ActorMsgPop>();
    group->InitRole(*unit);  // every time, because the role may have left and returned with another unit
    group->AddMsg(WithoutDisguise(CodingHelper::DecodeUnicode(data.szMsg)));
    return group.Get();
}

void ActorMsgPopMgr::ReleaseMsgPop(int32_t roleID) {
    const auto entry = msgPops.extract(roleID);
    if (entry && entry.mapped()) entry.mapped()->GetNode()->Destroy();
}

void ActorMsgPopMgr::Clear() {
    while (!msgPops.empty()) ReleaseMsgPop(msgPops.begin()->first);
}

}  // namespace tyrsk
