#pragma once

#include <span>

#include "engine/scene/Component.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// Shows skills with their icons and names: `<MonsterSkills/>`. Pointing at a skill shows its explanation.
class MonsterSkillBlock : public Component {
public:
    /// Skips ids that SkillTmpl does not have. With `showLevel`, the skill's stage follows its name.
    void Refresh(std::span<const int32_t> skills, bool showLevel);

private:
    DECLARED(MonsterSkillBlock);

    /// The parent of the rows. Its first child is their template.
    Ref<Node> root;
    Ref<Node> emptyHint;
};

}  // namespace tyrsk
