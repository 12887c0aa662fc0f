// The panel that opens once after a pet has been washed (洗练), as soon as the player can see it. Shows a tip when
// locks have reached their limit.

#include <algorithm>

#include "engine/scene/Declare.h"
#include "engine/scene/Node.h"
#include "gameConfigs/GAMECFG.h"
#include "gameCore/pets/PetDataPanel.h"
#include "gameCore/ui/GameView.h"
#include "gameProtocal/tyrsk/pet/Pet.h"

namespace tyrsk {
namespace {

/// Closes the tip and the PetTipsPanel around it.
void CloseWashTip(Node& tip) {
    tip.SetActive(false);
    tip.Parent()->FindInParents<PetDataPanel>()->SetActive(false);
}

}  // namespace

class PetLockTip : public Component {
public:
    void Close() { CloseWashTip(*GetNode()); }
};

class PetTipsGrowPanel : public PetLockTip {};
class PetTipsGrowRatioPanel : public PetLockTip {};
class PetTipsSpecialPanel : public PetLockTip {};

class PetTipsSkillPanel : public PetDataPanel {
public:
    void Close() { CloseWashTip(*GetNode()); }
    void RefreshUI() override {
        PetDataPanel::RefreshUI();
        SetActive(true);
    }
};

class PetTipsPanel : public PetDataPanel {
public:
    /// Indices in tagPetInfo::byLockNum.
    enum LockIdx : uint8_t {
        EHA_HPDevelop,
        EHA_AttackDevelop,
        EHA_MagicAttackDevelop,
        EHA_SpeedDevelop,
        EHA_DefenseDevelop,
        EHA_BaseDevelop = 6,
        SKILL_LOCK,
    };

private:
    DECLARED(PetTipsPanel);

    void RefreshUI() override {
        PetDataPanel::RefreshUI();
        const auto* window = GetNode()->FindInParents<GameView>();
        if (!data || data->byCreateType != pet::tagPetInfo::EHCT_Reset || !window->IsOpened() || window->IsClosing())
            return;
        data->byCreateType = 0;
        SetActive(true);
        for (Component* tip : std::initializer_list<Component*>{petTipSkillPanel.Get(), petTipGrowPanel.Get(),
                                                                petTipGrowRatioPanel.Get(), petTipSpecialPanel.Get()}) {
            tip->SetActive(false);
        }
        const int reached = GetLockData();
        if (reached == 1) ShowSingleTip();
        if (reached == 2) ShowSpecialTip();
    }

    /// Adds 1 if a lock of the aptitudes or of the growth has reached its limit, and 1 if the lock of the skills has.
    /// Compares all locks with the aptitudes' limit.
    int GetLockData() const {
        const auto isReached = [](uint8_t count) { return count == GAMECFG::Instance().petMaxQualificationLockNum; };
        const auto& locks = data->byLockNum;
        return std::any_of(locks.begin(), locks.begin() + SKILL_LOCK, isReached) + isReached(locks[SKILL_LOCK]);
    }

    void ShowSingleTip() {
        const GAMECFG& settings = GAMECFG::Instance();
        if (data->byLockNum[SKILL_LOCK] == settings.petMaxSkillLockNum)
            petTipSkillPanel->ShowAnew(data);
        else if (data->byLockNum[EHA_BaseDevelop] == settings.petMaxGrowUpLockNum)
            petTipGrowRatioPanel->SetActive(true);
        else
            petTipGrowPanel->SetActive(true);
    }
    void ShowSpecialTip() { petTipSpecialPanel->SetActive(true); }
    void Hide() { SetActive(false); }

    Ref<PetTipsSkillPanel> petTipSkillPanel;
    Ref<PetTipsGrowPanel> petTipGrowPanel;
    Ref<PetTipsGrowRatioPanel> petTipGrowRatioPanel;
    Ref<PetTipsSpecialPanel> petTipSpecialPanel;
};

COMPONENT(PetLockTip, Component) {
    HANDLER(Close);
}

COMPONENT(PetTipsGrowPanel, PetLockTip) {}
COMPONENT(PetTipsGrowRatioPanel, PetLockTip) {}
COMPONENT(PetTipsSpecialPanel, PetLockTip) {}

COMPONENT(PetTipsSkillPanel, PetDataPanel) {
    HANDLER(Close);
}

COMPONENT(PetTipsPanel, PetDataPanel) {
    FIELD(petTipSkillPanel, petTipGrowPanel, petTipGrowRatioPanel, petTipSpecialPanel);
    HANDLER(Hide);
}

}  // namespace tyrsk
