#include "gameCore/items/GameWareTabCtr.h"

#include "engine/scene/Declare.h"

namespace tyrsk {

COMPONENT(GameWareTab, Component) {
    FIELD(itemType, selectShow);
    HANDLER(OnClickThis);
}

void GameWareTab::Init(int32_t tabIndex, Callback<int32_t> callback) {
    index = tabIndex;
    clickEvent = std::move(callback);
}

COMPONENT(GameWareTabCtr, Component) {
    FIELD(tabs);
}

void GameWareTabCtr::Init(Callback<int32_t> callback) {
    clickEvent = std::move(callback);
    for (int32_t i = 0; const auto& tab : tabs) tab->Init(i++, {this, [this](int32_t index) { OnClickTab(index); }});
}

void GameWareTabCtr::OnClickTab(int32_t index) {
    SetSelect(index);
    clickEvent(tabs.at(index)->itemType);
}

void GameWareTabCtr::SetSelect(int32_t index) {
    for (int32_t i = 0; const auto& tab : tabs) tab->SetSelect(i++ == index);
}

}  // namespace tyrsk
