// Lists the kinds of pet in the tables, and leads the player to their habitats.

#include <numeric>

#include "Zevrin.CoreModule/Format.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/IconImage.h"
#include "gameBase/UIKit/ScrollItemsView.h"
#include "gameBase/UIKit/StateImage.h"
#include "gameBase/UIKit/TabView.h"
#include "gameConfigs/tables/HeroQualification.h"
#include "gameConfigs/tables/MonsterTmpl.h"
#include "gameConfigs/tables/SkillTmpl.h"
#include "gameCore/pets/PetLooks.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/GameView.h"
#include "gameCore/ui/tips/GameTextPopupBox.h"
#include "gameCore/world/entity/avatar/GameAvatar.h"
#include "gameCore/world/player/CPlayerEntity.h"
#include "gameCore/world/scene/GameMonsterFinder.h"
#include "gameCore/world/scene/GameScene.h"
#include "gameProtocal/tyrsk/pet/Pet.h"

namespace tyrsk {
namespace {

/// How far from the beast's habitat to stop.
constexpr float kStopDistance = 1;

}  // namespace

// The kind's id is also the key into MonsterTmpl, which supplies the icon and the name of the row.
class PetHandbookItem : public ScrollItemsViewItem {
    DECLARED(PetHandbookItem);

    void OnItemSourceChanged() override {
        const auto* monster = config::MonsterTmpl::Find(Item<config::HeroQualification>()->id);
        itemIcon->SetIconId(monster ? monster->icon : 0);
        nameText->SetText(monster ? monster->name : "");
    }

    Ref<IconImage> itemIcon;
    Ref<Label> nameText;
};

// The source is read without a null check, so a list that feeds this row must hold only skills
// that exist. RefreshShowPet drops the ids that it cannot resolve.
class PetHandbookSkillItem : public ScrollItemsViewItem, public ClickHandler {
    DECLARED(PetHandbookSkillItem);

    void OnItemSourceChanged() override { itemIcon->SetIconId(Item<config::SkillTmpl>()->icon); }
    void OnPointerClick(const PointerEvent& event) override {
        const auto* skill = Item<config::SkillTmpl>();
        GameUI::Instance()->textPopupBox->ShowItem(skill->skillName + "\n" + skill->desc, "", event.position);
    }

    Ref<IconImage> itemIcon;
};

// Rows for a layout that lists skills on a pet's page or in the combine preview.
class PetDataPanelSkillListItem : public PetHandbookSkillItem {};
class PetCombinePreviewPanelListItem : public PetHandbookSkillItem {};

// Shows the least and the greatest value of one aptitude. The index in aptitudesType selects it,
// so entries share this code and differ only in that field.
class PetHandbookAptitudesEntry : public Component {
public:
    void SetAptitudesText(const config::HeroQualification* petTmpl) {
        aptitudesText->SetText(petTmpl ? RangeText(petTmpl->attMmin, petTmpl->attMax) : "");
    }

private:
    DECLARED(PetHandbookAptitudesEntry);

    // Builds the text from the indices first up to, but not including, end. Type 2 gives 2 to 3,
    // which is a single aptitude; kTotalAptitude, which is 5, gives 0 to 5, so each side is the
    // sum of the aptitudes 0 to 4.
    std::string RangeText(const std::vector<int32_t>& least, const std::vector<int32_t>& most) const {
        const bool isTotal = aptitudesType == PetLooks::kTotalAptitude;
        const int32_t first = isTotal ? 0 : aptitudesType, end = isTotal ? aptitudesType : aptitudesType + 1;
        // Both lists must cover the whole range. A negative type, or a list of 4 values when the
        // total needs 5, gives an empty text instead of a read past the end.
        if (first < 0 || end > std::min(std::ssize(least), std::ssize(most))) return "";
        const int32_t low = std::reduce(least.begin() + first, least.begin() + end);
        const int32_t high = std::reduce(most.begin() + first, most.begin() + end);
        if (aptitudesType != pet::tagPetInfo::EHA_BaseDevelop) return Format("{0}-{1}", low, high);
        // Growth is scaled and gets two decimals: 9000 and 11000 become 0.90-1.10. Equal limits
        // show one number, so 10000 twice becomes 1.00.
        return Format(low < high ? "{0:N2}-{1:N2}" : "{0:N2}", low * PetLooks::kGrowthUnit,
                      high * PetLooks::kGrowthUnit);
    }

