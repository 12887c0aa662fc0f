// The window for spending points, and its panel for the plan by which the server spends new ones.

#include <numeric>

#include "Zevrin.CoreModule/Format.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "gameBase/net/NetManager.h"
#include "gameCore/character/points/RoleDataPanel.h"
#include "gameCore/data/DataCache.h"
#include "gameCore/ui/GameView.h"
#include "gameProtocal/tyrsk/AttributePoints.h"

namespace tyrsk {

class RoleAutoPointEntry : public Component {
public:
    void OnAddClicked();
    void OnDelClicked();

    Ref<Label> attrText;
    int32_t attrType = 0;
};

class RoleAutoPointPanel : public Component {
public:
    static constexpr uint8_t AUTO_POINT_NUM = kPrimaryAttributes;

    void Show() {
        SetActive(true);
        temporaryAutoPointAttrValues = Cache().roleAutoPoints();
        RefreshUI();
    }
    void Hide() { SetActive(false); }

    bool IncreaseTemporaryAutoPointAttr(int32_t attType) {
        if (GetTotalAllocAutoPointNum() >= kMostPlanned) return false;
        ++temporaryAutoPointAttrValues.at(attType);
        RefreshUI();
        return true;
    }

    bool DecreaseTemporaryAutoPointAttr(int32_t attType) {
        if (temporaryAutoPointAttrValues.at(attType) == 0) return false;
        --temporaryAutoPointAttrValues[attType];
        RefreshUI();
        return true;
    }

private:
    DECLARED(RoleAutoPointPanel);
    static constexpr int32_t kMostPlanned = 5;

    int32_t GetTotalAllocAutoPointNum() const {
        return std::accumulate(temporaryAutoPointAttrValues.begin(), temporaryAutoPointAttrValues.end(), 0);
    }
    bool IsNeedSave() const { return temporaryAutoPointAttrValues != Cache().roleAutoPoints(); }

    void RefreshUI() {
        for (const auto& entry : addPointEntries) {
            entry->attrText->SetText(std::to_string(temporaryAutoPointAttrValues.at(entry->attrType)));
        }
        totalAllocInfoText->SetText(
            Format("当前自动加点方案总和<color=green>{0}</color>点", GetTotalAllocAutoPointNum()));
    }

    void OnSaveClicked() {
        if (!IsNeedSave()) return;
        NetManager::Send(NET_C2S_set_auto_add_att_point{GetTotalAllocAutoPointNum() > 0, temporaryAutoPointAttrValues});
    }

    Ref<Label> totalAllocInfoText;
    std::vector<Ref<RoleAutoPointEntry>> addPointEntries;
    std::array<uint8_t, AUTO_POINT_NUM> temporaryAutoPointAttrValues{};
};

void RoleAutoPointEntry::OnAddClicked() {
    GetNode()->FindInParents<RoleAutoPointPanel>()->IncreaseTemporaryAutoPointAttr(attrType);
}

void RoleAutoPointEntry::OnDelClicked() {
    GetNode()->FindInParents<RoleAutoPointPanel>()->DecreaseTemporaryAutoPointAttr(attrType);
}

class RoleAddPointView : public GameView {
    DECLARED(RoleAddPointView);

    void OnAutoPointClicked() { autoPointPanel->Show(); }
    void OnClosed() override { autoPointPanel->Hide(); }

    Ref<RoleAutoPointPanel> autoPointPanel;
};

COMPONENT(RoleAutoPointEntry, Component) {
    FIELD(attrText, attrType);
    HANDLER(OnAddClicked, OnDelClicked);
}

COMPONENT(RoleAutoPointPanel, Component) {
    FIELD(totalAllocInfoText, addPointEntries);
    HANDLER(Hide, OnSaveClicked);
}

COMPONENT(RoleAddPointView, GameView) {
    FIELD(autoPointPanel);
    HANDLER(OnAutoPointClicked);
}

}  // namespace tyrsk
