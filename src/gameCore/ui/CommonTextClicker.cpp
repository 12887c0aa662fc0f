#include "gameCore/ui/CommonTextClicker.h"

#include "Zevrin.CoreModule/Strings.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "gameCore/ui/GameUI.h"

namespace tyrsk {
namespace {

constexpr std::string_view kRolePrefix = "ShowOtherRoleView-";
constexpr std::string_view kViewPrefix = "openui ";

}  // namespace

COMPONENT(CommonTextClicker, Component) {}

void CommonTextClicker::OnPointerClick(const PointerEvent& event) {
    const Ref<GameUI> ui = GameUI::Instance();
    const std::optional<std::string> link = GetNode()->Require<Label>()->LinkAt(event.position);
    if (!ui || !link) return;

    const std::string_view id = *link;
    if (id.starts_with(kRolePrefix)) {
        if (const auto roleId = TryParseInt(id.substr(kRolePrefix.size()))) ui->TryOpenOtherRoleView(*roleId);
    } else if (id.starts_with(kViewPrefix)) {
        ui->OpenView(std::string(Trim(id.substr(kViewPrefix.size()))));
    }
}

}  // namespace tyrsk
