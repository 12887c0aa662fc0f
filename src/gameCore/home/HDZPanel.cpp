#include "gameCore/home/HDZPanel.h"

#include "Zevrin.CoreModule/Strings.h"
#include "engine/scene/Declare.h"
#include "engine/scene/Time.h"
#include "gameCore/data/regions/LotteryRegion.h"
#include "gameCore/home/pocket/HDZContentPageBase.h"
#include "gameCore/ui/GameUI.h"

namespace tyrsk {

COMPONENT(HDZPanel, GameView) {
    FIELD(pageTabs, pages, pageTreasure);
}

void HDZPanel::OpenTreasure(int32_t type) {
    GameUI::Open("HunDunView", type);
}

void HDZPanel::OnCreate() {
    pageTabs->InitTabs({this, [this](int index) { HDZContentPageBase::Switch(pages, index); }});
}

bool HDZPanel::OnBeforeOpen(const Any& param) {
    if (const auto* text = param.TryAs<std::string>()) {
        typeID = TryParseInt(*text).value_or(typeID);
    } else if (const auto* number = param.HasValue() ? ParamAs<int32_t>(param) : nullptr) {
        typeID = *number;
    }
    return true;
}

void HDZPanel::OnOpend() {
    constexpr int kInfoPage = 0, kTreasurePage = 2;
    DataPool::Instance().RequestProduceDegreeInfo();
    pageTabs->OnClickTab(typeID == 0 ? kInfoPage : kTreasurePage);
    if (typeID != 0) pageTreasure->ShowTreasureByTypeID(typeID);
}

/// Refreshes the red dots of the lottery buildings once a second, because draws become free over time.
class HDZRedPointCtr : public Component {
    void OnUpdate() override {
        if (interval <= 0) {
            Cache<LotteryRegion>().RefreshRedPoint();
            interval = 1;
        }
        interval -= Time::Delta();
    }

    float interval = 1;
};

COMPONENT(HDZRedPointCtr, Component) {}

}  // namespace tyrsk
