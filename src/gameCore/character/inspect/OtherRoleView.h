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

/// A role or a beast of another family, with what it wears. It shows a copy of the record that it is given; opened by
/// name with a bare BaseRoleSync, it leaves all slots empty.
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
    /// Of a creature; a person has the doll, in what it wears.
    Ref<RoleUILoader> roleFigure;
    Ref<UIRoleAvatar> roleDoll;
    Ref<Node> personSlots, beastSlots;

    /// One of these two at most.
    std::shared_ptr<NET_SIS_get_remote_role_equip_info> remoteRoleData;
    std::shared_ptr<pet::tagPetInfo> tagPetInfo;
    std::shared_ptr<BaseRoleSync> roleData;
};

}  // namespace tyrsk
