/*
 * Holds the rules for combining spirit roots and the toggles that edit them. A toggle reports a
 * click to the enclosing IRootSelector, and Show later copies the state of a RootChoice back into
 * the toggle. The flags are the only state; kind, price and description are derived from them.
 */
#include "gameCore/character/talents/RootChoice.h"

#include "Zevrin.CoreModule/Format.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "gameConfigs/tables/RoleSpiritRoot.h"

namespace tyrsk {

using namespace ReikiRootElement;

RootChoice::RootChoice() {
    for (int i = Metal; i <= Earth; ++i) flags[size_t(i)] = true;
}

// Sky and the special elements are offered only while exactly one element is chosen. With metal
// and wood chosen, only the five basic ones remain.
bool RootChoice::Offers(int idx) const {
    return IsBasic(idx) || Elements().size() == SingleRoot;
}

// Selecting a special element, or any element of a heavenly root, replaces the others; selecting a
// basic one otherwise removes only special ones. Deselecting the last element is undone, and Sky
// is dropped when several elements are chosen.
void RootChoice::Change(int idx, bool selected) {
    if (selected && idx != Sky) {
        const bool alone = flags[Sky] || !IsBasic(idx);
        for (int other = Metal; other <= Light; ++other) {
            if (alone || !IsBasic(other)) flags[size_t(other)] = false;
        }
    }
    flags.at(size_t(idx)) = selected;
    if (Elements().empty()) flags[size_t(idx)] = true;
    if (Elements().size() > SingleRoot) flags[Sky] = false;
}

std::vector<int32_t> RootChoice::Elements() const {
    std::vector<int32_t> elements;
    for (int i = Metal; i <= Light; ++i) {
        if (Has(i)) elements.push_back(i);
    }
    return elements;
}

// The count doubles as the table key: metal and wood give 2, DoubleRoot. Sky takes precedence,
// because its single element would otherwise give SingleRoot.
int32_t RootChoice::Kind() const {
    return flags[Sky] ? SpecialRoot_Sky : int32_t(Elements().size());
}

int32_t RootChoice::Merits() const {
    const auto* kind = config::RoleSpiritRoot::Find(Kind());
    return kind ? kind->costMerit : 0;
}

std::string RootChoice::Describe(int32_t cost) const {
    return Format("{0}{1} {2}", NamesOf(Elements()), ReikiRootTypeName[size_t(Kind())], cost);
}

COMPONENT(ReikiRootItem, Component) {
    FIELD(toggle, elementName, rootIdx);
    HANDLER(OnToggleChanged);
}

void ReikiRootItem::Show(const RootChoice& choice) {
    SetActive(choice.Offers(rootIdx));
    elementName->SetText(ReikiRootElement::NameOf(rootIdx));
    // Set silently, so that displaying the choice does not report a click.
    toggle->SetOnSilently(choice.Has(rootIdx));
}

void ReikiRootItem::OnToggleChanged(bool isOn) {
    GetNode()->FindInParents<IRootSelector>()->ChangeRootCount(rootIdx, isOn);
}

}  // namespace tyrsk
