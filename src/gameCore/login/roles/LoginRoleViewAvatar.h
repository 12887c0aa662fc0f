#pragma once

#include <cstdint>
#include <string>

#include "engine/scene/Node.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// Shows a class and a sex by setting the state of an animator in a child node.
class LoginRoleViewAvatar : public Component {
public:
    /// "w1" to "w16" for women and "m1" to "m16" for men; "none" for class 0 and for anything unknown.
    static std::string AnimName(int32_t prof, uint8_t sex);

    void SetShow(int32_t newProf, uint8_t newSex);
    void SetShowNone();
    void RefreshAnim();

private:
    void OnEnable() override { RefreshAnim(); }

    int32_t prof = 0;
    uint8_t sex = 0;
};

}  // namespace tyrsk
