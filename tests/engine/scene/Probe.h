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

/// Writes "node.callback " to a journal, and lets a test act from within a callback.
class Probe : public Component {
public:
    struct Journal : Singleton<Journal> {
        std::string text;
    };
    /// What has been written since the last call.
    static std::string Take() { return std::exchange(Journal::Instance().text, {}); }

    static Probe* On(std::string name, Node* parent = nullptr) { return Node::Create(name, parent)->Add<Probe>(); }

    std::map<std::string, std::function<void()>> during;

private:
    void Note(const std::string& callback) {
        Journal::Instance().text += GetNode()->Name() + "." + callback + " ";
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
