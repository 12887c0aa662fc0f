#include "gameCore/home/production/ProductionWidgets.h"

#include "Zevrin.CoreModule/Format.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace tyrsk {

COMPONENT(HDZFDTab, Component) {
    FIELD(select);
    HANDLER(OnClickThis);
}

void HDZFDTab::Init(int newIndex, Callback<int> callback) {
    index = newIndex;
    clickEvent = std::move(callback);
}

void HDZFDTab::SetSelect(bool selected) {
    select->SetActive(selected);
}

COMPONENT(HDZFDTabCtr, Component) {}

void HDZFDTabCtr::InitTabs(Callback<int> callback) {
    clickEvent = std::move(callback);
    for (HDZFDTab* tab : Tabs<HDZFDTab>())
        tab->Init(tab->GetNode()->SiblingIndex(), {this, [this](int index) { OnClickTab(index); }});
}

void HDZFDTabCtr::OnClickTab(int index) {
    SetSelect(index);
    clickEvent(index);
}

void HDZFDTabCtr::SetSelect(int index) {
    for (int place = 0; HDZFDTab * tab : Tabs<HDZFDTab>()) tab->SetSelect(place++ == index);
}

COMPONENT(HDZSuccessRateShow, PressShowTipTool) {}

void HDZSuccessRateShow::SetRate(float baseRate, float lifeLevelRate, float roleRate, float degreeRate) {
    const float sum = baseRate + lifeLevelRate + roleRate + degreeRate;
    GetNode()->Require<Label>()->SetText(Format("{0:F2}%", std::min(sum, WorkRates::kMaxSuccessPercent)));
    SetTipContent("详情", Format("基础:{0:F2}% \n职业:{1:F2}% \n人物:{2:F2}% \n熟练度:{3:F2}%", baseRate, lifeLevelRate,
                                 roleRate, degreeRate));
}

COMPONENT(ProductionCountdown, Component) {
    FIELD(sliderProgress, textRate, textTime);
}

void ProductionCountdown::Show(BuildPtr build, const config::Forging* recipe) {
    buildData = std::move(build);
    produceProto = recipe;
    SetActive(buildData && produceProto);
    OnUpdate();
}

void ProductionCountdown::OnUpdate() {
    if (!buildData || !produceProto) return;
    const WorkProgress progress = WorkProgress::Of(*buildData, *produceProto);
    sliderProgress->SetFillAmount(progress.share);
    textRate->SetText(progress.Percent());
    textTime->SetText(DaysAndClock(progress.secondsLeft));
}

}  // namespace tyrsk
