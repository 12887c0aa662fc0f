#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "engine/scene/Node.h"
#include "gameBase/Prelude.h"

namespace engine {
class Label;
}

namespace tyrsk {

class CEntity;

/// One speech bubble. Its layout fits it to the text.
class ActorMsgPopItem : public Component {
public:
    void SetContent(std::string_view text);

    Ref<Label> textContent;
    /// Seconds shown so far.
    float lifeTime = 0;
};

/// The bubbles of one speaker. They follow its unit, or stay where that was last seen, and the group ends with the
/// last.
class ActorMsgPop : public Component {
public:
    void InitRole(const CEntity& unit);
    void SetTarget(Node* point) { target = point; }
    void AddMsg(std::string_view text);

private:
    DECLARED(ActorMsgPop);

    void OnUpdate() override;
    void OnLateUpdate() override;

    Ref<ActorMsgPopItem> itemTemplate;
    /// Hidden until the group has a place.
    Ref<Node> itemRoot;
    Ref<Node> target;
    std::vector<Ref<ActorMsgPopItem>> popItems;
    /// Kept apart from the unit, which may serve another role by the time the group ends.
    int32_t roleId = 0;
};

}  // namespace tyrsk
