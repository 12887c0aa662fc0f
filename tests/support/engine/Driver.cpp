#include "support/engine/Driver.h"

#include <chrono>
#include <cmath>
#include <thread>

#include "Zevrin.CoreModule/Format.h"
#include "engine/input/Input.h"
#include "engine/render/Screen.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Time.h"
#include "engine/ui/HitTest.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/PointerRouter.h"
#include "engine/ui/ScrollView.h"

namespace support {

using namespace engine;

namespace {

constexpr int kFramesInMove = 6;
/// A press fails if the control still ignores it after this many frames. A control that has sent a request can ignore
/// presses for two seconds, which are 120 frames.
constexpr int kFramesToRead = 150;
/// For so many frames the pointer does not move before a drag ends, so that a list does not continue to scroll.
constexpr int kFramesAtRest = 10;
constexpr auto kRealTimeInWaitingFrame = std::chrono::milliseconds(2);

/// Returns the node that handles a press on `hit`, or null.
Node* HandlerOf(Node* hit) {
    for (Node* node = hit; node; node = node->Parent()) {
        if (node->Get<ClickHandler>() || node->Get<PressHandler>()) return node;
    }
    return nullptr;
}

/// Returns the reason why a press at this point would not reach `node`, or an empty text if it would.
std::string Obstacle(const Node* node, Vec2 point) {
    if (!Rect::FromMinMax({0, 0}, Screen::Size()).Contains(point)) return "is off the screen";
    Node* hit = HitTest(point);
    if (!hit) return Box::Of(node) ? "does not take the pointer" : "";
    const Node* handler = HandlerOf(hit);
    if (!hit->IsWithin(node) && !node->IsWithin(hit) && !(handler && node->IsWithin(handler))) {
        return "is covered by " + hit->Path();
    }
    return "";
}

bool IsDisabledAt(Vec2 point) {
    const Node* handler = HandlerOf(HitTest(point));
    const Control* control = handler ? handler->Get<Control>() : nullptr;
    return control && !control->IsInteractable();
}

}  // namespace

std::string Target::ToString() const {
    if (point) return Format("the point ({0}, {1})", point->x, point->y);
    if (node) return node->Path();
    return query.empty() ? "a null node" : "\"" + query + "\"";
}

Driver::Driver() : runtime(Runtime::Current()) {}

void Driver::Fail(const Target::Where& where, const std::string& reason) {
    throw DriverError(Format("\n{0}:{1}: {2}\nOn the screen:\n{3}", std::string(where.file_name()),
                             static_cast<int>(where.line()), reason, DescribeScreen()));
}

void Driver::Step(int frames) {
    for (int i = 0; i < frames; ++i) {
        runtime.MakeCurrent();
        Engine::Instance().Step(kFrame);
        AfterFrame();
    }
}

void Driver::Advance(float seconds) {
    Step(static_cast<int>(std::lround(seconds / kFrame)));
}

void Driver::WaitUntil(std::string_view what, const std::function<bool()>& condition, float seconds,
                       Target::Where where) {
    runtime.MakeCurrent();
    for (auto frames = std::lround(seconds / kFrame); !condition(); --frames) {
        if (frames <= 0) Fail(where, Format("waited {0} s in vain until {1}", seconds, std::string(what)));
        std::this_thread::sleep_for(kRealTimeInWaitingFrame);
        Step();
    }
}

Node* Driver::WaitFor(const Target& target, float seconds) {
    WaitUntil(
        target.ToString() + " is shown", [&] { return Sees(target); }, seconds, target.where);
    return Find(target);
}

void Driver::WaitUntilGone(const Target& target, float seconds) {
    WaitUntil(
        target.ToString() + " is gone", [&] { return !Sees(target); }, seconds, target.where);
}

void Driver::ScrollIntoSight(Node* node) {
    const Box* box = Box::Of(node);
    for (Node* above = node->Parent(); box && above; above = above->Parent()) {
        ScrollView* view = above->Get<ScrollView>();
        if (view && !view->Viewport()->ContainsScreenPoint(box->ScreenRect().Center())) view->Reveal(box);
    }
}

Vec2 Driver::Reach(const Target& target) {
    runtime.MakeCurrent();
    if (target.point) return *target.point;
    const Ref<Node> first = Find(target);

    // A title and a button may have the same text. So this first looks for a match that reacts to a press.
    for (const bool mustAnswer : {true, false}) {
        for (Node* node : FindAll(target)) {
            const Vec2 point = PointOf(node);
            const Node* handler = HandlerOf(HitTest(point));
            const bool answers = handler && (handler->IsWithin(node) || handler->Get<Control>());
            if (Obstacle(node, point).empty() && (answers || !mustAnswer)) return point;
        }
    }
    ScrollIntoSight(first.Get());
    const Vec2 point = PointOf({first, target.where});
    const std::string obstacle = Obstacle(first.Get(), point);
    if (!obstacle.empty()) Fail(target.where, target.ToString() + " (" + first->Path() + ") " + obstacle);
    return point;
}

void Driver::Hover(const Target& target) {
    pointer = Reach(target);
    Input::FeedPointerMove(pointer);
    Step();
}

void Driver::Press(const Target& target) {
    pointer = Reach(target);
    for (int frame = 0; !PointerRouter::Instance().TakesPressAt(pointer); ++frame) {
        if (frame == kFramesToRead) Fail(target.where, target.ToString() + " keeps changing, and takes no press");
        Step();
        pointer = Reach(target);
    }
    if (!target.point && IsDisabledAt(pointer)) Fail(target.where, target.ToString() + " is disabled");
    PressHere();
}

void Driver::PressHere() {
    Input::FeedPointerMove(pointer);
    Input::FeedPointerDown(pointer);
    Step();
}

void Driver::Release() {
    runtime.MakeCurrent();
    Input::FeedPointerUp(pointer);
    Step();
}

void Driver::Click(const Target& target) {
    Press(target);
    Release();
}

void Driver::Mash(const Target& target, int clicks, float interval) {
    Click(target);
    while (--clicks > 0) {
        Advance(interval - 2 * kFrame);
        PressHere();
        Release();
    }
}

void Driver::ClickLink(const Target& target, std::string_view id) {
    for (const Label* label : Find(target)->AllInChildren<Label>()) {
        const std::optional<Vec2> point = label->FindLink(id);
        if (!point) continue;
        const std::string obstacle = Obstacle(label->GetNode(), *point);
        if (!obstacle.empty()) Fail(target.where, "the link " + std::string(id) + " " + obstacle);
        return Click(*point);
    }
    Fail(target.where, target.ToString() + " has no link " + std::string(id));
}

void Driver::MoveTo(const Target& target) {
    runtime.MakeCurrent();
    const Vec2 from = pointer;
    const Vec2 to = PointOf(target);
    for (int frame = 1; frame <= kFramesInMove; ++frame) {
        pointer = Lerp(from, to, static_cast<float>(frame) / kFramesInMove);
        Input::FeedPointerMove(pointer);
        Step();
    }
}

void Driver::Drag(const Target& from, const Target& to) {
    Press(from);
    MoveTo(to);
    Step(kFramesAtRest);
    Release();
}

void Driver::DragBy(const Target& from, Vec2 offset) {
    Drag(from, Reach(from) + offset);
}

void Driver::Wheel(const Target& target, float notches) {
    pointer = Reach(target);
    Input::FeedWheel(pointer, {0, notches});
    Step();
}

void Driver::Key(KeyCode key, KeyCode modifier) {
    const bool answers = key == KeyCode::Return || key == KeyCode::Escape || key == KeyCode::Mouse1;
    if (answers) Advance(static_cast<float>(PointerRouter::kReactionSeconds) + 2 * kFrame);
    PressKey(key, modifier);
}

void Driver::PressKey(KeyCode key, KeyCode modifier) {
    runtime.MakeCurrent();
    if (modifier != KeyCode::None) Input::FeedKeyDown(modifier);
    Input::FeedKeyDown(key);
    Step();
    Input::FeedKeyUp(key);
    if (modifier != KeyCode::None) Input::FeedKeyUp(modifier);
    Step();
}

void Driver::Type(const std::string& text, Target::Where where) {
    runtime.MakeCurrent();
    if (!InputField::IsAnyEditing()) Fail(where, "no input field has the keyboard");
    Input::FeedText(text);
    Step();
}

void Driver::Fill(const Target& target, const std::string& text) {
    Click(target);
    if (!InputField::IsAnyEditing()) Fail(target.where, target.ToString() + " did not take the keyboard");
    const Ref<InputField> field = PointerRouter::Instance().Focused()->Get<InputField>();
    if (!field->selectOnFocus) {
        Key(KeyCode::End, KeyCode::Control);
        for (size_t presses = field->Text().size(); presses > 0 && !field->Text().empty(); --presses) {
            Key(KeyCode::Backspace);
        }
    }
    Type(text, target.where);
}

}  // namespace support
