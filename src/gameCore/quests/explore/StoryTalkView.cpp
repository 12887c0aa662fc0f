/*
 * Runs a branching story in one window. Show hands an event id and a callback through GameUI to
 * OnBeforeOpen, which keeps the callback and lets ShowEvent load the event into talkData and fill
 * the widgets. A click looks up the result at the same index as the option. It then either loads
 * the next event into the same window, or closes the window and passes the result to the callback.
 */
#include "gameCore/quests/explore/StoryTalkView.h"

#include "Zevrin.CoreModule/Logger.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "engine/ui/PointerRouter.h"
#include "gameConfigs/tables/TravelEvent.h"
#include "gameCore/ui/GameUI.h"

namespace tyrsk {
namespace {

struct StoryParams {
    int32_t eventID;
    StoryTalkView::ResultHandler onResult;
};

}  // namespace

StoryTalkData StoryTalkData::SwichtData(const config::TravelEvent& event) {
    StoryTalkData data;
    data.id = event.id;
    data.title = event.title;
    data.desc = event.des;
    // Fills both lists together, so that an option and its result share one index. If option2 is
    // empty, option3 takes index 1 in both lists, and a click on the second item finds result3.
    const auto offer = [&](const std::string& option, std::vector<int32_t> result) {
        if (option.empty()) return;
        // Pads a short result with zeros, so that {7} becomes next event 7 with type 0. The lambda
        // has its own copy, so the table's row stays as it is.
        result.resize(3);
        data.selections.push_back(option);
        data.selectionResults.push_back({result[0], result[1], result[2]});
    };
    offer(event.option1, event.result1);
    offer(event.option2, event.result2);
    offer(event.option3, event.result3);
    offer(event.option4, event.result4);
    offer(event.option5, event.result5);
    offer(event.option6, event.result6);
    return data;
}

class StoryTalkItem : public Component {
public:
    void SetSelection(const std::string& content) { textSelection->SetText(content); }

    Ref<Label> textSelection;
};

COMPONENT(StoryTalkItem, Component) {
    FIELD(textSelection);
}

COMPONENT(StoryTalkView, GameView) {
    FIELD(textContent, items);
    HANDLER(OnClickSelection);
}

void StoryTalkView::Show(int32_t eventID, ResultHandler onResult) {
    GameUI::Open("StoryTalkView", StoryParams{eventID, std::move(onResult)});
}

bool StoryTalkView::OnBeforeOpen(const Any& param) {
    const auto* story = ParamAs<StoryParams>(param);
    if (!story) return false;
    resultHandlerEvent = story->onResult;
    ShowEvent(story->eventID);
    return true;
}

void StoryTalkView::ShowEvent(int32_t eventID) {
    Logger::Debug("红尘塔触发事件{0}", eventID);
    const auto* event = config::TravelEvent::Find(eventID);
    if (!event) Logger::Debug("未找到对话id:{0}", eventID);
    talkData = event ? StoryTalkData::SwichtData(*event) : StoryTalkData();
    PointerRouter::Instance().MarkNew(GetNode());
    textContent->SetText(talkData.desc);
    for (size_t i = 0; i < items.size(); ++i) {
        items[i]->SetActive(i < talkData.selections.size());
        if (i < talkData.selections.size()) items[i]->SetSelection(talkData.selections[i]);
    }
}

void StoryTalkView::OnClickSelection(int index) {
    if (index < 0 || index >= std::ssize(talkData.selectionResults)) return;
    const StoryTalkData::Result result = talkData.selectionResults[index];
    // A type other than 0 takes precedence over nextEvent: {7, 2, 1} closes the window and reports
    // (2, 1), without showing event 7. If both are 0, the click changes nothing.
    if (result.type != 0) {
        Close();
        if (resultHandlerEvent) resultHandlerEvent(result.type, result.index);
    } else if (result.nextEvent != 0) {
        ShowEvent(result.nextEvent);
    }
}

}  // namespace tyrsk
