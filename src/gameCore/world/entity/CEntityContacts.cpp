#include <algorithm>

#include "engine/render/Collider.h"
#include "engine/render/ContactSensor.h"
#include "gameBase/tools/LeadingInts.h"
#include "gameConfigs/tables/MonsterTmpl.h"
#include "gameCore/world/entity/CEntity.h"
#include "gameCore/world/player/CPlayerEntity.h"
#include "gameCore/world/scene/LayerHelper.h"
#include "gameCore/world/scene/tilemap/GameTilemap.h"

namespace tyrsk {

std::array<int32_t, 2> CEntity::Footprint() const {
    const auto size = monsterTmpl ? ParseLeadingInts<2>(monsterTmpl->buildSize) : std::nullopt;
    return size.value_or(std::array{1, 1});
}

void CEntity::EnableRigidbody() {
    // A sensor checks all colliders in every frame. Only the player's units get one, because no other contacts have an
    // effect.
    if (!AsPlayer() || Trans->Get<ContactSensor>()) return;
    auto* sensor = Trans->Add<ContactSensor>();
    sensor->layerMask = LayerHelper::otherPlayerLayerMask;
    sensor->onEnter.Add(this, [this](Collider* other) { OnTriggerEnter(other); });
    sensor->onLeave.Add(this, [this](Collider* other) { OnTriggerExit(other); });
}

void CEntity::OnTriggerEnter(Collider* other) {
    CPlayerEntity* player = Player();
    GameTilemap* grid = Grid();
    if (player != this || !grid || player->IsInSafeArea()) return;
    const CEntity* role = other->GetNode()->Get<CEntity>();
    if (!role || !role->IsStranger()) return;

    const auto [width, height] = role->Footprint();
    // Uses the centre of the role's cell. From another point, the footprint could cover a neighbouring cell, perhaps
    // the player's.
    const Vec3 centre = grid->GetGridCenterPosition(role->Position().x, role->Position().z);
    grid->ChangeDynamicBlockValue(centre, width, height, GameTilemap::MAP_BLOCK_MOVE, true);
    otherRoleBlockPositions.push_back({other, centre, width, height});
    player->TryResetPath();
}

void CEntity::OnTriggerExit(const Collider* other) {
    const auto block = std::ranges::find(otherRoleBlockPositions, other, &RoleBlock::body);
    if (block == otherRoleBlockPositions.end()) return;
    if (GameTilemap* grid = Grid()) {
        grid->ChangeDynamicBlockValue(block->position, block->width, block->height, GameTilemap::MAP_BLOCK_MOVE, false);
    }
    otherRoleBlockPositions.erase(block);
}

}  // namespace tyrsk
