#pragma once

#include <functional>
#include <optional>
#include <source_location>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "Zevrin.CoreModule/Runtime.h"
#include "engine/input/KeyCode.h"
#include "engine/scene/Node.h"

namespace support {

/// What a Driver throws when it cannot do as it is told. It ends the test with the calling line, the reason and a
/// list of what is on the screen.
class DriverError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

/// Something on the screen: a node, a screen point, or a query. A query is a node's name or the whole text of a label
/// without its tags; "BagView/整理" looks beneath the node of that name. Only what is shown is found.
struct Target {
    using Where = std::source_location;

    Target(const char* query, Where where = Where::current()) : query(query), where(where) {}
    Target(std::string query, Where where = Where::current()) : query(std::move(query)), where(where) {}
    Target(engine::Node* node, Where where = Where::current()) : node(node), where(where) {}
    Target(engine::Component* component, Where where = Where::current())
        : node(component ? component->GetNode() : nullptr), where(where) {}
    template <class T>
    Target(const zevrin::Ref<T>& ref, Where where = Where::current()) : Target(ref.Get(), where) {}
    Target(engine::Vec2 point, Where where = Where::current()) : point(point), where(where) {}

    std::string ToString() const;

    std::string query;
    zevrin::Ref<engine::Node> node;
    std::optional<engine::Vec2> point;
    Where where;
};

/// Plays one client without a window, on a clock that only it moves. It acts as a player does, through Input and the
/// real hit test, so a control that is hidden, covered or disabled cannot be used. Each action steps the frames that
/// it needs.
class Driver {
public:
    static constexpr float kFrame = 1.0f / 60;

    /// Drives the current runtime. Each call makes that runtime current again, so two drivers can take turns.
    Driver();
    virtual ~Driver() = default;

    // Time

    void Step(int frames = 1);
    /// Steps through so much game time.
    void Advance(float seconds);
    /// Steps until `condition` holds; fails after `seconds` of game time. Frames that wait also leave a little real
    /// time to other threads.
    void WaitUntil(std::string_view what, const std::function<bool()>& condition, float seconds = 10,
                   Target::Where where = Target::Where::current());
    engine::Node* WaitFor(const Target& target, float seconds = 10);
    void WaitUntilGone(const Target& target, float seconds = 10);

    // Looking

    /// The first match in the order of the tree; fails when there is none.
    engine::Node* Find(const Target& target);
    std::vector<engine::Node*> FindAll(const Target& target);
    bool Sees(const Target& target) { return !FindAll(target).empty(); }
    /// Whether any shown label contains the fragment.
    bool SeesText(std::string_view fragment);
    /// The T at or beneath the target; fails when there is none.
    template <class T>
    T* Get(const Target& target) {
        T* found = Find(target)->FindInChildren<T>();
        if (!found) Fail(target.where, Find(target)->Path() + " has no such component");
        return found;
    }
    /// The texts of the labels shown at and beneath the target, without tags, joined by "|".
    std::string TextOf(const Target& target);
    /// The target's centre in screen pixels.
    engine::Vec2 PointOf(const Target& target);
    /// A line for each shown label whose text does not fit its box.
    std::vector<std::string> OverflowingLabels();
    /// An indented list of the shown controls and texts.
    std::string DescribeScreen();
    /// Saves the screen as build/gallery/<name>.png and returns that path.
    std::string SavePicture(const std::string& name);

    // Pointer. Of several matches these take the first that a pointer can reach, and one in a scroll view is first
    // scrolled into sight. To press a disabled control on purpose, give its PointOf. A press waits until the player
    // can have read what it is for. Two clicks in a row on what takes double clicks, such as an item, are one.

    void Click(const Target& target);
    /// After the first, the clicks come every `interval` seconds at the same place, whatever is there by then.
    void Mash(const Target& target, int clicks, float interval);
    void DoubleClick(const Target& target, float interval = 0.1f) { Mash(target, 2, interval); }
    /// Clicks the link of that id in a label.
    void ClickLink(const Target& target, std::string_view id);
    void Hover(const Target& target);
    void Press(const Target& target);
    /// Moves the pointer, pressed or not, over several frames.
    void MoveTo(const Target& target);
    void Release();
    void Drag(const Target& from, const Target& to);
    /// `offset` is in screen pixels, y up.
    void DragBy(const Target& from, engine::Vec2 offset);
    /// Positive notches turn the wheel away from the player.
    void Wheel(const Target& target, float notches);

    // Keyboard

    /// Presses and releases a key, with `modifier` held. One that answers for a button or a window waits, as clicks do.
    void Key(engine::KeyCode key, engine::KeyCode modifier = engine::KeyCode::None);
    /// The same at once.
    void PressKey(engine::KeyCode key, engine::KeyCode modifier = engine::KeyCode::None);
    /// Types into whatever has the focus.
    void Type(const std::string& text, Target::Where where = Target::Where::current());
    /// Clicks an input field and types, as a player does: only text that a click does not select is erased first.
    void Fill(const Target& target, const std::string& text);

protected:
    /// For a driver with more to move along than the engine, such as servers.
    virtual void AfterFrame() {}
    [[noreturn]] void Fail(const Target::Where& where, const std::string& reason);

private:
    void Settle();
    /// Presses where the pointer is, whatever lies there.
    void PressHere();
    /// A screen point at which a press reaches the target.
    engine::Vec2 Reach(const Target& target);
    void ScrollIntoSight(engine::Node* node);

    zevrin::Runtime& runtime;
    engine::Vec2 pointer{};
};

}  // namespace support
