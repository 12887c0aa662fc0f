#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/anim/AnimationClip.h"

namespace engine {

/// The hash of the name of a parameter, layer or state. `constexpr AnimId kAct = "bAct";` computes it at compile time.
struct AnimId {
    constexpr AnimId() = default;
    constexpr AnimId(std::string_view name) : hash(2166136261u) {
        for (const char letter : name) hash = (hash ^ uint8_t(letter)) * 16777619u;
    }
    constexpr AnimId(const char* name) : AnimId(std::string_view(name)) {}
    constexpr AnimId(const std::string& name) : AnimId(std::string_view(name)) {}

    friend constexpr bool operator==(AnimId, AnimId) = default;

    uint32_t hash = 0;
};

/// The parameters, layers and states of an Animator, as an .anim file describes them (docs/art.md).
struct AnimatorController {
    static constexpr size_t kMaxParameters = 16;
    static constexpr size_t kMaxLayers = 4;

    struct Parameter {
        AnimId name;
        float initial;
        bool isTrigger;
    };
    struct Condition {
        enum class Test : uint8_t { Equal, NotEqual, Less, Greater };

        bool Holds(float actual) const;

        size_t parameter;
        Test test;
        float value;
    };
    struct State {
        AnimId name;
        std::vector<std::string> clips;     ///< the first that exists is played
        float length;                       ///< in seconds, if none of the clips exists
        std::vector<Condition> conditions;  ///< without any, the state only starts through Play or as the default
    };
    struct Layer {
        AnimId name;
        float weight;
        std::vector<State> states{};
        int defaultState = -1;
        uint32_t testedParameters = 0;  ///< one bit for each parameter
    };
    struct Target {
        std::string name;  ///< a path from the animator's node, or "." for that node
    };

    /// Throws InvalidDataError with the file and line.
    static std::shared_ptr<const AnimatorController> Parse(std::string_view text, std::string_view file);

    std::vector<Parameter> parameters;
    std::vector<Layer> layers;
    /// Clips that move nodes, and the nodes that their tracks move.
    std::vector<AnimationClip> clips;
    std::vector<Target> targets;
};

using AnimatorControllerPtr = std::shared_ptr<const AnimatorController>;

}  // namespace engine
