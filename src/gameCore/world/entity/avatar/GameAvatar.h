#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Node.h"
#include "gameBase/Prelude.h"
#include "gameCore/world/entity/avatar/GameAvatarData.h"

namespace engine {
class Animator;
struct AnimId;
class Renderer;
class SkeletonAnimation;
}  // namespace engine

namespace tyrsk {

struct BaseRoleSync;
class CEntity;
class GameAvatarConfig;

/// The look of one unit, or of a preview in a window (`<AvatarView>`): a base model and the parts attached to it, each
/// an object of the archive "units/{id}" from ABObjectPool.
///
///     avatar->InitMonsterAvatar(tmpl->modelId);  // says what is wanted
///     avatar->UpdateAllReplacement();            // starts the loads
///
/// Parts that arrive are held back until no slot is loading, so a half-built body is never seen. Everything may be
/// called while there is no model.
class GameAvatar : public Component {
public:
    static constexpr int kReplacementSlotBaseModel = 0;
    static constexpr int kReplacementSlotMount = 1;
    static constexpr int kReplacementSlotWeapon = 2;
    static constexpr int kReplacementSlotCloth = 3;
    /// A flying treasure is no part of the model: it becomes a companion of the host unit.
    static constexpr int kReplacementSlotFaBao1 = 4;
    static constexpr int kReplacementSlotFaBao2 = 5;
    static constexpr int kReplacementSlotFaBao3 = 6;
    static constexpr int kReplacementSlotFaBao4 = 7;
    static constexpr int kReplacementSlotFaBao5 = 8;
    static constexpr int kReplacementSlotCount = GameAvatarData::kSlotCount;
    /// A treasure's equipment position is its slot plus this.
    static constexpr int kFaBaoEquipPosOffset = 14;

    // Bits of `buffEffectFlag`.
    static constexpr int32_t kShowEffectChangeColor = 2;
    static constexpr int32_t kShowEffectPetrify = 4;
    static constexpr int32_t kIgnoreBlock = 16;

    enum AnimLayer { MoveLayer, ActLayer, HurtLayer };
    enum class ActPose { ActAttack, ActCast, ActMeditation, ActCollection, ActMining, ActFly };
    enum class AttackPose { Attack1, Attack2, Attack3 };
    enum class CastPose { Cast1, Cast2, Cast3 };
    /// `Dead` falls down; `Death` is found lying.
    enum class HurtState { None, Hurt, Dead, Death };
    enum class PlayingState : int8_t { error = -1, outState, inState };
    enum class AnimState {
        None = -1,
        Idle,
        Relax,
        Run,
        Injury,
        Dead,
        Pos,
        Walk,
        Stun = 13,
        KnockDown,
        Cast,
        EnterScene = 21,
    };

    // What to show (GameAvatarLook.cpp). These say what is wanted and load nothing.

    /// Without `ae` the slots keep their parts.
    void InitAvatarData(const BaseRoleSync& roleData, const tagAvatarEquipBase* ae);
    void InitAvatarData(uint8_t sex, const tagAvatarEquipBase& ae, std::span<const int16_t> appearance);
    /// `avd` holds item ids by slot.
    void InitAvatarData(uint8_t sex, std::span<const int32_t> avd, int32_t prof);
    void InitAvatarData(uint8_t sex, const RoleCreateAvatar& ae);
    void InitAvatarData(const RoleCreateAvatar& ae);
    void InitAvatarData(const team::NET_SIS_role_state_to_team& data);
    void InitMonsterAvatar(int32_t modelId, std::span<const int16_t> appearance = {},
                           GameAvatarData::EquipTable carryEquips = {});
    void UpdateAvatarData(const tagAvatarEquipBase& ae);
    void UpdateAvatarData(const tagEquipDisplay& ae);
    /// From the equipment that one of the player's roles wears. Takes effect with the next SetupByAvatarData.
    void UpdateAvatarData(int32_t roleId);
    void UpdateAvaterAge(int32_t age) { avatarData.InitAge(age); }
    /// Makes the wanted parts, the skin and the weapon's animations follow `avatarData`.
    void SetupByAvatarData();
    int32_t GetDisplayReplacement(int pos) const { return avatarData.GetDisplayReplacement(pos); }

    void ShowBuffEffect(int32_t flag, const Color& color);
    void ClearBuffEffectShow() { ShowBuffEffect(0, Color()); }
    void RefreshBuffEffectShow();
    /// A hidden avatar is not drawn, but goes on loading and animating. Cheap to repeat.
    void SetHidden(bool isHidden);
    bool IsHidden() const { return hidden; }

    // Slots (GameAvatar.cpp)

    void SetRemoteReplacement(int pos, int32_t replacementId);
    /// Gives up the slot's part and asks for the wanted one. True when that started something.
    bool TryUpdateReplacement(int pos);
    /// Starts at most one slot.
    bool UpdateOnceReplacement();
    void UpdateAllReplacement();
    /// Loads the slot again even if it holds the wanted part.
    void ResetReplacement(int pos);
    /// The pool's answer. True when the avatar keeps the object.
    bool OnReplacementObjectLoadOk(Node* object, int pos, int32_t replacementId);
    void ClearRemoteData();
    /// The loads in flight will be declined.
    void ClearLoadingData();
    void ReleaseReplacement(int idx);
    /// Also drops the tint and the loads in flight. What is wanted stays.
    void ReleaseAllModels();
    /// Back to the state of a new avatar.
    void ClearAll();

