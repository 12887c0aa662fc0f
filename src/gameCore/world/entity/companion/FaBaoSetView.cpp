#include "gameCore/world/entity/companion/FaBaoSetView.h"

#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Logger.h"
#include "Zevrin.CoreModule/Numeric.h"
#include "Zevrin.CoreModule/Runtime.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "gameBase/net/NetManager.h"
#include "gameCore/data/GameItemGrid.h"
#include "gameCore/ui/GameUI.h"
#include "gameProtocal/tyrsk/ItemRecords.h"
#include "gameProtocal/tyrsk/equip/Equip.h"

namespace tyrsk {
namespace {

struct Wearer : Singleton<Wearer> {
    int32_t roleID = 0;
};

uint8_t ByteOf(const Slider& slider) {
    return uint8_t(ToInt(slider.Value()));
}

void ShowPercent(Label& label, const Slider& slider) {
    label.SetText(Format("{0}%", int(ByteOf(slider))));
}

}  // namespace

COMPONENT(FaBaoSetView, GameView) {
    FIELD(dropdown, hpSlider, mpSlider, ssSlider, textHp, textMp, textSs);
    HANDLER(OnClickBtnSave, ShowValues);
}

void FaBaoSetView::SetRoleID(int32_t roleId) {
    Wearer::Instance().roleID = roleId;
}

void FaBaoSetView::Show(const std::shared_ptr<GameItemGrid>& treasure) {
    GameUI::Open("FaBaoSetView", treasure);
}

bool FaBaoSetView::OnBeforeOpen(const Any& param) {
    const auto* grid = ParamAs<std::shared_ptr<GameItemGrid>>(param);
    if (!grid) return false;
    fabaoData = *grid;
    return true;
}

void FaBaoSetView::RefreshUI() {
    if (!fabaoData || !fabaoData->equipSpec() || !fabaoData->tmpl()) return SetActive(false);
    GetNode()->SetActive(true);
    const tagEquipSpec& spec = *fabaoData->equipSpec();
    dropdown->SetValueSilently(spec.byMagicAttackTYpe);
    hpSlider->SetValueSilently(spec.byUseMagicHp);
    mpSlider->SetValueSilently(spec.byUseMagicMp);
    ssSlider->SetValueSilently(spec.byUseMagicSpirit);
    ShowValues();
}

void FaBaoSetView::ShowValues() {
    ShowPercent(*textHp, *hpSlider);
    ShowPercent(*textMp, *mpSlider);
    ShowPercent(*textSs, *ssSlider);
}

void FaBaoSetView::OnClickBtnSave() {
    SendPacket(uint8_t(dropdown->Value()), ByteOf(*hpSlider), ByteOf(*mpSlider), ByteOf(*ssSlider));
    Close();
}

void FaBaoSetView::SendPacket(uint8_t mode, uint8_t hp, uint8_t mp, uint8_t ss) {
    if (fabaoData) SendSettings(Wearer::Instance().roleID, *fabaoData, mode, hp, mp, ss);
}

void FaBaoSetView::SendSettings(int32_t roleId, const GameItemGrid& treasure, uint8_t mode, uint8_t hp, uint8_t mp,
                                uint8_t ss) {
    if (!treasure.equipSpec() || !treasure.item()) return;
    const tagEquipSpec& spec = *treasure.equipSpec();
    if (mode == spec.byMagicAttackTYpe && hp == spec.byUseMagicHp && mp == spec.byUseMagicMp &&
        ss == spec.byUseMagicSpirit) {
        return;
    }
    Logger::Debug("发送消息");
    NetManager::Send(equip::NET_C2S_MagicWeaponAttack{.nRoleId = roleId,
                                                      .n64EquipId = treasure.item()->n64_serial,
                                                      .byMagicAttackTYpe = mode,
                                                      .byUseMagicHp = hp,
                                                      .byUseMagicMp = mp,
                                                      .byUseMagicSpirit = ss});
}

}  // namespace tyrsk
