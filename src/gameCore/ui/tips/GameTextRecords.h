#pragma once

#include <cstdint>
#include <deque>
#include <string_view>

#include "engine/scene/Component.h"
#include "gameBase/Prelude.h"

namespace engine {
class Label;
}

namespace tyrsk {

/// One line of GameTextRecords. It takes up room only while it has a text.
class GameTextRecord : public Component {
public:
    bool IsShowing() const;
    bool SupportCollapse() const { return bool(textCollapse); }

    /// Also forgets the repeats of the text before.
    void SetContent(std::string_view info);
    /// Counts one more repeat, if `info` is this line's text and it can show a count.
    bool TryCollapse(std::string_view info);

private:
    DECLARED(GameTextRecord);

    Ref<Label> textContent;
    Ref<Label> textCollapse;
    int collapseTimes = 0;
};

/// The latest system messages, the newest at the bottom of a column. Once they stop coming, the oldest go one by one.
/// While a window is open they stand with the other notices at its foot.
class GameTextRecords : public Component {
public:
    /// With `collapse`, a repeat of the newest message is counted on its line.
    void Show(std::string_view info, bool collapse = true);
    /// Once a frame, active or not.
    void UpdateByGameUI(float dt);

private:
    DECLARED(GameTextRecords);

    void OnCreate() override;
    void ClearOldest();
    void StepBeforeWindows();

    float showRecordTime = 1.5f;
    uint8_t maxRecordsCount = 6;
    /// Every line: those in use first, from the oldest.
    std::deque<Ref<GameTextRecord>> tcQue;
    size_t showingCount = 0;
    float removeFirstWait = 0;
    Ref<Node> placeInHud;
};

}  // namespace tyrsk
