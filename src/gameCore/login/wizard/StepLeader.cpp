#include "gameCore/login/wizard/StepLeader.h"

#include <algorithm>

#include "Zevrin.CoreModule/Strings.h"
#include "Zevrin.CoreModule/Utf16.h"
#include "engine/scene/Declare.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Toggle.h"
#include "gameBase/tools/NameTools.h"
#include "gameConfigs/constants/RoleCodes.h"
#include "gameCore/character/family/GenealogyInfo.h"
#include "gameCore/login/wizard/AppearanceInfo.h"
#include "gameCore/social/ChatFilterConfig.h"
#include "gameCore/ui/HeadIcon.h"
#include "gameCore/ui/dialogs/MessageBox.h"

namespace tyrsk {
namespace {

constexpr int kFaceScore = 0;

struct NameRule {
    int maxLength;
    const char* blank;
    const char* tooLong;
    const char* banned;

    /// The error message for a name, or null when the name is valid.
    const char* FaultOf(std::string_view name) const {
        if (IsBlank(name)) return blank;
        if (Utf16Length(name) > maxLength) return tooLong;
        return ChatFilterConfig::IsExistFilterWord(name) ? banned : nullptr;
    }
};

constexpr NameRule kSurname{2, "姓氏不能为空.", "姓氏不能超过2个字.", "姓氏包含违禁词,请重新输入!"};
constexpr NameRule kGivenName{5, "名不能为空.", "名字不能超过5个字.", "名字包含违禁词,请重新输入!"};

}  // namespace

COMPONENT(StepLeader, Component) {
    FIELD(uiSexSelect, uiSecondName, uiFirstName, uiHeadIcon, genealogyInfo, appearanceInfo);
    HANDLER(OnSexChanged, OnRandomNameClick, OnCustomClick, OnPreviousClick, OnNextClick);
}

void StepLeader::InitData() {
    sex = NameTools::kMale;
    DrawNames();
    headIcons = FaceTool::Instance().RandomFaceValue(kFaceScore, sex);
    genealogyInfo->OnRandomClick();
}

void StepLeader::DrawNames() {
    const auto draw = [this] {
        return std::pair{NameTools::RandomFirstName(random, sex), NameTools::RandomSecondName(random)};
    };
    auto names = draw();
    if (IsBlank(names.first) || IsBlank(names.second)) return;
    if (names.first == firstName && names.second == secondName) names = draw();
    std::tie(firstName, secondName) = std::move(names);
}

void StepLeader::RandomFace() {
    headIcons = FaceTool::Instance().RandomFaceValue(kFaceScore, sex);
    uiHeadIcon->Show(headIcons);
}

void StepLeader::SetHeadPart(int part, int32_t resId) {
    headIcons.at(size_t(part)) = resId;
    uiHeadIcon->Show(headIcons);
}

void StepLeader::RefreshView() {
    for (int i = 0; i < int(uiSexSelect.size()); ++i) uiSexSelect[i]->SetOnSilently(sex == i + 1);
    RefreshNames();
    uiHeadIcon->Show(headIcons);
    appearanceInfo->SetUp(sex);
}

void StepLeader::RefreshNames() {
    uiSecondName->SetTextSilently(secondName);
    uiFirstName->SetTextSilently(firstName);
}

void StepLeader::OnSexChanged() {
    const auto chosen = std::ranges::find_if(uiSexSelect, [](const Ref<Toggle>& toggle) { return toggle->IsOn(); });
    const int newSex = int(chosen - uiSexSelect.begin()) + 1;
    if (chosen == uiSexSelect.end() || newSex == sex) return;
    sex = newSex;
    DrawNames();
    RandomFace();
    RefreshView();
}

void StepLeader::OnRandomNameClick() {
    DrawNames();
    RefreshNames();
}

void StepLeader::OnCustomClick() {
    appearanceInfo->SetActive(!appearanceInfo->GetNode()->IsActive());
}

void StepLeader::OnNextClick() {
    if (const char* fault = kSurname.FaultOf(uiSecondName->Text())) return MessageBox::Show(fault);
    if (const char* fault = kGivenName.FaultOf(uiFirstName->Text())) return MessageBox::Show(fault);
    secondName = uiSecondName->Text();
    firstName = uiFirstName->Text();

    decltype(CreateForceRoleData::nAppearance) appearance;
    std::ranges::transform(headIcons, appearance.begin(), [](int32_t resId) { return int16_t(resId); });
    const uint8_t leaderSex = sex == NameTools::kMale ? Constants::ES_Man : Constants::ES_Woman;
    Wizard().SetLeaderInfo(secondName + firstName, secondName, leaderSex, appearance);

    const std::optional<std::string> genealogy = genealogyInfo->GetGenealogyInputContent();
    if (!genealogy) return;
    Wizard().SetGenealogy(*genealogy);
    Wizard().ShowPanel(PanelType::PanelReikiRootTalent);
}

}  // namespace tyrsk
