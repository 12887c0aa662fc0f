#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "Zevrin.CoreModule/OrderedMap.h"
#include "engine/scene/Component.h"
#include "engine/scene/Node.h"
#include "gameBase/Prelude.h"
#include "gameCore/data/BuffList.h"
#include "gameCore/world/entity/CDirection.h"
#include "gameCore/world/entity/CEntityFwd.h"
#include "gameCore/world/entity/EntityData.h"
#include "gameCore/world/entity/LogicState.h"

namespace tyrsk {

/// Every unit on the map: role, disciple, pet, monster, NPC, resource or flying treasure. What the server says of it is
/// in EntityData. A unit that leaves is pooled and comes back as another, so keep a Ref: it reads empty from then on.
///
/// The ground is the x/z plane and figures lie on it, head to +z. So heights in the world are added to z.
class CEntity : public Component, public EntityData {
public:
    enum class ShowHpBarType : uint8_t { None, Enemy, Friend, Neutral, Mp };
    /// The kinds of dot on the small map.
    enum Marker : int8_t {
        kMarkerHidden = -1,
        kMarkerPlayer,
        kMarkerTeammate,
        kMarkerHostileRole,
        kMarkerOtherRole,
        kMarkerOwnCreature,
        kMarkerNpc,
        kMarkerMonster
    };

    static constexpr float OFF_STALLINFO = 0.1f;
    /// How long the one-off effects of skills and buffs last.
    static constexpr float kEffectSeconds = 1.5f;
    // For GetScreenPosition
    static constexpr Vec3 damagePositionOffset{0, 0.7f, 0};
    static constexpr Vec3 buffDamagePositionOffset{0.2f, 0.9f, 0};
    static constexpr Vec3 expPositionOffset{0, 0.35f, 0};

    CEntity();
    ~CEntity() override;

    // Coming and going (CEntity.cpp)

    void InitRole(GameScene* scene, const tagRemoteRoleData& data);
    /// Without a template the pet logs an error and has no look.
    void InitPet(GameScene* scene, const tagRemoteRoleData& data, const config::MonsterTmpl* tmpl);
    /// `tmpl` is not null.
    void InitMonster(GameScene* scene, const tagRemoteCreatureData& data, const config::MonsterTmpl* tmpl);
    /// False, with an error logged, when a template of the item is missing: give the unit back then.
    bool InitFaBao(int32_t pos, int32_t itemId, int32_t OwnerId);
    /// For a unit announced again: place, facing, attributes and state bits.
    void ApplyProperty(const tagRemoteRoleData& data);
    void ApplyProperty(const tagRemoteCreatureData& data);
    /// Lets go of everything, resets every field and returns to the pool.
    void OnRemoteRemoved();
    /// The same, but destroys the node.
    void DestroySelf();

    /// This unit as one of the player's own two: the steered one, or the leader who is parked while a disciple is
    /// steered. Null for all others.
    virtual CPlayerEntity* AsPlayer() { return nullptr; }
    /// Whether it acts as the player says. All others, the parked leader too, replay the server's reports.
    bool IsSteered() const;
    /// Another player's unit, or its companion, while the settings hide those. It shows nothing, and has no body.
    /// Opponents are never hidden.
    bool IsHidden() const { return hidden; }

    // Place, facing and body (CEntityBody.cpp)

    /// Under the scene's unit node, which sits at the world's origin.
    const Vec3& Position() const { return Trans->LocalPosition(); }
    const Quat& Rotation() const { return Trans->LocalRotation(); }
    /// Nothing when x and z are the present ones. A point that fails CheckPoint is ignored.
    void SetPosition(const Vec3& p);
    /// False, with a warning logged, for a point that no map could hold, such as one that is not a number.
    bool CheckPoint(const Vec3& p) const;
    /// A unit has two facings: the Down rotation for a heading in (0, 180], else the Up rotation.
    static const Quat& FacingOf(const Quat& r);
    /// The all-zero rotation changes nothing.
    void SetDirection(const Quat& r);
    void SetDirection(CDirection d);
    void SetPositionDirection(const Vec3& p, const Quat& r);
    void SetPositionDirection(float px, float pz, float dx, float dz);
    void SetPositionDirectionByModifyGround(float px, float pz, float dx, float dz);
    /// Both give the present rotation when there is nothing to look at.
    Quat GetLookAtTargetUnitDirection(int32_t targetUnitId) const;
    Quat GetLookAtPointDirection(const Vec3& point) const;
    /// For a unit whose node was moved directly.
    void OnPositionChanged(const Vec3& p);

