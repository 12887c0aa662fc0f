#include "gameCore/pets/PetDataPanel.h"

#include <numeric>

#include "Zevrin.CoreModule/Format.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/IconImage.h"
#include "gameBase/UIKit/StateImage.h"
#include "gameBase/tools/NumberUtil.h"
#include "gameConfigs/GAMECFG.h"
#include "gameConfigs/tables/HeroLv.h"
#include "gameConfigs/tables/HeroQualification.h"
#include "gameCore/data/RoleRecord.h"
#include "gameCore/world/entity/avatar/GameAvatar.h"
#include "gameProtocal/tyrsk/pet/Pet.h"

namespace tyrsk {
namespace {

float ShareOf(int64_t part, int64_t whole) {
    return whole > 0 ? float(part) / float(whole) : 0;
}

}  // namespace

class PetDataPanelAttEntry : public AttPreviewEntry {
    /// Shows two neighbouring attributes together, such as the minimum and the maximum of an attack. The row of the
    /// second attribute always shows both values. The row of the first shows both only while it previews a change.
    std::string GenerateAttString(const BaseRoleSync& role, int32_t change) const override {
        using enum ActorAttrType;
        for (const ActorAttrType lower : {ExAttack, InAttack, ExAttackMin, InAttackMin}) {
            const int32_t upper = int32_t(lower) + 1;
            if (attrType == upper || (attrType == int32_t(lower) && change != 0))
                return Format("{0} - {1}", AttValue(role, lower), AttValue(role, upper));
        }
        return AttPreviewEntry::GenerateAttString(role, change);
    }
};

class PetDataPanelAddPointEntry : public AddPointEntry {
    std::string WithPoints(int32_t value, int32_t added) const override {
        return Format("{0}+<color=#188503>{1}", value, added);
    }
};

class PetDataPanelAttNode : public PointPanelRow {
protected:
    PetDataPanel& DataPanel() const { return *GetNode()->FindInParents<PetDataPanel>(); }
};

class PetGaugeEntry : public PetDataPanelAttNode {
public:
    Ref<Image> bar;
    Ref<Label> barTextInfo;

protected:
    void Show(PetDataPanel::Gauge gauge) { DataPanel().ShowGauge(gauge, *bar, *barTextInfo); }
};

class PetDataPanelAttEntryHp : public PetGaugeEntry {
    void Refresh() override { Show(PetDataPanel::Gauge::Hp); }
};

class PetDataPanelAttEntryMp : public PetGaugeEntry {
    void Refresh() override { Show(PetDataPanel::Gauge::Mp); }
};

class PetDataPanelAttEntryExp : public PetGaugeEntry {
    void Refresh() override { Show(PetDataPanel::Gauge::Exp); }
};

/// The row of one aptitude, of their total, or of the growth. Its bar shows the value within the range of the pet's
/// kind.
class PetDataPanelAptitudesEntry : public PetDataPanelAttNode, public ClickHandler {
    DECLARED(PetDataPanelAptitudesEntry);

    bool IsGrowth() const { return aptitudesType == pet::tagPetInfo::EHA_BaseDevelop; }
    bool IsIn(const std::vector<int32_t>& values) const {
        return aptitudesType >= 0 && aptitudesType < std::ssize(values);
    }
    int64_t ValueIn(const std::vector<int32_t>& values) const {
        const auto end = values.begin() + aptitudesType + 1;
        return std::accumulate(aptitudesType == PetLooks::kTotalAptitude ? values.begin() : end - 1, end, int64_t(0));
    }

    void Refresh() override {
        const pet::tagPetInfo* pet = DataPanel().Data().get();
        if (!pet || !IsIn(pet->nHeroAtt)) return Clear();
        const auto* kind = PetLooks::KindOf(pet);
        const bool hasRange = kind && IsIn(kind->attMmin) && IsIn(kind->attMax);
        const int64_t value = ValueIn(pet->nHeroAtt);
        const int64_t least = hasRange ? ValueIn(kind->attMmin) : value,
                      most = hasRange ? ValueIn(kind->attMax) : value;

        aptitudesBar->SetFillAmount(value >= most ? 1 : std::max(ShareOf(value - least, most - least), 0.0f));
        aptitudesText->SetText(IsGrowth() ? Format("{0:F3}", double(value) * PetLooks::kGrowthUnit)
                                          : Format(showAptitudesMaxValue ? "{0}/{1}" : "{0}", value, most));
        if (aptitudesType > pet::tagPetInfo::EHA_BaseDevelop) return;
        SetEvaluate(value, most);
        SetLock(pet->byLockNum[aptitudesType]);
    }

