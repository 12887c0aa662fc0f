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

/// One tab of an HDZFDTabCtr: `<PocketTab>`.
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

/// A bar of tabs, which are its children.
class HDZFDTabCtr : public Component {
public:
    /// `callback` receives the tab's index among the children.
    void InitTabs(Callback<int> callback);
    /// Selects a tab and calls the callback, as a click does.
    void OnClickTab(int index);
    void SetSelect(int index);

    template <class Tab>
    std::vector<Tab*> Tabs() const {
        return GetNode()->AllInChildren<Tab>(Inactive::Include);
    }

private:
    Callback<int> clickEvent;
};

/// Added to a label. Shows a chance of success, and the parts of that chance while the player presses the label.
class HDZSuccessRateShow : public PressShowTipTool {
public:
    void SetRate(float baseRate, float lifeLevelRate, float roleRate, float degreeRate);
};

/// Shows a building's progress as a bar, a percentage and a time: `<WorkBar>`.
class ProductionCountdown : public Component {
public:
    /// Hides this component when the building or the recipe is null.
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
