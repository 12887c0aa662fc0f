#include "gameCore/ui/Redpoint.h"

#include "engine/scene/Declare.h"
#include "gameCore/ui/GameUI.h"

namespace tyrsk {

COMPONENT(Redpoint, Component) {
    FIELD(key);
}

void Redpoint::OnStart() {
    if (!hadSetRegisterKey) ChangeKey(key);
}

void Redpoint::OnDestroy() {
    if (auto ui = GameUI::Instance()) ui->UnregisterRedpoint(currentRegisterKey, this);
}

void Redpoint::ChangeKey(const std::string& k) {
    hadSetRegisterKey = true;
    auto ui = GameUI::Instance();
    if (!ui || (k == currentRegisterKey && !k.empty())) return;
    ui->UnregisterRedpoint(currentRegisterKey, this);
    currentRegisterKey = k;
    ui->RegisterRedpoint(k, this);
    RefreshShow();
}

void Redpoint::RefreshShow() {
    if (auto ui = GameUI::Instance()) SetActive(!currentRegisterKey.empty() && ui->IsRedpointOpen(currentRegisterKey));
}

}  // namespace tyrsk
