#pragma once

#include <cstdint>
#include <deque>
#include <map>
#include <string>

#include "Zevrin.CoreModule/Random.h"
#include "support/game/WindowTour.h"

namespace support {

/// Seeded random input. It prefers the controls that it has used least, which takes it deep into every window.
class Monkey {
public:
    /// Of the sandbox's answers, in seconds.
    static constexpr float kLongestDelay = 3;

    explicit Monkey(uint64_t seed) : random(seed), visits(seed) {}

    /// One click, drag, turn of the wheel, key or text, and the few frames that follow it.
    void Act(Client& player);
    /// Now and then makes the sandbox answer late, drops a connection, or has something happen to the role.
    void Disturb(Client& player);
    /// Takes some of the tour's ways, as far as they lead.
    void Visit(Client& player);

    /// The latest actions, a line for each.
    std::string Trail() const;
    /// How often each control has been used, by its path.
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
    /// On a control that nothing covers; anywhere when there is none.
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
