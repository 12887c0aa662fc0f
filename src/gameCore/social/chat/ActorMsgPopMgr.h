#pragma once

#include <cstdint>
#include <map>
#include <memory>

#include "engine/scene/Node.h"
#include "gameBase/Prelude.h"

namespace engine {
class LayoutTemplate;
}

namespace tyrsk {

class ActorMsgPop;
struct NET_SIS_role_char;

/// Shows the lines of the nearby channel as bubbles over their speakers.
class ActorMsgPopMgr : public Component {
public:
    /// Null outside the game.
    static ActorMsgPopMgr* Instance();

    /// The speaker's group. Null when the speaker is not on the map, or the groups' layout has not loaded yet.
    ActorMsgPop* InstMsgPop(int32_t roleID, const NET_SIS_role_char& data);
    void ReleaseMsgPop(int32_t roleID);
    /// The speakers stay behind on the old map.
    void Clear();

private:
    DECLARED(ActorMsgPopMgr);

    void OnCreate() override;

    /// The manager's own node, or one beneath it.
    Ref<Node> popRoot;
    std::shared_ptr<const LayoutTemplate> groupTemplate;
    std::map<int32_t, Ref<ActorMsgPop>> msgPops;
};

}  // namespace tyrsk
