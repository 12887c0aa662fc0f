#include "app/hotfix/HotListRows.h"

#include "Zevrin.CoreModule/Guarded.h"
#include "app/hotfix/HotFixInvokers.h"
#include "engine/scene/Declare.h"
#include "engine/scene/Time.h"
#include "gameBase/UIKit/ScrollItemsView.h"
#include "gameBase/UIKit/SelectableShow.h"

namespace tyrsk {

COMPONENT(HotListRow, ScrollItemsViewItem) {
    OPTIONAL(mSelectShow, mView);
    HANDLER(TryInvokeViewMethod);
}

COMPONENT(HotScrollItemsViewItem, HotListRow) {
    FIELD(clickHandler);
}

COMPONENT(HotSelectItem, HotListRow) {
    FIELD(accelerateLimit, triggerInterval);
    HANDLER(SetTriggerCount, StartHold, StopHold);
}

void HotListRow::OnCreate() {
    if (!mSelectShow) mSelectShow = GetNode()->Get<SelectableShow>();
    if (!mView && GetNode()->Parent()) mView = GetNode()->Parent()->Get<ScrollItemsView>();
}

void HotListRow::TryInvokeViewMethod(const std::string& methodName) {
    HotFixViewMethodInvoker::InvokeFrom(GetNode(), methodName);
}

void HotListRow::SelectInView() {
    if (mView) mView->SetSelectedIndex(ItemIndex());
}

void HotScrollItemsViewItem::ShowSelect(bool isSelected) {
    if (mSelectShow) mSelectShow->SetSelected(isSelected);
}

void HotScrollItemsViewItem::OnPointerClick(const PointerEvent&) {
    SelectInView();
    clickHandler();
}

void HotSelectItem::StartHold() {
    hasTriggered = false;
    holdTime = 0;
}

void HotSelectItem::StopHold() {
    holdTime = kNotHolding;
    curPassTime = 0;
}

void HotSelectItem::OnPointerUp(const PointerEvent&) {
    if (!hasTriggered) {
        Guarded("a row's click", [this] {
            SelectInView();
            clickHandler(this);
        });
    }
    StopHold();
}

void HotSelectItem::OnUpdate() {
    if (holdTime < 0) return;
    holdTime += Time::Delta();
    if (holdTime > triggerInterval) curPassTime += Time::Delta();
    const float threshold = holdTime > accelerateLimit ? triggerInterval * 0.5f : triggerInterval;
    if (curPassTime <= threshold) return;

    hasTriggered = true;
    curPassTime -= triggerInterval;
    Guarded("a row's hold", [this] { holdHandler(this); });
    if (triggerCount > 0) --triggerCount;
    if (triggerCount == 0) StopHold();
}

}  // namespace tyrsk
