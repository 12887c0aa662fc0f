// The pages of the pet window: overview, attribute points, 洗练 (rolls the aptitudes again) and realm.

#include "Zevrin.CoreModule/Format.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "gameBase/net/NetManager.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/tables/HeroQualification.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameCore/data/regions/BuffRegion.h"
#include "gameCore/data/regions/ItemRegion.h"
#include "gameCore/data/regions/PetRegion.h"
#include "gameCore/items/ItemTmplImage.h"
#include "gameCore/pets/PetDataPanel.h"
#include "gameCore/trade/BuyConfirmView.h"
#include "gameCore/ui/dialogs/AskToConfirm.h"
#include "gameCore/ui/dialogs/MessageInputBox.h"
#include "gameCore/world/entity/CEntity.h"
#include "gameCore/world/player/hud/BuffListPanels.h"
#include "gameCore/world/scene/GameScene.h"
#include "gameProtocal/tyrsk/AttributePoints.h"
#include "gameProtocal/tyrsk/hero/Hero.h"

namespace tyrsk {
namespace {

/// Asks for confirmation, and then sends a request about the shown pet. Stores the pet's id, because the page may show
/// another pet when the player answers.
template <class Request>
void AskAboutPet(const PetDataPanel& page, const char* question) {
    if (!page.Data()) return;
    AskToConfirm(question, &page, [id = page.Data()->baseRole.dwId] { NetManager::Send(Request{.dwHeroId = id}); });
}

}  // namespace

// RefreshUI redraws the gauges and the buffs, while a notice about buffs redraws only the buff
// list, and only if it concerns the shown pet.
class PetSimplePanel : public PetDataPanel, public BuffRegion::BuffListener {
    DECLARED(PetSimplePanel);

    void OnCreate() override { Cache<BuffRegion>().AddBuffListener(this); }
    void OnBuffListUpdated(int32_t roleId) override {
        if (data && data->baseRole.dwId == roleId) RefreshBuffs();
    }
    void OnUpdateBuff(int32_t roleId, int32_t) override { OnBuffListUpdated(roleId); }

    void RefreshUI() override {
        PetDataPanel::RefreshUI();
        ShowGauge(Gauge::Hp, *hpBar, *hpBarTextInfo);
        ShowGauge(Gauge::Mp, *mpBar, *mpBarTextInfo);
        ShowGauge(Gauge::Exp, *expBar, *expBarTextInfo);
        RefreshBuffs();
    }

    void RefreshBuffs() {
        // A resting pet shows no buffs, even if its unit has not disappeared yet.
        const bool isOut = data && data->baseRole.eFightState != Constants::EHS_Sleep;
        // The buffs come from the pet's unit in the scene, not from its record. If no unit is
        // found, an empty list clears the panel.
        const CEntity* unit = isOut ? GameScene::FindUnit(data->baseRole.dwId) : nullptr;
        buffListPanel->SetBuffList(unit ? unit->buffList : BuffList());
    }

    void OnReleaseClicked() { AskAboutPet<hero::NET_C2S_hero_remove>(*this, "你确定要放生这只宠物吗?"); }

    void OnRenameClicked() {
        if (!data) return;
        // Captures the id at the click, so that the name goes to this pet even if the page shows
        // another one when the player confirms.
        const auto rename = [id = data->baseRole.dwId](const std::string& name) {
            NetManager::Send(hero::NET_C2S_hero_change_name{id, name});
        };
        MessageInputBox::AskName("请输入宠物的名字", {this, rename});
    }

    Ref<Image> hpBar, mpBar, expBar;
    Ref<Label> hpBarTextInfo, mpBarTextInfo, expBarTextInfo;
    Ref<OtherBuffListPanel> buffListPanel;
};

class PetAutoPointEntry : public AutoPointEntry {};

/// Keeps an unsaved plan until the panel shows another pet.
class PetAutoPointPanel : public AutoPointPanel, public PetRegion::PetListener {
public:
    // Compares record pointers. Opening the panel again for the same record keeps the edits. For
    // another record, Revert runs when data already holds the new pet, so that StoredPlan returns
    // the new pet's plan.
    void Show(const PetPtr& petData) {
        SetActive(true);
        if (std::exchange(data, petData) != petData) Revert();
    }

private:
    DECLARED(PetAutoPointPanel);

