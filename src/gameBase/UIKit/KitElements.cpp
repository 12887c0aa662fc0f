// The layout elements ListView and GridView. The themed elements in content/layouts/shared/kit.xml are made of them.

#include "engine/layout/Element.h"
#include "engine/ui/BoxElement.h"
#include "engine/ui/ScrollView.h"
#include "gameBase/UIKit/CustomGridView.h"
#include "gameBase/UIKit/CustomListView.h"

namespace tyrsk {
namespace {

/// Makes the first child the template of the rows, and moves it to the scroll view, so that the list's own children are
/// only rows.
template <class List>
void AddList(Element& element) {
    AddBox(element);
    List* list = element.Add<List>();
    element.WhenBuilt([&element, list] {
        Node* node = element.GetNode();
        if (!list->itemTemplate && node->ChildCount() > 0) list->itemTemplate = Box::Of(node->Child(0));
        if (!list->itemTemplate) element.Fail("a list needs a box as the template of its rows");
        Node* row = list->itemTemplate->GetNode();
        row->MakeTemplate();
        if (node->Parent() && node->Parent()->Get<ScrollView>()) row->SetParent(node->Parent());
    });
}

}  // namespace

ELEMENT(ListView) {
    AddList<CustomListView>(element);
}

ELEMENT(GridView) {
    AddList<CustomGridView>(element);
}

}  // namespace tyrsk
