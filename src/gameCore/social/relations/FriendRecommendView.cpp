#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/IconImage.h"
#include "gameBase/UIKit/StateImage.h"
#include "gameBase/net/NetManager.h"
#include "gameConfigs/Constants.h"
#include "gameCore/data/Route.h"
#include "gameCore/social/RoleNameLabel.h"
#include "gameCore/ui/GameConfirmBox.h"
#include "gameCore/ui/dialogs/MessageBox.h"
#include "gameProtocal/tyrsk/social/Relations.h"

namespace tyrsk {

class FriendRecommendItem : public Component {
public:
    /// Null hides the slot.
    void Show(const social::sMakeFriendsItem* role) {
        dataRoleId = role ? role->dwDestRoleID : 0;
        SetActive(role != nullptr);
        nameText->Show(dataRoleId);
        if (!role) return;
        itemIcon->SetIconId(Constants::PLAYER_HEAD_ICON[role->eClassType][role->by_sex]);
        profImage->SetState(role->eClassType);
        levText->SetText(Format("Lv.{0}", role->nLevel));
    }
    void MarkIf(int32_t roleId) { selectShow->SetActive(roleId == dataRoleId); }

    int32_t dataRoleId = 0;

private:
    DECLARED(FriendRecommendItem);

    Ref<IconImage> itemIcon;
    Ref<StateImage> profImage;
    Ref<RoleNameLabel> nameText;
    Ref<Label> levText;
    Ref<Node> selectShow;
};

COMPONENT(FriendRecommendItem, Component) {
    FIELD(itemIcon, profImage, nameText, levText, selectShow);
}

/// Lists strangers whom the server suggests as friends.
class FriendRecommendView : public GameConfirmBox {
    DECLARED(FriendRecommendView);

    void OnEnable() override { OnSwitchDataClicked(); }

    void OnSwitchDataClicked() {
        NetManager::Request<social::NET_SIS_MakeFriendsMany>(
            social::NET_SIC_recommend_friend{}, this, [this](const auto* reply) {
                if (reply && !routes::Refused("E_Social", reply->dw_error_code)) ShowRoles(reply->Item);
            });
    }

    void ShowRoles(const std::vector<social::sMakeFriendsItem>& roles) {
        for (size_t i = 0; i < items.size(); ++i) items[i]->Show(i < roles.size() ? &roles[i] : nullptr);
        emptyHint->SetActive(roles.empty());
        SetSelectRole(0);
    }

    void OnItemClicked(FriendRecommendItem* item) { SetSelectRole(item->dataRoleId); }
    void SetSelectRole(int32_t roleId) {
        selectRoleId = roleId;
        for (const auto& item : items) item->MarkIf(roleId);
    }

    void OnMakeFriendClicked() {
        if (selectRoleId == 0) return MessageBox::Show("请先选择需要添加的好友!");
        NetManager::Send(social::NET_SIC_role_make_friend{selectRoleId});
    }

    std::vector<Ref<FriendRecommendItem>> items;
    Ref<Node> emptyHint;
    int32_t selectRoleId = 0;
};

COMPONENT(FriendRecommendView, GameConfirmBox) {
    FIELD(items, emptyHint);
    HANDLER(OnSwitchDataClicked, OnItemClicked, OnMakeFriendClicked);
}

}  // namespace tyrsk
