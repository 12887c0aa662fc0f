#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "gameCore/data/ActorAttrType.h"
#include "gameCore/ui/tips/PointerTips.h"

namespace engine {
class Image;
class Label;
}  // namespace engine

namespace tyrsk {

class StateImage;
struct BaseRoleSync;

/// A widget that shows one attribute of a role.
class ActorDataAttrEntry : public FloatInfo {
public:
    /// Runs UpdateShow that many times, `updateFrequency` seconds apart and shown or not; for ever when negative.
    virtual void SetRefreshCount(int32_t count);
    virtual void InitComponent(const std::shared_ptr<BaseRoleSync>& /*roleInfo*/) {}
    virtual std::string GetFormatName() const { return "Null"; }
    virtual std::string GetFormatValue() const { return "Null"; }
    virtual void Refresh();
    virtual void UpdateShow() {}

    ActorAttrType attrType = ActorAttrType::None;
    // Each may be empty.
    Ref<Label> uiAttrName;
    std::vector<Ref<Label>> uiAttrValues;
    Ref<StateImage> stateImg;
    Ref<Image> icon;
    int32_t updateCount = 0;
    float updateFrequency = 1;

private:
    void OnEnable() override { RefreshAndWait(); }
    void RefreshAndWait();

    bool waiting = false;
};

/// The building block of the role pages. It explains its attribute while it is pressed. With a single value, an image
/// named "stateimage" beside that becomes its bar.
///
///     <Stat component="ActorAttrLabel" attrType="MaxHP" label="气血" valueBind="uiAttrValues"/>
class ActorAttrLabel : public ActorDataAttrEntry {
public:
    /// Has every label at or beneath `page` show the role.
    static void ShowAll(const Node* page, const std::shared_ptr<BaseRoleSync>& role);

    /// Null changes nothing.
    void InitComponent(const std::shared_ptr<BaseRoleSync>& role) override;
    std::string GetFormatName() const override;
    std::string GetFormatValue() const override;
    void UpdateShow() override;

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;

private:
    void ShowState();
    void ShowParts();
    void ShowBar();

    std::string attrName;
    std::string attrValue;
    std::shared_ptr<BaseRoleSync> roleInfo;
};

}  // namespace tyrsk
