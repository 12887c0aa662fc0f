#include "play/monkey/Monkey.h"

#include <limits>

#include "Zevrin.CoreModule/Format.h"
#include "engine/input/Input.h"
#include "engine/render/Screen.h"
#include "engine/text/RichText.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "gameCore/settings/AppConsole.h"
#include "gameCore/world/scene/GameScene.h"
#include "support/game/Reach.h"
#include "support/game/Servers.h"

namespace support {

using namespace engine;

namespace {

constexpr size_t kTrailLength = 24;
/// Each action uses the least used of this many reachable controls.
constexpr int kControlsCompared = 4;
constexpr int kActionsPerDelay = 20, kActionsPerDrop = 500, kActionsPerCommand = 50;
constexpr int kStepsPerStray = 8;
constexpr float kDelays[] = {0, 0, 0.05f, 0.3f, 1, Monkey::kLongestDelay};

using enum KeyCode;
constexpr KeyCode kKeys[] = {Escape, Return, Tab,    Space,  Backspace, Delete, Up,     Down, Left, Right, Home,
                             End,    Digit1, Digit2, Digit3, Digit4,    Digit5, Digit6, A,    B,    C,     D,
                             E,      F,      Q,      S,      T,         V,      W,      X,    Z};

constexpr const char* kTexts[] = {
    "lin",
    "gm",
    "secret",
    "林",
    "长风",
    "1",
    "0",
    "-1",
    "7",
    "99999999999999999999",
    "13800000000",
    "123456",
    " ",
    "苍狼原",
    "{0}{",
    "%s%n",
    "\n",
    "😀e\u0301",
    "\"\\'",
    "<color=#f00>红",
    "</link><link=pos:1002-9,9>去</link>",
    "<sprite=999>",
    "/gm ",
    "/setcfg x",
    "道可道非常道名可名非常名无名天地之始有名万物之母故常无欲以观其妙常有欲以观其徼此两者同出而异名同谓之玄",
};

/// Console commands for events that random input would rarely cause.
constexpr const char* kCommands[] = {
    "/gm goto 1001",     "/gm goto 1002",    "/gm goto 1003",    "/gm att 9 0",          "/gm monster 2001",
    "/gm monster 2004",  "/gm monster 2101", "/gm killall",      "/gm exp 5000",         "/gm silver 100000",
    "/gm item 10001 30", "/gm item 10003",   "/gm item 10005",   "/gm item 10008",       "/gm item 10201 3",
    "/gm item 9000002",  "/gm item 9000202", "/gm item 9001801", "/openui FaBaoSetView",
};

}  // namespace

void Monkey::Act(Client& player) {
    static constexpr struct {
        int percent;
        void (Monkey::*action)(Client&);
    } kActions[] = {
        {48, &Monkey::ClickControl},
        {6, &Monkey::DoubleClickControl},
        {4, &Monkey::ClickInOneFrame},
        {8, &Monkey::ClickAnywhere},
        {2, &Monkey::RightClick},
        {2, &Monkey::Hold},
        {9, &Monkey::Drag},
        {4, &Monkey::TurnWheel},
        {13, &Monkey::PressKey},
        {2, &Monkey::Type},
        {2, &Monkey::Pause},
    };
    if (InputField::IsAnyEditing() && OneIn(2)) return Type(player);
    int roll = random.Next(100);
    for (const auto& [percent, action] : kActions) {
        if ((roll -= percent) < 0) return (this->*action)(player);
    }
}

void Monkey::Disturb(Client& player) {
    sandbox::Sandbox& server = player.GetServers().server;
    const std::vector<sandbox::Session*> sessions = server.Sessions();
    if (OneIn(kActionsPerDelay)) {
        server.delay = AnyOf(kDelays);
        for (sandbox::Session* session : sessions) session->delay = server.delay;
        Note(Format("answers are {0} s late", server.delay));
    }
    if (!sessions.empty() && OneIn(kActionsPerDrop)) {
        const bool orderly = OneIn(4);
        orderly ? AnyOf(sessions)->Close() : AnyOf(sessions)->Cut();
        Note(orderly ? "the connection is closed" : "the connection is cut");
        ++dropped;
    }
    if (tyrsk::GameScene::CurrentPlayer() && OneIn(kActionsPerCommand)) {
        Note(AnyOf(kCommands));
        tyrsk::AppConsole::Instance().SendCommand(trail.back());
    }
}

void Monkey::Visit(Client& player) {
    if (!tyrsk::GameScene::CurrentPlayer()) return;
    const auto atStep = [&](const std::string& step) {
        Note("on the way: " + step);
        if (OneIn(kStepsPerStray)) Act(player);
    };
    try {
        do {
            CloseWindows(player);
            Follow(player, OneIn(2) ? LastingWays()[lasting++ % LastingWays().size()] : NextWindow(), atStep);
        } while (OneIn(2));
    } catch (const DriverError&) {
        Note("the way is barred");  // Random play may have spent the money or left the guild.
    }
}

const Way& Monkey::NextWindow() {
    const auto everyday = EverydayWays(), fateful = FatefulWays();
    const size_t next = visits++ % (everyday.size() + fateful.size());
    return next < everyday.size() ? everyday[next] : fateful[next - everyday.size()];
}

void Monkey::ClickControl(Client& player) {
    Note("click");
    player.Click(ControlPoint());
}

void Monkey::DoubleClickControl(Client& player) {
    Note("double click");
    player.DoubleClick(ControlPoint(), static_cast<float>(random.NextDouble()) * 0.4f);
}

/// Clicks twice in one frame, as players do during a slow frame. No update runs between the clicks.
void Monkey::ClickInOneFrame(Client& player) {
    Note("two clicks in one frame");
    for (const Vec2 point : {ControlPoint(), ControlPoint()}) {
        Input::FeedPointerDown(point);
        Input::FeedPointerUp(point);
    }
    player.Step();
}

void Monkey::ClickAnywhere(Client& player) {
    const Vec2 point = AnyPoint();
    Note("click " + Target(point).ToString());
    player.Click(point);
}

void Monkey::RightClick(Client& player) {
    Note("right click");
    const Vec2 point = AnyPoint();
    Input::FeedPointerDown(point, MouseButton::Right);
    player.Step();
    Input::FeedPointerUp(point, MouseButton::Right);
    player.Step();
}

/// Holds a control for a while. The control may disappear under the pointer, because keys still work.
void Monkey::Hold(Client& player) {
    Note("hold");
    player.Press(ControlPoint());
    if (OneIn(2)) PressKey(player);
    player.Step(random.Next(45));
    player.Release();
}

void Monkey::Drag(Client& player) {
    Note("drag");
    player.Press(ControlPoint());
    player.MoveTo(OneIn(2) ? ControlPoint() : AnyPoint());
    if (OneIn(8)) PressKey(player);
    if (OneIn(16)) Input::FeedFocusLost();
    player.Release();
}

void Monkey::TurnWheel(Client& player) {
    Note("wheel");
    player.Wheel(ControlPoint(), static_cast<float>(random.Next(-10, 11)));
}

void Monkey::PressKey(Client& player) {
    const KeyCode key = AnyOf(kKeys), modifier = !OneIn(6) ? None : OneIn(2) ? KeyCode::Control : Shift;
    Note(Format("key {0} with {1}", static_cast<int>(key), static_cast<int>(modifier)));
    player.Key(key, modifier);
}

void Monkey::Type(Client& player) {
    const std::string text = AnyOf(kTexts);
    Note("type " + text);
    if (OneIn(2)) player.Key(A, KeyCode::Control);
    OneIn(10) ? Input::FeedComposition(text, 0) : Input::FeedText(text);
    player.Step();
    if (OneIn(2)) player.Key(Return);
}

void Monkey::Pause(Client& player) {
    Note("pause");
    player.Step(random.Next(90));
}

Vec2 Monkey::AnyPoint() {
    return Screen::Size() * Vec2{random.NextDouble(), random.NextDouble()};
}

Vec2 Monkey::ControlPoint() {
    std::vector<Node*> controls = ShownControls();
    std::string best;
    int leastUses = std::numeric_limits<int>::max();
    Vec2 bestPoint = AnyPoint();
    for (int compared = 0; compared < kControlsCompared && !controls.empty();) {
        Node* control = AnyOf(controls);
        std::erase(controls, control);
        const Vec2 point = PointOn(control);
        if (!Reaches(control, point)) continue;
        ++compared;
        const Label* label = control->FindInChildren<Label>();
        const bool isButton = label && control->Name() == "Button";  // Its name says nothing, so add its caption.
        const std::string path = control->Path() + (isButton ? " " + label->PlainText() : "");
        const int count = uses.contains(path) ? uses[path] : 0;
        if (count >= leastUses) continue;
        leastUses = count;
        best = path;
        bestPoint = point;
    }
    if (!best.empty()) ++uses[best];
    trail.back() += " " + best;
    return bestPoint;
}

Vec2 Monkey::PointOn(Node* control) {
    if (const Label* label = control->Get<Label>()) {
        RichText text;
        text.Parse(label->Text());
        if (const auto link = text.links.empty() ? std::nullopt : label->FindLink(AnyOf(text.links).id)) return *link;
    }
    const Rect rect = Box::Of(control)->ScreenRect();
    return rect.Center() + Vec2(rect.width, rect.height) * Vec2{random.NextDouble() - 0.5, random.NextDouble() - 0.5};
}

void Monkey::Note(std::string action) {
    trail.push_back(std::move(action));
    if (trail.size() > kTrailLength) trail.pop_front();
}

std::string Monkey::Trail() const {
    std::string lines;
    for (const std::string& action : trail) lines += "  " + action + "\n";
    return lines;
}

}  // namespace support
