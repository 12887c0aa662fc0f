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

/// Returns whether roles of the type `typeId` (a `dwTypeId`) look like a monster, as pets and celebrities do. Other
/// roles have a face of several head parts.
bool IsCreatureForm(int32_t typeId);
/// Returns the monster that roles of this type look like. Null for a type with a face, or when the monster's template
/// is missing.
const config::MonsterTmpl* CreatureFormOf(int32_t typeId);

/// A portrait of nine head parts, or of one icon: `<Portrait size="64"/>`.
class HeadIcon : public Component {
public:
    /// If there are fewer ids than parts, the other parts keep their icons.
    void Show(std::span<const int32_t> allIconId);
    void Show(std::span<const int16_t> allIconId);
    /// Shows one icon instead of a face. `id` is the id of the icon, such as MonsterTmpl::icon. 0 shows an empty
    /// portrait.
    void Show(int32_t id);
    void Show(const CreateForceRoleData& roleData);
    /// Shows the monster's icon for a type that looks like a monster, else the head parts.
    void ShowRole(int32_t typeId, std::span<const int16_t> appearance);
    /// Shows an empty portrait when `role` is null.
    void ShowRole(const BaseRoleSync* role);

    /// In the order of the indices in HeadPartAssembly.
    std::vector<Ref<IconImage>> partIcons;
};

}  // namespace tyrsk