    bool IsLoading() const;
    /// The part that a slot holds, or 0.
    int32_t ShownReplacement(int pos) const { return slots.at(size_t(pos)).shown; }
    Node* ReplacementObject(int pos) const { return slots.at(size_t(pos)).object.Get(); }
    bool IsBaseModelSupportBodyPart() const { return IsSkeletonBaseModel(slots[0].shown); }
    static bool IsSkeletonBaseModel(int32_t baseModelId) { return baseModelId > 0 && baseModelId < 1000; }

    // Flight and places (GameAvatarFlight.cpp)

    /// Takes the unit's ES_ bits, of which only flying matters. Cheap to repeat.
    void SetState(int32_t state);
    void SetFlyByState();
    /// The sorting layer of the whole model.
    void SetLayer(std::string_view layerName);
    void SetRotationData(const Quat& r) { avatarRotation = r; }
    float bodyScale() const;
    /// Null, or the avatar's own position, when the model has no place for the slot.
    Node* GetAttachTransform(int pos) const;
    Vec3 GetAttachPosition(int pos) const;
    /// 1 is the middle of the body, 2 its top, anything else its feet.
    Vec3 GetBuffEffectPosition(int kind) const;
    Vec3 GetBallisticCastPosition(int startPositionType) const;
    Vec3 GetBallisticHitPosition() const;
    /// Those of the body and of what it holds.
    std::span<const Ref<Renderer>> BodyRenderers();
    bool IsSeeThrough() const { return buffEffectFlag & kShowEffectChangeColor && buffColor.a < 1; }
    /// What the next frame of a walking unit will read (Prefetch.h).
    void PrefetchModel() const;

    // Animation (GameAvatarAnimation.cpp). The avatar is the only writer of its animator's parameters.

    void SetAnimateMoveState(float x, float y);
    void PlayMoveAnim(bool isWalking, bool isFlying);
    void StopMoveAnim(bool isFlying);
    void SetFlyState(bool isFlying);
    void SetAnimateActState(bool bAct, ActPose actValue, AttackPose attackValue);
    void SetAnimateHurtState(HurtState value);
    /// Takes the meditation pose if the ES_ bits ask for it.
    void InitAnimByAnimState(int32_t dwState);
    /// True also when the layer is in another state.
    bool IsPlayingFinished(const AnimId& stateHash, int layerIndex) const;
    /// Whether the layer's state, whichever it is, has yet to reach its end; `error` without an animator.
    PlayingState GetPlayingState(float& normalizedTime, int layerIndex) const;
    void SetAnimSpeed(float speed);
    void ResetAnimSpeed() { SetAnimSpeed(1); }
    /// Leaves the animator alone.
    void ResetAnim();
    bool IsBaseModelSupportBodyWeaponAnimator() const;
    void ApplyWeaponTypeAnimatorController();
    void SetupWeaponTypeByAvatarData();

    GameAvatarData avatarData;
    /// Empty until the body has been put in place.
    Ref<Node> baseModel;
    float bodyHeight = 1.1f;
    int32_t buffEffectFlag = 0;
    Color buffColor;
    float animPlaySpeed = 1;
    AnimState currentAnimState = AnimState::None;
    int32_t currentWeaponType = -1;
    Quat avatarRotation = kNoRotation;

private:
    struct Slot {
        int32_t wanted = 0;
        int32_t shown = 0;
        int32_t loading = 0;
        bool pending = false;  ///< has arrived and waits to be put in place
        Ref<Node> object;
    };

    static bool IsSlot(int pos) { return pos >= 0 && pos < kReplacementSlotCount; }
    static bool IsFaBaoSlot(int pos) { return pos >= kReplacementSlotFaBao1 && pos <= kReplacementSlotFaBao5; }

    void Hold(Slot& slot);
    void ApplyPending();
    void OnReplacementObjectChanged(int idx);
    void UpdateBaseModel();
    void UpdateReplacement(int idx);
    void DropBaseModel();
    void SetUpRenderers(int idx);
    int GetOrderOffset(int pos) const;
    void UpdateSkin();
    bool IsFlying() const;
    std::string_view SortingLayerName() const;
    void Lift(Node* node, float restingHeight);
    Node* HeadRoot() const;
    Vec3 PositionOf(const Node* place) const;

    // The host unit's side (GameAvatarHost.cpp)
    CEntity* hostEntity() const;
    void FitToHost();
    void SetFabaoState(int idx);
    void RemoveFaBao(int idx);
    void SetCompanionsLayer(std::string_view layerName);

    std::array<Slot, kReplacementSlotCount> slots;
    Ref<Animator> baseModelAnimator;
    Ref<SkeletonAnimation> baseModelSkeleton;
    Ref<GameAvatarConfig> baseModelAvatarConfig;
    std::vector<Ref<Renderer>> bodyRenderers;
    Ref<Node> searchedModel;
    uint32_t searchedVersion = 0;
    int32_t dwAvaterState = 0;
    bool showFlyProcess = false;  ///< the next lift slides
    bool hidden = false;
};

}  // namespace tyrsk
