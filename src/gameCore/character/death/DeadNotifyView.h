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

/// Tells how the controlled role died and offers the ways to revive it.
class DeadNotifyView : public GameView {
public:
    /// `killer` may be null. Without `isNormalRelive` the two revivals of a siege are offered. Nothing without GameUI.
    static void Open(const CEntity* killer, bool isNormalRelive, std::string_view appendInfo = {});
    /// Comes back after a refusal, and goes with a revival that somebody else has brought about.
    static void OnReviveAnswered(bool isStillDead);
    /// Opens the notice if the rebirth does not revive the leader: a life record has suppressed it until now.
    static void OnRebirthRequested();

private:
    DECLARED(DeadNotifyView);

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
