#pragma once

#include <algorithm>
#include <cstdint>
#include <iterator>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Node.h"
#include "engine/scene/Scene.h"
#include "gameBase/Prelude.h"

namespace engine {
class Animator;
class Box;
class Camera;
}  // namespace engine

namespace tyrsk {

enum class NameComparison { Ordinal, OrdinalIgnoreCase };

/// Small helper functions for the whole client. They keep no state.
class CTools {
public:
    CTools() = delete;

    // Search `t` and all nodes below it, depth first.

    /// Returns the first component T whose node has this name, or null.
    template <class T>
    static T* TryGetChildComponent(const Node* t, std::string_view name,
                                   NameComparison comparisonType = NameComparison::OrdinalIgnoreCase,
                                   bool includeInactive = true) {
        Node* found = FindNamed(t, name, comparisonType, includeInactive,
                                [](const Node& node) { return node.Get<T>() != nullptr; });
        return found ? found->Get<T>() : nullptr;
    }
    /// Returns the first node with this name, or null.
    static Node* TryGetChild(const Node* t, std::string_view name,
                             NameComparison comparisonType = NameComparison::OrdinalIgnoreCase,
                             bool includeInactive = true);
    /// Returns the component T of the child at `path`, such as "frame/title". Null when the child does not exist.
    template <class T>
    static T* FindChildGetComponet(const Node* t, std::string_view path, bool bAddComp) {
        Node* child = t->Find(path);
        if (!child) return nullptr;
        return bAddComp ? child->GetOrAdd<T>() : child->Get<T>();
    }
    /// Replaces the content of `ret` with every component T that matches.
    template <class T, class Predicate>
    static void GetChildNodes(const Node* t, std::vector<T*>& ret, Predicate match, bool includeInactive) {
        t->CollectInChildren(ret, includeInactive ? Inactive::Include : Inactive::Skip);
        std::erase_if(ret, [&](T* found) { return !match(found); });
    }
    template <class T, class Action>
    static void ForEachChildNode(const Node* t, Action action, bool includeInactive) {
        for (T* found : t->AllInChildren<T>(includeInactive ? Inactive::Include : Inactive::Skip)) action(found);
    }
    /// Returns the first element that matches, or a default-constructed value.
    template <class Range, class Predicate>
    static std::iter_value_t<Range> Find(const Range& arr, Predicate match) {
        const auto found = std::find_if(std::begin(arr), std::end(arr), match);
        return found != std::end(arr) ? *found : std::iter_value_t<Range>{};
    }

    // Search only the root nodes of a scene.

    static Node* GetSceneRootObject(const Scene& scene, std::string_view objectName);
    static Camera* FindSceneMainCamera(const Scene& scene);
    template <class T>
    static T* FindInSceneRootObjects(const Scene& scene) {
        for (Node* root : scene.Roots()) {
            if (T* found = root->Get<T>()) return found;
        }
        return nullptr;
    }
    template <class T>
    static void GetAllInSceneRootObjects(const Scene& scene, std::vector<T*>& result) {
        result.clear();
        for (Node* root : scene.Roots()) {
            if (T* found = root->Get<T>()) result.push_back(found);
        }
    }

    // Change the layer of a node and of all nodes below it, including inactive ones.

    /// With `ignoreParticle`, does not change effects, which are the nodes on the TransparentFX layer.
    static void ChangeAllChildNodeLayer(Node* t, int layer, bool ignoreParticle);
    /// Changes only nodes that have a renderer.
    static void ChangeAllChildRenderNodeLayer(Node* t, int layer);

    // Flags. These functions also work with smaller integer types.

    /// Returns whether every bit of `flag` is set in `value`.
    static constexpr bool CheckFlag(int64_t value, int64_t flag) { return (flag & ~value) == 0; }
    /// Returns whether `a` and `b` are equal in every bit of `flag`.
    static constexpr bool CompareFlag(int64_t a, int64_t b, int64_t flag) { return ((a ^ b) & flag) == 0; }
    /// Returns whether any bit of `flagTest` is set in `flagValue`.
    static constexpr bool TestFlag(int32_t flagValue, int32_t flagTest) { return (flagValue & flagTest) != 0; }
    /// Uses `bitIndex` modulo 32.
    static constexpr bool TestFlagBitIndex(int32_t flagValue, int32_t bitIndex) {
        return (uint32_t(flagValue) >> (bitIndex & 31) & 1) != 0;
    }

    // Conversions and text

    /// `rgba` is 0xRRGGBBAA.
    static constexpr Color ConvertIntToColor(uint32_t rgba) { return Color::FromRgba(rgba); }
    /// Returns the numbers of a text such as "1|2|3". Skips parts that are not numbers, and returns nothing when none
    /// is left.
    static std::optional<std::vector<int32_t>> TryParseIntArray(std::string_view str);
    /// Formats a remaining time in its two largest units: "1天1小时", "1分钟", or "已过期" when it is over.
    static std::string GetLastTimeString(int64_t timeSpaceMs);
    /// Hashes the text before the first dot.
    static uint32_t HashFileNameWithoutExtension(std::string_view relativeFilePath);
    /// Returns the full path of the first folder whose name matches the pattern `dirName`. Searches the working folder
    /// and then its parents, `rlev` folders in all.
    static std::optional<std::string> FindUpDirectory(const std::string& dirName, int rlev);

    // Numbers and geometry

    /// Returns whether the sum of the absolute components is less than `d`.
    static bool Approximately(const Vec3& vector, float d);
    static bool IsApproximate(const Quat& q1, const Quat& q2, float precision);
    /// When `a` equals `b`, returns 0 if `value` equals them too, else the largest finite number with the sign of
    /// `value - a`.
    static float InverseLerpUnclamped(float a, float b, float value);
    static void ResetAllTriggers(Animator* animator);
    /// The box's rectangle, relative to the bottom left corner of its parent.
    static Rect GetRectInParentSpace(const Box* rt);

private:
    static Node* FindNamed(const Node* t, std::string_view name, NameComparison comparisonType, bool includeInactive,
                           bool (*accepts)(const Node&));
};

}  // namespace tyrsk
