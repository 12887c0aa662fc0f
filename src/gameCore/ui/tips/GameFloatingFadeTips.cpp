#include "gameCore/ui/tips/GameFloatingFadeTips.h"

#include "engine/scene/Declare.h"

namespace tyrsk {
namespace {

constexpr float kStartScale = 2;
/// The progress of a move in one second, where 1 is the whole distance. It does not depend on `moveTime`, so a move
/// that is shorter than half a second covers only a part of the distance.
constexpr float kMoveProgressPerSecond = 2;

}  // namespace

COMPONENT(GameFloatingFadeTips, TipStream) {}

COMPONENT(GameFloatingFadeTip, StreamedTip) {
    FIELD(scaleTime, moveTime, showTime, scaleRange);
}

void GameFloatingFadeTip::Start(const ShowData& data) {
    StreamedTip::Start(data);
    age = scaleStartTime = moveStartTime = 0;
    GetNode()->SetLocalScale(kStartScale);
}

bool GameFloatingFadeTip::Step(float dt) {
    if (age >= showTime) return false;
    age += dt;
    if (scaleStartTime < scaleTime) {
        ShrinkTo(scaleStartTime / scaleTime);
        scaleStartTime += dt;
    } else if (moveStartTime < moveTime) {
        ShrinkTo(1);  // shrinking may have stopped just before the final size
        FloatTo(moveStartTime * kMoveProgressPerSecond);
        moveStartTime += dt;
    }
    return true;
}

void GameFloatingFadeTip::ShrinkTo(float progress) {
    const Vec3 scale = Vec3(kStartScale) - scaleRange * floatingCurve.Evaluate(progress);
    GetNode()->SetLocalScale({scale.x, scale.y, 1});
}

}  // namespace tyrsk
