// Interface elements that consist of one node each. The themed controls are layout pieces built from them
// (content/layouts/shared).

#include "engine/layout/Element.h"
#include "engine/ui/BoxElement.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Mask.h"
#include "engine/ui/Panel.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Stack.h"
#include "engine/ui/Toggle.h"

namespace engine {
namespace {

/// Adds a box, and a panel as its background if an attribute needs one.
void AddContainer(Element& element) {
    AddBox(element);
    if (element.Has("color") || element.Has("border") || element.Has("glow")) {
        element.Add<Panel>()->SetColor(Color::kClear);
    }
}

template <class T>
void AddContainerWith(Element& element) {
    AddContainer(element);
    element.Add<T>();
}

}  // namespace

ELEMENT(Canvas) {
    AddContainerWith<Canvas>(element);
}

ELEMENT(Box) {
    AddContainer(element);
}

ELEMENT(Spacer) {
    Box* box = AddBox(element);
    if (!box->HasSetSize(0) && !box->HasSetSize(1)) box->SetGrow(1);
}

ELEMENT(Panel) {
    AddContainerWith<Panel>(element);
}

ELEMENT(Image) {
    AddBox(element);
    element.Add<Image>();
}

ELEMENT(Mask) {
    AddBox(element);
    element.Add<Mask>();
}

ELEMENT(Row) {
    AddContainerWith<Row>(element);
}

ELEMENT(Column) {
    AddContainerWith<Column>(element);
}

ELEMENT(Grid) {
    AddContainerWith<Grid>(element);
}

ELEMENT(Pressable) {
    AddContainerWith<Button>(element);
}

ELEMENT(Checkable) {
    AddContainerWith<Toggle>(element);
}

ELEMENT(Slider) {
    AddContainerWith<Slider>(element);
}

ELEMENT(Dropdown) {
    AddContainerWith<Dropdown>(element);
}

ELEMENT(ScrollView) {
    AddContainerWith<ScrollView>(element);
    element.GetNode()->GetOrAdd<Mask>();
    element.WhenBuilt([&element] {
        if (!element.GetNode()->Require<ScrollView>()->Content())
            element.Fail("a ScrollView needs a box as its content");
    });
}

}  // namespace engine
