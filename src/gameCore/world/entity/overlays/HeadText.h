#pragma once

#include <cstdint>
#include <span>
#include <string_view>

#include "engine/scene/Node.h"
#include "gameBase/Prelude.h"

namespace engine {
class WorldText;
}

namespace tyrsk {

/// The rich-text label above a unit or an item on the ground.
class HeadText : public Component {
public:
    void InitShow(std::string_view nameStr, const Color& c, float fontSize, std::string_view tittleStr = {},
                  std::string_view rankStr = {});
    void SetNameTextFontColorSize(const Color& c, float fontSize);
    void SetNameText(std::string_view nameStr);
    /// The rank is kept but not shown.
    void SetRank(std::string_view rankStr);
    void SetTittle(std::string_view tittleStr);
    void Hide();
    /// Whether the label lies over the others.
    void SetRaised(bool raised);
    /// Takes the label out of its pool and hangs it under `parent`.
    void InitPosition(Node* parent, const Vec3& offset);
    /// Sets the world rotation. Cheap to repeat.
    void UpdateRotation(const Quat& r);
    /// Of labels that would cover each other, the farther ones step above the nearer.
    static void KeepApart(std::span<HeadText* const> labels);

    Ref<WorldText> mText;
    Ref<WorldText> mTittle;
    Ref<WorldText> mRank;

private:
    void OnCreate() override;
    void PlaceTittle();
    /// On the map, where it would lie without a lift.
    Rect RestingArea() const;
    void LiftTo(float height);

    Vec3 restingPlace{};
    float lift = 0;
    /// What the last UpdateRotation made sure of.
    Quat shownRotation = kNoRotation;
    uint32_t shownVersion = 0;
};

/// The scene's spare labels, which are its children. Part of `<UnitOverlays>`.
class HeadTextPool : public Component {
public:
    /// Null outside a map.
    static HeadTextPool* Instance();

    /// The same label is given again until its InitPosition has been called.
    HeadText* Aquire();
    /// Takes null.
    void Recycle(HeadText* e);

    Ref<HeadText> labelTemplate;

private:
    void OnCreate() override;
};

}  // namespace tyrsk
