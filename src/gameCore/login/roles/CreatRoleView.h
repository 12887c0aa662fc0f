#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Node.h"
#include "gameBase/Prelude.h"
#include "gameCore/world/entity/avatar/RoleCreateAvatar.h"

namespace engine {
class Font;
class InputField;
}  // namespace engine

namespace tyrsk {

class GameAvatar;
class TabView;

/// The short form for a new role: a profession, a sex and a name.
class CreatRoleView : public Component {
public:
    static std::optional<std::string> CheckRoleNameError(std::string_view rname, const Font& font);

    void OnProfSelectChanged();
    void OnSexSelectChanged();
    void OnRandomNameClicked();
    void OnStartGameClicked();
    void CloseView();

private:
    DECLARED(CreatRoleView);

    void OnEnable() override;
    void OnDisable() override;
    void SetSexActive();
    void RefreshRoleAvatar();
    void RefreshProfDesc();
    int32_t Profession() const;
    uint8_t Sex() const;

    Ref<TabView> profSelector;
    Ref<TabView> sexSelector;
    Ref<InputField> nameInput;
    std::vector<Ref<Node>> profDesc;
    /// These two fields show the chosen profession and sex, unless the enclosing LoginRoleView has an `avatarShow` for
    /// this.
    Ref<GameAvatar> avatar;
    std::vector<RoleCreateAvatar> createShowAvatars;
};

}  // namespace tyrsk
