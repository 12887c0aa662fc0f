/*
 * Gives the scene tests a component that logs its lifecycle and a short way to run frames. All
 * probes write to one shared journal, so its text shows the order of callbacks across nodes.
 */
#pragma once

#include <functional>
#include <map>
#include <string>
#include <utility>

#include "engine/scene/Engine.h"
#include "engine/scene/Node.h"

namespace engine {

inline void Step(float delta = 0.1f, int frames = 1) {
    for (int i = 0; i < frames; ++i) Engine::Instance().Step(delta);
}

/// Records each of its callbacks as "node.callback ". Tests can also run code during a callback.
class Probe : public Component {
public:
    struct Journal : Singleton<Journal> {
        std::string text;
    };
    /// Returns the callbacks since the last call.
    static std::string Take() { return std::exchange(Journal::Instance().text, {}); }

    static Probe* On(std::string name, Node* parent = nullptr) { return Node::Create(name, parent)->Add<Probe>(); }

    // Keyed by the names passed to Note, such as "update".
    std::map<std::string, std::function<void()>> during;

private:
    void Note(const std::string& callback) {
        Journal::Instance().text += GetNode()->Name() + "." + callback + " ";
        // Runs after the note is written, so whatever it causes is listed behind it. The check
        // avoids calling the empty function that operator[] would insert.
        if (during.contains(callback)) during[callback]();
    }
    void OnCreate() override { Note("create"); }
    void OnEnable() override { Note("enable"); }
    void OnStart() override { Note("start"); }
    void OnUpdate() override { Note("update"); }
    void OnLateUpdate() override { Note("late"); }
    void OnDisable() override { Note("disable"); }
    void OnDestroy() override { Note("destroy"); }
};

}  // namespace engine
