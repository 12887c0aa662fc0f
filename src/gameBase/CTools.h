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

/// Small stateless operations that the whole client shares.
class CTools {
public:
    CTools() = delete;

    // Searching a subtree, which includes `t` itself, depth first.

    /// The first T whose node has that name, or null.
    template <class T>
    static T* TryGetChildComponent(const Node* t, std::string_view name,
                                   NameComparison comparisonType = NameComparison::OrdinalIgnoreCase,
                                   bool includeInactive = true) {
        Node* found = FindNamed(t, name, comparisonType, includeInactive,
                                [](const Node& node) { return node.Get<T>() != nullptr; });
        return found ? found->Get<T>() : nullptr;
    }
    /// The first node of that name, or null.
    static Node* TryGetChild(const Node* t, std::string_view name,
                             NameComparison comparisonType = NameComparison::OrdinalIgnoreCase,
                             bool includeInactive = true);
    /// The T of the child at a slash-separated path; null when there is no such child.
    template <class T>
    static T* FindChildGetComponet(const Node* t, std::string_view path, bool bAddComp) {
        Node* child = t->Find(path);
        if (!child) return nullptr;
        return bAddComp ? child->GetOrAdd<T>() : child->Get<T>();
    }
    /// Replaces `ret` with every T that matches.
    template <class T, class Predicate>
    static void GetChildNodes(const Node* t, std::vector<T*>& ret, Predicate match, bool includeInactive) {
        t->CollectInChildren(ret, includeInactive ? Inactive::Include : Inactive::Skip);
        std::erase_if(ret, [&](T* found) { return !match(found); });
    }
    template <class T, class Action>
    static void ForEachChildNode(const Node* t, Action action, bool includeInactive) {
        for (T* found : t->AllInChildren<T>(includeInactive ? Inactive::Include : Inactive::Skip)) action(found);
    }
    /// The first element that matches, or the type's default.
    template <class Range, class Predicate>
    static std::iter_value_t<Range> Find(const Range& arr, Predicate match) {
        const auto found = std::find_if(std::begin(arr), std::end(arr), match);
        return found != std::end(arr) ? *found : std::iter_value_t<Range>{};
    }

    // Searching a scene's roots, and nothing beneath them.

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

    // Layers. Inactive nodes are included.

    /// With `ignoreParticle`, effects (the nodes on the TransparentFX layer) keep their layer.
    static void ChangeAllChildNodeLayer(Node* t, int layer, bool ignoreParticle);
    /// Only the nodes that carry a renderer.
    static void ChangeAllChildRenderNodeLayer(Node* t, int layer);

    // Flags. Narrower integers widen without changing the answer.

    /// Every bit of `flag` is set in `value`.
    static constexpr bool CheckFlag(int64_t value, int64_t flag) { return (flag & ~value) == 0; }
    /// The two values agree on every bit of `flag`.
    static constexpr bool CompareFlag(int64_t a, int64_t b, int64_t flag) { return ((a ^ b) & flag) == 0; }
    /// The two share a bit.
    static constexpr bool TestFlag(int32_t flagValue, int32_t flagTest) { return (flagValue & flagTest) != 0; }
    /// The index is taken modulo 32.
    static constexpr bool TestFlagBitIndex(int32_t flagValue, int32_t bitIndex) {
        return (uint32_t(flagValue) >> (bitIndex & 31) & 1) != 0;
    }

    // Conversions and text

    /// From 0xRRGGBBAA.
    static constexpr Color ConvertIntToColor(uint32_t rgba) { return Color::FromRgba(rgba); }
    /// The numbers of "1|2|3", skipping the parts that are none; nothing when no number is left.
    static std::optional<std::vector<int32_t>> TryParseIntArray(std::string_view str);
    /// A remaining time in its two largest units: "1天1小时", "1分钟", "已过期".
    static std::string GetLastTimeString(int64_t timeSpaceMs);
    /// Hashes the text before the first full stop.
    static uint32_t HashFileNameWithoutExtension(std::string_view relativeFilePath);
    /// The full path of a folder that matches the pattern `dirName`, in the working folder or in one of its parents:
    /// `rlev` folders are searched in all.
    static std::optional<std::string> FindUpDirectory(const std::string& dirName, int rlev);

    // Numbers and geometry

    /// The absolute components add up to less than `d`.
    static bool Approximately(const Vec3& vector, float d);
    static bool IsApproximate(const Quat& q1, const Quat& q2, float precision);
    /// Where `a` equals `b`, any other value gives the largest finite number of its sign.
    static float InverseLerpUnclamped(float a, float b, float value);
    static void ResetAllTriggers(Animator* animator);
    /// The box's rectangle, measured from the bottom left corner of its parent's.
    static Rect GetRectInParentSpace(const Box* rt);

private:
    static Node* FindNamed(const Node* t, std::string_view name, NameComparison comparisonType, bool includeInactive,
                           bool (*accepts)(const Node&));
};

}  // namespace tyrsk
