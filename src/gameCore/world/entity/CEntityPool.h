#pragma once

#include "Zevrin.CoreModule/Lifetime.h"
#include "Zevrin.CoreModule/Runtime.h"
#include "engine/scene/Component.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

class CEntity;

/// Keeps removed units for reuse, under an inactive node that exists across maps.
class CEntityPool : public Singleton<CEntityPool> {
public:
    /// Takes the newest unit of the pool and moves it to the origin of `mountNode`. Returns null when the pool is
    /// empty.
    CEntity* Pick(Node* mountNode);
    /// Like Pick, but creates a unit when the pool is empty.
    CEntity* PickOrCreate(Node* mountNode);
    /// Only moves the unit into the pool. To remove a unit from the map, call CEntity::OnRemoteRemoved.
    void Put(CEntity* e);

private:
    Ref<Node> Trans;
};

}  // namespace tyrsk
