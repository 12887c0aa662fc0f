#pragma once

#include <cstdint>
#include <string_view>

#include "engine/scene/Routine.h"
#include "gameCore/ui/GameView.h"

namespace engine {
class Button;
class Label;
}  // namespace engine

namespace tyrsk {

class CEntity;

/// Shows how the leader died, and offers the ways to revive him. Closes itself when the leader no longer needs a
/// revival.
class DeadNotifyView : public GameView {
public:
    /// `killer` may be null. If `isNormalRelive` is false, offers the two revivals of a siege. If the leader's life has
    /// ended, opens DeathView instead, which offers the rebirth. Does nothing while the leader is alive, or without
    /// GameUI.
    static void Open(const CEntity* killer, bool isNormalRelive, std::string_view appendInfo = {});
    /// Opens the notice again after a refusal. Closes it when the role has been revived, even by another player.
    static void OnReviveAnswered(bool isRefused);
    /// Call this after a request for a rebirth. Two seconds later, opens the notice if the controlled leader is still
    /// dead and no revival is pending.
    static void OnRebirthRequested();

private:
    DECLARED(DeadNotifyView);

    void OnUpdate() override;
    void InitShow(const CEntity* killer, bool isNormalRelive, std::string_view appendInfo);
    void OnGoHomeReliveClicked();
    void OnSBSafeReliveClicked();
    void OnSBReliveClicked();
    void Revive(int32_t eType);
    Routine AwaitLife();
    Routine AwaitRebirth();

    Ref<Label> contentText;
    Ref<Button> goHomeBtn;
    Ref<Button> sbSafeBtn;
    Ref<Button> sbBtn;
};

}  // namespace tyrsk
