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

/// The cast bar, which empties as a channel or a dual cultivation runs. It stays until EndShow.
class SpellBar : public Component {
public:
    void StartShow(const config::SkillTmpl* skillTmpl, bool showCountdown);
    /// `maxTime` is in seconds; a tenth or less shows no bar.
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
