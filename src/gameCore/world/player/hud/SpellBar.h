#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "gameBase/Prelude.h"

namespace config {
struct SkillTmpl;
}

namespace engine {
class Image;
class Label;
}  // namespace engine

namespace tyrsk {

/// The cast bar. During a channelled skill or a joint practice, it shrinks from full to empty. It stays visible until
/// EndShow.
class SpellBar : public Component {
public:
    void StartShow(const config::SkillTmpl* skillTmpl, bool showCountdown);
    /// `maxTime` is in seconds. With 0.1 or less, the bar stays hidden.
    void StartShow(float maxTime, std::string desc, bool showCountdown);
    void EndShow() { SetActive(false); }

    Ref<Image> spellProgress;
    Ref<Label> spellName;

private:
    void OnUpdate() override;

    float maxTime = 1;
    float curTime = 0;
    bool showCountdown = false;
    std::string desc;
};

}  // namespace tyrsk
