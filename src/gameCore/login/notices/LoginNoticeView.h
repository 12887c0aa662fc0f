#pragma once

#include <string_view>
#include <vector>

#include "engine/scene/Component.h"
#include "gameBase/Prelude.h"

namespace engine {
class Label;
}

namespace tyrsk {

class ScrollItemsView;
struct NoticeData;

/// The notices that came with the server list: their titles, and the text of the selected one.
class LoginNoticeView : public Component {
public:
    /// Shows the first notice. Hides the window when there is none.
    void InitView(const std::vector<NoticeData>& notices);
    void ShowView() { SetActive(true); }
    void HideView() { SetActive(false); }
    /// Shows the text from its top.
    void SetContentShow(std::string_view text);
    void OnNoticeSelectTypeChanged(int index);

private:
    DECLARED(LoginNoticeView);

    void OnStart() override;

    Ref<Label> mNoticeContentShow;
    Ref<ScrollItemsView> mNoticeSelectTypes;
};

}  // namespace tyrsk
