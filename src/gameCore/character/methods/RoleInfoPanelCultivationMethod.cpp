// The method page of RoleInfoView: three groups of slots.

#include <algorithm>

#include "Zevrin.CoreModule/Existing.h"
#include "Zevrin.CoreModule/Logger.h"
#include "Zevrin.CoreModule/Strings.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/IconImage.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/GAMECFG.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameConfigs/tables/SkillTmpl.h"
#include "gameCore/character/attributes/ActorAttrLabel.h"
#include "gameCore/character/info/RoleInfoPage.h"
#include "gameCore/character/info/RoleInfoView.h"
#include "gameCore/character/methods/LearnSkillView.h"
#include "gameCore/character/methods/Methods.h"
#include "gameCore/data/GameItemGrid.h"
#include "gameCore/data/RoleRecord.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/data/regions/SkillRegion.h"
#include "gameCore/data/regions/StallRegion.h"
#include "gameCore/data/tagSkillMsgInfoExtend.h"
#include "gameCore/items/GameItemPopupBox.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/tips/Tip.h"
#include "gameProtocal/tyrsk/ItemRecords.h"

namespace tyrsk {

/// One skill, or an empty slot in which the player can learn one. It can also filter an item picker for suitable books.
class RoleSkillItem : public Component, public HoverHandler, public ItemSelectView::IFilterCallback {
public:
    /// Null shows the empty slot.
    void SetData(SkillRegion::SkillPtr skill, std::shared_ptr<BaseRoleSync> role, int32_t type) {
        skillInfo = std::move(skill);
        roleInfo = std::move(role);
        // The kind matters most for an empty slot: it goes to LearnSkillView and decides which
        // books Match accepts.
        immortalType = type;
    }

    // Distinguishes three cases. Without a skill, the select node appears. With a skill and its
    // row, the icon, name and progress appear. With a skill that has no row, both nodes are
    // hidden, the icon is the default one and the name is empty.
    void RefreshView() {
        constexpr int32_t kMethodIcon = 10101;
        const auto* tmpl = skillInfo ? config::SkillTmpl::Find(skillInfo->tagSkillMsgInfo.dwID) : nullptr;
        select->SetActive(!skillInfo);
        remove->SetActive(tmpl && CanBeForgotten(tmpl->id));
        icon->SetIconId(tmpl ? kMethodIcon : IconImage::kDefaultIcon);
        icon->SetCorner(tmpl ? tmpl->immortalType : 0);
        nameText->SetText(tmpl ? tmpl->skillName + Progress(*tmpl) : "");
    }

private:
    DECLARED(RoleSkillItem);

    // Call this only with a skill set, because it dereferences `skillInfo`. RefreshView meets this
    // by calling it only when a row was found. A comprehended skill with `byState` 0 adds nothing
    // to the name.
    std::string Progress(const config::SkillTmpl& tmpl) const {
        const tagSkillMsgInfo& skill = skillInfo->tagSkillMsgInfo;
        if (skillInfo->skillState == tagSkillMsgInfoExtend::kComprehending) {
            return Format(",领悟中 {0}%", ProficiencyPercent(skill, tmpl));
        }
        return skill.byState != 0 ? LayerText(skill, tmpl) : "";
    }

    void OnItemClick() {
        if (!skillInfo) return Tip::Show("领悟中");
        // The slot must be somewhere below a RoleInfoView, which owns the detail view.
        GetNode()->FindInParents<RoleInfoView>()->ShowSkillDetailView(skillInfo);
    }
    void OnSelectClicked() { LearnSkillView::Show(Existing(roleInfo).dwId, immortalType); }
    void OnRemoveClicked() { AskToForget(Existing(skillInfo).tagSkillMsgInfo, this); }
    void OnPointerExit(const PointerEvent&) override { GameUI::Instance()->itemPopupBox->Hide(); }

    std::string GetShowTitle() override { return "选择功法"; }
    bool IsShowSearchBox() override { return true; }
    bool IsShowClassify() override { return true; }

    // Accepts a book if it teaches a known skill that the role can study, isn't found in the
    // stall, and is of the slot's kind. A slot for main methods takes books of kind 1 exactly. The
    // other slots take any higher kind, so secondary and other slots offer the same books.
    bool Match(const std::shared_ptr<GameItemGrid>& itemGrid) override {
        const config::ItemTmpl* book = itemGrid->tmpl();
        if (!book || book->special_function != Constants::ITEM_FUNC_LearnSkill) return false;
        const auto* skill = config::SkillTmpl::Find(book->special_function_value_1);
        // Text that isn't a number becomes kind 0, which no slot accepts.
        const int32_t bookKind = TryParseInt(book->special_function_value_3).value_or(0);
        return skill && CanStudy(*skill) && !Cache<StallRegion>().FindStallGrid(itemGrid->item()->n64_serial) &&
               (immortalType == kMainMethod ? bookKind == kMainMethod : bookKind > kMainMethod);
    }

    // Rejects a skill that the role already has. One matching root is enough: a skill that needs
    // roots 2 or 5 suits a role with only 5. An empty list of roots means no requirement.
    bool CanStudy(const config::SkillTmpl& skill) const {
        const auto isHeld = [this](int32_t element) { return HasRoot(*roleInfo, element); };
        return !Cache<SkillRegion>().GetRoleSkill(skill.id, roleInfo->dwId) &&
               Cache<RoleRegion>().GetAttValue(ActorAttrType::Comprehension) >= skill.needComprehension &&
               Cache<RoleRegion>().playerRoleLevel() >= skill.useLv &&
               (skill.needSpiritRoot.empty() || std::ranges::any_of(skill.needSpiritRoot, isHeld));
    }

