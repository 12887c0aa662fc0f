#pragma once

#include <string>

#include "gameBase/Prelude.h"
#include "gameCore/data/SkillIds.h"

namespace config {
struct SkillShow;
struct SkillTmpl;
}  // namespace config

namespace zevrin {
class Tracked;
}

// Functions for the windows about cultivation methods.
namespace tyrsk {

struct BaseRoleSync;
struct tagSkillMsgInfo;

/// The values of `immortalType`. Any other value means kOtherSkill.
inline constexpr int32_t kMainMethod = 1, kSecondaryMethod = 2, kOtherSkill = 3;

/// The shelves of a library, by `skillSpaceType`.
enum class LibrarySpaceEnum : int32_t { All, Main, Auxiliary, Sword, ManaArts };

constexpr int32_t MethodKindOf(int32_t immortalType) {
    return immortalType == kMainMethod || immortalType == kSecondaryMethod ? immortalType : kOtherSkill;
}

bool IsOnShelf(const config::SkillShow& skill, LibrarySpaceEnum shelf);
bool HasRoot(const BaseRoleSync& role, int32_t element);
bool CanBeForgotten(int32_t skillId);

/// The skill's progress in its current layer, in whole percent.
int64_t ProficiencyPercent(const tagSkillMsgInfo& skill, const config::SkillTmpl& tmpl);
/// Such as "三层 24%".
std::string LayerText(const tagSkillMsgInfo& skill, const config::SkillTmpl& tmpl);

/// Shows a confirmation dialog, and then requests to forget the skill. If the skill is a main method, the role also
/// forgets the method's additional skills.
void AskToForget(const tagSkillMsgInfo& skill, const Tracked* owner);

}  // namespace tyrsk
