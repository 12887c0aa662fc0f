#include "gameCore/login/wizard/RecordView.h"

#include "engine/scene/Declare.h"
#include "gameCore/login/roles/RoleRequests.h"
#include "gameCore/login/wizard/StepLeader.h"
#include "gameCore/login/wizard/StepReikiRootTalent.h"
#include "gameCore/login/wizard/StepSelectRecord.h"
#include "gameCore/login/wizard/StepShowStory.h"

namespace tyrsk {
namespace {

constexpr int32_t kLeaderClass = 1;

void Fill(std::span<int32_t> field, std::span<const int32_t> values) {
    for (size_t i = 0; i < field.size(); ++i) field[i] = i < values.size() ? values[i] : 0;
}

}  // namespace

COMPONENT(RecordView, NetEventListener) {
    FIELD(stepSelectRecord, stepShowStory, stepLeader, stepReikiRootTalent);
}

RecordView& RecordStep::Wizard() const {
    return *Ref<RecordView>(GetNode()->FindInParents<RecordView>());
}

void RecordView::OnEnable() {
    ShowPanel(RecordViewPanelType::None);
    RequestRecordList();
}

void RecordView::RequestRecordList() {
    RoleRequests::List(this, [this](const NET_SIS_enum_role& rsp) {
        InitData(rsp);
        ShowPanel(RecordViewPanelType::PanelSelectRecord);
    });
}

void RecordView::InitData(const NET_SIS_enum_role& rsp) {
    stepSelectRecord->InitData(rsp);
    stepLeader->InitData();
    stepReikiRootTalent->InitData(rsp.nMerit);
}

void RecordView::ShowPanel(RecordViewPanelType panel) {
    using enum RecordViewPanelType;
    if (panel == PanelShowStory && stepShowStory->IsWatched()) panel = PanelLeaderInfo;
    stepSelectRecord->SetActive(panel == PanelSelectRecord);
    stepLeader->SetActive(panel == PanelLeaderInfo);
    stepReikiRootTalent->SetActive(panel == PanelReikiRootTalent);
    stepShowStory->SetActive(panel == PanelShowStory);
}

bool RecordView::IsFounding() const {
    return !stepSelectRecord->GetNode()->IsActive();
}

void RecordView::SetRecordIndex(int idx) {
    recordIndex = idx;
    createRecordData.eClassType = kLeaderClass;
}

void RecordView::SetLeaderInfo(std::string_view name, std::string_view secondName, uint8_t sex,
                               const std::array<int16_t, 9>& nAppearance) {
    createRecordData.szRoleName = name;
    createRecordData.AvatarAtt.bySex = sex;
    createRecordData.cfr.surname = secondName;
    createRecordData.cfr.nAppearance = nAppearance;
}

void RecordView::SetGenealogy(std::string_view familyGenealogy) {
    createRecordData.cfr.familyGenealogy = familyGenealogy;
}

void RecordView::SetRootAndTalent(int32_t root, std::span<const int32_t> nRootType,
                                  std::span<const int32_t> nSelectTalent, std::span<const int32_t> nSelectFamily) {
    CreateForceRoleData& cfr = createRecordData.cfr;
    cfr.nRoot = root;
    Fill(cfr.nRootType, nRootType);
    Fill(cfr.nSelectTalent, nSelectTalent);
    Fill(cfr.nSelectFamily, nSelectFamily);
}

void RecordView::CreateRecord() {
    RoleRequests::Create(this, createRecordData);
}

void RecordView::StartGame() {
    RoleRequests::StartGame(stepSelectRecord->SelectedRecord());
}

bool RecordView::OnNetDisconnected(NetClient::ErrorCode ec) {
    RoleRequests::ShowConnectionLost(ec);
    return true;
}

}  // namespace tyrsk
