#include "gameCore/pets/PetCombinePanel.h"

#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Numeric.h"
#include "engine/anim/Animator.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/IconImage.h"
#include "gameBase/UIKit/ScrollItemsView.h"
#include "gameBase/net/NetManager.h"
#include "gameConfigs/GAMECFG.h"
#include "gameConfigs/tables/MonsterTmpl.h"
#include "gameCore/data/regions/PetRegion.h"
#include "gameCore/pets/PetDataPanel.h"
#include "gameCore/ui/dialogs/MessageBox.h"
#include "gameProtocal/tyrsk/hero/Hero.h"

namespace tyrsk {

class PetSelectPanelListItem : public ScrollItemsViewItem {
    DECLARED(PetSelectPanelListItem);

    void OnItemSourceChanged() override {
        const auto* pet = Item<pet::tagPetInfo>();
        itemIcon->SetIconId(PetLooks::IconOf(pet));
        nameText->SetText(PetLooks::NameOf(pet));
        levText->SetText(pet ? std::to_string(pet->baseRole.nLevel) : "");
    }

    Ref<Label> nameText, levText;
    Ref<IconImage> itemIcon;
};

/// Lists the player's pets, except `ignorePet`. Does not update while it is open. Stays open after a choice.
class PetSelectPanel : public Component, public ClickHandler {
public:
    void Show(std::function<void(const PetPtr&)> h, const PetPtr& ignorePet) {
        const auto* listed = Cache<PetRegion>().PlayerPetList();
        PetRegion::PetList pets = listed ? *listed : PetRegion::PetList();
        std::erase(pets, ignorePet);
        handler = nullptr;  // clearing the old selection must not count as a choice
        petList->SetSelectedIndex(-1);
        petList->SetItems(pets);
        handler = std::move(h);
        SetActive(true);
    }
    void Hide() { SetActive(false); }

private:
    DECLARED(PetSelectPanel);

    void OnPointerClick(const PointerEvent&) override { Hide(); }
    void OnPetSelectChanged() {
        if (handler) handler(petList->SelectedItem().AsOr<PetPtr>());
    }

    Ref<ScrollItemsView> petList;
    std::function<void(const PetPtr&)> handler;
};

class PetCombinePreviewPanelAptitudesRangeEntry : public Component {
public:
    Ref<Label> aptitudesText;
    int32_t aptitudesType = 0;
};

class PetCombinePreviewPanel : public Component {
public:
    void Show(const pet::tagPetInfo& pet1, const pet::tagPetInfo& pet2) {
        SetActive(true);
        const auto [least, most] = std::minmax(pet1.baseRole.nLevel, pet2.baseRole.nLevel);
        levelRange->SetText(Format("{0}-{1}", least, most));
        ShowKind(pet1, *pet1TmplName, *pet1Icon, *pet1Probability);
        ShowKind(pet2, *pet2TmplName, *pet2Icon, *pet2Probability);
        for (const auto& entry : aptitudesRangeEnties) {
            entry->aptitudesText->SetText(GetAptitudesRangeValueString(pet1, pet2, entry->aptitudesType));
        }
    }
    void Hide() { SetActive(false); }

private:
    DECLARED(PetCombinePreviewPanel);

    static void ShowKind(const pet::tagPetInfo& pet, Label& name, IconImage& icon, Label& probability) {
        const auto* monster = PetLooks::MonsterOf(&pet);
        name.SetText(monster ? monster->name : "");
        icon.SetIconId(PetLooks::IconOf(&pet));
        probability.SetText("50%");
    }

    static std::string GetAptitudesRangeValueString(const pet::tagPetInfo& pet1, const pet::tagPetInfo& pet2,
                                                    int32_t attType) {
        if (attType < 0 || attType >= std::min(std::ssize(pet1.nHeroAtt), std::ssize(pet2.nHeroAtt))) return "";
        const float mean = float(int64_t(pet1.nHeroAtt[attType]) + pet2.nHeroAtt[attType]) * 0.5f;
        const float low = mean * GAMECFG::Instance().combineAptitudeLimitMin;
        const float high = mean * GAMECFG::Instance().combineAptitudeLimitMax;
        if (attType != pet::tagPetInfo::EHA_BaseDevelop) return Format("{0}-{1}", ToInt(low), ToInt(high));
        return Format("{0:F2}-{1:F2}", low * PetLooks::kGrowthUnit, high * PetLooks::kGrowthUnit);
    }

