#pragma once

#include <string>
#include <string_view>

#include "engine/scene/Node.h"
#include "gameBase/Prelude.h"
#include "gameCore/settings/gm/GMCommandEntry.h"

namespace engine {
class InputField;
class Label;
class ToggleGroup;
}  // namespace engine

namespace tyrsk {

class ScrollItemsView;

/// The game masters' panel, `<GMPanel>`. It builds "/gm" lines from the tables and sends them through AppConsole.
class GMCommand : public Component {
public:
    /// Whether the current account is in GAMECFG's GMAccountList.
    static bool IsGameMaster();

    /// The panel hides itself again if the account is not a game master's.
    void Show(bool show) { SetActive(show); }
    void RefreshPanel();
    /// Sets the text of the search field. For a "/gm" line, the search button runs the line instead of searching.
    void SetSearchContent(const std::string& content);
    void SendCommand(const std::string& str);

    void CombineItemCMD(int32_t id, int32_t count);
    void CombineMonsterCMD(std::string_view operate, int32_t id);
    void CombineBuffCMD(int32_t id);
    void CombineStateCMD(int32_t id, const std::string& num);
    void CombineTelportCMD(int32_t scene, const std::string& coor);
    void CombineSkillCMD(int32_t id);

private:
    DECLARED(GMCommand);

    void OnCreate() override;
    void OnEnable() override;
    ScrollItemsView* CurrentList() const;
    void UpdateSearchButtonContent();
    void OnEndEdit(const std::string& value);
    void OnOperateTypeChanged(GMCommandType tab);
    void OnSelectIndexChanged();
    void OnButtonSerachClick();
    void OnButtonClearClick();
    void OnButtonCopyClick();

    /// One toggle for each GMCommandType.
    Ref<ToggleGroup> operateTypeToggleGroup;
    Ref<InputField> inputField;
    Ref<Label> btnSearch;
    Ref<Node> itempanel, statepanel, morepanel;
    Ref<ScrollItemsView> itemGridView, stateGridView, moreCmdGridView;
    Ref<Label> targetName;
    /// The last line that a row of the selected tab has sent.
    Ref<Label> commandName;

    GMCommandType type = GMCommandType::Item;
    std::string lastInput;
    enum class SearchState { Search, Run } btnSearchState = SearchState::Search;
};

}  // namespace tyrsk