    void SetBodySize(const config::MonsterTmpl* tmpl);
    void SetBodySize(float h, float r);
    /// From the role's record, if the client holds one.
    void SetBodyScale();
    void SetBodyScale(float s);
    void EnableCollider();
    void DisableCollider();
    void IgnoreColliderBlock(bool isIgnore);
    /// Lets the controlled unit feel the roles that it touches, which then block its path (CEntityContacts.cpp).
    void EnableRigidbody();
    virtual void OnBodySizeChanged();
    /// The width and height in cells that the template blocks; 1 by 1 without one or when its text is malformed.
    std::array<int32_t, 2> Footprint() const;

    /// 2 the top, 1 the middle, anything else the feet.
    Vec3 GetEffectPosition(int32_t buffShowEffectPosition) const;
    Vec3 GetBallisticCastPosition(int32_t startPositionType) const;
    Vec3 GetBallisticHitPosition() const;
    Vec3 GetHpBarPosition();
    Vec2 GetHpBarScreenPosition();
    /// The screen point of the figure, which a flying unit has above its position, plus `offset`.
    Vec2 GetScreenPosition(const Vec3& offset) const;
    Vec3 GetDistanceTo(const Vec3& point) const { return point - Position(); }

    // The server's reports (CEntitySync.cpp)

    void SetRemoteAttribute(int32_t attType, int32_t attValue);
    void RemoteSync(const NET_SIS_change_role_level& msg);
    void RemoteSync(const NET_SIS_change_pk_value& msg);
    void RemoteSync(const NET_SIS_role_title_change_broad& msg);
    void RemoteSync(const NET_SIS_remote_role_guild_info_change& msg);
    void RemoteSync(const NET_SIS_set_role_state& msg);
    void RemoteSync(const NET_SIS_set_state& msg);
    void RemoteSync(const NET_SIS_mutiple_remote_att_change& msg);
    void RemoteSync(const NET_SIS_single_remote_att_change& msg);
    void RemoteSync(const NET_SIS_avatar_equip_change& msg);
    void RemoteSync(const NET_SIS_avatar_equip& msg);
    /// A class that overrides this needs `using CEntity::RemoteSync`.
    virtual void RemoteSync(const NET_SIS_role_hp_change& msg);
    void UpdateLootBelong(const NET_SIS_change_creuture_adscription& msg);
    void ChangeTeamId(int32_t id);
    void ChangeSpouseId(int32_t id);

    // Behaviours (CEntityBehaviours.cpp)

    /// The main behaviour, or null.
    AbstractBehaviour* CurBev() const { return curBev; }
    /// `bev` takes over the children of the present one. If it refuses to start, the unit is left without any.
    void StartBehaviour(AbstractBehaviour* bev);
    void ResetStartBehaviour(AbstractBehaviour* bev) { StartBehaviour(bev); }
    /// Ends the present one and its children, and leaves the unit without any.
    void EndBehaviour();
    void PushBevStand(const NET_SIS_synchronize_stand& msg);
    void PushBevStand(const Vec3& p, const Quat& r);
    void PushBevStandOtherPlayerRole(const Vec3& p, const Quat& r) { PushBevStand(p, r); }
    void PushBevMove(const NET_SIS_synchronize_walk& msg);
    void PushBevMove(const Vec3& p, const Quat& r, float moveTime);
    void PushBevMoveOtherPlayerRole(const Vec3& src, const Vec3& dst, const Quat& r, float moveTime, bool isWalking);
    void PushBevSpecialMove(const NET_SIS_special_move& msg);
    void PushBevDead(const NET_SIS_role_dead& msg);
    void PushBevRevive(const NET_SIS_role_revive& msg);
    void PushBevPractice();
    void OnSyncSkillCast(const NET_SIS_skill& msg);
    void PushBevCast(const NET_SIS_skill& msg);
    void InterruptSpell(const skill::NET_SIS_skill_interrupt& msg);
    /// Ends the channel of that skill that runs beside the main behaviour.
    void TryEndChildBehaviour(int32_t skillId);
    /// Flinches, unless the unit is casting or has no behaviour.
    bool TryPushInjury();
    bool IsCasting() const;
    void TrunToSkillCastDirection(const config::SkillTmpl* skill, const SkillCastParam& param);

