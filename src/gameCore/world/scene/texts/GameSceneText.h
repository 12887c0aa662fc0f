#pragma once

#include <string_view>

#include "engine/scene/Node.h"
#include "gameBase/Prelude.h"

namespace engine {
class Label;
}

namespace tyrsk {

/// A text that rises above a unit and fades, for example the name of a skill. An inactive text is free for reuse.
class GameSceneText : public Component {
public:
    /// Shows the text at that point of its layer, and lets it rise from there.
    void Show(float pos_x, float pos_y, std::string_view str);
    void Hide() { SetActive(false); }
    void SetNameText(std::string_view nameStr);
    void SetNameTextFontColorSize(const Color& colour, int fontSize);

    Ref<Label> mText;
    /// How long the text is visible, and how far it rises in this time.
    float seconds = 1;
    float rise = 40;

private:
    void OnUpdate() override;
    void Place(float progress);

    Vec2 start{};
    float age = 0;
};

/// The layer of the interface that contains these texts.
class GameSceneTextPool : public Component {
public:
    /// Null without a HUD.
    static GameSceneTextPool* Instance();

    /// Both return a free text, or a new copy of the template. They return null when there is neither a free text nor a
    /// template.
    GameSceneText* Aquire();
    GameSceneText* AquireSkillText();
    /// Both show a text at a point of the screen.
    void ShowText(float scr_pos_x, float scr_pos_y, std::string_view str);
    void ShowSkillText(float scr_pos_x, float scr_pos_y, std::string_view str);

    Ref<GameSceneText> normalTextTemplate;
    Ref<GameSceneText> skillTextTemplate;
    /// The layer of the skill texts. It covers the same area as the pool's own node, which is the layer of the normal
    /// texts.
    Ref<Node> skillTrans;

private:
    void OnCreate() override;
    void ShowAt(GameSceneText* text, Vec2 screenPoint, std::string_view str) const;
};

}  // namespace tyrsk
