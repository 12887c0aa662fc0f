#pragma once

#include "gameCore/ui/tips/TipStream.h"

namespace tyrsk {

/// Shows short texts that appear at double size, shrink, rise a little and then stay until they disappear.
class GameFloatingFadeTips : public TipStream {
public:
    void Show(std::string info) { Enqueue({0, std::move(info)}); }
};

class GameFloatingFadeTip : public StreamedTip {
public:
    GameFloatingFadeTip() : StreamedTip({0, 150}) {}

    void Start(const ShowData& data) override;
    bool Step(float dt) override;

private:
    DECLARED(GameFloatingFadeTip);

    void ShrinkTo(float progress);

    // The durations of shrinking, of rising and of the whole tip, in seconds.
    float scaleTime = 0.3f;
    float moveTime = 0.3f;
    float showTime = 2;
    Vec3 scaleRange{1};

    // The elapsed seconds of the three durations above.
    float scaleStartTime = 0;
    float moveStartTime = 0;
    float age = 0;
};

}  // namespace tyrsk
