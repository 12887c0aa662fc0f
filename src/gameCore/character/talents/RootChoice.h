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

/// The spirit roots chosen for a leader, at first the five basic ones. There is always one element at least; a special
/// element stands alone, and so does the element of a heavenly root.
class RootChoice {
public:
    RootChoice();

    /// An index is a ReikiRootElement::Element, of which the first is the heavenly mark.
    bool Has(int idx) const { return flags.at(size_t(idx)); }
    bool Offers(int idx) const;
    void Change(int idx, bool selected);

    /// In ascending order, without the heavenly mark.
    std::vector<int32_t> Elements() const;
    /// The key of RoleSpiritRoot.
    int32_t Kind() const;
    int32_t Merits() const;
    /// Such as "金木双灵根 30".
    std::string Describe(int32_t cost) const;

private:
    std::array<bool, ReikiRootElement::ReikiRootName.size()> flags{};
};

/// What a ReikiRootItem tells the step or window around it.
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
