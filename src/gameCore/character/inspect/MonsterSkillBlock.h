#pragma once

#include <span>

#include "engine/scene/Component.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// Skills by icon and name, each explained under the pointer: `<MonsterSkills/>`.
class MonsterSkillBlock : public Component {
public:
    /// Ids that SkillTmpl lacks get no row. With `showLevel` the stage follows the name.
    void Refresh(std::span<const int32_t> skills, bool showLevel);

private:
    DECLARED(MonsterSkillBlock);

    /// The parent of the rows. Its first child is their template.
    Ref<Node> root;
    Ref<Node> emptyHint;
};

}  // namespace tyrsk
