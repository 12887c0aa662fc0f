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

/// One text of a TipStream, which moves away from the stream's origin and is then used again.
class StreamedTip : public BoxPart {
public:
    struct ShowData {
        int iconId = 0;  ///< 0 for none
        std::string content;
    };

    virtual void Start(const ShowData& data);
    /// False once the tip is over.
    virtual bool Step(float dt) = 0;

protected:
    explicit StreamedTip(Vec2 floatingRange) : floatingRange(floatingRange) {}

    /// Moves to the point of its way for `progress`, from 0 to 1.
    void FloatTo(float progress);

    Curve floatingCurve = Curve::Linear({{0, 0}, {1, 1}});

private:
    DECLARED(StreamedTip);

    Ref<Label> mText;
    Vec2 floatingRange;
};

/// Starts queued tips one at a time, and is active only while some are in the air.
class TipStream : public Component {
public:
    /// Once a frame, active or not.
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