    void OnCreate() override { Cache<PetRegion>().AddPetListener(this); }
    // Hides the panel, so that the player cannot go on editing a plan for a pet that is gone.
    void OnPetRemoved(int32_t petId) override {
        if (data && data->baseRole.dwId == petId) Hide();
    }
    Plan StoredPlan() const override { return data ? data->nAutoAttPointAdd : Plan(); }
    void OnSaveClicked() {
        if (data) SendPlan(data->baseRole.dwId);
    }

    PetPtr data;
};

class PetAddPointPanel : public PetDataPanel {
    DECLARED(PetAddPointPanel);

    // Leaving the page also hides the automatic plan, so that it is not still open when the page
    // comes back.
    void OnDisable() override {
        if (autoPointPanel) autoPointPanel->Hide();
    }
    void OnEnsureClicked() {
        if (data) SendPoints(data->baseRole.dwId);
    }
    void OnResetClicked() { AskAboutPet<NET_C2S_clear_att_point>(*this, "你确定要重置召唤兽的属性点吗?"); }
    void OnAutoPointClicked() {
        if (data) autoPointPanel->Show(data);
    }

    Ref<PetAutoPointPanel> autoPointPanel;
};

// Shows which item a wash costs for this kind of pet, and how many. RefreshWashInfo runs with the
// page's own refresh and also after changes in the bag, so the number held stays current while the
// page is open.
class PetWashPanel : public PetDataPanel, public ItemRegion::ItemListener {
    DECLARED(PetWashPanel);

    // Counts the bag only. The same item in another container does not help to pay the cost.
    static int32_t WashItemsFor(const config::HeroQualification& kind) {
        return Cache<ItemRegion>().GetTotalItemNumByTmplId(Constants::EICT_Bag, kind.resetItemId);
    }

    void OnCreate() override { Cache<ItemRegion>().AddItemListener(this); }
    void OnItemChanged(int32_t icType, int32_t) override {
        if (icType == Constants::EICT_Bag) RefreshWashInfo();
    }
    void RefreshUI() override {
        PetDataPanel::RefreshUI();
        RefreshWashInfo();
    }

    void RefreshWashInfo() {
        const auto* kind = PetLooks::KindOf(data.get());
        const auto* item = kind ? config::ItemTmpl::Find(kind->resetItemId) : nullptr;
        washItemName->SetText(item ? item->name : "");
        washItemIcon->SetItemTmpl(item);
        // The number held comes first, then the cost: 3 items in the bag and a cost of 5 give 3/5.
        // The first number is not capped, so 12/5 is possible.
        washItemNum->SetText(kind ? Format("{0}/{1}", WashItemsFor(*kind), kind->resetItemNum) : "");
    }

    void OnWashClicked() {
        const auto* kind = PetLooks::KindOf(data.get());
        if (!kind) return;
        // Too few items lead to the purchase instead of the question. With a cost of 5, holding 3
        // opens the purchase and holding 5 goes on to the question.
        if (WashItemsFor(*kind) < kind->resetItemNum) return BuyConfirmView::OpenShortcutBuy(kind->resetItemId);
        AskAboutPet<hero::NET_C2S_hero_reset>(*this, "你确定要洗练这只宠物吗?");
    }

    Ref<Label> washItemName, washItemNum;
    Ref<ItemTmplImage> washItemIcon;
};

/// The realm page. A hot-fix behaviour on the same node fills the rest of it.
class PetRealmPanel : public PetDataPanel {
    void RefreshUI() override {
        PetDataPanel::RefreshUI();
        // The method is named by a text, so the compiler cannot check it. Renaming RefreshPanel in
        // the behaviour needs the same change here.
        CallHandlers(GetNode(), "InvokeMethodWithoutParam", {{"RefreshPanel"}});
    }
};

COMPONENT(PetSimplePanel, PetDataPanel) {
    FIELD(hpBar, mpBar, expBar, hpBarTextInfo, mpBarTextInfo, expBarTextInfo, buffListPanel);
    HANDLER(OnReleaseClicked, OnRenameClicked);
}

COMPONENT(PetAutoPointEntry, AutoPointEntry) {}

COMPONENT(PetAutoPointPanel, AutoPointPanel) {
    HANDLER(OnSaveClicked);
}

COMPONENT(PetAddPointPanel, PetDataPanel) {
    FIELD(autoPointPanel);
    HANDLER(OnEnsureClicked, OnResetClicked, OnAutoPointClicked);
}

COMPONENT(PetWashPanel, PetDataPanel) {
    FIELD(washItemName, washItemNum, washItemIcon);
    HANDLER(OnWashClicked);
}

COMPONENT(PetRealmPanel, PetDataPanel) {}

}  // namespace tyrsk
