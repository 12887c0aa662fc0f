// Accepting or completing a quest may start a tutorial, which is a row of TutorialTmpl: a sequence of buttons to press,
// or a window to open.

#include <map>
#include <ranges>

#include "engine/scene/Declare.h"
#include "engine/ui/Box.h"
#include "engine/ui/BoxGroup.h"
#include "engine/ui/Button.h"
#include "engine/ui/HitTest.h"
#include "gameBase/tools/SceneInstance.h"
#include "gameConfigs/tables/TutorialTmpl.h"
#include "gameCore/data/regions/QuestRegion.h"
#include "gameCore/quests/guides/TutorialFinger.h"
#include "gameCore/ui/GameUI.h"

namespace tyrsk {

COMPONENT(TutorialFinger, Component) {}

void TutorialFinger::OnLateUpdate() {
    if (!target) return;
    GetNode()->SetPosition(target->Position());
    const Node* hit = HitTest(Box::Of(target.Get())->ScreenRect().Center());
    GetNode()->GetOrAdd<BoxGroup>()->alpha = hit && hit->IsWithin(target.Get()) ? 1 : 0;
}

/// Gives the Button on the same node a key for tutorials: `component="TutorialObj" TutorialObj.key="hud.role"`.
class TutorialObj : public Component {
public:
    std::string key;

private:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
};

COMPONENT(TutorialObj, Component) {
    FIELD(key);
}

/// Runs the current tutorial. It is a part of GameUI, so the tutorial ends when the player leaves the game.
class TutorialMgr : public Component, public QuestRegion::QuestListener {
public:
    /// Null outside the game.
    static TutorialMgr* Instance() { return SceneInstance<TutorialMgr>::Get(); }

    /// Ignores a second button with the same key.
    void AddTutorialObj(TutorialObj& obj) {
        if (GetTutorialObj(obj.key)) return;
        tutorialObjs[obj.key] = &obj;
        ExcuteClickCheck();
    }

    void RemoveTutorialObj(const TutorialObj& obj) {
        if (GetTutorialObj(obj.key) != &obj) return;
        tutorialObjs.erase(obj.key);
        ExcuteClickCheck();
    }

    void CompleteClickHandler(const TutorialObj& obj) {
        if (&obj != WantedObj()) return;
        ++currentStep;
        ExcuteClickCheck();
    }

private:
    static constexpr int32_t kOnAccepted = 0, kOnCompleted = 1;
    static constexpr int32_t kClicks = 0, kView = 1;

    void OnCreate() override {
        SceneInstance<TutorialMgr>::Set(this);
        Cache<QuestRegion>().AddQuestListener(this);
    }
    void OnStart() override { InitCheckTrriger(); }
    void OnQuestDataInited() override { InitCheckTrriger(); }
    void OnQuestAccept(int16_t questId) override { CheckTurorialTrriger(questId, kOnAccepted); }
    void OnQuestCompleted(int16_t questId) override { CheckTurorialTrriger(questId, kOnCompleted); }

    void InitCheckTrriger() {
        const auto* accepted = Cache<QuestRegion>().PlayerQuestProgressData();
        if (!accepted) return;
        for (const auto& [questId, progress] : *accepted) {
            if (CheckTurorialTrriger(questId, kOnAccepted)) return;
        }
    }

    /// Ends the running tutorial. Then starts the one for this quest and trigger, if the table has one.
    bool CheckTurorialTrriger(int32_t questId, int32_t trigger) {
        TutorialEndHandler();
        for (const config::TutorialTmpl& row : config::TutorialTmpl::configs()) {
            if (row.questId != questId || row.Trigger != trigger) continue;
            StartTutorial(row);
            return true;
        }
        return false;
    }

    void StartTutorial(const config::TutorialTmpl& tutorial) {
        if (tutorial.type == kView) GameUI::Open(tutorial.param1, SplitList(tutorial.param2));
        if (tutorial.type == kClicks) clickKeys = SplitList(tutorial.param1);
        ExcuteClickCheck();
    }

    void TutorialEndHandler() {
        clickKeys.clear();
        currentStep = 0;
        ExcuteClickCheck();
    }

    /// Points the finger at the next button to press. Hides the finger if there is none, or if the button is not
    /// visible.
    void ExcuteClickCheck() {
        const Ref<GameUI> ui = GameUI::Instance();
        if (!ui) return;
        const TutorialObj* wanted = WantedObj();
        wanted ? ui->SetTutorialFinger(wanted->GetNode()) : ui->HideTutorialFinger();
    }

    TutorialObj* WantedObj() const {
        return currentStep < clickKeys.size() ? GetTutorialObj(clickKeys[currentStep]) : nullptr;
    }

    TutorialObj* GetTutorialObj(const std::string& key) const {
        const auto found = tutorialObjs.find(key);
        return found != tutorialObjs.end() ? found->second.Get() : nullptr;
    }

    static std::vector<std::string> SplitList(std::string_view list) {
        std::vector<std::string> parts;
        for (const auto part : std::views::split(list, ';')) parts.emplace_back(part.begin(), part.end());
        return parts;
    }

    /// The visible buttons, by key.
    std::map<std::string, Ref<TutorialObj>> tutorialObjs;
    std::vector<std::string> clickKeys;
    size_t currentStep = 0;
};

COMPONENT(TutorialMgr, Component) {}

void TutorialObj::OnCreate() {
    GetNode()->Require<Button>()->onClick.Add(this, [this] {
        if (TutorialMgr* manager = TutorialMgr::Instance()) manager->CompleteClickHandler(*this);
    });
}

void TutorialObj::OnEnable() {
    if (TutorialMgr* manager = TutorialMgr::Instance()) manager->AddTutorialObj(*this);
}

void TutorialObj::OnDisable() {
    if (TutorialMgr* manager = TutorialMgr::Instance()) manager->RemoveTutorialObj(*this);
}

}  // namespace tyrsk
