#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "gameCore/ui/tips/PointerTips.h"

namespace engine {
class Label;
}

namespace tyrsk {

enum class WorldAttrType : int32_t { None, WorldTime, SelfTime };

/// Shows an attribute of the world by name and value.
class WorldDataAttrEntry : public FloatInfo {
public:
    virtual void InitComponent(WorldAttrType) {}
    virtual std::string GetFormatName() const { return "Null"; }
    virtual std::string GetFormatValue() const { return "Null"; }
    virtual void Refresh() { UpdateShow(); }
    virtual void UpdateShow() {}

    WorldAttrType attrType = WorldAttrType::None;
    Ref<Label> uiAttrName;
    std::vector<Ref<Label>> uiAttrValues;

protected:
    /// If this is true, OnUpdate calls UpdateShow once after about half a second, and resets this.
    bool refreshPending = false;

private:
    static constexpr float kUpdateFrequency = 0.5f;

    void OnUpdate() override;

    float curTime = 0;
};

/// Shows the date of the clan's clock. Reads the date when the label is enabled.
class WorldAttrLabel : public WorldDataAttrEntry {
public:
    void InitComponent(WorldAttrType) override;
    std::string GetFormatName() const override;
    std::string GetFormatValue() const override;
    /// With several value labels, each shows one part of the value. "&" separates the parts.
    void UpdateShow() override;

    static std::string GetWorldTime(int64_t days);

private:
    void OnEnable() override;

    std::string attrName, attrValue;
};

}  // namespace tyrsk
