#pragma once

#include <string_view>

#include "engine/scene/Node.h"
#include "gameBase/Prelude.h"

namespace engine {
class Label;
}

namespace tyrsk {

/// A word that rises over a unit and fades: the name of a buff or of a skill. It is free while it is inactive.
class GameSceneText : public Component {
public:
    /// At that point of its layer, from the start of its rise.
    void Show(float pos_x, float pos_y, std::string_view str);
    void Hide() { SetActive(false); }
    void SetNameText(std::string_view nameStr);
    void SetNameTextFontColorSize(const Color& colour, int fontSize);

    Ref<Label> mText;
    /// How long it shows, and how far it rises meanwhile.
    float seconds = 1;
    float rise = 40;

private:
    void OnUpdate() override;
    void Place(float progress);

    Vec2 start{};
    float age = 0;
};

/// The layer of the interface that holds those words.
class GameSceneTextPool : public Component {
public:
    /// Null outside the game.
    static GameSceneTextPool* Instance();

    /// A free text, or a new one; null without a template.
    GameSceneText* Aquire();
    GameSceneText* AquireSkillText();
    /// At a point of the screen, in the colour and size of the template.
    void ShowText(float scr_pos_x, float scr_pos_y, std::string_view str);
    void ShowSkillText(float scr_pos_x, float scr_pos_y, std::string_view str);

    Ref<GameSceneText> normalTextTemplate;
    Ref<GameSceneText> skillTextTemplate;
    /// Covers the same area as the pool's own node, which is the layer of the normal texts.
    Ref<Node> skillTrans;

private:
    void OnCreate() override;
    void ShowAt(GameSceneText* text, Vec2 screenPoint, std::string_view str) const;
};

}  // namespace tyrsk
