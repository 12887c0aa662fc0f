#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Math.h"
#include "gameBase/Prelude.h"

namespace engine {
class Label;
}

namespace tyrsk {

class CEntity;

struct StallSignClicked {
    int32_t ownerId;
};

/// The sign over a unit that keeps a stall.
class SceneStallInfo : public Component {
public:
    bool IsFree() const { return !attach; }
    /// Null frees the sign, and its unit forgets it.
    void Show(CEntity* unit);
    void SetStallName(std::string_view name);
    void UpdatePosition();

private:
    DECLARED(SceneStallInfo);

    void OnClicked();

    Ref<Label> mText;
    Ref<CEntity> attach;
};

/// Holds all signs, free or in use. Its layout has at least one, of which more are copied.
class SceneStallInfoPanel : public Component {
public:
    /// Null outside the game.
    static SceneStallInfoPanel* Instance();

    SceneStallInfo* Aquire();
    static void Recycle(SceneStallInfo& sign) { sign.Show(nullptr); }
    void Clear();
    Vec2 ScreenPointToLocalPoint(Vec2 screenPoint) const;

private:
    void OnCreate() override;

    std::vector<Ref<SceneStallInfo>> stallList;
};

}  // namespace tyrsk
