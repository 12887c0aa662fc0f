// The window in which the player chooses the plan of a breakthrough.

#include "gameCore/character/breakthrough/BreakThroughView.h"

#include "Zevrin.CoreModule/Format.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/CustomGridView.h"
#include "gameBase/UIKit/IconImage.h"
#include "gameBase/UIKit/ScrollItemsViewItem.h"
#include "gameBase/net/NetManager.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/tables/BreakthroughTmpl.h"
#include "gameCore/character/breakthrough/BreakThroughUtil.h"
#include "gameCore/data/ActorRankUtil.h"
#include "gameCore/data/regions/BuffRegion.h"
#include "gameCore/data/regions/ItemRegion.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/dialogs/MessageBox.h"
#include "gameCore/ui/tips/PointerTips.h"
#include "gameCore/ui/tips/Tip.h"

namespace tyrsk {

using config::BreakthroughTmpl;

/// A page of the plan window.
class BreakThroughRelamBase : public Component {
public:
    virtual void SetData(BreakThroughView* /*breakView*/, const BaseRoleSync& /*roleData*/) {}
};

COMPONENT(BreakThroughRelamBase, Component) {}

COMPONENT(BreakThroughView, GameView) {
    FIELD(realmPages);
    HANDLER(OnClickBtnConfirm);
}

void BreakThroughView::Show(const std::shared_ptr<BaseRoleSync>& role) {
    GameUI::Open("BreakThroughView", role);
}

void BreakThroughView::OnClosed() {
    HideTooltip();
}

bool BreakThroughView::OnBeforeOpen(const Any& param) {
    const auto* role = ParamAs<std::shared_ptr<BaseRoleSync>>(param);
    if (!role || (*role)->nLevel % ActorRankUtil::kLevelsPerRank != 0) return false;
    roleData = *role;
    return true;
}

void BreakThroughView::OnOpend() {
    realmPages.at(0)->SetData(this, *roleData);
    breakTmpl = nullptr;
}

void BreakThroughView::OnClickBtnConfirm() {
    if (!breakTmpl) return Tip::Show("尚未选择方向");
    const bool tookPill = Cache<BuffRegion>().CheckHaveTypeBuff(kBreakPillEffect, roleData->dwId);
    const std::string question =
        Format("当前选择为:{0}{1}", breakTmpl->breakthroughName,
               tookPill ? "，是否确认？" : "(未服用突破丹药，突破失败后将转世重修)，是否确认？");
    const dulm::C2S_SelectBreakLevelPlan request{roleData->dwId, uint8_t(breakTmpl->id)};
    const auto onAnswer = [this, request](uint8_t result, const Any&) {
        if (result != kDialogOk) return;
        NetManager::Send(request);
        Close();
    };
    MessageBox::Show(question, "确认", "取消", {this, onAnswer});
}

/// The role's chances, and the plans of its level.
class BreakThroughRelamCommon : public BreakThroughRelamBase {
    DECLARED(BreakThroughRelamCommon);

    void SetData(BreakThroughView* view, const BaseRoleSync& role) override {
        breakView = view;
        const auto* levelTmpl = config::RoleLevelUp::Find(role.nLevel);
        itemView->SetItems(levelTmpl ? &levelTmpl->breakthroughId : nullptr);
        itemView->SetSelectedIndex(-1);
        const auto [spirit, mana, physique] = SuccessRates::Shown(role);
        textShenShiRate->SetText(Format("{0:F2}%", spirit));
        textFaLiRate->SetText(Format("{0:F2}%", mana));
        textRouShenRate->SetText(Format("{0:F2}%", physique));
        textWholeRate->SetText(Format("{0:F2}%", physique * (spirit * 0.01f * mana * 0.01f)));
        textSelectResult->SetText("");
    }

    void OnSelectChanged() {
        const auto* id = itemView->SelectedItem<int32_t>();
        const auto* plan = id ? BreakthroughTmpl::Find(*id) : nullptr;
        if (!plan) return;
        breakView->breakTmpl = plan;
        textSelectResult->SetText(plan->breakthroughName);
    }

    Ref<CustomGridView> itemView;
    Ref<Label> textShenShiRate, textFaLiRate, textRouShenRate, textWholeRate, textSelectResult;
    Ref<BreakThroughView> breakView;
};

COMPONENT(BreakThroughRelamCommon, BreakThroughRelamBase) {
    FIELD(itemView, textShenShiRate, textFaLiRate, textRouShenRate, textWholeRate, textSelectResult);
    HANDLER(OnSelectChanged);
}

/// One plan. Its item is the id of a BreakthroughTmpl. A click explains the plan, even if the player cannot choose it.
class BreakThroughItem : public ScrollItemsViewItem, public ClickHandler, public HoverHandler {
    DECLARED(BreakThroughItem);

    void OnItemSourceChanged() override {
        const auto* id = Item<int32_t>();
        if (!id) return;
        breakTmpl = BreakthroughTmpl::Find(*id);
        textName->SetText(breakTmpl ? breakTmpl->breakthroughName : "");
        icon->SetIconId(breakTmpl ? breakTmpl->icon : 0);
        RefreshUsable();
    }

    void RefreshUsable() {
        canUse = breakTmpl && Suits(*breakTmpl, *Enclosing<BreakThroughView>()->roleData);
        signNotUse->SetActive(!canUse);
    }

    static bool Suits(const BreakthroughTmpl& plan, const BaseRoleSync& role) {
        if (Cache<ItemRegion>().GetTotalItemNumByTmplId(Constants::EICT_Bag, plan.needItem) < plan.needItemNum)
            return false;
        if (plan.needBuffId != 0 && !Cache<BuffRegion>().CheckHaveBuff(plan.needBuffId, role.dwId)) return false;
        if (plan.noBuffId != 0 && Cache<BuffRegion>().CheckHaveBuff(plan.noBuffId, role.dwId)) return false;
        for (size_t i = 0; i < std::min(plan.valueType.size(), plan.valueTypeNum.size()); ++i) {
            if (AttValue(role, plan.valueType[i]) < plan.valueTypeNum[i]) return false;
        }
        return SuccessRates::Of(role).Reach(plan.passPro);
    }

    void OnPointerClick(const PointerEvent& event) override {
        if (breakTmpl) ShowTooltip(breakTmpl->breakthroughName, breakTmpl->des, event.position);
        if (canUse) Select();
    }

    /// Ignores touches: lifting the finger also counts as an exit, and would hide the explanation that the tap has just
    /// opened.
    void OnPointerExit(const PointerEvent& event) override {
        if (event.pointer == kMousePointer) HideTooltip();
    }

    Ref<Label> textName;
    Ref<IconImage> icon;
    Ref<Node> signNotUse;
    const BreakthroughTmpl* breakTmpl = nullptr;
    bool canUse = true;
};

COMPONENT(BreakThroughItem, ScrollItemsViewItem) {
    FIELD(textName, icon, signNotUse);
}

}  // namespace tyrsk
