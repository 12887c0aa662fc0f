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

/// One speech bubble. Its layout adapts its size to the text.
class ActorMsgPopItem : public Component {
public:
    void SetContent(std::string_view text);

    Ref<Label> textContent;
    /// How long the bubble has existed, in seconds.
    float lifeTime = 0;
};

/// The bubbles of one speaker. They follow the speaker's unit. If the unit leaves the map, they stay at the same point
/// of the screen until they end. This component is removed together with its last bubble.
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
    /// Hidden until the bubbles have a position, and while the speaker's unit is hidden.
    Ref<Node> itemRoot;
    Ref<Node> target;
    std::vector<Ref<ActorMsgPopItem>> popItems;
    /// Stored here, because the unit may be reused for another role before the last bubble ends.
    int32_t roleId = 0;
};

}  // namespace tyrsk