    // Companions and automation (CEntityCompanions.cpp)

    void TryAddFaBao(int32_t id, CEntity* entity);
    CEntity* TryGetFaBao(int32_t id) const;
    void TryRemoveFaBao(int32_t id);
    int32_t GetFaBaoCountByType(int32_t type) const;
    /// How many companions of that type there are up to and including the one at `pos`.
    int32_t GetFaBaoIdx(int32_t type, int32_t pos) const;
    void TryUpdateFaBaoLayer(std::string_view layer);
    void DoFaBaoUpdate(float dt);
    void PushBevFollow(int32_t followRoleId);
    void PushBeizerMoveTo(int32_t targetActorId);

    /// Does not own `nlst`, which may be null.
    void SetLogicState(LogicState* nlst);
    /// On the home map, where the client moves the disciples. Both end the present behaviour.
    void StartAutoPartrol(EntityActionState state);
    void StartWork(EntityWorkState state);
    void StartFaBaoAction(FaBaoActionState state);
    void ChangeFaBaoToBattle(int32_t targetActorId);

    // Buffs (CEntityBuffs.cpp)

    void InitBuffList(std::span<const tagBuffMsgInfo> data);
    void AddBuff(const tagBuffMsgInfo& buff);
    /// Removes every entry of that template.
    void RemoveBuff(int32_t buffTmplId);
    void UpdateBuff(const tagBuffMsgInfo& buff);
    void ClearBuffList();
    const BuffList& GetBuff() const { return buffList; }
    bool ExistedBuff(int32_t buffGroupId) const;
    /// Works out the tint from the buffs and the see-through cell.
    void RefreshBuffShow();
    /// "r|g|b|a", each 0 to 255; all zero for fewer parts.
    static Color DecodeParamToColor(std::string_view param);
    /// Walking through walls. Only a buff of the controlled unit lifts them on the walk grid.
    void RefreshIgnoreBlockState(int32_t buffSpecialEffect, std::string_view buffSpecialEffectValue, bool bAdd);
    void SetLocalState(int32_t state) { dwLocalState |= state; }
    void ClearLocalState(int32_t state) { dwLocalState &= ~state; }

    // The overhead label and the stall sign (CEntityLabel.cpp)

    void ShowHeadInfo();
    void HideHeadInfo();
    void ResetHeadUiRootPos();
    void SetupHeadInfoText();
    /// The label is rebuilt in the unit's next update.
    void SetHeadInfoNameDirty() { isHeadInfoNameDirty = true; }
    void SetHeadInfoTittleDirty() { isHeadInfoTittleDirty = true; }
    void TrySetupActorName();
    void TrySetupRankName();
    void TrySetupSpouseName();
    void TrySetupGuildName();
    std::string GetRankName() const;
    std::string GetHeadNameText() const;
    std::string GetHeadTittleText() const;
    /// Where chat bubbles hang; null without a label.
    Node* PopMsgPoint() const { return popMsgPoint.Get(); }

    void ShowStallInfo();
    void HideStallInfo();
    void SetStallName(std::string_view name);
    Vec2 GetStallTittleScreenPosition() const;

    // The frame (CEntityFrame.cpp), clicks and sounds (CEntityClicks.cpp)

    void OnSceneUpdate(float dt, const GameSceneFrameUpdatedData& fud);
    virtual void OnClicked(const PointerEvent& event, const Vec3& point);
    virtual void OnDrag(const PointerEvent&) {}
    virtual void OnEndDrag(const PointerEvent&) {}
    void OnClickedByScreenTouch();
    void OnClickedByMouseLeftButton();
    void OnClickedByMouseRightButton();
    void TryOpenMyNpcView();
    void TryOpenTalkDialog() { TryOpenMyNpcView(); }
    void PlayNpcAudio();
    void PlaySkillAudio(const config::SkillTmpl* skill);
    void PlayDeadAudio();
    /// A one-off effect on this unit; nothing for an empty string.
    void PlayBriefEffect(std::string_view effect);