    Ref<Label> levelRange, pet1TmplName, pet2TmplName, pet1Probability, pet2Probability;
    Ref<IconImage> pet1Icon, pet2Icon;
    std::vector<Ref<PetCombinePreviewPanelAptitudesRangeEntry>> aptitudesRangeEnties;
};

COMPONENT(PetSelectPanelListItem, ScrollItemsViewItem) {
    FIELD(nameText, levText, itemIcon);
}

COMPONENT(PetSelectPanel, Component) {
    FIELD(petList);
    HANDLER(Hide, OnPetSelectChanged);
}

COMPONENT(PetCombinePreviewPanelAptitudesRangeEntry, Component) {
    FIELD(aptitudesText, aptitudesType);
}

COMPONENT(PetCombinePreviewPanel, Component) {
    FIELD(levelRange, pet1TmplName, pet2TmplName, pet1Probability, pet2Probability, pet1Icon, pet2Icon,
          aptitudesRangeEnties);
    HANDLER(Hide);
}

COMPONENT(PetCombinePanel, Component) {
    FIELD(pet1Panel, pet2Panel, petSelect, combinePreviewPanel, combineAnimator);
    HANDLER(OnSelectPet1Clicked, OnSelectPet2Clicked, OnPreviewClicked, OnCombineClicked);
}

void PetCombinePanel::OnCreate() {
    ListenOnlyWhileShown();
    Cache<PetRegion>().AddPetListener(this);
}

void PetCombinePanel::OnPetRemoved(int32_t petId) {
    if (pet1Panel->Shows(petId)) SetPet1(nullptr);
    if (pet2Panel->Shows(petId)) SetPet2(nullptr);
}

void PetCombinePanel::OnPetDataUpdated(int32_t petId) {
    for (PetDataPanel* chosen : {pet1Panel.Get(), pet2Panel.Get()}) {
        if (chosen->Shows(petId)) chosen->RefreshUI();
    }
}

void PetCombinePanel::Clear() {
    SetPet1(nullptr);
    SetPet2(nullptr);
    petSelect->Hide();
    combinePreviewPanel->Hide();
}

void PetCombinePanel::SetPet1(const PetPtr& data) {
    pet1Panel->SetData(data);
    TryPlayerCombineAnimate();
}

void PetCombinePanel::SetPet2(const PetPtr& data) {
    pet2Panel->SetData(data);
    TryPlayerCombineAnimate();
}

void PetCombinePanel::TryPlayerCombineAnimate() {
    const bool ready = pet1Panel->Data() && pet2Panel->Data();
    combineAnimator->SetEnabled(ready);
    combineAnimator->Play("tip");
    if (!ready) combineAnimator->Update(0);
}

bool PetCombinePanel::CheckChoices() const {
    if (pet1Panel->Data() && pet2Panel->Data()) return true;
    MessageBox::Show(pet1Panel->Data() ? "请选择第二个召唤兽!" : "请选择第一个召唤兽!");
    return false;
}

void PetCombinePanel::OnSelectPet1Clicked() {
    petSelect->Show([this](const PetPtr& pet) { SetPet1(pet); }, pet2Panel->Data());
}

void PetCombinePanel::OnSelectPet2Clicked() {
    petSelect->Show([this](const PetPtr& pet) { SetPet2(pet); }, pet1Panel->Data());
}

void PetCombinePanel::OnPreviewClicked() {
    if (CheckChoices()) combinePreviewPanel->Show(*pet1Panel->Data(), *pet2Panel->Data());
}

void PetCombinePanel::OnCombineClicked() {
    if (!CheckChoices()) return;
    NetManager::Send(hero::NET_C2S_hero_compose{.dwHeroId1 = pet1Panel->Data()->baseRole.dwId,
                                                .dwHeroId2 = pet2Panel->Data()->baseRole.dwId});
}

}  // namespace tyrsk
