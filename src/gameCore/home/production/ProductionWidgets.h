#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "engine/scene/Node.h"
#include "gameCore/home/production/Production.h"
#include "gameCore/ui/tips/PointerTips.h"

namespace engine {
class Image;
class Label;
}  // namespace engine

namespace tyrsk {

/// One button of an HDZFDTabCtr: `<PocketTab>`.
class HDZFDTab : public Component {
public:
    void Init(int newIndex, Callback<int> callback);
    void SetSelect(bool selected);

private:
    DECLARED(HDZFDTab);

    void OnClickThis() { clickEvent(index); }

    Ref<Node> select;
    int index = 0;
    Callback<int> clickEvent;
};

/// A bar whose children are its tabs.
class HDZFDTabCtr : public Component {
public:
    /// The callback gets the tab's place among the children.
    void InitTabs(Callback<int> callback);
    /// Selects a tab and reports it, as a click does.
    void OnClickTab(int index);
    void SetSelect(int index);

    template <class Tab>
    std::vector<Tab*> Tabs() const {
        return GetNode()->AllInChildren<Tab>(Inactive::Include);
    }

private:
    Callback<int> clickEvent;
};

/// On a label: a chance of success, and while it is pressed the parts of that chance.
class HDZSuccessRateShow : public PressShowTipTool {
public:
    void SetRate(float baseRate, float lifeLevelRate, float roleRate, float degreeRate);
};

/// Keeps a bar, a percentage and a time at a building's progress: `<WorkBar>`.
class ProductionCountdown : public Component {
public:
    /// It is hidden without a building or a recipe.
    void Show(BuildPtr build, const config::Forging* recipe);

private:
    DECLARED(ProductionCountdown);

    void OnUpdate() override;

    Ref<Image> sliderProgress;
    Ref<Label> textRate, textTime;
    BuildPtr buildData;
    const config::Forging* produceProto = nullptr;
};

}  // namespace tyrsk
