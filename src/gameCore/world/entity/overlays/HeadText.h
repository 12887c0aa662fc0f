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
    /// Stores the rank, which is never shown.
    void SetRank(std::string_view rankStr);
    void SetTittle(std::string_view tittleStr);
    void Hide();
    /// A raised label is drawn over the others.
    void SetRaised(bool raised);
    /// Moves the label from its pool to `parent`.
    void InitPosition(Node* parent, const Vec3& offset);
    /// Sets the world rotation. Does nothing when the rotation is already right.
    void UpdateRotation(const Quat& r);
    /// If two labels would overlap, moves the upper one up until they do not.
    static void KeepApart(std::span<HeadText* const> labels);

    Ref<WorldText> mText;
    Ref<WorldText> mTittle;
    Ref<WorldText> mRank;

private:
    void OnCreate() override;
    void PlaceTittle();
    /// The label's area on the map when it is not lifted.
    Rect RestingArea() const;
    void LiftTo(float height);

    Vec3 restingPlace{};
    float lift = 0;
    /// The rotation and the node's TurnVersion after the last UpdateRotation.
    Quat shownRotation = kNoRotation;
    uint32_t shownVersion = 0;
};

/// The scene's unused labels, which are the children of its node. Part of `<UnitOverlays>`.
class HeadTextPool : public Component {
public:
    /// Null outside a map.
    static HeadTextPool* Instance();

    /// Returns the same label again until its InitPosition has been called.
    HeadText* Aquire();
    /// `e` may be null.
    void Recycle(HeadText* e);

    Ref<HeadText> labelTemplate;

private:
    void OnCreate() override;
};

}  // namespace tyrsk