    /// One of Marker.
    int8_t GetShowTypeInSmallMap();
    ShowHpBarType GetShowTypeHpBar();
    void ShowHpBar() { isShowHpBar = true; }
    void HideHpBar() { isShowHpBar = false; }
    void SetOffHpBar(float off) { off_bar = off; }
    bool IsCanbePlayerAutoSelectEnemy() const;
    bool IsMonsterLootBelongToPlayer() const;

    /// The unit's own node and the look on it; both last as long as the unit.
    Node* Trans = nullptr;
    GameAvatar* avatar = nullptr;
    Ref<GameScene> Scene;
    /// A companion's host.
    Ref<CEntity> Owner;
    /// Companions by equipment position. They are not among the scene's units: their host updates them.
    OrderedMap<int32_t, Ref<CEntity>> FabaoDic;
    BuffList buffList;
    Ref<HeadText> headInfo;
    Ref<SceneStallInfo> stallInfo;
    Ref<Node> headUIRoot;
    Ref<Node> popMsgPoint;
    /// Null until first enabled.
    CapsuleCollider* mCapsuleCollider = nullptr;

protected:
    /// An override of either calls this one.
    void OnCreate() override;
    void OnDestroy() override;

    /// The skill behind a change of HP, or null. Plays its effect on this unit unless the settings hide it.
    const config::SkillTmpl* PlayHitEffect(const NET_SIS_role_hp_change& msg);
    /// Starts a buff's looping effect if this unit is among those that show it.
    void PlayBuffEffectIfVisible(const config::BuffTmpl& tmpl, float duration);
    /// The scene's controlled unit, or null.
    CPlayerEntity* Player() const;
    /// The first behaviour of a unit that is on its way to `destination`, as its state asks for.
    void InitBehaviour(const Vec3& destination);
    /// The walk grid lets the controlled unit through what its flight and its buffs say.
    void SyncWallRule();

    /// Only for the player's family.
    std::unique_ptr<AutoUseItemRules> autoUse;

private:
    /// The cells that a touching role blocks, remembered since the unit may be gone when the contact ends.
    struct RoleBlock {
        const Collider* body;
        Vec3 position;
        int32_t width, height;
    };

    void InitRoleLike(GameScene* scene, const tagRemoteRoleData& data);
    void CopyRoleRecord(const tagRemoteRoleData& data);
    void InitMonsterLook(const config::MonsterTmpl& tmpl);
    void ShowLook();
    template <class Record>
    void ApplyRecord(const Record& data, const Vec3& destination);
    void SetStateBits(int32_t state);
    void Release();
    void StartBehaviourMove(const Vec3& destination);
    void DiscardBehaviour();
    FaBaoAction& CompanionAction();
    void RunBehaviourAndLogic(float dt);
    void ApplyFrameChanges(const GameSceneFrameUpdatedData& fud);
    void RefreshHidden();
    bool IsOpponent() const;
    void SetHidden(bool hide);
    void RefreshCollider();
    void AnswerClick(bool attack);
    void SetInAlphaZone(bool inZone);
    bool IsAlphaAt(const Vec3& p) const;
    GameTilemap* Grid() const;
    void OnTriggerEnter(Collider* other);
    void OnTriggerExit(const Collider* other);
    void SetName(std::string& field, std::string_view text);
    std::string RoleNameText() const;
    std::string CreatureNameText() const;
    void AppendGuildLine(std::string& text) const;
    void PlaySound(std::string_view name) const;
    void PlaySound(int32_t id) const;
    void ShowHpChange(const NET_SIS_role_hp_change& msg, const config::SkillTmpl* skill);

    AbstractBehaviour* curBev = nullptr;
    LogicState* logicState = nullptr;
    std::unique_ptr<FaBaoAction> logicStateFaBao;
    std::unique_ptr<ActorAction> logicStateAction;
    std::unique_ptr<ActorWork> logicStateWork;
    std::vector<RoleBlock> otherRoleBlockPositions;
    bool hidden = false;
};

}  // namespace tyrsk