    void Clear() {
        aptitudesText->SetText("");
        aptitudesBar->SetFillAmount(0);
        SetEvaluate(-1, 0);
        SetLock(0);
    }

    void SetEvaluate(int64_t cur, int64_t max) {
        img_full->SetActive(IsGrowth() ? cur >= GAMECFG::Instance().petMaxGrowUpVlue : cur == max);
        img_more->SetActive(!IsGrowth() && cur > max);
    }

    void SetLock(int32_t count) {
        img_lock->SetActive(count != 0);
        txt_lockCount->SetText(std::to_string(count));
    }

    void OnPointerClick(const PointerEvent& event) override { ExplainAt(event, "AptitudesDesc", aptitudesType); }

    Ref<Label> aptitudesText, txt_lockCount;
    Ref<Image> aptitudesBar;
    Ref<Node> img_full, img_more, img_lock;
    int32_t aptitudesType = 0;
    bool showAptitudesMaxValue = false;
};

COMPONENT(PetDataPanelAttEntry, AttPreviewEntry) {}
COMPONENT(PetDataPanelAddPointEntry, AddPointEntry) {}
COMPONENT(PetDataPanelAttNode, PointPanelRow) {}
COMPONENT(PetDataPanelAttEntryHp, PetGaugeEntry) {}
COMPONENT(PetDataPanelAttEntryMp, PetGaugeEntry) {}
COMPONENT(PetDataPanelAttEntryExp, PetGaugeEntry) {}

COMPONENT(PetGaugeEntry, PetDataPanelAttNode) {
    FIELD(bar, barTextInfo);
}

COMPONENT(PetDataPanelAptitudesEntry, PetDataPanelAttNode) {
    FIELD(aptitudesText, txt_lockCount, aptitudesBar, img_full, img_more, img_lock, aptitudesType,
          showAptitudesMaxValue);
}

COMPONENT(PetDataPanel, PointPanel) {
    FIELD(equips);
    OPTIONAL(petName, petLevel, petIcon, realm, petType, petAvatar);
}

const BaseRoleSync* PetDataPanel::Subject() const {
    return data ? &data->baseRole : nullptr;
}

bool PetDataPanel::Shows(int32_t petId) const {
    return data && data->baseRole.dwId == petId;
}

void PetDataPanel::SetData(const PetPtr& petData) {
    if (petData == data) return;
    data = petData;
    ClearTemporaryAddPointAttr();
    RefreshUI();
}

void PetDataPanel::RefreshUI() {
    const pet::tagPetInfo* pet = data.get();
    if (petName) petName->SetText(PetLooks::NameOf(pet));
    if (petAvatar) PetLooks::ShowModel(*petAvatar, PetLooks::MonsterOf(pet));
    if (petIcon) petIcon->SetIconId(PetLooks::IconOf(pet));
    if (petLevel) petLevel->SetText(PetLooks::LevelOf(pet));
    if (petType) petType->SetState(PetLooks::TypeOf(pet));
    if (realm) realm->SetIconId(pet ? pet->nJingJie : 0);
    RefreshEntries();
    SetPetEquipsData(pet);
}

void PetDataPanel::ShowGauge(Gauge gauge, Image& bar, Label& text) const {
    using enum ActorAttrType;
    if (!data) {
        bar.SetFillAmount(0);
        return text.SetText("0/0");
    }
    const BaseRoleSync& role = data->baseRole;
    if (gauge == Gauge::Exp) {
        const auto* level = config::HeroLv::Find(role.nLevel);
        const int64_t most = level ? level->exp : 0;
        bar.SetFillAmount(ShareOf(role.nCurLevelExp, most));
        return text.SetText(NumberUtil::TurnNumber(role.nCurLevelExp, 4) + "/" + NumberUtil::TurnNumber(most, 4));
    }
    const ActorAttrType limit = gauge == Gauge::Hp ? MaxHP : MaxMP;
    const int64_t now = AttValue(role, gauge == Gauge::Hp ? HP : MP), most = AttValue(role, limit);
    const int64_t change = Preview(int32_t(limit));
    bar.SetFillAmount(ShareOf(now, most + change));
    const char* form = change > 0 ? "{0}/{1}+<color=green>{2}" : change < 0 ? "{0}/{1}-<color=red>{2}" : "{0}/{1}";
    text.SetText(Format(form, now, most, std::abs(change)));
}

}  // namespace tyrsk
