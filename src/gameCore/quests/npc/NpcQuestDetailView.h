#pragma once

#include <vector>

#include "gameCore/ui/GameView.h"

namespace config {
struct QuestTmpl;
}

namespace engine {
class Button;
class Label;
}  // namespace engine

namespace tyrsk {

class ItemTmplImage;

/// Where a quest is read, accepted and handed in. By name it also opens with the id as a text.
class NpcQuestDetailView : public GameView {
public:
    static void Show(const config::QuestTmpl& quest);

private:
    DECLARED(NpcQuestDetailView);

    bool OnBeforeOpen(const Any& param) override;
    void Init(const config::QuestTmpl& tmpl);
    void ShowItemAwards();
    void OnAcceptClicked();
    void OnCompleteClicked();

    Ref<Label> title;
    Ref<Label> questText;
    Ref<Label> awardDesc;
    std::vector<Ref<ItemTmplImage>> itemAwards;
    Ref<Button> acceptButton;
    Ref<Button> completeButton;

    const config::QuestTmpl* questTmpl = nullptr;
    /// As it was when the view opened.
    uint8_t questState = 0;
};

}  // namespace tyrsk
