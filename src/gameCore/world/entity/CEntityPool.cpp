#include "gameCore/world/entity/CEntityPool.h"

#include "engine/scene/Node.h"
#include "gameBase/archives/ABObjectPool.h"
#include "gameCore/world/entity/CEntity.h"

namespace tyrsk {

CEntity* CEntityPool::Pick(Node* mountNode) {
    if (!Trans || Trans->ChildCount() == 0) return nullptr;

    Node* const node = Trans->Child(Trans->ChildCount() - 1);
    node->SetParent(mountNode);
    node->SetLocalPosition({});
    node->SetLocalRotation(kNoRotation);
    node->SetLocalScale(1);
    for (int i = node->ChildCount(); i-- > 0;) ABObjectPool::TryRecycleOrDestory(node->Child(i));
    return node->Require<CEntity>();
}

CEntity* CEntityPool::PickOrCreate(Node* mountNode) {
    CEntity* const parked = Pick(mountNode);
    return parked ? parked : Node::Create("", mountNode)->Add<CEntity>();
}

void CEntityPool::Put(CEntity* e) {
    if (!Trans) {
        Trans = Node::Create("GameActorPool");
        Trans->KeepAcrossScenes();
        Trans->SetActive(false);
    }
    e->Trans->SetParent(Trans.Get());
}

}  // namespace tyrsk
