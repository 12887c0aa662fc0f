#pragma once

#include <deque>
#include <string>
#include <vector>

#include "engine/scene/Curve.h"
#include "engine/ui/BoxPart.h"
#include "gameBase/Prelude.h"

namespace engine {
class Label;
}

namespace tyrsk {

/// One text of a TipStream. It moves away from the stream's origin, and is reused afterwards.
class StreamedTip : public BoxPart {
public:
    struct ShowData {
        int iconId = 0;  ///< 0 for none
        std::string content;
    };

    virtual void Start(const ShowData& data);
    /// Advances the animation. Returns false when the tip has ended.
    virtual bool Step(float dt) = 0;

protected:
    explicit StreamedTip(Vec2 floatingRange) : floatingRange(floatingRange) {}

    /// Moves the tip along its path. `progress` is from 0 to 1.
    void FloatTo(float progress);

    Curve floatingCurve = Curve::Linear({{0, 0}, {1, 1}});

private:
    DECLARED(StreamedTip);

    Ref<Label> mText;
    Vec2 floatingRange;
};

/// Shows queued tips, one new tip at a time. Deactivates itself when no tip is visible.
class TipStream : public Component {
public:
    /// Called once a frame, even while this component is inactive.
    void UpdateByGameUI(float dt);

protected:
    void Enqueue(StreamedTip::ShowData data);

private:
    DECLARED(TipStream);

    void StartNext();
    StreamedTip* Aquire();

    float showInterval = 0.5f;
    Ref<Node> tipTemplate;
    std::deque<StreamedTip::ShowData> tipQue;
    float showNextWait = 0;
    std::vector<Ref<StreamedTip>> showing;
    std::vector<Ref<StreamedTip>> idle;
};

}  // namespace tyrsk
