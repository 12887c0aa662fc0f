#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "gameBase/Prelude.h"
#include "gameCore/character/talents/ReikiRootElement.h"

namespace engine {
class Label;
class Toggle;
}  // namespace engine

namespace tyrsk {

/// The spirit roots chosen for a leader, at first the five basic ones. At least one element is always chosen. A special
/// element excludes all other elements, and a heavenly root has only one element.
class RootChoice {
public:
    RootChoice();

    /// `idx` is a ReikiRootElement::Element. Sky is no element of its own, but marks a heavenly root.
    bool Has(int idx) const { return flags.at(size_t(idx)); }
    bool Offers(int idx) const;
    void Change(int idx, bool selected);

    /// The chosen elements in ascending order, without Sky.
    std::vector<int32_t> Elements() const;
    /// The root's key in RoleSpiritRoot.
    int32_t Kind() const;
    int32_t Merits() const;
    /// Such as "金木双灵根 30".
    std::string Describe(int32_t cost) const;

private:
    std::array<bool, ReikiRootElement::ReikiRootName.size()> flags{};
};

/// A ReikiRootItem finds this interface in the wizard step or window that contains the item.
class IRootSelector {
public:
    virtual void ChangeRootCount(int idx, bool selected) = 0;

protected:
    ~IRootSelector() = default;
};

/// The toggle of one root, `<RootToggle>`.
class ReikiRootItem : public Component {
public:
    void Show(const RootChoice& choice);

private:
    DECLARED(ReikiRootItem);

    void OnToggleChanged(bool isOn);

    Ref<Toggle> toggle;
    Ref<Label> elementName;
    int rootIdx = -1;
};

}  // namespace tyrsk
