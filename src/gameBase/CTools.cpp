/*
 * Implements helpers for node trees, scenes, text, folders and geometry. The tree functions visit
 * a node before its children and call themselves for each child, so a deep tree means deep
 * recursion. A search without a result gives null or an empty optional, which the caller must
 * check.
 */
#include "gameBase/CTools.h"

#include <cmath>
#include <limits>

#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Paths.h"
#include "Zevrin.CoreModule/Strings.h"
#include "Zevrin.CoreModule/Utf16.h"
#include "Zevrin.CoreModule/Utils.h"
#include "engine/anim/Animator.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Values.h"
#include "engine/system/Files.h"
#include "engine/ui/Box.h"

namespace tyrsk {
namespace {

// Leaves out a small unit of zero, so 2 hours and 0 minutes show only the hours.
std::string TwoUnits(int64_t large, std::string_view largeUnit, int64_t small, std::string_view smallUnit) {
    return Format("{0}{1}", large, largeUnit) + (small != 0 ? Format("{0}{1}", small, smallUnit) : "");
}

/// In the pattern, "*" stands for any text, and "?" for any character.
bool Matches(std::u16string_view pattern, std::u16string_view name) {
    if (pattern.empty()) return name.empty();
    // The star first stands for nothing; if that fails, it takes one character below and tries
    // again. For "a*c" and "abc" it takes "b", and then "c" meets "c".
    if (pattern[0] == u'*' && Matches(pattern.substr(1), name)) return true;
    if (name.empty()) return false;
    if (pattern[0] == u'*') return Matches(pattern, name.substr(1));
    return (pattern[0] == u'?' || pattern[0] == name[0]) && Matches(pattern.substr(1), name.substr(1));
}

}  // namespace

Node* CTools::FindNamed(const Node* t, std::string_view name, NameComparison comparisonType, bool includeInactive,
                        bool (*accepts)(const Node&)) {
    const bool named =
        comparisonType == NameComparison::Ordinal ? t->Name() == name : EqualsIgnoreCase(t->Name(), name);
    // A node with the right name that is not accepted does not end the search: its children and
    // later siblings are still tried.
    if (named && accepts(*t)) return const_cast<Node*>(t);
    for (Node* child : t->Children()) {
        // An inactive child hides its whole subtree, while the node where the search starts is
        // tested even if it is inactive.
        if (!includeInactive && !child->IsActive()) continue;
        if (Node* found = FindNamed(child, name, comparisonType, includeInactive, accepts)) return found;
    }
    return nullptr;
}

Node* CTools::TryGetChild(const Node* t, std::string_view name, NameComparison comparisonType, bool includeInactive) {
    return FindNamed(t, name, comparisonType, includeInactive, [](const Node&) { return true; });
}

Node* CTools::GetSceneRootObject(const Scene& scene, std::string_view objectName) {
    for (Node* root : scene.Roots()) {
        if (root->Name() == objectName) return root;
    }
    return nullptr;
}

Camera* CTools::FindSceneMainCamera(const Scene& scene) {
    // Like Camera::Main, choose the camera that draws first.
    std::vector<Camera*> cameras;
    // Looks at the root nodes themselves, so a camera further down is not found.
    GetAllInSceneRootObjects(scene, cameras);
    // Among cameras of equal depth, the one on the earlier root wins.
    return cameras.empty() ? nullptr : *std::ranges::min_element(cameras, {}, &Camera::depth);
}

void CTools::ChangeAllChildNodeLayer(Node* t, int layer, bool ignoreParticle) {
    // A skipped effect node keeps its layer, but the nodes below it are still visited.
    if (!ignoreParticle || t->Layer() != layers::kTransparentFX) t->SetLayer(layer);
    for (Node* child : t->Children()) ChangeAllChildNodeLayer(child, layer, ignoreParticle);
}

void CTools::ChangeAllChildRenderNodeLayer(Node* t, int layer) {
    if (t->Get<Renderer>()) t->SetLayer(layer);
    for (Node* child : t->Children()) ChangeAllChildRenderNodeLayer(child, layer);
}

std::optional<std::vector<int32_t>> CTools::TryParseIntArray(std::string_view str) {
    std::vector<int32_t> numbers;
    for (std::string_view part : SplitList(str, '|')) {
        if (const auto number = TryParseInt(part)) numbers.push_back(*number);
    }
    // A returned list therefore has at least one number: "1|x|3" gives 1 and 3, "x" gives nothing.
    if (numbers.empty()) return std::nullopt;
    return numbers;
}

std::string CTools::GetLastTimeString(int64_t timeSpaceMs) {
    if (timeSpaceMs <= 0) return "已过期";
    const int64_t seconds = timeSpaceMs / 1000;
    const int64_t minutes = seconds / 60;
    const int64_t hours = minutes / 60;
    const int64_t days = hours / 24;
    // Each total includes the larger units, so the remainder gives the second unit. 90,061,000 ms
    // are 25 hours or 1 day, which gives "1天1小时"; the leftover minute and second are dropped.
    if (days != 0) return TwoUnits(days, "天", hours % 24, "小时");
    if (hours != 0) return TwoUnits(hours, "小时", minutes % 60, "分钟");
    if (minutes != 0) return TwoUnits(minutes, "分钟", seconds % 60, "秒");
    return Format("{0}秒", seconds);
}

uint32_t CTools::HashFileNameWithoutExtension(std::string_view relativeFilePath) {
    return Utils::HashFileNameWithoutExtension(relativeFilePath);
}

std::optional<std::string> CTools::FindUpDirectory(const std::string& dirName, int rlev) {
    // In UTF-16, "?" matches a whole Chinese character and not just one of its UTF-8 bytes.
    const std::u16string pattern = ToUtf16(dirName);
    // With `rlev` of zero or less, no folder is searched.
    for (std::string folder = Files::Absolute("."); rlev > 0; --rlev) {
        for (const std::string& name : Files::ListFolders(folder)) {
            if (Matches(pattern, ToUtf16(name))) return folder + "/" + name;
        }
        const std::string parent = Paths::Parent(folder);
        // A folder that is its own parent is the top; without this stop it would be searched again
        // until `rlev` runs out.
        if (parent == folder) break;
        folder = parent;
    }
    return std::nullopt;
}

bool CTools::Approximately(const Vec3& vector, float d) {
    return std::abs(vector.x) + std::abs(vector.y) + std::abs(vector.z) < d;
}

bool CTools::IsApproximate(const Quat& q1, const Quat& q2, float precision) {
    // A quaternion and its negative are the same rotation, hence the absolute value. For unit
    // quaternions the dot product is the cosine of half the angle between them, so a precision of
    // 0.01 accepts about 16 degrees.
    return std::abs(glm::dot(q1, q2)) >= 1 - precision;
}

float CTools::InverseLerpUnclamped(float a, float b, float value) {
    // Must come before the test of the range, or three equal numbers would give the largest float
    // instead of 0.
    if (value - a == 0) return 0;
    if (b - a == 0) return std::copysign(std::numeric_limits<float>::max(), value - a);
    // Values outside the range are kept: 25 between 10 and 20 gives 1.5.
    return (value - a) / (b - a);
}

void CTools::ResetAllTriggers(Animator* animator) {
    animator->ResetAllTriggers();
}

Rect CTools::GetRectInParentSpace(const Box* rt) {
    const Box* parent = rt->ParentBox();
    const Vec2 corner = parent ? parent->LocalRect().Min() : Vec2(0);
    // Moves the box's corner by its position, then measures from the parent's corner. With own
    // corner -10, position 20 and parent corner -50, the result is 60. Rotation and scale are
    // ignored.
    const Vec2 min = rt->LocalRect().Min() + Vec2(rt->GetNode()->LocalPosition()) - corner;
    return Rect::FromMinMax(min, min + rt->Size());
}

}  // namespace tyrsk
