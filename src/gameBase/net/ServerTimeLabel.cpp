#include "Zevrin.CoreModule/Format.h"
#include "engine/scene/Declare.h"
#include "engine/scene/Time.h"
#include "engine/ui/Label.h"
#include "gameBase/net/ServerTime.h"

namespace tyrsk {

/// Shows the local time, corrected by the server's clock, in the label of its node.
class ServerTimeLabel : public Component {
public:
    float updateGapSeconds = 60;

private:
    void OnCreate() override { showTextRich = GetNode()->Get<Label>(); }

    void OnUpdate() override {
        updateWait -= Time::Delta();
        if (updateWait >= 0) return;
        updateWait = updateGapSeconds;
        RefreshText();
    }

    void RefreshText() {
        if (showTextRich) showTextRich->SetText(Format("{0:t}", ServerTime::Instance().GetLocalTime()));
    }

    Ref<Label> showTextRich;
    float updateWait = 0;
};

COMPONENT(ServerTimeLabel, Component) {
    FIELD(updateGapSeconds);
}

}  // namespace tyrsk
