#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <vector>

#include "engine/scene/Node.h"
#include "gameBase/Prelude.h"

namespace config {
struct ItemTmpl;
}

namespace tyrsk {

struct BaseRoleSync;
struct tagAvatarEquipBase;
struct tagEquipDisplay;

namespace team {
struct NET_SIS_role_state_to_team;
}

/// A role's whole figure in a window, `<RoleDoll>`. Each visible piece of equipment is an object from the archive
/// "uiavatar/{id}". The objects are children of this node, drawn over one another.
class UIRoleAvatar : public Component {
public:
    static constexpr int kSlotCount = 11;
    /// The slots from the back to the front.
    static constexpr std::array<int, 12> kShowDisplayOrderConfig{1, 0, 6, 3, 4, 5, 2, 7, 8, 9, 10, 11};

    struct WornItem {
        int32_t equipPosition;
        int32_t itemId;
    };

    // The next three functions store what to show, and then load the objects.
    /// Dresses a person in the items at the equipment positions.
    void Setup(const BaseRoleSync& role, std::span<const WornItem> worn);
    void Setup(uint8_t roleSex, const tagAvatarEquipBase& avatarEquipBase);
    void Setup(const team::NET_SIS_role_state_to_team& data);

    /// The face and hair of the body, as HeaderImage ids.
    void SetAppearance(std::span<const int16_t> headParts);

    // The next functions only store what to show. In slot 0, a null item template stands for the plain body of the sex.
    void InitSex(uint8_t roleSex) { sex = roleSex; }
    void Setup(int pos, int32_t replacementId);
    void Setup(int pos, const config::ItemTmpl* itemTmpl);
    void Setup(const tagEquipDisplay& ae);
    void Setup(const tagAvatarEquipBase& ae);
    void ClearRemoteData();

    /// Replaces the slot's object by the stored one. Returns false when the slot has not changed.
    bool TryUpdateReplacement(int pos);
    void UpdateAllReplacement();
    /// Updates the first slot that has changed. Returns false when no slot has changed.
    bool UpdateOnceReplacement();
    void ReleaseAll();
    void ClearAll();

    Node* ReplacementObject(int pos) const { return slots.at(size_t(pos)).object.Get(); }

private:
    struct Slot {
        int32_t wanted = 0;
        int32_t current = 0;  ///< shown or loading
        Ref<Node> object;
    };

    bool OnReplacementObjectLoadOk(Node* object, int pos, int32_t id);
    void Release(Slot& slot);
    int ChildIndexFor(int pos) const;
    void DressBody();

    std::array<Slot, kSlotCount> slots;
    std::vector<int16_t> appearance;
    uint8_t sex = 0;
};

}  // namespace tyrsk
