#include <gmock/gmock.h>

#include <filesystem>

#include "engine/layout/LayoutLibrary.h"
#include "engine/layout/LayoutTemplate.h"
#include "engine/layout/Markup.h"
#include "engine/scene/ComponentType.h"
#include "engine/scene/Node.h"
#include "engine/system/Files.h"
#include "support/game/GameTest.h"

namespace engine {
namespace {

namespace fs = std::filesystem;
using Layouts = support::AppTest;

// The trees stay dormant: what a component does once it runs is for its own tests.
TEST_F(Layouts, EveryOneInTheContentLoads) {
    int loaded = 0;
    for (const auto& entry : fs::recursive_directory_iterator(support::SourcePath("content"))) {
        if (entry.path().extension() != ".xml") continue;
        const std::string file = fs::relative(entry.path(), support::SourcePath("."));
        const std::string xml = Files::ReadAllText(entry.path());
        try {
            if (LayoutLibrary::IsSharedRoot(Markup::Parse(file, xml).kind)) continue;
            LayoutTemplate(file, xml).InstantiateDormant()->Destroy();
            ++loaded;
        } catch (const LayoutError& error) {
            ADD_FAILURE() << error.what();
        }
    }
    EXPECT_GT(loaded, 0);
    EXPECT_THAT(LayoutLibrary::Instance().UnplacedAdditions(), testing::IsEmpty());
}

TEST(Components, EachIsDeclaredOnADeclaredBase) {
    for (const ComponentType* type : ComponentType::All()) EXPECT_NO_THROW(type->Base());
}

}  // namespace
}  // namespace engine
