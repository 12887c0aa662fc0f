#include "gameCore/home/land/EntityOperate.h"

#include <algorithm>

#include "Zevrin.CoreModule/Events.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Box.h"
#include "engine/ui/Button.h"
#include "engine/ui/PointerEvents.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/StringConfig.h"
#include "gameCore/home/land/GameBuildingItem.h"
#include "gameCore/home/land/GameBuildingNode.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/dialogs/MessageBox.h"
#include "gameCore/world/scene/GameScene.h"

namespace tyrsk {
namespace {

constexpr float kScreenMargin = 8;
constexpr int kDeleteQuestion = 1;

void MoveToScreenPoint(Node& node, Vec2 screenPos) {
    node.SetLocalPosition(Vec3(Box::Of(node.Parent())->ScreenToLocal(screenPos), 0));
}

}  // namespace

/// The handle that stretches the shadow (the preview of a new building), to place several buildings at once.
class EntityOperateExtend : public Component, public DragHandler {
public:
    /// Sets the handle's position for a batch of one building. Drags are measured from this position.
    void SetStartScreenPosition(Vec2 screenPos) { beginScreenPosition = screenPos; }
    void ResetToInitPosition(Vec2 screenPos) { MoveToScreenPoint(*GetNode(), screenPos); }

    void OnDrag(const PointerEvent& eventData) override {
        MoveToScreenPoint(*GetNode(), eventData.position);
        UpdateDragingItemExtend(eventData.position);
    }

private:
    void UpdateDragingItemExtend(Vec2 pointer) {
        GameBuildingNode* buildingNode = GameBuildingNode::Current();
        if (!buildingNode) return;
        const Vec3 from = buildingNode->ScreenPointToWorldPoint(beginScreenPosition);
        const Vec3 to = buildingNode->ScreenPointToWorldPoint(pointer);
        // ScreenPointToWorldPoint returns the origin for a point beyond the map's edge.
        if (from != Vec3() && to != Vec3()) buildingNode->SetExtendOffset(to - from);
    }

    Vec2 beginScreenPosition{};
};

COMPONENT(EntityOperateExtend, Component) {}

COMPONENT(EntityOperate, Component) {
    FIELD(allOperateButtons, operateExtend);
    HANDLER(OnButtonClicked);
}

ON(UnitTapped) {
    EntityOperate::Dismiss();
}

EntityOperate* EntityOperate::Current() {
    const auto ui = GameUI::Instance();
    return ui ? ui->entityOperate.Get() : nullptr;
}

void EntityOperate::Dismiss() {
    MessageBox::Close(kDeleteQuestion);
    if (EntityOperate* panel = Current()) panel->ShowOperate(false);
}

void EntityOperate::UpdateOperateUIposition(const BuildingUnit& shadow, const Vec3& extendOffset) {
    EntityOperate* panel = Current();
    const GameBuildingNode* layer = GameBuildingNode::Current();
    if (!panel || !layer) return;
    const Vec3 centre = shadow.Trans->Position();
    const Vec3 corner = centre + Vec3(shadow.Size.x, 0, shadow.Size.y) / 2.0f;
    panel->UpdatePosition(layer->WorldPointToScreenPoint(centre - Vec3(0, 0, shadow.Size.y)));
    panel->UpdateExtendPosition(layer->WorldPointToScreenPoint(corner));
    panel->operateExtend->ResetToInitPosition(layer->WorldPointToScreenPoint(corner + extendOffset));
}

void EntityOperate::ShowOperate(std::span<const uint8_t> codes, GameBuildingItem* entity) {
    operateTarget = entity;
    ShowOperate(!codes.empty());
    for (uint8_t idx = 0; const auto& button : allOperateButtons)
        button->SetActive(std::ranges::count(codes, idx++) > 0);
    if (GameBuildingNode* buildingNode = GameBuildingNode::Current()) buildingNode->UpdateOperateUI();
}

void EntityOperate::ShowOperate(bool show) {
    SetActive(show);
    const GameBuildingNode* buildingNode = GameBuildingNode::Current();
    operateExtend->SetActive(show && operateTarget && operateTarget->BuildingInfo().isBatchPull != 0 && buildingNode &&
                             !buildingNode->IsEditBuilding());
}

void EntityOperate::UpdatePosition(Vec2 screenPos) {
    Box* panel = Box::Of(GetNode());
    panel->LayOutNow();  // the visible buttons may have changed
    const Rect area = panel->ParentBox()->LocalRect();
    const Vec2 half = panel->Size() / 2.0f + kScreenMargin;
    const Vec2 place = glm::clamp(panel->ParentBox()->ScreenToLocal(screenPos), area.Min() + half, area.Max() - half);
    GetNode()->SetLocalPosition(Vec3(place, 0));
}

void EntityOperate::UpdateExtendPosition(Vec2 screenPos) {
    operateExtend->ResetToInitPosition(screenPos);
    operateExtend->SetStartScreenPosition(screenPos);
}

void EntityOperate::OnButtonClicked(int idx) {
    GameBuildingNode* buildingNode = GameBuildingNode::Current();
    if (!buildingNode) return;
    // Keeps operateTarget, so that the button still works after the player has declined the question.
    if (idx == EnumButtonIdx_Delete && operateTarget) return AskToDelete(operateTarget->Id);
    operateTarget = nullptr;
    if (idx != EnumButtonIdx_Confirm && idx != EnumButtonIdx_Cancel && idx != EnumButtonIdx_Exist) return;

    idx == EnumButtonIdx_Confirm ? buildingNode->ConfirmSet() : buildingNode->EndEditing();
    buildingNode->HideShadowBuilding();
    ShowOperate(false);
    if (idx != EnumButtonIdx_Exist) return;
    GameScene::Current()->SceneMode = Constants::KSceneModeNormal;
    GameUI::Instance()->OnUpdateUiModeBySceneMode();
}

void EntityOperate::AskToDelete(int32_t buildId) {
    GameBuildingNode* buildingNode = GameBuildingNode::Current();
    const auto onAnswer = [=, this](uint8_t result, const Any&) {
        if (result != kDialogOk) return;
        buildingNode->RequestRemoveBuild(buildId);
        // Only ends the editing. The building stays until the server confirms its removal.
        OnButtonClicked(EnumButtonIdx_Cancel);
    };
    MessageBox::Show("是否删除？", StringConfig::GetValue("OK"), StringConfig::GetValue("Cancel"),
                     {buildingNode, onAnswer}, {}, kDeleteQuestion);
}

}  // namespace tyrsk
