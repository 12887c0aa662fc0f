#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "gameCore/ui/GameView.h"

namespace config {
struct TravelEvent;
}

namespace engine {
class Label;
}

namespace tyrsk {

class StoryTalkItem;

/// A travel event in the form that the dialogue needs.
struct StoryTalkData {
    /// What a choice leads to: another event, or a result for the server.
    struct Result {
        int32_t nextEvent = 0, type = 0, index = 0;
    };

    /// Skips options without a text.
    static StoryTalkData SwichtData(const config::TravelEvent& event);

    int32_t id = 0;
    std::string title, desc;
    std::vector<std::string> selections;
    std::vector<Result> selectionResults;
};

/// The story of a cell of the exploration map, with its choices.
class StoryTalkView : public GameView {
public:
    using ResultHandler = std::function<void(int32_t type, int32_t index)>;

    /// Shows an empty dialogue when the table lacks the event.
    static void Show(int32_t eventID, ResultHandler onResult);

private:
    DECLARED(StoryTalkView);

    bool OnBeforeOpen(const Any& param) override;
    void ShowEvent(int32_t eventID);
    void OnClickSelection(int index);

    Ref<Label> textContent;
    std::vector<Ref<StoryTalkItem>> items;
    StoryTalkData talkData;
    ResultHandler resultHandlerEvent;
};

}  // namespace tyrsk
