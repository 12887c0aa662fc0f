#pragma once

#include <memory>

#include "gameCore/ui/GameView.h"

namespace tyrsk {

class HeadIcon;
class OtherBuffListPanel;
class OtherRoleEquipPage;
class RoleUILoader;
class UIRoleAvatar;
struct BaseRoleSync;
struct NET_SIS_get_remote_role_equip_info;
namespace pet {
struct tagPetInfo;
}

/// A role or a pet of another family, with its equipment. Shows a copy of the record that the window is opened with.
/// Show passes a record with the equipment. `GameUI::Open("OtherRoleView", role)` also accepts a BaseRoleSync, but then
/// all equipment slots are empty.
class OtherRoleView : public GameView {
public:
    static void Show(const NET_SIS_get_remote_role_equip_info& remoteRoleData);
    static void Show(const pet::tagPetInfo& tagPetInfo);

private:
    DECLARED(OtherRoleView);

    bool OnBeforeOpen(const Any& param) override;
    void OnOpend() override;
    void OnClosed() override;

    Ref<HeadIcon> headIcon;
    Ref<OtherBuffListPanel> buffView;
    Ref<OtherRoleEquipPage> equipPage;
    /// Shows a creature. `roleDoll` shows a person with the worn equipment.
    Ref<RoleUILoader> roleFigure;
    Ref<UIRoleAvatar> roleDoll;
    Ref<Node> personSlots, beastSlots;

    /// At least one of the next two fields is null.
    std::shared_ptr<NET_SIS_get_remote_role_equip_info> remoteRoleData;
    std::shared_ptr<pet::tagPetInfo> tagPetInfo;
    std::shared_ptr<BaseRoleSync> roleData;
};

}  // namespace tyrsk
