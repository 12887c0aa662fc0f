#include "gameCore/login/notices/LoginNoticeView.h"

#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "gameBase/UIKit/ScrollItemsView.h"
#include "gameBase/UIKit/SelectableShow.h"
#include "gameCore/data/servers/CustomServerlistData.h"

namespace tyrsk {

class LoginNoticeTypeItem : public ScrollItemsViewItem {
    DECLARED(LoginNoticeTypeItem);

    void OnItemSourceChanged() override { RefreshUI(); }
    void ShowSelect(bool isSelected) override { mSelectShow->SetSelected(isSelected); }
    void RefreshUI() { nameText->SetText(Item<NoticeData>()->tittle); }

    Ref<Label> nameText;
    Ref<SelectableShow> mSelectShow;
};

COMPONENT(LoginNoticeTypeItem, ScrollItemsViewItem) {
    FIELD(nameText, mSelectShow);
}

COMPONENT(LoginNoticeView, Component) {
    FIELD(mNoticeContentShow, mNoticeSelectTypes);
    HANDLER(HideView);
}

void LoginNoticeView::OnStart() {
    mNoticeSelectTypes->OnSelectIndexChanged = {this, [this](int index) { OnNoticeSelectTypeChanged(index); }};
    const auto* servers = CustomServerlistData::Instance();
    InitView(servers ? servers->noticeInfo : std::vector<NoticeData>());
}

void LoginNoticeView::InitView(const std::vector<NoticeData>& notices) {
    if (notices.empty()) return HideView();
    mNoticeSelectTypes->SetItems(notices);
    ShowView();
    mNoticeSelectTypes->SetSelectedIndex(0);
    SetContentShow(notices.front().content);
}

void LoginNoticeView::OnNoticeSelectTypeChanged(int index) {
    const Any item = mNoticeSelectTypes->GetItemSource(index);
    if (const auto* notice = ItemAs<NoticeData>(item)) SetContentShow(notice->content);
}

void LoginNoticeView::SetContentShow(std::string_view text) {
    constexpr Vec2 kTopLeft{0, 1};
    mNoticeContentShow->SetText(text);
    if (auto* scroll = mNoticeContentShow->GetNode()->FindInParents<ScrollView>())
        scroll->SetNormalizedPosition(kTopLeft);
}

}  // namespace tyrsk
