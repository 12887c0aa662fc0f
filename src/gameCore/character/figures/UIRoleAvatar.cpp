#include "gameCore/character/figures/UIRoleAvatar.h"

#include <algorithm>
#include <optional>
#include <ranges>

#include "Zevrin.CoreModule/Format.h"
#include "engine/anim/SkeletonHolder.h"
#include "engine/scene/Declare.h"
#include "gameBase/archives/ABObjectPool.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameCore/data/RoleRecord.h"
#include "gameCore/world/entity/avatar/GameAvatar.h"
#include "gameCore/world/entity/avatar/GameAvatarSkin.h"
#include "gameCore/world/entity/avatar/RoleCreateAvatar.h"
#include "gameProtocal/tyrsk/Avatar.h"
#include "gameProtocal/tyrsk/team/Membership.h"

namespace tyrsk {
namespace {

constexpr int kBody = 0;  // the slot of the body
constexpr int32_t kMaleBody = 1001;
constexpr int32_t kFemaleBody = 2001;

auto DisplayRank(int pos) {
    return std::ranges::find(UIRoleAvatar::kShowDisplayOrderConfig, pos);
}

/// The slot of the figure for an equipment position. Most positions have none.
std::optional<int> ShownSlot(int32_t equipPosition) {
    if (equipPosition == Constants::EEP_RightHand) return GameAvatar::kReplacementSlotWeapon;
    if (equipPosition == Constants::EEP_Body) return GameAvatar::kReplacementSlotCloth;
    const int treasure = equipPosition - GameAvatar::kFaBaoEquipPosOffset;
    const bool isTreasure =
        treasure >= GameAvatar::kReplacementSlotFaBao1 && treasure <= GameAvatar::kReplacementSlotFaBao5;
    return isTreasure ? std::optional(treasure) : std::nullopt;
}

}  // namespace

/// Stores a fixed appearance for a window.
class UIShowAvatar : public Component {
public:
    RoleCreateAvatar showAvatarData;
};

COMPONENT(UIShowAvatar, Component) {
    FIELD(showAvatarData);
}

COMPONENT(UIRoleAvatar, Component) {}

void UIRoleAvatar::Setup(const BaseRoleSync& role, std::span<const WornItem> worn) {
    SetAppearance(role.nAppearance);
    GetNode()->SetLocalScale(FigureScale(role));
    sex = role.bySex;
    ClearRemoteData();
    Setup(kBody, nullptr);
    for (const auto& [equipPosition, itemId] : worn) {
        if (const auto slot = ShownSlot(equipPosition)) Setup(*slot, config::ItemTmpl::Find(itemId));
    }
    UpdateAllReplacement();
}

void UIRoleAvatar::Setup(uint8_t roleSex, const tagAvatarEquipBase& avatarEquipBase) {
    GetNode()->SetLocalScale(1);
    sex = roleSex;
    ClearRemoteData();
    Setup(avatarEquipBase);
    UpdateAllReplacement();
}

void UIRoleAvatar::Setup(const team::NET_SIS_role_state_to_team& data) {
    sex = data.bySex;
    for (int i = 0; i < std::ssize(data.dwEquipTypeID); ++i) Setup(i, config::ItemTmpl::Find(data.dwEquipTypeID[i]));
    UpdateAllReplacement();
}

void UIRoleAvatar::SetAppearance(std::span<const int16_t> headParts) {
    appearance.assign(headParts.begin(), headParts.end());
    DressBody();
}

void UIRoleAvatar::DressBody() {
    const Node* body = ReplacementObject(kBody);
    auto* figure = body ? body->FindInChildren<SkeletonHolder>() : nullptr;
    if (figure && figure->GetSkeletonData()) ApplyAppearance(figure->GetSkeleton(), appearance);
}

void UIRoleAvatar::Setup(int pos, int32_t replacementId) {
    if (pos >= 0 && pos < kSlotCount) slots[pos].wanted = replacementId;
}

void UIRoleAvatar::Setup(int pos, const config::ItemTmpl* itemTmpl) {
    const int32_t id = itemTmpl ? itemTmpl->resourceId : 0;
    const int32_t plainBody = sex != 0 ? kMaleBody : kFemaleBody;
    Setup(pos, pos == kBody && id == 0 ? plainBody : id);
}

void UIRoleAvatar::Setup(const tagEquipDisplay& ae) {
    Setup(int{ae.byDisplayPos}, config::ItemTmpl::Find(ae.dw_data_id));
}

void UIRoleAvatar::Setup(const tagAvatarEquipBase& ae) {
    for (const tagEquipDisplay& display : ae.AvatarEquip) Setup(display);
}

void UIRoleAvatar::ClearRemoteData() {
    for (Slot& slot : slots) slot.wanted = 0;
}

bool UIRoleAvatar::TryUpdateReplacement(int pos) {
    if (pos < 0 || pos >= kSlotCount) return false;
    Slot& slot = slots[pos];
    const int32_t id = slot.wanted;
    if (slot.current == id) return false;

    Release(slot);
    slot.current = id;
    if (id == 0) return true;
    ABObjectPool::Instance().Load(Format("uiavatar/{0}", id), this, [this, pos, id](Node* object, const std::string&) {
        return OnReplacementObjectLoadOk(object, pos, id) || ABObjectPool::Decline(object);
    });
    return true;
}

void UIRoleAvatar::UpdateAllReplacement() {
    for (int pos = 0; pos < kSlotCount; ++pos) TryUpdateReplacement(pos);
}

bool UIRoleAvatar::UpdateOnceReplacement() {
    return std::ranges::any_of(std::views::iota(0, kSlotCount), [this](int pos) { return TryUpdateReplacement(pos); });
}

bool UIRoleAvatar::OnReplacementObjectLoadOk(Node* object, int pos, int32_t id) {
    Slot& slot = slots[pos];
    // If a slot changes and changes back while it loads, two loads finish with the same id.
    if (!object || slot.current != id || slot.object) return false;

    const int index = ChildIndexFor(pos);
    object->SetLayer(GetNode()->Layer());
    object->SetLocalPosition(Vec3(0));
    object->SetLocalRotation(kNoRotation);
    object->SetLocalScale(1);
    object->SetParent(GetNode());
    object->SetSiblingIndex(index);
    slot.object = object;
    if (pos == kBody) DressBody();
    return true;
}

/// Returns the child index for the object of slot `pos`: the lowest index of the objects that must be drawn over it, or
/// the number of children when there are none.
int UIRoleAvatar::ChildIndexFor(int pos) const {
    int index = GetNode()->ChildCount();
    for (int other = 0; other < kSlotCount; ++other) {
        const Ref<Node>& object = slots[other].object;
        if (object && DisplayRank(pos) < DisplayRank(other)) index = std::min(index, object->SiblingIndex());
    }
    return index;
}

void UIRoleAvatar::Release(Slot& slot) {
    ABObjectPool::TryRecycleOrDestory(slot.object.Get());
    slot.object = {};
    slot.current = 0;
}

void UIRoleAvatar::ReleaseAll() {
    for (Slot& slot : std::views::reverse(slots)) Release(slot);
}

void UIRoleAvatar::ClearAll() {
    ClearRemoteData();
    ReleaseAll();
}

}  // namespace tyrsk