    void OnSelectItem(const ItemSelectView::Slots* selectedItem, const ItemSelectView::Counts*) override {
        // Null means that there is no selection to act on.
        if (!selectedItem) return;
        // Requests one use for each selected book, on behalf of the slot's role and not
        // necessarily the player's own.
        for (const auto& book : *selectedItem) book->RequestUse(roleInfo->dwId);
    }

    Ref<Label> nameText;
    Ref<IconImage> icon;
    Ref<Node> select, remove;

    // Null marks an empty slot.
    SkillRegion::SkillPtr skillInfo;
    std::shared_ptr<BaseRoleSync> roleInfo;
    int32_t immortalType = -1;
};

/// The slots for one kind of skill. They are copies of the first child, and unused copies are hidden.
class RoleSubSkillNodes : public Component {
public:
    // Takes the list by value, because it may append a null entry for the empty slot. With 3
    // skills and a maximum of 5, it shows 4 slots: the skills, and one in which to learn another.
    // With 5 skills it shows just those.
    void SetData(SkillRegion::SkillList skillList, int32_t maxNum, const std::shared_ptr<BaseRoleSync>& role) {
        const auto count = std::ssize(skillList);
        // A role that RoleRegion doesn't hold gets no empty slot, so its skills can be viewed but
        // not added to.
        const bool canLearn = Cache<RoleRegion>().GetRoleData(role->dwId) != nullptr;
        if (canLearn && count != maxNodeCount && count < maxNum) skillList.push_back(nullptr);
        // Copies are made on demand and kept for later calls. The first child serves as the
        // template and isn't in `nodes`.
        while (nodes.size() < skillList.size()) {
            nodes.push_back(GetNode()->Child(0)->Clone(GetNode())->Require<RoleSkillItem>());
        }
        // Goes through all the copies, not just the needed ones, so that those left over from a
        // longer list are hidden.
        for (size_t i = 0; i < nodes.size(); ++i) {
            nodes[i]->SetActive(i < skillList.size());
            if (i >= skillList.size()) continue;
            // SetData only stores the values, so it must come before RefreshView, which reads
            // them.
            nodes[i]->SetData(skillList[i], role, skillType);
            nodes[i]->RefreshView();
        }
    }

    // Passed to each slot of the group, where it selects the books and the kind to learn.
    int32_t skillType = kOtherSkill;

private:
    /// A group with exactly this number of skills has no empty slot.
    static constexpr int32_t maxNodeCount = 30;

    std::vector<Ref<RoleSkillItem>> nodes;
};

// Sorts the role's skills into three groups by kind and redraws all of them whenever the skill
// region reports a change for the shown role.
class RoleInfoPanelCultivationMethod : public RoleInfoPage, public SkillRegion::SkillListener {
    DECLARED(RoleInfoPanelCultivationMethod);

    void OnCreate() override {
        ListenOnlyWhileShown();
        Cache<SkillRegion>().AddSkillListener(this);
    }
    void OnSkillListUpdated(int32_t dwId) override {
        // The reported id is resolved first, because RoleRegion lets 0 stand for the player's
        // role. The check for a null role must precede the comparison.
        if (RoleInfo() && Cache<RoleRegion>().ResolveRoleId(dwId) == RoleInfo()->dwId) RefreshSkillInfo();
    }
    // A change to one skill redraws the whole page, since it may also change the progress text or
    // the buttons of its slot.
    void OnSkillUpdated(int32_t dwId, int32_t) override { OnSkillListUpdated(dwId); }

    void Draw(const BaseRoleSync&) override {
        ActorAttrLabel::ShowAll(GetNode(), RoleInfo());
        RefreshSkillInfo();
    }

    // Rebuilds the groups from the cache each time, keeping the order of the cached list within
    // each kind.
    void RefreshSkillInfo() {
        std::map<int32_t, SkillRegion::SkillList> byKind;
        const SkillRegion::SkillList* skills = Cache<SkillRegion>().GetRoleSkillList(RoleInfo()->dwId);
        // A role without a cached list skips the loop, but the groups below are still set, which
        // clears the slots of the role shown before.
        for (size_t i = 0; skills && i < skills->size(); ++i) {
            const int32_t id = (*skills)[i]->tagSkillMsgInfo.dwID;
            if (const auto* tmpl = config::SkillTmpl::Find(id)) {
                // MethodKindOf folds unknown kinds into kOtherSkill, so no skill with a row is
                // lost.
                byKind[MethodKindOf(tmpl->immortalType)].push_back((*skills)[i]);
            } else {
                Logger::Error("未找到技能 => {0} {1}", i, id);
            }
        }
        const GAMECFG& limits = GAMECFG::Instance();
        // Indexing the map creates an empty list for a kind without skills. That group is then
        // still refreshed and can offer its empty slot.
        roleMainSkillNodes->SetData(byKind[kMainMethod], limits.MainSkillMaxNum, RoleInfo());
        _roleSubSkillNodes->SetData(byKind[kSecondaryMethod], limits.SubSkillMaxNum, RoleInfo());
        roleOtherSkillNodes->SetData(byKind[kOtherSkill], limits.OtherSkillMaxNum, RoleInfo());
    }

    Ref<RoleSubSkillNodes> roleMainSkillNodes, _roleSubSkillNodes, roleOtherSkillNodes;
};

COMPONENT(RoleSkillItem, Component) {
    FIELD(nameText, icon, select, remove);
    HANDLER(OnItemClick, OnSelectClicked, OnRemoveClicked);
}

COMPONENT(RoleSubSkillNodes, Component) {
    FIELD(skillType);
}

COMPONENT(RoleInfoPanelCultivationMethod, RoleInfoPage) {
    FIELD(roleMainSkillNodes, _roleSubSkillNodes, roleOtherSkillNodes);
}

}  // namespace tyrsk
