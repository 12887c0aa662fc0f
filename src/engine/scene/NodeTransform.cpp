#include <glm/gtc/quaternion.hpp>
#include <utility>

#include "engine/scene/Node.h"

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
    if (worldDirty_) return;
    if (firstClean_ && !std::exchange(isAnchor_, true)) MarkChildrenDirty();
    FindPlace();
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
    // Everything below a dirty node is already dirty.
    if (worldDirty_) return;
    worldDirty_ = true;
    LeaveCleanSiblings();
    MarkChildrenDirty();
}

void Node::MarkChildrenDirty() const {
    while (firstClean_) firstClean_->MarkWorldDirty();
}

void Node::LeaveCleanSiblings() const {
    if (!cleanLink_) return;
    if (nextClean_) nextClean_->cleanLink_ = cleanLink_;
    *std::exchange(cleanLink_, nullptr) = std::exchange(nextClean_, nullptr);
}

void Node::FindPlace() const {
    anchor_ = parent_ && !parent_->isAnchor_ ? parent_->anchor_ : parent_;
    place_ = parent_ ? parent_->worldAxes_ * localPosition_ : localPosition_;
    if (anchor_ != parent_) place_ += parent_->place_;
}

void Node::UpdateWorldMatrix() const {
    const glm::mat3 turn = glm::mat3_cast(localRotation_);
    worldAxes_ = {turn[0] * localScale_.x, turn[1] * localScale_.y, turn[2] * localScale_.z};
    if (parent_) {
        if (parent_->worldDirty_) parent_->UpdateWorldMatrix();
        worldAxes_ = parent_->worldAxes_ * worldAxes_;
    }
    FindPlace();
    worldDirty_ = false;
    ++turnVersion_;
    if (!parent_) return;
    cleanLink_ = &parent_->firstClean_;
    nextClean_ = std::exchange(*cleanLink_, this);
    if (nextClean_) nextClean_->cleanLink_ = &nextClean_;
}

}  // namespace engine
