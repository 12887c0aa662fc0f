#include "gameCore/login/roles/LoginRoleViewAvatar.h"

#include "Zevrin.CoreModule/Format.h"
#include "engine/anim/Animator.h"
#include "engine/scene/Declare.h"
#include "gameConfigs/constants/RoleCodes.h"

namespace tyrsk {

COMPONENT(LoginRoleViewAvatar, Component) {}

std::string LoginRoleViewAvatar::AnimName(int32_t prof, uint8_t sex) {
    constexpr int32_t kLastClass = 16;
    if (prof < 1 || prof > kLastClass || sex > Constants::ES_Man) return "none";
    return Format(sex == Constants::ES_Man ? "m{0}" : "w{0}", prof);
}

void LoginRoleViewAvatar::SetShow(int32_t newProf, uint8_t newSex) {
    if (prof == newProf && sex == newSex) return;
    prof = newProf;
    sex = newSex;
    RefreshAnim();
}

void LoginRoleViewAvatar::SetShowNone() {
    prof = 0;
    RefreshAnim();
}

void LoginRoleViewAvatar::RefreshAnim() {
    Animator* animator = GetNode()->FindInChildren<Animator>(Inactive::Include);
    if (animator && !animator->Play(AnimId(AnimName(prof, sex)))) animator->Play("none");
}

}  // namespace tyrsk
