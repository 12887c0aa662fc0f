#include "support/engine/EngineTest.h"

#include "engine/assets/Resources.h"
#include "engine/layout/LayoutTemplate.h"

namespace support {

using namespace engine;

void EngineTest::SetUp() {
    Resources::AddSharedLayouts();
}

Node* EngineTest::Stage() {
    Resources::AddSharedLayouts();  // a fixture may call Show before SetUp, or replace SetUp
    if (!stage) stage = LayoutTemplate("stage", R"(<Canvas name="Stage"/>)").Instantiate();
    return stage.Get();
}

Node* EngineTest::Show(std::string_view xml) {
    Node* root = LayoutTemplate("test", xml).Instantiate(Stage());
    Step();
    return root;
}

}  // namespace support
