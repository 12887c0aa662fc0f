/*
 * Checks whether a role is ready for a breakthrough and shows the details in a tooltip.
 * WhyNotBreakThrough and the tooltip share kGauges and IsCultivationFull, so the refusal text and
 * the readiness lines follow the same conditions. Init must supply the role first; without one,
 * hovering shows nothing.
 */
#include "gameCore/character/breakthrough/BreakThroughDetail.h"

#include "Zevrin.CoreModule/Format.h"
#include "engine/scene/Declare.h"
#include "gameCore/character/breakthrough/BreakThroughUtil.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/data/regions/StallRegion.h"
#include "gameCore/ui/tips/PointerTips.h"

namespace tyrsk {
namespace {

struct Gauge {
    std::string_view name;
    ActorAttrType current, most;

    // A current value above the maximum also counts as full.
    bool IsFull(const BaseRoleSync& role) const { return AttValue(role, current) >= AttValue(role, most); }
};

constexpr Gauge kGauges[] = {{"元气", ActorAttrType::Vigour, ActorAttrType::VigourMax},
                             {"气血", ActorAttrType::HP, ActorAttrType::MaxHP},
                             {"法力", ActorAttrType::MP, ActorAttrType::MaxMP},
                             {"神识", ActorAttrType::Spirit, ActorAttrType::SpiritMax}};

std::string ReadinessLine(std::string_view name, bool isFull) {
    return Format("{0}:{1}\n", name, isFull ? "圆满" : "未圆满");
}

}  // namespace

// Returns the first obstacle found, so the order of the checks decides which one the player reads:
// cultivation, then the gauges in table order, then the stall. The stall matters only for the
// player's own role.
std::string WhyNotBreakThrough(const BaseRoleSync& role) {
    if (!IsCultivationFull(role)) return "修为尚未圆满，无法进行突破";
    for (const Gauge& gauge : kGauges) {
        if (!gauge.IsFull(role)) return Format("{0}尚未恢复，无法进行突破", gauge.name);
    }
    return role.dwId == Cache<RoleRegion>().playerRoleId() && Cache<StallRegion>().IsPlayerRoleInStalling()
               ? "当前正在摆摊，无法突破！"
               : "";
}

COMPONENT(BreakThroughDetail, Component) {}

void BreakThroughDetail::OnPointerEnter(const PointerEvent& event) {
    if (!roleInfo) return;
    const BaseRoleSync& role = *roleInfo;
    std::string text =
        Format("神识关:{0:F2}%\n法力关:{1:F2}%\n肉身关:{2:F2}%\n", BreakThroughUtil::GetShenShiSuccessRate(role),
               BreakThroughUtil::GetFaLiSuccessRate(role), BreakThroughUtil::GetRouShenSuccessRate(role));
    text += ReadinessLine("修为", IsCultivationFull(role));
    for (const Gauge& gauge : kGauges) text += ReadinessLine(gauge.name, gauge.IsFull(role));
    ShowTooltip("突破详情", text, event.position);
    showsDetail = true;
}

void BreakThroughDetail::HideDetail() {
    // Pointer exit and disabling both end up here. The flag is cleared on the first call, so a
    // second one does not hide a tooltip shown by something else.
    if (std::exchange(showsDetail, false)) HideTooltip();
}

}  // namespace tyrsk
