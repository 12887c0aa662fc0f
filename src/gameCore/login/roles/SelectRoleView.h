#pragma once

#include <optional>
#include <vector>

#include "gameBase/UIKit/TabView.h"
#include "gameProtocal/tyrsk/RoleList.h"

namespace engine {
class Label;
}

namespace tyrsk {

class GameAvatar;
class StateImage;

/// A slot of the role list. An empty slot cannot be selected: a click on it opens the creation view.
class SelectRoleItem : public TabItem {
public:
    /// Copies the record; null empties the slot.
    void SetData(const tagSimRole* role);
    const tagSimRole* GetData() const { return data ? &*data : nullptr; }

    void OnShowSelected() override { selectedShow->SetActive(true); }
    void OnShowDeselected() override { selectedShow->SetActive(false); }
    void OnPointerClick(const PointerEvent& event) override;

private:
    DECLARED(SelectRoleItem);

    Ref<Label> nameText;
    Ref<StateImage> profIcon;
    Ref<Node> selectedShow;
    std::optional<tagSimRole> data;
};

/// The account's first roles, one for each slot.
class SelectRoleView : public Component {
public:
    void Init(const NET_SIS_enum_role& reply);
    void SetRole(size_t index, const tagSimRole* role);
    void RefreshRoleAvatar();
    void Show() { SetActive(true); }
    void Hide() { SetActive(false); }

    void OnRoleSelectChanged() { RefreshRoleAvatar(); }
    void OnStartGameClicked();
    void OnDeleteRoleClicked();
    void OnRecoverRoleClicked();

private:
    DECLARED(SelectRoleView);

    void OnEnable() override;
    void OnDisable() override;
    const tagSimRole* SelectedRole() const;

    Ref<TabView> roleSelector;
    Ref<GameAvatar> avatar;
    std::vector<Ref<SelectRoleItem>> roleItems;
};

}  // namespace tyrsk
