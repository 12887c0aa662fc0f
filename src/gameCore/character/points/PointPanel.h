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

// Distributing attribute points, for the player's role and for pets.

namespace tyrsk {

struct BaseRoleSync;

/// The number of attributes on which points can be spent. They are the first ones of ActorAttrType.
inline constexpr int32_t kPrimaryAttributes = 6;

/// A page on which the player distributes points. The points are temporary at first: the rows show their effect, and
/// the page keeps them until ClearTemporaryAddPointAttr is called.
class PointPanel : public Redrawable {
public:
    /// The role whose attributes are shown, or null.
    virtual const BaseRoleSync* Subject() const = 0;
    /// Redraws all PointPanelRow components of the page.
    void RefreshEntries();

    /// The next two functions return false when they change nothing.
    bool IncreaseTemporaryAddPointAttr(int32_t attType);
    bool DecreaseTemporaryAddPointAttr(int32_t attType);
    /// Limits `attValue` to the available points, and returns the value that was set.
    int32_t TryChangeTemporaryAddPointAttr(int32_t attType, int32_t attValue);
    void ClearTemporaryAddPointAttr();

    int32_t FreePoints() const;
    int32_t GetTemporaryAddPointRemaindPointNum() const { return FreePoints() - TemporaryTotal(); }
    /// The highest number of points that the player could give to this attribute.
    int32_t GetAllocableTemporaryAddPointRemaindPointNum(int32_t attType) const;
    int32_t TemporaryPoints(int32_t attType) const;
    /// The amount by which the temporary points would change this attribute.
    int32_t Preview(int32_t attType) const;

protected:
    DECLARED(PointPanel);
    /// Sends the temporary points. Does nothing when there are none, or while the server's answer to the last request
    /// is missing. Removing all temporary points also ends this wait. `heroId` 0 is the player's role.
    void SendPoints(int32_t heroId);

private:
    void OnUpdate() override;
    bool CanSendPoints() const;
    void ResetTemporaryShowAttr();
    void PreviewTemporaryPoints();
    /// Removes temporary points that the role no longer has.
    void TakeBackMissingPoints();
    int32_t TemporaryTotal() const;

    Ref<Control> ensureButton;
    std::array<int32_t, kPrimaryAttributes> temporaryAddPointAttr{};
    std::map<int32_t, int32_t> temporaryShowAttr;
    /// The connection on which the last points were sent, until the server reports the result.
    std::weak_ptr<NetClient> askedOn;
};

class PointPanelRow : public Component {
public:
    virtual void Refresh() = 0;
};

/// One attribute. Empty when the panel's role does not have it.
class PointPanelEntry : public PointPanelRow {
public:
    void Refresh() override;

    Ref<Label> attrText;
    int32_t attrType = 0;

protected:
    virtual std::string TextOf(const BaseRoleSync& role) const = 0;
    PointPanel& DataPanel() const;
};

/// Also shows how the temporary points would change the attribute. A click explains the attribute.
class AttPreviewEntry : public PointPanelEntry, public ClickHandler {
protected:
    /// The text for an attribute that needs no special format.
    virtual std::string GenerateAttString(const BaseRoleSync& role, int32_t change) const;

private:
    std::string TextOf(const BaseRoleSync& role) const override;
    void OnPointerClick(const PointerEvent& event) override;
};

/// A primary attribute, optionally with buttons and a slider.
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

/// Edits the plan by which the server distributes new points automatically.
class AutoPointPanel : public Component {
public:
    static constexpr uint8_t AUTO_POINT_NUM = kPrimaryAttributes;
    using Plan = std::array<uint8_t, AUTO_POINT_NUM>;

    void Hide() { SetActive(false); }
    bool IncreaseTemporaryAutoPointAttr(int32_t attType);
    bool DecreaseTemporaryAutoPointAttr(int32_t attType);

protected:
    /// The plan that is stored on the server.
    virtual Plan StoredPlan() const = 0;
    /// Discards the changes and shows the stored plan.
    void Revert();
    /// Does nothing when the plan is unchanged. `heroId` 0 is the player's role.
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

/// Shows the text with the key `<topic>_<number>` at the pointer, unless it is blank.
void ExplainAt(const PointerEvent& event, const char* topic, int32_t number);

}  // namespace tyrsk
