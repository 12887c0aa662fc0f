#include "gameCore/login/roles/SelectRoleView.h"

#include "Zevrin.CoreModule/Format.h"
#include "engine/scene/Declare.h"
#include "engine/text/RichText.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/StateImage.h"
#include "gameCore/login/roles/LoginRoleView.h"
#include "gameCore/login/roles/LoginRoleViewAvatar.h"
#include "gameCore/login/roles/RoleRequests.h"
#include "gameCore/ui/dialogs/MessageBox.h"
#include "gameCore/world/entity/avatar/GameAvatar.h"

namespace tyrsk {
namespace {

constexpr char kNotOpenYet[] = "功能尚未开启!";

}  // namespace

COMPONENT(SelectRoleItem, TabItem) {
    FIELD(nameText, profIcon, selectedShow);
}

COMPONENT(SelectRoleView, Component) {
    FIELD(roleSelector, roleItems);
    OPTIONAL(avatar);
    HANDLER(OnRoleSelectChanged, OnStartGameClicked, OnDeleteRoleClicked, OnRecoverRoleClicked);
}

void SelectRoleItem::SetData(const tagSimRole* role) {
    data = role ? std::optional(*role) : std::nullopt;
    interactable = role != nullptr;
    profIcon->SetState(role ? role->eClassType : 0);
    nameText->SetText(role ? Format("{0}\n<color=green>Lv.{1}", AsWritten(role->szRoleName.Text()), int(role->byLevel))
                           : "创建角色");
}

void SelectRoleItem::OnPointerClick(const PointerEvent& event) {
    if (data) {
        TabItem::OnPointerClick(event);
    } else {
        GetNode()->FindInParents<LoginRoleView>()->ShowCreateRole();
    }
}

void SelectRoleView::OnEnable() {
    if (avatar) avatar->SetActive(true);
    RefreshRoleAvatar();  // the creation view uses the same figure
}

void SelectRoleView::OnDisable() {
    if (avatar) avatar->SetActive(false);
}

void SelectRoleView::Init(const NET_SIS_enum_role& reply) {
    const std::vector<tagSimRole>& roles = reply.bySimpleInfo;
    for (size_t i = 0; i < roleItems.size(); ++i) SetRole(i, i < roles.size() ? &roles[i] : nullptr);
    RefreshRoleAvatar();
}

void SelectRoleView::SetRole(size_t index, const tagSimRole* role) {
    if (index < roleItems.size()) roleItems[index]->SetData(role);
}

const tagSimRole* SelectRoleView::SelectedRole() const {
    const auto* slot = dynamic_cast<const SelectRoleItem*>(roleSelector->SelectedItem());
    return slot ? slot->GetData() : nullptr;
}

void SelectRoleView::RefreshRoleAvatar() {
    const tagSimRole* role = SelectedRole();
    const LoginRoleView* screen = GetNode()->FindInParents<LoginRoleView>();
    if (screen && screen->avatarShow) {
        screen->avatarShow->SetShow(role ? role->eClassType : 0, role ? role->Avatar.bySex : 0);
    } else if (!role && avatar) {
        avatar->ReleaseAllModels();
    }
}

void SelectRoleView::OnStartGameClicked() {
    RoleRequests::StartGame(SelectedRole());
}

void SelectRoleView::OnDeleteRoleClicked() {
    MessageBox::Show(kNotOpenYet);
}

void SelectRoleView::OnRecoverRoleClicked() {
    MessageBox::Show(kNotOpenYet);
}

}  // namespace tyrsk
