#pragma once

#include <array>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/ui/PointerEvents.h"
#include "gameCore/ui/Redrawable.h"

namespace engine {
class Control;
class Label;
class Slider;
}  // namespace engine

namespace zevrin {
class NetClient;
}

// Spreading attribute points, which is the same for the player's role and for a pet.

namespace tyrsk {

struct BaseRoleSync;

/// The attributes that take points are the first so many.
inline constexpr int32_t kPrimaryAttributes = 6;

/// Points are first spread on the page, whose rows preview the effect, and stay there until they are cleared.
class PointPanel : public Redrawable {
public:
    /// Whose attributes are shown; null for nobody's.
    virtual const BaseRoleSync* Subject() const = 0;
    /// Redraws every PointPanelRow beneath it.
    void RefreshEntries();

    /// These two are false when they change nothing.
    bool IncreaseTemporaryAddPointAttr(int32_t attType);
    bool DecreaseTemporaryAddPointAttr(int32_t attType);
    /// Keeps to the points at hand, and gives the value that was set.
    int32_t TryChangeTemporaryAddPointAttr(int32_t attType, int32_t attValue);
    void ClearTemporaryAddPointAttr();

    int32_t FreePoints() const;
    int32_t GetTemporaryAddPointRemaindPointNum() const { return FreePoints() - TemporaryTotal(); }
    /// The most that this attribute could be given.
    int32_t GetAllocableTemporaryAddPointRemaindPointNum(int32_t attType) const;
    int32_t TemporaryPoints(int32_t attType) const;
    /// What the temporary points would change that attribute by.
    int32_t Preview(int32_t attType) const;

protected:
    DECLARED(PointPanel);
    /// Nothing while there are no temporary points, nor while the last ones await the server's report, however late it
    /// comes, unless the player takes them back. The id 0 is the player's role.
    void SendPoints(int32_t heroId);

private:
    void OnUpdate() override;
    bool CanSendPoints() const;
    void ResetTemporaryShowAttr();
    void PreviewTemporaryPoints();
    /// For points that have been lost or spent meanwhile.
    void TakeBackMissingPoints();
    int32_t TemporaryTotal() const;

    Ref<Control> ensureButton;
    std::array<int32_t, kPrimaryAttributes> temporaryAddPointAttr{};
    std::map<int32_t, int32_t> temporaryShowAttr;
    /// The connection that the server's report is awaited on.
    std::weak_ptr<NetClient> askedOn;
};

class PointPanelRow : public Component {
public:
    virtual void Refresh() = 0;
};

/// One attribute, which is blank when the panel's subject does not have it.
class PointPanelEntry : public PointPanelRow {
public:
    void Refresh() override;

    Ref<Label> attrText;
    int32_t attrType = 0;

protected:
    virtual std::string TextOf(const BaseRoleSync& role) const = 0;
    PointPanel& DataPanel() const;
};

/// With the change that the temporary points would bring. A click explains the attribute.
class AttPreviewEntry : public PointPanelEntry, public ClickHandler {
protected:
    /// For an attribute that is neither a rate nor a time.
    virtual std::string GenerateAttString(const BaseRoleSync& role, int32_t change) const;

private:
    std::string TextOf(const BaseRoleSync& role) const override;
    void OnPointerClick(const PointerEvent& event) override;
};

/// A primary attribute with its buttons and, optionally, a slider.
class AddPointEntry : public PointPanelEntry {
protected:
    virtual std::string WithPoints(int32_t value, int32_t added) const = 0;

private:
    DECLARED(AddPointEntry);

    void Refresh() override;
    std::string TextOf(const BaseRoleSync& role) const override;
    void SetSliderValue(int32_t curValue, int32_t maxValue);
    void OnAddClicked() { DataPanel().IncreaseTemporaryAddPointAttr(attrType); }
    void OnDelClicked() { DataPanel().DecreaseTemporaryAddPointAttr(attrType); }
    void OnSliderValueChanged(float value);

    Ref<Slider> slider;
    Ref<Control> addButton, delButton;
};

class AutoPointEntry : public Component {
public:
    void OnAddClicked();
    void OnDelClicked();

    Ref<Label> attrText;
    Ref<Control> addButton, delButton;
    int32_t attrType = 0;
};

/// Edits the plan by which the server spends new points.
class AutoPointPanel : public Component {
public:
    static constexpr uint8_t AUTO_POINT_NUM = kPrimaryAttributes;
    using Plan = std::array<uint8_t, AUTO_POINT_NUM>;

    void Hide() { SetActive(false); }
    bool IncreaseTemporaryAutoPointAttr(int32_t attType);
    bool DecreaseTemporaryAutoPointAttr(int32_t attType);

protected:
    /// The plan that the server holds.
    virtual Plan StoredPlan() const = 0;
    /// Goes back to that plan.
    void Revert();
    /// Nothing when it is that plan. The id 0 is the player's role.
    void SendPlan(int32_t heroId) const;

private:
    DECLARED(AutoPointPanel);

    int32_t GetTotalAllocAutoPointNum() const;
    bool IsNeedSave() const { return temporaryAutoPointAttrValues != StoredPlan(); }
    void RefreshUI();
    void OnUpdate() override;

    Ref<Label> totalAllocInfoText;
    Ref<Control> saveButton;
    std::vector<Ref<AutoPointEntry>> addPointEntries;
    Plan temporaryAutoPointAttrValues{};
};

/// Shows the text of the key `<topic>_<number>` at the pointer, unless it is blank.
void ExplainAt(const PointerEvent& event, const char* topic, int32_t number);

}  // namespace tyrsk
