/*
 * Holds the behaviour shared by the pocket world's pages, the entry check and the page of
 * producing buildings. On that page a tab and its content page are matched by position, and
 * selecting a tab runs Switch, which shows the page and refreshes it. Building changes recount
 * only the tabs of the same kind.
 */
#include "gameCore/home/pocket/HDZContentPageBase.h"

#include "Zevrin.CoreModule/Format.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "gameConfigs/GAMECFG.h"
#include "gameConfigs/StringConfig.h"
#include "gameCore/ui/tips/Tip.h"
#include "gameCore/world/player/CPlayerEntity.h"
#include "gameCore/world/scene/GameScene.h"

namespace tyrsk {

COMPONENT(HDZContentPageBase, Component) {
    FIELD(type);
}

void HDZContentPageBase::OnCreate() {
    ListenOnlyWhileShown();
    DataPool::Instance().AddBuildDataListener(this);
}

void HDZContentPageBase::Switch(const std::vector<Ref<HDZContentPageBase>>& pages, int index) {
    for (int place = 0; const Ref<HDZContentPageBase>& page : pages) page->SetActive(place++ == index);
    // The index must name an existing page, because at() throws otherwise.
    pages.at(index)->RefreshState();
}

bool MayEnterPocketWorld() {
    const GameScene* scene = GameScene::Current();
    if (!scene || !scene->playerActor) return false;
    // The limit itself is already too high: with a limit of 100, a value of 99 may enter and 100
    // gets the tip.
    if (scene->playerActor->pkValue < GAMECFG::Instance().LimitEnterHDZPKValue) return true;
    Tip::Show(StringConfig::GetValue("PKValueLimitEnterHome"));
    return false;
}

class HDZContentPageTab : public HDZFDTab {
public:
    /// Shows the number of buildings of a kind, and how many of them are idle.
    void SetNum(BuildTypeEnum type) {
        const auto idle = std::ranges::count_if(BuildsOf(type), [type](const BuildPtr& build) {
            // DaZuo buildings are idle when their first role place is empty, and the other kinds
            // when no end time is set.
            return (type == BuildTypeEnum::DaZuo ? build->roleIds[0] : build->endTime) == 0;
        });
        // Five buildings with two idle ones give "5(2空闲)".
        textNum->SetText(Format("{0}({1}空闲)", BuildsOf(type).size(), idle));
    }

    Ref<Label> textNum;
};

COMPONENT(HDZContentPageTab, HDZFDTab) {
    FIELD(textNum);
}

class HDZContentPageTabCtr : public HDZFDTabCtr {
public:
    /// Counts the buildings again for the tab `place`.
    void SetNum(size_t place, BuildTypeEnum type) { Tabs<HDZContentPageTab>().at(place)->SetNum(type); }
};

COMPONENT(HDZContentPageTabCtr, HDZFDTabCtr) {}

/// The producing buildings. Each kind has a tab and a page, both in the same order. Farmland comes first.
class HDZContentPage : public HDZContentPageBase {
    DECLARED(HDZContentPage);

    void OnCreate() override {
        HDZContentPageBase::OnCreate();
        tabCtr->InitTabs({this, [this](int index) { Switch(buildPages, index); }});
    }

    void RefreshState() override {
        for (const auto& page : buildPages) RefreshTab(page->type);
        tabCtr->OnClickTab(0);
    }

    // Removals arrive here too, delayed by the base class, so the count no longer includes the
    // removed building.
    void OnUpdated(const BuildPtr& data, bool) override { RefreshTab(KindOf(*data)); }

    void RefreshTab(BuildTypeEnum kind) {
        // The position found among the pages also selects the tab, so both lists must keep the
        // same order. A kind without a page changes nothing.
        for (size_t place = 0; place < buildPages.size(); ++place) {
            if (buildPages[place]->type == kind) tabCtr->SetNum(place, kind);
        }
    }

    Ref<HDZContentPageTabCtr> tabCtr;
    std::vector<Ref<HDZContentPageBase>> buildPages;
};

COMPONENT(HDZContentPage, HDZContentPageBase) {
    FIELD(tabCtr, buildPages);
}

}  // namespace tyrsk
