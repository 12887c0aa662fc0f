#include <gmock/gmock.h>

#include <set>

#include "Zevrin.CoreModule/Strings.h"
#include "engine/layout/LayoutLibrary.h"
#include "engine/layout/LayoutTemplate.h"
#include "engine/layout/Markup.h"
#include "engine/scene/ComponentType.h"
#include "engine/scene/Node.h"
#include "engine/system/Files.h"
#include "gameCore/ui/GameView.h"
#include "support/game/GameTest.h"

namespace engine {
namespace {

using Layouts = support::AppTest;

// Creates every layout without activating it. Each component has its own tests for what it does when active.
TEST_F(Layouts, EveryLayoutInTheContentLoads) {
    std::set<std::string> layouts, innerViews;
    const auto collect = [&](Node& root) {
        layouts.insert(root.Name());
        if (!root.Get<tyrsk::GameView>()) return;
        for (const auto* view : root.AllInChildren<tyrsk::GameView>(Inactive::Include)) {
            if (view->GetNode() != &root) innerViews.insert(view->GetNode()->Name());
        }
    };
    for (const std::string& path : Files::ListBelow(support::SourcePath("content"))) {
        if (!path.ends_with(".xml")) continue;
        const std::string file = "content/" + path;
        const std::string xml = Files::ReadAllText(support::SourcePath(file));
        try {
            if (LayoutLibrary::IsSharedRoot(Markup::Parse(file, xml).kind)) continue;
            Node* root = LayoutTemplate(file, xml).InstantiateDormant();
            collect(*root);
            root->Destroy();
        } catch (const LayoutError& error) {
            ADD_FAILURE() << error.what();
        }
    }
    EXPECT_GT(layouts.size(), 0u);
    for (const std::string& inner : innerViews) {
        for (const std::string& name : layouts)
            EXPECT_FALSE(EqualsIgnoreCase(inner, name)) << inner << " would be opened";
    }
    EXPECT_THAT(LayoutLibrary::Instance().UnplacedAdditions(), testing::IsEmpty());
}

TEST(Components, EveryBaseClassIsDeclaredToo) {
    for (const ComponentType* type : ComponentType::All()) EXPECT_NO_THROW(type->Base());
}

}  // namespace
}  // namespace engine
