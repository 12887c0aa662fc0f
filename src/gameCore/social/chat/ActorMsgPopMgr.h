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

/// Shows the lines of the nearby channel as bubbles above their speakers.
class ActorMsgPopMgr : public Component {
public:
    /// Null outside the game.
    static ActorMsgPopMgr* Instance();

    /// Adds a bubble and returns the speaker's group. Returns null when the speaker is not on the map, or when the
    /// groups' layout has not loaded yet.
    ActorMsgPop* InstMsgPop(int32_t roleID, const NET_SIS_role_char& data);
    void ReleaseMsgPop(int32_t roleID);
    /// Removes all bubbles. Called on a change of map.
    void Clear();

private:
    DECLARED(ActorMsgPopMgr);

    void OnCreate() override;

    /// The parent of the speakers' groups of bubbles: the manager's own node, or a node below it.
    Ref<Node> popRoot;
    std::shared_ptr<const LayoutTemplate> groupTemplate;
    std::map<int32_t, Ref<ActorMsgPop>> msgPops;
};

}  // namespace tyrsk
