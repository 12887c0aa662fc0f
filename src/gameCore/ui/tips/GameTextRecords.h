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

/// One line of GameTextRecords. Inactive while its text is empty.
class GameTextRecord : public Component {
public:
    bool IsShowing() const;
    bool SupportCollapse() const { return bool(textCollapse); }

    /// Also resets the repeat count.
    void SetContent(std::string_view info);
    /// Counts one more repeat and returns true, if `info` equals the line's text and the line can show a count.
    bool TryCollapse(std::string_view info);

private:
    DECLARED(GameTextRecord);

    Ref<Label> textContent;
    Ref<Label> textCollapse;
    int collapseTimes = 0;
};

/// Shows the latest system messages in a column, the newest at the bottom. When no new message arrives, the oldest ones
/// disappear one by one. While a window is open, the column moves to GameUI's `notices`.
class GameTextRecords : public Component {
public:
    /// With `collapse`, a repeat of the newest message only increases the count on its line.
    void Show(std::string_view info, bool collapse = true);
    /// Called once a frame, even while this component is inactive.
    void UpdateByGameUI(float dt);

private:
    DECLARED(GameTextRecords);

    void OnCreate() override;
    void ClearOldest();
    void ChooseParent();

    float showRecordTime = 1.5f;
    uint8_t maxRecordsCount = 6;
    /// All lines. The first `showingCount` lines are in use, the oldest first.
    std::deque<Ref<GameTextRecord>> tcQue;
    size_t showingCount = 0;
    float removeFirstWait = 0;
    Ref<Node> placeInHud;
};

}  // namespace tyrsk
