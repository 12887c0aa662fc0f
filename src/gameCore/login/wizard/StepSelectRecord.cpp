#include "gameCore/login/wizard/StepSelectRecord.h"

#include <span>

#include "Zevrin.CoreModule/Format.h"
#include "engine/scene/Declare.h"
#include "engine/text/RichText.h"
#include "engine/ui/Label.h"
#include "gameCore/character/Calendar.h"
#include "gameCore/login/LoginScene.h"

namespace tyrsk {
namespace {

constexpr int kLevelsPerRealm = 10;

constexpr std::string_view ForceDescs[] = {"九等家族", "八等家族", "七等家族", "六等家族", "五等家族",
                                           "四等家族", "三等家族", "二等家族", "一等家族"};
constexpr std::string_view ChineseNum[] = {"一", "二", "三", "四", "五", "六", "七", "八", "九"};
constexpr std::string_view kRealms[] = {"练气", "筑基", "金丹", "元婴", "化神", "练虚"};

/// "" when the table does not have the index.
std::string TextAt(std::span<const std::string_view> table, int index) {
    return std::string(size_t(index) < table.size() ? table[index] : "");
}

}  // namespace

COMPONENT(SelectRecordItem, TabItem) {
    FIELD(recordInfo, recordLook, emptyLook);
}

COMPONENT(StepSelectRecord, Component) {
    FIELD(recordSelector, recordItems);
    HANDLER(OnPreviousClick, OnNextClick);
}

std::string SelectRecordItem::RealmText(int level) {
    const std::string realm = level < 1 ? "凡人" : TextAt(kRealms, (level - 1) / kLevelsPerRealm);
    const int layer = level % kLevelsPerRealm;
    return realm + (layer == 0 ? "大圆满" : TextAt(ChineseNum, layer - 1) + "层");
}

std::string SelectRecordItem::Describe(const tagSimRole& record) {
    return Format("族长：{0}\n家族修士：{1}人\n传承年份：{2}年\n家族等级：{3}\n族长年龄：{4}岁\n族长境界：{5}\n",
                  AsWritten(record.szRoleName.Text()), record.nForceRoleNum, record.nForceTime / kDaysPerYear,
                  TextAt(ForceDescs, record.byForceLv - 1), record.nAge / kDaysPerYear, RealmText(record.byLevel));
}

void SelectRecordItem::SetData(const tagSimRole* record) {
    data = record ? std::optional(*record) : std::nullopt;
    recordInfo->SetText(record ? Describe(*record) : "");
    recordLook->SetActive(record != nullptr);
    emptyLook->SetActive(record == nullptr);
}

void StepSelectRecord::InitData(const NET_SIS_enum_role& rsp) {
    const std::vector<tagSimRole>& records = rsp.bySimpleInfo;
    for (size_t i = 0; i < recordItems.size(); ++i) recordItems[i]->SetData(i < records.size() ? &records[i] : nullptr);
    recordSelector->SetSelectedIndex(0);
}

const tagSimRole* StepSelectRecord::SelectedRecord() const {
    const auto index = size_t(recordSelector->SelectedIndex());
    return index < recordItems.size() ? recordItems[index]->Data() : nullptr;
}

void StepSelectRecord::OnPreviousClick() {
    GetNode()->FindInParents<LoginScene>()->ShowMainView();
}

void StepSelectRecord::OnNextClick() {
    if (SelectedRecord()) return Wizard().StartGame();
    Wizard().ShowPanel(PanelType::PanelShowStory);
    Wizard().SetRecordIndex(recordSelector->SelectedIndex());
}

}  // namespace tyrsk
