/*
 * Plays through role creation and role selection from a logged-in account, then fills in the phone
 * verification. The leader is prepared under the same name that logs in, and the wizard is opened
 * after that.
 */
#include "gallery/Gallery.h"
#include "support/game/LoginSteps.h"
#include "support/game/PlayTest.h"
#include "support/game/RoleSteps.h"

namespace support {
namespace {

GALLERY_WITH(PlayTest, Wizard) {
    LeaderOf(*this, "林长风");
    LogIn(*this, "林长风");
    OpenWizard(*this);
    Picture("records");
    Click("slot2");
    Click("下一步");
    Picture("story");
    Click("下一步");
    Picture("leader");
    Click("女");
    Click("自定义容貌");
    Click("前发");
    Click("picture");
    Picture("appearance");
    Click("下一步");
    // Four elements and three talents are chosen in turn on the last page.
    for (const char* choice : {"金", "木", "火", "土", "聪慧", "祖传药圃", "福缘深厚"}) Click(choice);
}

GALLERY_WITH(PlayTest, LoginRoles) {
    LeaderOf(*this, "林长风");
    LogIn(*this, "林长风");
    OpenWizard(*this);
    Click("角色列表");
    WaitFor("SelectRoleView");
    Picture("select");
    Click("role2");
    Click("魔法师");
    Click("女");
    Click("随机");
}

GALLERY(VerificationView) {
    OpenView("VerificationView");
    Fill("phone", "13800000000");
}

}  // namespace
}  // namespace support
