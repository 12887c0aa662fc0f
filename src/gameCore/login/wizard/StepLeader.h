#pragma once

#include <string>
#include <vector>

#include "Zevrin.CoreModule/Random.h"
#include "gameCore/character/family/FaceTool.h"
#include "gameCore/login/wizard/RecordView.h"

namespace engine {
class InputField;
class Toggle;
}  // namespace engine

namespace tyrsk {

class AppearanceInfo;
class GenealogyInfo;
class HeadIcon;

/// The leader's sex, names and face, and the family's generation names.
class StepLeader : public RecordStep {
public:
    /// Proposes a man with a random name and face, and random generation names.
    void InitData();
    void RandomFace();
    void SetHeadPart(int part, int32_t resId);

private:
    DECLARED(StepLeader);

    void OnEnable() override { RefreshView(); }
    void RefreshView();
    void RefreshNames();
    void DrawNames();

    void OnSexChanged();
    void OnRandomNameClick();
    void OnCustomClick();
    void OnPreviousClick() { Wizard().ShowPanel(PanelType::PanelSelectRecord); }
    void OnNextClick();

    /// The index of a toggle is its value of `sex` minus 1.
    std::vector<Ref<Toggle>> uiSexSelect;
    Ref<InputField> uiSecondName;
    Ref<InputField> uiFirstName;
    Ref<HeadIcon> uiHeadIcon;
    Ref<GenealogyInfo> genealogyInfo;
    Ref<AppearanceInfo> appearanceInfo;

    /// The sex as in the name and face tables: NameTools::kMale or kFemale.
    int sex = -1;
    std::string secondName;
    std::string firstName;
    FaceTool::Face headIcons{};
    Random random;
};

}  // namespace tyrsk
