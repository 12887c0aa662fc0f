#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "engine/scene/Node.h"
#include "gameBase/Prelude.h"

namespace config {
struct MonsterTmpl;
}

namespace tyrsk {

struct BaseRoleSync;
struct CreateForceRoleData;
class IconImage;

/// Whether roles of this kind (a `dwTypeId`) are drawn as a monster, like pets and celebrities, and not from head
/// parts.
bool IsCreatureForm(int32_t typeId);
/// That monster; null for a kind that is not drawn as one, or whose template is missing.
const config::MonsterTmpl* CreatureFormOf(int32_t typeId);

/// A portrait, stacked from nine head parts or shown as one icon: `<Portrait size="64"/>`.
class HeadIcon : public Component {
public:
    /// Parts beyond the span keep their icon.
    void Show(std::span<const int32_t> allIconId);
    void Show(std::span<const int16_t> allIconId);
    /// A monster's icon; 0 shows nobody.
    void Show(int32_t id);
    void Show(const CreateForceRoleData& roleData);
    /// The monster's icon for a kind in creature form, else the head parts.
    void ShowRole(int32_t typeId, std::span<const int16_t> appearance);
    /// Null shows nobody.
    void ShowRole(const BaseRoleSync* role);

    /// In the order of HeadPartAssembly.
    std::vector<Ref<IconImage>> partIcons;
};

}  // namespace tyrsk
