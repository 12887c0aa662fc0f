#include "gameCore/character/death/BiGuanView.h"

#include <algorithm>

#include "Zevrin.CoreModule/Strings.h"
#include "engine/scene/Declare.h"
#include "engine/text/RichText.h"
#include "engine/ui/Label.h"
#include "engine/ui/PointerEvents.h"
#include "gameBase/UIKit/CustomListView.h"
#include "gameConfigs/StringConfig.h"
#include "gameConfigs/tables/RoleLevelUp.h"
#include "gameCore/character/Calendar.h"
#include "gameCore/character/info/RoleInfoView.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/ui/GameUI.h"
#include "gameProtocal/tyrsk/RoleRecords.h"
#include "gameProtocal/tyrsk/dulm/Life.h"

namespace tyrsk {
namespace {

using Member = dulm::RoleOfflineSync;

std::string GainText(const Member& member) {
    const auto* level = config::RoleLevelUp::Find(member.nLevel);
    if (!level) return "";
    const auto role = Cache<RoleRegion>().GetRoleData(member.dwRoleId);
    const double progress = role && level->exp > 0 ? double(role->nCurLevelExp) / double(level->exp) * 100 : 0;
    return StringConfig::GetFormatValue("TipX_7", member.dwRoleId, AsWritten(member.szName.Text()),
                                        std::min(member.nAge, member.life), member.life, member.nExp, level->lvDes,
                                        Format("{0:F2}", progress));
}

std::string DeathText(const Member& member) {
    return StringConfig::GetFormatValue("TipX_8", member.dwRoleId, AsWritten(member.szName.Text()),
                                        std::min(member.nAge, member.life), member.life);
}

}  // namespace

/// A line of the report. A link "roleID:<id>" in the line opens that member's window.
class BiGuanMsgItem : public ScrollItemsViewItem, public ClickHandler {
    DECLARED(BiGuanMsgItem);

    void OnItemSourceChanged() override { textMsg->SetText(*Item<std::string>()); }

    void OnPointerClick(const PointerEvent& event) override {
        constexpr std::string_view kPrefix = "roleID:";
        const auto link = textMsg->LinkAt(event.position);
        if (!link || !link->starts_with(kPrefix)) return;
        const auto id = TryParseInt(Trim(std::string_view(*link).substr(kPrefix.size())));
        if (const auto role = id ? Cache<RoleRegion>().GetRoleData(*id) : nullptr) {
            RoleInfoView::Show(role);
        }
    }

    Ref<Label> textMsg;
};

void BiGuanView::Show(const dulm::S2C_ShowRoleOfflineInfo& report) {
    GameUI::Open("BiGuanView", report);
}

void BiGuanView::OnCreate() {
    ListenOnlyWhileShown();
    Cache<RoleRegion>().AddRoleDataListener(this);
}

bool BiGuanView::OnBeforeOpen(const Any& param) {
    const auto* recv = ParamAs<dulm::S2C_ShowRoleOfflineInfo>(param);
    if (recv) report = *recv;
    return recv != nullptr;
}

void BiGuanView::OnRoleDataUpdate(int32_t dwId) {
    if (std::erase(awaited, dwId) > 0) RedrawSoon();
}

void BiGuanView::Redraw() {
    timeText->SetText(Format("{0}年{1}天", report.nTime / kDaysPerYear, report.nTime % kDaysPerYear));
    awaited.clear();
    std::vector<std::string> gains, deaths;
    for (const Member& member : report.info) {
        if (!Cache<RoleRegion>().GetRoleData(member.dwRoleId)) awaited.push_back(member.dwRoleId);
        if (std::string text = GainText(member); !text.empty()) gains.push_back(std::move(text));
        if (member.bIsDead) deaths.push_back(DeathText(member));
    }
    expContent->SetItems(gains);
    deadContent->SetItems(deaths);
}

COMPONENT(BiGuanMsgItem, ScrollItemsViewItem) {
    FIELD(textMsg);
}

COMPONENT(BiGuanView, GameView) {
    FIELD(timeText, expContent, deadContent);
}

}  // namespace tyrsk
