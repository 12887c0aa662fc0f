#include "gameCore/login/roles/CreatRoleView.h"

#include <algorithm>

#include "Zevrin.CoreModule/Logger.h"
#include "Zevrin.CoreModule/Utf16.h"
#include "engine/scene/Declare.h"
#include "engine/text/GlyphCache.h"
#include "engine/ui/InputField.h"
#include "gameBase/UIKit/TabView.h"
#include "gameBase/tools/NameTools.h"
#include "gameConfigs/GAMECFG.h"
#include "gameConfigs/StringConfig.h"
#include "gameConfigs/constants/RoleCodes.h"
#include "gameCore/login/roles/LoginRoleView.h"
#include "gameCore/login/roles/LoginRoleViewAvatar.h"
#include "gameCore/login/roles/RoleRequests.h"
#include "gameCore/ui/dialogs/MessageBox.h"
#include "gameCore/world/entity/avatar/GameAvatar.h"
#include "gameProtocal/tyrsk/RoleList.h"

namespace tyrsk {
namespace {

constexpr int kMaleTab = 0;
constexpr int kFemaleTab = 1;

/// The values of GAMECFG::defaultProfSexType.
enum ProfSexType : int32_t { kMenOnly, kWomenOnly, kEitherSex };

void Offer(TabItem* tab, bool offered) {
    tab->interactable = offered;
    tab->GetNode()->Child(0)->SetActive(offered);
}

}  // namespace

COMPONENT(CreatRoleView, Component) {
    FIELD(profSelector, sexSelector, nameInput, profDesc, createShowAvatars);
    OPTIONAL(avatar);
    HANDLER(OnProfSelectChanged, OnSexSelectChanged, OnRandomNameClicked, OnStartGameClicked, CloseView);
}

std::optional<std::string> CreatRoleView::CheckRoleNameError(std::string_view rname, const Font& font) {
    if (rname.empty()) return StringConfig::GetValue("E_Client_16");
    if (Utf16Length(rname) > LoginRoleView::kMaxNameLength) return StringConfig::GetValue("E_Client_17");
    const auto drawable = [&](char32_t character) { return font.Has(character); };
    if (!std::ranges::all_of(ToUtf32(rname), drawable)) return StringConfig::GetValue("E_Client_18");
    return std::nullopt;
}

void CreatRoleView::OnEnable() {
    if (avatar) avatar->SetActive(true);
    RefreshRoleAvatar();  // the selection view uses the same figure
}

void CreatRoleView::OnDisable() {
    if (avatar) avatar->SetActive(false);
}

int32_t CreatRoleView::Profession() const {
    return profSelector->SelectedIndex() + 1;
}

uint8_t CreatRoleView::Sex() const {
    return sexSelector->SelectedIndex() == kMaleTab ? Constants::ES_Man : Constants::ES_Woman;
}

void CreatRoleView::OnProfSelectChanged() {
    Logger::Debug("当前选择职业:{0}", profSelector->SelectedIndex());
    SetSexActive();
    RefreshRoleAvatar();
    RefreshProfDesc();
}

void CreatRoleView::OnSexSelectChanged() {
    Logger::Debug("当前选择性别:{0}", sexSelector->SelectedIndex());
    RefreshRoleAvatar();
    RefreshProfDesc();
}

void CreatRoleView::SetSexActive() {
    const std::vector<int32_t>& types = GAMECFG::Instance().defaultProfSexType;
    const auto index = size_t(profSelector->SelectedIndex());
    const int32_t type = index < types.size() ? types[index] : kEitherSex;
    Offer(sexSelector->GetTabItem(kMaleTab), type != kWomenOnly);
    Offer(sexSelector->GetTabItem(kFemaleTab), type != kMenOnly);
    sexSelector->SetSelectedIndex(type == kWomenOnly ? kFemaleTab : kMaleTab);
}

void CreatRoleView::RefreshRoleAvatar() {
    const LoginRoleView* screen = GetNode()->FindInParents<LoginRoleView>();
    if (screen && screen->avatarShow) return screen->avatarShow->SetShow(Profession(), Sex());

    const auto look = std::ranges::find_if(createShowAvatars, [this](const RoleCreateAvatar& candidate) {
        return candidate.prof == Profession() && candidate.sex == Sex();
    });
    if (!avatar || look == createShowAvatars.end()) return;
    avatar->InitAvatarData(Sex(), *look);
    avatar->UpdateAllReplacement();
}

void CreatRoleView::RefreshProfDesc() {
    for (int i = 0; i < int(profDesc.size()); ++i) profDesc[i]->SetActive(i == profSelector->SelectedIndex());
}

void CreatRoleView::OnRandomNameClicked() {
    Random random;
    const int sex = Sex() == Constants::ES_Man ? NameTools::kMale : NameTools::kFemale;
    if (const std::string name = NameTools::RandomFullName(random, sex); !name.empty()) nameInput->SetText(name);
}

void CreatRoleView::OnStartGameClicked() {
    const std::string& name = nameInput->Text();
    if (const auto error = CheckRoleNameError(name, GlyphCache::Instance().GetFont())) return MessageBox::Show(*error);
    RoleRequests::Create(this, {.szRoleName = name, .AvatarAtt = {.bySex = Sex()}, .eClassType = Profession()});
}

void CreatRoleView::CloseView() {
    GetNode()->FindInParents<LoginRoleView>()->ShowSelectRole();
}

}  // namespace tyrsk
