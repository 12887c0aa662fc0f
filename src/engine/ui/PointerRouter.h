#pragma once

#include <map>
#include <vector>

#include "Zevrin.CoreModule/Runtime.h"
#include "engine/input/KeyCode.h"
#include "engine/scene/Node.h"
#include "engine/ui/PointerEvents.h"

namespace engine {

/// Sends each frame's mouse and finger input to the handlers of PointerEvents.h, before the updates.
///
/// Ignores a press on a node that has just appeared, moved under the pointer or changed its meaning, because the player
/// could not see the change yet. Ignores the second press of a double click when the first click has sent a request
/// (SentRequests), unless the handler allows quick repeats. On a slow connection, ignores further presses on the same
/// node until the reply can have arrived, or until the player has done something else. Keys that stand for a button or
/// a window follow the same rules.
class PointerRouter : public Singleton<PointerRouter>, public Tracked {
public:
    /// Reaction time: a press this soon after a change on the screen was not meant for the new content. Also the
    /// longest gap in a double click.
    static constexpr double kReactionSeconds = 0.3;

    PointerRouter();

    /// How many pixels a press must move to become a drag, unless DragHandler::DragsAtOnce returns true.
    float DragThreshold() const { return dragThreshold; }
    void SetDragThreshold(float pixels) { dragThreshold = pixels; }

    /// Sets how long the reply to a request takes at present, in seconds.
    void SetReplySeconds(double seconds) { replySeconds = seconds; }

    /// Whether a pointer (the mouse or a finger) is over the interface. Still true in the frame in which a finger is
    /// lifted.
    bool IsOverUi(int pointer = kMousePointer) const;

    /// Call this when the node has appeared, or when a click on it now has another effect. The node and its subtree
    /// then ignore input for the reaction time.
    void MarkNew(Node* node);
    /// Whether the node still ignores input after MarkNew.
    bool IsNew(const Node* node) const;
    /// Whether a press at a screen point would be accepted now.
    bool TakesPressAt(Vec2 position);
    /// Clicks a node on behalf of a key, if a pointer could click it. The same key does not click two different nodes
    /// in quick succession.
    void ClickByKey(Node* node, KeyCode key);

    /// The node with the keyboard focus, or null. It loses the focus when it is deactivated.
    Node* Focused() const { return focused.Get(); }
    void SetFocus(Node* node);

    /// Forward an event to the handlers of exactly this node.
    static void SendDown(Node* node, const PointerEvent& event);
    static void SendUp(Node* node, const PointerEvent& event);
    static void SendClick(Node* node, const PointerEvent& event);

private:
    struct Pointer {
        PointerEvent event;
        bool present = false;
        bool down = false;
        bool overUi = false;
        std::vector<Ref<Node>> hovered;  // the node that was hit and its ancestors
        Ref<Node> target;                // the node that a press would go to
        Ref<Node> origin;                // the node that the press hit
        Ref<Node> pressed;
        Ref<Node> clickable;
        Ref<Node> dragged;
    };
    struct LastPress {
        Ref<Node> target;
        double time = 0;
        int count = 0;                // consecutive presses that the target has accepted
        double replyDue = 0;          // until then, another press would repeat the request that the click has sent
        KeyCode key = KeyCode::None;  // set when a key caused the click
    };
    /// A recent change on the screen: a new node, or a place where another node has moved under a resting pointer.
    struct Change {
        Ref<Node> node;
        Vec2 place;
        double seen;
    };

    void RouteFrame();
    void Route(const InputEvent& input);
    void UpdateAllTargets();
    void ForgetOldChanges();
    void Locate(Pointer& pointer, Vec2 position);
    void UpdateTarget(Pointer& pointer);
    void Hover(Pointer& pointer, Node* hit);
    void Press(Pointer& pointer);
    int CountPress(Node* target, Vec2 position);
    void Click(Node* node, const PointerEvent& event);
    bool Takes(Node* target, Vec2 position) const;
    bool IsQuick() const;
    bool IsRepeat(const Node* target) const { return target && lastPress.target == target && IsQuick(); }
    void Drag(Pointer& pointer);
    bool BeginDrag(Pointer& pointer);
    void Release(Pointer& pointer, bool mayClick);

    std::map<int, Pointer> pointers;
    float dragThreshold = 10;
    int pressCount = 0;
    LastPress lastPress;
    std::vector<Change> changes;  // only those too recent for the player to react to
    double replySeconds = 0;
    Ref<Node> focused;
};

}  // namespace engine
