#include <glm/gtc/quaternion.hpp>
#include <utility>

#include "engine/scene/Node.h"
#include "engine/scene/Prefetch.h"

namespace engine {
namespace {

Vec3 Unscaled(const Vec3& vector, const Vec3& scale) {
    const auto divide = [](float value, float by) { return by == 0 ? 0 : value / by; };
    return {divide(vector.x, scale.x), divide(vector.y, scale.y), divide(vector.z, scale.z)};
}

}  // namespace

void Node::SetLocalPosition(const Vec3& position) {
    if (localPosition_ == position) return;
    localPosition_ = position;
    UpdateWorldPosition();
}

void Node::SetLocalRotation(const Quat& rotation) {
    if (localRotation_ == rotation) return;
    localRotation_ = rotation;
    MarkWorldDirty();
}

void Node::SetLocalScale(const Vec3& scale) {
    if (localScale_ == scale) return;
    localScale_ = scale;
    MarkWorldDirty();
}

Quat Node::Rotation() const {
    return parent_ ? parent_->Rotation() * localRotation_ : localRotation_;
}

Vec3 Node::WorldScale() const {
    return parent_ ? parent_->WorldScale() * localScale_ : localScale_;
}

void Node::SetPosition(const Vec3& position) {
    SetLocalPosition(parent_ ? parent_->ToLocal(position) : position);
}

void Node::SetRotation(const Quat& rotation) {
    SetLocalRotation(parent_ ? glm::conjugate(parent_->Rotation()) * rotation : rotation);
}

Vec3 Node::ToWorld(const Vec3& localPoint) const {
    return Vec3(WorldMatrix() * Vec4(localPoint, 1.0f));
}

Vec3 Node::ToLocal(const Vec3& worldPoint) const {
    Vec3 point = (parent_ ? parent_->ToLocal(worldPoint) : worldPoint) - localPosition_;
    if (localRotation_ != kNoRotation) point = glm::conjugate(localRotation_) * point;
    return Unscaled(point, localScale_);
}

void Node::ExpressIn(const Node* parent) {
    const Vec3 position = Position();
    const Quat rotation = Rotation();
    const Vec3 scale = WorldScale();
    localPosition_ = parent ? parent->ToLocal(position) : position;
    localRotation_ = parent ? glm::conjugate(parent->Rotation()) * rotation : rotation;
    localScale_ = parent ? Unscaled(scale, parent->WorldScale()) : scale;
}

void Node::MarkWorldDirty() const {
    // Everything beneath a dirty node is dirty already.
    if (worldDirty_) return;
    worldDirty_ = true;
    LeaveCleanSiblings();
    while (firstClean_) firstClean_->MarkWorldDirty();
}

void Node::LeaveCleanSiblings() const {
    if (!cleanLink_) return;
    if (nextClean_) nextClean_->cleanLink_ = cleanLink_;
    *std::exchange(cleanLink_, nullptr) = std::exchange(nextClean_, nullptr);
}

/// Most nodes that move do not turn, so their matrices need only a new last column.
void Node::UpdateWorldPosition() const {
    if (worldDirty_) return;
    world_[3] = Vec4(localPosition_, 1);
    if (parent_) {
        const Mat4& outer = parent_->world_;
        world_[3] = outer[0] * localPosition_.x + outer[1] * localPosition_.y + outer[2] * localPosition_.z + outer[3];
    }
    ++worldVersion_;
    for (const Node* child = firstClean_; child; child = child->nextClean_) {
        Prefetch<2 * kCacheLine>(child->nextClean_);
        child->UpdateWorldPosition();
    }
}

void Node::UpdateWorldMatrix() const {
    const glm::mat3 turn = glm::mat3_cast(localRotation_);
    const Mat4 local(Vec4(turn[0] * localScale_.x, 0), Vec4(turn[1] * localScale_.y, 0),
                     Vec4(turn[2] * localScale_.z, 0), Vec4(localPosition_, 1));
    world_ = parent_ ? parent_->WorldMatrix() * local : local;
    worldDirty_ = false;
    ++worldVersion_;
    if (!parent_) return;
    cleanLink_ = &parent_->firstClean_;
    nextClean_ = std::exchange(*cleanLink_, this);
    if (nextClean_) nextClean_->cleanLink_ = &nextClean_;
}

}  // namespace engine
