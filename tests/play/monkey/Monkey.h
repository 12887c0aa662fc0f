#pragma once

#include <cstdint>
#include <deque>
#include <map>
#include <string>

#include "Zevrin.CoreModule/Random.h"
#include "support/game/WindowTour.h"

namespace support {

/// Produces random input from a seed. It prefers the least used controls, so that it reaches the deepest parts of every
/// window.
class Monkey {
public:
    /// The longest delay of the sandbox's replies, in seconds.
    static constexpr float kLongestDelay = 3;

    explicit Monkey(uint64_t seed) : random(seed), visits(seed) {}

    /// Makes one click, drag, turn of the wheel, key press or text input, and runs a few frames.
    void Act(Client& player);
    /// Sometimes delays the sandbox's replies, drops a connection, or changes the role with a console command.
    void Disturb(Client& player);
    /// Opens some of the windows that the window tour knows (WindowTour.h).
    void Visit(Client& player);

    /// The latest actions, with one line for each.
    std::string Trail() const;
    /// Returns the path of each control, and how often it has been used.
    const std::map<std::string, int>& Uses() const { return uses; }
    int DroppedConnections() const { return dropped; }

private:
    const Way& NextWindow();
    void ClickControl(Client& player);
    void DoubleClickControl(Client& player);
    void ClickInOneFrame(Client& player);
    void ClickAnywhere(Client& player);
    void RightClick(Client& player);
    void Hold(Client& player);
    void Drag(Client& player);
    void TurnWheel(Client& player);
    void PressKey(Client& player);
    void Type(Client& player);
    void Pause(Client& player);

    engine::Vec2 AnyPoint();
    /// Returns a point on a control that nothing covers, or any point if there is none.
    engine::Vec2 ControlPoint();
    engine::Vec2 PointOn(engine::Node* control);
    bool OneIn(int count) { return random.Next(count) == 0; }
    template <class Range>
    const auto& AnyOf(const Range& range) {
        return range[static_cast<size_t>(random.Next(static_cast<int32_t>(std::size(range))))];
    }
    void Note(std::string action);

    zevrin::Random random;
    size_t visits, lasting = 0;
    std::map<std::string, int> uses;
    std::deque<std::string> trail;
    int dropped = 0;
};

}  // namespace support
