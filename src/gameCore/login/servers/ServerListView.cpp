#include "gameCore/login/servers/ServerListView.h"

#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Logger.h"
#include "engine/scene/Declare.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "gameBase/UIKit/CustomGridView.h"
#include "gameBase/UIKit/CustomListView.h"
#include "gameBase/UIKit/StateImage.h"
#include "gameConfigs/ConfigsLoader.h"
#include "gameConfigs/StringConfig.h"
#include "gameCore/data/servers/CustomServerlistData.h"
#include "gameCore/login/LoginScene.h"
#include "gameCore/ui/tips/Tip.h"

namespace tyrsk {

namespace {
constexpr char kDeathModeZone[] = "死亡模式";
constexpr char kUnusableSet[] = "Login_BadConfigSet";
constexpr Vec2 kTopLeft{0, 1};
constexpr Vec2 kBottomLeft{0, 0};
}  // namespace

/// A row of the zone list; its item is the zone's name.
class AreaItem : public ScrollItemsViewItem {
public:
    void RefreshSelect() { chosenMark->SetActive(Name() == Enclosing<ServerListView>()->SelectAreaName()); }

private:
    DECLARED(AreaItem);

    std::string Name() const { return ItemSource().AsOr<std::string>(); }
    void OnItemSourceChanged() override {
        nameText->SetText(Name());
        RefreshSelect();
    }
    void OnClicked() { Enclosing<ServerListView>()->SetSelectArea(Name()); }

    Ref<Label> nameText;
    Ref<Node> chosenMark;
};

class ServItem : public ScrollItemsViewItem {
    DECLARED(ServItem);

    void OnItemSourceChanged() override {
        nameText->SetText(Item<ServItemData>()->name);
        stateIcon->SetState(Item<ServItemData>()->status);
    }
    void OnClicked() {
        Enclosing<LoginScene>()->SetSelectServer(Item<ServItemData>());
        Enclosing<ServerListView>()->CloseView();
    }

    Ref<Label> nameText;
    Ref<StateImage> stateIcon;
};

COMPONENT(AreaItem, ScrollItemsViewItem) {
    FIELD(nameText, chosenMark);
    HANDLER(OnClicked);
}

COMPONENT(ServItem, ScrollItemsViewItem) {
    FIELD(nameText, stateIcon);
    HANDLER(OnClicked);
}

COMPONENT(ServerListView, Component) {
    FIELD(areaList, servList, deathModelObj);
    OPTIONAL(modeToggleGroup);
    HANDLER(CloseView);
}

void ServerListView::InitView() {
    if (modeToggleGroup) InitModeToggles();
    if (const auto* servers = CustomServerlistData::Instance()) {
        const std::vector<std::string> names = servers->GetShowZoneNameList();
        areaList->SetItems(names);
        InitSelectAreaName = names.empty() ? "" : names.back();
    }
}

void ServerListView::InitModeToggles() {
    const int inUse = ConfigsLoader::Instance().configIdx();
    if (inUse != Preferences::GetInt(ConfigsLoader::kConfigModeKey)) Tip::Show(StringConfig::GetValue(kUnusableSet));
    const std::vector<Toggle*> toggles = modeToggleGroup->Toggles();
    for (int i = 0; i < std::ssize(toggles); ++i) {
        toggles[i]->SetOnSilently(i == inUse);
        toggles[i]->onChange.Add(this, [this, i](bool on) {
            if (on) OnModeToggleValueChange(i);
        });
    }
}

void ServerListView::OnStart() {
    servList->SetScrollPosition(kTopLeft);
    if (selectAreaName.empty() && !InitSelectAreaName.empty()) {
        SetSelectArea(InitSelectAreaName);
        areaList->SetScrollPosition(kBottomLeft);  // the selected zone is the last one
    }
}

void ServerListView::SetSelectArea(const std::string& areaName) {
    selectAreaName = areaName;
    for (AreaItem* item : areaList->GetNode()->AllInChildren<AreaItem>()) item->RefreshSelect();
    RefreshServList();
    deathModelObj->SetActive(selectAreaName == kDeathModeZone);
}

void ServerListView::RefreshServList() {
    const auto* servers = CustomServerlistData::Instance();
    if (const auto zone = servers ? servers->GetZone(selectAreaName) : std::nullopt) servList->SetItems(zone->servs);
}

void ServerListView::OnModeToggleValueChange(int idx) {
    ConfigsLoader& loader = ConfigsLoader::Instance();
    const int inUse = loader.configIdx();
    try {
        loader.ReloadConfig(idx);
        Preferences::SetInt(ConfigsLoader::kConfigModeKey, idx);
    } catch (const Error& error) {
        Logger::Error(error);
        loader.ReloadConfig(inUse);
        modeToggleGroup->Toggles().at(inUse)->SetOnSilently(true);
        Tip::Show(StringConfig::GetValue(kUnusableSet));
    }
}

}  // namespace tyrsk
