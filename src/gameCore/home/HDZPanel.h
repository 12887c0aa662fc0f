#pragma once

#include "gameCore/ui/GameView.h"

namespace tyrsk {

class HDZFDTabCtr;
class HDZContentPageBase;
class HDZTreasurePage;

/// "HunDunView", the window of the chaos pearl's pocket world. The parameter, a number or a text, selects the kind of
/// treasure building to open.
class HDZPanel : public GameView {
public:
    static void OpenTreasure(int32_t type);

private:
    DECLARED(HDZPanel);

    void OnCreate() override;
    bool OnBeforeOpen(const Any& param) override;
    void OnOpend() override;
    void OnClosed() override { typeID = 0; }

    Ref<HDZFDTabCtr> pageTabs;
    std::vector<Ref<HDZContentPageBase>> pages;
    Ref<HDZTreasurePage> pageTreasure;
    int32_t typeID = 0;
};

}  // namespace tyrsk
