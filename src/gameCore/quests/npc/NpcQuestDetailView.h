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

/// The window in which the player reads, accepts and hands in a quest. It can also be opened by name, with the quest's
/// id as a text.
class NpcQuestDetailView : public GameView {
public:
    static void Show(const config::QuestTmpl& quest);

private:
    DECLARED(NpcQuestDetailView);

    bool OnBeforeOpen(const Any& param) override;
    void OnOpend() override;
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
    /// The quest's state when the view opened.
    uint8_t questState = 0;
};

}  // namespace tyrsk
