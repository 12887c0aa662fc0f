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

/// The sign above a unit that keeps a stall.
class SceneStallInfo : public Component {
public:
    bool IsFree() const { return !attach; }
    /// Shows the sign above `unit`. With null, the sign becomes free, and its previous unit no longer refers to it.
    void Show(CEntity* unit);
    void SetStallName(std::string_view name);
    void UpdatePosition();

private:
    DECLARED(SceneStallInfo);

    void OnClicked();

    Ref<Label> mText;
    Ref<CEntity> attach;
};

/// Contains all signs, free or in use. Its layout must have at least one sign, which is copied when more are needed.
class SceneStallInfoPanel : public Component {
public:
    /// Null without a HUD.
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