    Ref<Label> aptitudesText;
    int32_t aptitudesType = 0;
};

// A tab fills petList, and the selection there decides the details. No separate field holds the
// shown kind: ShownKind and ShownMonster look it up again on each call.
class PetHandbookPanel : public Component {
    DECLARED(PetHandbookPanel);

    const config::HeroQualification* ShownKind() const { return petList->SelectedItem<config::HeroQualification>(); }
    const config::MonsterTmpl* ShownMonster() const {
        return ShownKind() ? config::MonsterTmpl::Find(ShownKind()->id) : nullptr;
    }

    /// A tab's index is its category.
    void OnShowTypeSelectChanged(TabView* categories) {
        RefreshPetList(categories->SelectedIndex());
        // Starts at the first kind, or at -1 in an empty category. The list has to be filled
        // before this, because the choice depends on ItemsCount.
        petList->SetSelectedIndex(petList->ItemsCount() > 0 ? 0 : -1);
    }

    void RefreshPetList(int32_t selectShowType) {
        std::vector<const config::HeroQualification*> kinds;
        // A kind can have several tags: one that is tagged 1 and 3 is listed under both tabs.
        config::HeroQualification::configs().FindAll(
            [&](const auto& kind) { return std::ranges::count(kind.tag, selectShowType) > 0; }, kinds);
        petList->SetItems(kinds);
    }

    // With no kind selected, the parts get an empty text, an empty list, 0 or null, so that
    // nothing of the previous pet remains.
    void RefreshShowPet() {
        const auto* kind = ShownKind();
        const auto* monster = ShownMonster();
        showPetNameText->SetText(monster ? monster->name : "");
        showPetDesc->SetText(kind ? kind->PetDec : "");
        for (const auto& entry : showPetAptitudes) entry->SetAptitudesText(kind);
        std::vector<const config::SkillTmpl*> skills;
        // The conditional yields a temporary list, either a copy of the skills or an empty one,
        // which lives until the loop ends.
        for (const int32_t id : kind ? kind->fixedSkills : std::vector<int32_t>()) {
            if (const auto* skill = config::SkillTmpl::Find(id)) skills.push_back(skill);
        }
        skillList->SetItems(skills);
        PetLooks::ShowModel(*petAvatar, monster);
        petType->SetState(monster ? monster->type3 : 0);
    }

    void GetPet() {
        auto* paths = GameMonsterFinder::Instance().TryGetMonsterShortcutPaths(ShownMonster());
        CPlayerEntity* player = GameScene::CurrentPlayer();
        if (!paths || !player) return;
        Vec3 point;
        // A point in the current scene comes first. Only a result of 0 leads to the search for a
        // posthouse in another scene, and if that gives 0 too, the click has no effect and the
        // window stays open.
        if (paths->RandomPointInScene(GameScene::Current(), point) != 0) {
            player->WalkToChosenPoint(point, kStopDistance);
            GetNode()->FindInParents<GameView>()->Close();  // the window would cover the walking player
        } else if (const int32_t posthouseId = paths->RandomOtherScenePosthouse(GameScene::Current())) {
            player->TryRequestPosthouseTeleport(0, posthouseId);
        }
    }

    Ref<ScrollItemsView> petList, skillList;
    Ref<Label> showPetNameText, showPetDesc;
    Ref<StateImage> petType;
    Ref<GameAvatar> petAvatar;
    std::vector<Ref<PetHandbookAptitudesEntry>> showPetAptitudes;
};

COMPONENT(PetHandbookItem, ScrollItemsViewItem) {
    FIELD(itemIcon, nameText);
}

COMPONENT(PetHandbookSkillItem, ScrollItemsViewItem) {
    FIELD(itemIcon);
}

COMPONENT(PetDataPanelSkillListItem, PetHandbookSkillItem) {}
COMPONENT(PetCombinePreviewPanelListItem, PetHandbookSkillItem) {}

COMPONENT(PetHandbookAptitudesEntry, Component) {
    FIELD(aptitudesText, aptitudesType);
}

COMPONENT(PetHandbookPanel, Component) {
    FIELD(petList, skillList, showPetNameText, showPetDesc, petType, petAvatar, showPetAptitudes);
    HANDLER(OnShowTypeSelectChanged, RefreshShowPet, GetPet);
}

}  // namespace tyrsk
