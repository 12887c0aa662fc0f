/*
 * Converts between local and world space and caches each node's world axes and position until
 * something above it changes. Setters change the local values and mark the subtree dirty, and
 * UpdateWorldMatrix later recomputes a node after its dirty ancestors. Clean children are linked
 * in a list that starts at the parent's firstClean, so marking skips branches that are already
 * dirty. A node that moves while it has clean children becomes an anchor, and positions below it
 * are stored relative to it.
 */
#include <glm/gtc/quaternion.hpp>
#include <utility>

#include "engine/scene/Node.h"

namespace engine {
namespace {

Vec3 Unscaled(const Vec3& vector, const Vec3& scale) {
    // A scale of 0 has no inverse. Returning 0 keeps infinity and NaN out of the local values.
    const auto divide = [](float value, float by) { return by == 0 ? 0 : value / by; };
    return {divide(vector.x, scale.x), divide(vector.y, scale.y), divide(vector.z, scale.z)};
}

}  // namespace

void Node::SetLocalPosition(const Vec3& position) {
    if (localPosition == position) return;
    localPosition = position;
    if (worldDirty) return;
    // The first move with clean children dirties them once, so that they find their place again
    // relative to this node. Later moves change only this node's own place, however many
    // descendants it has.
    if (firstClean && !std::exchange(isAnchor, true)) MarkChildrenDirty();
    FindPlace();
}

void Node::SetLocalRotation(const Quat& rotation) {
    if (localRotation == rotation) return;
    localRotation = rotation;
    MarkWorldDirty();
}

void Node::SetLocalScale(const Vec3& scale) {
    if (localScale == scale) return;
    localScale = scale;
    MarkWorldDirty();
}

Quat Node::Rotation() const {
    return parent ? parent->Rotation() * localRotation : localRotation;
}

Vec3 Node::WorldScale() const {
    return parent ? parent->WorldScale() * localScale : localScale;
}

void Node::SetPosition(const Vec3& position) {
    SetLocalPosition(parent ? parent->ToLocal(position) : position);
}

void Node::SetRotation(const Quat& rotation) {
    SetLocalRotation(parent ? glm::conjugate(parent->Rotation()) * rotation : rotation);
}

Vec3 Node::ToWorld(const Vec3& localPoint) const {
    return Vec3(WorldMatrix() * Vec4(localPoint, 1.0f));
}

Vec3 Node::ToLocal(const Vec3& worldPoint) const {
    // Undoes the ancestors first, then this node's position, rotation and scale. For a root at x =
    // 1 with scale 2 and no rotation, world x = 5 becomes 4 and then 2.
    Vec3 point = (parent ? parent->ToLocal(worldPoint) : worldPoint) - localPosition;
    if (localRotation != kNoRotation) point = glm::conjugate(localRotation) * point;
    return Unscaled(point, localScale);
}

void Node::ExpressIn(const Node* parent) {
    // Read all world values before writing a local one, because Rotation and WorldScale compute
    // from the local fields and the member `parent`, which the parameter hides here.
    const Vec3 position = Position();
    const Quat rotation = Rotation();
    const Vec3 scale = WorldScale();
    localPosition = parent ? parent->ToLocal(position) : position;
    localRotation = parent ? glm::conjugate(parent->Rotation()) * rotation : rotation;
    localScale = parent ? Unscaled(scale, parent->WorldScale()) : scale;
}

void Node::MarkWorldDirty() const {
    // Everything below a dirty node is already dirty.
    if (worldDirty) return;
    worldDirty = true;
    LeaveCleanSiblings();
    MarkChildrenDirty();
}

// Ends because each marked child takes itself out of the list, which therefore must never hold a
// dirty node.
void Node::MarkChildrenDirty() const {
    while (firstClean) firstClean->MarkWorldDirty();
}

void Node::LeaveCleanSiblings() const {
    if (!cleanLink) return;
    // cleanLink is the address of the pointer that leads here, either the parent's firstClean or
    // the previous sibling's nextClean, so leaving needs no search.
    if (nextClean) nextClean->cleanLink = cleanLink;
    *std::exchange(cleanLink, nullptr) = std::exchange(nextClean, nullptr);
}

void Node::FindPlace() const {
    anchor = parent && !parent->isAnchor ? parent->anchor : parent;
    place = parent ? parent->worldAxes * localPosition : localPosition;
    // Below an anchor, place starts from that anchor. Otherwise the parent's place is added, so
    // both share the parent's anchor.
    if (anchor != parent) place += parent->place;
}

// Expects a dirty node, since a clean one would be linked into the parent's list twice.
void Node::UpdateWorldMatrix() const {
    const glm::mat3 turn = glm::mat3_cast(localRotation);
    worldAxes = {turn[0] * localScale.x, turn[1] * localScale.y, turn[2] * localScale.z};
    if (parent) {
        if (parent->worldDirty) parent->UpdateWorldMatrix();
        worldAxes = parent->worldAxes * worldAxes;
    }
    FindPlace();
    worldDirty = false;
    ++turnVersion;
    if (!parent) return;
    cleanLink = &parent->firstClean;
    nextClean = std::exchange(*cleanLink, this);
    if (nextClean) nextClean->cleanLink = &nextClean;
}

}  // namespace engine
