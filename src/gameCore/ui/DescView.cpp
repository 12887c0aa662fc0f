#include "gameCore/ui/DescView.h"

#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "gameCore/ui/AppGUI.h"

namespace tyrsk {

COMPONENT(DescView, Component) {
    FIELD(mText);
    HANDLER(Close);
}

void DescView::Show(const std::string& text) {
    if (DescView* view = AppGUI::Instance()->DescView()) view->SetText(text);
}

void DescView::Hide() {
    if (DescView* view = AppGUI::Instance()->DescView()) view->Close();
}

void DescView::SetText(const std::string& text) {
    SetActive(true);
    mText->SetText(text);
}

}  // namespace tyrsk
