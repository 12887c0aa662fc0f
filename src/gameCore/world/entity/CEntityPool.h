#pragma once

#include "Zevrin.CoreModule/Lifetime.h"
#include "Zevrin.CoreModule/Runtime.h"
#include "engine/scene/Component.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

class CEntity;

/// Units that have left the view wait under an inactive node that outlives the map.
class CEntityPool : public Singleton<CEntityPool> {
public:
    /// The unit parked last, now at the origin of `mountNode`; null when none is parked.
    CEntity* Pick(Node* mountNode);
    /// Pick, or else a new unit.
    CEntity* PickOrCreate(Node* mountNode);
    /// Only parks: a unit leaves through CEntity::OnRemoteRemoved.
    void Put(CEntity* e);

private:
    Ref<Node> Trans;
};

}  // namespace tyrsk
